#include "document/editing/StyleEditing.h"

#include "document/Selecting.h"
#include "document/editing/CellLooks.h"
#include "document/editing/FillEditing.h"
#include "document/editing/FrameEditing.h"
#include "document/editing/TableCellEditing.h"
#include "objects/calendar/CalendarObject.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/image/ImageObject.h"
#include "objects/table/ReadableLetters.h"
#include "objects/text/Markup.h"
#include "objects/text/TextObject.h"
#include "platform/PathBooleans.h"

namespace {

template <class Value, class Target>
void Take(const std::optional<Value>& value, Target& target) {
  if (value) target = *value;
}

// Most brushes paint in the fill colour. Where that is the line's, too, it stays so.
bool IsPaintedInLineColour(const CDiagramObject& object) {
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  return curve && curve->HasOwnColours() && PaintsInFillColour(curve->m_brushKind) &&
         curve->m_fillColor == curve->m_outlineColor;
}

void ColourLine(CDiagramObject& object, ColorRef color) {
  if (IsPaintedInLineColour(object)) object.m_fillColor = color;
  object.m_outlineColor = color;
}

void TakeStroke(CDiagramObject& object, const StrokeSettings& settings) {
  OutlineStyle& outline = object.Outline();
  outline.m_noOutline = settings.noOutline;
  // A connector is nothing but its line.
  if (settings.noOutline && object.m_objectKind != ObjectKind::Connector) return;
  if (settings.color) ColourLine(object, *settings.color);
  Take(settings.alpha, outline.m_outlineAlpha);
  Take(settings.width, outline.m_outlineWidth);
  Take(settings.dashStyle, outline.m_dashStyle);
  Take(settings.compoundKind, outline.m_compoundKind);
  Take(settings.lineCap, outline.m_lineCap);
  Take(settings.lineJoin, outline.m_lineJoin);
  Take(settings.miterLimit, outline.m_miterLimit);
  Take(settings.strokeExtra, outline.m_strokeExtra);
  if (auto* curve = dynamic_cast<CCurveObject*>(&object)) Take(settings.arrowheads, curve->Arrowheads());
}

bool HasBorder(const CTableObject& table) { return table.Traits().settings & kBorderSetting; }

// Its other lines stay, and a table always has a border.
void TakeBorder(CTableObject& table, const StrokeSettings& settings) {
  if (settings.noOutline) return;
  Take(settings.color, table.m_borderColor);
  if (settings.width) table.m_borderWidth = std::max(static_cast<int>(std::lround(*settings.width)), 1);
}

}  // namespace

// Whatever it was given, no fill would show.
static bool IsOnlyLine(const CDiagramObject& object) {
  constexpr double kNoArea = 0.5;
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  // The area of all facets of a solid would take seconds.
  if (!curve || curve->m_threeDMode != ThreeDMode::None) return object.m_objectKind == ObjectKind::Connector;
  return curve->HasOwnColours() || (!curve->m_closed && PathArea(*curve->OutlinePath()) < kNoArea);
}

// Another colour shows, but through it what showed before.
static std::uint8_t SeenAlpha(std::uint8_t alpha) { return alpha > 0 ? alpha : 255; }

void TakeFillColor(CDiagramObject& object, ColorRef color) {
  // These are nothing but their letters or their line.
  if (object.m_objectKind == ObjectKind::Text || IsOnlyLine(object)) {
    // Edges that a brush gives it in another colour stay.
    if (OwnColours::Of(object) && !IsPaintedInLineColour(object))
      object.m_fillColor = color;
    else
      ColourLine(object, color);
    object.m_outlineAlpha = SeenAlpha(object.m_outlineAlpha);
    // Its words have none of their own any more, but for links, which are blue without one.
    auto* text = dynamic_cast<CTextObject*>(&object);
    if (text && text->m_dropCapLines > 0) text->m_dropCapColor = color;
    if (text && text->m_textMode == TextMode::Html)
      text->m_text = ChangeLooks(text->m_text, 0, text->m_text.size(), [color](MarkupLook& look) {
        look.color = look.link.isEmpty() ? QString() : ToQColor(color, 255).name();
      });
    return;
  }
  ChangeFillColor(object, color);
  const bool isPlain = object.m_fillOn && object.m_fillKind == FillKind::Solid;
  object.m_fillAlpha = isPlain ? SeenAlpha(object.m_fillAlpha) : 255;
  object.m_fillOn = true;
  object.m_fillKind = FillKind::Solid;
}

void ApplyStrokeSettings(Page& page, const StrokeSettings& settings) {
  EditStep step(page);
  for (const ObjectPtr& object : MeantObjects(page, HasLine)) {
    if (const auto* chart = dynamic_cast<const CGraphObject*>(object.get()))
      ChangeLook(
          step, *chart,
          WithBorder(*chart, settings.color, settings.noOutline ? std::optional(0.0f) : settings.width));
    else if (object->m_objectKind == ObjectKind::Table)
      TakeBorder(step.Modify<CTableObject>(object->m_id), settings);
    else
      TakeStroke(step.Modify(object->m_id), settings);
  }
  step.Commit();
}

bool HasLine(const CDiagramObject& object) {
  if (const auto* image = dynamic_cast<const CImageObject*>(&object))
    return image->m_borderStyle != BorderStyle::None;
  if (const auto* table = dynamic_cast<const CTableObject*>(&object)) return HasBorder(*table);
  if (const auto* chart = dynamic_cast<const CGraphObject*>(&object))
    return chart->fillStyle != ChartFillStyle::None;
  return object.m_objectKind != ObjectKind::Text && HasFrame(object);
}

std::optional<OutlineStyle> LineOf(const CDiagramObject& object) {
  if (!HasLine(object)) return {};
  OutlineStyle line = object.Outline();
  if (const auto* table = dynamic_cast<const CTableObject*>(&object)) {
    line.m_outlineWidth = static_cast<float>(table->m_borderWidth);
    line.m_outlineColor = table->m_borderColor;
  }
  if (const auto* chart = dynamic_cast<const CGraphObject*>(&object)) {
    line.m_noOutline = chart->borderWidth == 0;
    line.m_outlineWidth = static_cast<float>(chart->borderWidth);
    line.m_outlineColor = chart->borderColor;
  }
  return line;
}

namespace {

constexpr Kinds kWords = Kinds(ObjectKind::Text) | ObjectKind::TextArt;

// Whoever colours a group means its ground: words on that would vanish in the same colour.
std::vector<ObjectPtr> WithoutWordsOnGround(const std::vector<ObjectPtr>& objects) {
  constexpr Kinds kGrounds =
      Kinds(Can::Reshape) | ObjectKind::Symbol | ObjectKind::Mesh | ObjectKind::Table | ObjectKind::Chart;
  std::vector<ObjectPtr> meant;
  for (const std::vector<ObjectPtr>& members : ByGroups(objects)) {
    std::vector<Rect> grounds;
    for (const ObjectPtr& member : members) {
      const Point middle = member->GetBoundRect().Centre();
      const bool isOnGround =
          kWords.Has(member->m_objectKind) &&
          std::ranges::any_of(grounds, [&](const Rect& ground) { return ground.Contains(middle); });
      if (!isOnGround) meant.push_back(member);
      if (kGrounds.Has(member->m_objectKind)) grounds.push_back(member->GetBoundRect());
    }
  }
  return meant;
}

// An open curve without a fill has no area yet.
bool IsLine(const CDiagramObject& object) {
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  return (curve && !curve->m_closed && !curve->m_fillOn) || IsOnlyLine(object);
}

// Arrows between the boxes of a chart would vanish, too: lines are meant where no area is selected.
std::vector<ObjectPtr> MeantByColour(const std::vector<ObjectPtr>& selected) {
  std::vector<ObjectPtr> meant = WithoutWordsOnGround(WithoutPhotos(selected));
  // A photo shows none: Undo would have nothing to take back.
  std::erase_if(meant, [](const ObjectPtr& object) { return object->m_objectKind == ObjectKind::Image; });
  const auto isLine = [](const ObjectPtr& object) { return IsLine(*object); };
  const auto isArea = [&](const ObjectPtr& object) {
    return !isLine(object) && !kWords.Has(object->m_objectKind);
  };
  if (std::ranges::any_of(meant, isArea)) std::erase_if(meant, isLine);
  return meant;
}

}  // namespace

void ApplyFillColorToSelection(Page& page, ColorRef color) {
  EditStep step(page);
  for (const ObjectPtr& object : MeantByColour(page.SelectedObjects())) {
    if (object->m_objectKind == ObjectKind::Table) {
      auto& table = step.Modify<CTableObject>(object->m_id);
      const CellPick pick = PickedIn(page, table);
      KeepLettersReadable(table, [&] {
        table.Traits().IsDesign() ? FillItems(table, pick, color) : FillTable(table, pick, color);
      });
      continue;
    }
    if (const auto* chart = dynamic_cast<const CGraphObject*>(object.get())) {
      ChangeLook(step, *chart, WithBackground(*chart, color));
      continue;
    }
    CDiagramObject& changed = step.Modify(object->m_id);
    // Calendars without a ground get one, as charts do.
    if (!HasFrame(changed)) static_cast<CCalendarObject&>(changed).frameStyle = CalendarFrameStyle::Rectangle;
    TakeFillColor(changed, color);
    KeepLettersReadable(changed, *object);
  }
  step.Commit();
}

void ApplyColorToTexts(Page& page, ColorRef color) {
  EditStep step(page);
  for (const ObjectPtr& object : WithoutWordsOnGround(page.SelectedObjects()))
    if (object->m_objectKind == ObjectKind::Text) TakeFillColor(step.Modify(object->m_id), color);
  step.Commit();
}
