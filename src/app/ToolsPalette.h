#pragma once

#include <QDockWidget>

class CommandActions;

// The toolbox: buttons in three columns, a group below the other.
class CToolsPalette final : public QDockWidget {
  Q_OBJECT

public:
  explicit CToolsPalette(const CommandActions& actions);
};
