#pragma once

#include <QString>

// As users see it: "5.0". The number stands in the project's CMakeLists.txt.
QString ProgramVersion();
