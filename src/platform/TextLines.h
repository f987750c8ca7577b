#pragma once

#include <map>
#include <memory>
#include <vector>

#include <QGlyphRun>

#include "platform/Text.h"

// Of the em, free on each side of every measured text.
constexpr double kTextMargin = 1.0 / 6;
// Of the em, from one stop for tabs to the next.
constexpr double kTabStop = 5;
// Where a tab leads to that begins there. As the toolkit has it, one that nearly reaches a stop goes on to
// the next.
double NextTabStop(double place, double distance);

// Where a character stands on its line, from the line's left. Letters that run from right to left begin
// further right than they end.
struct LetterPlace {
  float start = 0;
  float end = 0;
};

// A text broken into lines of glyphs. The toolkit shapes it once at one large em without hinting, and every
// size and zoom scales that: so text looks and breaks the same everywhere.
struct TextLines {
  // The em in which everything here counts.
  static constexpr double kEm = 256;

  struct Line {
    QList<QGlyphRun> glyphs = {};  // the baseline starts at {0, 0}
    double width = 0;              // without margins and blanks at the end
    QString text = {};
    // The characters that it shows, with blanks at its end, without its break.
    qsizetype start = 0;
    qsizetype end = 0;
    bool runsLeft = false;
    // Of each of these characters; only where the rules ask for them.
    std::vector<LetterPlace> letters = {};
  };
  std::vector<Line> lines;
  double widest = 0;
  double lineHeight = 0;
  // Seen from the line's top; of the two rules their upper edge.
  double baseline = 0;
  double underline = 0;
  double strikeOut = 0;
  double ruleThickness = 0;
  double blank = 0;
};

// In page units.
struct LineRules {
  float width = 0;  // 0 for lines that only the text breaks
  TextDirection direction = TextDirection::Own;
  float widerBlanks = 0;
  float widerLetters = 0;
  bool withLetters = false;
};

// Lines break where the text says so and, with a width above 0, between words that no longer fit. Texts are
// kept for the next time. The toolkit's fonts serve only the thread that made them, so the result must not
// leave its thread.
std::shared_ptr<const TextLines> BreakIntoLines(const Font& font, const QString& text,
                                                const LineRules& rules);

// Each on a line. Long ones may go on behind a hyphen, as "Cranberry-|Horseradish", but not "T-shirt".
QString WordsBelowOneAnother(const QString& text);
// How much width keeps all words of a text whole; 0 where there are none.
float LongestWord(const Font& font, const QString& text);
// Whether all lines have room there, and no word is divided.
bool FitsInto(TextSize room, const Font& font, const QString& text);

// Of a line in that font, from its top.
float BaselineOf(const Font& font);

// A part of a line in one font that runs one way. Places are page units from the line's left, without
// margins.
struct LineStretch {
  qsizetype start = 0;
  qsizetype end = 0;
  float left = 0;
  float right = 0;
  bool runsLeft = false;
};
// Places the letters of one line that has several fonts, each from a place of the text on. All of it is
// shaped together, so that words of both directions stand in their order. Tabs are stretches of their own, to
// the next of the stops that lie that far apart, and blanks become wider behind the last of them: else that
// would go to another stop.
std::vector<LineStretch> PlaceStretches(const QString& line, const std::map<qsizetype, Font>& fonts,
                                        const LineRules& rules, float tabStop);
