#include "view/InplaceEditor.h"

#include <QAbstractTextDocumentLayout>
#include <QApplication>
#include <QKeyEvent>
#include <QMenu>
#include <QMessageBox>
#include <QMimeData>
#include <QScrollBar>
#include <QTextBlock>
#include <QTextDocumentFragment>
#include <QTextFrame>
#include <QTextLayout>

#include "controls/InsertSymbolDlg.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

constexpr int kStorePause = 3000;  // ms
// Layouts let a line's last word use up that much of its margin.
constexpr double kTolerance = 4;

QPointer<CInplaceEditor>& Current() {
  static QPointer<CInplaceEditor> current;
  return current;
}

qsizetype StoredLength(const QString& text) { return text.size() + text.count(u'\n'); }

// Light letters are typed on dark ground.
QColor GroundFor(Argb color) {
  return ToQColor(color).lightnessF() > 0.75 ? QColor(70, 70, 70) : QColor(Qt::white);
}

}  // namespace

// --- Life ---

void CInplaceEditor::Open(CKaliqView& view, EditorTask task) {
  CommitCurrent();
  auto* editor = new CInplaceEditor(view, std::move(task));
  if (!editor->Refresh()) {
    delete editor;
    return;
  }
  Current() = editor;
  editor->moveCursor(QTextCursor::End);
  editor->show();
  editor->setFocus();
}

void CInplaceEditor::CommitCurrent() {
  if (Current()) Current()->Commit();
}

void CInplaceEditor::Resume() {
  if (--m_interruptions == 0 && m_isClosed) deleteLater();
}

CInplaceEditor::Pause::Pause() : m_editor(Current()) {
  if (!m_editor) return;
  m_editor->Store();
  ++m_editor->m_interruptions;
}

CInplaceEditor::Pause::~Pause() {
  if (!m_editor) return;
  m_editor->Resume();
  if (m_editor->m_isClosed) return;
  if (m_editor->Refresh())
    m_editor->CommitIfLeft();
  else
    m_editor->Commit();
}

CInplaceEditor::CInplaceEditor(CKaliqView& view, EditorTask task)
    : QTextEdit(view.viewport()), m_view(view), m_task(std::move(task)) {
  setObjectName(QString::number(m_task.id));
  setAcceptRichText(false);
  setFrameShape(QFrame::NoFrame);
  setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  setLineWrapMode(QTextEdit::FixedPixelWidth);
  setWordWrapMode(QTextOption::WordWrap);
  setContextMenuPolicy(Qt::DefaultContextMenu);
  // Also above a text that begins further down.
  setBackgroundRole(QPalette::Base);
  setAutoFillBackground(true);
  qApp->installEventFilter(this);
  connect(&view, &CKaliqView::PlaceChanged, this, [this] {
    if (m_shownZoom == m_view.Zoom())
      Place();
    else
      ApplyLook();
  });
  connect(this, &QTextEdit::textChanged, this, [this] {
    if (!m_storeTimer.isActive()) m_storeTimer.start(kStorePause, this);
  });
  connect(document()->documentLayout(), &QAbstractTextDocumentLayout::documentSizeChanged, this,
          &CInplaceEditor::Place);
}

QString CInplaceEditor::StoredText() const {
  QString text = toPlainText();
  text.replace(QChar(0x3002), u'.');
  text.remove(QChar::Null);
  return text.replace(u'\n', QLatin1String("\r\n"));
}

void CInplaceEditor::Store() {
  m_storeTimer.stop();
  const QString text = StoredText();
  // What others did to the text meanwhile stays, unless the user typed too.
  if (m_isClosed || text == m_source.text || !m_task.read()) return;
  const int needed = Truncate(std::ceil(static_cast<float>(LineCount()) * LineHeight()));
  const Rect& frame = m_source.frame;
  const Point size{frame.Width(), std::max(needed, frame.Height())};
  m_view.Surroundings().Try([&] { m_task.store(text, size); });
  m_source.text = text;
}

void CInplaceEditor::Commit() {
  if (m_isClosed) return;
  Store();
  m_isClosed = true;
  qApp->removeEventFilter(this);
  const bool hadFocus = hasFocus();
  hide();
  if (hadFocus) m_view.setFocus();
  // A dialog that the editor opened comes back to it first.
  if (m_interruptions == 0) deleteLater();
}

// --- Look and place ---

bool CInplaceEditor::Refresh() {
  const std::optional<EditableText> source = m_task.read();
  if (!source) return false;
  const bool isOtherText = source->text != m_source.text;
  m_source = *source;
  if (isOtherText) {
    QString text = m_source.text;
    setPlainText(text.replace(QLatin1String("\r\n"), QLatin1String("\n")));
  }
  ApplyLook();
  return true;
}

void CInplaceEditor::ApplyLook() {
  const double zoom = m_shownZoom = m_view.Zoom(), size = m_source.font.size * zoom;
  // The toolkit only takes whole pixels, but points of any size.
  QFont font = ToQFont(m_source.font);
  font.setPointSizeF(std::max(size * 72 / logicalDpiY(), 0.5));
  // Layouts leave at least a third of the em between words.
  font.setWordSpacing(std::max(size / 3 - QFontMetricsF(font).horizontalAdvance(u' '), 0.0));
  setFont(font);

  QPalette colours = palette();
  const QColor ground = m_source.ground ? ToQColor(*m_source.ground, 255) : GroundFor(m_source.color);
  colours.setColor(QPalette::Base, ground);
  colours.setColor(QPalette::Text, ToQColor(m_source.color));
  setPalette(colours);

  const QSignalBlocker blocker(this);
  // Else the first Undo would only take back the look.
  document()->setUndoRedoEnabled(false);
  document()->setDefaultFont(font);
  QTextFrameFormat margins = document()->rootFrame()->frameFormat();
  margins.setMargin(0);
  margins.setLeftMargin(size / 6);
  margins.setRightMargin(size / 6);
  document()->rootFrame()->setFrameFormat(margins);
  const double width = (m_source.frame.Width() + kTolerance) * zoom;
  setLineWrapColumnOrWidth(qRound(width));
  QTextBlockFormat format;
  format.setAlignment(m_source.alignment & Qt::AlignHorizontal_Mask);
  format.setLineHeight(LineHeight() * zoom, QTextBlockFormat::FixedHeight);
  QTextCursor all(document());
  all.select(QTextCursor::Document);
  all.mergeBlockFormat(format);
  document()->setUndoRedoEnabled(true);
  Place();
}

float CInplaceEditor::LineHeight() const {
  return MeasureText(m_source.font, QStringLiteral("hq")).height * m_source.lineSpacing;
}

int CInplaceEditor::LineCount() const {
  int count = 0;
  for (QTextBlock block = document()->begin(); block.isValid(); block = block.next())
    count += std::max(block.layout()->lineCount(), 1);
  return count;
}

void CInplaceEditor::Place() {
  const QRectF frame = m_view.ToDeviceRect(m_source.frame);
  const int needed = qCeil(document()->size().height()), room = std::max(qRound(frame.height()) - needed, 0);
  const int above = m_source.alignment & Qt::AlignVCenter  ? room / 2
                    : m_source.alignment & Qt::AlignBottom ? room
                                                           : 0;
  if (viewportMargins().top() != above) setViewportMargins(0, above, 0, 0);
  setGeometry(
      QRect(frame.topLeft().toPoint(), QSize(std::max(qRound(frame.width() + kTolerance * m_view.Zoom()), 8),
                                             std::max(qRound(frame.height()), needed))));
}

// --- Typing ---

bool CInplaceEditor::HasRoomFor(const QString& typed) {
  QString added = typed;
  added.replace(QLatin1String("\r\n"), QLatin1String("\n"));
  const qsizetype left =
      m_source.longest - StoredLength(toPlainText()) + StoredLength(textCursor().selection().toPlainText());
  if (added.isEmpty() || StoredLength(added) <= left) return true;
  if (!std::exchange(m_hasToldLength, true)) {
    // Not here, in the middle of an event: whatever closes the editor meanwhile would take it away below us.
    auto* message = new QMessageBox(QMessageBox::Warning, tr("Tavorin"),
                                    tr("Text is too long to fit in one Text Object,please make it shorter."),
                                    QMessageBox::Ok, window());
    message->setAttribute(Qt::WA_DeleteOnClose);
    ++m_interruptions;
    connect(message, &QObject::destroyed, this, &CInplaceEditor::Resume);
    message->open();
  }
  return false;
}

const EditorCommand* CInplaceEditor::CommandOf(const QKeyEvent& event) const {
  for (const EditorCommand& command : m_task.commands)
    if (!command.keys.isEmpty() && command.run && command.keys == QKeySequence(event.keyCombination()))
      return &command;
  return nullptr;
}

std::optional<EditorExit> CInplaceEditor::ExitOf(const QKeyEvent& event) const {
  if (!m_task.leave || event.modifiers() & (Qt::ControlModifier | Qt::AltModifier)) return {};
  if (event.key() == Qt::Key_Tab) return EditorExit::Next;
  if (event.key() == Qt::Key_Backtab) return EditorExit::Previous;
  const QTextCursor cursor = textCursor();
  if (event.modifiers() & Qt::ShiftModifier || cursor.hasSelection()) return {};
  const auto isStuck = [&](QTextCursor::MoveOperation way) { return !QTextCursor(cursor).movePosition(way); };
  switch (event.key()) {
    case Qt::Key_Left:
      return isStuck(QTextCursor::Left) ? std::optional(EditorExit::Previous) : std::nullopt;
    case Qt::Key_Right:
      return isStuck(QTextCursor::Right) ? std::optional(EditorExit::Next) : std::nullopt;
    case Qt::Key_Up:
      return isStuck(QTextCursor::Up) ? std::optional(EditorExit::Up) : std::nullopt;
    case Qt::Key_Down:
      return isStuck(QTextCursor::Down) ? std::optional(EditorExit::Down) : std::nullopt;
    default:
      return {};
  }
}

bool CInplaceEditor::event(QEvent* event) {
  // These keys mean something else in the window.
  if (event->type() == QEvent::ShortcutOverride && CommandOf(*static_cast<QKeyEvent*>(event))) {
    event->accept();
    return true;
  }
  return QTextEdit::event(event);
}

void CInplaceEditor::keyPressEvent(QKeyEvent* event) {
  if (event->key() == Qt::Key_Escape) return Commit();
  if (const EditorCommand* command = CommandOf(*event)) return command->run();
  if (const std::optional<EditorExit> exit = ExitOf(*event)) return m_task.leave(*exit);
  const bool isBreak = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
  const QString typed = isBreak ? QStringLiteral("\n") : event->text();
  const bool inserts = isBreak || (!typed.isEmpty() && (typed[0].isPrint() || typed[0] == u'\t'));
  if (!inserts || HasRoomFor(typed)) QTextEdit::keyPressEvent(event);
  // Plain keys that have nothing to do here would run the page's commands.
  if (event->key() < Qt::Key_F1 && !(event->modifiers() & Qt::ControlModifier)) event->accept();
}

void CInplaceEditor::inputMethodEvent(QInputMethodEvent* event) {
  if (HasRoomFor(event->commitString())) QTextEdit::inputMethodEvent(event);
}

void CInplaceEditor::insertFromMimeData(const QMimeData* source) {
  if (source->hasText() && HasRoomFor(source->text())) QTextEdit::insertFromMimeData(source);
}

void CInplaceEditor::timerEvent(QTimerEvent* event) {
  if (event->timerId() == m_storeTimer.timerId())
    Store();
  else
    QTextEdit::timerEvent(event);
}

// --- Context menu ---

void CInplaceEditor::contextMenuEvent(QContextMenuEvent* event) {
  auto* menu = new QMenu(this);
  menu->setAttribute(Qt::WA_DeleteOnClose);
  const auto add = [&](int id, const QString& text, bool isEnabled, auto run) {
    QAction* action = menu->addAction(text, this, run);
    action->setObjectName(QString::number(id));
    action->setEnabled(isEnabled);
  };
  const bool hasSelection = textCursor().hasSelection();
  add(547, tr("Copy"), hasSelection, [this] { copy(); });
  add(548, tr("Paste"), canPaste(), [this] { paste(); });
  add(549, tr("Cut"), hasSelection, [this] { cut(); });
  add(550, tr("Delete"), hasSelection, [this] { textCursor().removeSelectedText(); });
  menu->addSeparator();
  add(1806, tr("Insert Symbol"), true, [this] { InsertSymbol(); });
  for (const EditorCommand& command : m_task.commands) {
    if (command.isSeparator) menu->addSeparator();
    if (!command.text.isEmpty())
      add(
          command.id, command.text, static_cast<bool>(command.run), command.run ? command.run : [] {});
  }
  menu->popup(event->globalPos());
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

void CInplaceEditor::focusOutEvent(QFocusEvent* event) {
  QTextEdit::focusOutEvent(event);
  if (m_isClosed || m_interruptions > 0 || event->reason() == Qt::PopupFocusReason ||
      event->reason() == Qt::MenuBarFocusReason)
    return;
  if (event->reason() != Qt::ActiveWindowFocusReason) return Commit();
  Store();
  CommitIfLeft();
}

// Which window comes next is known when it has come. Another program's leaves the editor open.
void CInplaceEditor::CommitIfLeft() {
  const auto check = [this] {
    const QWidget* active = QApplication::activeWindow();
    if (active && active != window() && m_interruptions == 0) Commit();
  };
  QMetaObject::invokeMethod(this, check, Qt::QueuedConnection);
}

bool CInplaceEditor::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() == QEvent::MouseButtonPress && watched->isWidgetType() && m_interruptions == 0) {
    const QWidget* pressedWindow = static_cast<QWidget*>(watched)->window();
    const QPoint at = mapFromGlobal(static_cast<QMouseEvent*>(event)->globalPosition().toPoint());
    const bool isHere = pressedWindow == window() && rect().contains(at);
    if (!isHere && pressedWindow->parentWidget() != this) Commit();
  }
  return false;
}
