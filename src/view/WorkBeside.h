#pragma once

#include <functional>

#include <QString>

#include "platform/Progress.h"

class Workspace;

// What becomes of work that is still under way when the window is to be closed.
enum class AtClosing {
  Cancel,
  Ask,   // it makes a file that the user may wait for
  Wait,  // it keeps what the user made
};

// Runs work on another thread while the window goes on answering. Once it has taken a second, the status bar
// shows how far it is, with a button that cancels it. Both functions tell by a text why something failed. The
// second runs on the window's thread, unless the work was cancelled or the window has gone.
void WorkBeside(Workspace& workspace, const QString& name, std::function<QString(Progress&)> work,
                std::function<void(const QString& reason)> done, AtClosing atClosing = AtClosing::Cancel);
// Waits, with the mouse busy, for such work of the window. What follows it has run then.
void FinishWorkBeside(Workspace& workspace, AtClosing which);
// Before the window closes: asks whether to wait for files that are still being written. False when the user
// would rather go on.
bool MayEndWorkBeside(Workspace& workspace);
// Returns when nothing is under way any more: for tests and measurements.
void WaitForWorkBeside(Workspace& workspace);
