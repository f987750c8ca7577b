#pragma once

#include "document/Selecting.h"
#include "view/Command.h"
#include "view/Workspace.h"

// Rows that edit the active page and ask nothing: `.run = Edit<AlignSelection, Alignment::Left>`.
template <auto edit, auto... how>
void Edit(Workspace& workspace) {
  edit(workspace.ActivePage(), how...);
}

// One group of the settings of all selected objects that can take a command, in drawing order, and the place
// of the one that its dialog shows: what EditEachInDialog() asks for.
template <class Settings>
struct EachSettings {
  std::vector<Settings> each;
  size_t shown = 0;
};
template <class Settings>
Settings ReadSettings(const CDiagramObject& object) {
  return dynamic_cast<const Settings&>(object);
}
template <class Settings, auto read = ReadSettings<Settings>>
EachSettings<Settings> SettingsOf(const Page& page, const ObjectTest& canTake) {
  EachSettings<Settings> settings;
  const CDiagramObject* shown = ShownObject(page, canTake);
  for (const ObjectPtr& object : MeantObjects(page, canTake)) {
    if (object.get() == shown) settings.shown = settings.each.size();
    settings.each.push_back(read(*object));
  }
  return settings;
}
