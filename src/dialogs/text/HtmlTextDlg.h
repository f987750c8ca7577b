#pragma once

#include <QDialog>
#include <QTextEdit>

// Writes a text whose parts have looks of their own.
class CHTMLTextDlg final : public QDialog {
  Q_OBJECT

public:
  // `font` and `color` are what the frame gives to text without tags. False when the user cancels.
  static bool Edit(QWidget* parent, const QFont& font, const QColor& color, QString& markup);

protected:
  // By Escape, or as a window is closed.
  void reject() override;

private:
  CHTMLTextDlg(QWidget* parent, const QFont& font, const QColor& color, const QString& markup);
  QString Words() const;
  // Light letters need a darker one.
  void ChooseGround();
  void OnFont();
  void OnFontColor();
  void OnOpenTextFile();

  QTextEdit* m_text;
  const QColor m_color;
  QString m_before;
};
