#include "interchange/dxf/DxfReader.h"

#include <QRegularExpression>

#include "interchange/SimpleObjects.h"
#include "interchange/dxf/DxfShapes.h"

namespace {

constexpr size_t kMostPieces = 50'000;
constexpr int kMostVisits = 300'000;
constexpr int kDeepestBlock = 20;
constexpr int kByBlock = 0, kByLayer = 256;

// --- Looks ---

// The format's numbered colours: some plain ones, 24 hues of ten shades each, and greys.
ColorRef NumberedColor(int number) {
  constexpr Rgb24 kPlain[] = {0x000000, 0xFF0000, 0xFFFF00, 0x00FF00, 0x00FFFF,
                              0x0000FF, 0xFF00FF, 0x000000, 0x414141, 0x808080};
  constexpr int kGreys[] = {51, 91, 132, 173, 214, 255};
  constexpr int kValues[] = {255, 165, 127, 76, 38};
  if (number < 0 || number > 255) return 0;
  if (number < 10) return ToColorRef(kPlain[number]);
  if (number >= 250) return MakeColorRef(kGreys[number - 250], kGreys[number - 250], kGreys[number - 250]);
  const int hue = (number / 10 - 1) * 15, value = kValues[number % 10 / 2];
  return FromQColor(QColor::fromHsv(hue, number % 2 ? 127 : 255, value));
}

struct LineRow {
  const char* name;
  int dashStyle;
};
constexpr LineRow kLinetypes[] = {
    {"CENTER", 13},  {"CENTERX2", 14},  {"CENTER2", 15},  {"DASHED", 5},  {"DASHEDX2", 10}, {"DASHED2", 9},
    {"HIDDEN", 5},   {"HIDDENX2", 10},  {"HIDDEN2", 9},   {"DASHDOT", 2}, {"DASHDOTX2", 2}, {"DASHDOT2", 2},
    {"DOT", 4},      {"DOTX2", 19},     {"DOT2", 20},     {"DIVIDE", 17}, {"DIVIDEX2", 18}, {"DIVIDE2", 16},
    {"PHANTOM", 10}, {"PHANTOMX2", 10}, {"PHANTOM2", 10}, {"BORDER", 14}, {"BORDERX2", 14}, {"BORDER2", 14}};

int DashStyleOf(const QString& linetype) {
  for (const LineRow& row : kLinetypes)
    if (linetype.compare(QLatin1String(row.name), Qt::CaseInsensitive) == 0) return row.dashStyle;
  return 0;
}

struct Look {
  ColorRef color = 0;
  float width = 1;  // page units, whatever the drawing's scale
  int dashStyle = 0;
  QString layer = {};
};

// --- Texts ---

// The signs that plain texts write as %% and a letter.
QString WithSigns(QString text) {
  const std::pair<const char*, char16_t> kSigns[] = {
      {"%%d", u'\u00B0'}, {"%%c", u'\u2300'}, {"%%p", u'\u00B1'}};
  for (const auto& [code, sign] : kSigns) text.replace(QLatin1String(code), QChar(sign), Qt::CaseInsensitive);
  text.remove(QLatin1String("%%u"), Qt::CaseInsensitive).remove(QLatin1String("%%o"), Qt::CaseInsensitive);
  return text;
}

// The words of a text with codes for fonts, heights and the like.
QString PlainWords(const DxfEntity& entity) {
  QString text;
  for (const DxfPair& pair : entity.pairs)
    if (pair.code == 3) text += pair.value;
  text += entity.Text(1);
  static const QRegularExpression fractions(QStringLiteral("\\\\S([^;^#/]*)[\\^#/]([^;]*);"));
  static const QRegularExpression settings(QStringLiteral("\\\\[ACcFfHQTWp][^;]*;"));
  static const QRegularExpression switches(QStringLiteral("\\\\[LlOoKk]"));
  text.replace(QLatin1String("\\P"), QLatin1String("\n")).replace(QLatin1String("\\~"), QLatin1String(" "));
  text.replace(fractions, QStringLiteral("\\1/\\2")).remove(settings).remove(switches);
  return WithSigns(text.remove(u'{').remove(u'}'));
}

struct Words {
  QString text;
  double height = 1;  // of capitals
  QPointF way;        // to the right, of length 1
};

// --- Drawing ---

struct Piece {
  QPainterPath outline = {};  // empty for words
  Words words = {};
  QPointF at = {};  // of the baseline
  Look look = {};
  bool isFilled = false;
  bool isPattern = false;
};

// Entities as they lie in the drawing, blocks put in their places.
class PieceCollector {
public:
  explicit PieceCollector(const DxfFile& file) : m_file(file) {}

  std::vector<Piece> Collect() {
    Show(m_file.entities, {}, {}, 0);
    return std::move(m_pieces);
  }

private:
  void Show(const std::vector<DxfEntity>& entities, const QTransform& place, const Look& block, int depth) {
    for (const DxfEntity& entity : entities) {
      if (m_pieces.size() >= kMostPieces || ++m_visits > kMostVisits) return;
      // What a block has on this layer goes to that of the place where it is shown.
      const bool isOfBlock = depth > 0 && entity.Text(8) == QLatin1String("0");
      const QString layerName = isOfBlock ? block.layer : entity.Text(8);
      const DxfLayer layer = m_file.layers.value(layerName);
      constexpr int kOnPaperLayout = 67, kInvisible = 60;
      if (!layer.isVisible || entity.Whole(kOnPaperLayout) || entity.Whole(kInvisible)) continue;
      Look look = LookOf(entity, layer, block);
      look.layer = layerName;
      ShowEntity(entity, PlaneOf(entity) * place, look, depth);
    }
  }

  // Flat entities may have been drawn from behind.
  static QTransform PlaneOf(const DxfEntity& entity) {
    const bool isFlat = entity.type != QLatin1String("LINE") && entity.type != QLatin1String("ELLIPSE") &&
                        entity.type != QLatin1String("SPLINE");
    return isFlat && entity.Number(230, 1) < 0 ? QTransform::fromScale(-1, 1) : QTransform();
  }

  static Look LookOf(const DxfEntity& entity, const DxfLayer& layer, const Look& block) {
    Look look;
    const int color = entity.Whole(62, kByLayer);
    look.color = color == kByBlock ? block.color : NumberedColor(color == kByLayer ? layer.color : color);
    if (entity.Has(420)) look.color = ToColorRef(static_cast<Rgb24>(entity.Whole(420)) & 0xFFFFFF);
    const int own = entity.Whole(370, -1), weight = own == -1 ? layer.lineweight : own;
    constexpr double kUnitsPerWeight = kUnitsPerInch / 2540;
    if (weight > 0) look.width = static_cast<float>(std::min(weight, 211) * kUnitsPerWeight);
    const QString linetype = entity.Text(6);
    const bool isOfLayer =
        linetype.isEmpty() || linetype.compare(QLatin1String("BYLAYER"), Qt::CaseInsensitive) == 0;
    look.dashStyle = DashStyleOf(isOfLayer ? layer.linetype : linetype);
    return look;
  }

  void ShowEntity(const DxfEntity& entity, const QTransform& place, const Look& look, int depth) {
    const QString& type = entity.type;
    if (type == QLatin1String("INSERT")) {
      ShowBlock(entity, place, look, depth);
    } else if (type == QLatin1String("DIMENSION")) {
      // Its picture is a block that lies where it belongs.
      if (const auto block = m_file.blocks.find(entity.Text(2));
          block != m_file.blocks.end() && depth < kDeepestBlock)
        Show(block->entities, place, look, depth + 1);
    } else if (type == QLatin1String("TEXT") || type == QLatin1String("ATTRIB")) {
      AddLine(entity, place, look);
    } else if (type == QLatin1String("MTEXT")) {
      AddParagraphs(entity, place, look);
    } else if (type == QLatin1String("HATCH")) {
      Add({.outline = place.map(DxfHatchOutline(entity)),
           .look = look,
           .isFilled = true,
           .isPattern = entity.Whole(70) == 0});
    } else {
      const bool isArea = type == QLatin1String("SOLID") || type == QLatin1String("TRACE");
      Add({.outline = place.map(DxfOutline(entity)), .look = look, .isFilled = isArea});
    }
  }

  void ShowBlock(const DxfEntity& insert, const QTransform& place, const Look& look, int depth) {
    const auto block = m_file.blocks.find(insert.Text(2));
    if (block == m_file.blocks.end() || depth >= kDeepestBlock) return;
    const int columns = std::clamp(insert.Whole(70, 1), 1, 1000),
              rows = std::clamp(insert.Whole(71, 1), 1, 1000);
    for (int row = 0; row < rows; ++row) {
      for (int column = 0; column < columns; ++column) {
        if (m_pieces.size() >= kMostPieces || m_visits > kMostVisits) return;
        QTransform own;
        own.translate(insert.Number(10), insert.Number(20));
        own.rotate(insert.Number(50));
        own.translate(column * insert.Number(44), row * insert.Number(45));
        own.scale(insert.Number(41, 1), insert.Number(42, 1));
        own.translate(-block->base.x(), -block->base.y());
        Show(block->entities, own * place, look, depth + 1);
      }
    }
  }

  void Add(Piece piece) {
    if (!piece.outline.isEmpty() || !piece.words.text.trimmed().isEmpty())
      m_pieces.push_back(std::move(piece));
  }

  void AddWords(const QString& text, double height, double degrees, QPointF at, const QTransform& place,
                const Look& look) {
    const QTransform turn = QTransform().rotate(degrees);
    const QPointF start = place.map(at);
    const QPointF right = place.map(at + turn.map(QPointF(1, 0))) - start;
    const QPointF up = place.map(at + turn.map(QPointF(0, 1))) - start;
    const double length = std::hypot(right.x(), right.y());
    if (!(length > 0)) return;
    Add({.words = {text, height * std::hypot(up.x(), up.y()), right / length}, .at = start, .look = look});
  }

  static double WidthOf(const QString& text, double height) {
    const Font font{.size = 100};
    return (MeasureText(font, text).width - font.size / 3) / font.size * height * kEmsPerCapital;
  }

  void AddLine(const DxfEntity& entity, const QTransform& place, const Look& look) {
    const QString text = WithSigns(entity.Text(1));
    const double height = entity.Number(40, 1), degrees = entity.Number(50);
    const int across = entity.Whole(72), down = entity.Whole(73);
    QPointF at = entity.Place(10);
    if ((across != 0 || down != 0) && entity.Has(11) && across != 3 && across != 5) {
      const double width = WidthOf(text, height);
      const double left = across == 2 ? width : across == 1 || across == 4 ? width / 2 : 0;
      const double low = down == 3 ? height : down == 2 || across == 4 ? height / 2 : 0;
      at = entity.Place(11) - QTransform().rotate(degrees).map(QPointF(left, low));
    }
    AddWords(text, height, degrees, at, place, look);
  }

  void AddParagraphs(const DxfEntity& entity, const QTransform& place, const Look& look) {
    const double height = entity.Number(40, 1), lineHeight = height * 5 / 3 * entity.Number(44, 1);
    double degrees = entity.Number(50);
    if (entity.Has(11)) degrees = std::atan2(entity.Number(21), entity.Number(11)) * 180 / 3.14159265358979;
    const QStringList lines = PlainWords(entity).split(u'\n');
    // 1 to 9: from the top left to the bottom right.
    const int attachment = std::clamp(entity.Whole(71, 1), 1, 9) - 1;
    const double whole = height + lineHeight * static_cast<double>(lines.size() - 1);
    double y = whole * (attachment / 3) / 2 - height;
    for (const QString& line : lines) {
      const double x = -WidthOf(line, height) * (attachment % 3) / 2;
      AddWords(line, height, degrees, entity.Place(10) + QTransform().rotate(degrees).map(QPointF(x, y)),
               place, look);
      y -= lineHeight;
    }
  }

public:
  // Heights of texts are those of capitals here, sizes of fonts those of the em.
  static constexpr double kEmsPerCapital = 1.4;

private:
  const DxfFile& m_file;
  std::vector<Piece> m_pieces;
  int m_visits = 0;
};

QRectF BoundsOf(const std::vector<Piece>& pieces) {
  QRectF bounds;
  bool isFirst = true;
  for (const Piece& piece : pieces) {
    const QRectF box =
        piece.outline.isEmpty() ? QRectF(piece.at, QSizeF()) : piece.outline.controlPointRect();
    if (!std::isfinite(box.x() + box.y() + box.width() + box.height())) continue;
    // United() leaves out boxes without an area.
    const QPointF least(std::min(bounds.left(), box.left()), std::min(bounds.top(), box.top()));
    const QPointF most(std::max(bounds.right(), box.right()), std::max(bounds.bottom(), box.bottom()));
    bounds = isFirst ? box : QRectF(least, most);
    isFirst = false;
  }
  return bounds;
}

std::unique_ptr<CDiagramObject> ObjectOf(const Piece& piece, const QTransform& toPage) {
  if (piece.outline.isEmpty()) {
    const QPointF way = toPage.map(piece.words.way) - toPage.map(QPointF());
    const double size = piece.words.height * PieceCollector::kEmsPerCapital * std::hypot(way.x(), way.y());
    const Font font{.size = static_cast<float>(std::clamp(size, 1.0, 2000.0))};
    return MakeTextLine(piece.words.text, font, piece.look.color, toPage.map(piece.at),
                        std::atan2(way.y(), way.x()) * 180 / 3.14159265358979);
  }
  const VectorPath path = VectorPath::FromPainterPath(toPage.map(piece.outline));
  if (path.PointCount() < 2) return nullptr;
  std::unique_ptr<CCurveObject> curve = MakeCurve(path);
  curve->m_outlineColor = piece.look.color;
  curve->m_outlineWidth = piece.look.width;
  curve->m_dashStyle = piece.look.dashStyle;
  curve->m_noOutline = piece.isFilled;
  curve->m_fillOn = piece.isFilled;
  curve->m_fillKind = FillKind::Solid;
  curve->m_fillColor = piece.look.color;
  // A pattern of lines comes to a light tint.
  constexpr std::uint8_t kTint = 64;
  if (piece.isPattern) curve->m_fillAlpha = kTint;
  return curve;
}

}  // namespace

ReadDrawing ReadDxf(const QByteArray& data, QSizeF page) {
  const DxfFile file = ReadDxfFile(data);
  if (!file.error.isEmpty()) return {.error = file.error};
  const std::vector<Piece> pieces = PieceCollector(file).Collect();
  const QRectF bounds = BoundsOf(pieces);
  const double longest = std::max(bounds.width(), bounds.height());
  const double scale = longest > 0 ? std::min(page.width() / std::max(bounds.width(), longest * 1e-6),
                                              page.height() / std::max(bounds.height(), longest * 1e-6))
                                   : 1;
  QTransform toPage;
  toPage.translate(page.width() / 2, page.height() / 2);
  toPage.scale(scale, -scale);
  toPage.translate(-bounds.center().x(), -bounds.center().y());
  ReadDrawing drawing;
  for (const Piece& piece : pieces)
    if (std::unique_ptr<CDiagramObject> object = ObjectOf(piece, toPage))
      drawing.objects.push_back(std::move(object));
  return drawing;
}
