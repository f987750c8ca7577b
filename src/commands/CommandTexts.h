#pragma once

#include <QKeySequence>
#include <QString>

#include "view/Command.h"

// How a command speaks of itself outside the menus.

// Without the marks for the keyboard and the dots of a dialog.
QString PlainText(QString menuText);
QString CommandName(const Command& command);
// One sentence for the status bar. What can't be done now may say why.
QString CommandPrompt(const Command& command, bool isEnabled = true);
// Name and key, or name and reason.
QString CommandToolTip(const Command& command, bool isEnabled = true);
// The keys that work in the whole window.
QList<QKeySequence> CommandShortcuts(const Command& command);
// The first key that runs the command, also one that only works on the page; empty for none.
QString CommandKey(const Command& command);
