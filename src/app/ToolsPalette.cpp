#include "app/ToolsPalette.h"

#include <QGridLayout>
#include <QStyleOption>

#include "app/CommandActions.h"
#include "app/ScrollingStrip.h"
#include "commands/Menus.h"
#include "controls/ButtonQx.h"

namespace {

constexpr int kColumns = 3;
constexpr int kGroupGap = 5;

// For a command without a picture. It shows as much of its name as there is room for.
class NamedButton final : public CButtonQx {
public:
  NamedButton() { setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed); }

protected:
  void initStyleOption(QStyleOptionToolButton* option) const override {
    constexpr int kEdges = 8;
    CButtonQx::initStyleOption(option);
    option->text = option->fontMetrics.elidedText(option->text, Qt::ElideRight, width() - kEdges);
  }
};

QGridLayout* AddGroup(QVBoxLayout& groups) {
  auto* group = new QWidget;
  auto* grid = new QGridLayout(group);
  grid->setContentsMargins(0, 0, 0, 0);
  grid->setSpacing(0);
  // Also where a group has fewer.
  for (int column = 0; column < kColumns; ++column) grid->setColumnStretch(column, 1);
  // Before the empty rest.
  groups.insertWidget(groups.count() - 1, group);
  return grid;
}

}  // namespace

CToolsPalette::CToolsPalette(const CommandActions& actions) : m_actions(actions) {
  setObjectName(QStringLiteral("ToolBox"));
  setWindowTitle(tr("ToolBox"));
  setAllowedAreas(Qt::LeftDockWidgetArea | Qt::RightDockWidgetArea);
  auto* content = new QWidget;
  m_groups = new QVBoxLayout(content);
  m_groups->setContentsMargins(3, 2, 3, 2);
  m_groups->setSpacing(kGroupGap);
  m_groups->addStretch(1);
  setWidget(new ScrollingStrip(Qt::Vertical, content));
}

QList<CommandId> CToolsPalette::UsualCommands() {
  QList<CommandId> commands;
  for (const std::vector<CommandId>& group : ToolBoxGroups()) {
    if (!commands.isEmpty()) commands += CommandId::None;
    commands += QList(group.begin(), group.end());
  }
  return commands;
}

void CToolsPalette::Show(const QList<CommandId>& commands) {
  const auto groups = [this] {
    return m_groups->parentWidget()->findChildren<QWidget*>(Qt::FindDirectChildrenOnly);
  };
  qDeleteAll(groups());
  QGridLayout* grid = nullptr;
  int place = 0;
  for (const CommandId command : commands) {
    if (command == CommandId::None) grid = nullptr;
    QAction* action = m_actions.Find(command);
    if (!action) continue;
    if (!grid) {
      grid = AddGroup(*m_groups);
      place = 0;
    }
    const bool isNamed = action->icon().isNull();
    auto* button = isNamed ? new NamedButton : new CButtonQx;
    button->setDefaultAction(action);
    button->setObjectName(QString::number(static_cast<int>(command)));
    button->setIconSize({22, 22});
    // A name takes a row.
    const int width = isNamed ? kColumns : 1;
    if (place % kColumns + width > kColumns) place += kColumns - place % kColumns;
    grid->addWidget(button, place / kColumns, place % kColumns, 1, width);
    place += width;
  }
  // The layout would do it a moment later.
  for (QWidget* group : groups()) group->show();
  m_groups->activate();
}
