#include "view/commands/WindowCommands.h"

#include <QApplication>
#include <QDockWidget>
#include <QWhatsThis>

#include "controls/Looks.h"
#include "dialogs/help/AboutDlg.h"
#include "dialogs/help/HelpTopicsDlg.h"
#include "dialogs/options/OptionPropertySheet.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

template <int id>
constexpr Command Look(const char* text) {
  return {.id = id,
          .text = text,
          .prompt = "Change colours and style of the window",
          .run =
              [](Workspace& workspace) {
                const QString reason = ChooseLook(id);
                if (!reason.isEmpty()) workspace.Tell(reason);
              },
          .checked = [](const Workspace&) { return CurrentLook() == id; }};
}

// Null where the keyboard has nothing to do.
QWidget* FirstControl(const QWidget& place) {
  for (QWidget* control : place.findChildren<QWidget*>())
    if (control->focusPolicy() & Qt::TabFocus && control->isVisible() && control->isEnabled()) return control;
  return nullptr;
}

// The page, and every pane that can be seen.
std::vector<QWidget*> Places(Workspace& workspace) {
  std::vector<QWidget*> places{&workspace.View()};
  for (QDockWidget* dock : workspace.Window()->findChildren<QDockWidget*>())
    if (!dock->visibleRegion().isEmpty() && FirstControl(*dock)) places.push_back(dock);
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
  (next == &workspace.View() ? next : FirstControl(*next))->setFocus(Qt::TabFocusReason);
}

constexpr Command kCommands[] = {
    Look<2205>("Windows &2000"),
    Look<2206>("Office &XP"),
    Look<2207>("&Windows XP"),
    Look<2208>("Office 200&3"),
    Look<2209>("Visual Studio 200&5"),
    Look<2210>("Visual Studio 200&8"),
    Look<2215>("&Blue Style"),
    Look<2216>("B&lack Style"),
    Look<2217>("&Silver Style"),
    Look<2218>("&Aqua Style"),
    {.id = 57680,
     .text = "&Next Pane",
     .prompt = "Go on to the next pane with the keyboard",
     .keys = "F6",
     .run = LeavePlace<1>},
    {.id = 57681,
     .text = "P&revious Pane",
     .prompt = "Go back to the pane before with the keyboard",
     .keys = "Shift+F6",
     .run = LeavePlace<-1>},
    {.id = 32770,
     .text = "Customize...",
     .prompt = "Make toolbars of your own",
     .icon = "configure-toolbars",
     .run = [](Workspace& workspace) { workspace.OnViewCustomize(); }},
    {.id = 33699,
     .text = "Options",
     .prompt = "Option dialog\nOptions",
     .icon = "configure",
     .run = OnOptions},
    {.id = 57665,
     .text = "E&xit",
     .prompt = "Close the program",
     .icon = "application-exit",
     .run = [](Workspace& workspace) { workspace.Window()->close(); }},
    {.id = 57667,
     .text = "&Help Topics",
     .prompt = "Find what a command does and where it is",
     .icon = "help-contents",
     .keys = "F1",
     .run = RunHelpTopics},
    {.id = 57669,
     .text = "&What's This?",
     .prompt = "Click on something to learn what it does",
     .icon = "help-whatsthis",
     .keys = "Shift+F1",
     .run = [](Workspace&) { QWhatsThis::enterWhatsThisMode(); }},
    {.id = 57664,
     .text = "&About Tavorin...",
     .prompt = "Show the version of the program",
     .icon = "help-about",
     .run = RunAbout},
};

}  // namespace

std::span<const Command> WindowCommands() { return kCommands; }
