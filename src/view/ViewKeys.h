#pragma once

#include <QKeyEvent>

class Workspace;

// Keys that work while the page has the focus, besides the shortcuts of the menus. False for any other key.
bool RunViewKey(const QKeyEvent& event, Workspace& workspace);
