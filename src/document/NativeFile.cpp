#include "document/NativeFile.h"

#include <QCoreApplication>
#include <QFile>
#include <QSaveFile>

#include "document/ObjectRecords.h"

namespace {

constexpr int kPageRecordSize = 6324;
constexpr int kLayerRecordSize = 524;
constexpr int kLayersOffset = 1068;

// A page record as one struct, so that a table describes it as it does the objects' records.
struct PageRecord {
  Point scrollPosition;
  int currentLayer = 0;
  QString currentLayerName;
  QString pageName;
  int layerCount = 0;
  Rect clipRect;
};

using L = Record<Layer>;
constexpr RecordRow<Layer> kLayerRows[] = {
    L::Text<&Layer::name, 256>(0),
    L::Field<&Layer::inUse>(512),
    L::Field<&Layer::visible>(516),
    L::Field<&Layer::locked>(520),
};

using P = Record<PageRecord>;
constexpr RecordRow<PageRecord> kPageRows[] = {
    P::Field<&PageRecord::scrollPosition>(12),       P::Field<&PageRecord::currentLayer>(28),
    P::Text<&PageRecord::currentLayerName, 260>(32), P::Text<&PageRecord::pageName, 256>(552),
    P::Field<&PageRecord::layerCount>(1064),         P::Field<&PageRecord::clipRect>(6308),
};

using U = Record<PageSetup>;
constexpr RecordRow<PageSetup> kSetupRows[] = {
    U::Field<&PageSetup::width>(0),
    U::Field<&PageSetup::height>(4),
    U::Field<&PageSetup::paperCode>(8),
    U::Field<&PageSetup::orientation>(24),
};

template <class Value>
void Append(QByteArray& bytes, const Value& value) {
  char encoded[sizeof(Value)];
  RecordEncoding::Put(value, encoded);
  bytes.append(encoded, sizeof(Value));
}

QByteArray PackPageRecord(const PageSetup& setup, const DocumentContents::PageContents& page) {
  const PageProperties& properties = page.state->Properties();
  PageRecord record;
  record.scrollPosition = page.scrollPosition;
  record.currentLayer = properties.currentLayer;
  record.currentLayerName = properties.layers[properties.currentLayer].name;
  record.pageName = properties.name;
  record.clipRect = properties.clipRect;
  for (int i = 0; i < PageProperties::kLayerCount; ++i)
    if (properties.layers[i].inUse) record.layerCount = i + 1;

  QByteArray bytes(kPageRecordSize, Qt::Uninitialized);
  WriteRecord<PageRecord>(kPageRows, record, {bytes.data(), kPageRecordSize});
  for (const RecordRow<PageSetup>& row : kSetupRows) row.write(setup, bytes.data() + row.offset);
  for (int i = 0; i < record.layerCount; ++i)
    WriteRecord<Layer>(kLayerRows, properties.layers[i],
                       {bytes.data() + kLayersOffset + i * kLayerRecordSize, kLayerRecordSize});
  return bytes;
}

QString Tr(const char* text) { return QCoreApplication::translate("NativeFile", text); }

}  // namespace

QByteArray WriteDocument(const DocumentContents& contents) {
  QByteArray bytes;
  Append(bytes, static_cast<std::int32_t>(contents.pages.size()));
  Append(bytes, static_cast<std::int32_t>(contents.activePage));
  for (const auto& page : contents.pages) bytes += PackPageRecord(contents.setup, page);
  for (size_t i = 0; i < contents.pages.size(); ++i) {
    for (const ObjectPtr& object : contents.pages[i].state->Objects()) {
      const ObjectRecord* record = FindObjectRecord(object->m_objectKind);
      if (!record) continue;
      Append(bytes, static_cast<std::int32_t>(object->m_objectKind));
      bytes += record->write(*object, static_cast<int>(i));
    }
  }
  return bytes;
}

ReadResult ReadDocument(const QByteArray& bytes) {
  ReadResult result;
  const auto number = [&](qsizetype at) { return RecordEncoding::Get<std::int32_t>(bytes.data() + at); };
  const int pageCount = bytes.size() >= 8 ? number(0) : 0;
  if (pageCount < 1 || 8 + static_cast<qint64>(pageCount) * kPageRecordSize > bytes.size()) {
    result.error = Tr("This is not a document, or it is damaged.");
    return result;
  }
  std::vector<PageProperties> properties(pageCount);
  std::vector<std::vector<ObjectPtr>> objects(pageCount);
  result.contents.pages.resize(pageCount);
  result.contents.activePage = std::clamp(number(4), 0, pageCount - 1);
  for (int i = 0; i < pageCount; ++i) {
    const std::span<const char> record(bytes.data() + 8 + i * kPageRecordSize, kPageRecordSize);
    ReadRecord<PageSetup>(kSetupRows, result.contents.setup, record);
    PageRecord page;
    ReadRecord<PageRecord>(kPageRows, page, record);
    result.contents.pages[i].scrollPosition = page.scrollPosition;
    properties[i].name = page.pageName;
    properties[i].clipRect = page.clipRect;
    properties[i].currentLayer = std::clamp(page.currentLayer, 0, PageProperties::kLayerCount - 1);
    for (int k = 0; k < std::clamp(page.layerCount, 0, PageProperties::kLayerCount); ++k)
      ReadRecord<Layer>(kLayerRows, properties[i].layers[k],
                        record.subspan(kLayersOffset + k * kLayerRecordSize));
  }

  for (qsizetype at = 8 + static_cast<qsizetype>(pageCount) * kPageRecordSize; at + 4 <= bytes.size();) {
    const ObjectRecord* record = FindObjectRecord(static_cast<ObjectKind>(number(at)));
    at += 4;
    if (!record) continue;
    if (at + record->size > bytes.size()) break;
    const std::span<const char> fixed(bytes.data() + at, static_cast<size_t>(record->size));
    const qint64 arrays = record->arraysLength(fixed);
    if (arrays < 0 || at + record->size + arrays > bytes.size()) break;
    std::shared_ptr<CDiagramObject> object =
        record->read({fixed.data(), fixed.size() + static_cast<size_t>(arrays)});
    const int page = pageCount == 1 ? 0 : number(at + record->pageIndexOffset);
    at += record->size + arrays;
    if (page < 0 || page >= pageCount) continue;
    object->CorrectValues();
    object->SettleOnPage();
    objects[page].push_back(std::move(object));
  }
  for (int i = 0; i < pageCount; ++i)
    result.contents.pages[i].state = std::make_shared<const PageState>(properties[i], std::move(objects[i]));
  return result;
}

QString SaveDocumentFile(const DocumentContents& contents, const QString& path) {
  QSaveFile file(path);
  const QByteArray bytes = WriteDocument(contents);
  if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size() || !file.commit())
    return file.errorString();
  return {};
}

ReadResult LoadDocumentFile(const QString& path) {
  QFile file(path);
  if (!file.open(QIODevice::ReadOnly)) {
    ReadResult result;
    result.error = file.errorString();
    return result;
  }
  return ReadDocument(file.readAll());
}
