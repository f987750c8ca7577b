#pragma once

#include "view/Command.h"

// Points and pieces of curves, and the tools that cut and smear them.
std::span<const Command> NodeCommands();
