#pragma once

#include "view/Command.h"

std::span<const Command> ShapingCommands();
