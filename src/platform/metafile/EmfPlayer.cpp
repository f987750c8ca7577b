#include <QObject>

#include "platform/Geometry.h"
#include "platform/metafile/EmfRecordTable.h"
#include "platform/metafile/MetafilePlayers.h"

// Enhanced metafiles: numbers of 32 bits, records that begin with their type and size.

namespace {

constexpr qint64 kRecordHead = 8;
constexpr quint32 kEndOfFile = 14, kComment = 70;

// Until `visit` says that it is enough.
template <class Visit>
void VisitRecords(const MetafileBytes& file, Visit visit) {
  for (qint64 at = 0; at + kRecordHead <= file.Size();) {
    const quint32 type = file.Count(at);
    const qint64 size = file.Count(at + 4);
    if (type == kEndOfFile || size < kRecordHead || size > file.Size() - at) return;
    if (!visit(type, MetafileBytes(file.Part(at, size)))) return;
    at += size;
  }
}

// Files that a newer interface wrote may hold its own records only, as comments.
bool HasOnlyNewRecords(const MetafileBytes& file) {
  constexpr quint32 kSignature = 0x2B464D45;
  constexpr quint16 kHeader = 0x4001, kHasBoth = 1;
  bool hasOnlyNew = false;
  int visited = 0;
  VisitRecords(file, [&](quint32 type, const MetafileBytes& record) {
    const bool isHeader = type == kComment && record.Count(12) == kSignature && record.Word(16) == kHeader;
    if (isHeader) hasOnlyNew = !(record.Word(18) & kHasBoth);
    return !isHeader && ++visited < 20;
  });
  return hasOnlyNew;
}

}  // namespace

QString ReadEmfLayout(const MetafileBytes& file, MetafileLayout& layout) {
  constexpr double kUnitsPerMillimetre = kUnitsPerInch / 25.4;
  constexpr qint64 kBounds = 8, kFrame = 24, kTitle = 64, kPixels = 72, kMillimetres = 80, kMicrometres = 100,
                   kPreciseHead = kMicrometres + 8;
  if (HasOnlyNewRecords(file))
    return QObject::tr("it holds only EMF+ records. Please save it as a plain EMF or as a picture.");

  const auto size = [&](qint64 at) { return QSizeF(file.Long(at), file.Long(at + 4)); };
  const QSizeF pixels = size(kPixels);
  // In older files a title may follow the shorter head.
  const qint64 title = file.Count(kTitle), head = title > 0 ? title : file.Count(4);
  const bool isPrecise = head >= kPreciseHead && !size(kMicrometres).isEmpty();
  const QSizeF millimetres = isPrecise ? size(kMicrometres) / 1000 : size(kMillimetres);
  double across = 1, down = 1;
  if (!pixels.isEmpty() && !millimetres.isEmpty()) {
    across = millimetres.width() / pixels.width() * kUnitsPerMillimetre;
    down = millimetres.height() / pixels.height() * kUnitsPerMillimetre;
  }
  // The frame counts in hundredths of a millimetre.
  const auto box = [&](qint64 at, double x, double y) {
    const QPointF from = file.Place<qint32>(at), to = file.Place<qint32>(at + 8);
    return QRectF(QPointF(from.x() * x, from.y() * y), QPointF(to.x() * x, to.y() * y));
  };
  QRectF frame = box(kFrame, kUnitsPerMillimetre / 100, kUnitsPerMillimetre / 100);
  if (frame.isEmpty()) frame = box(kBounds, across, down);
  if (!frame.isEmpty()) layout.size = frame.size();
  layout.deviceToPicture =
      QTransform::fromScale(across, down) * QTransform::fromTranslate(-frame.x(), -frame.y());
  return {};
}

void PlayEmf(const MetafileBytes& file, MetafileContext& context) {
  VisitRecords(file, [&](quint32 type, const MetafileBytes& record) {
    PlayEmfRecord(type, record, context);
    return true;
  });
}
