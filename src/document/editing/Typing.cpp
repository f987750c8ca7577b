#include "document/editing/Typing.h"

#include "objects/table/TableObject.h"
#include "objects/text/PlacedText.h"

QString ToStoredWords(QString words) {
  words.replace(QChar(0x3002), u'.');
  words.remove(QChar::Null);
  return words.replace(u'\n', QLatin1String("\r\n"));
}

QString ToTypedWords(QString words) {
  words.replace(QLatin1String("\r\n"), QLatin1String("\n"));
  return words.replace(u'\r', u'\n');
}

qsizetype ToStoredPlace(const QString& typed, qsizetype place) {
  return place + QStringView(typed).left(place).count(u'\n');
}

qsizetype ToTypedPlace(const QString& stored, qsizetype place) {
  return place - QStringView(stored).left(place).count(u'\r');
}

// Whether its box has no room for all lines of the text.
static bool IsCut(const CDiagramObject& object, const TextId& text) {
  const TextOnPage placed = object.PlaceText(text);
  return std::ranges::any_of(placed.text.pieces, [](const TextPiece& piece) {
    return piece.format.wrap && piece.box.height > 0 &&
           MeasureText(piece.font, piece.text, std::max(piece.box.width, 1.f)).height > piece.box.height;
  });
}

Typing::Typing(Page& page, ObjectId object, TextId text)
    : m_page(page), m_object(std::move(object)), m_text(text) {
  TakeFromPage();
  m_edit = 0;
  m_states = {Now()};
  m_at = 0;
  Show(Now().words);
}

bool Typing::IsThere() const {
  const CDiagramObject* object = m_page.Find(m_object);
  return object && object->FindText(m_text);
}

bool Typing::IsStored() const { return ToTypedWords(m_stored) == Now().words; }

QString Typing::WordsOnPage() const {
  const CDiagramObject* object = m_page.Find(m_object);
  const std::optional<ObjectText> text = object ? object->FindText(m_text) : std::nullopt;
  return text ? text->words : QString();
}

// --- Typing ---

// Letters join their word together with the blanks behind it, deletions the ones just before.
bool Typing::JoinsLast(const State& state) {
  const QString &before = Now().words, &after = state.words;
  const qsizetype caret = state.caret;
  const auto isInsertedIn = [](const QString& longer, const QString& shorter, qsizetype at) {
    return longer.size() == shorter.size() + 1 && at >= 0 && at <= shorter.size() &&
           QStringView(longer).left(at) == QStringView(shorter).left(at) &&
           QStringView(longer).mid(at + 1) == QStringView(shorter).mid(at);
  };
  const Change change = isInsertedIn(after, before, caret - 1) ? Change::Letter
                        : isInsertedIn(before, after, caret)   ? Change::Deletion
                                                               : Change::Other;
  if (std::exchange(m_last, change) != change || change == Change::Other) return false;
  const bool startsWord = caret > 1 && after[caret - 2].isSpace() && !after[caret - 1].isSpace();
  return change == Change::Deletion || !startsWord;
}

void Typing::Type(const State& state) {
  if (state.words == Now().words) return Select(state.caret, state.anchor);
  const bool joins = JoinsLast(state) && m_at > 0;
  m_states.resize(m_at + 1);
  if (joins) {
    m_states[m_at] = state;
  } else {
    m_states.push_back(state);
    ++m_at;
  }
  Show(state.words);
}

void Typing::Select(qsizetype caret, qsizetype anchor) {
  if (caret != Now().caret) m_last = Change::Other;
  m_states[m_at].caret = caret;
  m_states[m_at].anchor = anchor;
}

bool Typing::Write(CDiagramObject& object, const QString& before, const QString& words) const {
  if (!object.ReplaceWords(m_text, 0, before.size(), words)) return false;
  if (auto* table = dynamic_cast<CTableObject*>(&object))
    table->WidenToWords(TablePart::From(m_text), m_page.m_width);
  return true;
}

void Typing::Show(const QString& words) {
  // Until something is typed, the page's own state shows, if it shows the whole text.
  const CDiagramObject* own = m_page.Find(m_object);
  if (ToTypedWords(m_stored) == words && (!own || !IsCut(*own, m_text))) return m_step.reset();
  if (!m_step || !m_step->IsOpen()) m_step = std::make_unique<EditStep>(m_page, QStringLiteral("Edit Text"));
  m_step->StartOver();
  if (!m_step->Find(m_object)) return m_step.reset();
  CDiagramObject& object = m_step->Modify(m_object);
  object.m_typedText = m_text;
  const QString stored = ToStoredWords(words);
  if (stored != ToStoredWords(ToTypedWords(m_stored))) Write(object, m_stored, stored);
  m_step->Show();
}

// --- Into the page's history ---

void Typing::Store(const QString& words) {
  m_step.reset();
  const CDiagramObject* object = m_page.Find(m_object);
  const std::optional<ObjectText> text = object ? object->FindText(m_text) : std::nullopt;
  if (!text || ToTypedWords(text->words) == words) return;
  EditStep step(m_page, QStringLiteral("Edit Text"));
  if (m_edit != 0 && m_page.LastEdit() == m_edit) step.JoinPrevious();
  if (!Write(step.Modify(m_object), text->words, ToStoredWords(words))) return;
  step.Commit();
  m_edit = m_page.LastEdit();
  m_stored = WordsOnPage();
  m_earlier.insert(m_edit, m_states);
}

void Typing::Save() {
  // What was taken back stays within reach until something else is typed.
  if (m_at + 1 < m_states.size()) return;
  Store(Now().words);
  Show(Now().words);
}

void Typing::Commit() {
  m_states.resize(m_at + 1);
  Store(Now().words);
}

void Typing::Resume() {
  TakeFromPage();
  Show(Now().words);
}

void Typing::TakeFromPage() {
  m_step.reset();
  m_stored = WordsOnPage();
  const QString words = ToTypedWords(m_stored);
  const State former = m_states.empty() ? State{words, words.size(), words.size()} : Now();
  m_edit = m_page.LastEdit();
  m_states = m_earlier.value(m_edit);
  if (m_states.empty() || m_states.back().words != words) {
    m_edit = 0;
    m_states = {former};
    m_states.back().words = words;
  }
  m_at = m_states.size() - 1;
  m_last = Change::Other;
  State& now = m_states.back();
  now.caret = std::min(former.caret, words.size());
  now.anchor = std::min(former.anchor, words.size());
}

// --- Back and forth ---

void Typing::Undo() {
  m_last = Change::Other;
  if (m_at == 0) {
    m_step.reset();
    m_page.Undo();
    return Resume();
  }
  // So that Redo finds the way back in the page's history.
  if (m_at + 1 == m_states.size()) Store(Now().words);
  --m_at;
  if (m_at > 0) return Show(Now().words);
  m_step.reset();
  if (m_edit != 0 && m_page.LastEdit() == m_edit) m_page.Undo();
  Resume();
}

void Typing::Redo() {
  m_last = Change::Other;
  if (m_at + 1 < m_states.size()) {
    ++m_at;
    return Show(Now().words);
  }
  m_step.reset();
  if (!m_page.CanRedo()) return;
  m_page.Redo();
  TakeFromPage();
  // A typed step comes back from its first word on.
  if (m_states.size() > 1) m_at = 1;
  Show(Now().words);
}
