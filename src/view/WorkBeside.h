#pragma once

#include <functional>

#include <QString>

#include "platform/Progress.h"

class Workspace;

// Runs work on another thread while the window goes on answering. Once it has taken a second, the status bar
// shows how far it is, with a button that cancels it. Both functions tell by a text why something failed. The
// second runs on the window's thread, unless the work was cancelled or the window has gone.
void WorkBeside(Workspace& workspace, const QString& name, std::function<QString(Progress&)> work,
                std::function<void(const QString& reason)> done);
// Returns when nothing is under way any more: for tests.
void WaitForWorkBeside(Workspace& workspace);
