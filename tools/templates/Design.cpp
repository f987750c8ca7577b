#include "Design.h"

#include <QPageLayout>

#include "document/EditStep.h"
#include "document/Paper.h"
#include "objects/text/TextLayouts.h"

namespace {

constexpr float kUnitsPerMillimetre = static_cast<float>(kUnitsPerInch / 25.4);
constexpr float kUnitsPerPoint = static_cast<float>(kUnitsPerInch / 72);

int ToUnits(float millimetres) { return static_cast<int>(std::lround(millimetres * kUnitsPerMillimetre)); }

// Each edge by itself, so that boxes which touch in millimetres touch on the page.
Rect ToUnits(const Box& box) {
  return {ToUnits(box.x), ToUnits(box.y), ToUnits(box.Right()), ToUnits(box.Bottom())};
}

PointF ToUnits(PointF point) { return point * kUnitsPerMillimetre; }

void SetFill(CDiagramObject& object, const Tint& tint) {
  object.m_fillOn = true;
  object.m_noOutline = true;
  object.m_fillColor = ToColorRef(tint.to);
  object.m_secondColor = ToColorRef(tint.from);
  object.m_fillKind = tint.from == tint.to ? FillKind::Solid : FillKind::LinearGradient;
  object.m_gradientStyle = GradientStyle::kTwoColours;
  object.m_gradientAngle = tint.angle;
}

// Where the words of a text stand, from the top of the first capitals to the last baseline.
struct Lettering {
  explicit Lettering(const CTextObject& text) {
    const RectF capital = TextOutline(text.TextFont(), QStringLiteral("H"), PointF{}).Bounds();
    const float frameTop = static_cast<float>(text.m_rect.top);
    top = capital.y;
    bottom = capital.Bottom();
    for (const TextPiece& piece : LayOutParagraphs(text).pieces) {
      bottom = std::max(bottom, piece.box.y - frameTop + capital.Bottom());
      frameHeight = std::max(frameHeight, piece.box.Bottom() - frameTop);
    }
  }

  float top = 0;
  float bottom = 0;
  float frameHeight = 0;
};

RectF FirstLetter(const CTextObject& text) {
  return TextOutline(text.TextFont(), text.m_text.left(1), PointF{}).Bounds();
}

// An edit that touches them makes connectors follow what they join.
std::shared_ptr<const PageState> LayOutConnectors(PageState state) {
  Page page(std::make_shared<const PageState>(std::move(state)));
  EditStep step(page);
  for (const ObjectPtr& object : page.State().Objects())
    if (!object->JoinedObjects().empty()) step.Modify(object->m_id);
  step.Commit();
  return page.SharedState();
}

std::vector<TemplateEntry>& Entries() {
  static std::vector<TemplateEntry> entries;
  return entries;
}

}  // namespace

Design::Design(const Paper& paper) : m_paper(paper), m_pages(1) {}

void Design::NextPage() { m_pages.emplace_back(); }

template <class Object>
Object& Design::Add(std::unique_ptr<Object> object) {
  Object& added = *object;
  m_pages.back().push_back(std::move(object));
  return added;
}

void Design::Background(const Tint& tint) { Shape(Kind::kRectangle, Page(), tint).m_locked = true; }

CDrawObject& Design::Shape(const ShapeIdentity& kind, const Box& box, const Tint& tint) {
  CDrawObject& shape = Add(std::make_unique<CDrawObject>(kind, ToUnits(box)));
  SetFill(shape, tint);
  return shape;
}

CDrawObject& Design::Rounded(const Box& box, float radius, const Tint& tint) {
  CDrawObject& shape = Shape(Kind::kRoundRectangle, box, tint);
  shape.m_adjust2 = 2 * radius / std::min(box.width, box.height);
  return shape;
}

CDrawObject& Design::Disc(PointF centre, float radius, const Tint& tint) {
  return Shape(Kind::kEllipse, {centre.x - radius, centre.y - radius, 2 * radius, 2 * radius}, tint);
}

CCurveObject& Design::Curve(VectorPath path, const Tint& tint) {
  path.Transform(QTransform::fromScale(kUnitsPerMillimetre, kUnitsPerMillimetre));
  CCurveObject& curve = Add(std::make_unique<CCurveObject>(path));
  SetFill(curve, tint);
  return curve;
}

CCurveObject& Design::Line(PointF from, PointF to, float width, Rgb24 colour) {
  CCurveObject& line = Add(std::make_unique<CCurveObject>(CurveKind::StraightLine,
                                                          std::vector<PointF>{ToUnits(from), ToUnits(to)}));
  Outline(line, width, colour);
  return line;
}

CTextObject& Design::AddText(const char* words, const Type& type) {
  CTextObject& text = Add(std::make_unique<CTextObject>());
  text.m_text = QString::fromUtf8(words);
  text.m_faceName = QString::fromLatin1(type.face);
  text.m_fontSize = static_cast<int>(std::lround(type.points * kUnitsPerPoint));
  text.m_bold = type.bold;
  text.m_italic = type.italic;
  text.m_outlineColor = ToColorRef(type.colour);
  text.m_alignment = type.align;
  text.m_lineSpacing = type.leading;
  text.m_paragraphSpacing = type.gap;
  return text;
}

CTextObject& Design::Text(const Box& box, const char* words, const Type& type) {
  CTextObject& text = AddText(words, type);
  // Frames leave a sixth of the em beside their letters, and a large letter shows the room it has of its own.
  constexpr int kLarge = 24;
  const int margin = static_cast<int>(std::lround(static_cast<float>(text.m_fontSize) / 6));
  text.m_rect = ToUnits(box).Inflated(margin, 0);
  if (type.align == ParagraphAlign::Left && text.m_fontSize >= kLarge)
    text.m_rect.left = ToUnits(box.x) - static_cast<int>(std::lround(FirstLetter(text).x));
  text.CorrectValues();
  const Lettering lettering(text);
  text.m_rect.top -= static_cast<int>(std::lround(lettering.top));
  if (box.height <= 0)
    text.m_rect.bottom = text.m_rect.top + static_cast<int>(std::ceil(lettering.frameHeight));
  return text;
}

CTextObject& Design::Label(const Box& box, const char* words, const Type& type) {
  return PlaceText(box, words, type, 0.5f);
}

CTextObject& Design::Foot(const Box& box, const char* words, const Type& type) {
  return PlaceText(box, words, type, 1);
}

CTextObject& Design::PlaceText(const Box& box, const char* words, const Type& type, float share) {
  CTextObject& text = Text({box.x, box.y, box.width, 0}, words, type);
  const Lettering lettering(text);
  const float spare = box.height * kUnitsPerMillimetre - (lettering.bottom - lettering.top);
  text.m_rect = text.m_rect.MovedBy(0, static_cast<int>(std::lround(spare * share)));
  return text;
}

CTextObject& Design::TextOnCircle(PointF centre, float radius, const char* words, const Type& type) {
  CTextObject& text = AddText(words, type);
  text.m_textMode = TextMode::ArcText;
  text.m_arcKind = ArcKind::CircleClockwise;
  // Letters stand at nine tenths of the frame.
  const float half = radius / 0.9f;
  text.m_rect = ToUnits(Box{centre.x - half, centre.y - half, 2 * half, 2 * half});
  return text;
}

CTableObject& Design::Table(const Box& box, const std::vector<float>& columns,
                            const std::vector<QStringList>& rows, const Type& type, Rgb24 lines) {
  constexpr TableShapeId kRowStyle = 1;
  CTableObject& table = Add(std::make_unique<CTableObject>(kRowStyle, static_cast<int>(rows.size()),
                                                           static_cast<int>(columns.size()), ToUnits(box)));
  table.m_titleHidden = table.m_columnHeadingsHidden = table.m_noBackground = true;
  table.m_rowHeadingsShown = table.m_banding = table.m_outerBorder = false;
  table.m_borderColor = table.m_innerRowLineColor = ToColorRef(lines);
  table.m_contentLetters = {{.m_faceName = QString::fromLatin1(type.face),
                             .m_fontSize = std::round(type.points * kUnitsPerPoint),
                             .m_bold = type.bold,
                             .m_italic = type.italic},
                            ToColorRef(type.colour)};
  table.m_columnHeadingLetters = table.m_rowHeadingLetters = table.m_contentLetters;
  table.m_columnWidthMode = table.m_rowHeightMode = SizeMode::Specified;
  table.DistributeRows();
  for (size_t i = 0; i < columns.size(); ++i) {
    table.m_columns[i].size = columns[i];
    table.m_columns[i].alignment = type.align == ParagraphAlign::Centre  ? 1
                                   : type.align == ParagraphAlign::Right ? 2
                                                                         : 0;
  }
  table.FitColumnWidths();
  for (int row = 0; row < table.RowCount(); ++row)
    for (int column = 0; column < table.ColumnCount(); ++column)
      table.Cell(row, column).text = rows[static_cast<size_t>(row)][column];
  return table;
}

CTableObject& Design::Step(TableShapeId kind, const Box& box, Rgb24 colour, const char* words,
                           const Type& type) {
  CTableObject& step = Add(std::make_unique<CTableObject>(kind, 1, 1, ToUnits(box)));
  step.m_backgroundColor = ToColorRef(colour);
  // Its edge would keep the first colour when somebody gives it another.
  step.m_borderColor = 0xFFFFFF;
  step.m_borderWidth = 2;
  step.m_gradientBackground = false;
  step.m_contentLetters = {{.m_faceName = QString::fromLatin1(type.face),
                            .m_fontSize = std::round(type.points * kUnitsPerPoint),
                            .m_bold = type.bold,
                            .m_italic = type.italic},
                           ToColorRef(type.colour)};
  step.Cell(0, 0).text = QString::fromUtf8(words);
  return step;
}

CConnector& Design::Connect(const CDiagramObject& from, const CDiagramObject& to, ConnectorKind kind,
                            float width, Rgb24 colour, const char* words, const Type& type) {
  const std::array ends{from.GetBoundRect().Centre(), to.GetBoundRect().Centre()};
  CConnector& connector = Add(std::make_unique<CConnector>(kind, ends));
  connector.Attach(0, from, ends[0]);
  connector.Attach(1, to, ends[1]);
  Outline(connector, width, colour);
  connector.m_startArrowWidth = connector.m_endArrowWidth = 6;
  connector.m_startArrowLength = connector.m_endArrowLength = 6;
  connector.m_labelText = QString::fromUtf8(words);
  connector.m_faceName = QString::fromLatin1(type.face);
  connector.m_bold = type.bold;
  connector.m_labelColor = ToColorRef(type.colour);
  connector.ChangeLetters(
      [&] { connector.m_fontSize = static_cast<int>(std::lround(type.points * kUnitsPerPoint)); });
  return connector;
}

void Design::Group(const std::function<void()>& draw) {
  const size_t first = m_pages.back().size();
  draw();
  const GroupStyle group{true, QString::number(++m_groupCount)};
  for (size_t i = first; i < m_pages.back().size(); ++i) m_pages.back()[i]->Group() = group;
}

DocumentContents Design::Finish() {
  const QSizeF upright(std::min(m_paper.width, m_paper.height), std::max(m_paper.width, m_paper.height));
  const QPageLayout sheet(QPageSize(upright, QPageSize::Millimeter),
                          m_paper.width > m_paper.height ? QPageLayout::Landscape : QPageLayout::Portrait,
                          {});
  DocumentContents contents{.setup = SetupFor(sheet), .pages = {}};
  for (auto& page : m_pages) {
    std::vector<ObjectPtr> objects;
    for (auto& object : page) {
      object->CorrectValues();
      object->SettleOnPage();
      objects.push_back(std::move(object));
    }
    PageProperties properties;
    properties.name = QStringLiteral("Page %1").arg(contents.pages.size() + 1);
    contents.pages.push_back({LayOutConnectors(PageState(properties, std::move(objects))), {}});
  }
  return contents;
}

void Fill(CTableObject& table, int row, int column, Rgb24 ground, Rgb24 letters, bool bold) {
  table.ChangeLook({TablePart::Kind::Cell, row, column}, [&](CellContent& cell) {
    cell.isFilled = true;
    cell.backgroundColor = ToColorRef(ground);
    cell.textColor = ToColorRef(letters);
    cell.fontStyle = bold ? 1 : 0;
  });
}

void HeadColumns(CTableObject& table, Rgb24 ground, Rgb24 letters) {
  table.m_columnHeadingsHidden = false;
  table.m_columnHeadingLetters.m_color = ToColorRef(letters);
  table.m_columnHeadingLetters.m_bold = true;
  table.m_columnHeadingFillColor = ToColorRef(ground);
  table.m_fillHeadingRow = true;
  table.m_noBackground = false;
  std::rotate(table.Cells().begin(), table.Cells().begin() + 1, table.Cells().end());
  for (int column = 0; column < table.ColumnCount(); ++column)
    table.m_columns[static_cast<size_t>(column)].heading = table.Cell(table.RowCount() - 1, column).text;
}

void Embolden(CTableObject& table, int row, int column) {
  table.ChangeLook({TablePart::Kind::Cell, row, column}, [](CellContent& cell) { cell.fontStyle = 1; });
}

void Outline(CDiagramObject& object, float width, Rgb24 colour) {
  object.m_noOutline = false;
  object.m_outlineWidth = width * kUnitsPerPoint;
  object.m_outlineColor = ToColorRef(colour);
}

void Hollow(CDiagramObject& object, float width, Rgb24 colour) {
  object.m_fillOn = false;
  Outline(object, width, colour);
}

void SoftShadow(CDiagramObject& object, float size, int darkness) {
  object.m_effectKind = EffectKind::SoftShadow;
  object.m_effectOffsetX = object.m_effectOffsetY = ToUnits(size);
  object.m_shadowColor = MakeColorRef(40, 40, 40);
  object.m_shadowAlpha = static_cast<std::uint8_t>(darkness);
  object.m_shadowDarkness = darkness;
  object.m_shadowDirection = ShadowDirection::BottomRight;
}

TemplateEntry::TemplateEntry(const char* folder, const char* name, Design (*draw)())
    : folder(folder), name(name), draw(draw) {
  Entries().push_back(*this);
}

const std::vector<TemplateEntry>& TemplateEntries() { return Entries(); }
