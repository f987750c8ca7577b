#include "platform/DenseArea.h"

#include <cmath>
#include <utility>

namespace {

// Adds up, pixel by pixel, how much more the lines to the left cover than the pixel before it.
class CoverageSum {
public:
  explicit CoverageSum(QSize size)
      : m_width(size.width()),
        m_height(size.height()),
        m_rises(static_cast<size_t>(m_width + 2) * static_cast<size_t>(m_height)) {}

  // What lies to the left of the picture counts as if it ran along its edge, what lies to the right doesn't.
  void AddLine(QPointF from, QPointF to) {
    if (from.y() == to.y()) return;
    const double sign = from.y() < to.y() ? 1 : -1;
    if (sign < 0) std::swap(from, to);
    const double slope = (to.x() - from.x()) / (to.y() - from.y());
    const double top = std::max(from.y(), 0.0), bottom = std::min(to.y(), double(m_height));
    if (top >= bottom) return;
    const auto at = [&](double y) { return from.x() + slope * (y - from.y()); };
    // Where the line passes the edges.
    double stops[4] = {top, top, top, bottom};
    if (slope != 0) {
      stops[1] = std::clamp(from.y() - from.x() / slope, top, bottom);
      stops[2] = std::clamp(from.y() + (m_width - from.x()) / slope, top, bottom);
      if (stops[1] > stops[2]) std::swap(stops[1], stops[2]);
    }
    for (int i = 0; i < 3; ++i)
      if (stops[i] < stops[i + 1]) AddPart(stops[i], at(stops[i]), stops[i + 1], at(stops[i + 1]), sign);
  }

  // From 0 to 255.
  template <class Use>
  void ForEachPixel(bool isWinding, const Use& use) const {
    for (int y = 0; y < m_height; ++y) {
      const double* rises = Row(y);
      double sum = 0;
      for (int x = 0; x < m_width; ++x) {
        sum += rises[x];
        double covered = std::abs(sum);
        if (!isWinding) covered = std::abs(covered - 2 * std::round(covered / 2));
        use(x, y, static_cast<int>(std::lround(std::min(covered, 1.0) * 255)));
      }
    }
  }

private:
  double* Row(int y) { return m_rises.data() + static_cast<size_t>(y) * static_cast<size_t>(m_width + 2); }
  const double* Row(int y) const { return const_cast<CoverageSum*>(this)->Row(y); }

  // A part that lies on one side of each edge.
  void AddPart(double top, double x, double bottom, double end, double sign) {
    const double middle = (x + end) / 2;
    if (middle >= m_width) return;
    if (middle <= 0) x = end = 0;
    const double slope = (end - x) / (bottom - top);
    for (int y = static_cast<int>(top); y < m_height && y < bottom; ++y) {
      const double height = std::min(bottom, y + 1.0) - std::max(top, double(y));
      const double next = x + slope * height;
      AddToRow(Row(y), std::clamp(std::min(x, next), 0.0, double(m_width)),
               std::clamp(std::max(x, next), 0.0, double(m_width)), height * sign);
      x = next;
    }
  }

  static void AddToRow(double* rises, double left, double right, double height) {
    const int first = static_cast<int>(left), last = static_cast<int>(right);
    if (first == last) {
      // What is right of the line is covered, in this pixel a part of it.
      const double rest = height * ((left + right) / 2 - first);
      rises[first] += height - rest;
      rises[first + 1] += rest;
      return;
    }
    // The area left of the line up to the end of each pixel.
    const double share = height / (right - left);
    double before = 0, sum = 0;
    for (int x = first; x <= last; ++x) {
      const double end = std::min(x + 1.0, right), start = std::max(double(x), left);
      const double crossed = share * (end - start);
      const double covered = before + crossed * (x + 1 - (start + end) / 2);
      rises[x] += covered - sum;
      sum = covered;
      before += crossed;
    }
    rises[last + 1] += height - sum;
  }

  const int m_width;
  const int m_height;
  std::vector<double> m_rises;
};

// Each figure's way round, as lines: use(from, to). Only every so many-th point counts.
template <class Use>
void ForEachLine(const VectorPath& path, const QTransform& toPicture, int step, const Use& use) {
  constexpr double kFlatness = 0.1;
  const auto map = [&](PointF point) { return toPicture.map(QPointF(point.x, point.y)); };
  for (const PathFigure& figure : path.Figures()) {
    const QPointF start = map(figure.points.front());
    QPointF last = start;
    int passed = 0;
    const auto pass = [&](QPointF to) {
      if (++passed % step == 0) use(std::exchange(last, to), to);
    };
    for (const Segment& segment : figure.Segments()) {
      if (segment.isCurve) {
        const auto vector = [&](PointF point) { return Vector(map(point).x(), map(point).y()); };
        const Bezier curve{vector(segment.from), vector(segment.control1), vector(segment.control2),
                           vector(segment.to)};
        const int pieces = curve.PieceCount(kFlatness);
        for (int i = 1; i < pieces; ++i) {
          const Vector at = curve.At(static_cast<double>(i) / pieces);
          pass({at.x, at.y});
        }
      }
      pass(map(segment.to));
    }
    use(last, start);
  }
}

// As the toolkit goes through it, in steps of a pixel. `lines` counts the times that each line of the path is
// there: an outline has one on either side of its line.
bool TakesLong(const VectorPath& path, const RectF& seen, float scale, int lines) {
  // What lies a little out of sight is walked along, too.
  constexpr float kAround = 1000;
  const RectF near = seen.Inflated(kAround / scale, kAround / scale);
  const auto inSight = [&](PointF point) {
    return PointF{std::clamp(point.x, near.x, near.Right()), std::clamp(point.y, near.y, near.Bottom())};
  };
  double length = 0, rowsWalked = 0;
  for (const PathFigure& figure : path.Figures()) {
    PointF last = inSight(figure.points.back());
    for (const PointF& point : figure.points) {
      const PointF next = inSight(point), way = (next - last) * scale;
      const double pixels = std::abs(way.x) + std::abs(way.y);
      length += lines * pixels;
      rowsWalked += lines * pixels * std::abs(way.y);
      last = next;
    }
  }
  const RectF bounds = path.Bounds();
  const auto shown = [scale](float from, float to, float seenFrom, float seenTo) {
    return std::max<double>((std::min(to, seenTo) - std::max(from, seenFrom)) * scale, 1);
  };
  const double width = shown(bounds.x, bounds.Right(), seen.x, seen.Right());
  const double height = shown(bounds.y, bounds.Bottom(), seen.y, seen.Bottom());
  // The toolkit has room for the pixels of so many edges at once. It takes as many rows as that allows, and
  // for them walks along every line that reaches into them, from its start to its end.
  constexpr double kPixelsAtOnce = 65, kStepsToSkip = 0.3;
  const double walks = std::min(height, length / kPixelsAtOnce);
  const double steps = length + rowsWalked * walks / height +
                       kStepsToSkip * walks * lines * static_cast<double>(path.PointCount());
  // Here all pixels are gone through.
  constexpr double kManySteps = 5e5, kStepsPerPixel = 6;
  return steps > kManySteps + kStepsPerPixel * width * height;
}

}  // namespace

bool IsDense(const VectorPath& path, const RectF& seen, float scale) {
  constexpr int kFew = 100;
  return path.PointCount() >= kFew && !seen.IsEmpty() && TakesLong(path, seen, scale, 1);
}

bool IsDenseStroke(const VectorPath& path, float width, const RectF& seen, float scale) {
  // Lines of a pixel are no areas to the toolkit.
  constexpr int kFew = 50;
  return width * scale > 1 && path.PointCount() >= kFew && !seen.IsEmpty() && TakesLong(path, seen, scale, 2);
}

void KeepCovered(QImage& picture, const VectorPath& path, const QTransform& toPicture) {
  const double height = picture.height();
  double rows = 0;
  ForEachLine(path, toPicture, 1, [&](QPointF from, QPointF to) {
    rows += 1 + std::abs(std::clamp(to.y(), 0.0, height) - std::clamp(from.y(), 0.0, height));
  });
  constexpr double kMostRows = 5e7;
  const int step = std::max(static_cast<int>(std::ceil(rows / kMostRows)), 1);

  constexpr int kPixelsAtOnce = 2'000'000;
  const int band = std::clamp(kPixelsAtOnce / std::max(picture.width(), 1), 1, std::max(picture.height(), 1));
  for (int top = 0; top < picture.height(); top += band) {
    CoverageSum sum({picture.width(), std::min(band, picture.height() - top)});
    ForEachLine(path, toPicture * QTransform::fromTranslate(0, -top), step,
                [&](QPointF from, QPointF to) { sum.AddLine(from, to); });
    sum.ForEachPixel(path.Rule() == FillRule::Winding, [&](int x, int y, int covered) {
      QRgb& pixel = reinterpret_cast<QRgb*>(picture.scanLine(top + y))[x];
      const auto part = [&](int value) { return (value * covered + 127) / 255; };
      pixel = qRgba(part(qRed(pixel)), part(qGreen(pixel)), part(qBlue(pixel)), part(qAlpha(pixel)));
    });
  }
}
