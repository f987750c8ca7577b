#include "document/Stretching.h"

#include "objects/chart/GraphObject.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "objects/image/ImageObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"

namespace {

// Scales the lengths of an object's look, which are given in an order that stays: a whole one that was scaled
// before goes on from what it was exactly, unless somebody changed it since.
class Scaling {
public:
  Scaling(std::vector<RoundedLength>& known, double ratio) : m_known(known), m_ratio(ratio) {}

  // Of letters, which have at least 1.
  void Letters(std::initializer_list<int*> sizes) {
    // Rounded down, so that texts fit as before.
    for (int* size : sizes)
      Scale(*size, [](double exact) { return std::max(std::floor(exact + 0.001), 1.0); });
  }
  void Whole(std::initializer_list<int*> lengths) {
    for (int* length : lengths) Scale(*length, [](double exact) { return std::round(exact); });
  }
  void Exact(std::initializer_list<float*> lengths) {
    for (float* length : lengths) *length = static_cast<float>(std::round(*length * m_ratio * 1e4) / 1e4);
  }

private:
  void Scale(int& length, double (*round)(double exact)) {
    if (m_next == m_known.size()) m_known.push_back({length, static_cast<float>(length)});
    RoundedLength& known = m_known[m_next++];
    const double exact = (known.whole == length ? known.exact : length) * m_ratio;
    length = Truncate(round(exact));
    known = {length, static_cast<float>(exact)};
  }

  std::vector<RoundedLength>& m_known;
  const double m_ratio;
  size_t m_next = 0;
};

void Scale(CTableObject& table, Scaling& lengths) {
  lengths.Letters({&table.m_titleHeight});
  for (MergedCell& cell : table.m_mergedCells) lengths.Letters({&cell.fontSize});
  for (SplitCell& cell : table.m_splitCells) lengths.Letters({&cell.fontSize});
  // Copies of a table share the rows that nobody writes to.
  for (int row = 0; row < table.RowCount(); ++row)
    for (int column = 0; column < table.ColumnCount(); ++column)
      if (std::as_const(table).Cell(row, column).sizeOffset != 0)
        lengths.Whole({&table.Cell(row, column).sizeOffset});
}

void Scale(ChartSettings& chart, Scaling& lengths) {
  lengths.Whole({&chart.borderWidth, &chart.axisLineWidth, &chart.seriesLineWidth, &chart.pieThickness,
                 &chart.xLabelOffset});
  lengths.Exact({&chart.plotOffsetX, &chart.plotOffsetY});
}

void Scale(CDiagramObject& object, Scaling& lengths) {
  lengths.Exact(
      {&object.m_outlineWidth, &object.m_secondPenReduction, &object.m_threeDDepth, &object.m_spiralFactor});
  // All other contours take shares of the frame.
  if (object.m_objectKind == ObjectKind::Shape && object.m_contourFill != 0)
    lengths.Exact({&object.m_contourStep});
  lengths.Whole({&object.m_innerLineWidth, &object.m_effectOffsetX, &object.m_effectOffsetY,
                 &object.m_glossOffset, &object.m_glossHeight, &object.m_patternCellWidth,
                 &object.m_patternCellHeight, &object.m_patternOffsetAmount, &object.m_patternSkew,
                 &object.m_repeatOffsetX, &object.m_repeatOffsetY, &object.m_repeatSpacing,
                 &object.m_spiralGap, &object.m_distortionOffsetX, &object.m_distortionOffsetY});
  if (auto* table = dynamic_cast<CTableObject*>(&object)) Scale(*table, lengths);
  if (auto* chart = dynamic_cast<CGraphObject*>(&object)) Scale(chart->Settings(), lengths);
  if (auto* curve = dynamic_cast<CCurveObject*>(&object))
    lengths.Exact({&curve->m_brushWidth, &curve->m_bristleThickness});
  if (auto* image = dynamic_cast<CImageObject*>(&object))
    lengths.Whole({&image->m_imageShadowSize, &image->m_tornEdgeDepth, &image->m_edgeFadeWidth});
  if (auto* text = dynamic_cast<CTextObject*>(&object))
    lengths.Whole({&text->m_paragraphIndent, &text->m_dropCapSizeDelta, &text->m_dropCapOffsetX,
                   &text->m_dropCapOffsetY, &text->m_dropCapGap});
  for (const ObjectLetters& letters : object.Letters()) lengths.Letters({&letters.style->m_fontSize});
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

}  // namespace

void ScaleLook(CDiagramObject& object, double ratio) {
  object.ChangeLetters([&] {
    Scaling scaling(object.m_roundedLengths, ratio);
    Scale(object, scaling);
  });
  ScaleTexture(object, ratio);
}

namespace {

// Which letters its lines begin with.
std::vector<qsizetype> LinesOf(const CTextObject& text) {
  std::vector<qsizetype> starts;
  int line = -1;
  for (const TextPiece& piece : text.PlaceText({}).text.pieces)
    if (std::exchange(line, piece.line) != piece.line) starts.push_back(piece.start);
  return starts;
}

void StretchText(CTextObject& text, const RectF& frame, double ratio) {
  const std::vector<qsizetype> lines = LinesOf(text);
  ScaleLook(text, ratio);
  text.ScaleFrame(ToFloat(text.m_rect), frame);
  text.m_rect.right =
      std::max(text.m_rect.right, text.m_rect.left + Truncate(std::ceil(frame.width - 0.01f)));
  // Lines break where they did. Their last words may use up some units of their margin, however large they
  // are: where that is too little for them now, the frame gives the rest.
  constexpr int kUnits = 4;
  const Rect given = text.m_rect;
  const int most = Truncate(std::ceil((kUnits + 1) * ratio)) - kUnits;
  bool isAlike = LinesOf(text) == lines;
  for (int more = 1; more <= most && !isAlike; ++more) {
    const int left = text.m_alignment == ParagraphAlign::Right    ? more
                     : text.m_alignment == ParagraphAlign::Centre ? more / 2
                                                                  : 0;
    text.m_rect.left = given.left - left;
    text.m_rect.right = given.right + more - left;
    isAlike = LinesOf(text) == lines;
  }
  if (!isAlike) text.m_rect = given;
  // Large letters may be a little wider than that many small ones; their size is the last of the lengths.
  constexpr int kTries = 3;
  for (int i = 0; i < kTries && text.m_fontSize > 1 && !isAlike; ++i) {
    --text.m_fontSize;
    isAlike = LinesOf(text) == lines;
  }
  text.m_roundedLengths.back().whole = text.m_fontSize;
}

// The frame follows from the letters, which keep their form.
void StretchTextArt(CTextArtObject& art, double ratio) {
  const int size = art.m_fontSize;
  ScaleLook(art, ratio);
  art.ResizeLetters(std::exchange(art.m_fontSize, size));
}

}  // namespace

QTransform Stretch(const Rect& from, const Rect& to) {
  const auto ratio = [](int length, int before) { return before > 0 ? double(length) / before : 1; };
  return QTransform::fromTranslate(-from.left, -from.top) *
         QTransform::fromScale(ratio(to.Width(), from.Width()), ratio(to.Height(), from.Height())) *
         QTransform::fromTranslate(to.left, to.top);
}

void StretchObject(CDiagramObject& object, const QTransform& stretch) {
  const QTransform toPage = object.ToPage(), whole = toPage * stretch;
  const double across = std::hypot(whole.m11(), whole.m12()), down = std::hypot(whole.m21(), whole.m22());
  const double ratio = std::min(across, down);
  const PointF middle = Mapped(stretch, object.Middle());
  if (stretch.type() <= QTransform::TxTranslate) return object.MoveMiddleTo(middle);
  if (auto* connector = dynamic_cast<CConnector*>(&object)) {
    ScaleLook(object, ratio);
    return connector->MapLine(stretch);
  }
  object.ChangeFrame([&] {
    const RectF before = ToFloat(object.m_rect);
    const PointF centre = toPage.isIdentity() ? middle : before.Centre();
    const RectF frame = RectF{centre.x, centre.y, 0, 0}.Inflated(
        static_cast<float>(before.width * across / 2), static_cast<float>(before.height * down / 2));
    if (auto* art = dynamic_cast<CTextArtObject*>(&object)) return StretchTextArt(*art, ratio);
    if (auto* text = dynamic_cast<CTextObject*>(&object)) return StretchText(*text, frame, ratio);
    ScaleLook(object, ratio);
    object.ScaleFrame(before, frame);
  });
  // What stands upright has whole edges already.
  if (!toPage.isIdentity() || object.m_objectKind == ObjectKind::TextArt) object.MoveMiddleTo(middle);
}
