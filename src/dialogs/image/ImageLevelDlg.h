#pragma once

#include <functional>

class QWidget;
class QString;

// Asks for the strength of a picture effect, from 0 on.
class CImageLevelDlg {
public:
  // False when the user cancels. `preview` is told every level on the way, also one that is cancelled then.
  static bool Ask(QWidget* parent, const QString& caption, int most, int& level,
                  const std::function<void(int level)>& preview = {});
};
