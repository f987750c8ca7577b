#include "interchange/svg/SvgFile.h"

#include "document/PagePainter.h"
#include "interchange/svg/SvgRecorder.h"
#include "objects/text/TextLayouts.h"
#include "platform/TextLayout.h"

namespace {

// Letters whose look is all in their font, place and colour.
bool IsPlainText(const CDiagramObject& object, const PageState& page) {
  if (object.m_objectKind != ObjectKind::Text || object.m_linked || !page.Properties().clipRect.IsEmpty())
    return false;
  const auto& text = static_cast<const CTextObject&>(object);
  return text.m_textMode == TextMode::Paragraphs && !text.m_vertical && !text.m_frameBorder &&
         text.m_effectKind == EffectKind::None && !IsSymbolFace(text.m_faceName);
}

// How the text turns on the page.
QTransform TurnOf(const CTextObject& text) {
  constexpr float kFar = 1000;
  VectorPath ends({{0, 0}, {kFar, 0}}, {PathPoint::kStart, PathPoint::kLine});
  text.ApplyTransforms(ends);
  const PointF start = ends.Points()[0], way = (ends.Points()[1] - start) * (1 / kFar);
  return QTransform(way.x, way.y, -way.y, way.x, start.x, start.y);
}

void AddLines(SvgElement& group, const TextPiece& piece, const QTransform& turn) {
  const TextLayout layout(piece.font, piece.text, piece.box, piece.format);
  QString breaks = piece.text;
  const QStringList lines = breaks.replace(QLatin1String("\r\n"), QLatin1String("\n")).split(u'\n');
  for (size_t i = 0; i < layout.Lines().size() && i < static_cast<size_t>(lines.size()); ++i) {
    const QString& line = lines[static_cast<qsizetype>(i)];
    if (line.trimmed().isEmpty()) continue;
    const TextLayout::Placed& placed = layout.Lines()[i];
    const QPointF start = placed.toPage.map(QPointF());
    SvgElement element{QStringLiteral("text"),
                       {{QStringLiteral("x"), SvgNumber(start.x())},
                        {QStringLiteral("y"), SvgNumber(start.y())},
                        {QStringLiteral("font-family"), piece.font.face},
                        {QStringLiteral("font-size"), SvgNumber(piece.font.size)},
                        {QStringLiteral("fill"), ToQColor(piece.color).name()}},
                       line};
    // Another program's font may run wider.
    const double width = placed.line->width * piece.font.size / TextLines::kEm;
    element.attributes.emplace_back(QStringLiteral("textLength"), SvgNumber(width));
    element.attributes.emplace_back(QStringLiteral("xml:space"), QStringLiteral("preserve"));
    if (piece.font.bold)
      element.attributes.emplace_back(QStringLiteral("font-weight"), QStringLiteral("bold"));
    if (piece.font.italic)
      element.attributes.emplace_back(QStringLiteral("font-style"), QStringLiteral("italic"));
    if (piece.font.underline)
      element.attributes.emplace_back(QStringLiteral("text-decoration"), QStringLiteral("underline"));
    if (!turn.isIdentity()) element.attributes.emplace_back(QStringLiteral("transform"), SvgMatrix(turn));
    group.children.push_back(std::move(element));
  }
}

SvgElement TextElements(const CTextObject& text) {
  SvgElement group{QStringLiteral("g")};
  const PlacedText placed = LayOutParagraphs(text);
  const QTransform turn = TurnOf(text);
  for (const TextPiece& piece : placed.pieces) {
    const PointF corner{piece.box.x, piece.box.y};
    QTransform toPage = turn;
    if (piece.angle != 0)
      toPage =
          QTransform().translate(corner.x, corner.y).rotate(piece.angle).translate(-corner.x, -corner.y) *
          turn;
    AddLines(group, piece, toPage);
  }
  for (const RectF& rule : placed.rules) {
    QPainterPath line;
    line.addRect(rule.x, rule.y, rule.width, rule.height);
    group.children.push_back({QStringLiteral("path"),
                              {{QStringLiteral("fill"), ToQColor(text.TextColor()).name()},
                               {QStringLiteral("d"), SvgPathData(turn.map(line))}}});
  }
  return group;
}

// One element for the object: its own where one says it all, else a group. Named by the object's identifier.
SvgElement Named(SvgElement element, const ObjectId& id) {
  if (element.name == QLatin1String("g") && element.children.size() == 1)
    element = SvgElement(element.children.front());
  element.attributes.insert(element.attributes.begin(), {QStringLiteral("id"), id});
  return element;
}

}  // namespace

QByteArray SvgFileOf(const PageState& page, const PageSetup& setup, std::span<const ObjectPtr> objects) {
  SvgRecorder recorder;
  QPainter painter(&recorder);
  Canvas canvas(painter);
  std::vector<SvgElement> layers;
  int layer = -1;
  for (const ObjectPtr& object : objects) {
    if (!page.IsVisible(*object)) continue;
    SvgElement element{QStringLiteral("g")};
    if (IsPlainText(*object, page)) {
      element = TextElements(static_cast<const CTextObject&>(*object));
    } else {
      PaintObjects(canvas, page, std::span(&object, 1));
      element.children = recorder.Take();
    }
    if (element.children.empty()) continue;
    // Layers may lie among one another: what lies above must come later in the file, too.
    if (layer != object->m_layerIndex) {
      layer = object->m_layerIndex;
      const auto& names = page.Properties().layers;
      const QString name = layer >= 0 && layer < static_cast<int>(names.size())
                               ? names[static_cast<size_t>(layer)].name
                               : QString();
      layers.push_back({QStringLiteral("g"), {{QStringLiteral("id"), name}}});
    }
    layers.back().children.push_back(Named(std::move(element), object->m_id));
  }
  painter.end();

  const QString width = QString::number(setup.width), height = QString::number(setup.height);
  SvgElement root{QStringLiteral("svg"),
                  {{QStringLiteral("xmlns"), QStringLiteral("http://www.w3.org/2000/svg")},
                   {QStringLiteral("xmlns:xlink"), QStringLiteral("http://www.w3.org/1999/xlink")},
                   {QStringLiteral("version"), QStringLiteral("1.1")},
                   {QStringLiteral("width"), width},
                   {QStringLiteral("height"), height},
                   {QStringLiteral("viewBox"), QStringLiteral("0 0 %1 %2").arg(width, height)}}};
  if (!recorder.Definitions().empty())
    root.children.push_back({QStringLiteral("defs"), {}, {}, recorder.Definitions()});
  root.children.insert(root.children.end(), layers.begin(), layers.end());
  return ToXml(root);
}
