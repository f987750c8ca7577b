#include "dialogs/help/HelpTopicsDlg.h"

#include <QDialog>
#include <QHeaderView>
#include <QLabel>
#include <QLineEdit>
#include <QTreeWidget>
#include <QVBoxLayout>

namespace {

// All by which the topic is found.
QString WordsOf(const HelpTopic& topic) {
  constexpr std::pair<const char*, const char*> kSpellings[] = {
      {"color", "colour"}, {"center", "centre"}, {"gray", "grey"}};
  QStringList words{topic.command, topic.prompt, topic.menu, topic.key, topic.words};
  for (const auto& [here, elsewhere] : kSpellings)
    if (words.join(u' ').contains(QLatin1String(here), Qt::CaseInsensitive))
      words += QString::fromLatin1(elsewhere);
  return words.join(u' ');
}

// Topics that mention every word stay, or most of them where none has all. False when there are none.
bool ShowTopicsWith(const QTreeWidget& tree, const std::vector<HelpTopic>& topics, const QString& search) {
  const QStringList words = search.split(u' ', Qt::SkipEmptyParts);
  std::vector<ptrdiff_t> found;
  for (const HelpTopic& topic : topics) {
    const QString own = WordsOf(topic);
    found.push_back(std::ranges::count_if(
        words, [&own](const QString& word) { return own.contains(word, Qt::CaseInsensitive); }));
  }
  const ptrdiff_t most = found.empty() ? 0 : std::ranges::max(found);
  const bool isAnyShown = words.isEmpty() || most > 0;
  for (size_t i = 0; i < topics.size(); ++i)
    tree.topLevelItem(static_cast<int>(i))->setHidden(!isAnyShown || found[i] < most);
  return isAnyShown;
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
  auto* nothing = new QLabel(QObject::tr("Nothing is found. Try a single word, or another one."));
  nothing->setObjectName(QStringLiteral("NothingFound"));
  nothing->hide();
  QObject::connect(search, &QLineEdit::textChanged, [&topics, tree, nothing](const QString& text) {
    nothing->setHidden(ShowTopicsWith(*tree, topics, text));
  });
  auto* layout = new QVBoxLayout(&dialog);
  layout->addWidget(search);
  layout->addWidget(nothing);
  layout->addWidget(tree);
  dialog.exec();
}
