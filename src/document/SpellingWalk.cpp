#include "document/SpellingWalk.h"

#include <QRegularExpression>

#include "document/EditStep.h"
#include "objects/chart/GraphObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"

namespace {

std::vector<QString*> TextsOf(CDiagramObject& object) {
  if (auto* frame = dynamic_cast<CTextObject*>(&object))
    return frame->m_textMode == TextMode::Html ? std::vector<QString*>() : std::vector{&frame->m_text};
  if (auto* art = dynamic_cast<CTextArtObject*>(&object)) return {&art->m_text};
  std::vector<QString*> texts;
  if (auto* chart = dynamic_cast<CGraphObject*>(&object)) {
    texts = {&chart->title, &chart->xAxisTitle, &chart->yAxisTitle};
    for (int i = 0; i < chart->categoryCount; ++i) texts.push_back(&chart->categories[i].label);
    for (int i = 0; i < chart->seriesCount; ++i) texts.push_back(&chart->series[i].name);
  }
  if (auto* table = dynamic_cast<CTableObject*>(&object)) {
    texts = {&table->m_title};
    for (TableColumn& column : table->m_columns) texts.push_back(&column.heading);
    for (TableRow& row : table->m_rows) texts.push_back(&row.heading);
    for (TableCell& cell : table->Cells()) texts.push_back(&cell.text);
  }
  return texts;
}

bool IsWorthALook(const QString& word) {
  return word.size() > 1 && word != word.toUpper() &&
         std::ranges::none_of(word, [](QChar sign) { return sign.isDigit(); });
}

}  // namespace

std::optional<SpellingPlace> SpellingWalk::Next() {
  static const QRegularExpression kWord(QStringLiteral("[\\p{L}\\p{N}]+(?:['’][\\p{L}]+)*"));
  const std::vector<ObjectPtr>& objects = m_page.State().Objects();
  for (; m_object < objects.size(); ++m_object, m_text = 0) {
    if (!m_page.State().IsEditable(*objects[m_object])) continue;
    // The page's own object never changes.
    const std::unique_ptr<CDiagramObject> copy = objects[m_object]->Clone();
    const std::vector<QString*> texts = TextsOf(*copy);
    for (; m_text < texts.size(); ++m_text, m_from = 0) {
      const QString& text = *texts[m_text];
      for (QRegularExpressionMatchIterator words = kWord.globalMatch(text, m_from); words.hasNext();) {
        const QRegularExpressionMatch match = words.next();
        const QString word = match.captured();
        m_from = match.capturedEnd();
        if (!IsWorthALook(word) || m_isRight(word)) continue;
        m_last = {objects[m_object]->m_id, m_text, match.capturedStart(), word, text};
        return m_last;
      }
    }
  }
  return {};
}

void SpellingWalk::Replace(const QString& word) {
  if (!m_page.Find(m_last.object)) return;
  EditStep step(m_page, QStringLiteral("Spell Check"));
  const std::vector<QString*> texts = TextsOf(step.Modify(m_last.object));
  if (m_last.text >= texts.size()) return;
  texts[m_last.text]->replace(m_last.start, m_last.word.size(), word);
  step.Commit();
  m_from = m_last.start + word.size();
}
