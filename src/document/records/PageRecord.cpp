#include "document/records/PageRecord.h"

#include "document/RecordTable.h"

namespace {

constexpr int kLayerRecordSize = 524;
constexpr int kLayersOffset = 1068;
// Hundredths of an inch: 25 metres.
constexpr int kLongestPageSide = 100'000;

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
    L::Text<&Layer::name, 255>(0),
    L::Field<&Layer::inUse>(512),
    L::Field<&Layer::visible>(516),
    L::Field<&Layer::locked>(520),
};

using P = Record<PageRecord>;
constexpr RecordRow<PageRecord> kPageRows[] = {
    P::Field<&PageRecord::scrollPosition>(12),       P::Field<&PageRecord::currentLayer>(28),
    P::Text<&PageRecord::currentLayerName, 260>(32), P::Text<&PageRecord::pageName, kPageNameLength + 1>(552),
    P::Field<&PageRecord::layerCount>(1064),         P::Field<&PageRecord::clipRect>(6308),
};

using U = Record<PageSetup>;
constexpr RecordRow<PageSetup> kSetupRows[] = {
    U::Field<&PageSetup::width>(0),
    U::Field<&PageSetup::height>(4),
    U::Field<&PageSetup::paperCode>(8),
    U::Field<&PageSetup::orientation>(24),
};

using F = NamedFields<PageProperties>;
constexpr FieldRow<PageProperties> kFields[] = {
    F::Field<&PageProperties::name>("name"),
    F::Field<&PageProperties::pageColor>("pageColor"),
    F::Field<&PageProperties::measuringUnit>("unit", 0, kLastOf<MeasuringUnit>),
    F::Field<&PageProperties::drawingScale>("scale", 1, kLargestDrawingScale),
};

void PackPageRecord(const PageSetup& setup, const DocumentContents::PageContents& page,
                    std::span<char> bytes) {
  const PageProperties& properties = page.state->Properties();
  PageRecord record;
  record.scrollPosition = page.scrollPosition;
  record.currentLayer = properties.currentLayer;
  record.currentLayerName = properties.layers[properties.currentLayer].name;
  record.pageName = properties.name;
  record.clipRect = properties.clipRect;
  for (int i = 0; i < PageProperties::kLayerCount; ++i)
    if (properties.layers[i].inUse) record.layerCount = i + 1;

  WriteRecord<PageRecord>(kPageRows, record, bytes);
  WriteRecord<PageSetup>(kSetupRows, setup, bytes);
  for (int i = 0; i < record.layerCount; ++i)
    WriteRecord<Layer>(kLayerRows, properties.layers[i],
                       bytes.subspan(kLayersOffset + i * kLayerRecordSize, kLayerRecordSize));
}

int SoundPageSide(int side, int otherwise) { return side < 1 ? otherwise : std::min(side, kLongestPageSide); }

// The current layer is always one in use.
void CorrectLayers(PageProperties& properties) {
  const auto inUse = std::ranges::find_if(properties.layers, &Layer::inUse);
  if (inUse == properties.layers.end()) properties.layers[0].inUse = true;
  properties.currentLayer = std::clamp(properties.currentLayer, 0, PageProperties::kLayerCount - 1);
  if (!properties.layers[properties.currentLayer].inUse)
    properties.currentLayer =
        inUse == properties.layers.end() ? 0 : static_cast<int>(inUse - properties.layers.begin());
}

}  // namespace

void PackPageRecords(const DocumentContents& contents, QByteArray& bytes) {
  for (const DocumentContents::PageContents& page : contents.pages) {
    const qsizetype start = bytes.size();
    bytes.append(kPageRecordSize, '\0');
    PackPageRecord(contents.setup, page, {bytes.data() + start, kPageRecordSize});
  }
}

UnpackedPage UnpackPageRecord(std::span<const char> record, PageSetup& setup) {
  ReadRecord<PageSetup>(kSetupRows, setup, record);
  setup.width = SoundPageSide(setup.width, PageSetup().width);
  setup.height = SoundPageSide(setup.height, PageSetup().height);

  PageRecord page;
  ReadRecord<PageRecord>(kPageRows, page, record);
  FieldText::BringIntoRange(page.scrollPosition, -kFarthestPlace, kFarthestPlace);
  FieldText::BringIntoRange(page.clipRect, -kFarthestPlace, kFarthestPlace);

  UnpackedPage unpacked{.properties = {}, .scrollPosition = page.scrollPosition};
  PageProperties& properties = unpacked.properties;
  properties.name = page.pageName;
  properties.clipRect = page.clipRect.Upright();
  properties.currentLayer = page.currentLayer;
  for (int i = 0; i < std::clamp(page.layerCount, 0, PageProperties::kLayerCount); ++i)
    ReadRecord<Layer>(kLayerRows, properties.layers[i],
                      record.subspan(kLayersOffset + i * kLayerRecordSize, kLayerRecordSize));
  CorrectLayers(properties);
  return unpacked;
}

std::span<const FieldRow<PageProperties>> PageFields() { return kFields; }
