#pragma once

#include <cstdint>
#include <vector>

#include "platform/Canvas.h"
#include "platform/VectorPath.h"

// x and y as in the outline, z grows away from the viewer.
struct Point3F {
  float x = 0;
  float y = 0;
  float z = 0;
};

struct ExtrudeStyle {
  ColorRef fillColor = 0xFFFFFF;
  ColorRef secondColor = 0xFFFFFF;  // of the sides
  ColorRef outlineColor = 0;
  float outlineWidth = 1;
  bool fillOn = true;
  int sideFill = 0;  // 0 and 1 uniform, 2 gradient
  bool drawsOutline = false;
};

// An outline as a solid: itself in front, a copy behind it, and a side face between the two for each of its
// lines. It is turned once when it is made, about the middle of the outline's bounds, and seen in perspective
// from straight before that: unturned, its front is the outline itself.
class ExtrudeMesh {
  static constexpr float kPlaneSide = 1000;

public:
  // Angles in degrees, applied in this order. The outline has lines only; where it is open it has no front
  // and back. What grew is seen from so many times as far.
  ExtrudeMesh(const VectorPath& outline, float depth, bool isClosed, float angleX, float angleY, float angleZ,
              float growth = 1);

  // Furthest faces first.
  void Draw(Canvas& canvas, const ExtrudeStyle& style) const;
  // Of all faces.
  RectF Bounds() const;
  // As they are seen: a closed outline's front first, its back second, then the sides in outline order.
  std::vector<VectorPath> Project() const;
  // What was drawn on the outline's plane, as it is seen on the solid's front.
  void ProjectOntoFront(VectorPath& path) const;
  // In older documents the mean of the outline's points lay in the middle of the object's frame: the way from
  // where the solid is to there.
  PointF WayOfMeanTo(PointF middle) const;

private:
  enum class FaceKind : std::uint8_t { Front, Back, Side };
  struct Face {
    FaceKind kind;
    int from = 0;  // of a side: the points of the outline that it joins
    int to = 0;
    float z = 0;  // of its centre
  };
  struct Projection {
    std::vector<PointF> front;
    std::vector<PointF> back;
  };

  void AddFaces(bool isClosed);
  void RotateX(float angle);
  void RotateY(float angle);
  void RotateZ(float angle);
  template <class Turn>
  void Rotate(float angle, Turn turn);
  void SortByDepth();
  PointF Seen(const Point3F& point) const;
  Projection ProjectPoints() const;
  VectorPath PathOf(const Face& face, const Projection& projection) const;
  void DrawFace(Canvas& canvas, const ExtrudeStyle& style, const Face& face, const VectorPath& path) const;

  std::vector<Point3F> m_front;
  std::vector<Point3F> m_back;
  // The corners of a large square on the front's plane: the first, and those beside and below it.
  std::vector<Point3F> m_plane{{0, 0, 0}, {kPlaneSide, 0, 0}, {0, kPlaneSide, 0}};
  std::vector<std::uint8_t> m_types;
  std::vector<Face> m_faces;
  std::vector<int> m_order;  // of the faces, the furthest first
  Point3F m_centre;
  float m_shade = 1;  // how much lighter a side is for each unit that it is nearer
  PointF m_mean;      // of the outline's points
  float m_eyeDistance;
  bool m_keepsVerticals = false;
};
