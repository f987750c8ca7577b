#include "document/editing/Editing.h"
#include "panes/ColorTableDlg.h"
#include "panes/DrawToolPageDlg.h"
#include "panes/EffectPanes.h"
#include "panes/FillPane.h"
#include "panes/LayerPane.h"
#include "panes/OutlinePanes.h"
#include "panes/Pane.h"
#include "panes/PathToolPanes.h"
#include "panes/ShadowPane.h"
#include "panes/ShapeParameterDlg.h"
#include "panes/StrokePane.h"
#include "panes/ThreeDPanes.h"

namespace {

template <class Dialog>
Pane* Make(Workspace& workspace) {
  return new Dialog(workspace);
}

constexpr quint32 kShadowKinds = kEffectKinds | KindBits(ObjectKind::Mesh);
constexpr quint32 kRepeatKinds = kOutlineKinds | KindBits(ObjectKind::Symbol);
constexpr quint32 kFillKinds = kEffectKinds | KindBits(ObjectKind::Calendar, ObjectKind::Chart);

constexpr PaneDescriptor kPanes[] = {
    {.paneId = 2185,
     .commandId = 32984,
     .objectName = "ShadowPane",
     .caption = "Shadow",
     .icon = "",
     .kinds = kShadowKinds,
     .make = MakeShadowPane},
    {.paneId = 2186,
     .commandId = 737,
     .objectName = "StrokePane",
     .caption = "Stroke",
     .make = MakeStrokePane},
    {.paneId = 2187,
     .commandId = 723,
     .objectName = "FillPane",
     .caption = "Fill",
     .kinds = kFillKinds,
     .make = MakeFillPane},
    {.paneId = 2188,
     .commandId = 33229,
     .objectName = "BevelPane",
     .caption = "Bevel",
     .kinds = kShadowKinds,
     .make = MakeBevelPane},
    {.paneId = 2193,
     .commandId = 33225,
     .objectName = "InnerShadowPane",
     .caption = "InnerShadow",
     .kinds = kShadowKinds,
     .make = MakeInnerShadowPane},
    {.paneId = 2194,
     .commandId = 33226,
     .objectName = "CastShadowPane",
     .caption = "CastShadow",
     .kinds = kShadowKinds,
     .make = MakeCastShadowPane},
    {.paneId = 2195,
     .commandId = 33227,
     .objectName = "ReflectionPane",
     .caption = "Reflection",
     .kinds = kShadowKinds,
     .make = MakeReflectionPane},
    {.paneId = 2208,
     .commandId = 33900,
     .objectName = "BlurPane",
     .caption = "Blur Effect",
     .make = MakeBlurPane},
    {.paneId = 2197,
     .commandId = 33813,
     .objectName = "ExtrudePane",
     .caption = "3D Extrude",
     .kinds = kEffectKinds,
     .make = MakeExtrudePane},
    {.paneId = 2198,
     .commandId = 33814,
     .objectName = "RevolvePane",
     .caption = "3D Revolve",
     .kinds = kOutlineKinds,
     .make = MakeRevolvePane},
    {.paneId = 2209,
     .commandId = 33908,
     .objectName = "Fancy3DPane",
     .caption = "3D Fancy",
     .kinds = kEffectKinds,
     .make = MakeFancy3DPane},
    {.paneId = 2212,
     .commandId = 33936,
     .objectName = "PipePane",
     .caption = "PipeEffect",
     .kinds = kEffectKinds,
     .make = MakeTubePane},
    {.paneId = 2199,
     .commandId = 33731,
     .objectName = "TwirlPane",
     .caption = "Twirl",
     .kinds = kOutlineKinds,
     .make = MakeTwirlPane},
    {.paneId = 2200,
     .commandId = 33730,
     .objectName = "PushPullPane",
     .caption = "PushPull",
     .kinds = kOutlineKinds,
     .make = MakePushPullPane},
    {.paneId = 2201,
     .commandId = 33732,
     .objectName = "ZigzagPane",
     .caption = "ZigZap",
     .kinds = kOutlineKinds,
     .make = MakeZigzagPane},
    {.paneId = 2202,
     .commandId = 33656,
     .objectName = "ContourPane",
     .caption = "Contour",
     .kinds = kOutlineKinds,
     .make = MakeContourPane},
    {.paneId = 2203,
     .commandId = 127,
     .objectName = "CircularPatternPane",
     .caption = "CircularPattern",
     .kinds = kRepeatKinds,
     .make = MakeCircularPatternPane},
    {.paneId = 2204,
     .commandId = 33789,
     .objectName = "RectangularPatternPane",
     .caption = "RectangularPattern",
     .kinds = kRepeatKinds,
     .make = MakeRectPatternPane},
    {.paneId = 2205,
     .commandId = 33810,
     .objectName = "SpiralPatternPane",
     .caption = "SpiralPattern",
     .kinds = kRepeatKinds,
     .make = MakeSpiralPatternPane},
    {.paneId = 2211,
     .commandId = 33994,
     .objectName = "DrawingsPane",
     .caption = "Drawings",
     .icon = "shapes",
     .make = Make<CDrawToolPageDlg>},
    {.paneId = 2196,
     .commandId = 125,
     .objectName = "SmoothCornerPane",
     .caption = "Smooth Corner",
     .kinds = kOutlineKinds,
     .make = MakeSmoothCornerPane},
    {.paneId = 2207,
     .commandId = 33863,
     .objectName = "LayerPane",
     .caption = "Layer Manager",
     .make = Make<CLayerManagerDlg>},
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
