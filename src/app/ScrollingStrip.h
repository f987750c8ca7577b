#pragma once

#include <QScrollArea>

// Holds a strip of controls that a small window may cut off: it scrolls along its length then, and keeps its
// thickness free of the scroll bar.
class ScrollingStrip final : public QScrollArea {
  Q_OBJECT

public:
  ScrollingStrip(Qt::Orientation orientation, QWidget* content);

  QSize sizeHint() const override;
  QSize minimumSizeHint() const override;

protected:
  void resizeEvent(QResizeEvent* event) override;
  bool eventFilter(QObject* watched, QEvent* event) override;

private:
  int Along(const QSize& size) const;
  int ScrollBarThickness() const;

  const Qt::Orientation m_orientation;
  int m_bar = 0;  // thickness of the scroll bar, 0 while there is none
};
