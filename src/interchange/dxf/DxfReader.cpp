#include "interchange/dxf/DxfReader.h"

#include <numbers>

#include "interchange/TextFrames.h"
#include "interchange/dxf/DxfPieces.h"
#include "objects/base/PatternCells.h"
#include "objects/connector/Connector.h"
#include "platform/Measure.h"

namespace {

// Heights of texts are those of capitals here, sizes of fonts those of the em.
constexpr double kEmsPerCapital = 1.4;

double Length(QPointF way) { return std::hypot(way.x(), way.y()); }

// --- Size ---

class Bounds {
public:
  void Add(QPointF point) {
    if (!std::isfinite(point.x() + point.y())) return;
    m_least = {std::min(m_least.x(), point.x()), std::min(m_least.y(), point.y())};
    m_most = {std::max(m_most.x(), point.x()), std::max(m_most.y(), point.y())};
  }
  void Add(const QRectF& box) {
    Add(box.topLeft());
    Add(box.bottomRight());
  }
  bool Holds(QPointF point, double around) const {
    return point.x() - around >= m_least.x() && point.x() + around <= m_most.x() &&
           point.y() - around >= m_least.y() && point.y() + around <= m_most.y();
  }
  // Lines and points have none of their own.
  QRectF Box() const { return m_most.x() < m_least.x() ? QRectF() : QRectF(m_least, m_most); }

private:
  QPointF m_least{1e300, 1e300}, m_most{-1e300, -1e300};
};

void AddLabel(Bounds& bounds, const DxfLabel& label) {
  Font font = label.font;
  font.size = 100;
  double width = 0;
  qsizetype lines = 0;
  for (const QStringView line : QStringView(label.text).split(u'\n')) {
    const double own = WidthOfWords(font, line.toString()) / font.size * label.height * kEmsPerCapital;
    lines += label.width > 0
                 ? std::max<qsizetype>(1, static_cast<qsizetype>(std::min(own / label.width, 1e4)) + 1)
                 : 1;
    width = std::max(width, label.width > 0 ? std::min(own, label.width) : own);
  }
  const QPointF up(-label.way.y(), label.way.x());
  const double drop = label.lineHeight * static_cast<double>(lines - 1);
  const double below = label.height * 0.3;
  const QPointF left = label.at - label.way * (width * ShareBefore(label.align));
  for (const double along : {0.0, width})
    for (const double above :
         {label.height + drop * ShareBefore(label.line), -below - drop * (1 - ShareBefore(label.line))})
      bounds.Add(left + label.way * along + up * above);
}

// What the drawing says that it covers, unless it holds more or says nothing.
QRectF ExtentsOf(const DxfFile& file, const std::vector<DxfPiece>& pieces) {
  Bounds bounds;
  for (const DxfPiece& piece : pieces) {
    if (piece.label) bounds.Add(piece.label->at);
    if (piece.dimension)
      for (const QPointF point : {piece.dimension->from, piece.dimension->to, piece.dimension->at})
        bounds.Add(point);
    if (!piece.figure.outline.isEmpty()) bounds.Add(piece.figure.outline.controlPointRect());
  }
  // Most texts end among the rest, however wide their letters are: measuring takes long.
  for (const DxfPiece& piece : pieces) {
    if (!piece.label) continue;
    const DxfLabel& label = *piece.label;
    const double reach = static_cast<double>(label.text.size() + 1) * (3 * label.height + label.lineHeight);
    if (!bounds.Holds(label.at, reach)) AddLabel(bounds, label);
  }
  const QRectF held = bounds.Box(), said = file.extents;
  const double tolerance = 1e-3 * std::max(said.width(), said.height());
  const bool holdsMore = !said.adjusted(-tolerance, -tolerance, tolerance, tolerance).contains(held);
  return said.isEmpty() || (holdsMore && !held.isNull()) ? held : said;
}

// In the middle, and in its own size at the scale of the open document, where the page has room for that.
QTransform PlaceOnPage(const QRectF& extents, double millimetresPerUnit, QSizeF page, DrawingNotes& notes) {
  constexpr double kMillimetre = kUnitsPerInch / 25.4;
  const double own = millimetresPerUnit * kMillimetre / Measure::Current().scale;
  const double scale = ScaleOnPage(extents.size(), own, page, notes);
  QTransform toPage;
  toPage.translate(page.width() / 2, page.height() / 2);
  toPage.scale(scale, -scale);
  toPage.translate(-extents.center().x(), -extents.center().y());
  return toPage;
}

// --- Objects ---

class ObjectMaker {
public:
  ObjectMaker(const DxfFile& file, const QTransform& toPage, const QRectF& extents)
      : m_toPage(toPage), m_size(toPage.mapRect(extents).size()) {
    for (const DxfLayer& layer : file.layers) m_layers += layer.name;
  }

  ReadDrawing Make(const std::vector<DxfPiece>& pieces, DrawingNotes notes) {
    DrawnTexts texts;
    for (size_t i = 0; i < pieces.size(); ++i) {
      const DxfPiece& piece = pieces[i];
      if (piece.label) {
        // Texts that follow one another may be lines of one.
        std::vector<DrawnLine> lines{LineOf(piece)};
        while (i + 1 < pieces.size() && pieces[i + 1].label && pieces[i + 1].look.layer == piece.look.layer)
          lines.push_back(LineOf(pieces[++i]));
        texts.Add(std::move(lines), m_drawing.objects.size(), [&](std::unique_ptr<CDiagramObject>& text) {
          if (!PutOnLayer(*text, piece.look)) text.reset();
        });
      } else if (piece.dimension) {
        Add(MakeDimension(piece), piece.look);
      } else {
        Add(MakeFigure(piece), piece.look);
      }
    }
    m_drawing.objects = std::move(texts).PutAmong(std::move(m_drawing.objects), notes);
    m_drawing.notes = std::move(notes);
    NumberLayers();
    return std::move(m_drawing);
  }

private:
  double Scale() const { return std::sqrt(std::abs(m_toPage.determinant())); }

  void Add(std::unique_ptr<CDiagramObject> object, const DxfLook& look) {
    if (object && PutOnLayer(*object, look)) m_drawing.objects.push_back(std::move(object));
  }

  // False for what lies too far away.
  bool PutOnLayer(CDiagramObject& object, const DxfLook& look) {
    constexpr int kFarthest = 1'000'000;
    const Rect& frame = object.m_rect;
    if (std::abs(frame.left) > kFarthest || std::abs(frame.top) > kFarthest ||
        std::abs(frame.right) > kFarthest || std::abs(frame.bottom) > kFarthest)
      return false;
    const auto found = static_cast<int>(m_layersUsed.size());
    const QString key = DxfFile::KeyOf(look.layer);
    const auto layer = m_layersUsed.constFind(key);
    object.m_layerIndex = layer != m_layersUsed.constEnd() ? *layer : *m_layersUsed.insert(key, found);
    return true;
  }

  // Those that objects lie on, in the order of the drawing's table. Layer 0 is the page's current one.
  void NumberLayers() {
    std::vector<int> places(static_cast<size_t>(m_layersUsed.size()));
    m_drawing.layers = QStringList{QString()};
    for (const QString& name : m_layers) {
      const auto layer = m_layersUsed.constFind(DxfFile::KeyOf(name));
      if (layer == m_layersUsed.constEnd() || layer.key() == QLatin1String("0") || layer.key().isEmpty())
        continue;
      places[static_cast<size_t>(*layer)] = static_cast<int>(m_drawing.layers.size());
      m_drawing.layers += name;
    }
    for (const std::unique_ptr<CDiagramObject>& object : m_drawing.objects)
      object->m_layerIndex = places[static_cast<size_t>(object->m_layerIndex)];
  }

  DrawnLine LineOf(const DxfPiece& piece) const {
    const DxfLabel& label = *piece.label;
    const QPointF way = m_toPage.map(label.way) - m_toPage.map(QPointF());
    DrawnLine line{
        .text = label.text, .font = label.font, .color = piece.look.color, .at = m_toPage.map(label.at)};
    line.font.size = static_cast<float>(std::clamp(label.height * kEmsPerCapital * Length(way), 1.0, 2000.0));
    line.align = label.align;
    line.lineThere = label.line;
    line.lineHeight = label.lineHeight * Length(way);
    line.width = label.width * Length(way);
    line.angle = std::atan2(way.y(), way.x()) * 180 / std::numbers::pi;
    return line;
  }

  std::unique_ptr<CDiagramObject> MakeDimension(const DxfPiece& piece) const {
    const DxfDimension& dimension = *piece.dimension;
    const auto whole = [](QPointF at) {
      const auto near = [](double value) {
        return static_cast<int>(std::lround(std::clamp(value, -1e6, 1e6)));
      };
      return Point{near(at.x()), near(at.y())};
    };
    const QPointF from = m_toPage.map(dimension.from), to = m_toPage.map(dimension.to),
                  at = m_toPage.map(dimension.at);
    const QPointF way = m_toPage.map(dimension.at + dimension.way) - at;
    constexpr auto kAlong = static_cast<ConnectorKind>(119), kLevel = static_cast<ConnectorKind>(121),
                   kUpright = static_cast<ConnectorKind>(122);
    constexpr int kOverhang = 8;
    const bool isLevel = std::abs(way.y()) < 1e-3 * Length(way),
               isUpright = std::abs(way.x()) < 1e-3 * Length(way);
    std::unique_ptr<CConnector> line;
    if (isLevel || isUpright) {
      line = std::make_unique<CConnector>(isLevel ? kLevel : kUpright, std::array{whole(from), whole(to)});
      // Its extension lines end a little beyond it.
      Point place = whole(at);
      if (isLevel) place.y += at.y() < from.y() ? -kOverhang : kOverhang;
      if (isUpright) place.x += at.x() < from.x() ? -kOverhang : kOverhang;
      line->PlaceLine(place);
    } else {
      const auto onLine = [&](QPointF point) {
        return at + way * (QPointF::dotProduct(point - at, way) / QPointF::dotProduct(way, way));
      };
      line =
          std::make_unique<CConnector>(kAlong, std::array{whole(onLine(from)), whole(onLine(to)), whole(to)});
    }
    line->m_outlineColor = line->m_labelColor = piece.look.color;
    line->m_outlineWidth = piece.look.width;
    line->m_labelText = dimension.text;
    line->m_labelTyped = true;
    line->MeasureLabel();
    return line;
  }

  std::unique_ptr<CDiagramObject> MakeFigure(const DxfPiece& piece) const {
    const DxfFigure& figure = piece.figure;
    std::unique_ptr<CDiagramObject> object;
    if (figure.shape) object = MakeShape(*figure.shape, figure.square * m_toPage, figure.corner, m_size);
    if (!object) {
      object = MakeCurve(VectorPath::FromPainterPath(m_toPage.map(figure.outline)));
      if (!object) return nullptr;
      object->m_windingFill = figure.outline.fillRule() == Qt::WindingFill;
    }
    object->m_outlineColor = piece.look.color;
    object->m_outlineWidth = figure.width > 0 ? static_cast<float>(figure.width * Scale()) : piece.look.width;
    object->m_dashStyle = piece.look.dashStyle;
    object->m_noOutline = object->m_fillOn = figure.isFilled;
    object->m_fillKind = FillKind::Solid;
    object->m_fillColor = piece.look.color;
    if (piece.patternKind) TakePattern(*object, *piece.patternKind);
    return object;
  }

  // In the hatch's own colour, with what lies below showing through.
  static void TakePattern(CDiagramObject& object, int kind) {
    constexpr int kUsualCell = 10, kLargeCell = 40, kFirstLarge = 67, kLastLarge = 73;
    constexpr float kThin = 0.5f;
    object.m_fillKind = FillKind::Pattern;
    object.m_patternKind = kind;
    object.m_patternCellWidth = object.m_patternCellHeight =
        kind >= kFirstLarge && kind <= kLastLarge ? kLargeCell : kUsualCell;
    object.m_secondColor = object.m_outlineColor;
    object.m_innerColor = kNoGround;
    object.m_outlineWidth = kThin;
    object.m_dashStyle = 0;
  }

  const QTransform m_toPage;
  const QSizeF m_size;
  QStringList m_layers;
  ReadDrawing m_drawing;
  // In the order in which objects were found on them.
  QHash<QString, int> m_layersUsed;
};

}  // namespace

ReadDrawing ReadDxf(const QByteArray& data, QSizeF page) {
  const DxfFile file = ReadDxfFile(data);
  if (!file.error.isEmpty()) return {.error = file.error};
  DrawingNotes notes;
  const std::vector<DxfPiece> pieces = CollectDxfPieces(file, notes);
  const QRectF extents = ExtentsOf(file, pieces);
  const QTransform toPage = PlaceOnPage(extents, file.millimetresPerUnit, page, notes);
  return ObjectMaker(file, toPage, extents).Make(pieces, std::move(notes));
}
