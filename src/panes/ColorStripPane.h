#pragma once

#include "panes/Pane.h"
#include "platform/Colour.h"

class Page;

// Gives the colour to the words that are marked, or typed next. False where nobody writes, or means all.
bool ColorWords(Page& page, ColorRef color);

// The strip of colours below the page. A click colours the selection, or what is drawn next when nothing is
// selected. The first three cells are commands: no fill, color balance, any other colour. Arrow keys and
// Enter work too.
class CShapeParameterDlg final : public Pane {
  Q_OBJECT

public:
  explicit CShapeParameterDlg(Workspace& workspace);
  ~CShapeParameterDlg() override;

  QSize sizeHint() const override;
  QSize minimumSizeHint() const override;

protected:
  bool event(QEvent* event) override;
  void paintEvent(QPaintEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;

private:
  // In a narrow window the cells get narrower.
  int Pitch() const;
  QRect RectOf(int cell) const;
  // -1 for none.
  int CellAt(QPoint point) const;
  void Choose(int cell);
  void Apply(ColorRef color);

  ColorRef m_currentColor = 0;
  // Where the arrow keys are.
  int m_focusCell = 0;
};
