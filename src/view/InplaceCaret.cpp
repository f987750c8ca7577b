#include <QApplication>
#include <QKeyEvent>
#include <QStyleHints>

#include "document/Selecting.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"

// The editor's caret and selection, and how mouse and keys move them over the page.

namespace {

constexpr int kSelectionAlpha = 90;
// Of the view.
constexpr double kCaretWidth = 1.5, kRoomAroundCaret = 6;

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

bool CInplaceEditor::IsInText(PointF at) const {
  const CDiagramObject* object = m_page->Find(m_typing.Object());
  if (!object) return false;
  if (object->TextAt(at) == m_typing.Text()) return true;
  return Places()->Surround(at);
}

bool CInplaceEditor::LeaveByMouse(PointF at) {
  const CDiagramObject* object = m_page->Find(m_typing.Object());
  const std::optional<TextId> other = object && m_extras.cell ? object->TextAt(at) : std::nullopt;
  if (!other || *other == m_typing.Text()) return false;
  const QPointF start = m_view.ToDevice(m_extras.cell());
  Commit();
  QWidget* page = m_view.viewport();
  QMouseEvent press(QEvent::MouseButtonPress, start, page->mapToGlobal(start), Qt::LeftButton, Qt::LeftButton,
                    Qt::NoModifier);
  QCoreApplication::sendEvent(page, &press);
  return true;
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

bool CInplaceEditor::MoveCaret(const QKeyEvent& event) {
  using Way = CaretPlaces::Way;
  using Kind = CaretPlaces::Step::Kind;
  const bool selects = event.modifiers() & Qt::ShiftModifier;
  const bool isUp = event.key() == Qt::Key_Up;
  if (event.modifiers() & Qt::ControlModifier && (isUp || event.key() == Qt::Key_Down)) {
    MoveByParagraph(isUp, selects);
    return true;
  }
  const bool isPlain = !(event.modifiers() & (Qt::ControlModifier | Qt::AltModifier));
  if (!isPlain || !Places()) return false;
  const auto leave = [&](EditorExit exit) {
    if (m_extras.leave) m_extras.leave(exit);
    return true;
  };
  if (m_extras.leave && (event.key() == Qt::Key_Tab || event.key() == Qt::Key_Backtab)) {
    leave(event.key() == Qt::Key_Tab ? EditorExit::Next : EditorExit::Previous);
    // Typing replaces what stands there.
    if (Current()) Current()->selectAll();
    return true;
  }

  const CaretPlaces::Place from{ShownPlace(textCursor().position()), m_endsLine};
  if (event.key() == Qt::Key_Home || event.key() == Qt::Key_End) {
    const bool isHome = event.key() == Qt::Key_Home;
    PutCaret(isHome ? Places()->LineStart(from) : Places()->LineEnd(from), selects);
    return true;
  }
  if (event.key() == Qt::Key_PageUp || event.key() == Qt::Key_PageDown) {
    MoveByPage(from, event.key() == Qt::Key_PageUp ? Way::Up : Way::Down, selects);
    return true;
  }
  struct KeyRow {
    int key;
    Way way;
    EditorExit exit;
  };
  constexpr KeyRow kKeys[] = {{Qt::Key_Left, Way::Left, EditorExit::Previous},
                              {Qt::Key_Right, Way::Right, EditorExit::Next},
                              {Qt::Key_Up, Way::Up, EditorExit::Up},
                              {Qt::Key_Down, Way::Down, EditorExit::Down}};
  const KeyRow* row = std::ranges::find(kKeys, event.key(), &KeyRow::key);
  if (row == std::end(kKeys)) return false;
  if (m_extras.leave && IsAllMarked() && !selects) return leave(row->exit);
  std::optional<float> goal = m_goal;
  const CaretPlaces::Step step = Places()->StepFrom(from, row->way, goal);
  const bool hadSelection = textCursor().hasSelection() && !selects;
  QTextCursor cursor = textCursor();
  const auto mode = selects ? QTextCursor::KeepAnchor : QTextCursor::MoveAnchor;
  const bool isAside = row->way == Way::Left || row->way == Way::Right;
  const bool isBack = step.kind == Kind::Back || (step.kind == Kind::To && step.to.position < from.position);
  bool hasMoved = true;
  if (step.kind == Kind::Stay)
    hasMoved = false;
  else if (hadSelection && isAside)
    PutCaret({ShownPlace(isBack ? cursor.selectionStart() : cursor.selectionEnd())}, false);
  else if (step.kind == Kind::To)
    PutCaret(step.to, selects);
  else if ((hasMoved = cursor.movePosition(
                step.kind == Kind::Back ? QTextCursor::PreviousCharacter : QTextCursor::NextCharacter, mode)))
    setTextCursor(cursor);
  m_goal = row->way == Way::Up || row->way == Way::Down ? goal : std::nullopt;
  if (hasMoved || selects) return true;
  if (m_extras.leave) return leave(row->exit);
  // Nothing above or below: to the text's own ends.
  if (step.kind == Kind::Stay) PutCaret({row->way == Way::Up ? 0 : ShownPlace(Words().size())}, false);
  return true;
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

bool CInplaceEditor::IsThirdClick(const QMouseEvent& event) const {
  return m_sinceDoubleClick.isValid() &&
         !m_sinceDoubleClick.hasExpired(QApplication::doubleClickInterval()) &&
         (event.position() - m_doubleClick).manhattanLength() < QApplication::startDragDistance();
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
      setFocus();
      if (!isLeft) return true;
      if (IsThirdClick(event)) {
        m_sinceDoubleClick.invalidate();
        MarkParagraph();
        return true;
      }
      PutCaretAt(at, event.modifiers() & Qt::ShiftModifier);
      m_isSelecting = true;
      return true;
    case QEvent::MouseButtonDblClick: {
      if (!isLeft || !IsInText(at)) return false;
      PutCaretAt(at, false);
      QTextCursor cursor = textCursor();
      cursor.select(QTextCursor::WordUnderCursor);
      setTextCursor(cursor);
      setFocus();
      m_sinceDoubleClick.start();
      m_doubleClick = event.position();
      return true;
    }
    case QEvent::MouseMove:
      if (m_isSelecting && event.buttons() & Qt::LeftButton) {
        if (LeaveByMouse(at)) return false;
        PutCaretAt(at, true);
        return true;
      }
      if (event.buttons() != Qt::NoButton || !IsInText(at)) return false;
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
