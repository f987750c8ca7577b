#include "platform/Geometry.h"
#include "platform/metafile/MetafileBitmap.h"
#include "platform/metafile/MetafilePlayers.h"

// The older metafiles: numbers of 16 bits, parameters from the last to the first. Sizes count in such
// numbers.

namespace {

using Context = MetafileContext;

constexpr quint32 kPlaceableKey = 0x9AC6CDD7;
constexpr qint64 kPlaceableHeader = 22, kHeader = 18, kRecordHead = 6;
// Between the bitmap's header and its pixels, where it is a brush.
constexpr qint64 kUnusedInBrush = 22;
constexpr quint16 kWindowOrigin = 0x020B, kWindowExtent = 0x020C;

// What follows type and size. Its places have y before x.
class Record : public MetafileBytes {
public:
  explicit Record(QByteArrayView bytes) : MetafileBytes(bytes) {}

  QPointF At(qint64 at) const { return QPointF(Short(at + 2), Short(at)); }
  QSizeF SizeAt(qint64 at) const { return QSizeF(Short(at + 2), Short(at)); }
  // The bottom right first.
  QRectF Box(qint64 at) const { return QRectF(At(at + 4), At(at)); }
  // These have x before y.
  QPolygonF Run() const { return Places<qint16>(2, Word(0)); }
};

template <class Visit>
void VisitRecords(const MetafileBytes& file, Visit visit) {
  const qint64 start = file.Count(0) == kPlaceableKey ? kPlaceableHeader : 0;
  for (qint64 at = start + kHeader; at + kRecordHead <= file.Size();) {
    const qint64 size = 2 * qint64(file.Count(at));
    const quint16 type = file.Word(at + 4);
    if (type == 0 || size < kRecordHead || size > file.Size() - at) return;
    visit(type, Record(file.Part(at + kRecordHead, size - kRecordHead)));
    at += size;
  }
}

// --- What takes more than a line ---

void PlayPolygons(Context& context, const Record& record) {
  const int figures = record.Word(0);
  std::vector<qint64> counts;
  for (int i = 0; i < figures; ++i) counts.push_back(record.Word(2 + 2 * i));
  context.Draw(PolygonsPath(record.Places<qint16>(2 + 2 * figures, record.Size()), counts, true));
}

void PlayArc(Context& context, const Record& record, Context::ArcEnd end) {
  context.DrawArc(record.Box(8), record.At(4), record.At(0), end);
}

void PlayFont(Context& context, const Record& record) {
  constexpr qint64 kFace = 18;
  auto font = ReadMetafileFont<qint16>(record, 0);
  const QByteArrayView face = record.From(kFace);
  const qsizetype end = face.indexOf('\0');
  if (end != 0 && !face.isEmpty()) font.face = QString::fromLatin1(end < 0 ? face : face.first(end));
  context.KeepNext(font);
}

void PlayText(Context& context, const Record& record) {
  const qint64 count = record.Word(0), end = 2 + (count + 1) / 2 * 2;
  context.Draw(
      {.words = MetafileWords(record.Part(2, count), context.State().font.charset), .place = record.At(end)});
}

void PlayLongText(Context& context, const Record& record) {
  constexpr int kFillsBox = 2, kIsClipped = 4;
  const qint64 count = record.Word(4);
  const int options = record.Word(6);
  const bool hasBox = options & (kFillsBox | kIsClipped);
  const qint64 letters = hasBox ? 16 : 8, advances = letters + (count + 1) / 2 * 2;
  MetafileContext::Text text{
      .words = MetafileWords(record.Part(letters, count), context.State().font.charset),
      .place = record.At(0)};
  if (hasBox) {
    text.box = QRectF(record.Place<qint16>(8), record.Place<qint16>(12));
    text.fillsBox = options & kFillsBox;
    text.isClipped = options & kIsClipped;
  }
  // One for each byte: of two bytes for a letter, the second has none.
  if (record.Size() >= advances + 2 * count && text.words.size() == count)
    for (qint64 i = 0; i < count; ++i) text.advances.push_back(record.Short(advances + 2 * i));
  context.Draw(text);
}

void KeepTile(Context& context, const QImage& tile) {
  context.KeepNext(MetafileBrush{tile.isNull() ? QBrush(Qt::NoBrush) : QBrush(tile)});
}

// `hasUsage`, `hasPartSize`: parameters that only some of the records have.
void PlayBitmap(Context& context, const Record& record, bool hasUsage, bool hasPartSize,
                bool isOfDevice = false) {
  const quint32 rule = record.Count(0);
  qint64 at = hasUsage ? 6 : 4;
  QSizeF part = hasPartSize ? record.SizeAt(at) : QSizeF();
  if (hasPartSize) at += 4;
  const QPointF from = record.At(at);
  // Without a bitmap there is one unused number.
  const bool hasBitmap = record.Size() > at + 14;
  const qint64 box = at + (hasBitmap ? 4 : 6);
  const QRectF target(record.At(box + 4), record.SizeAt(box));
  if (!hasPartSize) part = target.size();
  const QImage picture = !hasBitmap   ? QImage()
                         : isOfDevice ? ReadDeviceBitmap(record.From(box + 8))
                                      : ReadMetafileBitmap(record.From(box + 8));
  if (!hasBitmap || !picture.isNull()) context.Draw(picture, QRectF(from, part), target, rule);
}

void PlayDeviceBitmap(Context& context, const Record& record) {
  constexpr quint32 kCopy = 0x00CC0020;
  const QImage picture = ReadMetafileBitmap(record.From(18));
  const QSizeF size = record.SizeAt(10);
  const QPointF from = record.At(6);
  if (!picture.isNull())
    context.Draw(picture, QRectF(QPointF(from.x(), picture.height() - from.y() - size.height()), size),
                 QRectF(record.At(14), size), kCopy);
}

// Bands of the same outline one below the other.
void PlayRegion(Context& context, const Record& record) {
  constexpr qint64 kBandCount = 10, kBands = 22;
  QPainterPath area;
  area.setFillRule(Qt::WindingFill);
  qint64 at = kBands;
  for (int band = record.Word(kBandCount); band > 0 && at < record.Size(); --band) {
    const int ends = record.Word(at);
    const double top = record.Short(at + 2), bottom = record.Short(at + 4);
    for (int i = 0; i + 1 < ends; i += 2)
      area.addRect(
          QRectF(QPointF(record.Short(at + 6 + 2 * i), top), QPointF(record.Short(at + 8 + 2 * i), bottom)));
    at += 8 + 2 * ends;
  }
  context.KeepNext(MetafileRegion{context.ToPicture(area)});
}

void FillRegion(Context& context, quint32 region, const QBrush& brush) {
  if (const auto* area = context.Find<MetafileRegion>(region)) context.Fill(area->area, brush);
}

void ClipToRegion(Context& context, quint32 region) {
  if (const auto* area = context.Find<MetafileRegion>(region))
    context.ClipTo(area->area, Context::Clip::Replace);
  else
    context.ResetClip();
}

void MoveWindow(Context& context, QPointF origin) {
  context.State().mapping.windowOrigin = origin;
  context.MappingChanged();
}

void SetWindowExtent(Context& context, QSizeF extent) {
  if (extent.width() == 0 || extent.height() == 0) return;
  context.State().mapping.windowExtent = extent;
  context.MappingChanged();
}

void ScaleWindow(Context& context, const Record& record) {
  const auto share = [&](qint64 at) {
    return record.Short(at) != 0 ? double(record.Short(at + 2)) / record.Short(at) : 1;
  };
  const QSizeF extent = context.State().mapping.windowExtent;
  SetWindowExtent(context, {extent.width() * share(4), extent.height() * share(0)});
}

// --- The table ---

// The viewport is the whole picture, so that records which would change it, as well as the map mode, have
// nothing to say.
constexpr MetafileRow<Record> kRows[] = {
    {0x001E, [](auto& context, auto&) { context.Save(); }},
    {0x00F7, [](auto& context, auto&) { context.KeepNext({}); }},
    {0x0102, [](auto& context, auto& record) { context.State().hasGround = record.Word(0) == 2; }},
    {0x0104, [](auto& context, auto& record) { context.State().paintsNothing = record.Word(0) == 11; }},
    {0x0106,
     [](auto& context, auto& record) {
       context.State().fillRule = record.Word(0) == 2 ? Qt::WindingFill : Qt::OddEvenFill;
     }},
    {0x0127, [](auto& context, auto& record) { context.Restore(record.Short(0)); }},
    {0x012B,
     [](auto& context, auto& record) { FillRegion(context, record.Word(0), context.State().brush.brush); }},
    {0x012C, [](auto& context, auto& record) { ClipToRegion(context, record.Word(0)); }},
    {0x012D, [](auto& context, auto& record) { context.Select(record.Word(0)); }},
    {0x012E, [](auto& context, auto& record) { context.State().textAlign = record.Word(0); }},
    {0x0142, [](auto& context, auto& record) { KeepTile(context, ReadMetafileBitmap(record.From(4))); }},
    {0x01F0, [](auto& context, auto& record) { context.Forget(record.Word(0)); }},
    {0x01F9, [](auto& context,
                auto& record) { KeepTile(context, ReadDeviceBitmap(record.From(0), kUnusedInBrush)); }},
    {0x0201,
     [](auto& context, auto& record) { context.State().groundColor = MetafileColor(record.Count(0)); }},
    {0x0209, [](auto& context, auto& record) { context.State().textColor = MetafileColor(record.Count(0)); }},
    {kWindowOrigin, [](auto& context, auto& record) { MoveWindow(context, record.At(0)); }},
    {kWindowExtent, [](auto& context, auto& record) { SetWindowExtent(context, record.SizeAt(0)); }},
    {0x020F, [](auto& context,
                auto& record) { MoveWindow(context, context.State().mapping.windowOrigin + record.At(0)); }},
    {0x0213, [](auto& context, auto& record) { context.LineTo({record.At(0)}); }, true},
    {0x0214, [](auto& context, auto& record) { context.MoveTo(record.At(0)); }, true},
    {0x0220, [](auto& context, auto& record) { context.MoveClip(record.At(0)); }},
    {0x0228,
     [](auto& context, auto& record) {
       FillRegion(context, record.Word(0), MetafileBrushOf(context, record.Word(2)));
     }},
    {0x02FA,
     [](auto& context, auto& record) {
       context.KeepNext(MakeMetafilePen(record.Word(0), record.Short(2), record.Count(6)));
     }},
    {0x02FB, PlayFont},
    {0x02FC,
     [](auto& context, auto& record) {
       context.KeepNext(MakeMetafileBrush(record.Word(0), record.Count(2), record.Word(6)));
     }},
    {0x0324, [](auto& context, auto& record) { context.Draw(PolygonPath(record.Run(), true)); }},
    {0x0325, [](auto& context,
                auto& record) { context.Draw(PolygonPath(record.Run(), false), Context::Paints::Pen); }},
    {0x0410, ScaleWindow},
    {0x0415, [](auto& context,
                auto& record) { context.ClipTo(context.ToPicture(record.Box(0)), Context::Clip::Subtract); }},
    {0x0416,
     [](auto& context, auto& record) {
       context.ClipTo(context.ToPicture(record.Box(0)), Context::Clip::Intersect);
     }},
    {0x0418, [](auto& context, auto& record) { context.Draw(EllipsePath(record.Box(0))); }},
    {0x041B, [](auto& context, auto& record) { context.Draw(BoxPath(record.Box(0))); }},
    {0x041F,
     [](auto& context, auto& record) {
       context.FillBox(QRectF(record.At(4), QSizeF(1, 1)), MetafileColor(record.Count(0)));
     }},
    {0x0521, PlayText},
    {0x0538, PlayPolygons},
    {0x061C,
     [](auto& context, auto& record) { context.Draw(RoundBoxPath(record.Box(4), record.SizeAt(0))); }},
    {0x061D,
     [](auto& context, auto& record) {
       context.Draw(QImage(), {}, QRectF(record.At(8), record.SizeAt(4)), record.Count(0));
     }},
    {0x06FF, PlayRegion},
    {0x0817, [](auto& context, auto& record) { PlayArc(context, record, Context::ArcEnd::Open); }},
    {0x081A, [](auto& context, auto& record) { PlayArc(context, record, Context::ArcEnd::Pie); }},
    {0x0830, [](auto& context, auto& record) { PlayArc(context, record, Context::ArcEnd::Chord); }},
    {0x0922, [](auto& context, auto& record) { PlayBitmap(context, record, false, false, true); }},
    {0x0940, [](auto& context, auto& record) { PlayBitmap(context, record, false, false); }},
    {0x0A32, PlayLongText},
    {0x0B23, [](auto& context, auto& record) { PlayBitmap(context, record, false, true, true); }},
    {0x0B41, [](auto& context, auto& record) { PlayBitmap(context, record, false, true); }},
    {0x0D33, PlayDeviceBitmap},
    {0x0F43, [](auto& context, auto& record) { PlayBitmap(context, record, true, true); }},
};

}  // namespace

QString ReadWmfLayout(const MetafileBytes& file, MetafileLayout& layout) {
  MetafileMapping& window = layout.mapping;
  bool hasOrigin = false, hasExtent = false;
  const double unitsPerInch = file.Count(0) == kPlaceableKey ? file.Word(14) : 0;
  if (unitsPerInch > 0) {
    const QPointF topLeft = file.Place<qint16>(6), bottomRight = file.Place<qint16>(10);
    window.windowOrigin = topLeft;
    window.windowExtent = {bottomRight.x() - topLeft.x(), bottomRight.y() - topLeft.y()};
    layout.size = QSizeF(std::abs(window.windowExtent.width()), std::abs(window.windowExtent.height())) *
                  (kUnitsPerInch / unitsPerInch);
  }
  if (layout.size.isEmpty()) {
    VisitRecords(file, [&](quint16 type, const Record& record) {
      if (type == kWindowOrigin && !std::exchange(hasOrigin, true)) window.windowOrigin = record.At(0);
      if (type == kWindowExtent && !std::exchange(hasExtent, true)) window.windowExtent = record.SizeAt(0);
    });
    constexpr double kLongerSide = 1000;
    const QSizeF extent(std::abs(window.windowExtent.width()), std::abs(window.windowExtent.height()));
    layout.size = hasExtent && !extent.isEmpty()
                      ? extent * (kLongerSide / std::max(extent.width(), extent.height()))
                      : QSizeF();
  }
  window.viewportExtent = layout.size.isEmpty() ? window.windowExtent : layout.size;
  return {};
}

void PlayWmf(const MetafileBytes& file, MetafileContext& context) {
  VisitRecords(file,
               [&](quint16 type, const Record& record) { PlayRecord<Record>(kRows, type, record, context); });
}
