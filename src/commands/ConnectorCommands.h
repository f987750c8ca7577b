#pragma once

#include "view/Command.h"

// Connectors and dimension lines.
std::span<const Command> ConnectorCommands();
