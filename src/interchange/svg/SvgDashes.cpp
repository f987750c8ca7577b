#include "interchange/svg/SvgDashes.h"

#include "objects/base/DashStyles.h"

namespace {

// Dashes and gaps in turn. Empty for a solid line.
std::vector<double> LengthsIn(const QString& text, const SvgLook& look) {
  constexpr size_t kMost = 24;
  std::vector<double> lengths;
  double sum = 0;
  const QString words = QString(text).replace(u',', u' ');
  for (const QStringView word : words.tokenize(u' ', Qt::SkipEmptyParts)) {
    const std::optional<double> length = look.Length(word.toString(), look.Diagonal());
    if (!length || *length < 0) return {};
    lengths.push_back(*length);
    sum += *length;
    if (lengths.size() == kMost) break;
  }
  if (!(sum > 0)) return {};
  // Of an odd number each is a dash and a gap in turn.
  if (lengths.size() % 2 != 0) lengths.insert(lengths.end(), lengths.begin(), lengths.end());
  return lengths;
}

struct Fit {
  double difference = std::numeric_limits<double>::max();
  float widerGaps = 0;
};

// The style with gaps so wide that as many dashes come on the line. The difference is that of the worst dash.
Fit FitTo(const std::vector<double>& lengths, const std::vector<float>& style, double width) {
  const size_t count = std::max(lengths.size(), style.size());
  if (style.empty() || count % lengths.size() != 0 || count % style.size() != 0) return {};
  double missing = 0;
  for (size_t i = 0; i < count; ++i) missing += lengths[i % lengths.size()] - style[i % style.size()] * width;
  const double wider = std::max(0.0, missing / (static_cast<double>(count) / 2));
  double worst = 0;
  for (size_t i = 0; i < count; ++i) {
    const double shown = style[i % style.size()] * width + (i % 2 == 0 ? 0 : wider);
    worst = std::max(worst, std::abs(lengths[i % lengths.size()] - shown));
  }
  return {worst, static_cast<float>(wider)};
}

// Of which a curve's length is reckoned.
constexpr int kSteps = 32;

double LengthOf(const Bezier& curve) {
  double length = 0;
  for (int i = 0; i < kSteps; ++i)
    length += Length(curve.At(double(i + 1) / kSteps) - curve.At(double(i) / kSteps));
  return length;
}

double PlaceAt(const Bezier& curve, double distance) {
  for (int i = 0; i < kSteps; ++i) {
    const double step = Length(curve.At(double(i + 1) / kSteps) - curve.At(double(i) / kSteps));
    if (distance < step) return (i + std::max(distance, 0.0) / step) / kSteps;
    distance -= step;
  }
  return 1;
}

// Adds what lies between two distances along the figure.
void AddPart(VectorPath& path, const PathFigure& figure, double from, double to) {
  for (const Segment& segment : figure.Segments()) {
    const Bezier curve = segment.Curve();
    const double length = LengthOf(curve);
    if (from < length && to > 0) {
      const Bezier part = curve.Part(PlaceAt(curve, from), PlaceAt(curve, to));
      if (segment.isCurve)
        path.AddBezier(ToPoint(part.from), ToPoint(part.control1), ToPoint(part.control2), ToPoint(part.to));
      else
        path.AddLine(ToPoint(part.from), ToPoint(part.to));
    }
    from -= length;
    to -= length;
  }
}

}  // namespace

SvgDashes SvgDashesOf(const SvgLook& look) {
  using enum SvgProperty;
  const QString& text = look.properties[StrokeDashes];
  if (text.isEmpty()) return {};
  std::vector<double> lengths = LengthsIn(text, look);
  const double scale = look.LineScale(), width = look.LineWidth();
  if (lengths.empty() || !(scale > 0 && width > 0)) return {};
  // Here round and square ends lie within the dashes.
  const bool hasEnds =
      look.properties.Is(StrokeLineCap, "round") || look.properties.Is(StrokeLineCap, "square");
  const double end = hasEnds ? width : 0;
  double period = 0;
  for (size_t i = 0; i < lengths.size(); ++i) {
    period += lengths[i];
    lengths[i] = std::max(lengths[i] + (i % 2 == 0 ? end : -end), 0.0);
  }
  SvgDashes dashes;
  const double offset = look.Length(look.properties[StrokeDashOffset], look.Diagonal()).value_or(0) + end / 2;
  const double start = std::ceil(offset / period) * period - offset;
  constexpr double kNear = 1;
  if (std::min(start, period - start) * scale > kNear) {
    dashes.start = start;
    dashes.rest = std::max(0.0, start - period + lengths[0]);
  }

  // Hairlines are seen as wide as a unit.
  const double seenWidth = std::max(width * scale, 1.0);
  for (double& length : lengths) length *= scale;
  Fit best;
  for (size_t style = 1; style < DashStyles().size(); ++style) {
    const Fit fit = FitTo(lengths, DashStyles()[style], seenWidth);
    constexpr double kSame = 0.01;
    const bool isBetter = fit.difference < best.difference - kSame ||
                          (fit.difference < best.difference + kSame && fit.widerGaps < best.widerGaps);
    if (!isBetter) continue;
    best = fit;
    dashes.style = static_cast<int>(style);
  }
  constexpr double kVisible = 0.5;
  dashes.widerGaps = static_cast<float>(best.widerGaps * width * scale / seenWidth);
  dashes.isExact = best.difference <= kVisible;
  return dashes;
}

bool BeginWithDash(SvgFigure& figure, const SvgLook& look) {
  using enum SvgProperty;
  const SvgProperties& properties = look.properties;
  if (properties[StrokeDashes].isEmpty() || properties.Or(Stroke, "none") == QLatin1String("none"))
    return true;
  const SvgDashes dashes = SvgDashesOf(look);
  if (dashes.start == 0) return true;
  const bool isClosed = std::ranges::all_of(figure.path.Figures(), &PathFigure::isClosed);
  const bool isPlain =
      properties.Is(Fill, "none") && properties.Or(StrokeLineCap, "butt") == QLatin1String("butt");
  if (!isClosed && !isPlain) return false;
  constexpr double kEnd = std::numeric_limits<float>::max();
  VectorPath path;
  for (const PathFigure& part : figure.path.Figures()) {
    path.StartFigure();
    if (!part.isClosed) AddPart(path, part, 0, dashes.rest);
    if (!part.isClosed) path.StartFigure();
    AddPart(path, part, dashes.start, kEnd);
    if (!part.isClosed) continue;
    AddPart(path, part, 0, dashes.start);
    path.CloseFigure();
  }
  figure.path = std::move(path);
  figure.shape = {};
  return true;
}
