#pragma once

#include "view/Command.h"

// Fills, outlines and transparency.
std::span<const Command> FillCommands();
