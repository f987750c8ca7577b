#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <span>

#include <QHash>

#include "objects/base/ObjectKinds.h"
#include "objects/base/ObjectLookup.h"
#include "objects/base/ObjectText.h"
#include "objects/base/PulledFrame.h"
#include "objects/base/Styles.h"
#include "platform/Canvas.h"
#include "platform/VectorPath.h"

class ExtrudeMesh;
struct ObjectLetters;
struct TextOnPage;

// One step from the plain outline to the one that is turned and mirrored.
enum class TransformStep { Distortion, Envelope, Corners, FirstTurn, Repeat, Tilt };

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
                       public TurnStyle,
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
  // What resizing its group rounded, and how far that went (Stretching.h). No file holds this.
  std::vector<RoundedLength> m_roundedLengths;
  StretchedFrame m_stretched;
  PulledFrame m_pulled;

  // --- Whole groups of settings ---
  OutlineStyle& Outline() { return *this; }
  const OutlineStyle& Outline() const { return *this; }
  FillStyle& Fill() { return *this; }
  const FillStyle& Fill() const { return *this; }
  EffectStyle& Effect() { return *this; }
  const EffectStyle& Effect() const { return *this; }
  DistortionStyle& Distortion() { return *this; }
  const DistortionStyle& Distortion() const { return *this; }
  RepeatStyle& Repeat() { return *this; }
  const RepeatStyle& Repeat() const { return *this; }
  ContourStyle& Contour() { return *this; }
  const ContourStyle& Contour() const { return *this; }
  TurnStyle& OwnTurn() { return *this; }
  const TurnStyle& OwnTurn() const { return *this; }
  WarpStyle& Warp() { return *this; }
  const WarpStyle& Warp() const { return *this; }
  LinkStyle& Link() { return *this; }
  const LinkStyle& Link() const { return *this; }
  GroupStyle& Group() { return *this; }
  const GroupStyle& Group() const { return *this; }

  // --- Life ---
  // Exact, identifier included: what an edit step works on.
  virtual std::unique_ptr<CDiagramObject> Clone() const = 0;
  // Another object that looks the same, for the clipboard, duplicates and pattern copies.
  std::unique_ptr<CDiagramObject> CloneAsNew() const;
  // Brings values into the range that the object's outline can use. Runs before the object stands on a page.
  // An override calls its base's, too.
  virtual void CorrectValues();
  // From now on the object stands on a page and no longer changes.
  void SettleOnPage();
  // Whether the object looks at others of its page.
  virtual bool HasLinks() const { return m_linked || m_blendStart || m_blendEnd; }
  virtual bool IsLinkedTo(const CDiagramObject& other) const;
  // Whether a connector may be joined to it.
  virtual bool TakesConnectors() const { return m_objectKind != ObjectKind::Connector; }
  // --- Objects that join others ---
  // Where it keeps the names of those that it can join, in an order that stays. Empty names join none.
  virtual std::vector<ObjectId*> Joins() { return {}; }
  // What this one joins. Whenever those change or leave the page, it follows in the same edit.
  std::vector<ObjectId> JoinedObjects() const;
  virtual void FollowJoined(const ObjectLookup&) {}
  // One that it joined has become part of another.
  virtual void JoinInstead(size_t place, const CDiagramObject& heir) { *Joins()[place] = heir.m_id; }
  // The original's joined objects were copied too: `copies` has their new identifiers.
  virtual void JoinCopies(const CDiagramObject& original, const QHash<ObjectId, ObjectId>& copies) {
    (void)original, (void)copies;
  }
  // What only this kind has of its look, from another object of the kind.
  virtual void TakeOwnStyle(const CDiagramObject&) {}
  // All letters of its texts, by which commands, dialogs and scaling find them.
  virtual std::vector<ObjectLetters> Letters();
  // The one way to change them: whatever follows from them, follows.
  virtual void ChangeLetters(const std::function<void()>& change) { change(); }
  // --- Texts ---
  // All that its user wrote on it and that shows, in reading order.
  virtual std::vector<ObjectText> Texts() const { return {}; }
  // Also one that Texts() passes over, as there is nothing in it yet.
  virtual std::optional<ObjectText> FindText(const TextId& text) const;
  // The one that is typed into after a click there.
  virtual std::optional<TextId> TextAt(PointF at, float reach = 0) const;
  // Puts other words in place of some, and gives the text the room that it needs. False when files couldn't
  // hold the result: then nothing changes.
  virtual bool ReplaceWords(const TextId& text, qsizetype start, qsizetype length, const QString& words);
  // Where its letters stand, as Draw() paints them.
  virtual TextOnPage PlaceText(const TextId& text) const;
  // The text that is being typed shows whole, also where its box has no room for it. No file holds this.
  std::optional<TextId> m_typedText;

  // --- Pictures ---
  // All that it shows from files, in an order that its fields alone decide.
  virtual std::vector<PictureFile*> Files();
  std::vector<const PictureFile*> ShownFiles() const;
  // The words of a text, the picture file of an image: what comes from outside the page.
  virtual void SetContent(const QString&) {}
  // A picture dropped on the object goes into it, in place of the photo that it shows already.
  virtual bool TakesDroppedPicture() const;
  // What lies on the page shows in this object, as in a lens: whatever changes there, it is painted again.
  virtual bool ShowsOthers() const { return false; }

  // --- Painting ---
  // Everything of the object: clip link, effect, fill and outline.
  void Draw(Canvas& canvas, const ObjectLookup& page) const;
  // Whether it paints its finished outline. Others paint in their frame, on a canvas that is turned already.
  bool PaintsOutline() const { return Kinds(Can::Fill).Has(m_objectKind); }
  // Narrows the clip to what the object's link leaves visible.
  void ClipToLinkedObject(Canvas& canvas, const ObjectLookup& page) const;
  // The effect around or in place of the object's own paint; finished outlines count from Origin().
  virtual void DrawEffect(Canvas& canvas, const ObjectLookup& page) const;
  // Fill and outline without the effects that replace them.
  virtual void Render(Canvas& canvas, const ObjectLookup& page) const = 0;
  // Each copy of a repeat as an object that looks so, the lowest first. Any other object comes alone, as do
  // solids, blends and lines that run on from copy to copy. Those that show nothing in the area `seen`, which
  // counts from Origin(), are left out.
  void ForEachCopy(const std::function<void(const CDiagramObject&)>& use, const RectF* seen = nullptr) const;
  // The area that effects see of it (OwnColours.h), kept from its first use once the object stands on a page.
  VectorPath KeepArea(const std::function<VectorPath()>& find) const;
  // All that Draw can reach, in page units: bounds, stroke, shadow, blur, reflection, copies, blend steps.
  Rect PaintedExtent(const ObjectLookup& page) const;

  // --- Outline ---
  // Where the object's own points count from: left and top of the frame for kinds that keep a list of points,
  // else {0, 0}. Outline, corner handles, envelope points and radial spot all count from there; the gradient
  // handles are page units for every kind.
  PointF Origin() const { return KeepsPoints() ? ToFloat(Point{m_rect.left, m_rect.top}) : PointF{}; }
  // Whether the outline is a list of points rather than made for a box.
  bool KeepsPoints() const {
    return m_objectKind == ObjectKind::Curve || m_objectKind == ObjectKind::Symbol ||
           m_objectKind == ObjectKind::Mesh;
  }
  // The plain outline in a box, in the object's own coordinates.
  virtual void AddShapePath(VectorPath& path, const RectF& box) const = 0;
  // All steps of TransformOrder() that the object asks for, then its turn: what counts from Origin() comes to
  // where it shows.
  void ApplyTransforms(VectorPath& path) const;
  // Outline and transforms together, for the frame.
  VectorPath BuildOutlinePath() const;
  // The same, kept once the object stands on a page.
  std::shared_ptr<const VectorPath> OutlinePath() const { return Follow(&Derived::outline); }
  // Bounds of the transformed outline, relative to Origin(); those of the solid where it is drawn as one.
  RectF TransformedFrame() const { return Follow(&Derived::frame); }
  // The frame as the object's own points see it.
  RectF OwnBox() const { return ToFloat(m_rect).MovedBy(-Origin().x, -Origin().y); }

  // --- Place (DiagramObjectGeometry.cpp) ---
  // `m_rect` is the frame before the object is turned and mirrored about the middle of it, alone and in a
  // group alike. This brings the frame and all that counts in it to where one sees it, page units both; it is
  // the identity for what stands upright:
  //
  //   Mapped(photo.ToPage(), corner)            where one sees a place of the photo's frame
  //   Mapped(photo.ToPage().inverted(), click)  what one points at, in the photo's frame
  QTransform ToPage() const;
  // The same for what counts from Origin().
  QTransform Turned() const;
  bool IsTurned() const { return m_rotation % 360 != 0; }
  // Where one sees the middle of the frame, also between whole units.
  PointF Middle() const { return ToFloat(m_rect).Centre() + m_rest; }
  void MoveMiddleTo(PointF place);
  // The middle of its finished outline, which may lie beside that.
  PointF SeenMiddle() const;
  // About which it turns and is mirrored, where it does so alone: the middle of what one sees.
  virtual PointF Pivot() const { return SeenMiddle(); }
  // The one way to change the frame of something turned: `change` finds it upright, and what it leaves in its
  // place on the frame stays where one sees it.
  void ChangeFrame(const std::function<void()>& change);
  // What the user sees as the object's place.
  Rect GetBoundRect() const;
  // The same before it is turned and mirrored.
  Rect UprightBounds() const;
  // What counts where objects are measured and arranged: the bounds without the room round lists of points.
  Rect SeenFrame() const;
  Rect GetEnvelopeBoundRect() const;
  // Those of the finished outline on a page that is turned.
  RectF BoundsIn(const QTransform& fromPage) const;
  // Those of what one sees there: the frame of a text is mostly wider and higher than its words.
  virtual RectF SeenIn(const QTransform& fromPage) const { return BoundsIn(fromPage); }
  // Takes along all that is kept in page units.
  virtual void MoveBy(int dx, int dy);
  // Makes the target the object's bounds (GetEnvelopeBoundRect() while it has an envelope). Kinds with
  // content of their own scale it in ScaleContent().
  virtual void MoveResizeTo(const Rect& target);
  // Scales the frame and what belongs to it as one box is scaled into another.
  void ScaleFrame(const RectF& before, const RectF& after);
  // The same by that much, upright; its middle comes to that place.
  void ScaleFrame(Growth growth, PointF middle);
  // By that much where one sees it; its left and top stay. Answers how much it was in whole units.
  Growth GrowFrame(Growth seen);
  // By 90 or −90 degrees. Kinds that turn their content instead override it, as they do for the flips.
  virtual void RotateQuarterTurn(int degrees);
  virtual void FlipVertically() { m_flipVertical = !m_flipVertical; }
  virtual void FlipHorizontally() { m_flipHorizontal = !m_flipHorizontal; }
  // Whether one of its sides drops or rises, as some styles in space ask.
  bool IsTilted() const;
  // What is about to be repeated or tilted keeps the way it stands: its copies do so, in level rows.
  void TurnFirst();
  // Whether a click at that point may mean the object: where it shows, and in an empty inside. What lies no
  // farther beside it than `reach` counts, too. Whoever asks for a click takes FindObjectAt().
  virtual bool HitTest(PointF point, float reach = 0) const;
  // Whether the object shows there: an unfilled shape is hit within its outline, too, but shows only its
  // lines.
  virtual bool ShowsAt(PointF point, float reach = 0) const { return HitTest(point, reach); }

  // --- Transforms, each in place (DiagramObjectTransforms.cpp) ---
  void ApplyEnvelope(VectorPath& path) const;
  void WarpPathToCorners(VectorPath& path) const;

  // --- Painters (OutlinePainter.cpp, EffectPainters.cpp, PatternFill.cpp) ---
  // Colour, width and every setting of the outline.
  Pen OutlinePen() const;
  void ApplyPenStyle(Pen& pen) const;
  // How far the outline's stroke reaches beyond the outline: joins, caps, arrowheads, brushes.
  virtual float StrokeReach() const;
  virtual void DrawOutline(Canvas& canvas) const;
  virtual void FillBlend(Canvas& canvas) const;
  // The inner shadow, which paints the fill too.
  virtual void FillShape(Canvas& canvas) const;
  // The solid, on a canvas that counts from Origin(). Nothing while there is no mesh.
  void DrawExtrusion(Canvas& canvas) const;
  // Null while the mode is another, and for an outline of too many points: then the object is painted flat.
  std::shared_ptr<const ExtrudeMesh> ExtrusionMesh() const { return Follow(&Derived::mesh); }
  // Leaves the brush unchanged unless the fill is a path gradient.
  virtual void SetupPathGradient(PathGradientBrush& brush) const;

protected:
  // Objects on a page never change: what follows from their fields may be kept.
  bool IsOnPage() const { return m_kept != nullptr; }
  explicit CDiagramObject(ObjectKind kind);
  // Copies every field. What follows from them is computed anew.
  CDiagramObject(const CDiagramObject& source);
  // What ReplaceWords() does to a text that exists. The words fit.
  virtual void SetWords(const TextId& text, const QString& words) { (void)text, (void)words; }
  // What a new object does not take over from the one it was copied from.
  virtual void ResetForNewCopy() {}

  // --- Copies of a repeat (RepeatPatterns.cpp) ---
  bool HasCopies() const;
  // Whether one of them says so of that point.
  bool IsAnyCopy(bool (CDiagramObject::*test)(PointF, float) const, PointF point, float reach) const;

  // --- What tells kinds apart on the way to the finished outline ---
  virtual std::span<const TransformStep> TransformOrder() const;
  virtual void ApplyDistortion(VectorPath&) const {}
  // Whether an envelope replaces the outline instead of bending it.
  virtual bool IsEnvelopeTheOutline() const { return false; }
  // How far the tilt moves the corners, right and down at the top left.
  virtual PointF TiltReach() const { return {m_threeDDepth, 2 * m_threeDDepth}; }
  // A solid made from an open outline has no front and back.
  virtual bool IsOutlineClosed() const { return true; }
  // Lays the frame round points that count from Origin(), whole units towards zero. Answers how far its
  // corner moved away from them.
  PointF LayFrameRound(std::span<const PointF> points);
  // Scales what the object keeps relative to its frame, which is scaled alike. Points come to where they lie
  // exactly, beside the whole units of the frame.
  virtual void ScaleContent(const QTransform&) {}
  // All that the object's painters can reach without a look at other objects, in page units.
  virtual RectF PaintedArea() const;

private:
  struct Derived {
    std::shared_ptr<const VectorPath> outline;
    std::shared_ptr<const ExtrudeMesh> mesh;
    RectF frame;
    RectF upright;  // of the outline before it is turned and mirrored
  };
  struct KeptOnPage {
    std::once_flag once;
    std::once_flag paintedOnce;
    std::once_flag areaOnce;
    Derived derived;
    Rect painted;
    VectorPath area;
  };

  // Whether the outline is another than AddShapePath() gives, however it is turned.
  bool IsReshaped() const;
  Rect BoundsOf(const RectF& outline, bool isTransformed) const;
  // All steps of TransformOrder().
  void Reshape(VectorPath& path, const RectF& box) const;
  Rect ResizedBounds() const;
  void KeepPulledEdges(const Rect& before, const Rect& target);
  bool LiesOnSide() const;
  void ApplyStep(TransformStep step, VectorPath& path, const RectF& box) const;
  void TiltPath(VectorPath& path, const RectF& box) const;
  // Copies of a path where the pattern has those of the whole outline. `plain` is the path before it was
  // bent: circles and spirals repeat that.
  void Multiply(VectorPath& path, VectorPath plain, const RectF& box) const;
  // From the object's own outline to its copies, before they are turned together.
  std::vector<QTransform> CopyPlaces(const RectF& box) const;
  std::vector<QTransform> PlacesInCircle(const RectF& box) const;
  RectF TileBounds(const RectF& box) const;
  std::vector<QTransform> PlacesOfTiles(const RectF& box) const;
  std::vector<QTransform> PlacesInSpiral(const RectF& box) const;
  // Of a copy before it is placed, and how far its lines and effects reach beyond that.
  struct CopyExtent {
    RectF outline;
    float reach;
    bool IsInSight(const QTransform& place, const RectF& seen) const;
  };
  CopyExtent ExtentOfCopy() const;
  bool JoinsCopies() const;
  bool PrepareExtrusionOutline(VectorPath& path) const;
  std::shared_ptr<const ExtrudeMesh> BuildExtrusionMesh(const VectorPath& outline) const;
  RectF FrameOf(const VectorPath& outline, const ExtrudeMesh* mesh) const;
  Derived Derive() const;
  // One value that follows from the fields, kept from its first use once the object stands on a page.
  template <class Value>
  Value Follow(Value Derived::*value) const {
    return m_kept ? Kept().*value : Derive().*value;
  }
  const Derived& Kept() const;
  Rect PaintedAlone() const;

  std::unique_ptr<KeptOnPage> m_kept;
  // Of one copy of a repeat: from the frame to the page, in place of its turn. No file holds this.
  std::optional<QTransform> m_copyPlace;
  size_t m_copies = 1;  // that there are of it
};
