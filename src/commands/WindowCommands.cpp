#include "commands/WindowCommands.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QDockWidget>
#include <QWhatsThis>

#include "commands/CommandTable.h"
#include "commands/CommandTexts.h"
#include "commands/Menus.h"
#include "controls/Looks.h"
#include "controls/PaneDrawer.h"
#include "dialogs/help/AboutDlg.h"
#include "dialogs/help/HelpTopicsDlg.h"
#include "dialogs/options/OptionPropertySheet.h"
#include "panes/DrawingsPane.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

void AddTopics(std::vector<HelpTopic>& topics, const std::vector<MenuItem>& menu, const QString& place) {
  for (const MenuItem& item : menu) {
    if (item.IsPopup()) {
      const QString name = PlainText(QObject::tr(item.text.c_str()));
      AddTopics(topics, item.items, place.isEmpty() ? name : place + QStringLiteral(" › ") + name);
    } else if (const Command* command = FindCommand(item.command)) {
      const QStringList words = GalleryItemNames(command->id) << QObject::tr(command->words);
      topics.push_back(
          {CommandName(*command), CommandPrompt(*command), place, CommandKey(*command), words.join(u' ')});
    }
  }
}

// What no menu tells.
std::vector<HelpTopic> OtherTopics() {
  constexpr const char* kTopics[][5] = {
      {"Select several objects", "Click one after another, or drag round them", "On the page", "Shift+Click",
       "multiple"},
      {"Write in a text", "Double click its words", "On the page", "Double Click", "edit change type"},
      {"Zoom", "Turn the wheel over what you want to see", "On the page", "Ctrl+Wheel", "larger smaller"},
      {"Photos and drawings", "Drop them on the page from a folder", "On the page", "Drag and Drop",
       "insert picture import"},
      {"Photos in shapes", "Drop one on a heart or another shape, and the next one in its place",
       "On the page", "Drag and Drop", "picture mask frame exchange replace"},
      {"Change the size", "Drag a handle of what is selected; one at a side stretches it", "On the page",
       "Drag", "enlarge shrink stretch resize scale larger smaller"},
      {"Select nothing", "Click beside everything", "On the page", "Esc", "deselect unselect"},
      {"Headers and footers", "Copy them and paste them on each page: they come to the same place",
       "On the page", "Ctrl+C, Ctrl+V", "header footer repeat"},
      {"Margins", "Leave free what you want at the edges: nothing moves away from them by itself",
       "On the page", "", ""},
      {"Recent files", "Open one of the last documents again", "File › Recent Files", "", "history"},
      {"More room for the page", "Click the pin of a pane: it waits behind its name at the window's edge",
       "In the pane's title", "Click", "auto hide autohide unpin slide panel small screen"},
      {"Crosswords and word searches",
       "Style Word Puzzle: type . for a black square, 1 or 1A for a number in the corner", "Table › Style",
       "", "crossword word search puzzle"},
      {"Family tree", "Begin with the template Organisation Chart", "File › New from Template", "",
       "ancestors organization"},
      {"Speech bubble", "Lay the tip of a triangle out of an ellipse and choose Unite", "Shaping", "",
       "comic talk balloon"},
      {"Toolbars", "Choose their buttons and make your own; with Alt held, drag buttons where you want them",
       "View › Toolbar › Customize", "Alt+Drag", "customize toolbox button icons"},
      {"Recover unsaved work", "Start the program again after a crash: it offers what was not saved",
       "At the start", "", "recovery restore lost power"},
  };
  std::vector<HelpTopic> topics;
  for (const auto& [name, prompt, place, key, words] : kTopics)
    topics.push_back(
        {QObject::tr(name), QObject::tr(prompt), QObject::tr(place), QObject::tr(key), QObject::tr(words)});
  return topics;
}

void OnHelpTopics(Workspace& workspace) {
  std::vector<HelpTopic> topics = OtherTopics();
  AddTopics(topics, MainMenu(), {});
  ShowHelpTopics(workspace.Window(), topics);
}

template <CommandId id>
constexpr Command Look(const char* text) {
  return {.id = id,
          .text = text,
          .prompt = "Change colors and style of the window",
          .run =
              [](Workspace& workspace) {
                const QString reason = ChooseLook(static_cast<int>(id));
                if (!reason.isEmpty()) workspace.Tell(reason);
              },
          .checked = [](const Workspace&) { return CurrentLook() == static_cast<int>(id); }};
}

// Lives as long as the mode. A list without a help text ends that while the toolkit is still handling the
// click with memory of the mode, so lists are not asked: the click ends the mode as everywhere else without a
// text.
class ListsAreNotAsked final : public QObject {
public:
  ListsAreNotAsked() : QObject(qApp) { qApp->installEventFilter(this); }

  bool eventFilter(QObject* watched, QEvent* event) override {
    if (event->type() == QEvent::LeaveWhatsThisMode) deleteLater();
    if (event->type() != QEvent::WhatsThis || !qobject_cast<QAbstractItemView*>(watched->parent()))
      return false;
    event->ignore();
    return true;
  }
};

void OnWhatsThis(Workspace&) {
  if (QWhatsThis::inWhatsThisMode()) return;
  new ListsAreNotAsked;
  QWhatsThis::enterWhatsThisMode();
}

// One behind another tab counts as visible.
bool IsInFront(const QDockWidget& dock) {
  const QWidget* window = dock.window();
  const QWidget* onTop = window->childAt(dock.mapTo(window, dock.rect().center()));
  return dock.isVisible() && (dock.isFloating() || dock.isAncestorOf(onTop));
}

// The page, every pane that can be seen, and the names of those that slide out.
std::vector<QWidget*> Places(Workspace& workspace) {
  std::vector<QWidget*> places{&workspace.View()};
  for (QDockWidget* dock : workspace.Window()->findChildren<QDockWidget*>())
    if (FirstControl(*dock) && IsInFront(*dock)) places.push_back(dock);
  for (DrawerTabs* tabs : workspace.Window()->findChildren<DrawerTabs*>())
    if (FirstControl(*tabs)) places.push_back(tabs);
  return places;
}

// Gives the focus to the next or the previous place.
template <int step>
void LeavePlace(Workspace& workspace) {
  const std::vector<QWidget*> places = Places(workspace);
  const QWidget* focused = QApplication::focusWidget();
  const auto current = std::ranges::find_if(
      places, [focused](const QWidget* place) { return place == focused || place->isAncestorOf(focused); });
  const size_t from = current == places.end() ? 0 : static_cast<size_t>(current - places.begin());
  QWidget* next = places[(from + places.size() + step) % places.size()];
  // Else buttons wouldn't show that they have the keyboard.
  workspace.Window()->setAttribute(Qt::WA_KeyboardFocusChange);
  (next == &workspace.View() ? next : FirstControl(*next))->setFocus(Qt::TabFocusReason);
}

constexpr Command kCommands[] = {
    Look<CommandId::LookWindows2000>("Windows &2000"),
    Look<CommandId::LookOfficeXp>("Office &XP"),
    Look<CommandId::LookWindowsXp>("&Windows XP"),
    Look<CommandId::LookOffice2003>("Office 200&3"),
    Look<CommandId::LookStudio2005>("Visual Studio 200&5"),
    Look<CommandId::LookStudio2008>("Visual Studio 200&8"),
    Look<CommandId::LookBlue>("&Blue Style"),
    Look<CommandId::LookBlack>("B&lack Style"),
    Look<CommandId::LookSilver>("&Silver Style"),
    Look<CommandId::LookAqua>("&Aqua Style"),
    {.id = CommandId::NextPane,
     .text = "&Next Pane",
     .prompt = "Go on to the next pane with the keyboard",
     .keys = "F6",
     .run = LeavePlace<1>},
    {.id = CommandId::PreviousPane,
     .text = "P&revious Pane",
     .prompt = "Go back to the pane before with the keyboard",
     .keys = "Shift+F6",
     .run = LeavePlace<-1>},
    {.id = CommandId::Customize,
     .text = "Customize...",
     .prompt = "Choose the buttons of toolbars, and make your own",
     .icon = "configure-toolbars",
     .run = [](Workspace& workspace) { workspace.OnViewCustomize(); }},
    {.id = CommandId::Options,
     .text = "Options",
     .prompt = "Option dialog\nOptions",
     .words = "settings preferences backup autosave units grid ruler scale guideline background page color "
              "wallpaper",
     .icon = "configure",
     .run = OnOptions},
    {.id = CommandId::Exit,
     .text = "E&xit",
     .prompt = "Close the program",
     .icon = "application-exit",
     .run = [](Workspace& workspace) { workspace.Window()->close(); }},
    {.id = CommandId::HelpTopics,
     .text = "&Help Topics",
     .prompt = "Find what a command does and where it is",
     .icon = "help-contents",
     .keys = "F1",
     .run = OnHelpTopics},
    {.id = CommandId::WhatsThis,
     .text = "&What's This?",
     .prompt = "Click on something to learn what it does",
     .icon = "help-whatsthis",
     .keys = "Shift+F1",
     .run = OnWhatsThis},
    {.id = CommandId::About,
     .text = "&About Tavorin...",
     .prompt = "Show the version of the program",
     .icon = "help-about",
     .run = RunAbout},
};

}  // namespace

std::span<const Command> WindowCommands() { return kCommands; }

std::span<const CommandId> LookCommands() {
  using enum CommandId;
  static constexpr CommandId kLooks[] = {LookWindows2000, LookOfficeXp,   LookWindowsXp, LookOffice2003,
                                         LookStudio2005,  LookStudio2008, LookBlue,      LookBlack,
                                         LookSilver,      LookAqua};
  return kLooks;
}
