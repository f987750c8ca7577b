#pragma once

#include <QToolBar>

#include "controls/HotFontCombo.h"
#include "document/TriedEdit.h"
#include "view/CommandId.h"

class Workspace;

// Face and size of letters in reach, before the commands that the user wants there. It shows what the current
// text has.
class TextToolBar final : public QToolBar {
  Q_OBJECT

public:
  explicit TextToolBar(Workspace& workspace);
  ~TextToolBar() override;

  static QList<CommandId> UsualCommands();

  void ShowSelection();

private:
  Workspace& m_workspace;
  CHotFontCombo* m_faces;
  QComboBox* m_sizes;
  TriedEdit m_tried;
};
