#pragma once

#include "view/Command.h"

// Every group's table.
std::span<const std::span<const Command>> CommandGroups();
// Null for an identifier that no group has.
const Command* FindCommand(CommandId id);
