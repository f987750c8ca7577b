#pragma once

#include "view/Command.h"

// What changes the look of one drawn object: warps, envelopes, links and symbols.
std::span<const Command> ShapeCommands();
