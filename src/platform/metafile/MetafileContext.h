#pragma once

#include <optional>

#include <QHash>
#include <QPainter>

#include "platform/metafile/MetafileState.h"

// What the records of both kinds of metafile act on: it keeps their state and paints. "The picture" counts in
// page units from the top left of the drawing; the painter comes with that.
class MetafileContext {
public:
  // `toPicture` leads there from the pixels of the device that the drawing was made for.
  MetafileContext(QPainter& painter, const QTransform& toPicture);
  ~MetafileContext();
  MetafileContext(const MetafileContext&) = delete;
  MetafileContext& operator=(const MetafileContext&) = delete;

  MetafileState& State() { return m_state; }
  // To be called after the state's mapping or world has changed.
  void MappingChanged();
  void SetMapMode(int mode);
  void Save();
  // The last but so many, counted from -1; above 0 from the first one.
  void Restore(int which);

  // --- Objects by their number ---
  void Keep(quint32 number, MetafileObject object) { m_objects.insert(number, std::move(object)); }
  // For files that don't name it: the lowest one that is free.
  void KeepNext(MetafileObject object);
  void Forget(quint32 number);
  void Select(quint32 number);
  template <class Object>
  const Object* Find(quint32 number) const {
    const auto found = m_objects.constFind(number);
    return found == m_objects.cend() ? nullptr : std::get_if<Object>(&*found);
  }

  // --- Figures in the drawing's own units. In a bracket of records that make a path they go into that ---
  enum class Paints { PenAndBrush, Pen };
  void Draw(const QPainterPath& figure, Paints paints = Paints::PenAndBrush);
  void MoveTo(QPointF place);
  // Lines that follow one another are one figure.
  void LineTo(const QPolygonF& places);
  void CurveTo(const QPolygonF& places);
  enum class ArcEnd { Open, Chord, Pie, FromPosition };
  // Between the rays from the middle to two places.
  void DrawArc(const QRectF& box, QPointF from, QPointF to, ArcEnd end);
  // Ends the lines that have been collected. To be called before anything else happens.
  void EndLines();

  // --- Paths ---
  void BeginPath();
  void EndPath() { m_isPathOpen = false; }
  void CloseFigure();
  void PaintPath(bool fills, bool strokes);
  QPainterPath TakePath();

  // --- Clip ---
  enum class Clip { Intersect, Unite, Exclusive, Subtract, Replace };
  void ClipTo(const QPainterPath& areaOnPicture, Clip how);
  void ResetClip();
  void MoveClip(QPointF way);

  // --- Areas and pictures ---
  void Fill(const QPainterPath& areaOnPicture, const QBrush& brush);
  void FillBox(const QRectF& box, const QBrush& brush) { Fill(ToPicture(box), brush); }
  // Without a picture the rule of the copy says what the box is filled with.
  void Draw(const QImage& picture, const QRectF& part, const QRectF& box, quint32 copyRule);
  // Into any parallelogram: top left, top right, bottom left.
  void Draw(const QImage& picture, const QRectF& part, const QPolygonF& corners);

  // --- Text ---
  struct Text {
    QString words;
    QPointF place;
    QRectF box = {};
    bool fillsBox = false, isClipped = false;
    // From each letter to the next; empty for the usual.
    std::vector<double> advances = {};
  };
  void Draw(const Text& text);

  QPainterPath ToPicture(const QPainterPath& path) const;
  QPainterPath ToPicture(const QRectF& box) const;
  const QTransform& DeviceToPicture() const { return m_deviceToPicture; }

private:
  // A picture that only darkens makes a hole for the next one at the same place, which only lightens, or the
  // other way round: both together are one picture with see-through parts.
  struct Mask {
    QImage picture;
    QRectF box;
    quint32 copyRule;
  };

  QPen PenOnPicture() const;
  void Paint(const QPainterPath& path, const QPen& pen, const QBrush& brush);
  // Null while it waits for what belongs into its hole, or when there is nothing to see.
  QImage TakeMask(const QImage& picture, const QRectF& part, const QRectF& box, quint32 copyRule);
  void PaintMask();
  QPainterPath WholeClip() const;
  void ApplyClip();
  // Where lines go on from the current position.
  QPainterPath& PathAtPosition();

  QPainter& m_painter;
  const QTransform m_deviceToPicture;
  // No line on a screen is thinner than a pixel.
  double m_thinnestLine = 0;

  MetafileState m_state;
  std::vector<MetafileState> m_saved;
  QHash<quint32, MetafileObject> m_objects;
  quint32 m_lowestFree = 0;

  // --- Follows from the mapping ---
  QTransform m_toPicture;
  double m_scale = 1;

  QPainterPath m_lines;
  QPainterPath m_path;
  bool m_isPathOpen = false;
  std::optional<Mask> m_mask;
};
