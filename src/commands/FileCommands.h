#pragma once

#include <QString>

#include "view/Command.h"

std::span<const Command> FileCommands();

// Whatever gives up the open document (closing, New, Open, a recent or dropped file) asks here first. True
// when it may go on: nothing was unsaved, it is saved now, or the user gives it up.
bool ConfirmDiscard(Workspace& workspace);
// Waits for the save. True when the document is saved. The user is asked for a name where it has none, and
// told what fails.
bool SaveDocument(Workspace& workspace);
// Opens the file in place of the document, beside the window: work goes on in the open document until the
// other one is there. Where that can't be read, the user is told why and keeps the document.
void OpenBeside(Workspace& workspace, const QString& path);
// For the start of the program: offers what others left unsaved when they ended.
void OfferRecovery(Workspace& workspace);
// Then opens the file that the program was started with, unless recovered work is there: that stays.
void OpenFirstFile(Workspace& workspace, const QString& path);
