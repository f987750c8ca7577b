#include "document/editing/Editing.h"
#include "panes/ColorTableDlg.h"
#include "panes/Pane.h"
#include "panes/ShadowPane.h"
#include "panes/ShapeParameterDlg.h"

namespace {

template <class Dialog>
Pane* Make(Workspace& workspace) {
  return new Dialog(workspace);
}

constexpr quint32 kShadowKinds = kEffectKinds | KindBits(ObjectKind::Mesh);

constexpr PaneDescriptor kPanes[] = {
    {.paneId = 2185,
     .commandId = 32984,
     .objectName = "ShadowPane",
     .caption = "Shadow",
     .icon = "",
     .kinds = kShadowKinds,
     .make = MakeShadowPane},
    {.paneId = 2189,
     .objectName = "ParameterPane",
     .caption = "Parameter",
     .make = Make<CShapeParameterDlg>,
     .area = Qt::BottomDockWidgetArea,
     .shownAtStart = true},
    {.paneId = 2192,
     .objectName = "QuickPropertyPane",
     .caption = "Quick Properties",
     .make = Make<CColorTableDlg>,
     .area = Qt::TopDockWidgetArea,
     .shownAtStart = true},
};

}  // namespace

std::span<const PaneDescriptor> PaneDescriptors() { return kPanes; }

const PaneDescriptor* FindPaneDescriptor(int paneId) {
  const auto row = std::ranges::find(kPanes, paneId, &PaneDescriptor::paneId);
  return row == std::end(kPanes) ? nullptr : row;
}
