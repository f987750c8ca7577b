#pragma once

#include <QPixmap>
#include <QWidget>

// The characters of a font, to choose one.
class CXCharGrid final : public QWidget {
  Q_OBJECT

public:
  explicit CXCharGrid(QWidget* parent = nullptr);

  void SetGridFont(const QString& face);
  // By the font's own codes; 0 while none is chosen.
  int Character() const { return m_chosen; }
  void ChooseCharacter(int character);

signals:
  void Chosen(int character);
  void Confirmed();

protected:
  void paintEvent(QPaintEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseDoubleClickEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void leaveEvent(QEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;

private:
  void SetHovered(int character);

  QString m_face;
  // All characters of the face on nothing; made when it is first painted.
  QPixmap m_characters;
  int m_chosen = 0;
  int m_hovered = 0;
};

// Black and centred, as large as the box allows.
void PaintCharacter(QPainter& painter, const QRectF& box, const QString& face, int character);
