#pragma once

#include "objects/base/DiagramObject.h"
#include "objects/image/ImageSource.h"
#include "objects/image/TornOutline.h"

enum class FrameShape : int { Plain = 0, RoundRectangle = 1, Ellipse = 2 };
enum class BorderStyle : int { None = 0, Line = 1, Mat = 2 };

// How an image is framed. The border has the width and colour of the outline, the shadow the colour and alpha
// of the shadow.
struct ImageFrameStyle {
  FrameShape m_frameShape = FrameShape::Plain;
  BorderStyle m_borderStyle = BorderStyle::None;
  bool m_tornEdgeOn = false;
  TornEdge m_tornEdge = TornEdge::None;
  int m_tornEdgeDepth = 20;
  bool m_imageShadowOn = false;
  int m_imageShadowDirection = 0;  // 0 down-right, then clockwise to 3 up-right, 4 right below
  int m_imageShadowSize = 0;
  // What the Fade Edge dialog shows again. Round frames fade to white over that width.
  std::array<int, 4> m_fadedSides{};  // left, top, right, bottom
  int m_edgeFadeWidth = 0;
  int m_edgeFadeCurve = 2;

  bool operator==(const ImageFrameStyle&) const = default;
};

// A picture from a file. An image without one is a frame that takes the next picture dropped on it.
class CImageObject final : public CDiagramObject, public ImageSource, public ImageFrameStyle {
public:
  CImageObject();

  ImageSource& Source() { return *this; }
  const ImageSource& Source() const { return *this; }

  // The picture as its file has it; the frame stays.
  void Take(const PictureFile& file);
  void LoadImageFile(const QString& path) { Take(PictureFile(path)); }
  bool HasPicture() const { return !m_file.IsEmpty(); }
  // They can be changed, cut and traced. A drawing has none.
  bool HasPixels() const { return HasPicture() && !IsMetafile(); }
  // It fills its frame, so that borders, ovals and torn edges suit it: no PNG with see-through parts, which
  // has an outline of its own.
  bool IsPhoto() const { return HasPixels() && !HasOwnOutline(); }
  bool HasOwnOutline() const { return m_file.HasEnding("png") && !m_file.IsOpaque(); }
  // Plain photos have theirs in the pixels.
  bool HasSoftEdge() const { return m_frameShape != FrameShape::Plain && m_edgeFadeWidth > 0; }

  // Lengths count in page units: a photo of many pixels shown small looks as much changed as a small one.
  void EditPixels(PixelEdit edit);
  float PixelsPerPageUnit() const;
  // 1 for a colour that stays as it is.
  void SetChannelGamma(float red, float green, float blue);
  // As the style asks for it; round frames fade by themselves.
  void FadeEdges();
  // Round the photo, which stays where it is.
  void AddFrame(int frame);
  // The frame gets smaller or larger with the number of pixels.
  void Resample(Point size);

  std::unique_ptr<CDiagramObject> Clone() const override;
  void CorrectValues() override;
  void SetContent(const QString& path) override { LoadImageFile(path); }
  std::vector<PictureFile*> Files() override;
  bool IsEmptyFrame() const { return !HasPicture() || m_file.IsLost(); }
  // As in shapes, the next photo takes the place of one in a round frame.
  bool TakesDroppedPicture() const override { return IsEmptyFrame() || m_frameShape != FrameShape::Plain; }

  void Render(Canvas& canvas, const ObjectLookup& page) const override;
  void DrawEffect(Canvas& canvas, const ObjectLookup& page) const override { Render(canvas, page); }
  void AddShapePath(VectorPath& path, const RectF& box) const override;
  bool HitTest(PointF point, float reach = 0) const override;
  RectF SeenIn(const QTransform& fromPage) const override;

  // The pixels turn and the frame changes sides with them.
  void RotateQuarterTurn(int degrees) override;
  void FlipVertically() override { Mirror(false); }
  void FlipHorizontally() override { Mirror(true); }

protected:
  std::span<const TransformStep> TransformOrder() const override;
  RectF PaintedArea() const override;

private:
  CImageObject(const CImageObject&) = default;

  void Mirror(bool across);
  Picture PictureFor(const Canvas& canvas) const;
  // False where only its pixels can be shown.
  bool DrawSharp(Canvas& canvas) const;
  void DrawPlaceholder(Canvas& canvas) const;
  void DrawShapeShadow(Canvas& canvas, const VectorPath& outline) const;
  // A border with white between it and the photo, all of it outside.
  bool HasMat() const;
  // How far the border reaches beyond the photo.
  float BorderReach() const;
  void DrawBorder(Canvas& canvas, const VectorPath& outline) const;
};
