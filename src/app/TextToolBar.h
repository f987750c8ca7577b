#pragma once

#include <QToolBar>

#include "controls/HotFontCombo.h"
#include "document/TriedEdit.h"

class CommandActions;
class Workspace;

// Face, size and the usual commands for letters in reach. It shows what the current text has.
class TextToolBar final : public QToolBar {
  Q_OBJECT

public:
  TextToolBar(const CommandActions& actions, Workspace& workspace);
  ~TextToolBar() override;

  void ShowSelection();

private:
  Workspace& m_workspace;
  CHotFontCombo* m_faces;
  QComboBox* m_sizes;
  TriedEdit m_tried;
};
