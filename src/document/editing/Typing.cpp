#include "document/editing/Typing.h"

#include "objects/table/TableObject.h"
#include "objects/text/TextObject.h"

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

static bool IsWholeLink(const QString& markup, qsizetype start, qsizetype length) {
  const auto linkAt = [&markup](qsizetype place) {
    const std::vector<MarkupRun> letter = MarkupPart(markup, place, 1);
    return letter.empty() ? QString() : letter.front().look.link;
  };
  const QString link = linkAt(start);
  return !link.isEmpty() && linkAt(start - 1) != link && linkAt(start + length) != link;
}

// Null for a text whose letters all look the same.
static const CTextObject* AsMarkedUp(const CDiagramObject* object) {
  const auto* text = dynamic_cast<const CTextObject*>(object);
  return text && text->m_textMode == TextMode::Html ? text : nullptr;
}

Typing::Typing(Page& page, ObjectId object, TextId text)
    : m_page(page), m_object(std::move(object)), m_text(text) {
  TakeFromPage();
  m_now.caret = m_now.anchor = m_now.words.size();
  Show();
}

QMap<int, Typing::Stored>& Typing::Earlier() {
  static QMap<int, Stored> earlier;
  return earlier;
}

std::optional<ObjectText> Typing::TextOnPage() const {
  const CDiagramObject* object = m_page.Find(m_object);
  return object ? object->FindText(m_text) : std::nullopt;
}

bool Typing::IsThere() const { return TextOnPage().has_value(); }

bool Typing::IsEmptied() const {
  const std::optional<ObjectText> text = TextOnPage();
  return text && !text->mayBeEmpty && m_now.words.trimmed().isEmpty() && !text->words.isEmpty();
}

bool Typing::IsStored(const QString& words, const QString& markup) const {
  if (ToTypedWords(m_stored) != words) return false;
  // The same looks may be written in several ways.
  const auto written = [](const QString& each) {
    return each.isEmpty() ? each : ReplaceInMarkup(each, 0, 0, QString());
  };
  return markup == m_storedMarkup || written(markup) == written(m_storedMarkup);
}

void Typing::ReadPage() {
  m_stored = WordsOnPage();
  m_storedMarkup = MarkupOnPage();
}

QString Typing::WordsOnPage() const {
  const std::optional<ObjectText> text = TextOnPage();
  return text ? text->words : QString();
}

QString Typing::MarkupOnPage() const {
  const CTextObject* text = AsMarkedUp(m_page.Find(m_object));
  return text ? text->m_text : QString();
}

// --- Typing ---

Typing::Splice Typing::Splice::Between(const QString& before, const QString& after, qsizetype latest,
                                       qsizetype least) {
  const qsizetype shorter = std::min(before.size(), after.size());
  const qsizetype same =
      std::mismatch(before.begin(), before.begin() + std::min(shorter, latest), after.begin()).first -
      before.begin();
  const qsizetype most = std::min(shorter - same, before.size() - least);
  qsizetype end = 0;
  while (end < most && before[before.size() - end - 1] == after[after.size() - end - 1]) ++end;
  return {same, before.mid(same, before.size() - same - end), after.mid(same, after.size() - same - end)};
}

// Letters join their word together with the blanks behind it, deletions the ones just before. What takes the
// place of marked words begins with its first letter.
bool Typing::JoinsLast(const Splice& change, const State& state) {
  const Change kind = change.added.size() == 1                               ? Change::Letter
                      : change.added.isEmpty() && change.removed.size() == 1 ? Change::Deletion
                                                                             : Change::Other;
  if (std::exchange(m_last, kind) != kind || kind == Change::Other) return false;
  if (kind == Change::Deletion) return true;
  const qsizetype caret = state.caret;
  const bool startsWord = caret > 1 && state.words[caret - 2].isSpace() && !state.words[caret - 1].isSpace();
  return change.removed.isEmpty() && !startsWord;
}

QString Typing::MarkupNow() const {
  const auto* frame = dynamic_cast<const CTextObject*>(m_page.Find(m_object));
  if (!m_markup.isEmpty() || !frame) return m_markup;
  // What is being composed may show as marked up already.
  const std::unique_ptr<CDiagramObject> copy = frame->Clone();
  auto& plain = static_cast<CTextObject&>(*copy);
  plain.m_textMode = TextMode::Paragraphs;
  plain.m_text = ToStoredWords(m_now.words);
  return plain.Markup();
}

std::optional<MarkupLook> Typing::Next() const {
  if (m_next || m_markup.isEmpty()) return m_next;
  return LookTypedAt(m_markup, ToStoredPlace(m_now.words, m_now.caret));
}

void Typing::ChangeNext(const std::function<void(MarkupLook&)>& change) {
  const MarkupLook usual = LookTypedAt(MarkupNow(), ToStoredPlace(m_now.words, m_now.caret));
  MarkupLook next = m_next.value_or(usual);
  change(next);
  m_next = next == usual ? std::nullopt : std::optional(next);
  m_isNextChosen = true;
  m_last = Change::Other;
}

// R₁ becomes R₂. But a link ends with its words, and a headline with its line, unless that was all.
std::optional<MarkupLook> Typing::LookInPlaceOf(const Splice& change) const {
  if (change.removed.contains(u'\n') && change.removed != m_now.words) return {};
  const qsizetype start = ToStoredPlace(m_now.words, change.at);
  if (IsWholeLink(m_markup, start, ToStoredWords(change.removed).size())) return {};
  return MarkupPart(m_markup, start, 1).front().look;
}

QString Typing::MarkupWith(const Splice& typed) const {
  if (m_markup.isEmpty() && !m_next) return {};
  const Splice change{ToStoredPlace(m_now.words, typed.at), ToStoredWords(typed.removed),
                      ToStoredWords(typed.added)};
  if (m_next && !change.added.isEmpty())
    return ReplaceInMarkup(MarkupNow(), change.at, change.removed.size(),
                           std::vector<MarkupRun>{{change.added, *m_next}});
  if (m_markup.isEmpty()) return {};
  const qsizetype length = change.removed.size();
  // Words in place of a whole link are none.
  if (length > 0 && IsWholeLink(m_markup, change.at, length))
    return ReplaceInMarkup(ReplaceInMarkup(m_markup, change.at, length, QString()), change.at, 0,
                           change.added);
  return ReplaceInMarkup(m_markup, change.at, length, change.added);
}

void Typing::Type(const State& state) {
  if (state.words == m_now.words) return Select(state.caret, state.anchor);
  m_isNextChosen = false;
  if (m_edit != 0 && !m_ownEdits.contains(m_edit) && IsStored()) {
    m_steps.clear();
    m_at = 0;
    m_edit = 0;
  }
  // What was marked is replaced whole, also by a word that begins with one of its letters. Else what was
  // typed ends at the caret.
  const auto sinceThen = [&] {
    const auto [start, end] = std::minmax(m_now.caret, m_now.anchor);
    if (start != end) return Splice::Between(m_now.words, state.words, start, end);
    const qsizetype typed = std::max<qsizetype>(state.words.size() - m_now.words.size(), 0);
    return Splice::Between(m_now.words, state.words, std::max<qsizetype>(state.caret - typed, 0));
  };
  const Splice latest = sinceThen();
  const bool joins = JoinsLast(latest, state) && m_at > 0;
  // A link goes on with the word that takes the place of its last one, but ends before the next.
  const bool isInLink = m_next && !m_next->link.isEmpty();
  if (isInLink && !latest.added.isEmpty() && latest.added.trimmed().isEmpty() &&
      LookTypedAt(m_markup, ToStoredPlace(m_now.words, m_now.caret)).link.isEmpty())
    m_next.reset();
  const QString markup = MarkupWith(latest);
  m_steps.resize(m_at);
  if (joins) StepBack();
  m_steps.resize(m_at);
  m_steps.push_back({sinceThen(),
                     Splice::Between(m_markup, markup),
                     {{}, m_now.caret, m_now.anchor},
                     {{}, state.caret, state.anchor}});
  ++m_at;
  const Splice& change = latest.added.isEmpty() ? m_steps.back().words : latest;
  if (!m_markup.isEmpty() && !change.removed.trimmed().isEmpty())
    m_next = LookInPlaceOf(change);
  else if (!change.added.isEmpty() && !isInLink)
    m_next.reset();
  m_now = state;
  m_markup = markup;
  Show();
}

void Typing::Select(qsizetype caret, qsizetype anchor) {
  if (caret != m_now.caret) m_last = Change::Other;
  if (caret != m_now.caret || anchor != m_now.anchor) m_next.reset();
  m_now.caret = caret;
  m_now.anchor = anchor;
}

void Typing::StepBack() {
  const Step& step = m_steps[--m_at];
  step.words.Undo(m_now.words);
  step.markup.Undo(m_markup);
  m_now.caret = step.before.caret;
  m_now.anchor = step.before.anchor;
}

void Typing::StepOn() {
  const Step& step = m_steps[m_at++];
  step.words.Do(m_now.words);
  step.markup.Do(m_markup);
  m_now.caret = step.after.caret;
  m_now.anchor = step.after.anchor;
}

bool Typing::Write(CDiagramObject& object, const QString& before, const QString& words,
                   const QString& markup) const {
  if (!markup.isEmpty()) {
    static_cast<CTextObject&>(object).SetMarkup(markup);
    return true;
  }
  // All that looked different has been taken back.
  if (AsMarkedUp(&object)) {
    auto& text = static_cast<CTextObject&>(object);
    text.m_textMode = TextMode::Paragraphs;
    text.m_text = before;
  }
  return ReplaceWords(object, {m_object, m_text, 0, before.size()}, words, m_page.m_size.x);
}

void Typing::Show(const QString& words, const QString& markup) {
  // Until something is typed, the page's own state shows, if it shows the whole text.
  const CDiagramObject* own = m_page.Find(m_object);
  const bool isStored = IsStored(words, markup);
  if (isStored && (!own || !IsCut(*own, m_text))) return m_step.reset();
  if (!m_step || !m_step->IsOpen()) m_step = std::make_unique<EditStep>(m_page);
  m_step->StartOver();
  if (!m_step->Find(m_object)) return m_step.reset();
  CDiagramObject& object = m_step->Modify(m_object);
  object.m_typedText = m_text;
  if (!isStored) Write(object, m_stored, ToStoredWords(words), markup);
  m_step->Show();
}

// --- Into the page's history ---

void Typing::Store() {
  m_step.reset();
  // Nothing was typed since, but a command may have changed the words.
  if (IsStored()) return;
  ReadPage();
  if (!IsThere() || IsStored()) return;
  EditStep step(m_page);
  if (m_edit != 0 && m_page.LastEdit() == m_edit) step.JoinPrevious();
  if (!Write(step.Modify(m_object), m_stored, ToStoredWords(m_now.words), m_markup)) return;
  step.Commit();
  m_edit = m_page.LastEdit();
  m_ownEdits.insert(m_edit);
  ReadPage();
  Remember();
}

void Typing::Remember() const {
  constexpr qsizetype kMost = 100;
  Earlier().insert(m_edit, {m_object, m_text, m_steps, m_at, qHashMulti(0, m_now.words, m_storedMarkup)});
  if (Earlier().size() > kMost) Earlier().erase(Earlier().begin());
}

void Typing::TakeEnd() {
  ReadPage();
  const QString words = ToTypedWords(m_stored);
  if (m_edit == 0 || m_page.LastEdit() != m_edit || words == m_now.words) return;
  const State before{{}, m_now.caret, m_now.anchor}, after{{}, words.size(), words.size()};
  m_steps.resize(m_at++);
  m_steps.push_back(
      {Splice::Between(m_now.words, words), Splice::Between(m_markup, m_storedMarkup), before, after});
  m_now = {words, words.size(), words.size()};
  m_markup = m_storedMarkup;
  Remember();
}

void Typing::Save() {
  // What was taken back stays within reach until something else is typed.
  if (m_at < m_steps.size()) return;
  Store();
  Show();
}

void Typing::Commit() { Store(); }

void Typing::Resume() {
  const bool isEmptied = IsEmptied();
  TakeFromPage(true);
  if (isEmptied) return Type({});
  Show();
}

// A caret among words of which some were replaced stays in its own one, or behind that.
static qsizetype PlaceAmong(const QString& words, const QString& before, qsizetype caret) {
  const auto isBlank = [](QChar sign) { return sign.isSpace(); };
  if (std::ranges::count_if(before, isBlank) != std::ranges::count_if(words, isBlank)) return words.size();
  const auto wordBehind = [&](const QString& text, qsizetype blanks) {
    auto start = text.begin();
    for (; blanks > 0; --blanks) start = std::find_if(start, text.end(), isBlank) + 1;
    return std::pair<qsizetype, qsizetype>(start - text.begin(),
                                           std::find_if(start, text.end(), isBlank) - text.begin());
  };
  const qsizetype blanks = std::count_if(before.begin(), before.begin() + caret, isBlank);
  const auto [oldStart, oldEnd] = wordBehind(before, blanks);
  const auto [start, end] = wordBehind(words, blanks);
  return caret == oldEnd ? end : std::min(start + caret - oldStart, end);
}

void Typing::TakeFromPage(bool isCommand) {
  m_step.reset();
  ReadPage();
  m_markup = m_storedMarkup;
  const QString before = ToTypedWords(ToStoredWords(m_now.words));
  m_now.words = ToTypedWords(m_stored);
  // The caret goes where words have changed. A command may have changed many, and leaves it in its place.
  if (m_now.words != before) {
    const qsizetype caret = std::max(m_now.caret, m_now.anchor);
    const QString rest = before.mid(caret);
    const Splice change = Splice::Between(before, m_now.words);
    m_now.caret = m_now.anchor =
        !isCommand                   ? change.at + change.added.size()
        : m_now.words.endsWith(rest) ? m_now.words.size() - rest.size()
        : caret <= change.at         ? caret
                             : change.at + PlaceAmong(change.added, change.removed, caret - change.at);
    m_next.reset();
  }
  m_edit = m_page.LastEdit();
  const Stored earlier = Earlier().value(m_edit);
  const bool isTyped = !earlier.steps.empty() && earlier.object == m_object && earlier.text == m_text &&
                       earlier.hash == qHashMulti(0, m_now.words, m_markup);
  m_steps = isTyped ? earlier.steps : std::vector<Step>();
  m_at = isTyped ? earlier.at : 0;
  if (!isTyped) m_edit = 0;
  // What the page can bring back came later than what was taken back here.
  if (m_page.CanRedo()) m_steps.resize(m_at);
  m_last = Change::Other;
}

// --- Back and forth ---

void Typing::Undo() {
  m_last = Change::Other;
  const bool isChosen = std::exchange(m_isNextChosen, false) && m_next;
  m_next.reset();
  if (isChosen) return;
  if (m_at == 0) {
    m_step.reset();
    m_page.Undo();
    TakeFromPage();
    return Show();
  }
  // So that Redo finds the way back in the page's history.
  if (m_at == m_steps.size()) Store();
  StepBack();
  if (m_at > 0) return Show();
  m_step.reset();
  if (m_edit != 0 && m_page.LastEdit() == m_edit) {
    if (const auto stored = Earlier().find(m_edit); stored != Earlier().end())
      stored->isTakenBackInSteps = true;
    m_page.Undo();
  }
  TakeFromPage();
  Show();
}

void Typing::Redo() {
  if (!CanRedo()) return;
  m_last = Change::Other;
  m_next.reset();
  if (m_at < m_steps.size()) {
    StepOn();
    return Show();
  }
  m_step.reset();
  m_page.Redo();
  TakeFromPage();
  // What was taken back a word at a time comes back from its first word on, what went at once comes so, too.
  if (Earlier().value(m_edit).isTakenBackInSteps)
    while (m_at > 1) StepBack();
  Show();
}
