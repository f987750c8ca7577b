#include "app/PageKeyboard.h"

#include <QAbstractSpinBox>
#include <QApplication>
#include <QComboBox>
#include <QDialog>
#include <QDockWidget>
#include <QKeyEvent>
#include <QLineEdit>
#include <QMenuBar>
#include <QPointer>
#include <QTimer>
#include <QToolBar>
#include <QTreeView>

#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/TypingKeys.h"
#include "view/Workspace.h"

namespace {

// The click that brought the keyboard may still be under way, or come next.
constexpr int kUntilClick = 100, kAfterClick = 0;  // ms

// Where a field takes letters; null for what has none. Boxes with arrows or a list have the keyboard for it.
QLineEdit* LineOf(QWidget& field) {
  auto* line = qobject_cast<QLineEdit*>(&field);
  return line ? line : field.findChild<QLineEdit*>({}, Qt::FindDirectChildrenOnly);
}

// Fields, a number's arrows and names in a list have the keyboard from a click on them.
bool TakesKeyboard(const QWidget& pressed, QPoint at) {
  const auto* list = qobject_cast<const QTreeView*>(pressed.parentWidget());
  if (list && list->viewport() == &pressed) {
    // A folder's triangle is a button.
    const QModelIndex row = list->indexAt(at);
    return !row.data().toString().isEmpty() && list->visualRect(row).contains(at);
  }
  return pressed.isEnabled() &&
         (qobject_cast<const QLineEdit*>(&pressed) || qobject_cast<const QAbstractSpinBox*>(&pressed));
}

// Since somebody came to the field, or applied what it holds.
bool HasTyped(const QLineEdit& line) { return line.isModified() && line.isUndoAvailable(); }

// What it holds now is what Escape and Undo go back to.
void BeginTyping(QLineEdit& line) {
  const QSignalBlocker blocker(line);
  const int marked = line.selectionStart(), length = line.selectionLength(), caret = line.cursorPosition();
  // The toolkit forgets by it what was typed before.
  line.setText(line.text());
  if (length > 0)
    line.setSelection(marked, length);
  else
    line.setCursorPosition(caret);
}

// They work on the text that is typed.
bool IsMenuOrBar(const QWidget* widget) {
  for (; widget; widget = widget->parentWidget())
    if (qobject_cast<const QToolBar*>(widget) || qobject_cast<const QMenuBar*>(widget) ||
        qobject_cast<const QMenu*>(widget))
      return true;
  return false;
}

// Or is about to: some keyboards have the digits above Shift. Tab goes on to the next one, Return applies it
// and Escape leaves it.
bool TypesNumber(const QKeyEvent& key) {
  const bool isHeld = key.key() >= Qt::Key_Shift && key.key() <= Qt::Key_ScrollLock;
  const bool isStep = key.key() >= Qt::Key_Escape && key.key() <= Qt::Key_Enter;
  const bool isSign = !key.text().isEmpty() && QStringLiteral("0123456789.,-").contains(key.text());
  return isHeld || ((isStep || isSign) && !(key.modifiers() & Qt::ControlModifier));
}

// For a while.
bool IsElsewhere() { return QApplication::activePopupWidget() || QApplication::activeModalWidget(); }

// Undo and Redo mean what was typed; when there is nothing, the page's history.
bool IsForPage(const QLineEdit& line, const QKeyEvent& key) {
  return key.matches(QKeySequence::Undo) ? !HasTyped(line)
                                         : key.matches(QKeySequence::Redo) && !line.isRedoAvailable();
}

}  // namespace

PageKeyboard::PageKeyboard(Workspace& workspace) : QObject(workspace.Window()), m_workspace(workspace) {
  qApp->installEventFilter(this);
}

bool PageKeyboard::IsInWindow(const QWidget& widget) const {
  const QWidget* window = widget.window();
  if (qobject_cast<const QDockWidget*>(window) || qobject_cast<const QToolBar*>(window))
    window = window->parentWidget();
  return window == m_workspace.Window();
}

bool PageKeyboard::IsBesidePage(const QWidget& widget) const {
  const QWidget& view = m_workspace.View();
  return IsInWindow(widget) && &widget != &view && !view.isAncestorOf(&widget);
}

void PageKeyboard::GiveToPage() {
  // A pane may float as a window of its own, with which this one counts as active.
  if (QApplication::activeWindow() != m_workspace.Window()) m_workspace.Window()->activateWindow();
  QWidget* editor = CInplaceEditor::Current();
  (editor ? editor : &m_workspace.View())->setFocus(Qt::MouseFocusReason);
}

void PageKeyboard::RestText(const QWidget& pressed) {
  CInplaceEditor* text = CInplaceEditor::Current();
  if (text && !text->IsInterrupted() && IsInWindow(pressed) && !pressed.isAncestorOf(text) &&
      !IsMenuOrBar(&pressed))
    text->Rest();
}

void PageKeyboard::LeaveText() {
  CInplaceEditor* text = CInplaceEditor::Current();
  const QWidget *active = QApplication::activeWindow(), *focused = QApplication::focusWidget();
  // Another program leaves the text open.
  if (!text || text->IsInterrupted() || !active || focused == text) return;
  // These give the keyboard back: what is open beside the page, as a pane that floats and the search, and a
  // list or a dialog that a click there has opened.
  const auto* dialog = qobject_cast<const QDialog*>(active);
  if (qobject_cast<const QDockWidget*>(active) || (dialog && !dialog->isModal())) return text->Rest();
  if (text->IsResting() && IsElsewhere()) return;
  // So does a scroll bar, which leaves it to the view.
  if (focused == &m_workspace.View()) return text->setFocus(Qt::MouseFocusReason);
  const bool isOtherWindow = active != m_workspace.Window() && !IsMenuOrBar(active);
  if (isOtherWindow || (focused && !IsMenuOrBar(focused))) CInplaceEditor::CommitCurrent();
}

// In a pane with a window of its own a button forgets that it is pressed, and a list closes, when another
// window becomes active.
bool PageKeyboard::IsFloating(const QWidget& widget) const { return widget.window() != m_workspace.Window(); }

void PageKeyboard::GiveBackSoon(int wait) {
  QTimer::singleShot(wait, this, [this, wait] {
    // Not by somebody's key: the toolkit moves it on from a button that the click disabled.
    if (wait == kAfterClick && m_isByKey) m_isByKey = m_isInField = false;
    if (QGuiApplication::mouseButtons()) return GiveBackSoon(kUntilClick);
    // The click may have opened an editor, such as for the name of a new folder, a list or a dialog.
    if (m_isByKey || m_isInField || IsElsewhere()) return;
    const QWidget* focused = QApplication::focusWidget();
    if (focused ? IsBesidePage(*focused) : QApplication::activeWindow() != nullptr) GiveToPage();
  });
}

// Desktops rather give it to the window than to a pane that floats.
void PageKeyboard::ComeBackFrom(const QWidget& closing) {
  const QWidget* asker = closing.isModal() ? closing.parentWidget() : nullptr;
  if (!m_isInField || !asker || !IsInWindow(*asker) || !IsFloating(*asker)) return;
  QTimer::singleShot(kUntilClick, asker->window(), [this, pane = asker->window()] {
    if (IsElsewhere()) return;
    m_isInField = true;
    pane->activateWindow();
  });
}

void PageKeyboard::Arrive(QWidget& widget, Qt::FocusReason reason) {
  // Lists and dialogs have it only for a while.
  const QWidget& view = m_workspace.View();
  const bool isBeside = IsBesidePage(widget);
  if (!isBeside && &widget != &view && !view.isAncestorOf(&widget)) return;
  const bool isByKey = reason == Qt::TabFocusReason || reason == Qt::BacktabFocusReason;
  const bool isByMouse = reason == Qt::MouseFocusReason;
  m_isByKey = isBeside && (isByKey || (m_isByKey && !isByMouse));
  // The desktop gives it to whatever had it last in a pane that is dragged by its title, and a list that
  // closes to its box, though nobody went there.
  const bool isGivenBack = reason == Qt::ActiveWindowFocusReason || reason == Qt::PopupFocusReason;
  if (!isBeside || !isGivenBack) {
    m_isInField = isBeside && LineOf(widget);
    m_isAtArrows = false;
  }
  if (isBeside && IsFloating(widget)) GiveBackSoon(kUntilClick);
  // A list that closes and another program give the field back as it was.
  if (QLineEdit* line = isByKey || isByMouse ? LineOf(widget) : nullptr) BeginTyping(*line);
}

void PageKeyboard::StoreField() {
  const QPointer<QWidget> focused = QApplication::focusWidget();
  QLineEdit* line = focused && IsBesidePage(*focused) ? LineOf(*focused) : nullptr;
  if (!line || !HasTyped(*line)) return;
  // Fields give what they hold when they are left.
  focused->clearFocus();
  if (!focused || !focused->isVisible()) return;
  focused->setFocus(Qt::OtherFocusReason);
  // As after Enter: Escape keeps it, and another number or size takes its place.
  BeginTyping(*line);
  if (auto* number = qobject_cast<QAbstractSpinBox*>(focused.data()))
    number->selectAll();
  else if (focused != line)
    line->selectAll();
}

bool PageKeyboard::TakeKey(QWidget& focused, QKeyEvent& key) {
  QLineEdit* line = LineOf(focused);
  if (m_isAtArrows && line && !HasTyped(*line) && !TypesNumber(key)) {
    GiveToPage();
    QCoreApplication::sendEvent(m_workspace.Window()->focusWidget(), &key);
    return true;
  }
  if (key.type() == QEvent::ShortcutOverride) return line && IsForPage(*line, key);
  const bool isEscape = key.key() == Qt::Key_Escape;
  while (line && isEscape && HasTyped(*line)) line->undo();
  if (isEscape || key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter) {
    // When the field and its pane have done what the key means there.
    QTimer::singleShot(0, this, [this, line = QPointer(line)] {
      if (line) BeginTyping(*line);
      if (m_isByKey) return;
      // Nothing that is typed next would replace what is marked.
      if (line) line->deselect();
      GiveToPage();
    });
  }
  const bool isCommand = line ? IsCommandWhileTyping(key) : key.modifiers() & Qt::ControlModifier;
  return isCommand && m_workspace.RunPageKey(key);
}

// The toolkit would leave the keyboard to the row of menus.
void PageKeyboard::LeaveMenus() {
  QTimer::singleShot(0, this, [] {
    auto* menus = qobject_cast<QMenuBar*>(QApplication::focusWidget());
    if (!menus || QApplication::activePopupWidget()) return;
    QKeyEvent escape(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier);
    QCoreApplication::sendEvent(menus, &escape);
  });
}

bool PageKeyboard::eventFilter(QObject* watched, QEvent* event) {
  if (!watched->isWidgetType()) return false;
  auto& widget = static_cast<QWidget&>(*watched);
  switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
      // The answer to a question and a choice from a menu leave the keyboard where those came up.
      if (QApplication::activeModalWidget() || qobject_cast<QMenu*>(&widget)) return false;
      RestText(widget);
      m_isInField = IsBesidePage(widget) &&
                    TakesKeyboard(widget, static_cast<QMouseEvent*>(event)->position().toPoint());
      m_isAtArrows = m_isInField && qobject_cast<QAbstractSpinBox*>(&widget);
      if (!IsBesidePage(widget) || m_isInField) return false;
      if (!IsFloating(widget)) {
        GiveToPage();
      } else {
        m_isByKey = false;
        // What was typed is stored before the click does its work.
        if (QWidget* focused = QApplication::focusWidget(); focused && focused != &widget && LineOf(*focused))
          widget.window()->setFocus();
      }
      return false;
    case QEvent::MouseButtonRelease:
      if (IsBesidePage(widget) && IsFloating(widget)) GiveBackSoon(kAfterClick);
      // A choice from its list ends what is typed into a box.
      if (const auto* box = qobject_cast<QComboBox*>(widget.window()->parentWidget());
          box && IsBesidePage(*box) && IsFloating(*box))
        GiveBackSoon(kUntilClick);
      return false;
    case QEvent::FocusOut:
      // Who has the keyboard next is known when it has come there.
      if (const auto reason = static_cast<QFocusEvent*>(event)->reason();
          &widget == CInplaceEditor::Current() && reason != Qt::PopupFocusReason &&
          reason != Qt::MenuBarFocusReason)
        QMetaObject::invokeMethod(&widget, [this] { LeaveText(); }, Qt::QueuedConnection);
      // Undo can take away what a field is for. The toolkit then goes on to the next one, as if by key, or
      // nobody has it.
      if (!widget.isEnabled() && IsBesidePage(widget) && !m_isByKey) {
        m_isInField = false;
        GiveBackSoon(kAfterClick);
      }
      return false;
    case QEvent::Hide:
      ComeBackFrom(widget);
      return false;
    case QEvent::FocusIn:
      Arrive(widget, static_cast<QFocusEvent*>(event)->reason());
      return false;
    case QEvent::ShortcutOverride:
    case QEvent::KeyPress:
      if (qobject_cast<QMenu*>(&widget) && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape)
        LeaveMenus();
      return widget.hasFocus() && IsBesidePage(widget) && TakeKey(widget, static_cast<QKeyEvent&>(*event));
    default:
      return false;
  }
}
