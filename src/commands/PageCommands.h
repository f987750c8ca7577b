#pragma once

#include "view/Command.h"

// Pages, printing and zoom.
std::span<const Command> PageCommands();
