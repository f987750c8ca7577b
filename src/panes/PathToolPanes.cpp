#include "panes/PathToolPanes.h"

#include "panes/FormPane.h"
#include "view/KaliqView.h"

Pane* MakeSmoothCornerPane(Workspace& workspace) {
  using S = CornerStyle;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace, {.fields = {F::Number<&S::radius>(1873, "Radius:", 4, 200), F::Heading("Join Style"),
                             F::Radio<&S::isFillet>("", 1, {{"Fillet", 1, 1111}, {"Chamfer", 0, 1112}}),
                             F::Button(1907, "OK")},
                  .begin =
                      [](Workspace& place, const S& style) {
                        place.View().m_cornerStyle = style;
                        if (PreparePathFor(place.ActivePage(), PathUse::SmoothCorner))
                          place.View().SetTool(ToolId::SmoothCorner);
                      },
                  .applyButton = 1907});
}
