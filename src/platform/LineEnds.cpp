/*
 * Turns a line's cap into an outline to fill, and tells how far the line itself stops short of its
 * tip. Lengths count in pen widths until AddHead scales them. CoveredLength and AddHead share
 * OpenTip, so an open arrow's line ends just where its arms meet. HasHead has to be asked first,
 * since an arrow without width would make OpenTip divide by zero.
 */
#include "platform/LineEnds.h"

#include <array>
#include <numbers>

#include "platform/StrokeBand.h"

namespace {

constexpr double kOpenMiterLimit = 10;

}  // namespace

bool LineEnd::HasHead() const {
  switch (m_cap) {
    case LineCap::Arrow:
      return m_arrow.width > 0 && m_arrow.length > 0;
    case LineCap::RoundAnchor:
    case LineCap::SquareAnchor:
    case LineCap::DiamondAnchor:
      return true;
    default:
      return false;
  }
}

double LineEnd::Length() const { return m_cap == LineCap::Arrow ? m_arrow.length : 0; }

// Half the miter of a stroke one pen wide: 1 / (2 sin) of half the angle between the arms. Length
// 4 and width 4 give hypot(4, 2) / 4 = 1.12. It ends at 5, half the limit AddHead strokes with.
double LineEnd::OpenTip() const {
  const double miter = std::hypot(m_arrow.length, m_arrow.width / 2) / m_arrow.width;
  return std::min(miter, kOpenMiterLimit / 2);
}

double LineEnd::CoveredLength() const {
  if (m_cap != LineCap::Arrow) return 0;
  if (!m_arrow.filled) return OpenTip();
  const double base = m_arrow.length - m_arrow.middleInset;
  // Halfway between the base and the place where the head is no wider than the line.
  const double hidden = m_arrow.width > 1 ? m_arrow.length * (1 + 1 / m_arrow.width) / 2 : m_arrow.length;
  // Length 4, width 4 and no inset hide 4 * 1.25 / 2 = 2.5. An inset of 2 puts the base at 2,
  // which then wins; one beyond the length gives 0.
  return std::max(std::min(hidden, base), 0.0);
}

void LineEnd::AddHead(VectorPath& area, Vector tip, Vector direction, double width, double tolerance) const {
  const Vector forward = direction * width, right{-forward.y, forward.x};
  const auto at = [&](double ahead, double aside) { return tip + forward * ahead + right * aside; };
  const double length = m_arrow.length, half = m_arrow.width / 2;
  if (m_cap == LineCap::RoundAnchor) {
    const auto radius = static_cast<float>(width);
    area.AddEllipse(
        {static_cast<float>(tip.x) - radius, static_cast<float>(tip.y) - radius, 2 * radius, 2 * radius});
  } else if (m_cap == LineCap::DiamondAnchor) {
    area.AddPolygon(std::array{ToPoint(at(-1, 0)), ToPoint(at(0, -1)), ToPoint(at(1, 0)), ToPoint(at(0, 1))});
  } else if (m_cap == LineCap::SquareAnchor) {
    // With the same corners' distance as the diamond.
    constexpr double kSide = std::numbers::sqrt2 / 2;
    area.AddPolygon(std::array{ToPoint(at(-kSide, -kSide)), ToPoint(at(kSide, -kSide)),
                               ToPoint(at(kSide, kSide)), ToPoint(at(-kSide, kSide))});
  } else if (m_arrow.filled) {
    const double base = std::max<double>(length - m_arrow.middleInset, 0);
    area.AddPolygon(std::array{ToPoint(at(-length, -half)), ToPoint(tip), ToPoint(at(-length, half)),
                               ToPoint(at(-base, 0))});
  } else {
    VectorPath arms;
    // The arms' centre lines start behind the tip, so that the outer edge of their corner touches
    // it.
    const double back = length + OpenTip();
    arms.AddLines(
        std::array{ToPoint(at(-back, -half)), ToPoint(at(-OpenTip(), 0)), ToPoint(at(-back, half))});
    for (const StrokeTrack& track : StrokeTracks(arms, width / 2, tolerance))
      AddBand(area, track, -width / 2, width / 2, {LineJoin::Miter, kOpenMiterLimit, tolerance});
  }
}
