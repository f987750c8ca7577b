#include "view/InplaceEditor.h"

#include <QApplication>
#include <QClipboard>
#include <QKeyEvent>
#include <QMenu>
#include <QMessageBox>
#include <QMimeData>
#include <QTextDocumentFragment>

#include "controls/InsertSymbolDlg.h"
#include "document/editing/TableCellEditing.h"
#include "document/editing/TextEditing.h"
#include "interchange/CopiedWords.h"
#include "interchange/OutsidePaste.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextObject.h"
#include "view/FileDrop.h"
#include "view/KaliqView.h"
#include "view/TypingKeys.h"
#include "view/Workspace.h"
#include "view/tools/CellClipboard.h"
#include "view/tools/TableTexts.h"
#include "view/tools/TextTool.h"

namespace {

constexpr int kStorePause = 3000;  // ms

QPointer<CInplaceEditor>& TheEditor() {
  static QPointer<CInplaceEditor> editor;
  return editor;
}

qsizetype StoredLength(const QString& text) { return text.size() + text.count(u'\n'); }

}  // namespace

// --- Life ---

CInplaceEditor* CInplaceEditor::Current() { return TheEditor(); }

std::optional<TextPlace> CInplaceEditor::Marked() {
  if (!TheEditor() || !TheEditor()->Frame() || TheEditor()->IsAllMarked()) return {};
  const TextPlace place = TheEditor()->MarkedPlace();
  return place.length > 0 ? std::optional(place) : std::nullopt;
}

std::optional<TextPlace> CInplaceEditor::MarkedForSize() {
  const CInplaceEditor* editor = TheEditor();
  const CTextObject* frame = editor ? editor->Frame() : nullptr;
  const bool areAll = frame && frame->m_textMode == TextMode::Html && editor->IsAllMarked();
  return areAll ? std::optional(editor->MarkedPlace()) : Marked();
}

std::optional<LetterStyle> CInplaceEditor::Letters(const Page& page, LetterPart part) {
  const CInplaceEditor* editor = TheEditor();
  if (editor && editor->Frame() && !editor->textCursor().hasSelection())
    if (const std::optional<MarkupLook> next = editor->m_typing.Next())
      return LettersWith(*editor->Frame(), *next);
  return CurrentLetters(page, Marked(), part);
}

bool CInplaceEditor::ChangeNext(const std::function<void(MarkupLook&)>& change) {
  CInplaceEditor* editor = TheEditor();
  if (!editor || !editor->Frame() || editor->textCursor().hasSelection() || editor->Words().isEmpty())
    return false;
  editor->m_typing.ChangeNext(change);
  editor->m_view.Surroundings().ShowStatus(tr("This belongs to the words that you type next."));
  emit editor->m_view.PageChanged();
  return true;
}

bool CInplaceEditor::SizeNext(int size) {
  return size > 0 && ChangeNext([size](MarkupLook& look) {
           look.size = static_cast<float>(size) / TheEditor()->Frame()->m_fontSize;
         });
}

bool CInplaceEditor::Insert(const QString& words) {
  CInplaceEditor* editor = TheEditor();
  if (!editor) return false;
  if (!editor->HasRoomFor(words)) return true;
  const TextPlace place = editor->MarkedPlace();
  EditStep step(*editor->m_page);
  if (ReplaceWords(step.Modify(place.object), place, words, editor->m_page->m_size.x)) step.Commit();
  return true;
}

void CInplaceEditor::EditWholeText(Workspace& workspace, const std::function<void(Page&)>& edit) {
  Page& page = workspace.ActivePage();
  const int before = page.LastEdit();
  edit(page);
  if (Marked() && page.LastEdit() != before)
    workspace.ShowStatus(tr("This belongs to the whole text, not only to the marked words."));
}

const CTextObject* CInplaceEditor::Frame() const {
  const auto* text = dynamic_cast<const CTextObject*>(m_page->Find(m_typing.Object()));
  return text && text->HasLines() ? text : nullptr;
}

TextPlace CInplaceEditor::MarkedPlace() const {
  const Typing::State& now = m_typing.Now();
  const qsizetype start = ToStoredPlace(now.words, std::min(now.caret, now.anchor)),
                  end = ToStoredPlace(now.words, std::max(now.caret, now.anchor));
  return {m_typing.Object(), m_typing.Text(), start, end - start};
}

void CInplaceEditor::Open(CKaliqView& view, const ObjectId& object, const TextId& text, EditorExtras extras,
                          std::optional<PointF> at) {
  CommitCurrent();
  const CDiagramObject* owner = view.ActivePage().Find(object);
  if (!owner || !owner->FindText(text)) return;
  auto* editor = new CInplaceEditor(view, object, text, std::move(extras));
  TheEditor() = editor;
  editor->TakeWords();
  if (at)
    editor->PutCaretAt(*at, false);
  else
    editor->moveCursor(QTextCursor::End);
  editor->show();
  editor->setFocus();
}

void CInplaceEditor::CommitCurrent() {
  if (TheEditor()) TheEditor()->Commit();
}

void CInplaceEditor::Rest() {
  GoOn();
  m_view.Surroundings().Try([this] { m_typing.Commit(); });
  m_storeTimer.stop();
  m_isResting = true;
}

void CInplaceEditor::GoOn() {
  if (!std::exchange(m_isResting, false)) return;
  m_typing.Resume();
  // Else the view stays where it was scrolled meanwhile, and a click means what shows there.
  if (!m_typing.IsThere() || Words() != m_typing.Now().words) TakeWords();
}

void CInplaceEditor::Resume() {
  if (--m_interruptions == 0 && m_isClosed) deleteLater();
}

CInplaceEditor::Pause::Pause() : m_editor(TheEditor()) {
  if (!m_editor) return;
  m_editor->GoOn();
  m_editor->m_typing.Commit();
  // What goes on now may have an edit of its own open on the page.
  m_editor->m_storeTimer.stop();
  ++m_editor->m_interruptions;
}

CInplaceEditor::Pause::~Pause() {
  if (!m_editor) return;
  m_editor->Resume();
  if (m_editor->m_isClosed || m_editor->m_interruptions > 0) return;
  // All was stored before the command, which may even have taken the page away.
  if (!m_editor->CanGoOn()) {
    if (&m_editor->m_view.ActivePage() == m_editor->m_page) m_editor->EndWriting();
    m_editor->Close();
    return;
  }
  m_editor->m_typing.Resume();
  m_editor->FollowPage();
  if (m_editor && !m_editor->m_isClosed) m_editor->setFocus();
}

CInplaceEditor::CInplaceEditor(CKaliqView& view, const ObjectId& object, const TextId& text,
                               EditorExtras extras)
    : QTextEdit(view.viewport()),
      m_view(view),
      m_page(&view.ActivePage()),
      m_extras(std::move(extras)),
      m_tool(view.CurrentToolId()),
      m_typing(view.ActivePage(), object, text),
      m_firstEdit(m_page->LastEdit()) {
  setObjectName(QString::number(m_extras.id));
  setAcceptRichText(false);
  setUndoRedoEnabled(false);
  setFrameShape(QFrame::NoFrame);
  setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  setLineWrapMode(QTextEdit::NoWrap);
  setAutoFillBackground(false);
  viewport()->setAutoFillBackground(false);
  // The page below takes the mouse; eventFilter() sees it first.
  setAttribute(Qt::WA_TransparentForMouseEvents);
  setGeometry(view.viewport()->rect());
  qApp->installEventFilter(this);
  connect(&view, &CKaliqView::PlaceChanged, this, [this] {
    setGeometry(m_view.viewport()->rect());
    viewport()->update();
  });
  // What is done beside the page may leave nothing to type into. An edit of the page may be under way then,
  // but not where another tool is chosen.
  const auto hasLeft = [this] { return m_isResting && m_interruptions == 0 && !CanGoOn(); };
  connect(&view, &CKaliqView::PageChanged, this, [=, this] { hasLeft() ? Close() : void(); });
  connect(&view, &CKaliqView::ToolChanged, this, [=, this] { hasLeft() ? Commit() : void(); });
  connect(this, &QTextEdit::textChanged, this, &CInplaceEditor::TypeWords);
  connect(this, &QTextEdit::cursorPositionChanged, this, &CInplaceEditor::CaretMoved);
  connect(this, &QTextEdit::selectionChanged, this, &CInplaceEditor::CaretMoved);
}

CInplaceEditor::~CInplaceEditor() {
  qApp->removeEventFilter(this);
  m_isClosed = true;
}

void CInplaceEditor::Commit() {
  if (m_isClosed) return;
  GoOn();
  m_view.Surroundings().Try([this] {
    m_typing.Commit();
    EndWriting();
  });
  Close();
}

void CInplaceEditor::EndWriting() {
  // Whoever deletes all letters of text art doesn't want it back.
  if (m_typing.IsEmptied()) {
    EditStep step(*m_page);
    step.Remove(m_typing.Object());
    step.Commit();
    return;
  }
  // A new row that is empty goes, also where words were taken back there.
  if (m_hasNewRow && m_page->LastEdit() == m_firstEdit) {
    m_page->Undo();
    return;
  }
  // What was taken back can still come back.
  if (m_page->CanRedo()) return;
  const bool hasWritten = m_page->LastEdit() != m_firstEdit;
  if (hasWritten) SettleSize(*m_page, m_typing.Object());
  // The handle of a text's frame stays under the mouse that pulls it.
  const CDiagramObject* object = m_page->Find(m_typing.Object());
  if (m_isPulled && object && object->m_objectKind == ObjectKind::Text) return;
  if (hasWritten) {
    DropEmptyEnd(*m_page, m_typing.Object(), m_typing.Text());
    m_typing.TakeEnd();
    if (m_isNew) EndWithWords(*m_page, m_typing.Object());
    DropEmptyFrame(*m_page, m_typing.Object());
  } else if (m_isNew) {
    ForgetNewObject(*m_page, m_typing.Object());
  }
}

void CInplaceEditor::Close() {
  if (std::exchange(m_isClosed, true)) return;
  if (TheEditor() == this) TheEditor().clear();
  m_storeTimer.stop();
  m_blinkTimer.stop();
  qApp->removeEventFilter(this);
  const bool hadFocus = hasFocus();
  hide();
  if (hadFocus) m_view.setFocus();
  // A dialog that the editor opened comes back to it first.
  if (m_interruptions == 0) deleteLater();
}

// --- Words ---

// The toolkit's plain text has no no-break blanks.
QString CInplaceEditor::Words() const {
  QString words = document()->toRawText();
  return words.replace(QChar::ParagraphSeparator, u'\n').replace(QChar::LineSeparator, u'\n');
}

void CInplaceEditor::TakeWords() {
  if (!m_typing.IsThere()) return Commit();
  const Typing::State state = m_typing.Now();
  m_isTaking = true;
  if (Words() != state.words) setPlainText(state.words);
  QTextCursor cursor = textCursor();
  cursor.setPosition(static_cast<int>(state.anchor));
  cursor.setPosition(static_cast<int>(state.caret), QTextCursor::KeepAnchor);
  setTextCursor(cursor);
  m_isTaking = false;
  CaretMoved();
}

void CInplaceEditor::TypeWords() {
  if (m_isTaking || m_isClosed) return;
  m_isInWords = true;
  m_view.Surroundings().Try([this] {
    m_typing.Type({Words(), textCursor().position(), textCursor().anchor()});
  });
  if (!m_storeTimer.isActive()) m_storeTimer.start(kStorePause, this);
  CaretMoved();
}

bool CInplaceEditor::TakeCommand(CommandId id) {
  GoOn();
  if (id == CommandId::Undo) GoThroughSteps(&Typing::Undo);
  if (id == CommandId::Redo) GoThroughSteps(&Typing::Redo);
  return id == CommandId::Undo || id == CommandId::Redo;
}

// A table's style decides what its texts are called, and a split cell has others, so another one may stand in
// the picked cell now.
static TextId TextInPickedCell(const Page& page, const Typing& typing) {
  const auto* table = dynamic_cast<const CTableObject*>(page.Find(typing.Object()));
  const CellPick& pick = page.Selected().cells;
  if (table && table->Traits().IsDesign()) {
    const std::optional<TablePart> item = ItemOfPick(*table, pick);
    return item && table->FindText(item->Id()) ? item->Id() : typing.Text();
  }
  if (!table || !table->Traits().IsGrid() || pick.kind != CellPick::Kind::Cells) return typing.Text();
  const std::vector<TablePart> shown = table->PartsIn(pick.range);
  if (shown.empty() || std::ranges::find(shown, TablePart::From(typing.Text())) != shown.end())
    return typing.Text();
  const std::optional<TablePart> part = PartToType(*table, pick);
  return part ? part->Id() : typing.Text();
}

bool CInplaceEditor::CanGoOn() const {
  if (&m_view.ActivePage() != m_page || m_view.CurrentToolId() != m_tool ||
      m_page->Selected().current != m_typing.Object())
    return false;
  const CDiagramObject* object = m_page->Find(m_typing.Object());
  return object && object->FindText(TextInPickedCell(*m_page, m_typing));
}

void CInplaceEditor::FollowPage() {
  if (!CanGoOn()) return Commit();
  const TextId text = TextInPickedCell(*m_page, m_typing);
  if (text != m_typing.Text()) return EditText(m_view, ObjectId(m_typing.Object()), text);
  // The picked row may have gone, and this cell is of the next one.
  if (m_extras.cell && m_page->Selected().cells.kind == CellPick::Kind::None)
    PickPart(*m_page, TablePart::From(text));
  TakeWords();
}

void CInplaceEditor::GoThroughSteps(void (Typing::*way)()) {
  const bool meansAll = m_extras.cell && !m_isInWords && IsAllMarked();
  (m_typing.*way)();
  emit m_view.PageChanged();  // also for a look that was only chosen
  FollowPage();
  // The next key replaces what came back to a cell, too.
  if (meansAll && !m_isClosed) selectAll();
}

bool CInplaceEditor::HasRoomFor(const QString& typed) {
  const CDiagramObject* object = m_page->Find(m_typing.Object());
  const std::optional<ObjectText> text = object ? object->FindText(m_typing.Text()) : std::nullopt;
  if (!text) return false;
  const qsizetype left =
      text->longest - StoredLength(Words()) + StoredLength(textCursor().selection().toPlainText());
  const QString added = ToTypedWords(typed);
  if (added.isEmpty() || StoredLength(added) <= left) return true;
  if (!std::exchange(m_hasToldLength, true)) {
    // Not here, in the middle of an event: whatever closes the editor meanwhile would take it away below us.
    auto* message = new QMessageBox(QMessageBox::Warning, tr("Tavorin"),
                                    tr("Text is too long to fit in one Text Object, please make it shorter."),
                                    QMessageBox::Ok, window());
    message->setAttribute(Qt::WA_DeleteOnClose);
    ++m_interruptions;
    connect(message, &QObject::destroyed, this, &CInplaceEditor::Resume);
    message->open();
  }
  return false;
}

// --- Keys ---

const EditorCommand* CInplaceEditor::CommandOf(const QKeyEvent& event) const {
  for (const EditorCommand& command : m_extras.commands)
    if (!command.keys.isEmpty() && command.run && command.keys == QKeySequence(event.keyCombination()))
      return &command;
  return nullptr;
}

namespace {

bool IsRedo(const QKeyEvent& event) {
  return event.matches(QKeySequence::Redo) ||
         event.keyCombination() == QKeyCombination(Qt::CTRL, Qt::Key_Y) ||
         event.keyCombination() == QKeyCombination(Qt::CTRL | Qt::SHIFT, Qt::Key_Z);
}

}  // namespace

bool CInplaceEditor::event(QEvent* event) {
  if (event->type() == QEvent::ShortcutOverride || event->type() == QEvent::InputMethod) GoOn();
  // These keys mean something else in the window.
  if (event->type() == QEvent::ShortcutOverride) {
    const auto& key = *static_cast<QKeyEvent*>(event);
    if (CommandOf(key) || IsRedo(key) || key.matches(QKeySequence::Undo)) {
      event->accept();
      return true;
    }
  }
  // By key; that of the mouse comes to the page.
  if (event->type() == QEvent::ContextMenu) {
    ShowMenu(viewport()->mapToGlobal(CaretOnScreen().bottomLeft().toPoint()));
    return true;
  }
  return QTextEdit::event(event);
}

void CInplaceEditor::keyPressEvent(QKeyEvent* event) {
  // A pull at the table ends before the writing does.
  if (event->key() == Qt::Key_Escape) return m_view.CurrentTool().Cancel() ? void() : Commit();
  if (event->matches(QKeySequence::Undo)) return m_view.Surroundings().RunCommand(CommandId::Undo);
  if (IsRedo(*event)) return m_view.Surroundings().RunCommand(CommandId::Redo);
  if (const EditorCommand* command = CommandOf(*event)) return command->run();
  if (MeansCell() && event->matches(QKeySequence::Copy))
    return m_view.Surroundings().RunCommand(CommandId::Copy);
  if (MeansCell() && event->matches(QKeySequence::Cut))
    return m_view.Surroundings().RunCommand(CommandId::Cut);
  if (IsCommandWhileTyping(*event) && m_view.Surroundings().RunPageKey(*event)) return;
  if (MoveCaret(*event)) {
    m_isInWords = true;
    return event->accept();
  }
  const bool isBreak = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
  if (isBreak && m_extras.isOneLine) return m_extras.leave(EditorExit::Return);
  const QString typed = isBreak ? QStringLiteral("\n") : event->text();
  const bool inserts = isBreak || (!typed.isEmpty() && (typed[0].isPrint() || typed[0] == u'\t'));
  if (!inserts || HasRoomFor(typed)) QTextEdit::keyPressEvent(event);
  // What has nothing to do here would run the page's commands: plain keys, and arrows, which resize.
  const bool isArrow = event->key() >= Qt::Key_Left && event->key() <= Qt::Key_Down;
  const bool isPlain = event->key() < Qt::Key_F1 && !(event->modifiers() & Qt::ControlModifier);
  if (isArrow || isPlain) event->accept();
}

void CInplaceEditor::inputMethodEvent(QInputMethodEvent* event) {
  if (!HasRoomFor(event->commitString())) return;
  m_composed = event->preeditString();
  m_composedCaret = static_cast<int>(m_composed.size());
  for (const QInputMethodEvent::Attribute& attribute : event->attributes())
    if (attribute.type == QInputMethodEvent::Cursor) m_composedCaret = attribute.start;
  QTextEdit::inputMethodEvent(event);
  const Typing::State& now = m_typing.Now();
  m_typing.ShowComposed(QString(now.words).insert(now.caret, m_composed));
  CaretMoved();
}

// The toolkit's own would have plain blanks for no-break ones, and a look that the page doesn't have.
QMimeData* CInplaceEditor::createMimeDataFromSelection() const {
  const QTextCursor cursor = textCursor();
  auto* copied = new QMimeData;
  if (Frame())
    PutWords(*copied, TextOfWords(*m_page, MarkedPlace()));
  else
    copied->setText(Words().mid(cursor.selectionStart(), cursor.selectionEnd() - cursor.selectionStart()));
  return copied;
}

bool CInplaceEditor::PasteLooks(const std::vector<MarkupRun>& words) {
  if (!Frame()) return false;
  const TextPlace marked = MarkedPlace();
  const std::vector<MarkupRun> around =
      MarkupPart(Frame()->Markup(), std::max<qsizetype>(marked.start - 1, 0), 1);
  const auto areAll = [&words](const MarkupLook& look) {
    return std::ranges::all_of(words, [&](const MarkupRun& run) { return run.look == look; });
  };
  if (areAll({}) || (!around.empty() && areAll(around.front().look))) return false;
  {
    const Pause typing;
    PasteWords(*m_page, marked, words);
  }
  qsizetype end = marked.start;
  for (const MarkupRun& run : words) end += run.text.size();
  if (!m_isClosed) PutCaret({end}, false);
  return true;
}

void CInplaceEditor::insertFromMimeData(const QMimeData* source) {
  if (PasteIntoCells(m_view.Surroundings(), *source, true)) {
    if (!m_isClosed) moveCursor(QTextCursor::End);
    return;
  }
  m_hasToldLength = false;
  const OutsideText text = TextFromOutside(*source);
  const bool isList = Frame() && Frame()->m_listOn;
  std::vector<MarkupRun> given = text.Words(isList ? ListMarks::LeftOut : ListMarks::Kept);
  if (Frame()) KeepSizes(given, *source, Frame()->m_fontSize, m_typing.Next().value_or(MarkupLook()).size);
  // Files and pictures lie on the page. What is dropped here stays where it comes from.
  const bool isForPage = HasFilesToPlace(*source) || (given.empty() && CanPastePicture(*source));
  if (isForPage && source == QGuiApplication::clipboard()->mimeData()) {
    Workspace& workspace = m_view.Surroundings();
    QMetaObject::invokeMethod(
        workspace.Window(), [&workspace] { workspace.RunCommand(CommandId::Paste); }, Qt::QueuedConnection);
  }
  if (isForPage) return;
  QString words = WordsOf(given);
  QMimeData plain;
  plain.setText(words.replace(QLatin1String("\r\n"), QLatin1String("\n")));
  if (words.isEmpty() || !HasRoomFor(words)) return;
  if (const QString loss = text.Loss(); !loss.isEmpty()) m_view.Surroundings().ShowStatus(loss);
  if (!PasteLooks(given)) QTextEdit::insertFromMimeData(&plain);
}

void CInplaceEditor::timerEvent(QTimerEvent* event) {
  if (event->timerId() == m_storeTimer.timerId()) {
    m_storeTimer.stop();
    if (m_composed.isEmpty()) m_typing.Save();
  } else if (event->timerId() == m_blinkTimer.timerId()) {
    m_isCaretShown = !m_isCaretShown;
    viewport()->update(CaretOnScreen().toAlignedRect());
  } else {
    QTextEdit::timerEvent(event);
  }
}

// --- Context menu ---

void CInplaceEditor::ShowMenu(QPoint at) {
  auto* menu = new QMenu(this);
  menu->setAttribute(Qt::WA_DeleteOnClose);
  const auto add = [&](int id, const QString& text, bool isEnabled, auto run) {
    QAction* action = menu->addAction(text, this, run);
    action->setObjectName(QString::number(id));
    action->setEnabled(isEnabled);
  };
  const bool hasSelection = textCursor().hasSelection();
  const bool meansCell = MeansCell();
  const auto runs = [&](void (QTextEdit::*onWords)(), CommandId onCell) {
    return [=, this] { meansCell ? m_view.Surroundings().RunCommand(onCell) : (this->*onWords)(); };
  };
  add(547, tr("Copy"), hasSelection || meansCell, runs(&QTextEdit::copy, CommandId::Copy));
  // Objects and pictures go to the page, as by key.
  const bool canPasteObjects = m_view.Surroundings().Action(CommandId::Paste)->isEnabled();
  add(548, tr("Paste"), canPaste() || canPasteObjects, [this] { paste(); });
  add(549, tr("Cut"), hasSelection || meansCell, runs(&QTextEdit::cut, CommandId::Cut));
  add(550, tr("Delete"), hasSelection, [this] { DeleteMarked(); });
  menu->addSeparator();
  add(1806, tr("Insert Symbol"), true, [this] { InsertSymbol(); });
  for (const EditorCommand& command : m_extras.commands) {
    if (command.isSeparator) menu->addSeparator();
    if (!command.text.isEmpty())
      add(
          command.id, command.text, static_cast<bool>(command.run), command.run ? command.run : [] {});
  }
  menu->popup(at);
}

void CInplaceEditor::InsertSymbol() {
  ++m_interruptions;
  const QString symbol = CInsertSymbolDlg::Choose(window());
  Resume();
  if (m_isClosed) return;
  if (!symbol.isEmpty() && HasRoomFor(symbol)) insertPlainText(symbol);
  setFocus();
}

// --- Leaving ---

void CInplaceEditor::focusInEvent(QFocusEvent* event) {
  QTextEdit::focusInEvent(event);
  // A click beside the page leaves the view where it is: it may have scrolled that.
  if (event->reason() != Qt::MouseFocusReason) CaretMoved();
}

bool CInplaceEditor::eventFilter(QObject* watched, QEvent* event) {
  if (m_isClosed || m_interruptions > 0 || !watched->isWidgetType()) return false;
  auto* widget = static_cast<QWidget*>(watched);
  const bool isPage = widget == parentWidget();
  switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
      if (isPage) {
        auto& press = *static_cast<QMouseEvent*>(event);
        const bool wasResting = m_isResting;
        GoOn();
        // Whoever has just pulled a border pulls it again, also into the cell.
        if (!(wasResting && PressesBorder(press)) && TakeMouse(press)) return true;
        if (const CDiagramObject* own = m_page->Find(m_typing.Object());
            own && own->HitTest(m_view.ToPage(press.position()), m_view.HitReach()))
          KeepRow();
        const bool isOnHandle = IsOnHandle(m_view.ToPage(press.position()));
        // Who pulls at the frame means it as it shows, not as narrow as its words.
        m_isPulled = isOnHandle;
        // A new size of the table or of a column leaves the caret in its cell.
        (isOnHandle && m_extras.cell) || PressesBorder(press) ? Rest() : Commit();
      }
      return false;
    case QEvent::MouseMove:
    case QEvent::MouseButtonRelease:
      return isPage && TakeMouse(*static_cast<QMouseEvent*>(event));
    case QEvent::ContextMenu: {
      auto& menu = *static_cast<QContextMenuEvent*>(event);
      if (isPage && m_isSelecting && QGuiApplication::mouseButtons() & Qt::LeftButton) return true;
      if (!isPage || !IsInText(m_view.ToPage(menu.pos()))) return false;
      ShowMenu(menu.globalPos());
      return true;
    }
    default:
      return false;
  }
}
