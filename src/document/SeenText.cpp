/*
 * Turns words into a plainer text and keeps, for the units of that text, the stretch of the words
 * that each came from. The constructor hands Add() one grapheme at a time; InWords() and From()
 * then translate positions between the two.
 */
#include "document/SeenText.h"

#include <algorithm>

#include <QTextBoundaryFinder>

namespace {

bool IsPlain(QChar letter) { return letter.unicode() < 0x80; }

constexpr QStringView kInvisible = u"\u00AD\u200B\u200E\u200F\u2060\uFEFF";

QChar AsTyped(QChar letter) {
  constexpr QStringView kQuotes = u"\u2018\u2019\u201A\u201B\u02BC",
                        kDoubleQuotes = u"\u201C\u201D\u201E\u201F", kHyphens = u"\u2010\u2011";
  if (kQuotes.contains(letter)) return u'\'';
  if (kDoubleQuotes.contains(letter)) return u'"';
  if (kHyphens.contains(letter)) return u'-';
  return letter.category() == QChar::Separator_Space ? u' ' : letter;
}

}  // namespace

SeenText::SeenText(const QString& words) {
  // Letters below 0x80 need no change, so m_places stays empty and positions are handed back as
  // they are.
  if (std::ranges::all_of(words, IsPlain)) {
    m_text = words;
    return;
  }
  QTextBoundaryFinder letters(QTextBoundaryFinder::Grapheme, words);
  for (qsizetype start = 0, end; (end = letters.toNextBoundary()) > start; start = end)
    Add(words.sliced(start, end - start), {start, end - start});
}

// A letter with accents that can't be joined to it stays several.
void SeenText::Add(const QString& character, Stretch place) {
  // An e followed by U+0301 becomes one unit, whose stretch has length 2.
  QString seen = character.size() > 1 || !IsPlain(character[0])
                     ? character.normalized(QString::NormalizationForm_C)
                     : character;
  seen.removeIf([](QChar sign) { return kInvisible.contains(sign); });
  for (qsizetype i = 0; i < seen.size(); ++i) {
    const bool isLast = i + 1 == seen.size();
    m_text += AsTyped(seen[i]);
    // The last unit takes the rest: three units seen as two get lengths 1 and 2.
    m_places.push_back({place.start + i, isLast ? place.length - i : 1});
  }
}

SeenText::Stretch SeenText::InWords(qsizetype start, qsizetype length) const {
  // With length 0 the lookup below would take the unit before the start.
  if (m_places.empty() || length == 0) return {start, length};
  const Stretch &first = m_places[start], &last = m_places[start + length - 1];
  return {first.start, last.start + last.length - first.start};
}

qsizetype SeenText::From(qsizetype place) const {
  if (m_places.empty()) return place;
  // A place behind the last start gives the length of the text.
  return std::ranges::lower_bound(m_places, place, {}, &Stretch::start) - m_places.begin();
}
