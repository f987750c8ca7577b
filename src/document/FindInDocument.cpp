/*
 * Searches the texts of a document's objects one match at a time, or replaces all matches in one
 * go. Both ways rest on FindText, which compares texts as they are seen and gives places in the
 * stored words. A search walks objects and pages from a starting place, selects the object it
 * finds and keeps the place in m_lastFound, from which FindNext goes on. m_firstPage marks where
 * the round began and so where it ends. Replacing works through the steps that EditPages hands
 * out.
 */
#include "document/FindInDocument.h"

#include <ranges>

#include "document/EditStep.h"

namespace {

// The end is exclusive. Only letters and digits continue a word, so "cat" is whole in "cat_1" but
// not in "cat1".
bool IsWholeWord(const QString& text, qsizetype start, qsizetype end) {
  return (start == 0 || !text[start - 1].isLetterOrNumber()) &&
         (end == text.size() || !text[end].isLetterOrNumber());
}

// In the text as it is seen.
qsizetype FindSeen(const QString& text, const QString& wanted, const FindSettings& settings,
                   qsizetype start) {
  // An empty text would match everywhere, and FindText, which advances by its length, would stay
  // in place.
  if (wanted.isEmpty()) return -1;
  const Qt::CaseSensitivity sensitivity = settings.matchCase ? Qt::CaseSensitive : Qt::CaseInsensitive;
  for (qsizetype at = start; (at = text.indexOf(wanted, at, sensitivity)) >= 0; ++at)
    if (!settings.matchWholeWord || IsWholeWord(text, at, at + wanted.size())) return at;
  return -1;
}

// From there on in one object.
std::optional<TextPlace> FindInObject(const CDiagramObject& object, const TextPlace& from,
                                      const FindSettings& settings) {
  // In another object than the one the search starts from, all texts count from their beginning.
  // In that one, texts before from.text are skipped.
  bool isReached = from.object != object.m_id;
  for (const ObjectText& text : object.Texts()) {
    const bool isFirst = !isReached && text.id == from.text;
    isReached = isReached || isFirst;
    if (!isReached) continue;
    const std::vector<SeenText::Stretch> found = FindText(text.words, settings, isFirst ? from.start : 0, 1);
    if (!found.empty()) return TextPlace{object.m_id, text.id, found[0].start, found[0].length};
  }
  return {};
}

// False for a text that would become too long.
bool ReplaceIn(const CDiagramObject& object, const ObjectText& text,
               const std::vector<SeenText::Stretch>& places, const FindSettings& settings, int pageWidth,
               EditStep& step) {
  const auto replaceAll = [&](CDiagramObject& changed) {
    // From the last place to the first, so that the starts still to come hold: with places at 0
    // and 10, putting five letters for three at 0 first would move the second to 12.
    return std::ranges::all_of(places | std::views::reverse, [&](const SeenText::Stretch& place) {
      return ReplaceWords(changed, {object.m_id, text.id, place.start, place.length}, settings.replace,
                          pageWidth);
    });
  };
  // Tried on a clone first, as a failure may come after some places are already replaced. The step
  // gets the object only when all of them fit.
  return replaceAll(*object.Clone()) && replaceAll(step.Modify(object.m_id));
}

}  // namespace

std::vector<SeenText::Stretch> FindText(const QString& text, const FindSettings& settings, qsizetype start,
                                        size_t most) {
  const SeenText seen(text), wanted(settings.find);
  const qsizetype length = wanted.Text().size();
  std::vector<SeenText::Stretch> places;
  // Matches don't overlap: "aa" in "aaaa" is found at 0 and 2.
  for (qsizetype at = seen.From(start);
       places.size() < most && (at = FindSeen(seen.Text(), wanted.Text(), settings, at)) >= 0; at += length)
    places.push_back(seen.InWords(at, length));
  return places;
}

std::optional<TextPlace> FindInDocument::Find(const FindSettings& settings) {
  m_firstPage = m_document.ActiveIndex();
  return FindFrom(m_firstPage, {}, settings);
}

std::optional<TextPlace> FindInDocument::FindNext(const FindSettings& settings) {
  // The object is looked up by its id on all pages; when it is gone, the search starts over from
  // the active page.
  for (int page = 0; page < m_document.PageCount() && !m_lastFound.object.isEmpty(); ++page) {
    if (!m_document.PageAt(page).Find(m_lastFound.object)) continue;
    TextPlace from = m_lastFound;
    from.start += from.length;
    return FindFrom(page, from, settings);
  }
  return Find(settings);
}

std::optional<TextPlace> FindInDocument::FindFrom(int page, const TextPlace& from,
                                                  const FindSettings& settings) {
  const int count = m_document.PageCount();
  // Pages may have gone since the round began, and the loop below ends only on reaching
  // m_firstPage.
  m_firstPage = std::min(m_firstPage, count - 1);
  auto object = static_cast<size_t>(std::max(m_document.PageAt(page).State().PositionOf(from.object), 0));
  do {
    const PageState& state = m_document.PageAt(page).State();
    const std::vector<ObjectPtr>& objects = state.Objects();
    for (; object < objects.size(); ++object) {
      if (!state.IsSelectable(*objects[object])) continue;
      const std::optional<TextPlace> found = FindInObject(*objects[object], from, settings);
      if (!found) continue;
      m_lastFound = *found;
      m_document.SetActivePage(page);
      m_document.PageAt(page).Select(found->object);
      return found;
    }
    object = 0;
    // With three pages and a round begun on page 1, the order is 1, 2, 0.
    page = (page + 1) % count;
  } while (settings.inAllPages && page != m_firstPage);
  // The next search begins anew.
  m_lastFound = {};
  return {};
}

FindInDocument::Replaced FindInDocument::ReplaceAll(const FindSettings& settings) {
  Replaced replaced;
  m_lastFound = {};
  const auto replace = [&](Page& page, EditStep& step) {
    if (!settings.inAllPages && &page != &m_document.ActivePage()) return;
    for (const ObjectPtr& object : page.State().Objects()) {
      const bool isEditable = page.State().IsEditable(*object);
      for (const ObjectText& text : object->Texts()) {
        const std::vector<SeenText::Stretch> places = FindText(text.words, settings);
        if (places.empty()) continue;
        const auto count = static_cast<int>(places.size());
        // Places are counted for what is replaced or out of reach, but whole texts for those too
        // long. The object comes from the step, since an earlier text of it may have been replaced
        // there already.
        if (!isEditable)
          replaced.outOfReach += count;
        else if (ReplaceIn(*step.Find(object->m_id), text, places, settings, page.m_size.x, step))
          replaced.places += count;
        else
          ++replaced.longTexts;
      }
    }
  };
  m_document.EditPages(EditReach::Editable, replace);
  return replaced;
}
