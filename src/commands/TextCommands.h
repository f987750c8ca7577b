#pragma once

#include "view/Command.h"

// Text objects, and the text in shapes.
std::span<const Command> TextCommands();
