#pragma once

#include "objects/chart/ChartLayout.h"

// As much of the text as the room takes when it breaks between words; "…" stands for the rest.
QString Shorten(const Font& font, const QString& text, TextSize room);

struct LabelRoom {
  float pitch = 0;  // of one category
  // How far labels may reach away from the axis. One line always shows.
  float reach = 0;
  // Before the first category: turned labels begin there.
  float before = 0;
};
CategoryLabels LabelCategories(const ChartSettings& chart, const LabelRoom& room);
