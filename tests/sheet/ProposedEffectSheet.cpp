/*
 * Applies effects to sample objects through the same editing functions that work on a real page,
 * and draws what comes out. Tables of subjects make the objects, tables of proposals change a
 * page, and MakeSheet crosses the two into rows and columns. For each cell, PaintWith puts a new
 * object on a page of its own, selects it, applies the proposal and scales the result to fit. A
 * prepare function can alter the object before it goes onto the page, which is how one pair of
 * tables serves several sheets.
 */
#include "Sheet.h"
#include "document/EditStep.h"
#include "document/PagePainter.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/ThreeDEditing.h"
#include "document/editing/WarpEditing.h"
#include "objects/text/TextArtObject.h"

// Every effect of every pane as the pane proposes it, on objects that consist of more than one area.

namespace {

// Where the subjects stand on their page, as x, y, width and height. PaintWith also derives the
// smallest area it shows from this.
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
  // The cast holds because Shape always creates a CDrawObject.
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

// A function and not an object, because PaintWith hands ownership to the page and so needs a new
// object for each cell.
struct Subject {
  const char* name;
  std::unique_ptr<CDiagramObject> (*make)();
};
using enum ShapeFamily;
// Solid colours, a gradient headline and a star without fill are mixed, so an effect meets
// different kinds of areas in one row.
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

// The function gets a page on which the subject is already selected, and works on that selection.
struct Proposal {
  const char* name;
  void (*apply)(Page& page);
};
// Empty braces stand for the default settings. Where fields are named, only those differ and the
// rest keep their defaults; C++ wants them in the order in which they are declared. "nothing"
// leaves the object as it was, as a row to compare the others with.
constexpr Proposal kProposals[] = {
    {"nothing", [](Page&) {}},
    {"shadow", [](Page& page) { ApplyShadowSettings(page, {}); }},
    {"hard shadow",
     [](Page& page) { ApplyShadowSettings(page, {.darkness = UsualDarkness(false), .softEdge = false}); }},
    {"cast shadow", [](Page& page) { ApplyCastShadow(page, {}); }},
    {"reflection", [](Page& page) { ApplyReflection(page, {}); }},
    {"blur", [](Page& page) { ApplyBlurEffect(page, {}); }},
    {"inner shadow", [](Page& page) { ApplyInnerShadow(page, {.size = 15}); }},
    {"bevel", [](Page& page) { ApplyBevelEffect(page, {}); }},
    {"slanted sides", [](Page& page) { ApplyBevelEffect(page, {.style = 8}); }},
    {"rings", [](Page& page) { ApplyBevelEffect(page, {.style = 5}); }},
    {"contour", [](Page& page) { ApplyContour(page, {.m_contourStep = 3, .m_contourCount = 10}); }},
    {"extrude", [](Page& page) { Apply3DExtrude(page, {.angleX = 30, .angleY = 30}); }},
    {"extrude, not turned", [](Page& page) { Apply3DExtrude(page, {}); }},
    {"revolve", [](Page& page) { Apply3DRevolve(page, {.m_revolveReserved1 = 0}); }},
    {"fancy", [](Page& page) { ApplyFancy3D(page, {}); }},
    {"pipe", [](Page& page) { ApplyTubeStyle(page, {}); }},
    {"twirl",
     [](Page& page) {
       // The distortions are given an amount of their own here, as are the repeats further down,
       // while most effects above them start from plain defaults.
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
                                       .m_repeatSweep = 10,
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
           page, {.m_repeatAngle = 720, .m_repeatSweep = 10, .m_spiralGap = 2, .m_spiralStartAngle = 1});
     }},
};

// --- Copies that lie one over the other ---

template <class Change>
std::unique_ptr<CDiagramObject> Gift(Change change) {
  // The change is a template parameter, so generic lambdas can be passed as they are. It runs last
  // and can replace what Shape has set.
  std::unique_ptr<CDiagramObject> gift = Shape(CommonSymbols, 14);
  change(*gift);
  return gift;
}

// The change runs after the fill and the second colour have been set, so it may add to them, as
// "round" does, or put a picture in their place. By default it does nothing.
std::unique_ptr<CDiagramObject> Card(
    FillKind fill, void (*change)(CDiagramObject&) = [](CDiagramObject&) {}) {
  std::unique_ptr<CDiagramObject> card = Shape(Basic, 1);
  card->m_fillKind = fill;
  card->m_secondColor = MakeColorRef(90, 60, 200);
  change(*card);
  return card;
}

// These objects carry their gradient, transparency, shadow or depth before the repeat is applied,
// so each copy has to show it, also where copies overlap.
constexpr Subject kRepeated[] = {
    {"gift", [] { return Gift([](auto&) {}); }},
    {"half transparent", [] { return Gift([](auto& gift) { gift.m_fillAlpha = 128; }); }},
    {"card", [] { return Card(FillKind::Solid); }},
    {"linear", [] { return Card(FillKind::LinearGradient); }},
    {"round",
     [] {
       return Card(FillKind::PathGradient,
                   [](auto& card) { card.m_gradientStyle = GradientStyle::kTwoColours; });
     }},

    {"steps", [] { return Card(FillKind::StepGradient); }},
    {"thick line", [] { return Card(FillKind::Solid, [](auto& card) { card.m_outlineWidth = 6; }); }},
    {"soft shadow",
     [] {
       return Card(FillKind::Solid, [](auto& card) {
         // Both offsets get the same value, so the shadow isn't longer one way than the other.
         card.m_effectKind = EffectKind::SoftShadow;
         card.m_effectOffsetX = card.m_effectOffsetY = 6;
         card.m_shadowAlpha = 50;
       });
     }},
    {"blur",
     [] {
       return Card(FillKind::Solid, [](auto& card) {
         card.m_effectKind = EffectKind::Blur;
         card.m_effectOffsetX = card.m_effectOffsetY = 6;
       });
     }},
    {"reflection", [] { return Gift([](auto& gift) { gift.m_effectKind = EffectKind::Reflection; }); }},
    {"bevel",
     [] {
       return Gift([](auto& gift) {
         gift.m_effectKind = EffectKind::BevelRelief;
         gift.m_effectOffsetX = gift.m_effectOffsetY = 10;
         gift.m_lightAngle = 225;
         gift.m_lightIntensity = 100;
       });
     }},
    {"solid",
     [] {
       return Gift([](auto& gift) {
         gift.m_threeDMode = ThreeDMode::Extrusion;
         gift.m_threeDDepth = 15;
         gift.m_extrudeAngleY = 30;
       });
     }},
};

// Shared by "circle" and "turned circle", so that those two rows differ in nothing but the
// rotation.
void RepeatRound(Page& page) {
  SetCircularPatternEffect(page, {.m_repeatWeld = false,
                                  .m_repeatAngle = 360,
                                  .m_repeatSweep = 30,
                                  .m_repeatCentre = 2,
                                  .m_repeatOffsetY = 60});
}
// The negative spacings of "row" and "diamond" push the copies into one another, which is what
// these subjects are meant to be seen with.
constexpr Proposal kRepeats[] = {
    {"row",
     [](Page& page) {
       SetRectPatternEffect(page, {.m_repeatKind = RepeatKind::HorizontalLine,
                                   .m_repeatTiles = 3,
                                   .m_repeatSpacing = -50,
                                   .m_repeatMirror = 1});
     }},
    {"diamond",
     [](Page& page) {
       SetRectPatternEffect(
           page, {.m_repeatKind = RepeatKind::Diamond, .m_repeatTiles = 3, .m_repeatSpacing = -20});
     }},
    {"circle", RepeatRound},
    {"turned circle",
     [](Page& page) {
       // The repeat comes first and the turn second, so the rotation acts on an object that
       // already has its pattern. This is the reverse of the "turned" sheet, where objects are
       // rotated before the effect. It needs RepeatRound to leave a current object on the page.
       RepeatRound(page);
       EditStep step(page);
       step.Modify(page.Current()->m_id).m_rotation = 30;
       step.Commit();
     }},
    {"spiral",
     [](Page& page) {
       SetSpiralPatternEffect(
           page, {.m_repeatAngle = 720, .m_repeatSweep = 10, .m_spiralGap = 2, .m_spiralStartAngle = 1});
     }},
    {"growing spiral",
     [](Page& page) {
       SetSpiralPatternEffect(page, {.m_repeatAngle = 720,
                                     .m_repeatSweep = 20,
                                     .m_spiralGap = 4,
                                     .m_spiralStartAngle = 1,
                                     .m_spiralScaling = 1,
                                     .m_spiralFactor = 2});
     }},
};

// --- Bevels on every kind of fill ---

void FillWithStripes(CDiagramObject& card) {
  // Has the size of kBox, so the picture keeps its proportions on the card. Six light stripes, 10
  // wide and starting at 0, 20 and so on up to 100, alternate with the dark ground and make any
  // shift or shading easy to see.
  QImage photo(120, 90, QImage::Format_RGB32);
  photo.fill(QColor(40, 90, 180));
  QPainter painter(&photo);
  for (int x = 0; x < photo.width(); x += 20)
    painter.fillRect(x, 0, 10, photo.height(), QColor(250, 220, 90));
  // Ends painting before the image is passed on.
  painter.end();
  FillWithPicture(card, MakePictureFile(photo, QStringLiteral("stripes")), kBox, {});
}

// The first five are the same card under different fills, so differences between those columns
// come from the fill and not from the shape.
constexpr Subject kFills[] = {
    {"plain", [] { return Card(FillKind::Solid); }},
    {"linear", [] { return Card(FillKind::LinearGradient); }},
    {"round",
     [] {
       return Card(FillKind::PathGradient,
                   [](auto& card) { card.m_gradientStyle = GradientStyle::kTwoColours; });
     }},
    {"steps", [] { return Card(FillKind::StepGradient); }},
    {"photo", [] { return Card(FillKind::Solid, FillWithStripes); }},
    {"ribbon", [] { return Shape(Banners, 1); }},
    {"headline", Headline},
};

// Turns the style into a part of the function's type. Proposal holds a plain function pointer, to
// which a lambda that captured the number could not be converted.
template <int style>
void Bevel(Page& page) {
  ApplyBevelEffect(page, {.style = style});
}
constexpr Proposal kBevels[] = {
    {"soft edge", Bevel<1>},         {"relief", Bevel<2>},
    {"inner shadow", Bevel<3>},      {"rings", Bevel<5>},
    {"relief on a plate", Bevel<6>}, {"shadow on a plate", Bevel<7>},
    {"slanted sides", Bevel<8>},     {"slanted sides, lit across", Bevel<9>},
};

// What it covers then, within the cell.
void PaintWith(Canvas& canvas, const RectF& cell, const Subject& subject, const Proposal& proposal,
               void (*prepare)(CDiagramObject&)) {
  // The page lives only for this one drawing, so cells can't affect one another and can be drawn
  // in any order.
  Page page;
  EditStep step(page);
  std::unique_ptr<CDiagramObject> object = subject.make();
  prepare(*object);
  // Follows prepare, so that its changes are corrected as well before the object reaches the page.
  object->CorrectValues();
  // Copied now, because the object is moved away in the next statement and must not be used after
  // that.
  const GroupStyle group = object->Group();
  const ObjectId id = step.Add(std::move(object)).m_id;
  // The subject is both selected and current; a neighbour added below is selected only.
  Selection selection{{id}, id};
  // A grouped subject gets a second member, so the effect has to deal with a group of two. Its
  // box, from (160, 110) to (230, 170), covers the lower right corner of kBox by 30 by 40. Sharing
  // the subject's group value is what ties them together.
  if (group.IsGrouped()) {
    std::unique_ptr<CDiagramObject> neighbour = Shape(ShapeFamily::Basic, 17);
    neighbour->m_rect = {160, 110, 230, 170};
    neighbour->Group() = group;
    selection.ids.insert(step.Add(std::move(neighbour)).m_id);
  }
  // The objects go in as one finished step before anything is selected. The proposal then works on
  // the page and may open a step of its own, as "turned circle" does.
  step.Commit();
  page.Select(selection);
  proposal.apply(page);
  // Without a current object after the proposal, the cell stays empty.
  if (!page.Current()) return;
  // Starting from a fixed area keeps the scale steady for effects that stay close to the object.
  // The area is 180 by 150, so a cell of 130 by 100 gives min(0.72, 0.67) = 0.67. Effects that
  // paint further out enlarge the area and are shown smaller. All objects on the page count, since
  // there can be more than the subject.
  RectF area = kBox.Inflated(30, 30);
  for (const ObjectPtr& each : page.State().Objects())
    area = area.United(ToFloat(each->PaintedExtent(page.State())));
  const float scale = std::min(cell.width / area.width, cell.height / area.height);
  const CanvasState state(canvas);
  // The same three steps as a move to the origin, a scaling and a move to the cell, written in
  // reverse: the corner of the area lands on the corner of the cell.
  canvas.Translate(cell.x, cell.y);
  canvas.Transform(QTransform::fromScale(scale, scale));
  canvas.Translate(-area.x, -area.y);
  for (const ObjectPtr& each : page.State().Objects()) each->Draw(canvas, page.State());
}

// Proposals become rows and subjects columns: kProposals with kSubjects makes 22 rows of 9. The
// cells keep references to the table entries and not copies, so the tables must outlive the sheet.
// The constant arrays above do; a list built inside a function would not.
Sheet MakeSheet(
    std::span<const Proposal> proposals, std::span<const Subject> subjects,
    void (*prepare)(CDiagramObject&) = [](CDiagramObject&) {}) {
  Sheet sheet{{}, 130, 100};
  for (const Proposal& proposal : proposals) {
    // Valid only until the next row is added, as the vector may then move its elements. It is
    // therefore fetched anew for each proposal.
    std::vector<SheetCell>& row = sheet.rows.emplace_back();
    for (const Subject& subject : subjects)
      row.push_back({QString(proposal.name) + ", " + subject.name,
                     [=, &proposal, &subject](Canvas& canvas, const RectF& cell) {
                       PaintWith(canvas, cell, subject, proposal, prepare);
                     }});
  }
  return sheet;
}

const SheetEntry proposed("proposed effects", [] { return MakeSheet(kProposals, kSubjects); });
// The rotation is in place before the effect is applied, so the effect has to take it into account
// from the start.
const SheetEntry turned("proposed effects, turned", [] {
  return MakeSheet(kProposals, kSubjects, [](CDiagramObject& object) { object.m_rotation = 30; });
});
const SheetEntry thick("proposed effects, thick line", [] {
  return MakeSheet(kProposals, kSubjects, [](CDiagramObject& object) { object.m_outlineWidth = 6; });
});
// Overrides the fill that Shape and Headline switch on, which leaves effects with outlines alone
// to work on. "star, unfilled" looks the same here as on the first sheet.
const SheetEntry unfilled("proposed effects, unfilled", [] {
  return MakeSheet(kProposals, kSubjects, [](CDiagramObject& object) { object.m_fillOn = false; });
});
// Setting a group is what makes PaintWith add the neighbour.
const SheetEntry grouped("proposed effects, in a group", [] {
  return MakeSheet(kProposals, kSubjects, [](CDiagramObject& object) {
    object.Group() = {true, QStringLiteral("group")};
  });
});
const SheetEntry bevels("bevels", [] { return MakeSheet(kBevels, kFills); });
const SheetEntry repeats("repeats", [] { return MakeSheet(kRepeats, kRepeated); });

}  // namespace
