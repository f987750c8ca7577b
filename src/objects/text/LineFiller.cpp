#include "objects/text/LineFiller.h"

#include <array>
#include <ranges>

#include <QTextBoundaryFinder>

#include "platform/Hyphenator.h"
#include "platform/TextLines.h"

namespace {

bool IsBreak(QChar character) { return character == u'\r' || character == u'\n'; }
bool IsBlank(QChar character) { return character == u' ' || character == u'\t'; }

// The character there, both halves of a pair counted.
struct Character {
  char32_t code;
  qsizetype length;
};
Character CharacterAt(QStringView text, qsizetype at) {
  const bool isPair = text[at].isHighSurrogate() && at + 1 < text.size() && text[at + 1].isLowSurrogate();
  return isPair ? Character{QChar::surrogateToUcs4(text[at], text[at + 1]), 2}
                : Character{text[at].unicode(), 1};
}

qsizetype AfterBreak(QStringView text, qsizetype at) {
  return at + (text[at] == u'\r' && at + 1 < text.size() && text[at + 1] == u'\n' ? 2 : 1);
}

qsizetype ParagraphEnd(QStringView text, qsizetype at) {
  while (at < text.size() && !IsBreak(text[at])) ++at;
  return at;
}

// What readers of Chinese and Japanese never expect at the beginning of a line.
bool ClosesIdeographs(QChar character) {
  return QStringView(u".,:;!?)]}、。，．・：；！？）］｝」』】〉》〕’”ーぁぃぅぇぉっゃゅょァィゥェォッャュョ")
      .contains(character);
}

// Of a longer word, its beginning tells where a line ends that it is too long for.
constexpr qsizetype kLongWord = 1000;
// A word may use up that much of its margin at a line's end.
constexpr float kTolerance = 4;

// Lays out one text.
class LineFiller {
public:
  LineFiller(const QString& text, const Font& font, const FillRules& rules)
      : m_text(text),
        m_font(font),
        m_rules(rules),
        m_margins(2 * kTextMargin * font.size),
        m_signs(SignsOf(font)) {}

  std::vector<TextLine> Fill() {
    StartLine(0, 0, true);
    for (qsizetype at = 0;;) {
      const Word word = TakeNextWord(m_text, at);
      if (word.start < m_text.size()) {
        at = PutInLine(word);
        continue;
      }
      m_line.end = m_text.size();
      if (AddLine()) return std::move(m_lines);
      at = m_line.start;
    }
  }

private:
  struct Signs {
    float gap;  // between two words, their margins included
    float hyphen;
  };
  static Signs SignsOf(const Font& font) {
    const auto width = [&](QStringView sample) { return MeasureText(font, sample.toString()).width; };
    const auto margins = static_cast<float>(2 * kTextMargin * font.size);
    return {std::max(width(u"x x") - width(u"xx"), margins), width(u"-") - margins};
  }
  // Behind a word that ends there.
  Signs SignsAt(qsizetype end) const {
    return m_rules.fontAt ? SignsOf(m_rules.fontAt(std::max<qsizetype>(end - 1, 0))) : m_signs;
  }

  // False where letters larger than the first ones need another room: then the line is to be filled again.
  bool AddLine() {
    if (m_rules.rise) {
      const LineRoom room = m_rules.room(m_line);
      if (room.width < m_line.room.width) {
        StartLine(m_line.index, m_line.start, m_line.startsParagraph);
        m_line.room = room;
        m_line.spare = room.width;
        return false;
      }
    }
    const LineRise rise = m_rules.rise ? m_rules.rise(m_line) : LineRise();
    m_line.down += rise.above;
    m_lines.push_back(m_line);
    m_line.down += rise.below;
    return true;
  }

  void StartLine(int index, qsizetype start, bool startsParagraph) {
    const int paragraph = m_line.paragraph, empty = m_line.emptyParagraphs;
    const TextDirection direction =
        startsParagraph ? DirectionOf(QStringView(m_text).mid(start, ParagraphEnd(m_text, start) - start))
                        : m_line.direction;
    m_line = {.index = index,
              .down = m_line.down,
              .paragraph = paragraph,
              .emptyParagraphs = empty,
              .startsParagraph = startsParagraph,
              .direction = direction,
              .start = start,
              .end = start};
    m_line.room = m_rules.room(m_line);
    m_line.spare = m_line.room.width;
    m_used = 0;
  }

  // Both answer where the next word is looked for.
  qsizetype FinishFullLine(qsizetype next) {
    m_line.isFull = true;
    if (!AddLine()) return m_line.start;
    StartLine(m_line.index + 1, next, false);
    return next;
  }
  qsizetype FinishParagraph(const Word& last) {
    m_line.end = ParagraphEnd(m_text, last.end);
    if (!AddLine()) return m_line.start;
    ++(m_line.words.empty() ? m_line.emptyParagraphs : m_line.paragraph);
    StartLine(m_line.index + 1, last.next, true);
    return last.next;
  }

  float Measure(qsizetype start, qsizetype length) const {
    if (length <= 0) return 0;
    return m_rules.measure ? m_rules.measure(start, length)
                           : MeasureText(m_font, m_text.mid(start, length)).width;
  }

  Word Measured(Word word) const {
    word.width = Measure(word.start, word.end - word.start);
    return word;
  }

  float RoomForWords() const { return m_line.room.width - m_line.room.unused; }

  // What the line needs before a word. One blank between two words counts as they are measured, with a margin
  // on both sides; whatever else stands there is measured with the whole line.
  float NeededBefore(const Word& word) const {
    const qsizetype from = m_line.words.empty() ? m_line.start : m_line.words.back().end;
    const QStringView gap = QStringView(m_text).mid(from, word.start - from);
    const bool isPlain =
        !m_isMeasuredWhole && (m_line.words.empty() ? gap.isEmpty() : gap.size() < 2 && gap != u"\t");
    if (isPlain) return m_used;
    return Measure(m_line.start, word.end - m_line.start) - word.width;
  }

  // Answers where the next word is looked for: at this one again when it has to go to the next line.
  qsizetype PutInLine(const Word& whole) {
    Word word = whole;
    word.end = std::min(whole.end, whole.start + kLongWord);
    word.width = Measure(word.start, word.end - word.start);
    if (word.end < whole.end && word.width <= m_line.room.width + kTolerance) word = Measured(whole);
    if (m_line.words.empty() && !m_line.startsParagraph) m_line.start = word.start;
    if (m_line.words.empty()) m_isMeasuredWhole = false;
    const float before = NeededBefore(word), spare = RoomForWords() - before;
    const bool fits = RoomForWords() > 0 && Truncate(spare) >= Truncate(word.width - kTolerance);
    if (!word.IsEmpty() && !fits) {
      if (const qsizetype letters = LettersBefore(word, spare); letters > 0) {
        const qsizetype end = word.start + letters;
        m_line.isHyphenated = NeedsHyphen(end);
        AddToLine({word.start, end, end, false, Measure(word.start, letters)}, before);
        if (m_line.isHyphenated) m_line.spare -= SignsAt(end).hyphen;
        return FinishFullLine(end);
      }
      if (!m_line.words.empty()) return FinishFullLine(word.start);
      if (m_line.room.nextLine > m_line.index) {
        StartLine(m_line.room.nextLine, m_line.start, m_line.startsParagraph);
        return word.start;
      }
    }
    if (word.end < whole.end) word = Measured(whole);
    if (!word.IsEmpty()) AddToLine(word, before);
    return word.endsParagraph ? FinishParagraph(word) : word.next;
  }

  void AddToLine(const Word& word, float before) {
    if (before != m_used) m_isMeasuredWhole = true;
    m_line.words.push_back(word);
    m_line.end = word.end;
    m_line.spare = m_line.room.width - before - word.width;
    m_used = before + word.width - m_margins + (word.EndsWithGap() ? SignsAt(word.end).gap : 0);
  }

  // --- Divided words ---

  // How many letters of a word that doesn't fit end the line; 0 for none.
  qsizetype LettersBefore(const Word& word, float spare) const {
    if (const qsizetype letters = BreakBetween(word, spare); letters > 0) return letters;
    return m_rules.hyphenates && !IsAddress(word) ? SplitWord(word, spare) : 0;
  }

  // Soft hyphens and scripts without blanks say where a word may end. Others break behind a sign, and only
  // where they are wider than a whole line.
  qsizetype BreakBetween(const Word& word, float spare) const {
    const QStringView letters = QStringView(m_text).mid(word.start, word.end - word.start);
    const bool isTooWide = Truncate(RoomForWords()) < Truncate(word.width - kTolerance);
    const auto isFree = [](QChar letter) { return letter == QChar::SoftHyphen || IsWithoutBlanks(letter); };
    if (!isTooWide && std::ranges::none_of(letters, isFree)) return 0;
    qsizetype last = 0;
    QTextBoundaryFinder places(QTextBoundaryFinder::Line, letters.data(), letters.size());
    for (qsizetype at = places.toNextBoundary(); at > 0 && at < letters.size();
         at = places.toNextBoundary()) {
      const QChar before = letters[at - 1];
      if (!isFree(before) && !(isTooWide && EndsPart(before))) continue;
      const float hyphen = NeedsHyphen(word.start + at) ? SignsAt(word.start + at).hyphen : 0;
      if (Truncate(spare) < Truncate(Measure(word.start, at) + hyphen - kTolerance)) break;
      last = at;
    }
    return last;
  }

  static bool EndsPart(QChar letter) {
    return letter == u'/' || letter.category() == QChar::Punctuation_Dash;
  }
  static bool IsWithoutBlanks(QChar letter) {
    const QChar::Script script = letter.script();
    return script == QChar::Script_Thai || script == QChar::Script_Lao || script == QChar::Script_Khmer ||
           script == QChar::Script_Myanmar;
  }
  bool IsAddress(const Word& word) const {
    const QStringView letters = QStringView(m_text).mid(word.start, word.end - word.start);
    return letters.contains(u'@') || letters.contains(u"://") || letters.startsWith(u"www.");
  }
  bool NeedsHyphen(qsizetype end) const {
    return !EndsPart(m_text[end - 1]) && !IsWithoutBlanks(m_text[end - 1]);
  }

  // How many letters of a word that doesn't fit end the line before a hyphen; 0 for none.
  qsizetype SplitWord(const Word& word, float spare) const {
    const std::optional<std::vector<qsizetype>> places =
        FindHyphenPlaces(m_text.mid(word.start, word.end - word.start));
    if (!places) return SplitByWidth(word, spare - SignsAt(word.end).hyphen);
    const qsizetype length = word.end - word.start;
    const auto fits = [&](qsizetype letters, float hyphen) {
      return Truncate(spare) >= Truncate(Measure(word.start, letters) + hyphen - kTolerance);
    };
    const auto tooFar =
        std::ranges::partition_point(*places, [&](qsizetype letters) { return fits(letters, 0); });
    for (const qsizetype letters : std::ranges::subrange(places->begin(), tooFar) | std::views::reverse) {
      if (std::min(letters, length - letters) < m_rules.fewestDivided) continue;
      const float hyphen =
          m_text[word.start + letters - 1] == u'-' ? 0 : SignsAt(word.start + letters).hyphen;
      if (fits(letters, hyphen)) return letters;
    }
    return 0;
  }

  // For languages whose rules nobody has written down here.
  qsizetype SplitByWidth(const Word& word, float room) const {
    constexpr int kShortest = 2, kLongest = 12;
    const qsizetype length = word.end - word.start;
    std::array<float, kLongest + 1> first{};
    for (int i = kShortest; i <= kLongest; ++i)
      first[i] = Measure(word.start, std::min<qsizetype>(i, length));
    const auto last = [&](qsizetype letters) {
      const qsizetype counted = std::min(letters, length);
      return Measure(word.end - counted, counted);
    };
    for (int letters = kShortest; letters <= kLongest; ++letters) {
      const float limit = letters + 2 <= kLongest ? first[letters + 2] : word.width;
      if (first[letters] < room && room < limit) return Parted(word, letters);
    }
    for (const int letters : {4, 5})
      if (length > letters && word.width - last(letters) < room && room < word.width - last(letters - 2))
        return Parted(word, length - letters);
    return 0;
  }

  // A single letter never stands alone, and characters stay whole.
  qsizetype Parted(const Word& word, qsizetype letters) const {
    if (word.end - word.start - letters < 2) return 0;
    if (m_text[word.start + letters].isLowSurrogate()) --letters;
    return letters >= 2 ? letters : 0;
  }

  const QString& m_text;
  const Font& m_font;
  const FillRules& m_rules;
  const float m_margins;
  const Signs m_signs;
  TextLine m_line;
  float m_used = 0;  // of the line, before the next word
  bool m_isMeasuredWhole = false;
  std::vector<TextLine> m_lines;
};

}  // namespace

bool IsIdeograph(char32_t character) {
  return (character >= 0x2E80 && character < 0xD7B0) || (character >= 0xF900 && character < 0xFB00) ||
         (character >= 0xFF00 && character < 0xFFF0) || character >= 0x20000;
}

Word TakeNextWord(QStringView text, qsizetype from) {
  Word word;
  qsizetype& at = word.next;
  at = from;
  while (at < text.size() && IsBlank(text[at])) ++at;
  word.start = word.end = at;
  while (at < text.size() && !IsBreak(text[at]) && !IsBlank(text[at])) {
    const auto [code, length] = CharacterAt(text, at);
    word.end = at += length;
    if (!IsIdeograph(code)) continue;
    while (at < text.size() && ClosesIdeographs(text[at])) word.end = ++at;
    break;
  }
  while (at < text.size() && (IsBlank(text[at]) || IsBreak(text[at]))) {
    if (IsBlank(text[at])) {
      // At the beginning of the next paragraph they belong to that.
      if (word.endsParagraph) break;
      ++at;
    } else if (!word.endsParagraph) {
      at = AfterBreak(text, at);
      word.endsParagraph = true;
    } else {
      break;
    }
  }
  return word;
}

namespace {

// A soft one becomes a hyphen that shows.
QString WithHyphen(QString text) {
  if (text.endsWith(QChar::SoftHyphen)) text.chop(1);
  return text + u'-';
}

}  // namespace

QString TextLine::Text(const QString& text) const {
  const QString shown = text.mid(start, end - start);
  return isHyphenated ? WithHyphen(shown) : shown;
}

QString TextLine::WordText(const QString& text, size_t word) const {
  const QString letters = text.mid(words[word].start, words[word].end - words[word].start);
  return isHyphenated && word + 1 == words.size() ? WithHyphen(letters) : letters;
}

std::vector<TextLine> FillLines(const QString& text, const Font& font, const FillRules& rules) {
  return LineFiller(text, font, rules).Fill();
}
