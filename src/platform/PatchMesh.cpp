#include "platform/PatchMesh.h"

#include <numbers>

namespace {

// The steepest slope that still can't carry a value beyond its neighbours.
double Limited(double slope, double rise) {
  return rise >= 0 ? std::clamp(slope, 0.0, 3 * rise) : std::clamp(slope, 3 * rise, 0.0);
}

// At the node between two stretches, by their rises a unit of length.
double SlopeBetween(double before, double beforeLength, double after, double afterLength) {
  const double mean = (before * afterLength + after * beforeLength) / (beforeLength + afterLength);
  return Limited(Limited(mean, before), after);
}

}  // namespace

PatchColours::Stretch::Stretch(const PatchSide& side)
    : length(std::max(side.Length(), 0.01)),
      startSpeed(Length(side.StartSlope())),
      endSpeed(Length(side.EndSlope())) {}

// The middle stretch of up to three, with the nodes at its ends and beyond. A value or stretch that is null
// lies outside the mesh.
struct PatchColours::Neighbourhood {
  const Shade* values[4];
  const Stretch* stretches[3];
};

ShadeFlow PatchColours::FlowBetween(const Neighbourhood& around) {
  const auto& [before, from, to, after] = around.values;
  const Stretch& own = *around.stretches[1];
  ShadeFlow flow{*from, *to, {}, {}};
  for (int i = 0; i < 4; ++i) {
    const auto rise = [&](const Shade& a, const Shade& b, const Stretch& stretch) {
      return (b.part[i] - a.part[i]) / stretch.length;
    };
    const double middle = rise(*from, *to, own);
    double start = middle, end = middle;
    if (before)
      start = SlopeBetween(rise(*before, *from, *around.stretches[0]), around.stretches[0]->length, middle,
                           own.length);
    if (after)
      end = SlopeBetween(middle, own.length, rise(*to, *after, *around.stretches[2]),
                         around.stretches[2]->length);
    // At the mesh's edge the flow runs out without a bend.
    if (!before) start = Limited((3 * middle - end) / 2, middle);
    if (!after) end = Limited((3 * middle - start) / 2, middle);
    const double whole = middle * own.length;
    flow.startSlope.part[i] = static_cast<float>(Limited(start * own.startSpeed, whole));
    flow.endSlope.part[i] = static_cast<float>(Limited(end * own.endSpeed, whole));
  }
  return flow;
}

Shade Shade::Of(Argb color) {
  const auto alpha = static_cast<float>(AlphaOf(color));
  const auto part = [&](int shift) { return static_cast<float>(color >> shift & 0xFF) * alpha / 255; };
  return {{alpha, part(16), part(8), part(0)}};
}

Argb Shade::ToArgb() const {
  const long alpha = std::clamp(std::lround(part[0]), 0L, 255L);
  if (alpha == 0) return 0;
  const auto whole = [&](float value) {
    return static_cast<Argb>(std::clamp(std::lround(value * 255 / part[0]), 0L, 255L));
  };
  return static_cast<Argb>(alpha) << 24 | whole(part[1]) << 16 | whole(part[2]) << 8 | whole(part[3]);
}

Shade ShadeFlow::At(double place) const {
  const auto t = static_cast<float>(place), s = 1 - t;
  const float first = s * s * (1 + 2 * t), last = 1 - first, leaving = t * s * s, reaching = -t * t * s;
  Shade shade;
  for (int i = 0; i < 4; ++i)
    shade.part[i] =
        from.part[i] * first + to.part[i] * last + startSlope.part[i] * leaving + endSlope.part[i] * reaching;
  return shade;
}

double PatchColours::Held(double place, double hold) {
  constexpr double kTurn = 2 * std::numbers::pi;
  return hold == 0 ? place : place - hold * std::sin(kTurn * place) / kTurn;
}

std::vector<ShadeFlow> PatchColours::FlowsAlong(const std::vector<Shade>& shades,
                                                const std::vector<Stretch>& stretches) {
  std::vector<ShadeFlow> flows;
  for (size_t i = 0; i < stretches.size(); ++i) {
    const bool isFirst = i == 0, isLast = i + 1 == stretches.size();
    flows.push_back(FlowBetween(
        {{isFirst ? nullptr : &shades[i - 1], &shades[i], &shades[i + 1], isLast ? nullptr : &shades[i + 2]},
         {isFirst ? nullptr : &stretches[i - 1], &stretches[i], isLast ? nullptr : &stretches[i + 1]}}));
  }
  return flows;
}

PatchColours::PatchColours(const PatchMesh& mesh) : m_mesh(mesh) {
  const auto shadeOf = [&](int line, int column) {
    return Shade::Of(mesh.colours[size_t(line) * (mesh.columns + 1) + column]);
  };
  for (int line = 0; line <= mesh.rows; ++line) {
    std::vector<Shade> shades;
    std::vector<Stretch> stretches;
    for (int i = 0; i <= mesh.columns; ++i) shades.push_back(shadeOf(line, i));
    for (int i = 0; i < mesh.columns; ++i) stretches.emplace_back(mesh.Across(line, i));
    m_lines.push_back(FlowsAlong(shades, stretches));
  }
  for (int column = 0; column <= mesh.columns; ++column) {
    std::vector<Shade> shades;
    std::vector<Stretch> stretches;
    for (int i = 0; i <= mesh.rows; ++i) shades.push_back(shadeOf(i, column));
    for (int i = 0; i < mesh.rows; ++i) stretches.emplace_back(mesh.Down(i, column));
    m_columns.push_back(FlowsAlong(shades, stretches));
  }
}

Shade PatchColours::OnLine(int line, int column, double across) const {
  return m_lines[line][column].At(Held(across, m_mesh.holdAcross));
}

// How fast colours change down the patch is known at the nodes. It comes to rest at each of them, as an edge
// would show where it went on at another rate.
ShadeFlow PatchColours::Down(int row, int column, double across) const {
  const ShadeFlow &left = m_columns[column][row], &right = m_columns[column + 1][row];
  const double held = Held(across, m_mesh.holdAcross);
  const auto share = static_cast<float>(held * held * (3 - 2 * held));
  ShadeFlow flow{OnLine(row, column, across), OnLine(row + 1, column, across), {}, {}};
  for (int i = 0; i < 4; ++i) {
    flow.startSlope.part[i] = std::lerp(left.startSlope.part[i], right.startSlope.part[i], share);
    flow.endSlope.part[i] = std::lerp(left.endSlope.part[i], right.endSlope.part[i], share);
  }
  return flow;
}

Shade PatchColours::At(int row, int column, double across, double down) const {
  return Down(row, column, across).At(Held(down, m_mesh.holdDown));
}
