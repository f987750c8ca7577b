#pragma once

#include "view/Command.h"

// Pictures: selections, colours and effects.
std::span<const Command> BitmapCommands();
