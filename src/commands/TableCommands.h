#pragma once

#include "view/Command.h"

// Tables, organization charts and forms.
std::span<const Command> TableCommands();
