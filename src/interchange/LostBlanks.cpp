/*
 * Compares HTML parts with plain text letter by letter and takes over the tabs, blanks and line
 * ends that the parts lack. BringBackBlanks makes sure that the letters agree, then tries a pass
 * for tabs alone. If that pass meets words that run together, its result is dropped and a second
 * pass brings back line ends as well. Each pass needs a BlanksBetween of its own, as its place in
 * the plain text only moves forwards, through the parts in their order.
 */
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

// From mild to bad, as std::max compares them.
enum class Lost { Nothing, Tabs, Blanks };

// Goes along both texts, which have the same letters.
class BlanksBetween {
public:
  BlanksBetween(const QString& plain, Lost wanted) : m_plain(plain), m_wanted(wanted) {}

  std::vector<MarkupRun> Corrected(const std::vector<MarkupRun>& words) {
    std::vector<MarkupRun> corrected;
    // They wait for the next letter, which may be in a later run, and then take that run's look.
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
        text += isFirst ? TabsIn(others) : Better(std::exchange(blanks, {}), others);
        text += sign;
        isFirst = false;
      }
      AppendRun(corrected, text, run.look);
    }
    return corrected;
  }
  // The worst.
  Lost Found() const { return m_found; }

private:
  QString BlanksBeforeNext() {
    // Needs no check for the end, as equal letters mean that one is still to come. With a, blank,
    // tab, b and the place at 1, this gives the blank and the tab and leaves the place at 4,
    // behind the b.
    const qsizetype start = m_place;
    while (m_plain[m_place].isSpace()) ++m_place;
    return m_plain.mid(start, m_place++ - start);
  }
  // Others may break lines of plain text where they like: only whoever loses blanks loses line ends, too.
  QString Better(QString blanks, const QString& others) {
    const auto hasBreak = [](const QString& text) { return text.contains(u'\n'); };
    if (blanks.isEmpty() && !others.isEmpty()) {
      m_found = Lost::Blanks;
      blanks = u' ';
    }
    if (m_wanted == Lost::Blanks && hasBreak(others) && !hasBreak(blanks)) blanks = QStringLiteral("\r\n");
    const QString tabs = TabsIn(others);
    // Tabs come over only where both sides have a line end or neither has: a blank against two
    // tabs becomes two tabs.
    if (tabs.size() <= TabsIn(blanks).size() || hasBreak(others) != hasBreak(blanks)) return blanks;
    m_found = std::max(m_found, Lost::Tabs);
    return blanks.left(blanks.lastIndexOf(u'\n') + 1) + tabs;
  }
  // Before the next word, not behind the last of a line.
  static QString TabsIn(const QString& blanks) {
    // Without a line end lastIndexOf gives -1, so the count starts at 0.
    return QString(blanks.sliced(blanks.lastIndexOf(u'\n') + 1).count(u'\t'), u'\t');
  }

  const QString& m_plain;
  const Lost m_wanted;
  qsizetype m_place = 0;
  Lost m_found = Lost::Nothing;
};

Lost BringBack(Lost wanted, std::vector<HtmlPart>& parts, const QString& plain) {
  BlanksBetween blanks(plain, wanted);
  std::vector<std::vector<MarkupRun>> corrected;
  for (const HtmlPart& part : parts) {
    // Tables are walked as well, or the place in the plain text would fall behind; only their
    // result is dropped.
    std::vector<MarkupRun> words = blanks.Corrected(part.words);
    corrected.push_back(part.table ? part.words : std::move(words));
  }
  if (blanks.Found() == wanted)
    for (size_t i = 0; i < parts.size(); ++i) parts[i].words = std::move(corrected[i]);
  return blanks.Found();
}

}  // namespace

void BringBackBlanks(std::vector<HtmlPart>& parts, const QString& plain) {
  if (LettersOf(parts) == LettersOf(plain) && BringBack(Lost::Tabs, parts, plain) == Lost::Blanks)
    BringBack(Lost::Blanks, parts, plain);
}
