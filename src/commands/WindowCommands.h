#pragma once

#include "view/Command.h"

// The window itself: looks, toolbars, options, help and the way out.
std::span<const Command> WindowCommands();
// One of them is chosen at a time.
std::span<const CommandId> LookCommands();
