#pragma once

#include <QObject>

class QKeyEvent;
class QWidget;
class Workspace;

// The keyboard belongs to the page, or to the text that is being typed there: clicks on panes, strips and
// lists leave it there. Only a field for typing takes it, until Enter, Escape or a click elsewhere. Whoever
// comes to a pane with Tab or F6 stays in it.
class PageKeyboard final : public QObject {
public:
  explicit PageKeyboard(Workspace& workspace);

protected:
  bool eventFilter(QObject* watched, QEvent* event) override;

private:
  // In the window or one of its panes, but not on the page.
  bool IsBesidePage(const QWidget& widget) const;
  bool IsFloating(const QWidget& widget) const;
  void GiveToPage();
  // When a click in a floating pane has done its work.
  void GiveBackSoon();
  void GiveBackAfterClick(QWidget& widget);
  // After Escape closes one.
  void LeaveMenus();
  void Arrive(QWidget& widget, Qt::FocusReason reason);
  // True when the key is done with.
  bool TakeKey(QWidget& focused, const QKeyEvent& key);

  Workspace& m_workspace;
  // Tab or F6 brought the keyboard where it is.
  bool m_isByKey = false;
  // Somebody types there, or was about to when another program came in between.
  bool m_isInField = false;
  bool m_wasElsewhere = false;
};
