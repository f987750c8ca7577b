#pragma once

#include <QIcon>

// A line icon in the colour of the text around it, so that it shows on light and dark looks. Null for a name
// that has no picture, neither in src/controls/icons nor in the icon theme.
QIcon ThemeIcon(const QString& name);
