#include "objects/connector/LineCut.h"

#include <limits>
#include <optional>

#include "platform/Bezier.h"

namespace {

struct Piece {
  Bezier curve;
  bool isStraight = true;

  Piece Part(double begin, double end) const {
    if (!isStraight) return {curve.Part(begin, end), false};
    const Vector way = curve.to - curve.from;
    return Straight(curve.from + way * begin, curve.from + way * end);
  }
  static Piece Straight(Vector from, Vector to) { return {{from, from, to, to}, true}; }
};

std::vector<Piece> PiecesOf(const VectorPath& line) {
  std::vector<Piece> pieces;
  for (const Segment& segment : line.Segments())
    pieces.push_back(segment.isCurve ? Piece{segment.Curve(), false}
                                     : Piece::Straight(segment.from, segment.to));
  return pieces;
}

VectorPath ToPath(const std::vector<Piece>& pieces) {
  VectorPath path;
  for (const auto& [curve, isStraight] : pieces) {
    if (isStraight)
      path.AddLine(ToPoint(curve.from), ToPoint(curve.to));
    else
      path.AddBezier(ToPoint(curve.from), ToPoint(curve.control1), ToPoint(curve.control2),
                     ToPoint(curve.to));
  }
  return path;
}

// The share of the way at which it first crosses one of the flat outline's lines.
std::optional<double> FirstCrossing(Vector from, Vector to, const VectorPath& outline) {
  // An end that lies on the outline meets it, whatever rounding says.
  const Vector way = to - from;
  const double length = Length(way), tolerance = length > 0 ? 0.01 / length : 0;
  double first = std::numeric_limits<double>::infinity();
  const auto cross = [&](Vector a, Vector b) {
    const Vector edge = b - a;
    const double turn = Cross(way, edge);
    if (turn == 0) return;
    const double along = Cross(a - from, edge) / turn, beside = Cross(a - from, way) / turn;
    if (along >= -tolerance && along <= 1 + tolerance && beside >= -1e-6 && beside <= 1 + 1e-6)
      first = std::min(first, std::clamp(along, 0.0, 1.0));
  };
  for (const Segment& edge : outline.Segments()) cross(edge.from, edge.to);
  return first <= 1 ? std::optional(first) : std::nullopt;
}

std::optional<double> FirstCrossing(const Piece& piece, const VectorPath& outline) {
  if (piece.isStraight) return FirstCrossing(piece.curve.from, piece.curve.to, outline);
  const int steps = piece.curve.PieceCount(0.02);
  for (int i = 0; i < steps; ++i) {
    const double begin = double(i) / steps, end = double(i + 1) / steps;
    if (const auto crossing = FirstCrossing(piece.curve.At(begin), piece.curve.At(end), outline))
      return begin + (end - begin) * *crossing;
  }
  return {};
}

}  // namespace

LineCut CutAtOutline(const VectorPath& line, const VectorPath& curvedOutline) {
  const std::vector<Piece> pieces = PiecesOf(line);
  if (pieces.empty() || curvedOutline.IsEmpty()) return {};
  VectorPath outline = curvedOutline;
  outline.Flatten(0.05f);
  for (size_t i = 0; i < pieces.size(); ++i)
    if (const auto crossing = FirstCrossing(pieces[i], outline))
      return {static_cast<float>(static_cast<double>(pieces.size() - i) - *crossing), 0};

  const RectF box = outline.Bounds();
  const Vector tip = pieces.back().curve.to, way = pieces.back().curve.Slope(0.999);
  const double reach = std::hypot(box.width, box.height);
  if (Length(way) == 0 || curvedOutline.Contains(ToPoint(tip))) return {};
  const auto crossing = FirstCrossing(tip, tip + way * (reach / Length(way)), outline);
  return crossing ? LineCut{0, static_cast<float>(*crossing * reach)} : LineCut{};
}

VectorPath CutLine(const VectorPath& line, const LineCut& start, const LineCut& end) {
  if (start == LineCut{} && end == LineCut{}) return line;
  std::vector<Piece> pieces = PiecesOf(line);
  const double from = start.hidden, to = static_cast<double>(pieces.size()) - end.hidden;
  if (!(from >= 0 && from < to && to <= static_cast<double>(pieces.size()))) return line;
  std::vector<Piece> rest;
  for (size_t i = 0; i < pieces.size(); ++i) {
    const double begin = std::max(from - static_cast<double>(i), 0.0),
                 stop = std::min(to - static_cast<double>(i), 1.0);
    if (begin < stop) rest.push_back(begin == 0 && stop == 1 ? pieces[i] : pieces[i].Part(begin, stop));
  }
  const auto goOn = [](Vector tip, Vector way, float length) {
    return Length(way) > 0 ? tip + way * (length / Length(way)) : tip;
  };
  const Bezier first = rest.front().curve, last = rest.back().curve;
  const Vector startTip = goOn(first.from, first.Slope(0.001) * -1, start.beyond),
               endTip = goOn(last.to, last.Slope(0.999), end.beyond);
  VectorPath path;
  if (start.beyond > 0) path.AddLine(ToPoint(startTip), ToPoint(first.from));
  path.Append(ToPath(rest), true);
  if (end.beyond > 0) path.AddLine(ToPoint(last.to), ToPoint(endTip));
  return path;
}

PointF MiddleOf(VectorPath line) {
  line.Flatten();
  if (line.IsEmpty()) return {};
  const std::span<const PointF> points = line.Figures().begin()->points;
  const size_t count = points.size();
  float length = 0;
  for (size_t i = 1; i < count; ++i) length += Distance(points[i - 1], points[i]);
  float rest = length / 2;
  for (size_t i = 1; i < count; ++i) {
    const float piece = Distance(points[i - 1], points[i]);
    if (piece >= rest && piece > 0) return Between(points[i - 1], points[i], rest / piece);
    rest -= piece;
  }
  return points.front();
}
