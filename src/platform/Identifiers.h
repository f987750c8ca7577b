#pragma once

#include <QString>

// A new text "{%04X-%04X-%04X-%02X%02X-%02X%02X%02X%02X%02X%02X}" that no other page object has. Every object
// takes one when it is made, so it costs next to nothing. Without a source of random numbers it is a
// NextGlobalObjectId.
QString MakeObjectId();

// The next whole number as a text. The user's configuration keeps the count, so that no later run repeats it.
QString NextGlobalObjectId();
