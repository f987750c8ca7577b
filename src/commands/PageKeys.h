#pragma once

#include <QKeyEvent>
#include <QKeySequence>

#include "view/Command.h"

class Workspace;

// The keys of Command::pageKey. False for a key that no command has.
bool RunPageKey(const QKeyEvent& event, Workspace& workspace);
// As menus show it; empty for none.
QKeySequence SequenceOf(const PageKey& key);
