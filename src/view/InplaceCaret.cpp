#include <QApplication>
#include <QKeyEvent>
#include <QStyleHints>
#include <QTextBoundaryFinder>

#include "document/Selecting.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"

// The editor's caret and selection, and how mouse and keys move them over the page.

namespace {

constexpr int kSelectionAlpha = 90;
// Of the view.
constexpr double kCaretWidth = 1.5, kRoomAroundCaret = 6, kShortestMark = 4;

}  // namespace

const CaretPlaces* CInplaceEditor::Places() const {
  const ObjectPtr object = FindShared(m_page->State(), m_typing.Object());
  if (!object) return nullptr;
  if (object != m_placedObject) {
    m_placedObject = object;
    m_places = std::make_unique<CaretPlaces>(object->PlaceText(m_typing.Text()));
  }
  return m_places.get();
}

qsizetype CInplaceEditor::ShownPlace(qsizetype typed) const {
  const QString& words = m_typing.Now().words;
  const bool isBehind = typed > m_typing.Now().caret;
  return ToStoredPlace(words, typed) + (isBehind ? m_composed.size() : 0);
}

bool CInplaceEditor::IsOnHandle(PointF at) const {
  const Qt::CursorShape shape = m_view.CurrentTool().CursorAt(at).shape();
  return shape >= Qt::SizeVerCursor && shape <= Qt::SizeFDiagCursor;
}

bool CInplaceEditor::PullsFrame(PointF at) const {
  const CDiagramObject* object = m_page->Find(m_typing.Object());
  const bool hasFrame =
      object && (object->m_objectKind == ObjectKind::Text || object->m_objectKind == ObjectKind::TextArt);
  if (!hasFrame || !IsOnHandle(at)) return false;
  // Right beside the letters a drag marks them.
  const VectorPath letters = Places()->AreaOf(0, ShownPlace(Words().size()));
  return !letters.Contains(at) && !letters.IsOnLine(at, 2 * m_view.HitReach());
}

bool CInplaceEditor::IsInText(PointF at) const {
  const CDiagramObject* object = m_page->Find(m_typing.Object());
  if (!object) return false;
  if (object->TextAt(at) == m_typing.Text()) return true;
  return Places()->Surround(at);
}

bool CInplaceEditor::LeaveByMouse(PointF at) {
  const CDiagramObject* object = m_page->Find(m_typing.Object());
  const std::optional<TextId> other = object && m_extras.cell ? object->TextAt(at) : std::nullopt;
  m_isPulled = m_border && !m_extras.cell;
  // From right beside the words a drag marks them, as long as it stays in their cell.
  const bool marksWords =
      !m_border || (!m_isPulled && IsAtWords(m_view.ToPage(m_border->at), 2 * m_view.HitReach()));
  if (marksWords && (!other || *other == m_typing.Text())) return false;
  const QPointF start = m_border ? m_border->at : m_view.ToDevice(m_extras.cell());
  KeepRow();
  if (m_border && !m_isPulled) {
    setTextCursor(m_border->caret);
    m_isInWords = m_border->isInWords;
    m_isSelecting = false;
    Rest();
  } else {
    Commit();
  }
  QWidget* page = m_view.viewport();
  QMouseEvent press(QEvent::MouseButtonPress, start, page->mapToGlobal(start), Qt::LeftButton, Qt::LeftButton,
                    Qt::NoModifier);
  // It is none for the text.
  ++m_interruptions;
  QCoreApplication::sendEvent(page, &press);
  Resume();
  return true;
}

bool CInplaceEditor::IsAtWords(PointF at, float beside) const {
  const CaretPlaces* places = Places();
  return !places || places->AreaOf(0, ShownPlace(Words().size())).Bounds().Inflated(beside, 0).Contains(at);
}

bool CInplaceEditor::PullsBorder(PointF at) const {
  return m_extras.isBorder && m_extras.isBorder(at) && !IsAtWords(at);
}

bool CInplaceEditor::PressesBorder(const QMouseEvent& event) const {
  return event.type() == QEvent::MouseButtonPress && event.button() == Qt::LeftButton &&
         event.modifiers() == Qt::NoModifier && PullsBorder(m_view.ToPage(event.position()));
}

// --- Moving ---

CaretPlaces::Place CInplaceEditor::CaretPlace() const {
  const qsizetype place = ShownPlace(textCursor().position());
  return m_composed.isEmpty() ? CaretPlaces::Place{place, m_endsLine}
                              : CaretPlaces::Place{place + m_composedCaret};
}

void CInplaceEditor::PutCaret(CaretPlaces::Place shown, bool selects) {
  const qsizetype typed = ToTypedPlace(ToStoredWords(m_typing.Now().words), shown.position);
  QTextCursor cursor = textCursor();
  cursor.setPosition(static_cast<int>(std::clamp<qsizetype>(typed, 0, Words().size())),
                     selects ? QTextCursor::KeepAnchor : QTextCursor::MoveAnchor);
  setTextCursor(cursor);
  // From one end of a break to the other, the toolkit's caret doesn't move.
  if (std::exchange(m_endsLine, shown.endsLine) != shown.endsLine) ShowCaret();
}

void CInplaceEditor::PutCaretAt(PointF at, bool selects) {
  if (const CaretPlaces* places = Places()) PutCaret(places->NearestTo(at), selects);
}

void CInplaceEditor::Mark(const TextPlace& words) {
  PutCaret({words.start}, false);
  PutCaret({words.start + words.length}, true);
}

bool CInplaceEditor::MoveCaret(const QKeyEvent& event) {
  using Way = CaretPlaces::Way;
  const int key = event.key();
  const bool selects = event.modifiers() & Qt::ShiftModifier;
  if (event.modifiers() & Qt::ControlModifier && (key == Qt::Key_Up || key == Qt::Key_Down)) {
    MoveByParagraph(key == Qt::Key_Up, selects);
    return true;
  }
  if (event.modifiers() & Qt::ControlModifier && (key == Qt::Key_Left || key == Qt::Key_Right)) {
    MoveByWord(key == Qt::Key_Left ? QTextCursor::WordLeft : QTextCursor::WordRight, selects);
    return true;
  }
  const bool isPlain = !(event.modifiers() & (Qt::ControlModifier | Qt::AltModifier));
  if (!isPlain || !Places()) return false;
  const CaretPlaces::Place from{ShownPlace(textCursor().position()), m_endsLine};
  switch (key) {
    case Qt::Key_Tab:
    case Qt::Key_Backtab:
      return LeaveByTab(key == Qt::Key_Tab ? EditorExit::Next : EditorExit::Previous);
    case Qt::Key_Home:
      PutCaret(Places()->LineStart(from), selects);
      return true;
    case Qt::Key_End:
      PutCaret(Places()->LineEnd(from), selects);
      return true;
    case Qt::Key_PageUp:
    case Qt::Key_PageDown:
      MoveByPage(from, key == Qt::Key_PageUp ? Way::Up : Way::Down, selects);
      return true;
    case Qt::Key_Left:
      MoveByArrow(from, Way::Left, EditorExit::Previous, selects);
      return true;
    case Qt::Key_Right:
      MoveByArrow(from, Way::Right, EditorExit::Next, selects);
      return true;
    case Qt::Key_Up:
      MoveByArrow(from, Way::Up, EditorExit::Up, selects);
      return true;
    case Qt::Key_Down:
      MoveByArrow(from, Way::Down, EditorExit::Down, selects);
      return true;
    default:
      return false;
  }
}

bool CInplaceEditor::LeaveByTab(EditorExit exit) {
  if (!m_extras.leave) return false;
  m_extras.leave(exit);
  // Typing replaces what stands there, unless it is the text that was just written.
  if (Current() && Current()->Typed().Text() != m_typing.Text()) Current()->selectAll();
  return true;
}

void CInplaceEditor::MoveByArrow(CaretPlaces::Place from, CaretPlaces::Way way, EditorExit exit,
                                 bool selects) {
  const bool leavesAtOnce = m_extras.leave && IsAllMarked() && !selects;
  if (!leavesAtOnce && (MoveByStep(from, way, selects) || selects)) return;
  if (m_extras.leave) m_extras.leave(exit);
}

bool CInplaceEditor::MoveByStep(CaretPlaces::Place from, CaretPlaces::Way way, bool selects) {
  using Way = CaretPlaces::Way;
  using Kind = CaretPlaces::Step::Kind;
  const bool isAside = way == Way::Left || way == Way::Right;
  std::optional<float> goal = m_goal;
  const CaretPlaces::Step step = Places()->StepFrom(from, way, goal);
  if (step.kind == Kind::Stay) {
    // To the text's own ends, where no neighbour waits.
    if (!m_extras.leave && !selects) PutCaret({way == Way::Up ? 0 : ShownPlace(Words().size())}, false);
    return false;
  }
  const bool isBack = step.kind == Kind::Back || (step.kind == Kind::To && step.to.position < from.position);
  QTextCursor cursor = textCursor();
  bool hasMoved = true;
  if (isAside && cursor.hasSelection() && !selects) {
    PutCaret({ShownPlace(isBack ? cursor.selectionStart() : cursor.selectionEnd())}, false);
  } else if (step.kind == Kind::To) {
    PutCaret(step.to, selects);
  } else {
    hasMoved = cursor.movePosition(isBack ? QTextCursor::PreviousCharacter : QTextCursor::NextCharacter,
                                   selects ? QTextCursor::KeepAnchor : QTextCursor::MoveAnchor);
    if (hasMoved) setTextCursor(cursor);
  }
  // Every move of the caret forgets it.
  m_goal = isAside ? std::nullopt : goal;
  return hasMoved;
}

bool CInplaceEditor::IsInWord(int place) const {
  const QString words = Words();
  QTextBoundaryFinder finder(QTextBoundaryFinder::Word, words);
  finder.setPosition(place);
  return place > 0 && place < words.size() && !finder.isAtBoundary();
}

void CInplaceEditor::MoveByWord(QTextCursor::MoveOperation way, bool selects) {
  QTextCursor cursor = textCursor();
  while (cursor.movePosition(way, selects ? QTextCursor::KeepAnchor : QTextCursor::MoveAnchor) &&
         IsInWord(cursor.position())) {
  }
  setTextCursor(cursor);
}

void CInplaceEditor::MoveByParagraph(bool isBack, bool selects) {
  const auto mode = selects ? QTextCursor::KeepAnchor : QTextCursor::MoveAnchor;
  QTextCursor cursor = textCursor();
  if (isBack)
    cursor.movePosition(cursor.atBlockStart() ? QTextCursor::PreviousBlock : QTextCursor::StartOfBlock, mode);
  else if (!cursor.movePosition(QTextCursor::NextBlock, mode))
    cursor.movePosition(QTextCursor::End, mode);
  setTextCursor(cursor);
}

void CInplaceEditor::MoveByPage(CaretPlaces::Place from, CaretPlaces::Way way, bool selects) {
  // The last line stays in sight.
  constexpr double kShare = 0.9;
  const float reach = m_view.PageLength(kShare * viewport()->height());
  const auto at = [this](CaretPlaces::Place place) { return Places()->CaretAt(place).Bounds().Centre(); };
  std::optional<float> goal = m_goal;
  CaretPlaces::Place to = from;
  for (CaretPlaces::Step step{.to = from}; Distance(at(from), at(step.to)) <= reach;) {
    to = step.to;
    step = Places()->StepFrom(to, way, goal);
    if (step.kind == CaretPlaces::Step::Kind::To) continue;
    // No line is left.
    to = {way == CaretPlaces::Way::Up ? 0 : ShownPlace(Words().size())};
    break;
  }
  PutCaret(to, selects);
  m_goal = goal;
}

void CInplaceEditor::CaretMoved() {
  if (m_isTaking || m_isClosed) return;
  // The toolkit moves the caret before it tells that the words have changed.
  if (Words() == m_typing.Now().words) {
    const bool hadSelection = m_typing.Now().caret != m_typing.Now().anchor;
    const std::optional<MarkupLook> before = m_typing.Next();
    m_typing.Select(textCursor().position(), textCursor().anchor());
    // Toolbar and menus show the letters of the marked words, or those at the caret.
    if (hadSelection || textCursor().hasSelection() || m_typing.Next() != before) emit m_view.PageChanged();
  }
  m_goal.reset();
  m_endsLine = false;
  ShowCaret();
}

bool CInplaceEditor::IsAllMarked() const {
  const QTextCursor cursor = textCursor();
  // The document's last character is its own.
  return cursor.hasSelection() &&
         cursor.selectionEnd() - cursor.selectionStart() == document()->characterCount() - 1;
}

void CInplaceEditor::ShowCaret() {
  m_isCaretShown = true;
  const int flash = QGuiApplication::styleHints()->cursorFlashTime();
  if (flash > 1 && hasFocus()) m_blinkTimer.start(flash / 2, this);
  viewport()->update();
  updateMicroFocus();
  // Who marks all of a long text stays where he is.
  if (IsAllMarked()) return;
  if (const CaretPlaces* places = Places()) {
    const VectorPath caret = places->CaretAt(CaretPlace());
    if (caret.IsEmpty() || !isVisible()) return;
    const int room = Truncate(m_view.PageLength(kRoomAroundCaret)) + 1;
    m_view.ScrollIntoView(Covering(caret.Bounds()).Inflated(room, room));
  }
}

// --- Mouse ---

bool CInplaceEditor::IsMarkedAt(PointF at) const {
  const QTextCursor cursor = textCursor();
  const qsizetype place = Places()->NearestTo(at).position;
  return cursor.hasSelection() && place >= ShownPlace(cursor.selectionStart()) &&
         place <= ShownPlace(cursor.selectionEnd());
}

bool CInplaceEditor::IsThirdClick(const QMouseEvent& event) const {
  return m_sinceDoubleClick.isValid() &&
         !m_sinceDoubleClick.hasExpired(QApplication::doubleClickInterval()) &&
         (event.position() - m_doubleClick).manhattanLength() < QApplication::startDragDistance();
}

void CInplaceEditor::MarkWord() {
  QTextCursor cursor = textCursor();
  cursor.select(QTextCursor::WordUnderCursor);
  int start = cursor.selectionStart(), end = cursor.selectionEnd();
  while (IsInWord(start)) --start;
  while (IsInWord(end)) ++end;
  cursor.setPosition(start);
  cursor.setPosition(end, QTextCursor::KeepAnchor);
  setTextCursor(cursor);
}

void CInplaceEditor::MarkParagraph() {
  QTextCursor cursor = textCursor();
  cursor.movePosition(QTextCursor::StartOfBlock);
  cursor.movePosition(QTextCursor::EndOfBlock, QTextCursor::KeepAnchor);
  setTextCursor(cursor);
}

bool CInplaceEditor::TakeMouse(QMouseEvent& event) {
  const PointF at = m_view.ToPage(event.position());
  const bool isLeft = event.button() == Qt::LeftButton;
  switch (event.type()) {
    case QEvent::MouseButtonPress:
      if (!IsInText(at)) return false;
      // The view got it with the press.
      setFocus(Qt::MouseFocusReason);
      if (!isLeft) {
        // The menu means the marked words, or this place.
        if (event.button() == Qt::RightButton && !IsMarkedAt(at)) PutCaretAt(at, false);
        return true;
      }
      if (IsThirdClick(event)) {
        m_sinceDoubleClick.invalidate();
        MarkParagraph();
        return true;
      }
      m_border.reset();
      if (PressesBorder(event) || PullsFrame(at)) m_border = {event.position(), textCursor(), m_isInWords};
      PutCaretAt(at, event.modifiers() & Qt::ShiftModifier);
      m_isSelecting = m_isInWords = true;
      m_pressedAt = event.position();
      return true;
    case QEvent::MouseButtonDblClick:
      if (!isLeft || !IsInText(at)) return false;
      PutCaretAt(at, false);
      MarkWord();
      setFocus();
      m_sinceDoubleClick.start();
      m_doubleClick = event.position();
      return true;
    case QEvent::MouseMove:
      if (m_isSelecting && event.buttons() & Qt::LeftButton) {
        // What is typed after a click that trembled goes between the letters.
        if (m_pressedAt && (event.position() - *m_pressedAt).manhattanLength() < kShortestMark) return true;
        m_pressedAt.reset();
        if (LeaveByMouse(at)) return false;
        PutCaretAt(at, true);
        return true;
      }
      if (event.buttons() != Qt::NoButton || !IsInText(at) || PullsFrame(at) || PullsBorder(at)) return false;
      m_view.viewport()->setCursor(Qt::IBeamCursor);
      return true;
    default:
      return isLeft && std::exchange(m_isSelecting, false);
  }
}

// --- Painting ---

QRectF CInplaceEditor::CaretOnScreen() const {
  const CaretPlaces* places = Places();
  if (!places) return {};
  const RectF caret = places->CaretAt(CaretPlace()).Bounds();
  const QPointF corner = m_view.ToDevice({caret.x, caret.y});
  return QRectF(corner, QSizeF(caret.width, caret.height) * m_view.Zoom()).adjusted(-3, -3, 3, 3);
}

QVariant CInplaceEditor::inputMethodQuery(Qt::InputMethodQuery query) const {
  return query == Qt::ImCursorRectangle ? CaretOnScreen() : QTextEdit::inputMethodQuery(query);
}

void CInplaceEditor::paintEvent(QPaintEvent*) {
  const CaretPlaces* places = Places();
  if (!places || m_isClosed) return;
  QPainter painter(viewport());
  painter.setRenderHint(QPainter::Antialiasing);
  const QPointF corner = m_view.ToDevice({});
  painter.translate(corner);
  painter.scale(m_view.Zoom(), m_view.Zoom());

  const QTextCursor cursor = textCursor();
  QColor marked = palette().color(QPalette::Highlight);
  marked.setAlpha(kSelectionAlpha);
  const auto fill = [&](const VectorPath& area, const QColor& color) {
    painter.fillPath(area.ToPainterPath(), color);
  };
  if (cursor.hasSelection())
    fill(places->AreaOf(ShownPlace(cursor.selectionStart()), ShownPlace(cursor.selectionEnd())), marked);
  const auto line = [&](const VectorPath& path, const QColor& color, double width,
                        Qt::PenStyle style = Qt::SolidLine) {
    QPen pen(color, width, style, Qt::FlatCap);
    pen.setCosmetic(true);
    painter.strokePath(path.ToPainterPath(), pen);
  };
  const qsizetype at = ShownPlace(cursor.position());
  if (!m_composed.isEmpty()) fill(places->UnderlineOf(at, at + m_composed.size()), Qt::black);
  if (m_typing.Now().words.isEmpty() && m_composed.isEmpty())
    line(*m_placedObject->OutlinePath(), Qt::gray, 1, Qt::DashLine);
  if (!m_isCaretShown || !hasFocus()) return;
  // To be seen on any ground.
  const VectorPath caret = places->CaretAt(CaretPlace());
  line(caret, QColor(255, 255, 255, 200), 2 * kCaretWidth);
  line(caret, Qt::black, kCaretWidth);
}
