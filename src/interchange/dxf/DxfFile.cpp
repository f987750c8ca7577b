#include "interchange/dxf/DxfFile.h"

#include <algorithm>
#include <cmath>

#include <QCoreApplication>
#include <QStringDecoder>

namespace {

std::vector<DxfPair> PairsOf(const QByteArray& file) {
  QStringDecoder utf8(QStringDecoder::Utf8);
  QString text = utf8(file);
  // Older files use the code page of their system.
  if (utf8.hasError()) text = QString::fromLatin1(file);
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

class FileReader {
public:
  explicit FileReader(std::vector<DxfPair> pairs) : m_pairs(std::move(pairs)) {}

  DxfFile Read() {
    while (!AtEnd()) {
      const DxfEntity item = Take();
      if (item.type != QLatin1String("SECTION")) continue;
      m_hasSections = true;
      const QString name = item.Text(2);
      if (name == QLatin1String("TABLES"))
        ReadTables();
      else if (name == QLatin1String("BLOCKS"))
        ReadBlocks();
      else if (name == QLatin1String("ENTITIES"))
        ReadEntities(m_file.entities, "ENDSEC");
    }
    if (!m_hasSections) m_file.error = QCoreApplication::translate("DxfFile", "it is no DXF drawing.");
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
    while (!AtEnd() && m_pairs[m_at].code != 0) item.pairs.push_back(std::move(m_pairs[m_at++]));
    return item;
  }

  void ReadTables() {
    while (!AtEnd()) {
      const DxfEntity item = Take();
      if (item.type == QLatin1String("ENDSEC")) return;
      if (item.type != QLatin1String("LAYER") || !item.Has(2)) continue;
      constexpr int kFrozen = 1;
      const int color = item.Whole(62, 7);
      // A layer that is off has a negative colour.
      m_file.layers.insert(item.Text(2), {.color = std::abs(color),
                                          .linetype = item.Text(6),
                                          .lineweight = item.Whole(370, -3),
                                          .isVisible = color >= 0 && !(item.Whole(70) & kFrozen)});
    }
  }

  void ReadBlocks() {
    while (!AtEnd()) {
      const DxfEntity item = Take();
      if (item.type == QLatin1String("ENDSEC")) return;
      if (item.type != QLatin1String("BLOCK")) continue;
      DxfBlock block{item.Place(10), {}};
      ReadEntities(block.entities, "ENDBLK");
      m_file.blocks.insert(item.Text(2), std::move(block));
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

DxfFile ReadDxfFile(const QByteArray& file) { return FileReader(PairsOf(file)).Read(); }
