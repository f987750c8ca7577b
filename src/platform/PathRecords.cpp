#include "platform/PathRecords.h"

#include <functional>

#include <QDataStream>
#include <QFile>
#include <QLockFile>
#include <QObject>
#include <QtEndian>

#include "platform/FileReplacement.h"

namespace {

// Both files are alike, but brushes have their size between the point count and the points.
constexpr int RecordSize(RecordFile kind) {
  return 8 + (kind == RecordFile::Brushes ? 8 : 0) + kMostRecordPoints * 9;
}
static_assert(RecordSize(RecordFile::Symbols) == 27008 && RecordSize(RecordFile::Brushes) == 27016);

// Coordinates are stored tenfold, mirrored and moved.
float ToStored(float value) { return static_cast<float>(100 - 10.0 * value); }
float FromStored(float stored) { return static_cast<float>((static_cast<double>(stored) - 100) * -0.1f); }

void UseFileNumbers(QDataStream& stream) {
  stream.setByteOrder(QDataStream::LittleEndian);
  stream.setFloatingPointPrecision(QDataStream::SinglePrecision);
}

PathRecord Decode(RecordFile kind, const QByteArray& bytes) {
  QDataStream stream(bytes);
  UseFileNumbers(stream);
  PathRecord record;
  qint32 count = 0;
  stream >> record.id >> count;
  if (kind == RecordFile::Brushes) stream >> record.width >> record.height;
  std::vector<PointF> points(std::clamp(count, 0, kMostRecordPoints));
  for (PointF& point : points) {
    stream >> point.x >> point.y;
    point = {FromStored(point.x), FromStored(point.y)};
  }
  const char* types = bytes.constEnd() - kMostRecordPoints;
  record.path = VectorPath(std::move(points), {types, types + points.size()});
  return record;
}

QByteArray Encode(RecordFile kind, const PathRecord& record) {
  QByteArray bytes;
  QDataStream stream(&bytes, QDataStream::WriteOnly);
  UseFileNumbers(stream);
  stream << static_cast<qint32>(record.id) << static_cast<qint32>(record.path.PointCount());
  if (kind == RecordFile::Brushes) stream << record.width << record.height;
  for (const PointF point : record.path.Points()) stream << ToStored(point.x) << ToStored(point.y);
  bytes.resize(RecordSize(kind) - kMostRecordPoints, '\0');
  const std::vector<std::uint8_t>& types = record.path.Types();
  bytes.append(reinterpret_cast<const char*>(types.data()), static_cast<qsizetype>(types.size()));
  return bytes.leftJustified(RecordSize(kind), '\0');
}

int IdOf(const QByteArray& record) { return qFromLittleEndian<qint32>(record.constData()); }

// Calls the visitor with each record until it returns true. False when the file can't be opened.
template <class Visitor>
bool VisitRecords(RecordFile kind, const QString& name, Visitor visit) {
  QFile file(name);
  if (!file.open(QFile::ReadOnly)) return false;
  // Documents may name any file, and some of the system's tell no size and don't end.
  while (file.pos() < file.size()) {
    const QByteArray bytes = file.read(RecordSize(kind));
    if (bytes.isEmpty() || visit(bytes.leftJustified(RecordSize(kind), '\0'))) break;
  }
  return true;
}

// Lets `change` work on the file's records, all of them whole.
QString ChangeFile(RecordFile kind, const QString& name, const std::function<void(QByteArray&)>& change) {
  // Another program may add to the same file. Where no lock can be made, nothing can be written either.
  QLockFile lock(name + QStringLiteral(".lock"));
  if (!lock.lock() && lock.error() == QLockFile::LockFailedError)
    return QObject::tr("Another program is writing to the file.");
  QByteArray content;
  if (QFile former(name); former.exists()) {
    if (!former.open(QFile::ReadOnly)) return former.errorString();
    content = former.readAll();
    if (content.size() != former.size()) return former.errorString();
  }
  if (const qsizetype cut = content.size() % RecordSize(kind); cut != 0)
    content.append(RecordSize(kind) - cut, '\0');
  change(content);
  return ReplaceFile(name, content);
}

}  // namespace

std::optional<PathRecord> ReadPathRecord(RecordFile kind, const QString& file, int id) {
  std::optional<PathRecord> found;
  VisitRecords(kind, file, [&](const QByteArray& bytes) {
    if (IdOf(bytes) == id) found = Decode(kind, bytes);
    return found.has_value();
  });
  return found;
}

std::vector<PathRecord> ReadPathRecords(RecordFile kind, const QString& file) {
  std::vector<PathRecord> records;
  VisitRecords(kind, file, [&](const QByteArray& bytes) {
    records.push_back(Decode(kind, bytes));
    return false;
  });
  return records;
}

int NextRecordId(RecordFile kind, const QString& file) {
  int most = 0;
  const bool isThere = VisitRecords(kind, file, [&](const QByteArray& bytes) {
    most = std::max(most, IdOf(bytes));
    return false;
  });
  return most + (isThere || kind == RecordFile::Brushes ? 1 : 2);
}

QString AppendPathRecord(RecordFile kind, const QString& file, PathRecord record) {
  if (record.path.PointCount() > kMostRecordPoints) return QObject::tr("The outline has too many points.");
  return ChangeFile(kind, file, [&](QByteArray& content) {
    if (ReadPathRecord(kind, file, record.id)) record.id = NextRecordId(kind, file);
    content += Encode(kind, record);
  });
}

QString ClearPathRecord(RecordFile kind, const QString& file, int id) {
  const int size = RecordSize(kind);
  return ChangeFile(kind, file, [&](QByteArray& content) {
    for (qsizetype at = 0; at < content.size(); at += size)
      if (IdOf(content.mid(at, size)) == id) content.replace(at, size, Encode(kind, {id}));
  });
}
