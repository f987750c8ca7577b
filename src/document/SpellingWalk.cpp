#include "document/SpellingWalk.h"

#include <QRegularExpression>

#include "document/EditStep.h"
#include "document/SeenText.h"

namespace {

const QRegularExpression& Word() {
  static const QRegularExpression kWord(QStringLiteral("[\\p{L}\\p{M}\\p{N}]+(?:'[\\p{L}]+)*"));
  return kWord;
}

// Mail and web addresses, with or without what they begin with.
QString WithoutAddresses(QString text) {
  static const QRegularExpression kAddress(
      QStringLiteral("\\b[\\w.+-]+@[\\w-]+(\\.[\\w-]+)+|\\b([a-z]+://|www\\.)\\S+|"
                     "\\b[\\w-]+(\\.[\\w-]+)*\\.(com|org|net|edu|gov|info|eu|[a-z]{2})\\b(/\\S*)?"));
  for (QRegularExpressionMatchIterator found = kAddress.globalMatch(text); found.hasNext();) {
    const QRegularExpressionMatch address = found.next();
    text.replace(address.capturedStart(), address.capturedLength(), QString(address.capturedLength(), u' '));
  }
  return text;
}

bool IsWorthALook(const QString& word, const SpellingRules& rules) {
  const bool hasDigits = std::ranges::any_of(word, [](QChar sign) { return sign.isDigit(); });
  return word.size() > 1 && !(rules.skipsDigits && hasDigits) &&
         !(rules.skipsCapitals && word == word.toUpper());
}

}  // namespace

std::optional<SpellingPlace> SpellingWalk::NextIn(const CDiagramObject& object) {
  const std::vector<ObjectText> texts = object.Texts();
  for (; m_text < texts.size(); ++m_text, m_from = 0) {
    const ObjectText& text = texts[m_text];
    const SeenText seen(text.words);
    const QString words = m_rules.skipsAddresses ? WithoutAddresses(seen.Text()) : seen.Text();
    for (QRegularExpressionMatchIterator found = Word().globalMatch(words, seen.From(m_from));
         found.hasNext();) {
      const QRegularExpressionMatch match = found.next();
      const QString word = match.captured();
      const SeenText::Stretch place = seen.InWords(match.capturedStart(), word.size());
      m_from = place.start + place.length;
      if (!IsWorthALook(word, m_rules) || m_given.contains(word) || m_isRight(word)) continue;
      return SpellingPlace{{object.m_id, text.id, place.start, place.length}, word, text.words};
    }
  }
  return {};
}

std::optional<SpellingPlace> SpellingWalk::Next() {
  for (; m_pagesDone < m_document.PageCount(); ++m_pagesDone, m_object = 0) {
    const int page = (m_firstPage + m_pagesDone) % m_document.PageCount();
    const PageState& state = m_document.PageAt(page).State();
    for (; m_object < state.Objects().size(); ++m_object, m_text = 0, m_from = 0) {
      const CDiagramObject& object = *state.Objects()[m_object];
      std::optional<SpellingPlace> found = NextIn(object);
      for (; found && !state.IsEditable(object); found = NextIn(object)) ++m_outOfReach;
      if (!found) continue;
      m_document.SetActivePage(page);
      if (m_hasChanged) m_document.ActivePage().TakePartIn(m_edit);
      m_last = *found;
      return found;
    }
  }
  m_document.SetActivePage(m_firstPage);
  if (m_hasChanged) m_document.ActivePage().TakePartIn(m_edit);
  return {};
}

bool SpellingWalk::ReplaceAll(const QString& word) {
  // First, as what follows may be the same text in the table of a chart: then both change.
  const bool isReplaced = Replace(word);
  const int page = m_document.ActiveIndex();
  SpellingWalk following = *this;
  following.m_isRight = [this](const QString& each) { return each != m_last.word; };
  while (following.Next()) following.Replace(word);
  m_document.SetActivePage(page);
  for (const QRegularExpressionMatch& match : Word().globalMatch(word)) m_given.insert(match.captured());
  return isReplaced;
}

bool SpellingWalk::Replace(const QString& word) {
  Page& page = m_document.ActivePage();
  if (!page.Find(m_last.object)) return false;
  EditStep step(page);
  step.Join(m_edit);
  if (!ReplaceWords(step.Modify(m_last.object), m_last, word, page.m_size.x)) return false;
  step.Commit();
  m_hasChanged = true;
  m_from = m_last.start + word.size();
  return true;
}
