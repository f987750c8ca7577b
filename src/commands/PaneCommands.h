#pragma once

#include "view/Command.h"

// Panes, libraries and galleries.
std::span<const Command> PaneCommands();
