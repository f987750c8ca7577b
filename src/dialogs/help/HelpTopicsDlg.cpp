#include "dialogs/help/HelpTopicsDlg.h"

#include <QDialog>
#include <QHeaderView>
#include <QLineEdit>
#include <QTreeWidget>
#include <QVBoxLayout>

#include "view/CommandTexts.h"
#include "view/Menus.h"
#include "view/Workspace.h"

namespace {

void AddTopics(QTreeWidget& tree, const std::vector<MenuItem>& menu, const QString& place) {
  for (const MenuItem& item : menu) {
    if (item.IsPopup()) {
      const QString name = PlainText(QObject::tr(item.text.c_str()));
      AddTopics(tree, item.items, place.isEmpty() ? name : place + QStringLiteral(" › ") + name);
    } else if (const Command* command = FindCommand(item.command)) {
      new QTreeWidgetItem(&tree,
                          {CommandName(*command), CommandPrompt(*command), place, CommandKey(*command)});
    }
  }
}

bool Mentions(const QTreeWidgetItem& topic, const QString& word) {
  for (int column = 0; column < topic.columnCount(); ++column)
    if (topic.text(column).contains(word, Qt::CaseInsensitive)) return true;
  return false;
}

// Topics that mention every word stay.
void ShowTopicsWith(const QTreeWidget& tree, const QString& search) {
  const QStringList words = search.split(u' ', Qt::SkipEmptyParts);
  for (int i = 0; i < tree.topLevelItemCount(); ++i) {
    QTreeWidgetItem* topic = tree.topLevelItem(i);
    topic->setHidden(
        !std::ranges::all_of(words, [topic](const QString& word) { return Mentions(*topic, word); }));
  }
}

}  // namespace

void RunHelpTopics(Workspace& workspace) {
  QDialog dialog(workspace.Window());
  dialog.setObjectName(QStringLiteral("HelpTopicsDlg"));
  dialog.setWindowTitle(QObject::tr("Help Topics"));
  dialog.resize(900, 520);
  auto* search = new QLineEdit;
  search->setPlaceholderText(QObject::tr("What do you want to do?"));
  search->setClearButtonEnabled(true);
  auto* tree = new QTreeWidget;
  tree->setHeaderLabels(
      {QObject::tr("Command"), QObject::tr("What it does"), QObject::tr("Menu"), QObject::tr("Key")});
  tree->setRootIsDecorated(false);
  tree->setAlternatingRowColors(true);
  AddTopics(*tree, MainMenu(), {});
  tree->header()->setStretchLastSection(false);
  tree->header()->setSectionResizeMode(QHeaderView::ResizeToContents);
  tree->header()->setSectionResizeMode(1, QHeaderView::Stretch);
  QObject::connect(search, &QLineEdit::textChanged,
                   [tree](const QString& text) { ShowTopicsWith(*tree, text); });
  auto* layout = new QVBoxLayout(&dialog);
  layout->addWidget(search);
  layout->addWidget(tree);
  dialog.exec();
}
