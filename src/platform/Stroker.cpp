// The outline of a pen's stroke: figures become tracks, tracks are cut into dashes, and each dash is a band
// as wide as the pen, or several where the pen is compound. Arrowheads and anchors are figures of their own.

#include "platform/AreaOperations.h"
#include "platform/LineEnds.h"
#include "platform/Pen.h"
#include "platform/StrokeBand.h"
#include "platform/StrokeTrack.h"

namespace {

// Beyond that many dashes in one figure nobody sees them.
constexpr double kMaximumDashes = 50000;

struct Span {
  double from = 0;
  double to = 0;
};

StrokeTrack Reversed(StrokeTrack track) {
  std::reverse(track.points.begin(), track.points.end());
  for (TrackPoint& point : track.points) {
    const Vector arrival = point.arrival;
    point.arrival = point.departure * -1;
    point.departure = arrival * -1;
  }
  return track;
}

class Stroker {
public:
  Stroker(const Pen& pen, double tolerance)
      : m_pen(pen), m_corners{pen.join, pen.miterLimit, tolerance}, m_bands(Bands()) {
    m_area.SetRule(FillRule::Winding);
    for (const Span band : m_bands) m_capDepth = std::max(m_capDepth, (band.to - band.from) / 2);
  }

  void AddOpen(const StrokeTrack& track) {
    const TrackRuler ruler(track);
    const bool hasLength = ruler.Length() > 0;
    const LineEnd start(m_pen.startCap, m_pen.startArrow), end(m_pen.endCap, m_pen.endArrow);
    const double fromStart = hasLength ? AddEnd(start, TrackRuler(Reversed(track))) : 0;
    const double fromEnd = hasLength ? AddEnd(end, ruler) : 0;
    if (fromStart + fromEnd > 0) {
      const double rest = ruler.Length() - fromEnd;
      if (fromStart >= rest) return;
      return AddLine(ruler.Piece(fromStart, rest));
    }
    AddLine(track);
  }

  void AddClosed(const StrokeTrack& track) {
    const TrackRuler ruler(track);
    const std::vector<Span> dashes = DashesOf(ruler.Length(), true);
    if (dashes.empty()) return AddBands(track, {}, {});
    for (const Span dash : dashes) AddDash(ruler, dash, true, true);
  }

  VectorPath TakeArea() { return std::move(m_area); }

private:
  std::vector<Span> Bands() const {
    const double width = m_pen.width;
    if (m_pen.compound.size() < 2) return {{-width / 2, width / 2}};
    std::vector<Span> bands;
    for (size_t i = 0; i + 1 < m_pen.compound.size(); i += 2)
      bands.push_back({(m_pen.compound[i] - 0.5) * width, (m_pen.compound[i + 1] - 0.5) * width});
    return bands;
  }

  BandCap OuterCap(LineCap cap) const {
    const bool reaches = cap == LineCap::Square || cap == LineCap::Round || cap == LineCap::Triangle;
    return reaches ? BandCap{cap, m_capDepth} : BandCap{};
  }

  // Adds the head, if any, and tells how much of the line it covers.
  double AddEnd(const LineEnd& end, const TrackRuler& ruler) {
    const double width = m_pen.width;
    if (!end.HasHead()) return 0;
    const Vector tip = ruler.PointAt(ruler.Length()).at;
    const double reach = ruler.DistanceFromEnd(end.Length() * width);
    const Vector way = tip - ruler.PointAt(ruler.Length() - reach).at;
    const double length = ::Length(way);
    const Vector direction = length > 0 ? way * (1 / length) : ruler.PointAt(ruler.Length()).arrival;
    end.AddHead(m_area, tip, direction, width, m_corners.tolerance);
    return ruler.DistanceFromEnd(end.CoveredLength() * width);
  }

  void AddLine(const StrokeTrack& track) {
    const TrackRuler ruler(track);
    const std::vector<Span> dashes = DashesOf(ruler.Length(), false);
    if (dashes.empty()) return AddBands(track, OuterCap(m_pen.startCap), OuterCap(m_pen.endCap));
    for (const Span dash : dashes) AddDash(ruler, dash, dash.from > 0, dash.to < ruler.Length());
  }

  // Caps of dashes lie inside them, those of the line beyond its ends.
  void AddDash(const TrackRuler& ruler, Span dash, bool startsInside, bool endsInside) {
    const bool reaches = m_pen.dashCap == LineCap::Round || m_pen.dashCap == LineCap::Triangle;
    const int inner = startsInside + endsInside;
    const double depth = reaches && inner > 0 ? std::min(m_capDepth, (dash.to - dash.from) / inner) : 0;
    const BandCap cap{reaches ? m_pen.dashCap : LineCap::Flat, depth};
    AddBands(ruler.Piece(dash.from + (startsInside ? depth : 0), dash.to - (endsInside ? depth : 0)),
             startsInside ? cap : OuterCap(m_pen.startCap), endsInside ? cap : OuterCap(m_pen.endCap));
  }

  void AddBands(const StrokeTrack& track, BandCap start, BandCap end) {
    for (const Span band : m_bands) AddBand(m_area, track, band.from, band.to, m_corners, start, end);
  }

  // None for a solid line. The dashes on both sides of a closed figure's start are one.
  std::vector<Span> DashesOf(double length, bool closed) const {
    double period = 0;
    for (const float piece : m_pen.dashes) period += std::max(piece, 0.0f) * m_pen.width;
    const double count = static_cast<double>(m_pen.dashes.size());
    if (!(period > 0) || !(length > 0) || length / period * count > kMaximumDashes) return {};
    std::vector<Span> dashes;
    // An odd number of lengths takes two rounds until dashes are dashes again.
    const double offset = std::fmod(m_pen.dashOffset * static_cast<double>(m_pen.width), 2 * period);
    double position = offset > 0 ? -offset : -offset - 2 * period;
    for (size_t i = 0; position < length; ++i) {
      const double end = position + std::max(m_pen.dashes[i % m_pen.dashes.size()], 0.0f) * m_pen.width;
      if (i % 2 == 0 && end > 0 && end > position)
        dashes.push_back({std::max(position, 0.0), std::min(end, length)});
      position = end;
    }
    if (closed && dashes.size() > 1 && dashes.front().from == 0 && dashes.back().to == length) {
      dashes.back().to += dashes.front().to;
      dashes.erase(dashes.begin());
    }
    return dashes;
  }

  const Pen& m_pen;
  const BandCorners m_corners;
  const std::vector<Span> m_bands;
  // Half the widest band.
  double m_capDepth = 0;
  VectorPath m_area;
};

// A stroke of twice the width, of which only what lies inside the figures remains.
VectorPath InsetOutline(const VectorPath& path, const std::vector<StrokeTrack>& closed, const Pen& pen,
                        double tolerance) {
  Pen wide = pen;
  wide.width = 2 * pen.width;
  for (float& length : wide.dashes) length /= 2;
  wide.dashOffset /= 2;
  // Mirrored, since the inside may be on either hand.
  wide.compound.clear();
  for (auto position = pen.compound.rbegin(); position != pen.compound.rend(); ++position)
    wide.compound.push_back((1 - *position) / 2);
  for (const float position : pen.compound) wide.compound.push_back((1 + position) / 2);
  Stroker stroker(wide, tolerance);
  for (const StrokeTrack& track : closed) stroker.AddClosed(track);
  return CombineAreas(stroker.TakeArea(), path, AreaOperation::Intersect, static_cast<float>(tolerance));
}

}  // namespace

VectorPath StrokeOutline(const VectorPath& path, const Pen& pen, float scale) {
  if (!(pen.width > 0) || !(scale > 0)) return {};
  const double tolerance = 0.1 / scale;
  std::vector<StrokeTrack> tracks = StrokeTracks(path, pen.width / 2, tolerance);
  Stroker stroker(pen, tolerance);
  std::vector<StrokeTrack> inset;
  for (StrokeTrack& track : tracks) {
    if (!track.closed)
      stroker.AddOpen(track);
    else if (pen.inset)
      inset.push_back(std::move(track));
    else
      stroker.AddClosed(track);
  }
  VectorPath area = stroker.TakeArea();
  if (!inset.empty()) area.Append(InsetOutline(path, inset, pen, tolerance));
  return area;
}
