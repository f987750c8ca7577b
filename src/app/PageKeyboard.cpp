#include "app/PageKeyboard.h"

#include <QApplication>
#include <QDockWidget>
#include <QKeyEvent>
#include <QLineEdit>
#include <QMenuBar>
#include <QPointer>
#include <QTimer>

#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/TypingKeys.h"
#include "view/Workspace.h"

namespace {

// Where a field takes letters; null for what has none. Boxes with arrows or a list have the keyboard for it.
QLineEdit* LineOf(QWidget& field) {
  auto* line = qobject_cast<QLineEdit*>(&field);
  return line ? line : field.findChild<QLineEdit*>({}, Qt::FindDirectChildrenOnly);
}

// Since somebody came to the field, or applied what it holds.
bool HasTyped(const QLineEdit& line) { return line.isModified() && line.isUndoAvailable(); }

// Undo and Redo mean what was typed; when there is nothing, the page's history.
bool IsForPage(const QLineEdit& line, const QKeyEvent& key) {
  return key.matches(QKeySequence::Undo) ? !HasTyped(line)
                                         : key.matches(QKeySequence::Redo) && !line.isRedoAvailable();
}

}  // namespace

PageKeyboard::PageKeyboard(Workspace& workspace) : QObject(workspace.Window()), m_workspace(workspace) {
  qApp->installEventFilter(this);
}

bool PageKeyboard::IsBesidePage(const QWidget& widget) const {
  const QWidget* window = widget.window();
  if (qobject_cast<const QDockWidget*>(window)) window = window->parentWidget();
  const QWidget& view = m_workspace.View();
  return window == m_workspace.Window() && &widget != &view && !view.isAncestorOf(&widget);
}

void PageKeyboard::GiveToPage() {
  // A pane may float as a window of its own, with which this one counts as active.
  if (QApplication::activeWindow() != m_workspace.Window()) m_workspace.Window()->activateWindow();
  QWidget* editor = CInplaceEditor::Current();
  (editor ? editor : &m_workspace.View())->setFocus(Qt::MouseFocusReason);
}

// In a pane with a window of its own a button forgets that it is pressed, and a list closes, when another
// window becomes active.
bool PageKeyboard::IsFloating(const QWidget& widget) const { return widget.window() != m_workspace.Window(); }

void PageKeyboard::GiveBackSoon() {
  QTimer::singleShot(0, this, [this] {
    if (!QApplication::activePopupWidget() && !QApplication::activeModalWidget()) GiveToPage();
  });
}

void PageKeyboard::Arrive(QWidget& widget, Qt::FocusReason reason) {
  const bool isByKey = reason == Qt::TabFocusReason || reason == Qt::BacktabFocusReason;
  const bool isByMouse = reason == Qt::MouseFocusReason;
  m_isByKey = IsBesidePage(widget) && (isByKey || (m_isByKey && !isByMouse));
  // The desktop gives the keyboard to a pane that was dragged by its title, though nobody went into it. A
  // click into a field comes next if there was one.
  constexpr int kUntilClick = 100;  // ms
  const bool isByDesktop = reason == Qt::ActiveWindowFocusReason && !m_isByKey && !LineOf(widget);
  if (isByDesktop && IsBesidePage(widget) && IsFloating(widget))
    QTimer::singleShot(kUntilClick, &widget, [this, &widget] {
      if (widget.hasFocus() && !QGuiApplication::mouseButtons()) GiveToPage();
    });
  // A list that closes and another program give the field back as it was.
  if (QLineEdit* line = isByKey || isByMouse ? LineOf(widget) : nullptr) line->setModified(false);
}

bool PageKeyboard::TakeKey(QWidget& focused, const QKeyEvent& key) {
  QLineEdit* line = LineOf(focused);
  if (key.type() == QEvent::ShortcutOverride) return line && IsForPage(*line, key);
  if (!line) return (key.modifiers() & Qt::ControlModifier || !m_isByKey) && m_workspace.RunPageKey(key);
  const bool isEscape = key.key() == Qt::Key_Escape;
  while (isEscape && HasTyped(*line)) line->undo();
  if (isEscape || key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter) {
    // When the field and its pane have done what the key means there.
    QTimer::singleShot(0, this, [this, line = QPointer(line)] {
      if (line) line->setModified(false);
      if (m_isByKey) return;
      // Nothing that is typed next would replace what is marked.
      if (line) line->deselect();
      GiveToPage();
    });
  }
  return IsCommandWhileTyping(key) && m_workspace.RunPageKey(key);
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
      if (IsBesidePage(widget) && !IsFloating(widget) && !qobject_cast<QLineEdit*>(&widget)) GiveToPage();
      return false;
    case QEvent::MouseButtonRelease:
      if (IsBesidePage(widget) && IsFloating(widget) && !qobject_cast<QLineEdit*>(&widget)) GiveBackSoon();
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
