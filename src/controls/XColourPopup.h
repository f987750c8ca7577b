#pragma once

#include <optional>

#include <QWidget>

#include "controls/KeptColours.h"

// The palette of a colour picker: named colours, a box for any other, and the custom colours. Works by mouse
// and by arrow keys, Enter and Escape. Deletes itself when it is closed.
class CXColourPopup : public QWidget {
  Q_OBJECT

public:
  CXColourPopup(ColorRef colour, QWidget* parent);

  // Below the picker, or above it where the screen ends.
  void ShowAt(const QWidget& picker);

signals:
  void Hovered(ColorRef colour);
  void Accepted(ColorRef colour);
  void Cancelled(ColorRef colour);

protected:
  bool event(QEvent* event) override;
  void paintEvent(QPaintEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;
  void closeEvent(QCloseEvent* event) override;

private:
  // Lines from the top: seven of named colours, a gap, the box for other colours, two of custom colours.
  struct Cell {
    int row = 0;
    int column = 0;
    bool operator==(const Cell&) const = default;
  };

  // Null for the gap and the box, which hold no colour.
  std::optional<ColorRef> ColourOf(Cell cell) const;
  QString NameOf(Cell cell) const;
  QRect RectOf(Cell cell) const;
  std::optional<Cell> CellAt(QPoint point) const;
  std::optional<Cell> CellOf(ColorRef colour) const;
  void MoveHighlight(std::optional<Cell> cell);
  void ChooseHot();
  void AskForOther();
  void Finish(std::optional<ColorRef> accepted);

  const ColorRef m_startColour;
  const CustomColours m_customColours = KeptColours();
  const int m_cellSize;
  std::optional<Cell> m_current;
  std::optional<Cell> m_hot;
  bool m_isFinished = false;
};
