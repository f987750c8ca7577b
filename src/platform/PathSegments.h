#pragma once

#include <cstdint>
#include <iterator>
#include <span>

#include "platform/Bezier.h"

// What a point of a path is: the low bits give its kind, kClosesFigure is added to a figure's last point.
namespace PathPoint {
constexpr std::uint8_t kStart = 0;
constexpr std::uint8_t kLine = 1;
constexpr std::uint8_t kBezier = 3;  // two control points and an end, each with this kind
constexpr std::uint8_t kKindMask = 0x07;
constexpr std::uint8_t kClosesFigure = 0x80;
}  // namespace PathPoint

// A line or Bezier of a path. The line that closes a figure is one, too, unless it has no length.
struct Segment {
  PointF from, control1, control2, to;
  // Indices of `from` and `to` among the path's points. A Bezier's control points lie between them.
  int start = 0;
  int end = 0;
  bool isCurve = false;
  // From the last point of a closed figure back to its first.
  bool isClosing = false;

  // A line becomes one that runs evenly.
  Bezier Curve() const {
    if (isCurve) return {from, control1, control2, to};
    return {from, Between(from, to, 1 / 3.f), Between(from, to, 2 / 3.f), to};
  }
};

// What `for (const Segment& segment : path.Segments())` walks along. The path must outlive it.
class SegmentRange {
public:
  // Points from `first` up to `end`, of which the first starts a figure.
  SegmentRange(const PointF* points, const std::uint8_t* types, int first, int end)
      : m_points(points), m_types(types), m_first(first), m_end(end) {}

  class Iterator {
  public:
    using value_type = Segment;
    using difference_type = std::ptrdiff_t;

    Iterator() = default;
    explicit Iterator(const SegmentRange& range)
        : m_points(range.m_points), m_types(range.m_types), m_at(range.m_first), m_end(range.m_end) {
      m_start = m_at;
      if (m_at < m_end) ++*this;
    }
    const Segment& operator*() const { return m_segment; }
    const Segment* operator->() const { return &m_segment; }
    Iterator& operator++() {
      if (ComesBack()) {
        m_segment = {
            m_points[m_at], m_points[m_at], m_points[m_start], m_points[m_start], m_at, m_start, false, true};
        return *this;
      }
      for (++m_at; m_at < m_end && m_types[m_at] == PathPoint::kStart; ++m_at) m_start = m_at;
      if (m_at >= m_end) return *this;
      const int from = m_at - 1;
      const bool isCurve = (m_types[m_at] & PathPoint::kKindMask) == PathPoint::kBezier;
      if (isCurve) m_at += 2;
      m_segment = {m_points[from],
                   m_points[isCurve ? from + 1 : from],
                   m_points[isCurve ? from + 2 : m_at],
                   m_points[m_at],
                   from,
                   m_at,
                   isCurve};
      return *this;
    }
    void operator++(int) { ++*this; }
    bool operator==(std::default_sentinel_t) const { return m_at >= m_end; }

  private:
    bool ComesBack() const {
      return (m_types[m_at] & PathPoint::kClosesFigure) && !m_segment.isClosing &&
             m_points[m_at] != m_points[m_start];
    }

    const PointF* m_points = nullptr;
    const std::uint8_t* m_types = nullptr;
    int m_start = 0;  // of the figure
    int m_at = 0;     // last point of the segment
    int m_end = 0;
    Segment m_segment;
  };

  Iterator begin() const { return Iterator(*this); }
  std::default_sentinel_t end() const { return {}; }

private:
  const PointF* m_points;
  const std::uint8_t* m_types;
  int m_first;
  int m_end;
};

// One figure of a path, by the indices of its points.
struct PathFigure {
  std::span<const PointF> points;
  std::span<const std::uint8_t> types;
  int first = 0;
  bool isClosed = false;

  int Last() const { return first + static_cast<int>(points.size()) - 1; }
  SegmentRange Segments() const { return {points.data() - first, types.data() - first, first, Last() + 1}; }
};

// What `for (const PathFigure& figure : path.Figures())` walks along. The path must outlive it.
class FigureRange {
public:
  FigureRange(std::span<const PointF> points, std::span<const std::uint8_t> types)
      : m_points(points), m_types(types) {}

  class Iterator {
  public:
    using value_type = PathFigure;
    using difference_type = std::ptrdiff_t;

    Iterator() = default;
    explicit Iterator(const FigureRange& range) : m_points(range.m_points), m_types(range.m_types) {
      ++*this;
    }
    const PathFigure& operator*() const { return m_figure; }
    const PathFigure* operator->() const { return &m_figure; }
    Iterator& operator++() {
      const size_t first = m_next;
      if (first < m_types.size()) ++m_next;
      while (m_next < m_types.size() && m_types[m_next] != PathPoint::kStart) ++m_next;
      const size_t count = m_next - first;
      m_figure = {m_points.subspan(first, count), m_types.subspan(first, count), static_cast<int>(first),
                  count > 0 && (m_types[m_next - 1] & PathPoint::kClosesFigure) != 0};
      return *this;
    }
    void operator++(int) { ++*this; }
    bool operator==(std::default_sentinel_t) const { return m_figure.points.empty(); }

  private:
    std::span<const PointF> m_points;
    std::span<const std::uint8_t> m_types;
    size_t m_next = 0;
    PathFigure m_figure;
  };

  Iterator begin() const { return Iterator(*this); }
  std::default_sentinel_t end() const { return {}; }

private:
  std::span<const PointF> m_points;
  std::span<const std::uint8_t> m_types;
};
