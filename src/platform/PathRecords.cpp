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
enum class Format { Symbol, Brush };

constexpr int RecordSize(Format format) {
  return 8 + (format == Format::Brush ? 8 : 0) + kMostRecordPoints * 9;
}
static_assert(RecordSize(Format::Symbol) == 27008 && RecordSize(Format::Brush) == 27016);

// Coordinates are stored tenfold, mirrored and moved.
float ToStored(float value) { return static_cast<float>(100 - 10.0 * value); }
float FromStored(float stored) { return static_cast<float>((static_cast<double>(stored) - 100) * -0.1f); }

void UseFileNumbers(QDataStream& stream) {
  stream.setByteOrder(QDataStream::LittleEndian);
  stream.setFloatingPointPrecision(QDataStream::SinglePrecision);
}

BrushPathRecord Decode(const QByteArray& bytes, Format format) {
  QDataStream stream(bytes);
  UseFileNumbers(stream);
  BrushPathRecord record;
  qint32 count = 0;
  stream >> record.id >> count;
  if (format == Format::Brush) stream >> record.width >> record.height;
  std::vector<PointF> points(std::clamp(count, 0, kMostRecordPoints));
  for (PointF& point : points) {
    stream >> point.x >> point.y;
    point = {FromStored(point.x), FromStored(point.y)};
  }
  const char* first = bytes.constEnd() - kMostRecordPoints;
  std::vector<std::uint8_t> types(first, first + points.size());
  record.path = VectorPath(std::move(points), std::move(types));
  return record;
}

QByteArray Encode(const BrushPathRecord& record, Format format) {
  QByteArray bytes;
  QDataStream stream(&bytes, QDataStream::WriteOnly);
  UseFileNumbers(stream);
  stream << static_cast<qint32>(record.id) << static_cast<qint32>(record.path.PointCount());
  if (format == Format::Brush) stream << record.width << record.height;
  for (const PointF point : record.path.Points()) stream << ToStored(point.x) << ToStored(point.y);
  bytes.resize(RecordSize(format) - kMostRecordPoints, '\0');
  const std::vector<std::uint8_t>& types = record.path.Types();
  bytes.append(reinterpret_cast<const char*>(types.data()), static_cast<qsizetype>(types.size()));
  return bytes.leftJustified(RecordSize(format), '\0');
}

int IdOf(const QByteArray& record) { return qFromLittleEndian<qint32>(record.constData()); }

// Calls the visitor with each record until it returns true. False when the file can't be opened.
template <class Visitor>
bool VisitRecords(const QString& name, Format format, Visitor visit) {
  QFile file(name);
  if (!file.open(QFile::ReadOnly)) return false;
  // Documents may name any file, and some of the system's tell no size and don't end.
  while (file.pos() < file.size()) {
    const QByteArray bytes = file.read(RecordSize(format));
    if (bytes.isEmpty() || visit(bytes.leftJustified(RecordSize(format), '\0'))) break;
  }
  return true;
}

std::optional<BrushPathRecord> Read(const QString& file, int id, Format format) {
  std::optional<BrushPathRecord> found;
  VisitRecords(file, format, [&](const QByteArray& bytes) {
    if (IdOf(bytes) == id) found = Decode(bytes, format);
    return found.has_value();
  });
  return found;
}

int MaxId(const QString& file, Format format, int withoutFile) {
  int most = 0;
  const bool opened = VisitRecords(file, format, [&](const QByteArray& bytes) {
    most = std::max(most, IdOf(bytes));
    return false;
  });
  return opened ? most : withoutFile;
}

// Lets `change` work on the file's records, all of them whole.
QString ChangeFile(const QString& name, Format format, const std::function<void(QByteArray&)>& change) {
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
  if (const qsizetype cut = content.size() % RecordSize(format); cut != 0)
    content.append(RecordSize(format) - cut, '\0');
  change(content);
  return ReplaceFile(name, content);
}

QString Append(const QString& name, BrushPathRecord record, Format format) {
  if (record.path.PointCount() > kMostRecordPoints) return QObject::tr("The outline has too many points.");
  return ChangeFile(name, format, [&](QByteArray& content) {
    if (Read(name, record.id, format)) record.id = MaxId(name, format, 0) + 1;
    content += Encode(record, format);
  });
}

}  // namespace

std::optional<SymbolPathRecord> ReadSymbolRecord(const QString& file, int id) {
  const auto found = Read(file, id, Format::Symbol);
  return found ? std::optional(SymbolPathRecord{found->id, found->path}) : std::nullopt;
}

std::optional<BrushPathRecord> ReadBrushRecord(const QString& file, int id) {
  return Read(file, id, Format::Brush);
}

std::vector<SymbolPathRecord> ReadSymbolRecords(const QString& file) {
  std::vector<SymbolPathRecord> records;
  VisitRecords(file, Format::Symbol, [&](const QByteArray& bytes) {
    const BrushPathRecord record = Decode(bytes, Format::Symbol);
    records.push_back({record.id, record.path});
    return false;
  });
  return records;
}

std::vector<BrushPathRecord> ReadBrushRecords(const QString& file) {
  std::vector<BrushPathRecord> records;
  VisitRecords(file, Format::Brush, [&](const QByteArray& bytes) {
    records.push_back(Decode(bytes, Format::Brush));
    return false;
  });
  return records;
}

int GetMaxSymbolRecordId(const QString& file) { return MaxId(file, Format::Symbol, 1); }
int GetMaxBrushRecordId(const QString& file) { return MaxId(file, Format::Brush, 0); }

QString AppendSymbolRecord(const QString& file, const SymbolPathRecord& record) {
  return Append(file, {record.id, 0, 0, record.path}, Format::Symbol);
}

QString AppendBrushRecord(const QString& file, const BrushPathRecord& record) {
  return Append(file, record, Format::Brush);
}

QString ClearSymbolRecord(const QString& file, int id) {
  constexpr int kSize = RecordSize(Format::Symbol);
  return ChangeFile(file, Format::Symbol, [&](QByteArray& content) {
    for (qsizetype at = 0; at < content.size(); at += kSize)
      if (IdOf(content.mid(at, kSize)) == id)
        content.replace(at, kSize, Encode({id, 0, 0, {}}, Format::Symbol));
  });
}
