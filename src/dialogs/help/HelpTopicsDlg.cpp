#include "dialogs/help/HelpTopicsDlg.h"

#include <QDialog>
#include <QHeaderView>
#include <QLineEdit>
#include <QTreeWidget>
#include <QVBoxLayout>

namespace {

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

void ShowHelpTopics(QWidget* parent, const std::vector<HelpTopic>& topics) {
  QDialog dialog(parent);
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
  for (const HelpTopic& topic : topics)
    new QTreeWidgetItem(tree, {topic.command, topic.prompt, topic.menu, topic.key});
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
