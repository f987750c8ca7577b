#include "AnyTool.h"

#include "commands/CommandTable.h"
#include "controls/ThumbnailList.h"
#include "panes/DrawingsPane.h"
#include "platform/LastOf.h"

namespace {

std::vector<CommandId> Galleries() {
  std::vector<CommandId> galleries;
  for (const std::span<const Command> group : CommandGroups())
    for (const Command& command : group)
      if (HasGalleryItems(command.id)) galleries.push_back(command.id);
  return galleries;
}

}  // namespace

void TakeAnyTool(CMainFrame& frame, std::mt19937& random) {
  const auto any = [&](auto count) { return random() % static_cast<unsigned>(count); };
  if (any(2)) return frame.View().SetTool(static_cast<ToolId>(any(kLastOf<ToolId> + 1)));
  static const std::vector<CommandId> galleries = Galleries();
  Pane& pane = *frame.ShowPane(PaneId::Drawings);
  pane.OpenedBy(galleries[any(galleries.size())]);
  auto& list = *pane.findChild<ThumbnailList*>();
  emit list.Chosen(static_cast<int>(any(list.model()->rowCount())));
}
