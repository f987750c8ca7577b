#pragma once

#include <memory>

class QObject;

// Whoever opened a dialog goes on with what it had before once that closes, and meanwhile anything may have
// been taken away: this keeps it until control is back in the program's own event loop, or its owner goes.
void KeepForCallers(std::shared_ptr<void> kept, QObject* owner);
