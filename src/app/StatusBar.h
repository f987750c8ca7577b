#pragma once

#include <QIcon>
#include <QLabel>
#include <QStatusBar>

class CKaliqView;

// A text behind an icon, which gives way where a narrow window has no room for both.
class StatusPart final : public QLabel {
  Q_OBJECT

public:
  // Shows with the next text.
  void SetIcon(const QIcon& icon) { m_icon = icon; }

protected:
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;

private:
  QIcon m_icon;
  // Until the next resize: it would come and go with each digit.
  bool m_isTight = false;
};

// Where the mouse is, what the selection measures or the tool does, and on which layer it lies, and the
// keyboard's locks.
class StatusBar final : public QStatusBar {
  Q_OBJECT

public:
  explicit StatusBar(CKaliqView& view);

  void ShowSelection();

protected:
  bool eventFilter(QObject* watched, QEvent* event) override;

private:
  // Narrow windows cut the texts off.
  StatusPart* AddPart(const char* name, int share);
  QLabel* AddLock(const char* name, const char* text);

  CKaliqView& m_view;
  StatusPart* m_mouse;
  StatusPart* m_object;
  StatusPart* m_layer;
  QLabel* m_capsLock;
  QLabel* m_numLock;
  QLabel* m_scrollLock;
};
