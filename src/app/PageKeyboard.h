#pragma once

#include <QObject>

class QKeyEvent;
class QWidget;
class Workspace;

// Decides who has the keyboard, for all of the window and its panes:
// - It belongs to the page, or to the text that is being typed there: clicks on buttons, colours and
//   galleries leave it there. Only a field for typing and a name in a list take it, until Enter, Escape or a
//   click elsewhere, or until Undo takes away what the field is for.
// - After a click on a number's arrows one can type that number; every other key means the page.
// - Whoever comes to a pane with Tab or F6 stays in it.
// - Other programs, dialogs and lists that open have it for a while, and it goes back where it was.
// - A click beside the page stores the text that is typed, and the next key goes on with it. So does a
//   search or another window that stays open. Only what takes the keyboard in a docked pane ends the text.
class PageKeyboard final : public QObject {
public:
  explicit PageKeyboard(Workspace& workspace);

  // What was typed into a field counts from then on, not only when the field is left.
  void StoreField();

protected:
  bool eventFilter(QObject* watched, QEvent* event) override;

private:
  // Or in what floats over it.
  bool IsInWindow(const QWidget& widget) const;
  bool IsBesidePage(const QWidget& widget) const;
  bool IsFloating(const QWidget& widget) const;
  // For a click beside it.
  void RestText(const QWidget& pressed);
  // When the keyboard has gone from there.
  void LeaveText();
  void GiveToPage();
  // From a floating pane, in so many ms, when a click there has done its work.
  void GiveBackSoon(int wait);
  // After Escape closes one.
  void LeaveMenus();
  // A question that was asked for by a key in a pane.
  void ComeBackFrom(const QWidget& closing);
  void Arrive(QWidget& widget, Qt::FocusReason reason);
  // True when the key is done with.
  bool TakeKey(QWidget& focused, QKeyEvent& key);

  Workspace& m_workspace;
  // Tab or F6 brought the keyboard where it is.
  bool m_isByKey = false;
  // Somebody clicked what takes it, also when a dialog or another program came in between.
  bool m_isInField = false;
  // Not into the field, but on the arrows beside it.
  bool m_isAtArrows = false;
};
