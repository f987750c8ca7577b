/*
 * Lists edits that are to leave an object looking as it did, wholly or but for a named part or
 * place, and finds the fields that changed beyond that. The edits written out in kOthers come
 * first; MakeEdits then adds up to two for each look from Looks(), and Edits keeps the finished
 * list. OtherFields compares two objects by their tables of fields, after TakePart has evened out
 * the parts that may differ.
 */
#include "Edits.h"

#include "document/EditStep.h"
#include "document/ObjectRecords.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "document/editing/FillEditing.h"
#include "document/editing/MeshEditing.h"
#include "document/editing/PathEditing.h"
#include "document/editing/ShapingEditing.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/TextEditing.h"
#include "document/editing/WarpEditing.h"
#include "document/records/BaseFields.h"
#include "objects/shape/DrawObject.h"

namespace {

// --- Changed and back ---

void ColourAndBack(Page& page) {
  const CDiagramObject& object = *page.Current();
  const ColorRef before = object.m_fillColor;
  const bool isFilled = object.m_fillOn;
  ApplyFillColorToSelection(page, MakeColorRef(20, 160, 60));
  ApplyFillColorToSelection(page, before);
  if (!isFilled) RemoveFill(page);
}

// Evens out mixed sizes beforehand, since LetterSizeAndBack notes a single size and gives that to
// all letters.
void GiveOneLetterSize(Page& page) {
  if (const std::optional<LetterStyle> letters = CurrentLetters(page)) SetTextSize(page, letters->m_fontSize);
}

void LetterSizeAndBack(Page& page) {
  const std::optional<LetterStyle> before = CurrentLetters(page);
  if (!before) return;
  SetTextSize(page, 33);
  SetTextSize(page, before->m_fontSize);
}

template <LetterPart part>
void LettersAndBack(Page& page) {
  ToggleLetters(page, part);
  ToggleLetters(page, part);
}

void LineAndBack(Page& page) {
  ToggleNoOutline(page);
  ToggleNoOutline(page);
}

void PieAndBack(Page& page) {
  const ChartSettings before = *ShownChart(page);
  // Counts up to the next pie kind and leaves a chart that is a pie already, so there must be such
  // a kind at or above the first. Only the kind is put back afterwards; any other setting changed
  // on the way stays changed.
  ChangeCharts(page, [](ChartSettings& pie) {
    while (!pie.IsPieKind()) ++pie.chartKind;
  });
  ChangeCharts(page, [&](ChartSettings& after) { after.chartKind = before.chartKind; });
}

// Each copy is a line of its own.
void RepeatInCircle(Page& page, int angle) {
  // An angle of 0 serves as the way back, while sweep and centre are set all the same, so the edit
  // that does both names Part::Repeat as what may differ.
  RepeatStyle pattern;
  pattern.m_repeatAngle = angle;
  pattern.m_repeatSweep = 90;
  pattern.m_repeatCentre = 1;
  pattern.m_repeatWeld = false;
  SetCircularPatternEffect(page, pattern);
}
void RepeatInWholeCircle(Page& page) { RepeatInCircle(page, 360); }

// --- Converted ---

// Neither open lines, solids of revolution nor shapes of several pieces look the same as one outline.
bool IsOneArea(const CDiagramObject& object) {
  if (const auto* curve = dynamic_cast<const CCurveObject*>(&object))
    return curve->m_closed && curve->m_threeDMode != ThreeDMode::Revolve;
  // The cast isn't checked: whatever is not a curve must be a CDrawObject. Both callers belong to
  // edits for Can::Reshape.
  return !static_cast<const CDrawObject&>(object).HasOwnColours();
}

void MakeMesh(Page& page) {
  if (IsOneArea(*page.Current())) ConvertToMesh(page);
}

// --- Cut at its left: the rest stays as it is ---

constexpr float kCutOff = 0.15f;

RectF LeftSide(const CDiagramObject& object) {
  // Leaves room around the strip for what a stroke changes beside it. For an outline 200 wide from
  // x = 100, the strip from 100 to 130 grows to 64 to 166, with the cut at 130 well inside.
  constexpr float kReach = 36;
  RectF side = OutlineOnPage(object).Bounds();
  side.width *= kCutOff;
  return side.Inflated(kReach, kReach);
}

// From above to below.
std::vector<PointF> StrokeAcross(const RectF& outline, float x) {
  constexpr float kBeyond = 20;
  constexpr int kSteps = 8;
  std::vector<PointF> stroke;
  // Nine points, from 20 above the outline to 20 below, so the stroke crosses all of it: a height
  // of 160 from y = 0 gives -20 to 180 in steps of 25.
  for (int i = 0; i <= kSteps; ++i)
    stroke.push_back({x, outline.y - kBeyond + (outline.height + 2 * kBeyond) * i / kSteps});
  return stroke;
}

void CutLeftSide(Page& page) {
  const RectF outline = OutlineOnPage(*page.Current()).Bounds();
  CutAlong(page, StrokeAcross(outline, outline.x + kCutOff * outline.width), 5);
}

template <PathBrush use>
void BrushLeftSide(Page& page) {
  const RectF outline = OutlineOnPage(*page.Current()).Bounds();
  BrushAlong(page, use, StrokeAcross(outline, outline.x + kCutOff * outline.width), {});
}

void BrushBeside(Page& page) {
  constexpr float kBeside = 60;
  // The stroke runs 60 left of the outline and is worked out once for all four uses. None of them
  // is to change anything, so the row names no part and no place.
  const RectF outline = OutlineOnPage(*page.Current()).Bounds();
  const std::vector<PointF> stroke = StrokeAcross(outline, outline.x - kBeside);
  CutAlong(page, stroke, 5);
  for (const PathBrush use : {PathBrush::Erase, PathBrush::Smudge, PathBrush::Roughen})
    BrushAlong(page, use, stroke, {});
}

// --- With something small that covers its leftmost point ---

RectF LeftmostPoint(const CDiagramObject& object) {
  constexpr float kHalf = 12;
  VectorPath outline = OutlineOnPage(object);
  // Flattened, the path has its points on the line itself, while the handles of a curve may lie
  // further left than the curve goes. There must be at least one point, as the result is read
  // unchecked.
  outline.Flatten();
  const PointF point = *std::ranges::min_element(outline.Points(), {}, &PointF::x);
  return RectF{point.x, point.y, 0, 0}.Inflated(kHalf, kHalf);
}

// Selects both.
void AddSmall(Page& page, const RectF& place, bool isBelow) {
  const ObjectId id = page.Current()->m_id;
  auto small = std::make_unique<CDrawObject>(ShapeIdentity{}, Truncate(place));
  small->m_fillOn = true;
  small->m_fillKind = FillKind::Solid;
  small->m_fillColor = small->m_outlineColor = MakeColorRef(200, 40, 160);
  EditStep step(page);
  const CDiagramObject& added =
      isBelow ? step.AddBelow(step.Objects().front()->m_id, std::move(small)) : step.Add(std::move(small));
  step.Select(Selection{{id, added.m_id}, id});
  step.Commit();
}

template <Shaping shaping>
void ShapeWithSmall(Page& page) {
  if (!IsOneArea(*page.Current())) return;
  // That takes away what was drawn first.
  AddSmall(page, LeftmostPoint(*page.Current()), shaping == Shaping::Exclude);
  ShapeSelection(page, shaping);
}

RectF RoundLeftmostPoint(const CDiagramObject& object) {
  constexpr float kReach = 24;
  return LeftmostPoint(object).Inflated(kReach, kReach);
}

auto Dress(const char* name) {
  // Views compare the letters, not the pointers. A look of this name must exist, since the result
  // is used without a check, and Looks() must work while kOthers is being set up.
  return std::ranges::find(Looks(), QByteArrayView(name),
                           [](const Look& look) { return QByteArrayView(look.name); })
      ->dress;
}

// What begins elsewhere on another outline.
const std::vector<Part> kAlongLine{Part::Line};

// Copies kAlongLine into its rows and so has to stand below it: within one file such objects are
// set up in order.
const Edit kOthers[] = {
    {"another colour and back", Can::Fill, ColourAndBack, {Part::Fill}},
    {"no line and back", Can::Outline, LineAndBack},
    // All letters of an object get the same size.
    {"larger letters and back", Kinds::All(), LetterSizeAndBack, {}, false, nullptr, GiveOneLetterSize},
    {"bold and back", Kinds::All(), LettersAndBack<LetterPart::Bold>, {Part::Own}},
    {"a pie and back", ObjectKind::Chart, PieAndBack},
    {"in a circle and back",
     Can::Repeat,
     [](Page& page) {
       RepeatInWholeCircle(page);
       RepeatInCircle(page, 0);
     },
     {Part::Repeat}},
    // --- Converted ---
    {"as a curve", Kinds::All(), ConvertToCurve, {}, true},
    {"broken up", Kinds::All(), BreakUpSelection, {}, true},
    // What no mesh can have.
    {"as a mesh", Can::Reshape, MakeMesh, {Part::Fill, Part::Line, Part::Solid, Part::Contour}, true},
    // A thin one shows wider than it is.
    {"line as a shape", Can::Reshape, ConvertStrokeToShape, kAlongLine, true, nullptr, Dress("thick line")},
    // --- Cut ---
    {"cut far away", Can::Reshape, CutLeftSide, kAlongLine, true, LeftSide},
    {"erased far away", Can::Reshape, BrushLeftSide<PathBrush::Erase>, kAlongLine, true, LeftSide},
    {"smudged far away", Can::Reshape, BrushLeftSide<PathBrush::Smudge>, kAlongLine, true, LeftSide},
    {"roughened far away", Can::Reshape, BrushLeftSide<PathBrush::Roughen>, kAlongLine, true, LeftSide},
    {"brushed beside it", Can::Reshape, BrushBeside},
    // --- With others ---
    {"united", Can::Reshape, ShapeWithSmall<Shaping::Unite>, kAlongLine, true, RoundLeftmostPoint},
    {"combined", Can::Reshape, ShapeWithSmall<Shaping::Combine>, kAlongLine, true, RoundLeftmostPoint},
    {"subtracted", Can::Reshape, ShapeWithSmall<Shaping::Subtract>, kAlongLine, true, RoundLeftmostPoint},
    {"excluded", Can::Reshape, ShapeWithSmall<Shaping::Exclude>, kAlongLine, true, RoundLeftmostPoint},
    // --- Taken up again ---
    {"in a circle twice", Can::Repeat, RepeatInWholeCircle, {}, false, nullptr, RepeatInWholeCircle},
    {"envelope taken up again",
     Can::Envelope,
     [](Page& page) { StartEnvelope(page, EnvelopeMode::Smooth); },
     {},
     false,
     nullptr,
     Dress("envelope")},
    {"pulled corner taken up again",
     Can::WarpCorners,
     [](Page& page) { StartCornerWarp(page, CornerMode::Perspective); },
     {},
     false,
     nullptr,
     Dress("pulled corner")},
};

// Whether the look can be given twice: a handle would be pulled from where it is by then.
bool HasNoHandles(const Look& look) {
  return look.part != Part::Corners && look.part != Part::Envelope && look.part != Part::Own;
}

std::vector<Edit> MakeEdits() {
  std::vector<Edit> edits(std::begin(kOthers), std::end(kOthers));
  // The functions made here hold their look by reference, so the looks must live as long as the
  // list, which is kept to the end of the program.
  for (const Look& look : Looks()) {
    const QString name = QLatin1String(look.name);
    if (look.undress)
      edits.push_back({name + QStringLiteral(" on and off"),
                       look.kinds,
                       [&look](Page& page) {
                         const std::unique_ptr<CDiagramObject> before = page.Current()->Clone();
                         look.dress(page);
                         look.undress(page, *before);
                       },
                       {look.part}});
    // The look is given once as preparation and once as the edit. The second time is to change
    // nothing, so no part is excused.
    if (look.undress && HasNoHandles(look))
      edits.push_back(
          {name + QStringLiteral(" twice"), look.kinds, look.dress, {}, false, nullptr, look.dress});
  }
  return edits;
}

void TakePart(CDiagramObject& object, const CDiagramObject& from, Part part) {
  switch (part) {
    case Part::Fill:
      object.Fill() = from.Fill();
      break;
    case Part::Line:
      object.Outline() = from.Outline();
      break;
    case Part::Effect:
      object.Effect() = from.Effect();
      break;
    case Part::Solid:
      // Assigns through the base class, so only the fields of ThreeDStyle are taken over and the
      // rest of the object stays.
      static_cast<ThreeDStyle&>(object) = from;
      break;
    // Both are kept in Warp, so naming either evens out the other as well.
    case Part::Corners:
    case Part::Envelope:
      object.Warp() = from.Warp();
      break;
    case Part::Distortion:
      object.Distortion() = from.Distortion();
      break;
    case Part::Contour:
      object.Contour() = from.Contour();
      break;
    case Part::Repeat:
      object.Repeat() = from.Repeat();
      break;
    case Part::None:
    case Part::Own:
      break;
  }
}

}  // namespace

std::span<const Edit> Edits() {
  static const std::vector<Edit> edits = MakeEdits();
  return edits;
}

QStringList OtherFields(const CDiagramObject& before, const CDiagramObject& now,
                        const std::vector<Part>& parts) {
  // Works on a copy of the later object, which gets the excused parts from the earlier one, so
  // differences there vanish and now itself stays as it is. An empty answer means that no other
  // listed field changed.
  const std::unique_ptr<CDiagramObject> like = now.Clone();
  for (const Part part : parts) TakePart(*like, before, part);
  std::vector rows{BaseFields()};
  // TakePart copies nothing for Part::Own; the fields of the object's kind are left out here
  // instead. Otherwise the rows for before's kind read both objects, so both must be of that kind.
  if (std::ranges::count(parts, Part::Own) == 0)
    rows.push_back(FindObjectRecord(before.m_objectKind)->fields);
  QStringList names;
  for (const auto group : rows)
    for (const FieldRow<CDiagramObject>& row : group)
      if (!row.isSame(before, *like)) names << QLatin1String(row.name);
  return names;
}
