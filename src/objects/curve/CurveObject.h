#pragma once

#include <array>
#include <span>

#include "objects/base/Arrowheads.h"
#include "objects/base/BrushOutline.h"
#include "objects/base/OwnColours.h"
#include "objects/curve/PathPick.h"

enum class CurveKind : int {
  Cloud = 1,
  Spline = 2,
  Polyline = 3,
  Bezier = 4,  // anchors at indices divisible by 3, two control points between; closed it repeats the first
  BSpline = 5,
  ArcClockwise = 6,
  ArcCounterClockwise = 7,
  ThreePointRectangle = 8,
  ThreePointEllipse = 9,
  StraightLine = 10,
  TypedPath = 11,
  Pencil = 12,
};

enum class BrushKind : int { None = 0, Calligraphy = 1, Artistic = 2, Bristle = 3, Scatter = 4, Tube = 5 };

// A brush in place of the outline's pen.
struct BrushStrokeStyle {
  BrushKind m_brushKind = BrushKind::None;
  // Its number among those of its kind (BrushLibrary.h).
  int m_brushStyle = 0;
  // Where the outline of such a brush came from: library file and number of the record.
  QString m_brushFile = {};
  int m_brushRecordId = 0;
  // The outline itself stays with the stroke, for elsewhere the same number is another brush.
  BrushOutline m_brushOutline = {};
  float m_brushWidth = 8;
  bool m_brushToShape = false;
  float m_bristleDensity = 30;
  float m_bristleThickness = 1;
  int m_bristleStiffness = 2;
  // Something stands at every so many places.
  int m_scatterStep = 1;
  bool m_scatterShrink = false;
  bool m_scatterRotate = false;
  int m_artisticScaleType = 0;
  int m_artisticDirection = 0;
  int m_artisticColorization = 0;
  int m_artisticGuideStart = 0;
  int m_artisticGuideEnd = 0;
  int m_artisticPercentage = 100;
  CoverColour m_pipeColour = {};

  bool operator==(const BrushStrokeStyle&) const = default;
};

// A solid of revolution about an upright axis to the left of the curve. Angles in degrees.
struct RevolveStyle {
  int m_revolveYOffset = 1;
  int m_revolveStartAngle = 0;
  int m_revolveEndAngle = 360;
  int m_revolveAngleStep = 1;
  int m_revolveRotateX = 35;  // height of every circle in percent of its width
  int m_revolveRotateZ = 0;
  int m_revolveLight = 0;     // 1 from the left, 2 from the right, else from the front
  int m_revolveFillMode = 1;  // 0 flat, 1 gradient, 2 none
  bool m_revolveArcEdge = false;
  // Growth of the spiral that stored curves may ask for.
  int m_revolveReserved1 = 1;
  int m_revolveReserved2 = 0;

  bool operator==(const RevolveStyle&) const = default;
};

// A free-form outline: a list of points that the curve's kind turns into lines and Beziers.
//
// Points count from the left and top of the frame, and the frame is their bounds, control points included,
// truncated toward zero. Every operation that moves points keeps it so. Node operations name a node by the
// number of its point and a segment by that of the point it starts at, −1 for none; what is grabbed or
// selected is the tool's business. An operation that has nothing to do leaves the curve unchanged.
class CCurveObject final : public CDiagramObject,
                           public BrushStrokeStyle,
                           public RevolveStyle,
                           public ArrowheadStyle,
                           public OwnColours {
public:
  CCurveObject();
  // From points on the page. More than 3 points whose ends nearly meet make a closed curve.
  CCurveObject(CurveKind kind, std::vector<PointF> pagePoints);
  // A typed path, counted from the page.
  explicit CCurveObject(const VectorPath& pagePath);

  CurveKind m_curveKind = CurveKind::Pencil;
  bool m_closed = false;
  bool m_reversed = false;
  // It was made of rooms, and its line is their walls.
  bool m_isRoom = false;
  // Brushes paint in the fill colour: that of a mere line waits here until it has a plain pen again.
  ColorRef m_fillBelowBrush = kColourOfFill;
  // Values without behaviour that stored curves carry.
  std::array<int, 3> m_curveReserved1{};
  std::array<int, 2> m_curveReserved2{};
  std::array<int, 3> m_curveReserved5{};

  BrushStrokeStyle& BrushStroke() { return *this; }
  const BrushStrokeStyle& BrushStroke() const { return *this; }
  RevolveStyle& Revolve() { return *this; }
  const RevolveStyle& Revolve() const { return *this; }
  ArrowheadStyle& Arrowheads() { return *this; }
  const ArrowheadStyle& Arrowheads() const { return *this; }

  // --- Points ---
  const std::vector<PointF>& Points() const { return m_points; }
  // Of a typed path, one for each point; empty for all other kinds.
  const std::vector<std::uint8_t>& PointTypes() const { return m_types; }
  int PointCount() const { return static_cast<int>(m_points.size()); }
  std::vector<PointF> PagePoints() const;
  // While the user draws: the frame follows, and ends that nearly meet close the curve.
  void SetPoints(std::vector<PointF> pagePoints, float closingDistance = 4);
  // As they stand, in the curve's own coordinates. Without types only for kinds other than a typed path.
  void SetPointsAndTypes(std::vector<PointF> points, std::vector<std::uint8_t> types = {});
  // Becomes that finished outline, as a Bezier curve or a typed path. Transforms that it already shows are
  // cleared.
  void SetPagePath(const VectorPath& path, CurveKind kind);
  // A Bezier curve for one figure, a typed path for several.
  void SetPagePath(const VectorPath& path);
  // Transforms, distortion, repeat and flat contour become part of the points. Nothing changes without any.
  void BakeOutline();
  // Its nodes lie where the curve shows them. A turn or a flip by itself keeps kind and points.
  void BakeTransforms();
  bool HasBakeableLook() const;
  // Brings the frame to the points. The curve stays where it is.
  void RecalcBounds();

  // --- Nodes, by page points (CurveNodes.cpp) ---
  // A point that the outline passes through, not a control point.
  bool IsAnchor(int node) const;
  // Nodes with control points: what can be smooth, and what can be straight.
  bool HasHandles() const { return m_curveKind == CurveKind::Bezier || m_curveKind == CurveKind::TypedPath; }
  bool CanBeSmooth(int anchor) const;
  bool CanBeStraight(int segment) const;
  // The nearest of the anchors and of those control points that show beside what is picked. An anchor comes
  // before control points that lie on it.
  int HitTestNode(PointF at, const PathPick& pick = {}, float reach = 4) const;
  // The nearest one that passes there.
  int HitTestSegment(PointF at, float width = 5) const;
  // An anchor takes its control points along, the start of a closed curve also its end.
  void MoveNode(int node, PointF to);
  void DragSegment(int segment, PointF distance);
  // On the segment, next to the point. The outline stays as it is where control points can keep it.
  // Answers the new node; −1 where there can be none.
  int AddNode(int segment, PointF at);
  // Into the segment that passes there.
  void AddNodeAtPoint(PointF at);
  void DeleteNode(int node);
  void MakeNodeCorner(int anchor);
  // The segment after the anchor.
  void MakeSegmentStraight(int anchor);
  void MakeNodeSmooth(int anchor);
  void MakeNodeSymmetrical(int anchor);
  // Kinks the outline there.
  void RoughenNode(int anchor);
  // Anchors, and the control points of what is picked on their lines. Sizes count in `pixel` page units.
  void DrawNodes(Canvas& canvas, const PathPick& pick, float pixel = 1) const;

  // --- Conversions (CurveConversions.cpp) ---
  // Straight lines and typed paths stay as they are.
  void ConvertToBezier();
  void ConvertToTypedPath();
  void ClosePath();
  void OpenPath();

  // --- Cutting and joining (CurveCuts.cpp) ---
  // Joins the others by whichever ends lie nearest. Ends that nearly meet become one node.
  void WeldCurves(std::span<const CCurveObject* const> others);
  // Cuts a closed figure along a stroke of page points from one place of its outline to another; more than
  // two make a chain of Beziers. What the curve loses comes back, on the page: a part of the figure with the
  // holes on its side. Empty when nothing was cut.
  VectorPath KnifeCut(std::vector<PointF> stroke);
  // A closed figure opens there. An open curve keeps what follows; the page points before come back, but for
  // typed paths, which keep both parts.
  std::vector<PointF> DeleteSegment(int segment);
  // The part up to the anchor, this curve keeps the rest. Null where nothing can be broken.
  std::unique_ptr<CCurveObject> BreakAt(int anchor);
  // A fillet or a chamfer at the corner between straight sides that lies at the page point. It reaches twice
  // the radius along both.
  void SmoothCorner(PointF at, bool isFillet, float radius, float reach = 4);

  // --- Brushes, by the area on the page that they cover (CurveBrushes.cpp). Closed curves only; false where
  // there is nothing to see of them, and the curve stays as it is ---
  // What lies under the brush is gone; nothing may be left.
  bool Erase(const VectorPath& area);
  // A stroke that starts inside pulls the outline out, one from outside pushes it in.
  bool Smudge(const VectorPath& area, PointF start);
  // Two nodes and a kink wherever the brush crosses the outline.
  bool Roughen(const VectorPath& area);
  // The anchor that a round brush of that size holds, made where the outline passes under it without one. −1
  // for none.
  int GrabOutline(PointF at, float size);

  std::unique_ptr<CDiagramObject> Clone() const override;
  void CorrectValues() override;
  void TakeOwnStyle(const CDiagramObject& source) override;
  // On the line; inside too, where the curve is closed or filled.
  bool HitTest(PointF point, float reach = 0) const override;
  bool ShowsAt(PointF point, float reach = 0) const override;
  void Render(Canvas& canvas, const ObjectLookup& page) const override;
  void DrawEffect(Canvas& canvas, const ObjectLookup& page) const override;
  void AddShapePath(VectorPath& path, const RectF& box) const override;
  // The outline by the curve's kind, without the solid of revolution.
  void AddCurvePath(VectorPath& path) const;
  // The figures of a flat contour.
  void AddContourPaths(VectorPath& outline) const;
  // The finished outline on the page.
  VectorPath PagePath() const;
  // Where there is no fill, but a kind that has ends.
  bool ShowsArrowheads() const;
  // With its arrowheads.
  Pen LinePen() const;

  // --- The stroke of a brush, which effects show in place of the line ---
  bool HasOwnColours() const override;
  void FillInside(Canvas& canvas, const VectorPath& area) const override;
  bool StrokeLines(Canvas&, const VectorPath&) const override { return true; }
  bool CoversArea() const override;
  void AddColoursTo(PictureKey& key) const override;
  float ReachBeyond() const override;

protected:
  void ResetForNewCopy() override;
  std::span<const TransformStep> TransformOrder() const override;
  void ApplyDistortion(VectorPath& path) const override;
  bool IsOutlineClosed() const override { return m_closed; }
  void ScaleContent(const QTransform& scale) override;
  float StrokeReach() const override;

private:
  void TakePagePoints(std::vector<PointF> points, float closingDistance);
  // The points with their types, one to one, for kinds that have control points.
  VectorPath NodePath() const;
  VectorPath SegmentPath() const;
  // A changed NodePath() becomes the curve's points.
  void TakeNodePath(const VectorPath& path);
  template <class Change>
  void ChangeNodes(Change change);
  void TakeNodes();
  // No segment that begins or ends at that anchor reaches farther.
  void ShortenSegmentsAt(PointF anchor, float farthest);
  // Pairs of an anchor and a control point that show beside what is picked.
  std::vector<std::pair<int, int>> ShownArms(const PathPick& pick) const;

  // Fits the frame to the points, and answers how far they moved from its corner.
  PointF FitFrame();
  // The same for all that counts from there.
  void ResetFrame();
  void WeldRepeat();
  void PaintFill(Canvas& canvas, const VectorPath& outline) const;

  std::vector<PointF> m_points;
  std::vector<std::uint8_t> m_types;
};

// For a curve that takes over the outline of a bent object: bending leaves more nodes than anybody can edit.
VectorPath WithFewNodes(const VectorPath& outline, const CDiagramObject& bent);
