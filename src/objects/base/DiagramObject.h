#pragma once

#include <memory>
#include <mutex>
#include <span>

#include "objects/base/ObjectLookup.h"
#include "objects/base/Styles.h"
#include "platform/Canvas.h"
#include "platform/VectorPath.h"

class ExtrudeMesh;

enum class ObjectKind : int {
  Image = 1,
  Text = 2,
  Calendar = 3,
  Shape = 4,
  Curve = 5,
  Chart = 6,
  Table = 7,
  Symbol = 8,
  TextArt = 9,
  Mesh = 10,
  Connector = 11,
};

// Base of everything that lies on a page.
//
// An object on a page never changes: an edit clones it, changes the clone and puts that in its place. So
// every operation that asks or paints is const and safe on any thread, and what follows from the fields
// (outline, bounds, mesh) is computed at its first use and kept. Which objects are selected and which handle
// is grabbed are facts of the page and the tools.
class CDiagramObject : public OutlineStyle,
                       public FillStyle,
                       public EffectStyle,
                       public ThreeDStyle,
                       public DistortionStyle,
                       public RepeatStyle,
                       public ContourStyle,
                       public WarpStyle,
                       public LinkStyle,
                       public GroupStyle,
                       public ReservedValues {
public:
  virtual ~CDiagramObject();
  CDiagramObject& operator=(const CDiagramObject&) = delete;

  const ObjectKind m_objectKind;
  ObjectId m_id;
  QString m_name;
  // The frame in page units. Curves, symbols and meshes keep their points relative to its left and top.
  Rect m_rect;
  int m_layerIndex = 0;
  bool m_locked = false;

  // --- Whole groups of settings ---
  OutlineStyle& Outline() { return *this; }
  const OutlineStyle& Outline() const { return *this; }
  FillStyle& Fill() { return *this; }
  const FillStyle& Fill() const { return *this; }
  EffectStyle& Effect() { return *this; }
  const EffectStyle& Effect() const { return *this; }
  ThreeDStyle& ThreeD() { return *this; }
  const ThreeDStyle& ThreeD() const { return *this; }
  DistortionStyle& Distortion() { return *this; }
  const DistortionStyle& Distortion() const { return *this; }
  RepeatStyle& Repeat() { return *this; }
  const RepeatStyle& Repeat() const { return *this; }
  ContourStyle& Contour() { return *this; }
  const ContourStyle& Contour() const { return *this; }
  WarpStyle& Warp() { return *this; }
  const WarpStyle& Warp() const { return *this; }
  LinkStyle& Link() { return *this; }
  const LinkStyle& Link() const { return *this; }

  // --- Life ---
  // Exact, identifier included: what an edit step works on.
  virtual std::unique_ptr<CDiagramObject> Clone() const = 0;
  // Another object that looks the same, for the clipboard, duplicates and pattern copies.
  std::unique_ptr<CDiagramObject> CloneAsNew() const;
  // Brings values into the range that the object's outline can use. Runs before the object stands on a page.
  virtual void CorrectValues() {}
  // From now on the object stands on a page and no longer changes.
  void SettleOnPage();
  // Whether the object looks at others of its page.
  virtual bool HasLinks() const { return m_linked || m_blendStart || m_blendEnd; }
  virtual bool IsLinkedTo(const CDiagramObject& other) const;
  virtual void ReleaseLinkTo(const CDiagramObject& other);
  // What lies on the page shows in this object, as in a lens: whatever changes there, it is painted again.
  virtual bool ShowsOthers() const { return false; }

  // --- Painting ---
  // Everything of the object: clip link, effect, fill and outline.
  virtual void Draw(Canvas& canvas, const ObjectLookup& page) const;
  // Fill and outline without the effects that replace them.
  virtual void Render(Canvas& canvas, const ObjectLookup& page) const = 0;
  // All that Draw can reach, in page units: bounds, stroke, shadow, blur, reflection, copies.
  virtual Rect PaintedExtent(const ObjectLookup& page) const;

  // --- Outline ---
  // Where the object's own points count from: {0, 0}, or left and top of the frame for kinds that keep them
  // relative.
  virtual PointF Origin() const { return {}; }
  // The plain outline in a box, in the object's own coordinates.
  virtual void AddShapePath(VectorPath& path, const RectF& box) const = 0;
  // Distortion, envelope, corners, rotation, flips and repeats. The reference stands for the frame where
  // given.
  virtual void ApplyTransforms(VectorPath& path, const RectF* reference = nullptr) const;
  // Outline and transforms together, for the frame.
  VectorPath BuildOutlinePath() const;
  // The same, kept once the object stands on a page.
  std::shared_ptr<const VectorPath> OutlinePath() const { return Kept().outline; }
  // Bounds of the transformed outline, relative to Origin().
  RectF TransformedFrame() const { return Kept().frame; }
  // The frame as the object's own points see it.
  RectF OwnBox() const { return ToFloat(m_rect).MovedBy(-Origin().x, -Origin().y); }

  // --- Place (DiagramObjectGeometry.cpp) ---
  Rect GetBoundRect() const;
  Rect GetEnvelopeBoundRect() const;
  virtual void MoveBy(int dx, int dy);
  virtual void MoveResizeTo(const Rect& target);
  // Whether a click at that point means the object.
  virtual bool HitTest(PointF point) const;
  // Handle numbers run from 0, −1 for none.
  int HitTestCornerHandle(PointF point) const;
  void MoveCornerHandle(int handle, PointF to);
  int HitTestEnvelopeHandle(PointF point) const;
  void MoveEnvelopeHandle(int handle, PointF to);
  void DrawCornerFrame(Canvas& canvas) const;

  // --- Transforms, each in place (DiagramObjectTransforms.cpp, RepeatPatterns.cpp) ---
  void ApplyEnvelope(VectorPath& path) const;
  VectorPath BuildEnvelopeOutline() const;
  void WarpPathToCorners(VectorPath& path) const;
  void RotatePath(VectorPath& path) const;
  void FlipPath(VectorPath& path) const;
  void ApplyRepeat(VectorPath& path) const;
  void ApplyCircularPattern(VectorPath& path) const;
  void ApplyRectangularPattern(VectorPath& path) const;
  void ApplySpiralPattern(VectorPath& path) const;

  // --- Painters (OutlinePainter.cpp, EffectPainters.cpp, PatternFill.cpp) ---
  // Colour, width and every setting of the outline.
  Pen OutlinePen() const;
  void ApplyPenStyle(Pen& pen) const;
  virtual void DrawOutline(Canvas& canvas) const;
  virtual void FillBlend(Canvas& canvas) const;
  void FillRadialSpot(Canvas& canvas, const VectorPath& outline) const;
  void PaintPatternFill(Canvas& canvas) const;
  void DrawSoftShadow(Canvas& canvas, const VectorPath& outline) const;
  void DrawCastShadow(Canvas& canvas) const;
  void DrawBlurEffect(Canvas& canvas) const;
  // The inner shadow, which paints the fill too.
  virtual void FillShape(Canvas& canvas) const;
  void DrawExtrusion(Canvas& canvas) const;
  // Null while the mode is another or the outline has too many points.
  std::shared_ptr<const ExtrudeMesh> ExtrusionMesh() const { return Kept().mesh; }
  // Leaves the brush unchanged unless the fill is a path gradient.
  virtual void SetupPathGradient(PathGradientBrush& brush) const;

  // --- Gradient handles (FillHandles.cpp); numbers run from 1, 0 for none ---
  void InitFillHandles();
  int HitTestFillHandle(PointF point) const;
  void DragFillHandle(int handle, PointF to);
  void SetFillHandleColor(int handle, ColorRef color, int alpha);
  void DrawFillHandles(Canvas& canvas, int grabbed) const;

protected:
  explicit CDiagramObject(ObjectKind kind);
  // Copies every field. What follows from them is computed anew.
  CDiagramObject(const CDiagramObject& source);
  // What a new object does not take over from the one it was copied from.
  virtual void ResetForNewCopy() {}

private:
  struct Derived {
    std::shared_ptr<const VectorPath> outline;
    RectF frame;
    std::shared_ptr<const ExtrudeMesh> mesh;
  };
  struct KeptOnPage {
    std::once_flag once;
    Derived derived;
  };

  Derived Derive() const;
  Derived Kept() const;

  std::unique_ptr<KeptOnPage> m_kept;
};
