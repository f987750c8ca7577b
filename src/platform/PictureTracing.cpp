#include "platform/PictureTracing.h"

#include <climits>
#include <potracelib.h>

namespace {

// One bit a pixel, the leftmost in the highest bit of a word.
class Bits {
public:
  explicit Bits(const QImage& picture)
      : m_words((picture.width() + kWordSize - 1) / kWordSize * picture.height()) {
    bitmap = {picture.width(), picture.height(), (picture.width() + kWordSize - 1) / kWordSize,
              m_words.data()};
    for (int y = 0; y < picture.height(); ++y) {
      const auto* line = reinterpret_cast<const QRgb*>(picture.constScanLine(y));
      potrace_word* words = m_words.data() + static_cast<size_t>(y) * bitmap.dy;
      for (int x = 0; x < picture.width(); ++x)
        if (qRed(line[x]) != 255) words[x / kWordSize] |= potrace_word(1) << (kWordSize - 1 - x % kWordSize);
    }
  }

  potrace_bitmap_t bitmap;

private:
  static constexpr int kWordSize = sizeof(potrace_word) * CHAR_BIT;
  std::vector<potrace_word> m_words;
};

PointF ToPoint(const potrace_dpoint_t& point) {
  return {static_cast<float>(point.x), static_cast<float>(point.y)};
}

void AddOutline(VectorPath& path, const potrace_curve_t& curve) {
  if (curve.n == 0) return;
  path.StartFigure();
  PointF last = ToPoint(curve.c[curve.n - 1][2]);
  for (int i = 0; i < curve.n; ++i) {
    const auto& points = curve.c[i];
    const PointF end = ToPoint(points[2]);
    if (curve.tag[i] == POTRACE_CORNER) {
      path.AddLine(last, ToPoint(points[1]));
      path.AddLine(ToPoint(points[1]), end);
    } else {
      path.AddBezier(last, ToPoint(points[0]), ToPoint(points[1]), end);
    }
    last = end;
  }
  path.CloseFigure();
}

// Holes belong to the area around them; what lies in a hole is an area again.
void AddAreas(std::vector<VectorPath>& areas, const potrace_path_t* first) {
  for (const potrace_path_t* area = first; area; area = area->sibling) {
    VectorPath path;
    AddOutline(path, area->curve);
    for (const potrace_path_t* hole = area->childlist; hole; hole = hole->sibling)
      AddOutline(path, hole->curve);
    if (!path.IsEmpty()) areas.push_back(std::move(path));
    for (const potrace_path_t* hole = area->childlist; hole; hole = hole->sibling)
      AddAreas(areas, hole->childlist);
  }
}

}  // namespace

std::vector<VectorPath> TraceBlackAreas(const QImage& picture, int speck) {
  if (picture.isNull()) return {};
  const Bits bits(picture.convertToFormat(QImage::Format_ARGB32));
  const std::unique_ptr<potrace_param_t, decltype(&potrace_param_free)> parameters(potrace_param_default(),
                                                                                   potrace_param_free);
  if (!parameters) return {};
  parameters->turdsize = speck;
  const std::unique_ptr<potrace_state_t, decltype(&potrace_state_free)> traced(
      potrace_trace(parameters.get(), &bits.bitmap), potrace_state_free);
  std::vector<VectorPath> areas;
  if (traced && traced->status == POTRACE_STATUS_OK) AddAreas(areas, traced->plist);
  return areas;
}
