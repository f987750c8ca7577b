#include "controls/MarkWhenClicked.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QFocusEvent>
#include <QLineEdit>

namespace {

class ClickMark final : public QObject {
public:
  ClickMark(QLineEdit& line, std::function<void()> mark)
      : QObject(&line), m_line(line), m_mark(std::move(mark)) {
    line.installEventFilter(this);
    // A box with a list or arrows has the keyboard for its line.
    if (line.focusProxy()) line.focusProxy()->installEventFilter(this);
  }

protected:
  bool eventFilter(QObject* watched, QEvent* event) override {
    // A floating pane has its last field back before the click that makes it active arrives there. Another
    // program gives the field back as it was.
    if (event->type() == QEvent::FocusOut)
      m_isClicked = m_line.window()->windowType() == Qt::Tool && QApplication::activeWindow();
    if (event->type() == QEvent::FocusIn)
      if (const auto reason = static_cast<QFocusEvent*>(event)->reason();
          reason != Qt::ActiveWindowFocusReason)
        m_isClicked = reason == Qt::MouseFocusReason;
    if (watched != &m_line) return false;
    const bool isDouble = event->type() == QEvent::MouseButtonDblClick;
    if (isDouble) m_doubled.start();
    // The line would put its caret there, as it knows nothing of the two before.
    const bool isTriple = event->type() == QEvent::MouseButtonPress && m_doubled.isValid() &&
                          !m_doubled.hasExpired(QApplication::doubleClickInterval());
    const bool hasCome = event->type() == QEvent::MouseButtonRelease && std::exchange(m_isClicked, false);
    if (isDouble || isTriple || (hasCome && !m_line.hasSelectedText())) m_mark();
    return isDouble || isTriple;
  }

private:
  QLineEdit& m_line;
  const std::function<void()> m_mark;
  // A click brought the keyboard, and the mouse button is still down.
  bool m_isClicked = false;
  QElapsedTimer m_doubled;
};

}  // namespace

void MarkWhenClicked(QLineEdit& line, std::function<void()> mark) {
  new ClickMark(
      line, mark ? std::move(mark) : [&line] { line.selectAll(); });
}
