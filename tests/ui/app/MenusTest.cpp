#include <gtest/gtest.h>
#include <set>

#include <QAbstractButton>
#include <QAccessible>
#include <QComboBox>
#include <QFileDialog>
#include <QGroupBox>
#include <QLabel>
#include <QListView>
#include <QRegularExpression>

#include "commands/CommandTable.h"
#include "commands/CommandTexts.h"
#include "commands/Menus.h"
#include "controls/Icons.h"
#include "document/EditStep.h"
#include "document/Page.h"
#include "document/editing/CalendarEditing.h"
#include "objects/shape/DrawObject.h"
#include "panes/Pane.h"
#include "platform/Speller.h"
#include "ui/view/EditingFixture.h"
#include "view/WorkBeside.h"

namespace {

void AddCommands(const std::vector<MenuItem>& menu, std::multiset<CommandId>& commands) {
  for (const MenuItem& item : menu) {
    if (item.command > CommandId::None) commands.insert(item.command);
    AddCommands(item.items, commands);
  }
}

// In popups that are filled when they open or that come by a right click, or without a place of its own.
constexpr CommandId kElsewhere[] = {
    CommandId::Customize,  CommandId::Link,          CommandId::TextTop,       CommandId::TextMiddle,
    CommandId::TextBottom, CommandId::PlaceInLayer1, CommandId::PlaceInLayer2, CommandId::PlaceInLayer3};

}  // namespace

TEST(MenusTest, EveryCommandIsOneRowWithAPicture) {
  std::set<CommandId> seen;
  std::set<QKeySequence> keys;
  for (const std::span<const Command> group : CommandGroups()) {
    for (const Command& command : group) {
      EXPECT_TRUE(seen.insert(command.id).second) << command.text << " stands in two groups";
      EXPECT_EQ(ThemeIcon(command.icon).isNull(), !*command.icon)
          << command.text << " has no icon " << command.icon;
      for (const QKeySequence& key : CommandShortcuts(command))
        EXPECT_TRUE(keys.insert(key).second) << command.text << " shares " << key.toString().toStdString();
    }
  }
}

TEST(MenusTest, EveryCommandHasOnePlace) {
  std::multiset<CommandId> places;
  AddCommands(MainMenu(), places);
  for (const CommandId command : std::set(places.begin(), places.end()))
    EXPECT_EQ(places.count(command), 1u) << static_cast<int>(command);
  for (const std::vector<CommandId>& group : ToolBoxGroups()) places.insert(group.begin(), group.end());
  for (const std::span<const Command> group : CommandGroups())
    for (const Command& command : group)
      EXPECT_TRUE(places.contains(command.id) || std::ranges::count(kElsewhere, command.id))
          << command.text << " is in no menu";
}

// Menus leave out what has no row.
TEST(MenusTest, EveryPlaceHasACommand) {
  std::multiset<CommandId> places;
  AddCommands(MainMenu(), places);
  for (const ContextMenuRow& row : ContextMenus()) AddCommands(row.items, places);
  for (const std::vector<CommandId>& group : ToolBoxGroups()) places.insert(group.begin(), group.end());
  for (const CommandId command : std::set(places.begin(), places.end()))
    EXPECT_TRUE(FindCommand(command)) << static_cast<int>(command) << " has no row in a table of commands";
}

TEST(MenusTest, EveryCommandHasWorkBehindIt) {
  for (const std::span<const Command> group : CommandGroups())
    for (const Command& command : group) EXPECT_TRUE(command.run) << command.text;
}

// What stands side by side can be told apart, by name and by picture.
TEST(MenusTest, NeighboursAreNotAlike) {
  const auto checkPictures = [](CommandId before, CommandId after) {
    const Command *a = FindCommand(before), *b = FindCommand(after);
    if (a && b && *a->icon) {
      EXPECT_STRNE(a->icon, b->icon) << a->text << " and " << b->text;
    }
  };
  const std::function<void(const std::vector<MenuItem>&)> check = [&](const std::vector<MenuItem>& menu) {
    std::set<QString> names;
    for (size_t i = 0; i < menu.size(); ++i) {
      const Command* command = FindCommand(menu[i].command);
      const QString name = menu[i].text.empty() && command ? CommandName(*command)
                                                           : PlainText(QString::fromStdString(menu[i].text));
      const bool isNew = name.isEmpty() || names.insert(name).second;
      EXPECT_TRUE(isNew) << name.toStdString() << " stands there twice";
      if (i > 0) checkPictures(menu[i - 1].command, menu[i].command);
      check(menu[i].items);
    }
  };
  check(MainMenu());
  for (const ContextMenuRow& row : ContextMenus()) check(row.items);
  for (const std::vector<CommandId>& group : ToolBoxGroups())
    for (size_t i = 1; i < group.size(); ++i) checkPictures(group[i - 1], group[i]);
}

TEST(MenusTest, ToolBoxIsComplete) {
  size_t buttons = 0;
  for (const std::vector<CommandId>& group : ToolBoxGroups()) {
    buttons += group.size();
    for (const CommandId command : group) EXPECT_TRUE(FindCommand(command)) << static_cast<int>(command);
  }
  EXPECT_EQ(ToolBoxGroups().size(), 6u);
  EXPECT_EQ(buttons, 54u);
}

TEST(MenusTest, ContextMenuFollowsTheSelection) {
  Page page;
  const auto first = [&page] {
    const std::vector<MenuItem>& menu = ContextMenuFor(SelectionFacts::Of(page), ToolId::Select);
    return std::pair(menu.front().command, menu.size());
  };
  EXPECT_EQ(first(), std::pair(CommandId::Paste, size_t(5)));
  EditStep step(page);
  const ObjectId a = step.Add(std::make_unique<CDrawObject>()).m_id,
                 b = step.Add(std::make_unique<CDrawObject>()).m_id;
  step.Commit();
  page.Select(a);
  EXPECT_EQ(first(), std::pair(CommandId::Copy, size_t(15)));
  page.Select(Selection{{a, b}, a});
  EXPECT_EQ(first(), std::pair(CommandId::Copy, size_t(18)));
}

TEST(MenusTest, ANewYearIsEditedAndGroupedByItsContextMenu) {
  Page page;
  PlaceCalendars(page, {.year = 2026}, NewPlace(100, 100));
  const auto offers = [&page](CommandId command) {
    const std::vector<MenuItem>& menu = ContextMenuFor(SelectionFacts::Of(page), ToolId::Select);
    return std::ranges::find(menu, command, &MenuItem::command) != menu.end();
  };
  for (const CommandId command : {CommandId::CalendarStyle, CommandId::CalendarLanguage,
                                  CommandId::PublicHolidays, CommandId::Group, CommandId::Delete})
    EXPECT_TRUE(offers(command)) << static_cast<int>(command);
  // With other things between them, the menu is for all that is selected.
  const ObjectId month = page.Selected().current;
  EditStep step(page);
  const ObjectId shape = step.Add(std::make_unique<CDrawObject>()).m_id;
  step.Commit();
  page.Select(Selection{{month, shape}, month});
  EXPECT_FALSE(offers(CommandId::CalendarStyle));
}

namespace {

// Commands, menus, panes and dialogs speak American English. Names, as those of typefaces, are no words of
// it. Whatever can be used has a name.
class WordsTest : public EditingTest {
protected:
  ~WordsTest() override {
    for (const QString& text : m_wrong) ADD_FAILURE() << text.toStdString();
  }

  void Check(const QString& shown) {
    // Abbreviations are all capitals.
    static const std::set<QString> others{"tavorin",   "ungroup", "subheading", "subheadings", "metafile",
                                          "posterize", "barcode", "pre",        "arial",       "ctrl"};
    // Nor are endings and paths of files.
    const QString text = PlainText(shown).remove(QRegularExpression("\\*\\.\\w+|^/.+"));
    for (const QString& word : text.split(QRegularExpression("[^A-Za-z']+"), Qt::SkipEmptyParts))
      if (word != word.toUpper() && !m_speller.IsRight(word) && !others.contains(word.toLower()))
        m_wrong.insert(word + " (" + text + ")");
  }
  void CheckAllIn(const QWidget& window) {
    Check(window.windowTitle());
    for (QWidget* part : window.findChildren<QWidget*>()) {
      Check(part->toolTip());
      CheckName(*part);
      if (qobject_cast<const QLabel*>(part) || qobject_cast<const QAbstractButton*>(part))
        Check(part->property("text").toString());
      if (const auto* box = qobject_cast<const QGroupBox*>(part)) Check(box->title());
      const auto* list = qobject_cast<const QComboBox*>(part);
      if (!list || list->findText(QStringLiteral("DejaVu Sans")) >= 0) continue;
      for (int i = 0; i < list->count(); ++i) Check(list->itemText(i));
    }
  }

  // Screen readers say the name of a field, and of what is chosen in a list. The toolkit's inner parts are
  // its own matter.
  void CheckName(QWidget& part) {
    if (QByteArrayView(part.metaObject()->className()).startsWith("QtPrivate::")) return;
    const auto* list = qobject_cast<QListView*>(&part);
    const bool isField =
        !qobject_cast<QAbstractScrollArea*>(&part) && part.focusPolicy() != Qt::NoFocus && !part.focusProxy();
    bool hasName =
        !isField || !QAccessible::queryAccessibleInterface(&part)->text(QAccessible::Name).isEmpty();
    for (int row = 0; list && row < list->model()->rowCount(); ++row) {
      const QModelIndex item = list->model()->index(row, 0);
      hasName &= !(item.data().toString() + item.data(Qt::AccessibleTextRole).toString()).isEmpty();
    }
    if (!hasName)
      m_wrong.insert(
          QStringLiteral("%1 %2 in %3 has no name")
              .arg(part.metaObject()->className(), part.objectName(), part.window()->windowTitle()));
  }

private:
  const Speller m_speller;
  std::set<QString> m_wrong;
};

}  // namespace

TEST_F(WordsTest, OfCommandsMenusAndPanes) {
  ASSERT_TRUE(Speller().HasDictionary());
  for (const std::span<const Command> group : CommandGroups()) {
    for (const Command& command : group) {
      Check(QString::fromUtf8(command.text));
      Check(QString::fromUtf8(command.prompt));
    }
  }
  const std::function<void(const std::vector<MenuItem>&)> checkMenu = [&](const std::vector<MenuItem>& menu) {
    for (const MenuItem& item : menu) {
      Check(QString::fromStdString(item.text));
      checkMenu(item.items);
    }
  };
  checkMenu(MainMenu());
  for (const ContextMenuRow& row : ContextMenus()) checkMenu(row.items);
  for (const PaneDescriptor& pane : PaneDescriptors()) {
    Check(QString::fromUtf8(pane.caption));
    frame.ShowPane(pane.id);
  }
  CheckAllIn(frame);
}

TEST_F(WordsTest, OfDialogs) {
  // Those for files show the names of the user's folders.
  CancelsDialogs dialogs([this](const QWidget& dialog) {
    if (!qobject_cast<const QFileDialog*>(&dialog)) CheckAllIn(dialog);
  });
  FillPage();
  Page& page = ActivePage();
  const std::shared_ptr<const PageState> start = page.SharedState();
  for (const Command* command : EditingCommands()) {
    // One object that it works on is enough.
    const auto isFor = [&](const ObjectId& id) {
      page.Select(id);
      return IsEnabled(*command, SelectionFacts::Of(page), frame);
    };
    if (std::ranges::none_of(m_ids, isFor)) continue;
    frame.RunCommand(command->id);
    WaitForWorkBeside(frame);
    dialogs.CloseAll();
    page.Reset(start);
  }
}
