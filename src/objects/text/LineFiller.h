#pragma once

#include <functional>
#include <vector>

#include "platform/Text.h"

// Cuts a text into words and fills lines with them: for paragraphs, vertical and marked-up text alike.

// A part of a text, counted in its characters. Blanks, tabs and line breaks between words belong to none.
struct Word {
  qsizetype start = 0;
  qsizetype end = 0;
  // Where the word after it is to be looked for.
  qsizetype next = 0;
  // Alone it is an empty line.
  bool endsParagraph = false;
  // As MeasureText has it, with a margin on both sides.
  float width = 0;

  bool IsEmpty() const { return start == end; }
  // Ideographs follow one another without a gap.
  bool EndsWithGap() const { return next > end; }
};

// Chinese, Japanese and Korean characters: lines may break after each of them.
bool IsIdeograph(char32_t character);

// Where the text has no more words, start is its length. Ideographs are words of their own, together with the
// signs that must not begin a line.
Word TakeNextWord(QStringView text, qsizetype from);

// What lies free of one line.
struct LineRoom {
  float left = 0;
  float width = 0;
  // Where a word goes that is too wide for the whole line. The line itself when it has to stand there.
  int nextLine = 0;
  // Of the width, what no word takes.
  float unused = 0;
};

// What a line with letters of another size needs more than others, above their baseline and below it; less
// than 0 for small ones.
struct LineRise {
  float above = 0;
  float below = 0;
};

struct TextLine {
  int index = 0;
  // How far letters of other sizes moved it down, its own and those before it.
  float down = 0;
  int paragraph = 0;
  // Paragraphs without a word before it, which the others don't count.
  int emptyParagraphs = 0;
  bool startsParagraph = false;
  TextDirection direction = TextDirection::LeftToRight;
  // A line that the next word didn't fit: justified text spreads it over the whole width.
  bool isFull = false;
  bool isHyphenated = false;
  LineRoom room = {};
  // Of the room, below 0 when the last word needs some of its margin.
  float spare = 0;
  std::vector<Word> words = {};  // none in an empty line
  // The characters that it shows: also the blanks and tabs at either end of a paragraph.
  qsizetype start = 0;
  qsizetype end = 0;

  // With the hyphen behind it.
  QString Text(const QString& text) const;
  QString WordText(const QString& text, size_t word) const;
};

struct FillRules {
  // For a line of which index, paragraph and start are known.
  std::function<LineRoom(const TextLine& line)> room;
  bool hyphenates = false;
  // Letters that stay together on both sides of a hyphen.
  int fewestDivided = 0;
  // How wide a part of a text is that changes its font, as MeasureText has it. Null for one font.
  std::function<float(qsizetype start, qsizetype length)> measure = {};
  // Both null where all letters have the font's size.
  std::function<LineRise(const TextLine& line)> rise = {};
  std::function<Font(qsizetype place)> fontAt = {};
};
// Empty ones, too.
std::vector<TextLine> FillLines(const QString& text, const Font& font, const FillRules& rules);
