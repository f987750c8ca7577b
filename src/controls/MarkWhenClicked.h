#pragma once

#include <functional>

class QLineEdit;

// Whoever clicks into the field finds what it holds marked, so that what is typed replaces it. The next click
// places the caret, a double click marks all again. Boxes that show more than their value mark that alone.
void MarkWhenClicked(QLineEdit& line, std::function<void()> mark = {});
