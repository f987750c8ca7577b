#pragma once

#include <functional>

#include "objects/image/ImageObject.h"

class Workspace;

// Asks for the strength of a picture effect. The selected images show it at once; OK keeps it as one step
// to undo.
class CImageLevelDlg {
public:
  static void Ask(Workspace& workspace, const QString& caption, int most, int start,
                  const std::function<PixelEdit(int level)>& makeEdit);
};
