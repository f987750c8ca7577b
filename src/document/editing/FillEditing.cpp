#include "document/editing/FillEditing.h"

#include "document/editing/CellLooks.h"
#include "document/editing/Editing.h"
#include "document/editing/FrameEditing.h"
#include "objects/base/FillHandles.h"
#include "objects/base/FillPainter.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/FloorPlan.h"
#include "objects/shape/ShapePainter.h"
#include "objects/table/ReadableLetters.h"

namespace {

void ResetHandles(FillStyle& fill) {
  fill.m_fillHandleStart = fill.m_fillHandleEnd = {-1, -1};
  fill.m_midpointHandle1 = fill.m_midpointHandle2 = {-1, -1};
  fill.m_fillHandlesFollow = fill.m_fillAxisPlaced = false;
}

void TakeGradient(FillStyle& fill, const FillSettings& settings) {
  fill.m_secondColor = settings.firstColor;
  fill.m_secondAlpha = settings.firstAlpha;
  fill.m_fillColor = settings.secondColor;
  fill.m_gradientAlpha = settings.secondAlpha;
  fill.m_gradientStyle = settings.gradientStyle;
  fill.m_gradientFocusOffsetX = settings.offsetX;
  fill.m_gradientFocusOffsetY = settings.offsetY;
  fill.m_gradientFocusScaleX = settings.scaleX;
  fill.m_gradientFocusScaleY = settings.scaleY;
}

void TakeAxis(FillStyle& fill, const FillSettings& settings) {
  fill.m_gradientMidPoint = settings.midPoint;
  fill.m_gradientMidBlend = settings.intensity;
  fill.m_gradientAngle = settings.angle;
  fill.m_gradientSteps = settings.steps;
  fill.m_gradientStops = settings.stops;
}

// Then it stays where its handles were dragged to.
bool LiesAs(const FillStyle& fill, const FillSettings& settings) {
  return fill.m_fillOn && fill.m_fillKind == settings.kind && fill.m_gradientAngle == settings.angle &&
         fill.m_gradientFocusOffsetX == settings.offsetX && fill.m_gradientFocusOffsetY == settings.offsetY &&
         fill.m_gradientFocusScaleX == settings.scaleX && fill.m_gradientFocusScaleY == settings.scaleY;
}

void PlaceSpot(CDiagramObject& object, const FillSettings& settings) {
  const RectF box = object.OwnBox();
  ResetHandles(object);
  object.m_radialSpotRadius = std::hypot(box.width, box.height) / 2;
  object.m_radialSpotCentre = box.Centre() + PointF{settings.offsetX, settings.offsetY};
}

// The second colour keeps a rim of a fifth, then runs into the first.
void TakeSpotColours(CDiagramObject& object, const FillSettings& settings) {
  object.m_gradientStyle = GradientStyle::kMultiStop;
  object.m_gradientStops = settings.stops;
  if (settings.stops.count > 0) return;
  const Argb edge = ToArgb(settings.secondColor, settings.secondAlpha);
  const Argb centre = ToArgb(settings.firstColor, settings.firstAlpha);
  GradientStops& stops = object.m_gradientStops;
  stops = {};
  stops.count = 3;
  const std::array colors{edge, edge, centre};
  const std::array positions{0.0f, 0.2f, 1.0f};
  for (size_t i = 0; i < colors.size(); ++i) {
    stops.colors[i] = colors[i];
    stops.positions[i] = positions[i];
    stops.alphas[i] = static_cast<float>(AlphaOf(colors[i]));
  }
}

}  // namespace

bool CanFill(const CDiagramObject& object) {
  return Kinds(Can::Fill).Has(object.m_objectKind) && TakesFill(object);
}

bool CanFillRichly(const CDiagramObject& object) {
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  return Kinds(Can::Gradient).Has(object.m_objectKind) && (curve ? curve->m_closed : TakesFill(object));
}

bool HasFillOn(const CDiagramObject& object) {
  return Kinds(Can::Fill).Has(object.m_objectKind) && object.m_fillOn;
}

static bool IsFilledWithPhoto(const CDiagramObject& object) { return object.m_fillOn && ShowsPhoto(object); }

std::vector<ObjectPtr> WithoutPhotos(std::vector<ObjectPtr> objects) {
  const auto isPhoto = [](const ObjectPtr& object) {
    return object->m_objectKind == ObjectKind::Image || IsFilledWithPhoto(*object);
  };
  if (!std::ranges::all_of(objects, isPhoto))
    std::erase_if(objects, [](const ObjectPtr& object) { return IsFilledWithPhoto(*object); });
  return objects;
}

ObjectTest WithoutPhotos(const Page& page, const ObjectTest& canTake) {
  const std::vector<ObjectPtr> all = MeantObjects(page, canTake);
  if (WithoutPhotos(all).size() == all.size()) return canTake;
  return {canTake.PossibleKinds(),
          [canTake](const CDiagramObject& object) { return canTake(object) && !IsFilledWithPhoto(object); }};
}

PointF UnitOfFocus(const CDiagramObject& object, FillKind kind) {
  const RectF box = object.OwnBox();
  return kind == FillKind::StepGradient && !box.IsEmpty() ? PointF{box.width / 2, box.height / 2}
                                                          : PointF{1, 1};
}

void ChangeFillColor(CDiagramObject& object, ColorRef color) {
  constexpr float kGrey = 0.1f, kNearHue = 25 / 360.f;
  const QColor before = ToQColor(object.m_fillColor, 255), after = ToQColor(color, 255),
               edge = ToQColor(object.m_shadowColor, 255);
  object.m_fillColor = color;
  if (!object.m_isLettering || !IsBevel(object.m_effectKind)) return;
  const auto isGrey = [](const QColor& each) { return each.hslSaturationF() < kGrey; };
  const float apart = std::abs(before.hslHueF() - edge.hslHueF());
  const bool isShade = isGrey(before) || isGrey(edge) ? isGrey(before) && isGrey(edge)
                                                      : std::min(apart, 1 - apart) <= kNearHue;
  if (!isShade) return;
  const float lightness = after.lightnessF() + edge.lightnessF() - before.lightnessF();
  object.m_shadowColor = FromQColor(QColor::fromHslF(std::max(after.hslHueF(), 0.f), after.hslSaturationF(),
                                                     std::clamp(lightness, 0.f, 1.f)));
}

void TakeFillSettings(CDiagramObject& object, const FillSettings& given) {
  FillSettings settings = given;
  const PointF unit = UnitOfFocus(object, settings.kind);
  settings.offsetX /= unit.x;
  settings.offsetY /= unit.y;
  const bool staysInPlace = LiesAs(object, settings);
  object.m_fillKind = settings.kind;
  if (!staysInPlace) object.m_fillAxisPlaced = false;
  switch (settings.kind) {
    case FillKind::None:
      object.m_noOutline = false;
      object.m_fillOn = false;
      break;
    case FillKind::Solid:
      ChangeFillColor(object, settings.solidColor);
      object.m_fillOn = true;
      break;
    case FillKind::LinearGradient:
    case FillKind::StepGradient:
      TakeGradient(object, settings);
      TakeAxis(object, settings);
      // Its colours lie over one another, so it fades as a whole.
      if (settings.kind == FillKind::StepGradient)
        object.m_wholeAlpha = static_cast<std::uint8_t>((settings.firstAlpha + settings.secondAlpha) / 2);
      object.m_fillOn = true;
      break;
    case FillKind::PathGradient:
    case FillKind::RadialSpot:
      TakeGradient(object, settings);
      TakeSpotColours(object, settings);
      if (!staysInPlace) PlaceSpot(object, settings);
      object.m_fillOn = true;
      return;
    case FillKind::Texture:
      TakeTexture(object, settings.textureFile);
      break;
    case FillKind::Pattern:
      break;
  }
  if (settings.kind != FillKind::LinearGradient && !staysInPlace) ResetHandles(object);
}

void FitTextureToPlan(CDiagramObject& object, const Page& page) {
  if (!IsFloor(object)) return;
  const double growth = GrowthInPlan(page.Properties().drawingScale);
  object.m_textureScaleX = object.m_textureScaleY = static_cast<float>(growth);
}

void ApplyFillToSelection(Page& page, const FillSettings& settings) {
  const bool isPlain = settings.kind == FillKind::None || settings.kind == FillKind::Solid;
  EditSelected(page, WithoutPhotos(page, isPlain ? CanFill : CanFillRichly), [&](CDiagramObject& object) {
    TakeFillSettings(object, settings);
    if (settings.kind == FillKind::Texture) FitTextureToPlan(object, page);
  });
}

void RemoveFill(Page& page) {
  EditStep step(page);
  std::vector<ObjectPtr> filled;
  for (const ObjectPtr& object : page.SelectedObjects()) {
    const bool isFilledCalendar =
        object->m_objectKind == ObjectKind::Calendar && HasFrame(*object) && object->m_fillOn;
    if (const CellPick pick = PickedIn(page, *object); pick.kind != CellPick::Kind::None) {
      auto& table = step.Modify<CTableObject>(object->m_id);
      KeepLettersReadable(table, [&] { UnfillCells(table, pick); });
    }
    if (const auto* chart = dynamic_cast<const CGraphObject*>(object.get()))
      ChangeLook(step, *chart, WithBackground(*chart, {}));
    else if (isFilledCalendar || Kinds(Can::Fill).Has(object->m_objectKind))
      filled.push_back(object);
  }
  filled = WithoutPhotos(std::move(filled));
  const std::vector<CDiagramObject*> changed = step.ModifyAll(filled);
  for (size_t i = 0; i < changed.size(); ++i) {
    changed[i]->m_fillOn = false;
    KeepLettersReadable(*changed[i], *filled[i]);
  }
  step.Commit();
}

void ToggleWindingFill(Page& page) {
  const CDiagramObject* shown = ShownObject(page, HasFillOn);
  if (!shown) return;
  EditSelected(page, HasFillOn,
               [isOn = !shown->m_windingFill](FillStyle& fill) { fill.m_windingFill = isOn; });
}

void ToggleNoOutline(Page& page) {
  const CDiagramObject* shown = ShownObject(page, Can::Outline);
  if (!shown) return;
  EditSelected(page, Can::Outline,
               [isHidden = !shown->m_noOutline](OutlineStyle& outline) { outline.m_noOutline = isHidden; });
}
