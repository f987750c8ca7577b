#pragma once

#include <QLabel>
#include <QStatusBar>

class CKaliqView;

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
  QLabel* AddPart(const char* name, int share);
  QLabel* AddLock(const char* name, const char* text);

  CKaliqView& m_view;
  QLabel* m_mouse;
  QLabel* m_object;
  QLabel* m_layer;
  QLabel* m_capsLock;
  QLabel* m_numLock;
  QLabel* m_scrollLock;
};
