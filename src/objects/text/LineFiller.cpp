#include "objects/text/LineFiller.h"

#include <array>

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

// A word may use up that much of its margin at a line's end.
constexpr float kTolerance = 4;

// Lays out one text.
class LineFiller {
public:
  LineFiller(const QString& text, const Font& font, const FillRules& rules)
      : m_text(text), m_font(font), m_rules(rules), m_blankExcess(BlankExcess(font)) {}

  FilledLines Fill() {
    StartLine(0, true);
    for (qsizetype at = 0;;) {
      Word word = TakeNextWord(m_text, at, m_rules.emptyLines);
      if (word.start == m_text.size()) break;
      at = PutInLine(word);
    }
    if (!m_line.words.empty()) m_filled.lines.push_back(m_line);
    m_filled.nextLine = m_line.index;
    m_filled.nextParagraph = m_line.paragraph;
    m_filled.startsParagraph = m_line.startsParagraph;
    return std::move(m_filled);
  }

private:
  void StartLine(int index, bool startsParagraph) {
    const int paragraph = m_line.paragraph;
    m_line = {.index = index, .paragraph = paragraph, .startsParagraph = startsParagraph};
    m_line.room = m_rules.room(index, startsParagraph);
    m_line.spare = m_line.room.width;
  }

  void FinishFullLine() {
    m_line.isFull = true;
    m_filled.lines.push_back(m_line);
    StartLine(m_line.index + 1, false);
  }

  void FinishParagraph() {
    const bool isEmpty = m_line.words.empty();
    if (!isEmpty) m_filled.lines.push_back(m_line);
    if (!isEmpty || m_rules.emptyLines == EmptyLines::Drop) ++m_line.paragraph;
    StartLine(m_line.index + 1, true);
  }

  float Measure(qsizetype start, qsizetype length) const {
    return length > 0 ? MeasureText(m_font, m_text.mid(start, length)).width : 0;
  }

  bool Fits(float width) const {
    return m_line.room.width > 0 && Truncate(m_line.spare) >= Truncate(width - kTolerance);
  }

  // Answers where the next word is looked for: at this one again when it has to go to the next line.
  qsizetype PutInLine(Word word) {
    word.width = Measure(word.start, word.end - word.start);
    if (!word.IsEmpty() && !Fits(word.width)) {
      if (const qsizetype letters = m_rules.hyphenates ? SplitWord(word) : 0; letters > 0) {
        m_line.isHyphenated = true;
        const qsizetype end = word.start + letters;
        AddToLine({word.start, end, end, false, Measure(word.start, letters)});
        FinishFullLine();
        return end;
      }
      if (!m_line.words.empty()) {
        FinishFullLine();
        return word.start;
      }
      if (m_line.room.nextLine > m_line.index) {
        StartLine(m_line.room.nextLine, m_line.startsParagraph);
        return word.start;
      }
    }
    if (!word.IsEmpty()) AddToLine(word);
    if (word.endsParagraph) FinishParagraph();
    return word.next;
  }

  void AddToLine(const Word& word) {
    m_line.words.push_back(word);
    m_line.spare -= word.width + m_blankExcess;
  }

  // How many letters of a word that doesn't fit end the line before a hyphen; 0 for none.
  qsizetype SplitWord(const Word& word) const {
    constexpr int kShortest = 2, kLongest = 12;
    const qsizetype length = word.end - word.start;
    const float room = m_line.spare;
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
    if (m_text[word.start + letters].isLowSurrogate()) --letters;
    return letters >= 2 && word.end - word.start - letters >= 2 ? letters : 0;
  }

  const QString& m_text;
  const Font& m_font;
  const FillRules& m_rules;
  const float m_blankExcess;
  TextLine m_line;
  FilledLines m_filled;
};

}  // namespace

bool IsIdeograph(char32_t character) {
  return (character >= 0x2E80 && character < 0xD7B0) || (character >= 0xF900 && character < 0xFB00) ||
         (character >= 0xFF00 && character < 0xFFF0) || character >= 0x20000;
}

Word TakeNextWord(QStringView text, qsizetype from, EmptyLines emptyLines) {
  Word word;
  qsizetype& at = word.next;
  at = from;
  while (at < text.size() && IsBlank(text[at])) ++at;
  word.start = word.end = at;
  while (at < text.size() && !IsBreak(text[at]) && text[at] != u' ') {
    const auto [code, length] = CharacterAt(text, at);
    word.end = at += length;
    if (IsIdeograph(code)) break;
  }
  while (at < text.size() && (IsBlank(text[at]) || IsBreak(text[at]))) {
    if (IsBlank(text[at])) {
      ++at;
    } else if (!word.endsParagraph || emptyLines == EmptyLines::Drop) {
      at = AfterBreak(text, at);
      word.endsParagraph = true;
    } else {
      break;
    }
  }
  return word;
}

float BlankExcess(const Font& font) {
  const float blank =
      MeasureText(font, QStringLiteral("x x")).width - MeasureText(font, QStringLiteral("xx")).width;
  return std::max(blank - font.size / 3, 0.f);
}

QString TextLine::Text(const QString& text) const {
  const QString words =
      text.mid(this->words.front().start, this->words.back().end - this->words.front().start);
  return isHyphenated ? words + u'-' : words;
}

QString TextLine::WordText(const QString& text, size_t word) const {
  const QString letters = text.mid(words[word].start, words[word].end - words[word].start);
  return isHyphenated && word + 1 == words.size() ? letters + u'-' : letters;
}

FilledLines FillLines(const QString& text, const Font& font, const FillRules& rules) {
  return LineFiller(text, font, rules).Fill();
}
