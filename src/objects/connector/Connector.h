#pragma once

#include <array>
#include <span>

#include "objects/base/Arrowheads.h"
#include "objects/base/DiagramObject.h"
#include "objects/connector/ConnectorTable.h"
#include "objects/connector/LineCut.h"
#include "objects/text/LetterStyle.h"

// A line of text at the connector: free words, or what a dimension line measures.
struct ConnectorLabel {
  QString m_labelText;
  // Where the text is centred; as large as the text, or as what was typed into.
  Rect m_labelRect;
  ColorRef m_labelColor = 0;
  int m_labelAlignment = 1;  // of text frames; justified labels have no line under them
  int m_labelReserved = 0;
  // Measuring no longer changes the words.
  bool m_labelTyped = false;
  // Also on a line that runs down; older files have the words along it there.
  bool m_labelLevel = false;

  bool operator==(const ConnectorLabel&) const = default;
};

// One end of a connector and the object that it is joined to.
struct ConnectorEnd {
  ObjectId object;  // empty while the end is free
  // That object's bounds.
  Rect frame;
  // Where the line is fastened, in shares of the bounds.
  PointF anchor{0.5f, 0.5f};
  // How the object stood then, in such shares: the anchor turns with it.
  QTransform turn;
  // The line runs to its anchor, but only what lies outside the object is there to see.
  LineCut cut;
};

// What the mouse takes hold of: a point, a leg of the line or the label. −1 for none.
struct ConnectorPick {
  int point = -1;
  int segment = -1;
  bool isLabel = false;

  bool IsNothing() const { return point < 0 && segment < 0 && !isLabel; }
};

struct ConnectorHandle {
  int point;
  PointF at;
};

// Points are whole page units. These lie between them where turning and resizing left them, so that a line
// comes back to where it was.
struct ExactLine {
  std::vector<PointF> points;
  // About which it turns alone.
  PointF middle;
};

// What lies nearly above or beside the other end comes to do so. A short line doesn't shrink to a point.
void Straighten(Point fixed, Point& moved, int reach);

// The parts of a drawn connector.
struct ConnectorLines {
  // Ticks and extension lines.
  VectorPath plain;
  // Each figure has the arrowheads at its ends.
  VectorPath arrowed;
  // Where the label belongs.
  PointF middle;
};

// A line between two objects, a dimension line or a relation.
//
// The points are whole page units, the first and the last one are the ends. An end that is joined to an
// object lies where its anchor stands on that object, so FollowJoined() can be called at any time, whatever
// has moved.
class CConnector final : public CDiagramObject,
                         public ArrowheadStyle,
                         public ConnectorLabel,
                         public LetterStyle {
public:
  // As many as files hold.
  static constexpr int kMostPoints = 10;

  CConnector();
  // With the arrowheads of the kind, in the size that the settings give.
  CConnector(ConnectorKind kind, std::span<const Point> points);

  ConnectorKind m_connectorKind = ConnectorKind::Line;
  int m_baseShapeId = 104;
  std::array<Point, kMostPoints> m_points{};
  int m_pointCount = 2;
  // How far the user moved the middle leg of an elbow from the place that it takes by itself.
  int m_legShift = 0;
  // The start and the end.
  std::array<ConnectorEnd, 2> m_ends;
  // Whether they point at something inside what they are joined to, and are seen there.
  std::array<bool, 2> m_pointsInto{};

  ConnectorLabel& Label() { return *this; }
  const ConnectorLabel& Label() const { return *this; }
  ArrowheadStyle& Arrowheads() { return *this; }
  const ArrowheadStyle& Arrowheads() const { return *this; }

  // --- Points ---
  // Lays the kind's points out from those that the user gave: both ends, then what the kind takes.
  void InitPoints(std::span<const Point> points);
  Point& EndPoint(size_t end) { return m_points[static_cast<size_t>(end == 0 ? 0 : m_pointCount - 1)]; }
  // Beside that end.
  Point& Neighbour(size_t end) { return m_points[static_cast<size_t>(end == 0 ? 1 : m_pointCount - 2)]; }
  // Where the line of a dimension stands beside what it measures.
  void PlaceLine(Point at);
  void RecalcBounds();
  std::span<const Point> Points() const { return {m_points.data(), static_cast<size_t>(m_pointCount)}; }

  // --- Joining ---
  // Fastens an end at that place of the object, or at the middle of its nearest side when the place lies
  // beside it. Dimension lines stay free.
  void Attach(size_t end, const CDiagramObject& object, Point at);
  // Fastens an end to the object without moving it.
  void JoinWhereItStands(size_t end, const CDiagramObject& object);
  // That object was turned or mirrored with the line. Where it stays upright, the end goes round it.
  void TurnEnd(size_t end, const CDiagramObject& object, const QTransform& turn);
  // The end stays where it is to be seen.
  void Release(size_t end);
  std::vector<ObjectId*> Joins() override { return {&m_ends[0].object, &m_ends[1].object}; }
  void FollowJoined(const ObjectLookup& page) override;
  void JoinInstead(size_t end, const CDiagramObject& heir) override { JoinWhereItStands(end, heir); }
  void JoinCopies(const CDiagramObject& original, const QHash<ObjectId, ObjectId>& copies) override;

  // --- Editing with the mouse ---
  ConnectorPick Pick(PointF at, float reach) const;
  // An end goes with the mouse and lets go of its object.
  void MovePoint(int point, int dx, int dy);
  void MoveSegment(int segment, int dx, int dy);
  // Those of the line's corners that objects hide have none, and the ends have theirs where the line is seen
  // to end.
  std::vector<ConnectorHandle> Handles() const;
  // Those of the picked end, or both.
  void RemoveArrowhead(int point);
  void ReverseArrowheads();

  // --- Label ---
  std::vector<ObjectLetters> Letters() override { return {{this}}; }
  void ChangeLetters(const std::function<void()>& change) override;
  std::vector<ObjectText> Texts() const override;
  std::optional<ObjectText> FindText(const TextId& text) const override;
  std::optional<TextId> TextAt(PointF at, float reach = 0) const override;
  TextOnPage PlaceText(const TextId& text) const override;
  // The words as they are painted.
  QString ShownLabel() const { return LabelPrefix() + LabelWords(); }
  Font LabelFont() const;
  // Degrees clockwise.
  float LabelAngle() const;
  // Makes the label's frame as large as its words, about the same centre.
  void MeasureLabel();
  // A dimension line's words tell its length again.
  void Remeasure();
  bool IsInLabel(PointF at) const;

  ConnectorLines Lines() const;

  // --- Page object ---
  std::unique_ptr<CDiagramObject> Clone() const override;
  void CorrectValues() override;
  void Render(Canvas& canvas, const ObjectLookup& page) const override;
  void DrawEffect(Canvas& canvas, const ObjectLookup& page) const override { Render(canvas, page); }
  void AddShapePath(VectorPath& path, const RectF& box) const override;
  bool HitTest(PointF point, float reach = 0) const override;
  void MoveBy(int dx, int dy) override;
  void MoveResizeTo(const Rect& target) override;
  void RotateQuarterTurn(int degrees) override;
  // About a place of the page.
  void TurnLine(int degrees, PointF about);
  // Brings its points elsewhere on the page.
  void MapLine(const QTransform& transform);
  ExactLine Exactly() const;
  PointF Pivot() const override { return Exactly().middle; }
  void FlipVertically() override;
  void FlipHorizontally() override;

protected:
  std::span<const TransformStep> TransformOrder() const override { return {}; }
  void SetWords(const TextId& text, const QString& words) override;
  void ResetForNewCopy() override;
  RectF PaintedArea() const override;

private:
  CConnector(const CConnector&) = default;
  // Whatever changes the line takes the label along.
  template <class Change>
  void ChangeLine(Change change) {
    const PointF before = Lines().middle;
    change();
    FollowLine(before);
  }
  void FollowLine(PointF formerMiddle);
  // The legs between the ends.
  void Route();
  // After all points came elsewhere. What joins nothing stays as it is.
  void KeepWay();
  // Before elbows and corners that join nothing are turned askew.
  void BecomeSteps();
  // Lines that are nearly level or upright become so.
  void SnapStraight();
  void PaintLines(Canvas& canvas) const;
  // As that page tells lengths. Who edits means the one in front.
  QString LabelWords(Measure measure = Measure::Current()) const;
  TextOnPage PlaceLabel(Measure measure) const;
  // What tells a radius or diameter.
  QString LabelPrefix() const;
  // The anchor goes where the end was moved, as far as the object reaches.
  void SlideAnchor(size_t end);
  void FollowObject(size_t end, const CDiagramObject& object);
  void ChangeSides();
  bool FaceJoinedObjects();
  void RouteElbow(bool isUpright);
  VectorPath WholeLine() const;
  void CutEnds(const ObjectLookup& page);

  // Holds as long as it rounds to the points. No file keeps it.
  ExactLine m_exact;
};
