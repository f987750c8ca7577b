#pragma once

#include "view/Command.h"

// Mesh fills.
std::span<const Command> MeshCommands();
