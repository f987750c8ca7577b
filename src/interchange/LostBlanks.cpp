#include "interchange/LostBlanks.h"

namespace {

QString LettersOf(QString text) {
  return text.removeIf([](QChar sign) { return sign.isSpace(); });
}

QString LettersOf(const std::vector<HtmlPart>& parts) {
  QString letters;
  for (const HtmlPart& part : parts) letters += LettersOf(WordsOf(part.words));
  return letters;
}

// Goes along both texts, which have the same letters.
class BlanksBetween {
public:
  explicit BlanksBetween(const QString& plain) : m_plain(plain) {}

  std::vector<MarkupRun> Corrected(const std::vector<MarkupRun>& words) {
    std::vector<MarkupRun> corrected;
    QString blanks;
    bool isFirst = true;
    for (const MarkupRun& run : words) {
      QString text;
      for (const QChar sign : run.text) {
        if (sign.isSpace()) {
          blanks += sign;
          continue;
        }
        const QString others = BlanksBeforeNext();
        text += isFirst ? QString() : Better(std::exchange(blanks, {}), others);
        text += sign;
        isFirst = false;
      }
      AppendRun(corrected, text, run.look);
    }
    return corrected;
  }
  bool HasFoundLost() const { return m_hasFoundLost; }

private:
  QString BlanksBeforeNext() {
    const qsizetype start = m_place;
    while (m_plain[m_place].isSpace()) ++m_place;
    return m_plain.mid(start, m_place++ - start);
  }
  QString Better(const QString& blanks, const QString& others) {
    m_hasFoundLost = m_hasFoundLost || (blanks.isEmpty() && !others.isEmpty());
    if (others.contains(u'\n') && !blanks.contains(u'\n')) return QStringLiteral("\r\n");
    return blanks.isEmpty() && !others.isEmpty() ? QStringLiteral(" ") : blanks;
  }

  const QString& m_plain;
  qsizetype m_place = 0;
  bool m_hasFoundLost = false;
};

}  // namespace

void BringBackBlanks(std::vector<HtmlPart>& parts, const QString& plain) {
  if (LettersOf(parts) != LettersOf(plain)) return;
  BlanksBetween blanks(plain);
  std::vector<std::vector<MarkupRun>> corrected;
  for (const HtmlPart& part : parts) {
    std::vector<MarkupRun> words = blanks.Corrected(part.words);
    corrected.push_back(part.table ? part.words : std::move(words));
  }
  // Others may break lines of plain text where they like.
  if (!blanks.HasFoundLost()) return;
  for (size_t i = 0; i < parts.size(); ++i) parts[i].words = std::move(corrected[i]);
}
