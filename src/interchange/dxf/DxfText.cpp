#include "interchange/dxf/DxfText.h"

#include <QFileInfo>

#include "objects/text/TextObject.h"

namespace {

struct StyleRow {
  const char* name;
  const char* face;
  bool isBold = false;
  bool isItalic = false;
};
constexpr StyleRow kStyles[] = {{"ARIAL", "Arial"},
                                {"ARIAL_BOLD", "Arial", true},
                                {"ARIAL_ITALIC", "Arial", false, true},
                                {"ARIAL_BOLD_ITALIC", "Arial", true, true},
                                {"TIMES", "Times New Roman"},
                                {"TIMES_BOLD", "Times New Roman", true},
                                {"TIMES_ITALIC", "Times New Roman", false, true},
                                {"TIMES_BOLD_ITALIC", "Times New Roman", true, true},
                                {"ISOCPEUR", "Isocpeur"},
                                {"ISOCPEUR_ITALIC", "Isocpeur", false, true},
                                {"ARIAL_BLACK", "Arial Black"}};
// By the name of the font's file.
constexpr StyleRow kFontFiles[] = {{"arial", "Arial"},
                                   {"arialbd", "Arial", true},
                                   {"ariali", "Arial", false, true},
                                   {"arialbi", "Arial", true, true},
                                   {"ariblk", "Arial Black"},
                                   {"times", "Times New Roman"},
                                   {"timesbd", "Times New Roman", true},
                                   {"timesi", "Times New Roman", false, true},
                                   {"timesbi", "Times New Roman", true, true},
                                   {"cour", "Courier New"},
                                   {"courbd", "Courier New", true},
                                   {"couri", "Courier New", false, true},
                                   {"courbi", "Courier New", true, true},
                                   {"verdana", "Verdana"},
                                   {"verdanab", "Verdana", true},
                                   {"tahoma", "Tahoma"},
                                   {"tahomabd", "Tahoma", true},
                                   {"calibri", "Calibri"},
                                   {"calibrib", "Calibri", true},
                                   {"georgia", "Georgia"},
                                   {"trebuc", "Trebuchet MS"},
                                   {"comic", "Comic Sans MS"},
                                   {"romant", "Times New Roman"},
                                   {"romanc", "Times New Roman"},
                                   {"romand", "Times New Roman"},
                                   {"monotxt", "Courier New"}};

Font FontOf(const StyleRow& row) {
  return {.face = QString::fromLatin1(row.face), .bold = row.isBold, .italic = row.isItalic};
}

bool IsDigit(QChar c) { return c >= u'0' && c <= u'9'; }

// Goes through a text whose codes each have a grammar of their own.
class WordReader {
public:
  explicit WordReader(QStringView text) : m_text(text) {}

  DxfWords ReadLine() {
    while (HasMore())
      if (!TakeSign()) Add(m_text[m_at++]);
    return std::move(m_words);
  }

  DxfWords ReadParagraphs() {
    while (HasMore()) {
      const QChar letter = m_text[m_at];
      if (letter == u'\\' && m_at + 1 < m_text.size()) {
        m_at += 2;
        TakeCode(m_text[m_at - 1]);
      } else if (letter == u'{' || letter == u'}') {
        ++m_at;
      } else if (letter == u'^' && m_at + 1 < m_text.size()) {
        // ^J ends a line, ^I is a tab.
        const QChar control = m_text[m_at + 1];
        m_at += 2;
        if (control == u'J') AddBreak();
        if (control == u'I') Add(u' ');
        if (control == u' ') Add(u'^');
      } else if (!TakeSign()) {
        Add(letter);
        ++m_at;
      }
    }
    return std::move(m_words);
  }

private:
  // A frame takes fewer letters.
  bool HasMore() const { return m_at < m_text.size() && m_words.text.size() <= CTextObject::kLongestText; }
  void Add(QChar letter) { m_words.text += letter; }
  void AddBreak() { Add(u'\n'); }
  bool IsAt(QChar letter) const { return m_at < m_text.size() && m_text[m_at] == letter; }
  // Codes hold for the whole text while no letter was read.
  bool HoldsForAll() const { return m_words.text.isEmpty(); }

  // %%c and the like, and \U+ with four digits.
  bool TakeSign() {
    const QStringView rest = m_text.sliced(m_at);
    if (rest.startsWith(QLatin1String("\\U+"))) {
      m_at += 3;
      TakeCodePoint();
      return true;
    }
    if (!rest.startsWith(QLatin1String("%%")) || rest.size() < 3) return false;
    const QChar sign = rest[2].toLower();
    if (IsDigit(sign)) {
      qsizetype end = 2;
      while (end < rest.size() && end < 5 && IsDigit(rest[end])) ++end;
      Add(QChar(rest.sliced(2, end - 2).toInt()));
      m_at += end;
      return true;
    }
    const std::pair<char16_t, char16_t> kSigns[] = {
        {u'd', u'\u00B0'}, {u'c', u'\u2300'}, {u'p', u'\u00B1'}, {u'%', u'%'}};
    for (const auto& [code, shown] : kSigns)
      if (sign == code) Add(shown);
    if (sign == u'u' && HoldsForAll()) Change().underline = true;
    // Lines above and through words are left out.
    m_at += 3;
    return true;
  }

  void TakeCodePoint() {
    bool isNumber = false;
    const int code = m_text.sliced(m_at, std::min<qsizetype>(4, m_text.size() - m_at)).toInt(&isNumber, 16);
    if (!isNumber) return;
    m_at += 4;
    m_at = std::min(m_at, m_text.size());
    if (code > 0) Add(QChar(code));
  }

  void TakeCode(QChar code) {
    switch (code.unicode()) {
      case u'P':
      case u'N':
      case u'X':
        return AddBreak();
      case u'~':
        return Add(u' ');
      case u'\\':
      case u'{':
      case u'}':
        return Add(code);
      case u'L':
        if (HoldsForAll()) Change().underline = true;
        return;
      case u'l':
      case u'O':
      case u'o':
      case u'K':
      case u'k':
        return;
      case u'U':
        if (!IsAt(u'+')) return;
        ++m_at;
        return TakeCodePoint();
      case u'C':
      case u'c':
      case u'A': {
        const double number = TakeNumber();
        if (code == u'C' && HoldsForAll()) m_words.color = static_cast<int>(std::clamp(number, 0.0, 256.0));
        return;
      }
      case u'H': {
        const double number = TakeNumber();
        // With an x it counts in heights of the entity.
        if (HoldsForAll() && number > 0) m_words.height = m_hadFactor ? -number : number;
        return;
      }
      case u'W':
      case u'Q':
      case u'T':
        TakeNumber();
        return;
      case u'f':
      case u'F':
        return TakeFont();
      case u'p':
        TakeUntilEnd();
        return;
      case u'S':
        return TakeFraction();
      default:
        return;
    }
  }

  // With the semicolon behind it, which may be missing.
  double TakeNumber() {
    const qsizetype start = m_at;
    while (m_at < m_text.size() && (IsDigit(m_text[m_at]) || QStringView(u".-+").contains(m_text[m_at])))
      ++m_at;
    const double number = m_text.sliced(start, m_at - start).toDouble();
    m_hadFactor = IsAt(u'x');
    if (m_hadFactor) ++m_at;
    if (IsAt(u';')) ++m_at;
    return number;
  }

  // Words of a code that ends with a semicolon; without one the next code ends it.
  QStringView TakeUntilEnd() {
    const qsizetype start = m_at;
    while (m_at < m_text.size() && !QStringView(u";\\{}").contains(m_text[m_at])) ++m_at;
    const QStringView words = m_text.sliced(start, m_at - start);
    if (IsAt(u';')) ++m_at;
    return words;
  }

  void TakeFont() {
    const QList<QStringView> parts = TakeUntilEnd().split(u'|');
    if (!HoldsForAll() || parts.isEmpty() || parts.front().isEmpty()) return;
    Font& font = Change();
    font.face = parts.front().toString();
    for (const QStringView part : parts.sliced(1)) {
      if (part == QLatin1String("b1")) font.bold = true;
      if (part == QLatin1String("i1")) font.italic = true;
    }
  }

  // One part above another. With nothing but digits in one of them it is an exponent or an index.
  void TakeFraction() {
    QString above, below;
    bool isBelow = false, isRaised = false;
    while (m_at < m_text.size() && m_text[m_at] != u';') {
      QChar letter = m_text[m_at++];
      const bool isSign = !isBelow && QStringView(u"^#/").contains(letter);
      if (isSign) {
        isBelow = true;
        isRaised = letter == u'^';
        continue;
      }
      if (letter == u'\\' && m_at < m_text.size()) letter = m_text[m_at++];
      (isBelow ? below : above) += letter;
    }
    if (IsAt(u';')) ++m_at;
    above = above.trimmed();
    below = below.trimmed();
    if (isRaised && (above.isEmpty() || below.isEmpty())) {
      for (const QChar letter : above)
        Add(SmallDigit(letter, u"\u2070\u00B9\u00B2\u00B3\u2074\u2075\u2076\u2077\u2078\u2079"));
      for (const QChar letter : below)
        Add(SmallDigit(letter, u"\u2080\u2081\u2082\u2083\u2084\u2085\u2086\u2087\u2088\u2089"));
      return;
    }
    for (const QChar letter : above) Add(letter);
    if (isBelow) Add(u'/');
    for (const QChar letter : below) Add(letter);
  }

  static QChar SmallDigit(QChar letter, QStringView digits) {
    return IsDigit(letter) ? digits[letter.unicode() - u'0'] : letter;
  }

  Font& Change() {
    if (!m_words.font) m_words.font = Font{.face = {}};
    return *m_words.font;
  }

  const QStringView m_text;
  qsizetype m_at = 0;
  DxfWords m_words;
  bool m_hadFactor = false;
};

}  // namespace

DxfWords DxfLineWords(const QString& text) { return WordReader(text).ReadLine(); }

DxfWords DxfParagraphWords(const DxfEntity& entity) {
  QString text;
  for (const DxfPair& pair : entity.pairs)
    if (pair.code == 3) text += pair.value;
  text += entity.Text(1);
  DxfWords words = WordReader(text).ReadParagraphs();
  if (words.height < 0) words.height *= -entity.Number(40, 1);
  return words;
}

Font DxfFontOf(const QString& style, const DxfFile& file) {
  for (const StyleRow& row : kStyles)
    if (style.trimmed().compare(QLatin1String(row.name), Qt::CaseInsensitive) == 0) return FontOf(row);
  const DxfStyle known =
      file.styles.value(DxfFile::KeyOf(style.isEmpty() ? QStringLiteral("Standard") : style));
  if (!known.face.isEmpty()) return {.face = known.face, .bold = known.isBold, .italic = known.isItalic};
  const QString fontFile = QFileInfo(known.fontFile).completeBaseName();
  for (const StyleRow& row : kFontFiles)
    if (fontFile.compare(QLatin1String(row.name), Qt::CaseInsensitive) == 0) return FontOf(row);
  return {};
}
