#pragma once

#include "view/Command.h"

// The window itself: looks, toolbars, options, help and the way out.
std::span<const Command> WindowCommands();
