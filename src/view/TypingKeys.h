#pragma once

#include <QKeyEvent>

// Whether a key is a command of the window's also while somebody types: letters with Ctrl, but for "mark
// all". The toolkit's fields have some of them for deleting and moving.
inline bool IsCommandWhileTyping(const QKeyEvent& key) {
  return key.modifiers() & Qt::ControlModifier && key.key() > Qt::Key_A && key.key() <= Qt::Key_Z;
}
