#include "app/ToolsPalette.h"

#include <QGridLayout>

#include "app/CommandActions.h"
#include "app/ScrollingStrip.h"
#include "commands/Menus.h"
#include "controls/ButtonQx.h"

namespace {

constexpr int kColumns = 3;
constexpr int kGroupGap = 5;

QWidget* MakeGroup(const std::vector<CommandId>& commands, const CommandActions& actions) {
  auto* group = new QWidget;
  auto* grid = new QGridLayout(group);
  grid->setContentsMargins(0, 0, 0, 0);
  grid->setSpacing(0);
  for (const CommandId command : commands) {
    QAction* action = actions.Find(command);
    if (!action) continue;
    auto* button = new CButtonQx;
    button->setDefaultAction(action);
    button->setObjectName(QString::number(static_cast<int>(command)));
    button->setIconSize({22, 22});
    const int place = grid->count();
    grid->addWidget(button, place / kColumns, place % kColumns);
  }
  return group;
}

}  // namespace

CToolsPalette::CToolsPalette(const CommandActions& actions) {
  setObjectName(QStringLiteral("ToolBox"));
  setWindowTitle(tr("ToolBox"));
  setAllowedAreas(Qt::LeftDockWidgetArea | Qt::RightDockWidgetArea);
  auto* content = new QWidget;
  auto* column = new QVBoxLayout(content);
  column->setContentsMargins(3, 2, 3, 2);
  column->setSpacing(kGroupGap);
  for (const std::vector<CommandId>& group : ToolBoxGroups()) column->addWidget(MakeGroup(group, actions));
  column->addStretch(1);
  setWidget(new ScrollingStrip(Qt::Vertical, content));
}
