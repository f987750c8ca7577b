#include "interchange/dxf/DxfFile.h"

#include <algorithm>
#include <array>
#include <cmath>

#include <QObject>

#include "platform/TextDecoding.h"

namespace {

std::vector<DxfPair> PairsOf(const QByteArray& file) {
  // Older files use the code page of their system.
  const QString text = DecodeText(file);
  std::vector<DxfPair> pairs;
  QStringView rest = text;
  const auto takeLine = [&] {
    qsizetype end = 0;
    while (end < rest.size() && rest[end] != u'\n' && rest[end] != u'\r') ++end;
    const QStringView line = rest.first(end);
    const bool isDouble = end + 1 < rest.size() && rest[end] == u'\r' && rest[end + 1] == u'\n';
    rest = rest.sliced(std::min(end + (isDouble ? 2 : 1), rest.size()));
    return line;
  };
  while (!rest.isEmpty()) {
    bool isCode = false;
    const int code = takeLine().trimmed().toInt(&isCode);
    if (!isCode) break;
    pairs.push_back({code, takeLine().toString()});
  }
  return pairs;
}

// By their numbers in the header; 0 for none.
double MillimetresOf(int unit) {
  constexpr double kInch = 25.4, kFoot = 12 * kInch;
  constexpr std::array kUnits{0.0,         kInch,     kFoot, 5280 * kFoot, 1.0,  10.0,  1e3, 1e6, kInch / 1e6,
                              kInch / 1e3, 3 * kFoot, 1e-7,  1e-6,         1e-3, 100.0, 1e4, 1e5};
  return unit > 0 && unit < static_cast<int>(kUnits.size()) ? kUnits[static_cast<size_t>(unit)] : 0;
}

class FileReader {
public:
  explicit FileReader(std::vector<DxfPair> pairs) : m_pairs(std::move(pairs)) {}

  DxfFile Read() {
    while (!AtEnd()) {
      const DxfEntity item = Take();
      if (item.type != QLatin1String("SECTION")) continue;
      m_hasSections = true;
      const QString name = item.Text(2).trimmed();
      if (name == QLatin1String("HEADER"))
        ReadHeader(item);
      else if (name == QLatin1String("TABLES"))
        ReadTables();
      else if (name == QLatin1String("BLOCKS"))
        ReadBlocks();
      else if (name == QLatin1String("ENTITIES"))
        ReadEntities(m_file.entities, "ENDSEC");
    }
    if (!m_hasSections) m_file.error = QObject::tr("it is no DXF drawing.");
    return std::move(m_file);
  }

private:
  bool AtEnd() const { return m_at >= m_pairs.size(); }

  // What begins with the next code 0, up to the one after it.
  DxfEntity Take() {
    while (!AtEnd() && m_pairs[m_at].code != 0) ++m_at;
    DxfEntity item;
    if (AtEnd()) return item;
    item.type = m_pairs[m_at++].value.trimmed();
    // Behind that code begins another object, which uses the same codes again.
    constexpr int kEmbeddedObject = 101;
    bool isOwn = true;
    for (; !AtEnd() && m_pairs[m_at].code != 0; ++m_at) {
      isOwn = isOwn && m_pairs[m_at].code != kEmbeddedObject;
      if (isOwn) item.pairs.push_back(std::move(m_pairs[m_at]));
    }
    return item;
  }

  void ReadHeader(const DxfEntity& header) {
    QPointF least, most;
    QPointF* corner = nullptr;
    bool isUnit = false;
    int found = 0;
    for (const DxfPair& pair : header.pairs) {
      if (pair.code == 9) {
        const QString name = pair.value.trimmed();
        corner = name == QLatin1String("$EXTMIN")   ? &least
                 : name == QLatin1String("$EXTMAX") ? &most
                                                    : nullptr;
        found += corner != nullptr;
        isUnit = name == QLatin1String("$INSUNITS");
      } else if (isUnit && pair.code == 70) {
        m_file.millimetresPerUnit = MillimetresOf(pair.value.trimmed().toInt());
      } else if (corner && pair.code == 10) {
        corner->setX(pair.value.trimmed().toDouble());
      } else if (corner && pair.code == 20) {
        corner->setY(pair.value.trimmed().toDouble());
      }
    }
    // New drawings, which hold nothing yet, name endless corners.
    constexpr double kEndless = 1e15;
    const double reach =
        std::max({std::abs(least.x()), std::abs(least.y()), std::abs(most.x()), std::abs(most.y())});
    if (found >= 2 && reach < kEndless && most.x() > least.x() && most.y() > least.y())
      m_file.extents = QRectF(least, most);
  }

  void ReadTables() {
    while (!AtEnd()) {
      const DxfEntity item = Take();
      if (item.type == QLatin1String("ENDSEC")) return;
      if (item.type == QLatin1String("LAYER") && item.Has(2)) AddLayer(item);
      if (item.type == QLatin1String("STYLE")) AddStyle(item);
    }
  }

  void AddLayer(const DxfEntity& item) {
    constexpr int kFrozen = 1;
    const int color = item.Whole(62, 7);
    const QString name = item.Text(2).trimmed();
    if (m_file.layerPlaces.contains(DxfFile::KeyOf(name))) return;
    m_file.layerPlaces.insert(DxfFile::KeyOf(name), m_file.layers.size());
    // A layer that is off has a negative colour.
    m_file.layers.push_back({.name = name,
                             .color = std::abs(color),
                             .linetype = item.Text(6).trimmed(),
                             .lineweight = item.Whole(370, -3),
                             .isVisible = color >= 0 && !(item.Whole(70) & kFrozen)});
  }

  void AddStyle(const DxfEntity& item) {
    constexpr int kItalic = 1 << 24, kBold = 1 << 25;
    const int look = item.Whole(1071);
    m_file.styles.insert(DxfFile::KeyOf(item.Text(2)), {.face = item.Text(1000).trimmed(),
                                                        .fontFile = item.Text(3).trimmed(),
                                                        .isBold = (look & kBold) != 0,
                                                        .isItalic = (look & kItalic) != 0});
  }

  void ReadBlocks() {
    while (!AtEnd()) {
      const DxfEntity item = Take();
      if (item.type == QLatin1String("ENDSEC")) return;
      if (item.type != QLatin1String("BLOCK")) continue;
      DxfBlock block{item.Place(10), {}};
      ReadEntities(block.entities, "ENDBLK");
      m_file.blocks.insert(DxfFile::KeyOf(item.Text(2)), std::move(block));
    }
  }

  void ReadEntities(std::vector<DxfEntity>& entities, const char* end) {
    while (!AtEnd()) {
      DxfEntity item = Take();
      if (item.type == QLatin1String(end)) return;
      if (item.type == QLatin1String("VERTEX") && !entities.empty())
        entities.back().vertices.push_back(std::move(item));
      else if (item.type != QLatin1String("SEQEND"))
        entities.push_back(std::move(item));
    }
  }

  std::vector<DxfPair> m_pairs;
  size_t m_at = 0;
  bool m_hasSections = false;
  DxfFile m_file;
};

}  // namespace

bool DxfEntity::Has(int code) const { return std::ranges::find(pairs, code, &DxfPair::code) != pairs.end(); }

QString DxfEntity::Text(int code) const {
  const auto pair = std::ranges::find(pairs, code, &DxfPair::code);
  return pair == pairs.end() ? QString() : pair->value;
}

double DxfEntity::Number(int code, double missing) const {
  bool isNumber = false;
  const double value = Text(code).trimmed().toDouble(&isNumber);
  return isNumber && std::isfinite(value) ? value : missing;
}

int DxfEntity::Whole(int code, int missing) const {
  bool isNumber = false;
  const int value = Text(code).trimmed().toInt(&isNumber);
  return isNumber ? std::max(value, -2147483647) : missing;
}

DxfLayer DxfFile::LayerOf(const QString& name) const {
  const auto place = layerPlaces.constFind(KeyOf(name));
  return place == layerPlaces.constEnd() ? DxfLayer{.name = name} : layers[*place];
}

const DxfBlock* DxfFile::FindBlock(const QString& name) const {
  const auto block = blocks.constFind(KeyOf(name));
  return block == blocks.constEnd() ? nullptr : &*block;
}

DxfFile ReadDxfFile(const QByteArray& file) {
  constexpr qsizetype kLongestMark = 32;
  if (file.first(std::min(file.size(), kLongestMark)).contains(" Binary DXF\r\n")) {
    DxfFile refused;
    refused.error = QObject::tr("it is a binary file. Save the drawing as a text DXF file.");
    return refused;
  }
  return FileReader(PairsOf(file)).Read();
}
