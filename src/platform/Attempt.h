#pragma once

#include <functional>

#include <QString>

// Runs work that may fail for want of memory, where the program is to go on all the same: a command, what a
// tool does with the mouse, the job of a thread. Empty when it ended well, else the reason for the user.
QString Attempt(const std::function<void()>& work);
