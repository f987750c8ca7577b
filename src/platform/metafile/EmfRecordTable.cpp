#include "platform/metafile/EmfRecordTable.h"

#include "platform/metafile/MetafilePlayers.h"

namespace {

using Context = MetafileContext;
using Record = MetafileBytes;

QRectF Box(const Record& record, qint64 at = 8) {
  return QRectF(record.Place<qint32>(at), record.Place<qint32>(at + 8));
}
QPointF Place(const Record& record) { return record.Place<qint32>(8); }
QSizeF Size(const Record& record, qint64 at = 8) { return QSizeF(record.Long(at), record.Long(at + 4)); }

// --- Runs of places: in 32 or in 16 bits ---

constexpr qint64 kRunCount = 24, kRun = 28;

template <class Number>
QPolygonF Run(const Record& record) {
  return record.Places<Number>(kRun, record.Count(kRunCount));
}

template <class Number, bool kIsClosed>
void PlayPolygon(Context& context, const Record& record) {
  context.Draw(PolygonPath(Run<Number>(record), kIsClosed),
               kIsClosed ? Context::Paints::PenAndBrush : Context::Paints::Pen);
}

template <class Number>
void PlayCurve(Context& context, const Record& record) {
  context.Draw(BezierPath(Run<Number>(record)), Context::Paints::Pen);
}

template <class Number>
void PlayLineTo(Context& context, const Record& record) {
  context.LineTo(Run<Number>(record));
}

template <class Number>
void PlayCurveTo(Context& context, const Record& record) {
  context.CurveTo(Run<Number>(record));
}

template <class Number, bool kAreClosed>
void PlayPolygons(Context& context, const Record& record) {
  constexpr qint64 kCounts = 32;
  const qint64 figures = std::min<qint64>(record.Count(24), record.Size() / 4);
  std::vector<qint64> counts;
  for (qint64 i = 0; i < figures; ++i) counts.push_back(record.Count(kCounts + 4 * i));
  const QPolygonF places = record.Places<Number>(kCounts + 4 * figures, record.Count(28));
  context.Draw(PolygonsPath(places, counts, kAreClosed),
               kAreClosed ? Context::Paints::PenAndBrush : Context::Paints::Pen);
}

// Lines and curves mixed; a byte for each place tells which.
template <class Number>
void PlayMixedRun(Context& context, const Record& record) {
  enum : quint8 { kCloses = 1, kLine = 2, kCurve = 4, kStart = 6 };
  const QPolygonF places = Run<Number>(record);
  const qint64 kinds = kRun + places.size() * 2 * static_cast<qint64>(sizeof(Number));
  for (qsizetype i = 0; i < places.size(); ++i) {
    const auto kindAt = [&](qsizetype place) { return record.Get<quint8>(kinds + place); };
    const int kind = kindAt(i) & ~kCloses;
    if (kind == kStart) {
      context.MoveTo(places[i]);
    } else if (kind == kCurve && i + 2 < places.size()) {
      context.CurveTo(places.sliced(i, 3));
      i += 2;
    } else {
      context.LineTo({places[i]});
    }
    if (kindAt(i) & kCloses) context.CloseFigure();
  }
}

// --- State ---

void PlayWorld(Context& context, const Record& record, int change) {
  std::array<double, 6> m{};
  for (size_t i = 0; i < m.size(); ++i) m[i] = record.Float(8 + 4 * static_cast<qint64>(i));
  const QTransform given(m[0], m[1], m[2], m[3], m[4], m[5]);
  QTransform& world = context.State().world;
  enum { kNone = 1, kBefore, kAfter, kInstead };
  world = change == kNone     ? QTransform()
          : change == kBefore ? given * world
          : change == kAfter  ? world * given
                              : given;
  context.MappingChanged();
}

void SetOrigin(Context& context, const Record& record, QPointF MetafileMapping::*origin) {
  context.State().mapping.*origin = record.Place<qint32>(8);
  context.MappingChanged();
}

void SetExtent(Context& context, const Record& record, QSizeF MetafileMapping::*extent) {
  // Only drawings with units of their own choose them.
  constexpr int kUnchosen = 0, kLastFixed = 6;
  MetafileMapping& mapping = context.State().mapping;
  if (mapping.mode > kUnchosen && mapping.mode <= kLastFixed) return;
  mapping.*extent = Size(record);
  context.MappingChanged();
}

// A fraction for each direction.
void ScaleExtent(Context& context, const Record& record, QSizeF MetafileMapping::*extent) {
  const auto share = [&](qint64 at) {
    return record.Long(at + 4) != 0 ? double(record.Long(at)) / record.Long(at + 4) : 1;
  };
  QSizeF& size = context.State().mapping.*extent;
  size = {size.width() * share(8), size.height() * share(16)};
  context.MappingChanged();
}

void PlayPen(Context& context, const Record& record) {
  context.Keep(record.Count(8), MakeMetafilePen(record.Count(12), record.Long(16), record.Count(24)));
}

void PlayLongPen(Context& context, const Record& record) {
  constexpr quint32 kIsScaled = 0x10000, kOwnDashes = 7, kNoBrush = 1;
  const quint32 style = record.Count(28);
  MetafilePen pen = MakeMetafilePen(style, record.Count(32), record.Count(40));
  pen.isScaled = style & kIsScaled;
  if (record.Count(36) == kNoBrush) pen.pen.setStyle(Qt::NoPen);
  if ((style & 0xF) == kOwnDashes) {
    // In the units of the width; the toolkit counts in widths.
    const double width = std::max(pen.pen.widthF(), 1.0);
    const qint64 count = std::min<quint32>(record.Count(48), 16) / 2 * 2;
    QList<qreal> dashes;
    for (qint64 i = 0; i < count; ++i) dashes << std::max(record.Count(52 + 4 * i) / width, 0.01);
    if (!dashes.isEmpty()) pen.pen.setDashPattern(dashes);
  }
  context.Keep(record.Count(8), pen);
}

// --- Clip and regions ---

// Boxes in pixels of the device, from which the drawing's own units lead nowhere.
QPainterPath RegionArea(const Context& context, const Record& record, qint64 at) {
  const qint64 count = std::min<qint64>(record.Count(at + 8), record.Size() / 16);
  QPainterPath area;
  area.setFillRule(Qt::WindingFill);
  for (qint64 i = 0; i < count; ++i) area.addRect(Box(record, at + record.Count(at) + 16 * i).normalized());
  return context.DeviceToPicture().map(area);
}

void PlayClipRegion(Context& context, const Record& record) {
  constexpr quint32 kReplace = 5;
  const quint32 how = record.Count(12);
  if (how == kReplace && record.Count(8) == 0) return context.ResetClip();
  if (how == 0 || how > kReplace) return;
  context.ClipTo(RegionArea(context, record, 16), static_cast<Context::Clip>(how - 1));
}

void PlayClipPath(Context& context, const Record& record) {
  const quint32 how = record.Count(8);
  const QPainterPath path = context.TakePath();
  if (how >= 1 && how <= 5) context.ClipTo(path, static_cast<Context::Clip>(how - 1));
}

void PlayArc(Context& context, const Record& record, Context::ArcEnd end) {
  context.DrawArc(Box(record), record.Place<qint32>(24), record.Place<qint32>(32), end);
}

// By a circle and its angles, to the left; a line leads there.
void PlayAngleArc(Context& context, const Record& record) {
  const QPointF middle = record.Place<qint32>(8);
  const double radius = record.Count(16);
  QPainterPath path(context.State().position);
  path.arcTo(QRectF(middle.x() - radius, middle.y() - radius, 2 * radius, 2 * radius), record.Float(20),
             std::clamp(record.Float(24), -360.0, 360.0));
  context.State().position = path.currentPosition();
  context.Draw(path, Context::Paints::Pen);
}

// --- The table ---

constexpr MetafileRow<Record> kRows[] = {
    {2, PlayCurve<qint32>},
    {3, PlayPolygon<qint32, true>},
    {4, PlayPolygon<qint32, false>},
    {5, PlayCurveTo<qint32>, true},
    {6, PlayLineTo<qint32>, true},
    {7, PlayPolygons<qint32, false>},
    {8, PlayPolygons<qint32, true>},
    {9, [](auto& context, auto& record) { SetExtent(context, record, &MetafileMapping::windowExtent); }},
    {10, [](auto& context, auto& record) { SetOrigin(context, record, &MetafileMapping::windowOrigin); }},
    {11, [](auto& context, auto& record) { SetExtent(context, record, &MetafileMapping::viewportExtent); }},
    {12, [](auto& context, auto& record) { SetOrigin(context, record, &MetafileMapping::viewportOrigin); }},
    {15,
     [](auto& context, auto& record) {
       context.FillBox(QRectF(Place(record), QSizeF(1, 1)), MetafileColor(record.Count(16)));
     }},
    {17, [](auto& context, auto& record) { context.SetMapMode(record.Long(8)); }},
    {18, [](auto& context, auto& record) { context.State().hasGround = record.Count(8) == 2; }},
    {19,
     [](auto& context, auto& record) {
       context.State().fillRule = record.Count(8) == 2 ? Qt::WindingFill : Qt::OddEvenFill;
     }},
    {20, [](auto& context, auto& record) { context.State().paintsNothing = record.Count(8) == 11; }},
    {22, [](auto& context, auto& record) { context.State().textAlign = record.Long(8); }},
    {24, [](auto& context, auto& record) { context.State().textColor = MetafileColor(record.Count(8)); }},
    {25, [](auto& context, auto& record) { context.State().groundColor = MetafileColor(record.Count(8)); }},
    {26, [](auto& context, auto& record) { context.MoveClip(Place(record)); }},
    {27, [](auto& context, auto& record) { context.MoveTo(Place(record)); }, true},
    {29, [](auto& context,
            auto& record) { context.ClipTo(context.ToPicture(Box(record)), Context::Clip::Subtract); }},
    {30, [](auto& context,
            auto& record) { context.ClipTo(context.ToPicture(Box(record)), Context::Clip::Intersect); }},
    {31, [](auto& context, auto& record) { ScaleExtent(context, record, &MetafileMapping::viewportExtent); }},
    {32, [](auto& context, auto& record) { ScaleExtent(context, record, &MetafileMapping::windowExtent); }},
    {33, [](auto& context, auto&) { context.Save(); }},
    {34, [](auto& context, auto& record) { context.Restore(record.Long(8)); }},
    {35, [](auto& context, auto& record) { PlayWorld(context, record, 4); }},
    {36, [](auto& context, auto& record) { PlayWorld(context, record, record.Long(32)); }},
    {37, [](auto& context, auto& record) { context.Select(record.Count(8)); }},
    {38, PlayPen},
    {39,
     [](auto& context, auto& record) {
       context.Keep(record.Count(8), MakeMetafileBrush(record.Count(12), record.Count(16), record.Count(20)));
     }},
    {40, [](auto& context, auto& record) { context.Forget(record.Count(8)); }},
    {41, PlayAngleArc},
    {42, [](auto& context, auto& record) { context.Draw(EllipsePath(Box(record))); }},
    {43, [](auto& context, auto& record) { context.Draw(BoxPath(Box(record))); }},
    {44, [](auto& context, auto& record) { context.Draw(RoundBoxPath(Box(record), Size(record, 24))); }},
    {45, [](auto& context, auto& record) { PlayArc(context, record, Context::ArcEnd::Open); }},
    {46, [](auto& context, auto& record) { PlayArc(context, record, Context::ArcEnd::Chord); }},
    {47, [](auto& context, auto& record) { PlayArc(context, record, Context::ArcEnd::Pie); }},
    {54, [](auto& context, auto& record) { context.LineTo({Place(record)}); }, true},
    {55, [](auto& context, auto& record) { PlayArc(context, record, Context::ArcEnd::FromPosition); }},
    {56, PlayMixedRun<qint32>, true},
    {57, [](auto& context, auto& record) { context.State().turnsRight = record.Count(8) == 2; }},
    {58,
     [](auto& context, auto& record) { context.State().miterLimit = std::clamp(record.Long(8), 1, 100); }},
    {59, [](auto& context, auto&) { context.BeginPath(); }},
    {60, [](auto& context, auto&) { context.EndPath(); }},
    {61, [](auto& context, auto&) { context.CloseFigure(); }},
    {62, [](auto& context, auto&) { context.PaintPath(true, false); }},
    {63, [](auto& context, auto&) { context.PaintPath(true, true); }},
    {64, [](auto& context, auto&) { context.PaintPath(false, true); }},
    {67, PlayClipPath},
    {68, [](auto& context, auto&) { context.TakePath(); }},
    {71,
     [](auto& context, auto& record) {
       context.Fill(RegionArea(context, record, 32), MetafileBrushOf(context, record.Count(28)));
     }},
    {74, [](auto& context,
            auto& record) { context.Fill(RegionArea(context, record, 28), context.State().brush.brush); }},
    {75, PlayClipRegion},
    {76, PlayEmfBitmap},
    {77, PlayEmfBitmap},
    {78, PlayEmfBitmap},
    {79, PlayEmfParallelogram},
    {80, PlayEmfDeviceBitmap},
    {81, PlayEmfStretchedBitmap},
    {82, PlayEmfFont},
    {83, PlayEmfText},
    {84, PlayEmfText},
    {85, PlayCurve<qint16>},
    {86, PlayPolygon<qint16, true>},
    {87, PlayPolygon<qint16, false>},
    {88, PlayCurveTo<qint16>, true},
    {89, PlayLineTo<qint16>, true},
    {90, PlayPolygons<qint16, false>},
    {91, PlayPolygons<qint16, true>},
    {92, PlayMixedRun<qint16>, true},
    {93, PlayEmfBitmapBrush},
    {94, PlayEmfBitmapBrush},
    {95, PlayLongPen},
    {96, PlayEmfTexts},
    {97, PlayEmfTexts},
    {108, PlayEmfSmallText},
    {114, PlayEmfBitmap},
    {116, PlayEmfBitmap},
    {118, PlayEmfGradient},
};

}  // namespace

void PlayEmfRecord(quint32 type, const MetafileBytes& record, MetafileContext& context) {
  PlayRecord<Record>(kRows, type, record, context);
}
