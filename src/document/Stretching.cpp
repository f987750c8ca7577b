#include "document/Stretching.h"

#include "objects/chart/GraphObject.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/FloorPlan.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"

namespace {

// Scales the lengths of an object's look, which are given in an order that stays: a whole one that was scaled
// before goes on from what it was exactly, unless somebody changed it since.
class Scaling {
public:
  Scaling(std::vector<RoundedLength>& known, double ratio) : m_known(known), m_ratio(ratio) {}

  // Of the letters in tables, which have at least 1.
  void WholeLetters(std::initializer_list<float*> sizes) {
    // Rounded down, so that texts fit as before.
    for (float* size : sizes)
      Scale(*size, [](double exact) { return std::max(std::floor(exact + 0.001), 1.0); });
  }
  void Whole(std::initializer_list<int*> lengths) {
    for (int* length : lengths) Scale(*length, [](double exact) { return std::round(exact); });
  }
  // None that shows is gone afterwards.
  void WholeLines(std::initializer_list<int*> widths) {
    for (int* width : widths)
      Scale(*width, [](double exact) { return exact > 0 ? std::max(std::round(exact), 1.0) : 0; });
  }
  void Exact(std::initializer_list<float*> lengths) {
    for (float* length : lengths) *length = static_cast<float>(std::round(*length * m_ratio * 1e4) / 1e4);
  }

private:
  template <class Length>
  void Scale(Length& length, double (*round)(double exact)) {
    const int before = Truncate(length);
    if (m_next == m_known.size()) m_known.push_back({before, static_cast<float>(before)});
    RoundedLength& known = m_known[m_next++];
    const double exact = (known.whole == before ? known.exact : before) * m_ratio;
    known = {Truncate(round(exact)), static_cast<float>(exact)};
    length = static_cast<Length>(known.whole);
  }

  std::vector<RoundedLength>& m_known;
  const double m_ratio;
  size_t m_next = 0;
};

void Scale(CTableObject& table, Scaling& lengths) {
  lengths.Whole({&table.m_titleHeight});
  lengths.WholeLines({&table.m_innerColumnLineWidth, &table.m_innerRowLineWidth});
  const auto scale = [&](auto& cell) {
    lengths.WholeLetters({&cell.fontSize});
    lengths.Whole({&cell.sizeOffset});
  };
  std::ranges::for_each(table.m_mergedCells, scale);
  std::ranges::for_each(table.m_splitCells, scale);
  // Copies of a table share the rows that nobody writes to.
  for (int row = 0; row < table.RowCount(); ++row)
    for (int column = 0; column < table.ColumnCount(); ++column) {
      const int before = std::as_const(table).Cell(row, column).sizeOffset;
      int offset = before;
      lengths.Whole({&offset});
      if (offset != before) table.Cell(row, column).sizeOffset = offset;
    }
}

void Scale(ChartSettings& chart, Scaling& lengths) {
  lengths.WholeLines({&chart.borderWidth, &chart.axisLineWidth, &chart.seriesLineWidth});
  lengths.Whole({&chart.pieThickness, &chart.xLabelOffset});
  lengths.Exact({&chart.plotOffsetX, &chart.plotOffsetY});
}

// All lengths of every kind and effect: a new one needs its place here, or it keeps its size in a group that
// grows.
void Scale(CDiagramObject& object, Scaling& lengths) {
  lengths.Exact({&object.m_growth});
  object.m_growth = std::max(object.m_growth, 0.001f);
  lengths.Exact(
      {&object.m_outlineWidth, &object.m_strokeExtra, &object.m_threeDDepth, &object.m_spiralFactor});
  // Letters have a second line so many times as wide.
  if (object.m_objectKind != ObjectKind::TextArt) lengths.Exact({&object.m_secondPenReduction});
  // Teeth; all other distortions count in shares and degrees.
  if (object.m_distortionKind >= DistortionKind::ZigzagSharp)
    lengths.Exact({&object.m_distortionAmount, &object.m_distortionAmount2});
  // All other contours take shares of the frame.
  if (object.m_objectKind == ObjectKind::Shape && object.m_contourFill != 0)
    lengths.Exact({&object.m_contourStep});
  lengths.WholeLines({&object.m_innerLineWidth, &object.m_patternCellWidth, &object.m_patternCellHeight});
  lengths.Whole({&object.m_effectOffsetX, &object.m_effectOffsetY, &object.m_glossOffset,
                 &object.m_glossHeight, &object.m_patternOffsetAmount, &object.m_patternSkew,
                 &object.m_repeatOffsetX, &object.m_repeatOffsetY, &object.m_repeatSpacing,
                 &object.m_spiralGap, &object.m_distortionOffsetX, &object.m_distortionOffsetY});
  if (auto* table = dynamic_cast<CTableObject*>(&object)) Scale(*table, lengths);
  if (auto* chart = dynamic_cast<CGraphObject*>(&object)) Scale(chart->Settings(), lengths);
  if (auto* curve = dynamic_cast<CCurveObject*>(&object)) {
    lengths.Exact({&curve->m_brushWidth, &curve->m_bristleThickness});
    lengths.Whole({&curve->m_revolveYOffset});
  }
  if (auto* image = dynamic_cast<CImageObject*>(&object)) {
    lengths.Whole({&image->m_imageShadowSize, &image->m_tornEdgeDepth});
    lengths.WholeLines({&image->m_edgeFadeWidth});
  }
  if (auto* text = dynamic_cast<CTextObject*>(&object))
    lengths.Whole({&text->m_paragraphIndent, &text->m_dropCapSizeDelta, &text->m_dropCapOffsetX,
                   &text->m_dropCapOffsetY, &text->m_dropCapGap, &text->m_givenHeight});
  for (const ObjectLetters& letters : object.Letters()) {
    // The records of cells hold no others.
    if (object.m_objectKind == ObjectKind::Table)
      lengths.WholeLetters({&letters.style->m_fontSize});
    else
      lengths.Exact({&letters.style->m_fontSize});
  }
}

// The same pixel stays at the corner of the frame.
void ScaleTexture(CDiagramObject& object, double ratio) {
  if (object.m_textureFile.IsEmpty()) return;
  const RectF box = object.OwnBox();
  const auto scale = [ratio](int& offset, float& size, float corner) {
    if (size <= 0) return;
    const double pixel = corner / size + offset;
    size = static_cast<float>(size * ratio);
    offset = Truncate(std::round(pixel - corner / size));
  };
  scale(object.m_textureOffsetX, object.m_textureScaleX, box.x);
  scale(object.m_textureOffsetY, object.m_textureScaleY, box.y);
}

void ScaleLengths(CDiagramObject& object, double ratio) {
  Scaling scaling(object.m_roundedLengths, ratio);
  Scale(object, scaling);
  ScaleTexture(object, ratio);
}

}  // namespace

void ScaleLook(CDiagramObject& object, double ratio) {
  object.ChangeLetters([&] { ScaleLengths(object, ratio); });
}

namespace {

// How much larger the look becomes: with the direction that was stretched least, counted from the frame that
// somebody gave. So a corner that is pulled there and back leaves the look as it was.
double GrowthOf(CDiagramObject& object, double across, double down) {
  StretchedFrame& frame = object.m_stretched;
  if (const Point size = SizeOf(object.m_rect); frame.size != size) frame = {size, size};
  const double before = std::min(frame.across, frame.down);
  frame.across *= across;
  frame.down *= down;
  return std::min(frame.across, frame.down) / before;
}

// Of something that lies in that direction, which may be askew to those in which a group is stretched. Then
// it takes a part of both, so that what is stretched there and back is as before.
double GrowthAlong(const QTransform& stretch, double x, double y) {
  const double middle = (stretch.m11() + stretch.m22()) / 2,
               apart = std::hypot((stretch.m11() - stretch.m22()) / 2, stretch.m12());
  const double most = middle + apart, least = std::max(middle - apart, 1e-6);
  const double along = x * x * stretch.m11() + 2 * x * y * stretch.m12() + y * y * stretch.m22();
  const double share = most > least ? std::clamp((along - least) / (most - least), 0.0, 1.0) : 1;
  return std::pow(most, share) * std::pow(least, 1 - share);
}

// A frame in whole units is rounded once, however often its group was resized.
Growth GrowthOfWhole(const CDiagramObject& object) {
  const auto& [given, size, across, down] = object.m_stretched;
  const auto growth = [](double to, int from) { return from > 0 ? std::max(std::round(to), 1.0) / from : 1; };
  return {growth(given.x * across, size.x), growth(given.y * down, size.y)};
}

// Its size is rounded once, too: else lines would lose their last words.
void StretchText(CTextObject& text, PointF middle, double ratio) {
  const TextMeasure lines = text.GivenMeasure();
  const bool isGrown = text.m_rect.Height() == text.m_grownHeight;
  const StretchedFrame& frame = text.m_stretched;
  ScaleLengths(text, ratio);
  text.ScaleFrame(ToFloat(text.m_rect), RectF{middle.x, middle.y, 0, 0}.Inflated(
                                            static_cast<float>(frame.given.x * frame.across / 2),
                                            static_cast<float>(frame.given.y * frame.down / 2)));
  if (isGrown) text.m_grownHeight = text.m_rect.Height();
  text.KeepLinesOf(lines);
}

// The frame follows from the letters, which keep their form.
void StretchTextArt(CTextArtObject& art, double ratio) {
  const float size = art.m_fontSize;
  ScaleLook(art, ratio);
  art.ResizeLetters(std::exchange(art.m_fontSize, size));
}

}  // namespace

bool GrowsEvenly(const CDiagramObject& object) {
  const auto* text = dynamic_cast<const CTextObject*>(&object);
  const bool keepsForm =
      object.m_objectKind == ObjectKind::TextArt || object.m_objectKind == ObjectKind::Table ||
      object.m_objectKind == ObjectKind::Connector || (text && text->m_textMode == TextMode::ArcText);
  return !keepsForm && object.m_distortionKind == DistortionKind::None &&
         object.m_repeatKind == RepeatKind::None && object.m_threeDMode == ThreeDMode::None;
}

QTransform Stretch(const Rect& from, const Rect& to) {
  const auto ratio = [](int length, int before) { return before > 0 ? double(length) / before : 1; };
  return QTransform::fromTranslate(-from.left, -from.top) *
         QTransform::fromScale(ratio(to.Width(), from.Width()), ratio(to.Height(), from.Height())) *
         QTransform::fromTranslate(to.left, to.top);
}

namespace {

// Rings of copies reach beyond their frame, and round shapes don't fill one that is no square.
bool LiesBesideFrame(const CDiagramObject& object, double across, double down) {
  constexpr double kEven = 1e-3;
  const auto* shape = dynamic_cast<const CDrawObject*>(&object);
  return object.m_repeatKind != RepeatKind::None ||
         (shape && std::abs(across - down) > kEven * down && shape->KeepsForm());
}

}  // namespace

void StretchObject(CDiagramObject& object, const QTransform& stretch) {
  const QTransform toPage = object.ToPage();
  const double across = GrowthAlong(stretch, toPage.m11(), toPage.m12()),
               down = GrowthAlong(stretch, toPage.m21(), toPage.m22());
  const PointF before = object.Middle(), middle = Mapped(stretch, before);
  const bool liesBeside = LiesBesideFrame(object, across, down);
  const PointF seen = liesBeside ? object.SeenMiddle() : before;
  if (stretch.type() <= QTransform::TxTranslate) return object.MoveMiddleTo(middle);
  const double ratio = GrowthOf(object, across, down);
  if (auto* connector = dynamic_cast<CConnector*>(&object)) {
    ScaleLook(object, ratio);
    connector->MapLine(stretch);
    object.m_stretched.size = SizeOf(object.m_rect);
    return;
  }
  object.ChangeFrame([&] {
    const PointF centre = toPage.isIdentity() ? middle : ToFloat(object.m_rect).Centre();
    if (auto* art = dynamic_cast<CTextArtObject*>(&object)) return StretchTextArt(*art, ratio);
    if (auto* text = dynamic_cast<CTextObject*>(&object)) return StretchText(*text, centre, ratio);
    const RectF frame = ToFloat(object.m_rect);
    const PointF stretched{static_cast<float>(frame.width * across), static_cast<float>(frame.height * down)};
    if (const PointF size = SizeInGroup(object, stretched); !(size == stretched)) {
      ScaleLook(object, ratio);
      return object.ScaleFrame(frame, RectF{centre.x, centre.y, 0, 0}.Inflated(size.x / 2, size.y / 2));
    }
    // Edges of upright frames that meet still do so afterwards.
    const bool isExact = object.KeepsPoints() || toPage.isIdentity();
    const Growth whole = GrowthOfWhole(object);
    ScaleLook(object, ratio);
    if (isExact) return object.ScaleFrame({across, down}, centre);
    object.GrowFrame(whole);
  });
  // What stands upright has whole edges already. The frame round points may have another middle than they
  // had.
  if (!toPage.isIdentity() || object.m_objectKind == ObjectKind::TextArt)
    object.MoveMiddleTo(object.KeepsPoints() ? object.Middle() + (middle - before) : middle);
  // A ring stays round its seal, wherever their frames come to.
  if (liesBeside) {
    const PointF way = Mapped(stretch, seen) - object.SeenMiddle();
    if (toPage.isIdentity())
      object.MoveBy(qRound(way.x), qRound(way.y));
    else
      object.MoveMiddleTo(object.Middle() + way);
  }
  object.m_stretched.size = SizeOf(object.m_rect);
}
