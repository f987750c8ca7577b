#include "document/NativeFile.h"

#include <functional>
#include <unordered_map>

#include <QBuffer>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QHash>
#include <QObject>

#include "document/ClosingText.h"
#include "document/JoinCharts.h"
#include "document/JoinConnectors.h"
#include "document/ObjectRecords.h"
#include "document/PicturesBeside.h"
#include "document/PlaceOnPage.h"
#include "document/records/BaseFields.h"
#include "document/records/PageRecord.h"
#include "document/records/StoredPlace.h"
#include "document/records/TextRecord.h"
#include "objects/base/PatternCells.h"
#include "objects/connector/Connector.h"
#include "objects/curve/BrushLibrary.h"
#include "objects/curve/CurveObject.h"
#include "platform/Attempt.h"
#include "platform/BytesAhead.h"
#include "platform/FileReplacement.h"
#include "platform/FileSearch.h"
#include "platform/LibraryFolders.h"
#include "platform/metafile/Metafile.h"

// A file is the page count, the active page, one record a page, then every object as its kind's number, its
// record and its arrays, and last the closing text where there is need of one. Nothing says where anything
// begins: each part starts where the one before it ends.

namespace {

constexpr int kHeaderSize = 8;
// Bytes collected before they go to the file: few enough to stay in the processor's cache.
constexpr qsizetype kWriteSize = 1 << 18;

// Names the pictures of an object, in their order.
constexpr char kPicturesWord[] = "pictures";

void Append(QByteArray& bytes, std::int32_t number) {
  char encoded[sizeof number];
  RecordEncoding::Put(number, encoded);
  bytes.append(encoded, sizeof number);
}

// Names the places in the file of those that an object joins, as its `Joins()` lists them; −1 for none.
constexpr char kJoinedWord[] = "joinedObjects";
// What older files call the picture that a text leaves room for.
constexpr char kPictureWord[] = "pictureObject";

std::vector<int> PlacesIn(QByteArrayView text) {
  std::vector<int> places(static_cast<size_t>(text.count(',')) + 1, -1);
  FieldText::Get(text, places);
  return places;
}

// All that an object carries in files, in an order that its fields alone decide: its pictures, what its brush
// lays along a curve, and the symbol that its pattern repeats.
struct CarriedFiles {
  explicit CarriedFiles(CDiagramObject& object) : files(object.Files()) {
    const auto* curve = dynamic_cast<const CCurveObject*>(&object);
    if (curve && curve->m_brushKind != BrushKind::None) Add(brush, curve->m_brushOutline);
    if (ShowsSymbols(object)) Add(symbol, object.m_patternOutline);
  }
  CarriedFiles(const CarriedFiles&) = delete;

  std::vector<PictureFile*> files;
  PictureFile brush, symbol;

private:
  void Add(PictureFile& file, const BrushOutline& outline) {
    if (!outline.IsEmpty()) file = PictureFile({}, outline.Bytes());
    files.push_back(&file);
  }
};

// Hands the file on piece by piece.
class DocumentWriter {
public:
  DocumentWriter(std::function<void(QByteArrayView piece)> take, Progress& progress)
      : m_take(std::move(take)), m_progress(progress) {
    m_bytes.reserve(2 * kWriteSize);
  }

  void WriteAll(const DocumentContents& contents) {
    Write(contents);
    if (!m_pictures.empty()) m_bytes += ClosingTextWriter::PicturesHeading();
    for (const PictureFile& picture : m_pictures) {
      if (m_progress.IsCancelled()) return;
      m_bytes += ClosingTextWriter::PictureText(picture);
      Flush();
    }
  }
  // All but the pictures, which are known then.
  void Write(const DocumentContents& contents) {
    Append(m_bytes, static_cast<int>(contents.pages.size()));
    Append(m_bytes, contents.activePage);
    PackPageRecords(contents, m_bytes);
    int place = 0;
    for (const auto& page : contents.pages) {
      m_total += page.state->Objects().size();
      AddFields(*page.state, place++);
    }
    place = 0;
    for (const auto& page : contents.pages) {
      const int first = m_objectCount;
      const StoredGroups groups(page.state->Objects());
      for (const ObjectPtr& object : page.state->Objects()) {
        if (m_progress.IsCancelled()) return;
        Add(*object, place, groups);
        AddJoined(*object, *page.state, first);
      }
      ++place;
    }
    m_bytes += m_closingText.Finish();
    Flush();
  }
  const std::vector<PictureFile>& Pictures() const { return m_pictures; }

private:
  void AddFields(const PageState& page, int place) {
    const PageProperties& properties = page.Properties();
    // The record gives the name back as far as it holds it, and nothing else of these fields.
    PageProperties readBack;
    readBack.name = properties.name.left(kPageNameLength);
    // Where no unit is told, readers take their own. So pixels are left out only while nobody has chosen a
    // unit and no length is shown.
    const auto isShown = [](const ObjectPtr& object) {
      const auto* connector = dynamic_cast<const CConnector*>(object.get());
      return connector && IsDimension(connector->m_connectorKind);
    };
    if (properties.measuringUnit != MeasuringUnit::Pixel || readBack.measuringUnit != MeasuringUnit::Pixel ||
        std::ranges::any_of(page.Objects(), isShown))
      readBack.measuringUnit = static_cast<MeasuringUnit>(-1);
    m_closingText.Add<PageProperties>("page", place, {PageFields()}, properties, readBack);
  }

  void Add(const CDiagramObject& object, int page, const StoredGroups& groups) {
    const ObjectRecord* record = FindObjectRecord(object.m_objectKind);
    Append(m_bytes, static_cast<int>(record->kind));
    const qsizetype start = m_bytes.size();
    const std::unique_ptr<CDiagramObject> stored =
        IsStoredOtherwise(object) ? AsStored(object, groups) : nullptr;
    WriteObject(*record, stored ? *stored : object, page, m_bytes);

    // Whatever the plain record lacks, cuts or rounds shows when it is read again.
    std::unique_ptr<CDiagramObject>& readBack = m_readBack[record];
    if (!readBack || stored) readBack = record->make();
    ReadObject(*record, *readBack, {m_bytes.constData() + start, m_bytes.constData() + m_bytes.size()});
    if (stored) TakeStoredPlace(*readBack);
    ForgetUnseen(*readBack);
    m_closingText.Add<CDiagramObject>("object", m_objectCount++, {BaseFields(), record->fields}, object,
                                      *readBack);
    // It gives back more than a record does.
    if (stored) readBack.reset();
    AddPictures(object);
    if (m_bytes.size() >= kWriteSize) Flush();
  }

  void AddJoined(const CDiagramObject& object, const PageState& page, int firstPlace) {
    // Nothing is changed here.
    const std::vector<ObjectId*> ids = const_cast<CDiagramObject&>(object).Joins();
    if (ids.empty()) return;
    // Readers of old expect two.
    std::vector<int> places(std::max<size_t>(ids.size(), 2), -1);
    for (size_t i = 0; i < ids.size(); ++i)
      if (const int position = page.PositionOf(*ids[i]); position >= 0) places[i] = firstPlace + position;
    if (std::ranges::all_of(places, [](int place) { return place < 0; })) return;
    QByteArray text;
    FieldText::Put(text, places);
    m_closingText.AddWord("object", m_objectCount - 1, kJoinedWord, text);
  }

  // Every picture comes along but those that are everywhere.
  void AddPictures(const CDiagramObject& object) {
    QByteArray hashes;
    bool isAny = false;
    // Nothing is changed here.
    const CarriedFiles carried(const_cast<CDiagramObject&>(object));
    for (const PictureFile* picture : carried.files) {
      const QByteArray hash = picture->GoesAlong() ? picture->Hash() : QByteArray();
      if (!hash.isEmpty() && !std::exchange(m_isWritten[hash], true)) m_pictures.push_back(*picture);
      isAny = isAny || !hash.isEmpty();
      hashes += (hashes.isNull() ? QByteArray("") : QByteArray(",")) + hash;
    }
    if (isAny) m_closingText.AddWord("object", m_objectCount - 1, kPicturesWord, hashes);
  }

  void Flush() {
    m_take(m_bytes);
    m_bytes.resize(0);
    if (m_total > 0) m_progress.Tell(m_objectCount / static_cast<double>(m_total));
  }

  const std::function<void(QByteArrayView piece)> m_take;
  Progress& m_progress;
  QByteArray m_bytes;
  ClosingTextWriter m_closingText;
  int m_objectCount = 0;
  size_t m_total = 0;
  std::vector<PictureFile> m_pictures;
  QHash<QByteArray, bool> m_isWritten;
  // One object of each kind serves all of them, since a record always gives back the same fields.
  std::unordered_map<const ObjectRecord*, std::unique_ptr<CDiagramObject>> m_readBack;
};

class DocumentReader {
public:
  // The path is empty for bytes that are in no file.
  DocumentReader(QIODevice& file, const QString& path, Progress& progress)
      : m_bytes(file),
        m_size(file.size()),
        m_folder(QFileInfo(path).canonicalPath()),
        m_picturesBeside(path),
        m_progress(progress) {}

  ReadResult Read() {
    if (!ReadPages()) return std::move(m_result);
    ReadObjects();
    if (IsAtClosingText()) ReadClosingText();
    Finish();
    return std::move(m_result);
  }

private:
  struct StoredEntry {
    const ObjectRecord* record;
    int page;
    std::shared_ptr<CDiagramObject> object;
    std::vector<int> joined = {};     // their places in the file
    QList<QByteArray> pictures = {};  // their hashes
  };

  static std::int32_t NumberIn(QByteArrayView bytes, qsizetype at) {
    return RecordEncoding::Get<std::int32_t>(bytes.data() + at);
  }
  bool IsAtClosingText() { return ClosingTextReader::StartsAt(m_bytes.Next(ClosingTextReader::kStartSize)); }
  bool ReadPages();
  void ReadObjects();
  // False when the file ends inside the object.
  bool ReadObject(const ObjectRecord& record);
  void ReadClosingText();
  static void TakePlace(const StoredEntry& entry);
  void TakeGroupAngles();
  JoinedIds FindJoined() const;
  const PictureFile& Carried(const QByteArray& hash);
  void GivePictures(const StoredEntry& entry);
  void TellMissing(const QString& sentence, QStringList names);
  void Finish();

  BytesAhead m_bytes;
  const qint64 m_size;
  const QString m_folder;
  const PicturesBeside m_picturesBeside;
  Progress& m_progress;
  QHash<QByteArray, PictureFile> m_pictures;
  QStringList m_missingPictures;
  QStringList m_missingLibraries;
  bool m_hasExactPlaces = false;
  ReadResult m_result;
  std::vector<PageProperties> m_pages;
  std::vector<StoredEntry> m_entries;
};

bool DocumentReader::ReadPages() {
  const QByteArrayView start = m_bytes.Next(kHeaderSize + kPageRecordSize);
  const int pageCount = start.size() >= kHeaderSize ? NumberIn(start, 0) : 0;
  // Some drawings begin as a document of one page does, but for the active page.
  if (pageCount < 1 || (Metafile::IsMetafile(start) && NumberIn(start, 4) >= pageCount)) {
    m_result.error = QObject::tr("It is no Tavorin document.");
    return false;
  }
  m_result.contents.activePage = std::clamp(NumberIn(start, 4), 0, pageCount - 1);
  m_bytes.Skip(kHeaderSize);
  const qint64 length = static_cast<qint64>(pageCount) * kPageRecordSize;
  const QByteArrayView records = m_bytes.Next(length);
  if (records.size() < length) {
    m_result.error = QObject::tr("It is no Tavorin document, or its end is missing.");
    return false;
  }
  for (int i = 0; i < pageCount; ++i) {
    UnpackedPage page =
        UnpackPageRecord(records.sliced(i * kPageRecordSize, kPageRecordSize), m_result.contents.setup);
    m_result.contents.pages.push_back({nullptr, page.scrollPosition});
    m_pages.push_back(std::move(page.properties));
  }
  m_bytes.Skip(length);
  return true;
}

void DocumentReader::ReadObjects() {
  for (QByteArrayView kind = m_bytes.Next(4); kind.size() == 4; kind = m_bytes.Next(4)) {
    const ObjectRecord* record = FindObjectRecord(static_cast<ObjectKind>(NumberIn(kind, 0)));
    if (!record && IsAtClosingText()) return;
    m_bytes.Skip(4);
    // What is no kind of object is passed over.
    if (!record) continue;
    if (m_progress.IsCancelled()) return;
    m_progress.Tell(1 - double(m_bytes.Left()) / double(m_size));
    if (!ReadObject(*record)) {
      if (m_bytes.Left() > 0)
        m_result.warning = QObject::tr("The file is damaged: its end could not be read.");
      m_bytes.Skip(m_bytes.Left());
    }
  }
}

bool DocumentReader::ReadObject(const ObjectRecord& record) {
  const QByteArrayView fixed = m_bytes.Next(record.size);
  if (fixed.size() < record.size) return false;
  const qint64 arrays = record.arraysLength ? record.arraysLength(fixed) : 0;
  if (arrays < 0 || arrays > m_bytes.Left() - record.size) return false;

  const QByteArrayView stored = m_bytes.Next(record.size + arrays);
  if (stored.size() < record.size + arrays) return false;
  StoredEntry entry{&record, NumberIn(stored, record.pageIndexOffset), record.make()};
  ::ReadObject(record, *entry.object, stored);
  m_entries.push_back(std::move(entry));
  m_bytes.Skip(stored.size());
  return true;
}

void DocumentReader::ReadClosingText() {
  ClosingTextReader words(m_bytes.Rest());
  PageProperties* page = nullptr;
  StoredEntry* entry = nullptr;
  // Null for a place that the file doesn't have.
  const auto named = [&words](auto& list) {
    const uint place = words.Value().toByteArray().toUInt();
    return place < list.size() ? &list[place] : nullptr;
  };
  while (words.Next()) {
    if (words.IsOfPictures()) {
      if (!words.Value().isEmpty())
        m_pictures.insert(words.Name().toByteArray(), PictureFile::FromText(words.Value().toByteArray()));
    } else if (words.Name() == kExactPlaces) {
      m_hasExactPlaces = true;
      for (const StoredEntry& each : m_entries) TakePlace(each);
    } else if (words.Name() == "page") {
      page = named(m_pages);
      entry = nullptr;
    } else if (words.Name() == "object") {
      page = nullptr;
      entry = named(m_entries);
    } else if (page) {
      for (const FieldRow<PageProperties>& row : PageFields()) {
        if (words.Name() != row.name) continue;
        row.read(*page, words.Value());
        row.bringIntoRange(*page, row.minimum, row.maximum);
      }
    } else if (entry && words.Name() == kPicturesWord) {
      entry->pictures = words.Value().toByteArray().split(',');
    } else if (entry) {
      if (const FieldRow<CDiagramObject>* row = FindField(*entry->record, words.Name()))
        row->read(*entry->object, words.Value());
      else if (words.Name() == kPictureWord)
        entry->joined = {words.Value().toByteArray().toInt()};
      else if (words.Name() == kJoinedWord)
        entry->joined = PlacesIn(words.Value());
    }
  }
}

void DocumentReader::TakePlace(const StoredEntry& entry) {
  if (IsStoredOtherwise(*entry.object)) {
    for (const FieldRow<CDiagramObject>& row : BaseFields())
      if (row.bringIntoRange) row.bringIntoRange(*entry.object, row.minimum, row.maximum);
    TakeStoredPlace(*entry.object);
  }
  ForgetUnseen(*entry.object);
}

// Groups whose members all lie askew have their frame at that angle.
void DocumentReader::TakeGroupAngles() {
  QHash<std::pair<int, QString>, std::vector<CDiagramObject*>> groups;
  for (const StoredEntry& entry : m_entries)
    if (entry.object->IsGrouped())
      groups[{entry.page, entry.object->m_groupName}].push_back(entry.object.get());
  for (const std::vector<CDiagramObject*>& members : groups) {
    const int angle = SeenAngle(*members.front());
    if (std::ranges::all_of(members, [angle](const auto* member) { return SeenAngle(*member) == angle; }))
      for (CDiagramObject* member : members) member->m_groupAngle = angle;
  }
}

// They take from what they join more than its name (JoinCharts.h, JoinConnectors.h).
constexpr Kinds kJoinedLater = Kinds(ObjectKind::Chart) | ObjectKind::Connector;

JoinedIds DocumentReader::FindJoined() const {
  JoinedIds joined;
  for (const StoredEntry& entry : m_entries) {
    const auto find = [&](size_t which) {
      const int place = which < entry.joined.size() ? entry.joined[which] : -1;
      if (place < 0 || place >= std::ssize(m_entries)) return ObjectId();
      const StoredEntry& other = m_entries[static_cast<size_t>(place)];
      return other.page == entry.page && &other != &entry ? other.object->m_id : ObjectId();
    };
    if (entry.joined.empty()) continue;
    joined.insert(entry.object->m_id, {find(0), find(1)});
    if (kJoinedLater.Has(entry.object->m_objectKind)) continue;
    const std::vector<ObjectId*> ties = entry.object->Joins();
    for (size_t i = 0; i < ties.size(); ++i) *ties[i] = find(i);
  }
  return joined;
}

// The file beside the document, so that a folder can be moved as a whole. Links that lead out of it came with
// the document, too.
QString FindBeside(const QString& folder, const QString& stored) {
  QStringList names = WithSlashes(stored).split(u'/', Qt::SkipEmptyParts);
  for (constexpr int kDeepest = 5; names.size() > kDeepest;) names.removeFirst();
  for (; !names.isEmpty(); names.removeFirst()) {
    const QString path = QFileInfo(FindPathIn(folder, names.join(u'/'))).canonicalFilePath();
    if (QFileInfo(path).isFile() && !QDir(folder).relativeFilePath(path).startsWith(QLatin1String("../")))
      return path;
  }
  return {};
}

// Of the symbols that fill the object, or of its brush. Empty when nothing is missing.
QString MissingLibraryOf(const CDiagramObject& object) {
  if (ShowsSymbols(object) && object.m_patternOutline.IsEmpty()) return object.m_patternFile;
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  if (!curve || IsPaintedByCode(*curve) || !curve->m_brushOutline.IsEmpty()) return {};
  return curve->m_brushFile.isEmpty() ? BrushFileOf(curve->m_brushKind) : curve->m_brushFile;
}

void AddName(const QString& stored, QStringList& names) {
  const QString name = WithSlashes(stored).section(u'/', -1);
  if (!names.contains(name)) names += name;
}

// Null for what lies neither in the file nor beside it.
const PictureFile& DocumentReader::Carried(const QByteArray& hash) {
  auto picture = m_pictures.find(hash);
  if (picture == m_pictures.end()) picture = m_pictures.insert(hash, m_picturesBeside.Find(hash));
  return *picture;
}

void DocumentReader::GivePictures(const StoredEntry& entry) {
  const CarriedFiles own(*entry.object);
  for (size_t i = 0; i < own.files.size(); ++i) {
    PictureFile& picture = *own.files[i];
    const PictureFile& carried = Carried(entry.pictures.value(static_cast<qsizetype>(i)));
    if (carried.Read()) {
      picture.TakeBytesOf(carried);
    } else if (!m_folder.isEmpty() && picture.IsLost()) {
      if (const QString beside = FindBeside(m_folder, picture.Name()); !beside.isEmpty())
        picture.TakeBytesOf(PictureFile::At(beside));
      else
        AddName(picture.Name(), m_missingPictures);
    }
  }
  if (const BrushOutline brush(own.brush.Bytes()); !brush.IsEmpty())
    static_cast<CCurveObject&>(*entry.object).m_brushOutline = brush;
  if (const BrushOutline symbol(own.symbol.Bytes()); !symbol.IsEmpty())
    entry.object->m_patternOutline = symbol;
  if (const QString file = MissingLibraryOf(*entry.object); !m_folder.isEmpty() && !file.isEmpty())
    AddName(file, m_missingLibraries);
}

void DocumentReader::TellMissing(const QString& sentence, QStringList names) {
  if (names.isEmpty()) return;
  constexpr int kMostNames = 20;
  if (names.size() > kMostNames) names = names.first(kMostNames) << QStringLiteral("\u2026");
  if (!m_result.warning.isEmpty()) m_result.warning += u'\n';
  m_result.warning += sentence.arg(names.join(QLatin1String(", ")));
}

void DocumentReader::Finish() {
  if (!m_hasExactPlaces) {
    for (const StoredEntry& entry : m_entries) TakePlace(entry);
    TakeGroupAngles();
  }
  const JoinedIds joined = FindJoined();
  const int pageCount = static_cast<int>(m_pages.size());
  std::vector<std::vector<ObjectPtr>> objects(m_pages.size());
  for (StoredEntry& entry : m_entries) {
    const int page = pageCount == 1 ? 0 : entry.page;
    if (page < 0 || page >= pageCount) {
      m_result.warning = QObject::tr("The file is damaged: objects that belong to no page were left out.");
      continue;
    }
    CDiagramObject& object = *entry.object;
    BringIntoRange(*entry.record, object);
    object.m_layerIndex = std::clamp(object.m_layerIndex, 0, PageProperties::kLayerCount - 1);
    // Nobody could reach an object on a layer that the page doesn't list.
    Layer& layer = m_pages[page].layers[object.m_layerIndex];
    if (!layer.inUse) layer = {QObject::tr("Layer %1").arg(object.m_layerIndex + 1), true};
    GivePictures(entry);
    object.CorrectValues();
    object.SettleOnPage();
    objects[page].push_back(std::move(entry.object));
  }
  for (int i = 0; i < pageCount; ++i)
    m_result.contents.pages[i].state = JoinCharts(
        JoinConnectors(std::make_shared<const PageState>(std::move(m_pages[i]), std::move(objects[i])),
                       joined),
        joined);
  TellMissing(QObject::tr("These pictures are missing: %1. Drop each one on its frame."), m_missingPictures);
  TellMissing(QObject::tr("These libraries of symbols or brushes are missing: %1."), m_missingLibraries);
}

}  // namespace

QByteArray WriteDocument(const DocumentContents& contents) {
  QByteArray bytes;
  Progress progress;
  DocumentWriter([&](QByteArrayView piece) { bytes += piece; }, progress).WriteAll(contents);
  return bytes;
}

ReadResult ReadDocument(const QByteArray& bytes) {
  QBuffer file;
  file.setData(bytes);
  file.open(QIODevice::ReadOnly);
  Progress progress;
  return DocumentReader(file, {}, progress).Read();
}

QString SaveDocumentFile(const DocumentContents& contents, const QString& path) {
  Progress progress;
  return SaveDocumentFile(contents, path, progress);
}

QString SaveDocumentFile(const DocumentContents& contents, const QString& path, Progress& progress) {
  FileReplacement file(path);
  const QString reason = Attempt(
      [&] { DocumentWriter([&](QByteArrayView piece) { file.Write(piece); }, progress).WriteAll(contents); });
  if (!reason.isEmpty()) return reason;
  return progress.Complete() ? file.Finish() : QString();
}

QString SaveDocumentFile(const DocumentContents& contents, const QString& path, PicturesBeside& pictures) {
  FileReplacement file(path);
  Progress progress;
  QString reason;
  const QString failure = Attempt([&] {
    DocumentWriter writer([&](QByteArrayView piece) { file.Write(piece); }, progress);
    writer.Write(contents);
    for (const PictureFile& picture : writer.Pictures())
      if (reason.isEmpty()) reason = pictures.Add(picture);
    if (reason.isEmpty()) reason = file.Finish();
  });
  if (!failure.isEmpty()) reason = failure;
  pictures.Settle(reason.isEmpty());
  return reason;
}

ReadResult LoadDocumentFile(const QString& path) {
  Progress progress;
  return LoadDocumentFile(path, progress);
}

ReadResult LoadDocumentFile(const QString& path, Progress& progress) {
  ReadResult result;
  const QDateTime fileTime = QFileInfo(path).lastModified();
  const QString reason = Attempt([&] {
    QFile file(path);
    if (file.open(QIODevice::ReadOnly | QIODevice::Unbuffered))
      result = DocumentReader(file, path, progress).Read();
    if (file.error() != QFile::NoError) result.error = file.errorString();
  });
  if (!reason.isEmpty()) result.error = reason;
  result.fileTime = fileTime;
  return result;
}
