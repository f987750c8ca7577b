#pragma once

#include "view/Command.h"

// Calendars.
std::span<const Command> CalendarCommands();
