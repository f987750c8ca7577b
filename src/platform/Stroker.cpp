// The outline of a pen's stroke: figures become tracks, tracks are cut into dashes, and each dash is a band
// as wide as the pen, or several where the pen is compound. Arrowheads and anchors are figures of their own.

#include "platform/Stroker.h"

#include <optional>

#include "platform/AreaOperations.h"
#include "platform/LineEnds.h"
#include "platform/StrokeBand.h"
#include "platform/StrokeTrack.h"

namespace {

// Beyond that many dashes in one figure nobody sees them.
constexpr double kMaximumDashes = 50000;
// With fewer it isn't worth finding out which are in sight.
constexpr double kFewDashes = 2000;

struct Span {
  double from = 0;
  double to = 0;
};

// How much of the way from a point to the next lies in the box, as shares of it; empty for nothing.
Span ShareInside(const RectF& box, Vector from, Vector to) {
  Span share{0, 1};
  const auto cut = [&share](double start, double way, double least, double most) {
    if (way == 0) {
      if (start < least || start > most) share.to = -1;
      return;
    }
    const double first = (least - start) / way, second = (most - start) / way;
    share = {std::max(share.from, std::min(first, second)), std::min(share.to, std::max(first, second))};
  };
  cut(from.x, to.x - from.x, box.x, box.Right());
  cut(from.y, to.y - from.y, box.y, box.Bottom());
  return share;
}

// The parts of a track that lie in the box, as distances along it.
std::vector<Span> PartsInside(const RectF& box, const StrokeTrack& track) {
  std::vector<Span> parts;
  double distance = 0;
  const size_t count = track.points.size();
  for (size_t i = 1; i < count + track.closed; ++i) {
    const Vector from = track.points[i - 1].at, to = track.points[i % count].at;
    const double length = ::Length(to - from);
    if (const Span share = ShareInside(box, from, to); share.from < share.to) {
      const Span part{distance + share.from * length, distance + share.to * length};
      if (!parts.empty() && parts.back().to >= part.from)
        parts.back().to = part.to;
      else
        parts.push_back(part);
    }
    distance += length;
  }
  return parts;
}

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
  Stroker(const Pen& pen, double tolerance, const RectF* seen)
      : m_pen(pen), m_seen(seen), m_corners{pen.join, pen.miterLimit, tolerance}, m_bands(Bands()) {
    m_area.SetRule(FillRule::Winding);
    for (const Span band : m_bands) m_capDepth = std::max(m_capDepth, (band.to - band.from) / 2);
  }

  void AddOpen(const StrokeTrack& track) {
    const LineEnd start(m_pen.startCap, m_pen.startArrow), end(m_pen.endCap, m_pen.endArrow);
    if (!start.HasHead() && !end.HasHead()) return AddLine(track);
    const TrackRuler ruler(track);
    const bool hasLength = ruler.Length() > 0;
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
    if (m_pen.dashes.empty()) return AddBands(track, {}, {});
    const TrackRuler ruler(track);
    const std::optional<std::vector<Span>> dashes = DashesOf(track, ruler.Length());
    if (!dashes) return AddBands(track, {}, {});
    for (const Span dash : *dashes) AddDash(ruler, dash, true, true);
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
    const BandCap start = OuterCap(m_pen.startCap), end = OuterCap(m_pen.endCap);
    if (m_pen.dashes.empty()) return AddBands(track, start, end);
    const TrackRuler ruler(track);
    const std::optional<std::vector<Span>> dashes = DashesOf(track, ruler.Length());
    if (!dashes) return AddBands(track, start, end);
    for (const Span dash : *dashes) AddDash(ruler, dash, dash.from > 0, dash.to < ruler.Length());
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

  // Null for a solid line. Of a long line only the dashes in sight are worth their time.
  std::optional<std::vector<Span>> DashesOf(const StrokeTrack& track, double length) const {
    double period = 0;
    for (const float piece : m_pen.dashes) period += std::max(piece, 0.0f) * m_pen.width;
    const double count = static_cast<double>(m_pen.dashes.size());
    if (!(period > 0) || !(length > 0)) return {};
    std::vector<Span> parts{{0, length}};
    if (m_seen && length / period * count > kFewDashes) parts = PartsInside(*m_seen, track);
    double covered = 0;
    for (const Span part : parts) covered += part.to - part.from;
    if (covered / period * count > kMaximumDashes) return {};

    std::vector<Span> dashes;
    for (const Span part : parts) AddDashesIn(part, length, period, dashes);
    // The dashes on both sides of a closed figure's start are one.
    if (track.closed && dashes.size() > 1 && dashes.front().from == 0 && dashes.back().to == length) {
      dashes.back().to += dashes.front().to;
      dashes.erase(dashes.begin());
    }
    return dashes;
  }

  void AddDashesIn(Span part, double length, double period, std::vector<Span>& dashes) const {
    // An odd number of lengths takes two rounds until dashes are dashes again.
    const double rounds = 2 * period;
    const double offset = std::fmod(m_pen.dashOffset * static_cast<double>(m_pen.width), rounds);
    double position = offset > 0 ? -offset : -offset - rounds;
    position += std::floor((part.from - position) / rounds) * rounds;
    for (size_t i = 0; position < part.to; ++i) {
      const double end = position + std::max(m_pen.dashes[i % m_pen.dashes.size()], 0.0f) * m_pen.width;
      // One that reaches into two parts is there already.
      const bool isNew = dashes.empty() || position >= dashes.back().to;
      if (i % 2 == 0 && isNew && end > part.from && end > position)
        dashes.push_back({std::max(position, 0.0), std::min(end, length)});
      position = end;
    }
  }

  const Pen& m_pen;
  const RectF* const m_seen;
  const BandCorners m_corners;
  const std::vector<Span> m_bands;
  // Half the widest band.
  double m_capDepth = 0;
  VectorPath m_area;
};

// A stroke of twice the width, of which only what lies inside the figures remains.
VectorPath InsetOutline(const VectorPath& path, const std::vector<StrokeTrack>& closed, const Pen& pen,
                        double tolerance, const RectF* seen) {
  Pen wide = pen;
  wide.width = 2 * pen.width;
  for (float& length : wide.dashes) length /= 2;
  wide.dashOffset /= 2;
  // Mirrored, since the inside may be on either hand.
  wide.compound.clear();
  for (auto position = pen.compound.rbegin(); position != pen.compound.rend(); ++position)
    wide.compound.push_back((1 - *position) / 2);
  for (const float position : pen.compound) wide.compound.push_back((1 + position) / 2);
  Stroker stroker(wide, tolerance, seen);
  for (const StrokeTrack& track : closed) stroker.AddClosed(track);
  return CombineAreas(stroker.TakeArea(), path, PathOperation::Intersect, static_cast<float>(tolerance));
}

VectorPath OutlineOf(const VectorPath& path, const Pen& pen, float scale, const RectF* seen) {
  if (!(pen.width > 0) || !(scale > 0)) return {};
  // Round corners of a wide stroke take many steps; those of endless paths would take all memory.
  constexpr double kMostSteps = 1e6, kCoarsest = 0.25;
  const double share = path.PointCount() / kMostSteps;
  const double tolerance = std::max(0.1 / scale, pen.width / 2 * std::min(share * share, kCoarsest));
  std::vector<StrokeTrack> tracks = StrokeTracks(path, pen.width / 2, tolerance);
  Stroker stroker(pen, tolerance, seen);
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
  if (!inset.empty()) area.Append(InsetOutline(path, inset, pen, tolerance, seen));
  return area;
}

}  // namespace

VectorPath StrokeOutline(const VectorPath& path, const Pen& pen, float scale) {
  return OutlineOf(path, pen, scale, nullptr);
}

VectorPath StrokeOutlineInSight(const VectorPath& path, const Pen& pen, float scale, const RectF& seen) {
  return OutlineOf(path, pen, scale, &seen);
}
