#pragma once

#include <optional>

#include "interchange/dxf/DxfFile.h"
#include "platform/Text.h"

// The words of a text as they are read, without the codes that the format writes among them.
struct DxfWords {
  QString text;
  // What the codes say of the whole text, as they come before its first letter.
  std::optional<Font> font = {};
  std::optional<int> color = {};
  double height = 0;  // 0 for that of the entity
};

// A single line. Signs are written as %% and a letter there.
DxfWords DxfLineWords(const QString& text);
// Paragraphs, parted by line ends.
DxfWords DxfParagraphWords(const DxfEntity& entity);

// By the style's name, else by what the drawing says of the style.
Font DxfFontOf(const QString& style, const DxfFile& file);
