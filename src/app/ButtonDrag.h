#pragma once

#include <optional>

#include <QPointer>
#include <QRubberBand>
#include <QToolButton>

#include "app/UserToolBars.h"

class Workspace;

// With Alt held, buttons can be dragged to another place on their toolbar, to another one, or off them all.
// As some desktops take Alt for moving windows, they can without it while toolbars are customized.
class ButtonDrag final : public QObject {
public:
  ButtonDrag(UserToolBars& bars, Workspace& workspace);

protected:
  bool eventFilter(QObject* watched, QEvent* event) override;

private:
  // -1 for none.
  int BarOf(const QWidget* widget) const;
  bool IsOn(int bar, const QToolButton& button) const;
  // Null on an empty bar.
  const QToolButton* NearestButton(int bar, QPoint screen) const;
  void Begin(const QToolButton& button, QPoint screen);
  // Marks where the button would come.
  void Follow(QPoint screen);
  void Drop();
  void End();

  UserToolBars& m_bars;
  Workspace& m_workspace;
  // Only while the left button alone is held.
  std::optional<QPoint> m_pressedAt;
  // None while nothing is dragged.
  CommandId m_command = CommandId::None;
  int m_fromBar = -1;
  ButtonPlace m_place;
  QPointer<QRubberBand> m_mark;
};
