#include "interchange/dxf/DxfPieces.h"

#include <QObject>
#include <QSet>

#include "interchange/dxf/DxfHatch.h"
#include "interchange/dxf/DxfLabels.h"
#include "interchange/dxf/DxfLook.h"

namespace {

constexpr size_t kMostPieces = 100'000;
constexpr int kDeepestBlock = 20;

class PieceCollector {
public:
  PieceCollector(const DxfFile& file, DrawingNotes& notes) : m_file(file), m_notes(notes) {}

  std::vector<DxfPiece> Collect() {
    Show(m_file.entities, {}, {});
    if (m_hasRest || m_budget.IsUsedUp()) m_notes.LeaveOut(DrawingPart::Rest);
    QStringList hidden;
    for (const DxfLayer& layer : m_file.layers)
      if (m_hidden.contains(DxfFile::KeyOf(layer.name))) hidden += layer.name;
    if (!hidden.isEmpty())
      m_notes.Say(QObject::tr("Hidden in the drawing, so left out: %1.").arg(ListOfNames(hidden)));
    return std::move(m_pieces);
  }

private:
  using Reader = void (PieceCollector::*)(const DxfEntity&, const QTransform&, const DxfLook&);

  bool IsFull() const { return m_pieces.size() >= kMostPieces || m_budget.IsUsedUp(); }
  void LeaveRest() { m_hasRest = true; }
  bool IsInBlock() const { return !m_open.empty(); }

  void Show(const std::vector<DxfEntity>& entities, const QTransform& place, const DxfLook& block) {
    for (const DxfEntity& entity : entities) {
      // What is shown once is no larger than the file; blocks may be shown endlessly.
      if (IsInBlock()) m_budget.Take(kCostOfEntity + entity.pairs.size() / kPairsPerPoint);
      if (IsFull()) return LeaveRest();
      constexpr int kOnPaperLayout = 67, kInvisible = 60;
      if (entity.Whole(kOnPaperLayout) || entity.Whole(kInvisible)) continue;
      // What a block has on this layer goes to that of the place where it is shown.
      const QString own = entity.Text(8).trimmed();
      const QString layerName = IsInBlock() && own == QLatin1String("0") ? block.layer : own;
      const DxfLayer layer = m_file.LayerOf(layerName);
      if (!layer.isVisible) {
        m_hidden.insert(DxfFile::KeyOf(layer.name));
        continue;
      }
      DxfLook look = DxfLookOf(entity, layer, block);
      look.layer = layerName;
      (this->*ReaderOf(entity.type))(entity, PlaneOf(entity) * place, look);
    }
  }

  // Flat entities may have been drawn from behind.
  static QTransform PlaneOf(const DxfEntity& entity) {
    const bool isFlat = entity.type != QLatin1String("LINE") && entity.type != QLatin1String("ELLIPSE") &&
                        entity.type != QLatin1String("SPLINE");
    return isFlat && entity.Number(230, 1) < 0 ? QTransform::fromScale(-1, 1) : QTransform();
  }

  static Reader ReaderOf(const QString& type) {
    static const QHash<QString, Reader> readers = [] {
      QHash<QString, Reader> known{{QStringLiteral("INSERT"), &PieceCollector::ShowCopies},
                                   {QStringLiteral("SHAPE"), &PieceCollector::ShowCopies},
                                   {QStringLiteral("DIMENSION"), &PieceCollector::ShowDimension},
                                   {QStringLiteral("TEXT"), &PieceCollector::ShowLine},
                                   {QStringLiteral("ATTRIB"), &PieceCollector::ShowAttribute},
                                   {QStringLiteral("ATTDEF"), &PieceCollector::ShowAttribute},
                                   {QStringLiteral("MTEXT"), &PieceCollector::ShowParagraphs},
                                   {QStringLiteral("HATCH"), &PieceCollector::ShowHatch},
                                   {QStringLiteral("POLYLINE"), &PieceCollector::ShowOldPolyline},
                                   {QStringLiteral("IMAGE"), &PieceCollector::SkipPicture},
                                   {QStringLiteral("VIEWPORT"), &PieceCollector::Skip}};
      for (const char* figure :
           {"LINE", "LWPOLYLINE", "CIRCLE", "ARC", "ELLIPSE", "SPLINE", "SOLID", "TRACE"})
        known.insert(QString::fromLatin1(figure), &PieceCollector::ShowFigure);
      return known;
    }();
    return readers.value(type, &PieceCollector::SkipFigure);
  }

  void Skip(const DxfEntity&, const QTransform&, const DxfLook&) {}
  void SkipFigure(const DxfEntity&, const QTransform&, const DxfLook&) {
    m_notes.LeaveOut(DrawingPart::Figure);
  }
  void SkipPicture(const DxfEntity&, const QTransform&, const DxfLook&) {
    m_notes.LeaveOut(DrawingPart::Picture);
  }

  void ShowFigure(const DxfEntity& entity, const QTransform& place, const DxfLook& look) {
    AddFigure(DxfFigureOf(entity), place, look);
  }

  void ShowOldPolyline(const DxfEntity& entity, const QTransform& place, const DxfLook& look) {
    constexpr int kMesh = 16 | 64;
    if (entity.Whole(70) & kMesh) return SkipFigure(entity, place, look);
    ShowFigure(entity, place, look);
  }

  void ShowHatch(const DxfEntity& entity, const QTransform& place, const DxfLook& look) {
    DxfHatch hatch = ReadDxfHatch(entity);
    AddFigure({.outline = std::move(hatch.outline), .isFilled = true}, place, look,
              hatch.isSolid ? std::nullopt : std::optional(hatch.patternKind));
  }

  void AddFigure(DxfFigure figure, const QTransform& place, const DxfLook& look,
                 std::optional<int> pattern = {}) {
    if (figure.outline.isEmpty()) return;
    if (IsInBlock() && !m_budget.Take(static_cast<size_t>(figure.outline.elementCount()))) return;
    if (!place.isIdentity()) figure.outline = place.map(figure.outline);
    figure.square *= place;
    figure.width *= std::sqrt(std::abs(place.determinant()));
    m_pieces.push_back({.look = look, .figure = std::move(figure), .patternKind = pattern});
  }

  // --- Words ---

  void ShowLine(const DxfEntity& entity, const QTransform& place, const DxfLook& look) {
    AddLabel(DxfLineLabel(entity, m_file), place, look);
  }
  void ShowParagraphs(const DxfEntity& entity, const QTransform& place, const DxfLook& look) {
    AddLabel(DxfParagraphLabel(entity, m_file), place, look);
  }
  void ShowAttribute(const DxfEntity& entity, const QTransform& place, const DxfLook& look) {
    constexpr int kInvisible = 1;
    // Inside a block the definition only says where those of its copies stand.
    const bool isPattern = IsInBlock() && entity.type == QLatin1String("ATTDEF");
    if (!isPattern && !(entity.Whole(70) & kInvisible)) ShowLine(entity, place, look);
  }
  void AddLabel(std::optional<DxfLabel> label, const QTransform& place, const DxfLook& look) {
    if (!label || !m_budget.TakeText(label->text.size())) return;
    m_pieces.push_back({.look = look, .label = PlacedLabel(std::move(*label), place)});
  }

  // --- Blocks ---

  void ShowBlock(const DxfBlock& block, const QTransform& place, const DxfLook& look) {
    m_budget.Take(kCostOfEntity);
    // Nothing shows itself.
    if (m_open.size() >= kDeepestBlock || std::ranges::find(m_open, &block) != m_open.end()) return;
    m_open.push_back(&block);
    Show(block.entities, place, look);
    m_open.pop_back();
  }

  void ShowCopies(const DxfEntity& insert, const QTransform& place, const DxfLook& look) {
    const DxfBlock* block = m_file.FindBlock(insert.Text(2));
    if (!block) return;
    const bool isGrid = insert.type == QLatin1String("INSERT");
    const int columns = isGrid ? std::max(insert.Whole(70, 1), 1) : 1;
    const int rows = isGrid ? std::max(insert.Whole(71, 1), 1) : 1;
    for (int row = 0; row < rows; ++row) {
      for (int column = 0; column < columns; ++column) {
        if (IsFull()) return LeaveRest();
        QTransform own;
        own.translate(insert.Number(10), insert.Number(20));
        own.rotate(std::remainder(insert.Number(50), 360));
        own.translate(column * insert.Number(44), row * insert.Number(45));
        own.scale(insert.Number(41, 1), insert.Number(42, 1));
        own.translate(-block->base.x(), -block->base.y());
        ShowBlock(*block, own * place, look);
      }
    }
  }

  void ShowDimension(const DxfEntity& entity, const QTransform& place, const DxfLook& look) {
    // Its picture is a block that lies where it belongs.
    const DxfBlock* picture = m_file.FindBlock(entity.Text(2));
    if (picture && !picture->entities.empty()) return ShowBlock(*picture, place, look);
    std::optional<DxfDimension> dimension = DxfStraightDimension(entity);
    if (!dimension) return m_notes.LeaveOut(DrawingPart::Figure);
    const QPointF at = place.map(dimension->at);
    dimension->way = place.map(dimension->at + dimension->way) - at;
    dimension->at = at;
    dimension->from = place.map(dimension->from);
    dimension->to = place.map(dimension->to);
    m_pieces.push_back({.look = look, .dimension = std::move(dimension)});
  }

  // Of what is shown by blocks.
  static constexpr size_t kCostOfEntity = 10, kPairsPerPoint = 4;

  const DxfFile& m_file;
  DrawingNotes& m_notes;
  DrawingBudget m_budget;
  bool m_hasRest = false;
  std::vector<DxfPiece> m_pieces;
  QSet<QString> m_hidden;
  // Blocks that are being shown, one inside the other.
  std::vector<const DxfBlock*> m_open;
};

}  // namespace

std::vector<DxfPiece> CollectDxfPieces(const DxfFile& file, DrawingNotes& notes) {
  return PieceCollector(file, notes).Collect();
}
