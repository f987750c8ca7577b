#include "interchange/EmfRecords.h"

#include <cmath>
#include <cstring>

#include "platform/SizeMark.h"

namespace {

// Record types.
constexpr quint32 kHeader = 1, kPolyBezierTo = 5, kPolyLineTo = 6, kSetWindowExtent = 9,
                  kSetWindowOrigin = 10, kSetViewportExtent = 11, kSetViewportOrigin = 12, kEndOfFile = 14,
                  kSetMapMode = 17, kSetPolyFillMode = 19, kMoveTo = 27, kSaveState = 33, kRestoreState = 34,
                  kSelectObject = 37, kCreateBrush = 39, kDeleteObject = 40, kSetMiterLimit = 58,
                  kBeginPath = 59, kEndPath = 60, kCloseFigure = 61, kFillPath = 62, kStrokePath = 64,
                  kSelectClipPath = 67, kStretchPicture = 81, kCreatePen = 95, kBlendPicture = 114;

constexpr double kUnitsPerPage = 16;
constexpr double kMillimetresPerUnit = 25.4 / kUnitsPerInch;
// A screen with 96 pixels an inch: one page unit is one pixel.
constexpr qint32 kScreenWidth = 1920, kScreenHeight = 1440;
constexpr qint32 kScreenWidthMm = 508, kScreenHeightMm = 381;

constexpr qint32 kOwnObject = 1;
// Objects that every system has.
constexpr qint32 kNullBrush = static_cast<qint32>(0x80000005), kBlackPen = static_cast<qint32>(0x80000007);

qint32 Place(double units) { return static_cast<qint32>(std::lround(units * kUnitsPerPage)); }

void Put(QByteArray& bytes, qint32 number) {
  bytes.append(reinterpret_cast<const char*>(&number), sizeof(number));
}

// Red in the lowest byte.
qint32 ColorOf(QRgb color) { return qRed(color) | qGreen(color) << 8 | qBlue(color) << 16; }

QByteArray PointsOf(const QPainterPath& path, int from, int to) {
  QByteArray bytes;
  for (int i = from; i < to; ++i) {
    Put(bytes, Place(path.elementAt(i).x));
    Put(bytes, Place(path.elementAt(i).y));
  }
  return bytes;
}

// The picture as the file wants it: a header, then rows from the bottom up.
struct Bitmap {
  QByteArray header;
  QByteArray pixels;

  explicit Bitmap(const QImage& picture) {
    const QImage rows = picture.mirrored();
    const int depth = rows.depth();
    for (const qint32 number : {40, rows.width(), rows.height(), 1 | depth << 16, 0, 0, 0, 0, 0, 0})
      Put(header, number);
    pixels.append(reinterpret_cast<const char*>(rows.constBits()), rows.sizeInBytes());
  }
};

}  // namespace

EmfRecords::EmfRecords() {
  Add(kSetMapMode, {8});  // its own scale in both directions
  Add(kSetWindowOrigin, {0, 0});
  Add(kSetWindowExtent, {Place(kScreenWidth), Place(kScreenHeight)});
  Add(kSetViewportOrigin, {0, 0});
  Add(kSetViewportExtent, {kScreenWidth, kScreenHeight});
  Add(kSaveState, {});
}

void EmfRecords::Add(quint32 type, Numbers numbers, const QByteArray& rest) {
  const auto padding = (4 - rest.size() % 4) % 4;
  Put(m_records, static_cast<qint32>(type));
  Put(m_records, static_cast<qint32>(8 + 4 * static_cast<qsizetype>(numbers.size()) + rest.size() + padding));
  for (const qint32 number : numbers) Put(m_records, number);
  m_records += rest;
  m_records.append(padding, '\0');
  ++m_count;
}

void EmfRecords::AddPath(const QPainterPath& path) {
  Add(kSetPolyFillMode, {path.fillRule() == Qt::WindingFill ? 2 : 1});
  Add(kBeginPath, {});
  const auto addRun = [&](quint32 type, int from, int to) {
    Add(type, {0, 0, -1, -1, to - from}, PointsOf(path, from, to));
  };
  int start = 0;
  for (int i = 0; i < path.elementCount();) {
    const QPainterPath::ElementType type = path.elementAt(i).type;
    int end = i + 1;
    if (type == QPainterPath::MoveToElement) {
      start = i;
      Add(kMoveTo, {Place(path.elementAt(i).x), Place(path.elementAt(i).y)});
    } else if (type == QPainterPath::LineToElement) {
      while (end < path.elementCount() && path.elementAt(end).isLineTo()) ++end;
      addRun(kPolyLineTo, i, end);
    } else {
      const auto isCurve = [&](int at) {
        return path.elementAt(at).isCurveTo() || path.elementAt(at).type == QPainterPath::CurveToDataElement;
      };
      while (end < path.elementCount() && isCurve(end)) ++end;
      addRun(kPolyBezierTo, i, end);
    }
    const bool endsFigure = end == path.elementCount() || path.elementAt(end).isMoveTo();
    if (endsFigure && end - start > 2 && QPointF(path.elementAt(end - 1)) == QPointF(path.elementAt(start)))
      Add(kCloseFigure, {});
    i = end;
  }
  Add(kEndPath, {});
}

template <class Paint>
void EmfRecords::With(qint32 restoredObject, Paint paint) {
  Add(kSelectObject, {kOwnObject});
  paint();
  Add(kSelectObject, {restoredObject});
  Add(kDeleteObject, {kOwnObject});
}

void EmfRecords::Fill(const QPainterPath& path, QRgb color) {
  Add(kCreateBrush, {kOwnObject, 0, ColorOf(color), 0});
  With(kNullBrush, [&] {
    AddPath(path);
    Add(kFillPath, {0, 0, -1, -1});
  });
}

void EmfRecords::Stroke(const QPainterPath& path, const QPen& pen) {
  constexpr qint32 kGeometric = 0x10000;
  const qint32 cap = pen.capStyle() == Qt::RoundCap ? 0 : pen.capStyle() == Qt::SquareCap ? 0x100 : 0x200;
  const qint32 join = pen.joinStyle() == Qt::RoundJoin   ? 0
                      : pen.joinStyle() == Qt::BevelJoin ? 0x1000
                                                         : 0x2000;
  const qint32 width = std::max(Place(pen.widthF()), 1);
  // Dashes and gaps, in the units of all places.
  constexpr qint32 kOwnDashes = 7;
  QByteArray dashes;
  if (pen.style() == Qt::CustomDashLine)
    for (const qreal length : pen.dashPattern()) Put(dashes, std::max(Place(length * pen.widthF()), 1));
  const auto count = static_cast<qint32>(dashes.size() / 4);
  if (count == 0) Put(dashes, 0);
  Add(kCreatePen,
      {kOwnObject, 0, 0, 0, 0, kGeometric | cap | join | (count > 0 ? kOwnDashes : 0), width, 0,
       ColorOf(pen.color().rgb()), 0, count},
      dashes);
  With(kBlackPen, [&] {
    Add(kSetMiterLimit, {std::max(1, static_cast<qint32>(std::lround(pen.miterLimit())))});
    AddPath(path);
    Add(kStrokePath, {0, 0, -1, -1});
  });
}

void EmfRecords::Draw(const QImage& picture, const QRectF& box) {
  const qint32 left = Place(box.left()), top = Place(box.top());
  const qint32 width = Place(box.right()) - left, height = Place(box.bottom()) - top;
  if (picture.isNull() || width <= 0 || height <= 0) return;
  const bool isOpaque = !picture.hasAlphaChannel();
  const Bitmap bitmap(
      picture.convertToFormat(isOpaque ? QImage::Format_BGR888 : QImage::Format_ARGB32_Premultiplied));
  const auto headerSize = static_cast<qint32>(bitmap.header.size());
  const auto pixelSize = static_cast<qint32>(bitmap.pixels.size());
  if (isOpaque) {
    constexpr qint32 kStart = 80, kCopy = 0x00CC0020;
    Add(kStretchPicture,
        {0, 0, -1, -1, left, top, 0, 0, picture.width(), picture.height(), kStart, headerSize,
         kStart + headerSize, pixelSize, 0, kCopy, width, height},
        bitmap.header + bitmap.pixels);
  } else {
    constexpr qint32 kStart = 108, kOne = 0x3F800000;  // 1 as a float
    constexpr qint32 kWithPixelAlpha = 0x01FF0000;
    Add(kBlendPicture,
        {0,
         0,
         -1,
         -1,
         left,
         top,
         width,
         height,
         kWithPixelAlpha,
         0,
         0,
         kOne,
         0,
         0,
         kOne,
         0,
         0,
         0,
         0,
         kStart,
         headerSize,
         kStart + headerSize,
         pixelSize,
         picture.width(),
         picture.height()},
        bitmap.header + bitmap.pixels);
  }
}

void EmfRecords::Clip(const QPainterPath* path) {
  Add(kRestoreState, {-1});
  Add(kSaveState, {});
  if (!path) return;
  AddPath(*path);
  Add(kSelectClipPath, {5});  // in place of any other
}

void EmfRecords::PushClip(const QPainterPath& path) {
  Add(kSaveState, {});
  AddPath(path);
  Add(kSelectClipPath, {1});  // what both have in common
}

void EmfRecords::PopClip() { Add(kRestoreState, {-1}); }

QByteArray EmfRecords::Finish(const Rect& frame) const {
  EmfRecords all = *this;
  all.Add(kRestoreState, {-1});
  all.Add(kEndOfFile, {0, 16, 20});

  // The program's name and no title, two bytes a letter.
  constexpr qint32 kNameLength = 10, kNameStart = 108, kHeaderSize = kNameStart + 2 * kNameLength;
  constexpr qint32 kSignature = 0x464D4520, kVersion = 0x10000, kObjects = 2;
  QByteArray name(reinterpret_cast<const char*>(kMetafileMark.utf16()), 2 * kMetafileMark.size());
  name.append(2 * kNameLength - name.size(), '\0');
  const auto hundredths = [](double units) {
    return static_cast<qint32>(std::lround(units * kMillimetresPerUnit * 100));
  };
  QByteArray file;
  for (const qint32 number : {static_cast<qint32>(kHeader),
                              kHeaderSize,
                              frame.left,
                              frame.top,
                              frame.right - 1,
                              frame.bottom - 1,
                              hundredths(frame.left),
                              hundredths(frame.top),
                              hundredths(frame.right),
                              hundredths(frame.bottom),
                              kSignature,
                              kVersion,
                              static_cast<qint32>(all.m_records.size()) + kHeaderSize,
                              static_cast<qint32>(all.m_count) + 1,
                              kObjects,
                              kNameLength,
                              kNameStart,
                              0,
                              kScreenWidth,
                              kScreenHeight,
                              kScreenWidthMm,
                              kScreenHeightMm,
                              0,
                              0,
                              0,
                              kScreenWidthMm * 1000,
                              kScreenHeightMm * 1000})
    Put(file, number);
  return file + name + all.m_records;
}
