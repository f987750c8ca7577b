#include "platform/PatchCreases.h"

namespace {

constexpr double kStep = 1e-3;

struct Range {
  Shade least, most;

  void Add(const Shade& shade) {
    for (int i = 0; i < 4; ++i) {
      least.part[i] = std::min(least.part[i], shade.part[i]);
      most.part[i] = std::max(most.part[i], shade.part[i]);
    }
  }
  float Width() const {
    float width = 0;
    for (int i = 0; i < 4; ++i) width = std::max(width, most.part[i] - least.part[i]);
    return width;
  }
  void Bring(Shade& shade) const {
    for (int i = 0; i < 4; ++i) shade.part[i] = std::clamp(shade.part[i], least.part[i], most.part[i]);
  }
};

float Steepest(const Shade& slope) {
  float steepest = 0;
  for (const float part : slope.part) steepest = std::max(steepest, std::abs(part));
  return steepest;
}

// Gentle at both ends.
double Eased(double share) { return share * share * (3 - 2 * share); }

}  // namespace

Vector PatchCreases::Border::PlaceAt(double along, double inside) const {
  if (isFar) inside = 1 - inside;
  return isUpright ? Vector(inside, along) : Vector(along, inside);
}

PatchCreases::Border PatchCreases::Border::FromBeyond() const {
  const int step = isFar ? 1 : -1;
  return {isUpright ? row : row + step, isUpright ? column + step : column, isUpright, !isFar};
}

bool PatchCreases::HasBorder(const Border& border) const {
  const Border beyond = border.FromBeyond();
  return beyond.row >= 0 && beyond.column >= 0 && beyond.row < m_mesh.rows && beyond.column < m_mesh.columns;
}

double PatchCreases::Weight(const Border& border, double along) const {
  const int place = border.isUpright ? border.row : border.column,
            count = border.isUpright ? m_mesh.rows : m_mesh.columns;
  return (place > 0 ? Eased(along) : 1) * (place + 1 < count ? Eased(1 - along) : 1);
}

Vector PatchCreases::PointAt(const Border& border, double along, double inside) const {
  const Vector place = border.PlaceAt(along, inside);
  return m_mesh.Patch(border.row, border.column).At(place.x, place.y);
}

Shade PatchCreases::ShadeAt(const Border& border, double along, double inside) const {
  const Vector place = border.PlaceAt(along, inside);
  return m_colours.At(border.row, border.column, place.x, place.y);
}

// The colours on the line and on both sides of it give one slope that fits all three best.
Shade PatchCreases::MissingSlope(const Border& border, double along) const {
  constexpr double kStraight = 0.02;
  const Border beyond = border.FromBeyond();
  const Vector here = PointAt(border, along, 0);
  const Vector in = PointAt(border, along, kStep) - here, out = PointAt(beyond, along, kStep) - here;
  if (std::abs(Cross(in, out)) <= kStraight * Length(in) * Length(out) && Dot(in, out) < 0) return {};
  const double start = std::min(along, 1 - kStep);
  const Vector way = PointAt(border, start + kStep, 0) - PointAt(border, start, 0);
  const double length = Length(way);
  if (length < 1e-9) return {};
  const Vector ahead = way * (1 / length), aside(-ahead.y, ahead.x);
  const double inAside = Dot(in, aside), outAside = Dot(out, aside),
               weight = inAside * inAside + outAside * outAside;
  if (weight < 1e-12) return {};

  const Shade first = ShadeAt(border, start, 0), last = ShadeAt(border, start + kStep, 0),
              middle = ShadeAt(border, along, 0), inner = ShadeAt(border, along, kStep),
              outer = ShadeAt(beyond, along, kStep);
  Shade missing;
  for (int i = 0; i < 4; ++i) {
    const double slopeAhead = (last.part[i] - first.part[i]) / length;
    const double rise = inner.part[i] - middle.part[i] - slopeAhead * Dot(in, ahead),
                 riseBeyond = outer.part[i] - middle.part[i] - slopeAhead * Dot(out, ahead);
    const double slopeAside = (inAside * rise + outAside * riseBeyond) / weight;
    missing.part[i] = static_cast<float>((slopeAside * inAside - rise) / kStep);
  }
  return missing;
}

void PatchCreases::Smooth(int row, int column, const std::vector<double>& across,
                          const std::vector<double>& down, std::vector<ShadedPoint>& points) const {
  const size_t stride = across.size();
  const Shade corner = points.front().shade;
  Range range{corner, corner};
  for (const size_t each : {stride - 1, points.size() - stride, points.size() - 1})
    range.Add(points[each].shade);
  const float width = range.Width();
  if (width < 1) return;
  for (const auto& [isUpright, isFar] :
       {std::pair(true, false), {true, true}, {false, false}, {false, true}}) {
    const Border border{row, column, isUpright, isFar};
    if (!HasBorder(border)) continue;
    const std::vector<double>&along = isUpright ? down : across, &inside = isUpright ? across : down;
    for (size_t i = 0; i < along.size(); ++i) {
      const double weight = Weight(border, along[i]);
      if (weight <= 0) continue;
      const Shade missing = MissingSlope(border, along[i]);
      const float steepest = Steepest(missing);
      if (steepest <= 0) continue;
      // What is steep reaches less far, so that it stays among the patch's colours.
      const double reach = width / std::max(width, steepest);
      for (size_t k = 0; k < inside.size(); ++k) {
        const double away = (isFar ? 1 - inside[k] : inside[k]) / reach;
        if (away >= 1) continue;
        const double rest = 1 - away;
        const auto share = static_cast<float>(weight * reach * away * rest * rest * rest);
        Shade& shade = points[isUpright ? i * stride + k : k * stride + i].shade;
        for (int part = 0; part < 4; ++part) shade.part[part] += share * missing.part[part];
      }
    }
  }
  for (ShadedPoint& point : points) range.Bring(point.shade);
}
