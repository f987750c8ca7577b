#include "document/FindInDocument.h"

#include "document/EditStep.h"

namespace {

bool EndsWord(QChar character) { return character.isSpace() || QStringLiteral(".,;:").contains(character); }

bool IsWholeWord(const QString& text, qsizetype start, qsizetype end) {
  return (start == 0 || text[start - 1].isSpace()) && (end == text.size() || EndsWord(text[end]));
}

}  // namespace

qsizetype FindText(const QString& text, const FindSettings& settings, qsizetype start) {
  if (settings.find.isEmpty()) return -1;
  const Qt::CaseSensitivity sensitivity = settings.matchCase ? Qt::CaseSensitive : Qt::CaseInsensitive;
  for (qsizetype at = start; (at = text.indexOf(settings.find, at, sensitivity)) >= 0; ++at)
    if (!settings.matchWholeWord || IsWholeWord(text, at, at + settings.find.size())) return at;
  return -1;
}

QString ReplaceText(const QString& text, const FindSettings& settings) {
  // What is found in any spelling is replaced only where it is spelled as typed.
  FindSettings exact = settings;
  exact.matchCase = true;
  QString replaced;
  qsizetype done = 0;
  for (qsizetype at; (at = FindText(text, exact, done)) >= 0; done = at + settings.find.size())
    replaced += text.mid(done, at - done) + settings.replace;
  return replaced + text.mid(done);
}

bool FindInDocument::Matches(const PageState& page, const CDiagramObject& object,
                             const FindSettings& settings) const {
  const bool canBeMeant = settings.replaces ? page.IsEditable(object) : page.IsSelectable(object);
  if (!canBeMeant) return false;
  const std::optional<QString> text = m_access.get(object);
  return text && FindText(*text, settings) >= 0;
}

bool FindInDocument::Find(const FindSettings& settings) {
  m_lastFound.clear();
  m_firstPage = m_document.ActiveIndex();
  return settings.replaces ? ReplaceAll(settings) : SelectMatch(m_firstPage, 0, settings);
}

bool FindInDocument::FindNext(const FindSettings& settings) {
  for (int page = 0; page < m_document.PageCount() && !m_lastFound.isEmpty(); ++page) {
    const int position = m_document.PageAt(page).State().PositionOf(m_lastFound);
    if (position >= 0) return SelectMatch(page, static_cast<size_t>(position) + 1, settings);
  }
  m_firstPage = m_document.ActiveIndex();
  return SelectMatch(m_firstPage, 0, settings);
}

bool FindInDocument::SelectMatch(int page, size_t object, const FindSettings& settings) {
  const int count = m_document.PageCount();
  m_firstPage = std::min(m_firstPage, count - 1);
  do {
    const PageState& state = m_document.PageAt(page).State();
    const std::vector<ObjectPtr>& objects = state.Objects();
    for (; object < objects.size(); ++object) {
      if (!Matches(state, *objects[object], settings)) continue;
      m_lastFound = objects[object]->m_id;
      m_document.SetActivePage(page);
      m_document.PageAt(page).Select(m_lastFound);
      return true;
    }
    object = 0;
    page = (page + 1) % count;
  } while (settings.inAllPages && page != m_firstPage);
  // The next search begins anew.
  m_lastFound.clear();
  return false;
}

bool FindInDocument::ReplaceAll(const FindSettings& settings) {
  bool isFound = false;
  for (int i = 0; i < m_document.PageCount(); ++i) {
    if (!settings.inAllPages && i != m_firstPage) continue;
    EditStep step(m_document.PageAt(i), QStringLiteral("Replace"));
    for (const ObjectPtr& object : std::vector(step.Objects())) {
      if (!Matches(m_document.PageAt(i).State(), *object, settings)) continue;
      isFound = true;
      const QString text = *m_access.get(*object), replaced = ReplaceText(text, settings);
      if (replaced != text) m_access.set(step.Modify(object->m_id), replaced);
    }
    step.Commit();
  }
  return isFound;
}
