#pragma once

#include <QKeyEvent>
#include <QKeySequence>

class Workspace;

// Keys that work while the page has the focus, besides the shortcuts of the menus. False for any other key.
bool RunViewKey(const QKeyEvent& event, Workspace& workspace);
// The key that menus show for a command; empty for none.
QKeySequence ViewKeyOf(int command);
