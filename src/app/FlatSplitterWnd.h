#pragma once

#include <QWidget>

class CKaliqView;
class Workspace;

// The middle of the window: rulers above and beside the view of the active page, its tabs below.
class CFlatSplitterWnd final : public QWidget {
  Q_OBJECT

public:
  CFlatSplitterWnd(Workspace& workspace, CKaliqView& view);
};
