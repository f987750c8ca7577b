#pragma once

#include <QString>

// A new text "{%04X-%04X-%04X-%02X%02X-%02X%02X%02X%02X%02X%02X}" that no other page object has.
QString MakeObjectId();
