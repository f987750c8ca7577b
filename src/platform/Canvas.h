#pragma once

#include <functional>
#include <memory>
#include <optional>

#include <QPainter>

#include "platform/Brush.h"
#include "platform/Geometry.h"
#include "platform/Pen.h"
#include "platform/Picture.h"
#include "platform/Text.h"
#include "platform/VectorPath.h"

class Metafile;
class PaintRecorder;

enum class ClipMode { Replace, Intersect, Unite, Exclude };

// Where everything is painted: a window's tile, a picture, a sheet of paper or a PDF page, all in page units.
//
// The transform that the painter has when the canvas is made is its base: the view's zoom and scroll
// position. "No transform" always means that one. Painters leave transform and clip as they found them; a
// CanvasState puts both back. Each thread paints on a canvas of its own.
class Canvas {
public:
  explicit Canvas(QPainter& painter);

  // --- Transform: each call acts before those already made, on what is painted next ---
  void Transform(const QTransform& matrix);
  void Translate(float dx, float dy);
  void Rotate(float angle, PointF centre);

  // Strokes of an odd number of pixels lie between the pixels' edges. What is filled below one goes with it,
  // or the ground shows between both along slanted edges.
  void GoWithStroke(float width);

  // --- Clip ---
  void Clip(const VectorPath& path, ClipMode mode = ClipMode::Replace);
  void Clip(const RectF& box, ClipMode mode = ClipMode::Replace);
  // Back to what the canvas was made with.
  void ResetClip();

  // --- Painting ---
  void Fill(const VectorPath& path, const Brush& brush);
  void Fill(const RectF& box, const Brush& brush);
  void Stroke(const VectorPath& path, const Pen& pen);
  // The part of the picture into the box; an empty part is all of it.
  void Draw(const Picture& picture, const RectF& box, const RectF& part = {}, float opacity = 1);
  // Figure by figure, for devices that keep drawings sharp.
  void Draw(const Metafile& drawing, const RectF& box);
  // A box of no size places the text about its point. A box as high as one line never clips it.
  void DrawText(const QString& text, const Font& font, const RectF& box, const Brush& brush,
                const TextFormat& format = {});

  // Device pixels a page unit, where the canvas stands now. On paper and in PDF one page unit counts as a
  // pixel.
  float Scale() const { return m_scale; }
  // Pictures made for this canvas should have that many pixels a page unit.
  float PictureScale() const { return m_pictureScale; }
  // The nearest place where a pixel of the canvas begins: pictures that lie there stay sharp.
  PointF OnWholePixel(PointF place) const;
  // Paper, PDF and drawings for other programs, which have no pixels of their own.
  bool IsVector() const { return m_device.isVector; }
  // Page units that can still be painted: what lies outside may be left out.
  RectF VisibleArea() const { return m_visible; }

private:
  friend class CanvasState;
  friend class CanvasPart;

  // All clips and all that is painted pixel by pixel is reckoned in pixels: those of the device, or on paper
  // and in PDF finer ones that pictures are made for.
  struct Device {
    bool isVector = false;
    float pixelsPerUnit = 1;  // on vector devices
    QTransform baseToPixels;
    QTransform pixelsToPainter;
    QRectF area;  // in pixels
  };
  static Device DeviceOf(const QPainter& painter);

  void ApplyTransform();
  void ApplyClip();
  void UpdateVisibleArea();
  bool IsVisible(const VectorPath& path, float margin) const;
  // How far a stroke is moved to fill whole rows of pixels.
  double StrokeShift(float width) const;

  // Calls `paint` with the path, or with parts of it that together give the same pixels much sooner.
  void PaintInTiles(const VectorPath& path, float reach, const std::function<void(const VectorPath&)>& paint);
  void FillArea(const VectorPath& path, const Brush& brush);
  void FillArea(const VectorPath& path, const LinearGradientBrush& brush);
  void FillArea(const VectorPath& path, const PathGradientBrush& brush);
  void FillArea(const VectorPath& path, const HatchBrush& brush);
  // False where the toolkit does it in good time. `brushToPixels` is what the brush is placed by.
  bool FillDense(const VectorPath& path, const QBrush& brush, const QTransform& brushToPixels);
  bool FillDense(const VectorPath& path, const QBrush& brush);
  bool IsDenseHere(const VectorPath& path) const;
  // With an image that has one pixel a pixel, whatever the transform.
  void FillWithPixels(const VectorPath& path, const QBrush& pixels);
  // The pixels that painting the path can touch.
  QRect PixelsOf(const VectorPath& path) const;

  QPainter& m_painter;
  // Null unless the device takes down a drawing.
  PaintRecorder* const m_recorder;
  const Device m_device;
  // The clip that the painter came with, in pixels. All others lie within it.
  std::optional<QPainterPath> m_baseClip;

  QTransform m_transform;
  // In pixels; null for none. The canvas combines clips itself, since the toolkit can neither unite nor
  // exclude.
  std::shared_ptr<const VectorPath> m_clip;

  // --- Follows from transform and clip ---
  QTransform m_toPixels;
  double m_shift = 0;  // while a stroke is painted
  double m_gone = 0;   // with a stroke
  float m_scale = 1;
  float m_pictureScale = 1;
  RectF m_visible;
};

// Keeps transform and clip of a canvas and puts them back at the end of its scope.
class CanvasState {
public:
  explicit CanvasState(Canvas& canvas);
  ~CanvasState();
  CanvasState(const CanvasState&) = delete;
  CanvasState& operator=(const CanvasState&) = delete;

private:
  Canvas& m_canvas;
  const QTransform m_transform;
  const std::shared_ptr<const VectorPath> m_clip;
  const double m_gone;
};

// Names what is painted in its scope for drawings that keep such names: a bar of a chart, a cell of a table.
class CanvasPart {
public:
  // "_Text", 3, 4 is "_Text_3_4"; numbers below 0 are left out.
  CanvasPart(const Canvas& canvas, const char* name, int first = -1, int second = -1);
  ~CanvasPart();
  CanvasPart(const CanvasPart&) = delete;
  CanvasPart& operator=(const CanvasPart&) = delete;

private:
  PaintRecorder* const m_recorder;
};
