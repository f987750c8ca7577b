#pragma once

#include <optional>

#include "document/editing/TextArtEditing.h"

class QWidget;

// Nothing when the user cancels.
std::optional<TextArtLook> ChooseTextArtLook(QWidget* parent);
