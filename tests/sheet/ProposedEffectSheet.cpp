#include "Sheet.h"
#include "document/EditStep.h"
#include "document/PagePainter.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/ThreeDEditing.h"
#include "document/editing/WarpEditing.h"
#include "objects/text/TextArtObject.h"

// Every effect of every pane as the pane proposes it, on objects that consist of more than one area.

namespace {

constexpr RectF kBox{70, 60, 120, 90};

std::unique_ptr<CDiagramObject> Shape(ShapeFamily family, int kind, bool isFilled = true) {
  auto shape =
      std::make_unique<CDrawObject>(ShapeIdentity{ShapeCategory::Shapes, family, kind}, Truncate(kBox));
  shape->m_fillOn = isFilled;
  shape->m_fillKind = FillKind::Solid;
  shape->m_fillColor = MakeColorRef(230, 120, 70);
  return shape;
}

std::unique_ptr<CDiagramObject> Ring() {
  std::unique_ptr<CDiagramObject> ring = Shape(ShapeFamily::Basic, 3);
  static_cast<CDrawObject&>(*ring).m_adjust2 = 0.3f;
  return ring;
}

std::unique_ptr<CDiagramObject> Headline() {
  auto art = std::make_unique<CTextArtObject>();
  art->m_text = "Sale";
  art->m_rect = Truncate(kBox);
  art->m_fontSize = 60;
  art->m_fillOn = true;
  art->m_fillKind = FillKind::LinearGradient;
  art->m_fillColor = MakeColorRef(230, 120, 70);
  art->m_secondColor = MakeColorRef(90, 60, 200);
  return art;
}

struct Subject {
  const char* name;
  std::unique_ptr<CDiagramObject> (*make)();
};
using enum ShapeFamily;
constexpr Subject kSubjects[] = {
    {"ribbon", [] { return Shape(Banners, 1); }},
    {"gift", [] { return Shape(CommonSymbols, 14); }},
    {"snowflake", [] { return Shape(Stars, 25); }},
    {"clock", [] { return Shape(CommonSymbols, 12); }},
    {"cube", [] { return Shape(Solids, 2); }},
    {"umbrella", [] { return Shape(CommonSymbols, 2); }},
    {"ring", Ring},
    {"star, unfilled", [] { return Shape(Stars, 1, false); }},
    {"headline", Headline},
};

struct Proposal {
  const char* name;
  void (*apply)(Page& page);
};
constexpr Proposal kProposals[] = {
    {"nothing", [](Page&) {}},
    {"shadow", [](Page& page) { ApplyShadowSettings(page, {}); }},
    {"hard shadow", [](Page& page) { ApplyShadowSettings(page, {.darkness = 110, .softEdge = false}); }},
    {"cast shadow", [](Page& page) { ApplyCastShadow(page, {}); }},
    {"reflection", [](Page& page) { ApplyReflection(page, {}); }},
    {"blur", [](Page& page) { ApplyBlurEffect(page, {}); }},
    {"inner shadow", [](Page& page) { ApplyInnerShadow(page, {}); }},
    {"bevel", [](Page& page) { ApplyBevelEffect(page, {}); }},
    {"slanted sides", [](Page& page) { ApplyBevelEffect(page, {.style = 8}); }},
    {"rings", [](Page& page) { ApplyBevelEffect(page, {.style = 5}); }},
    {"contour", [](Page& page) { ApplyContour(page, {.m_contourStep = 3, .m_contourCount = 10}); }},
    {"extrude", [](Page& page) { Apply3DExtrude(page, {}); }},
    {"extrude, turned", [](Page& page) { Apply3DExtrude(page, {.angleX = 20, .angleY = 30}); }},
    {"revolve", [](Page& page) { Apply3DRevolve(page, {.m_revolveReserved1 = 0}); }},
    {"fancy", [](Page& page) { ApplyFancy3D(page, {}); }},
    {"pipe", [](Page& page) { ApplyTubeStyle(page, {}); }},
    {"twirl",
     [](Page& page) {
       ApplyTwisterDistortion(page,
                              {.m_distortionKind = DistortionKind::TwirlClockwise, .m_distortionAmount = 45});
     }},
    {"push",
     [](Page& page) {
       ApplyPushPullDistortion(page, {.m_distortionKind = DistortionKind::Push, .m_distortionAmount = 0.6f});
     }},
    {"zipper",
     [](Page& page) {
       ApplyZipperDistortion(page, {.m_distortionKind = DistortionKind::ZigzagSharp,
                                    .m_distortionAmount = 10,
                                    .m_distortionAmount2 = 5});
     }},
    {"circular",
     [](Page& page) {
       SetCircularPatternEffect(page, {.m_repeatWeld = false,
                                       .m_repeatAngle = 360,
                                       .m_repeatSweep = 60,
                                       .m_repeatCentre = 2,
                                       .m_repeatOffsetY = 100});
     }},
    {"rectangular",
     [](Page& page) {
       SetRectPatternEffect(
           page, {.m_repeatKind = RepeatKind::HorizontalLine, .m_repeatFill = false, .m_repeatTiles = 3});
     }},
    {"spiral",
     [](Page& page) {
       SetSpiralPatternEffect(
           page, {.m_repeatAngle = 720, .m_repeatSweep = 30, .m_spiralGap = 2, .m_spiralStartAngle = 1});
     }},
};

// What it covers then, within the cell.
void PaintWith(Canvas& canvas, const RectF& cell, const Subject& subject, const Proposal& proposal) {
  Page page;
  EditStep step(page);
  std::unique_ptr<CDiagramObject> object = subject.make();
  object->CorrectValues();
  const ObjectId id = step.Add(std::move(object)).m_id;
  step.Commit();
  page.Select(id);
  proposal.apply(page);
  if (!page.Current()) return;
  const RectF area = ToFloat(page.Current()->PaintedExtent(page.State())).United(kBox.Inflated(30, 30));
  const float scale = std::min(cell.width / area.width, cell.height / area.height);
  const CanvasState state(canvas);
  canvas.Translate(cell.x, cell.y);
  canvas.Transform(QTransform::fromScale(scale, scale));
  canvas.Translate(-area.x, -area.y);
  for (const ObjectPtr& each : page.State().Objects()) each->Draw(canvas, page.State());
}

const SheetEntry proposed("proposed effects", [] {
  Sheet sheet{{}, 130, 100};
  for (const Proposal& proposal : kProposals) {
    std::vector<SheetCell>& row = sheet.rows.emplace_back();
    for (const Subject& subject : kSubjects)
      row.push_back({QString(proposal.name) + ", " + subject.name,
                     [&](Canvas& canvas, const RectF& cell) { PaintWith(canvas, cell, subject, proposal); }});
  }
  return sheet;
});

}  // namespace
