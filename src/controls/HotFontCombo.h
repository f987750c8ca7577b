#pragma once

#include <QComboBox>
#include <QElapsedTimer>

// Lists the installed font families, each in its own letters. The list is read when it is first needed:
// asking for the fonts takes longer than opening a window.
class CHotFontCombo : public QComboBox {
  Q_OBJECT

public:
  explicit CHotFontCombo(QWidget* parent = nullptr);

  const QString& Face() const { return m_face; }
  // Shown also when no such font is installed.
  void SetFace(const QString& face);
  // Reads the installed families again and keeps the face.
  void FillFontList();

  void showPopup() override;

signals:
  // Also the one that shows.
  void FaceChosen(const QString& face);

protected:
  void focusInEvent(QFocusEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;

private:
  void EnsureFilled();

  QString m_face;
  QElapsedTimer m_sinceLetter;
  bool m_isFilled = false;
};
