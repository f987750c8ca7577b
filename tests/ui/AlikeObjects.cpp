#include "AlikeObjects.h"

#include "objects/calendar/CalendarObject.h"
#include "objects/chart/GraphObject.h"
#include "objects/connector/Connector.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"
#include "samples/MetafileFiles.h"

namespace {

std::unique_ptr<CDiagramObject> MakeBentText(const Rect& frame) {
  auto text = std::make_unique<CTextObject>();
  text->m_text = QStringLiteral("Round and round");
  text->m_rect = frame;
  text->m_textMode = TextMode::ArcText;
  text->m_arcKind = ArcKind::CircleClockwise;
  return text;
}

std::unique_ptr<CDiagramObject> MakeDrawing(const Rect& frame) {
  auto image = std::make_unique<CImageObject>();
  image->m_rect = frame;
  const QByteArray file = EmfFile().WithoutPen().Brush(1, 0xFF).Add(43, {0, 0, 50, 50}).Finish({100, 50});
  image->Take(PictureFile(QStringLiteral("drawing.emf"), file));
  return image;
}

// Items on lines, which can have arrowheads.
constexpr TableShapeId kBranches = 763;

template <TableShapeId kind>
std::unique_ptr<CDiagramObject> MakeTable(const Rect& frame) {
  auto table = std::make_unique<CTableObject>(kind, 3, 3, frame);
  for (const ObjectText& text : table->Texts())
    table->ReplaceWords(text.id, 0, text.words.size(), QStringLiteral("Word"));
  return table;
}

std::unique_ptr<CDiagramObject> MakeShapeWithShadow(const Rect& frame) {
  auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, frame);
  shape->m_effectKind = EffectKind::SoftShadow;
  return shape;
}

std::unique_ptr<CDiagramObject> MakeLockedShape(const Rect& frame) {
  auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, frame);
  shape->m_locked = true;
  return shape;
}

constexpr Sample kMoreSamples[] = {
    {ObjectKind::Text, "bent text", MakeBentText},
    {ObjectKind::Image, "drawing", MakeDrawing},
    {ObjectKind::Table, "headed table", MakeTable<TableShape::kHeadedGrid>},
    {ObjectKind::Table, "design", MakeTable<kBranches>},
    {ObjectKind::Shape, "shape with shadow", MakeShapeWithShadow},
    {ObjectKind::Shape, "locked shape", MakeLockedShape},
};

// So that there is something to take away.
void Dress(CDiagramObject& object) {
  if (auto* text = dynamic_cast<CTextObject*>(&object)) {
    text->m_lineSpacing = 1.25f;
    text->m_paragraphSpacing = 1;
    text->m_listOn = true;
    text->m_listKind = ListKind::Signs;
    text->m_listStyle = 3;
    text->m_dropCapLines = 2;
  }
  if (auto* arrows = dynamic_cast<ArrowheadStyle*>(&object)) arrows->m_endArrowStyle = 2;
  // Switches turn on what is off.
  object.m_noOutline = false;
  if (auto* art = dynamic_cast<CTextArtObject*>(&object)) art->m_bold = false;
  // Dark enough to be traced.
  if (auto* image = dynamic_cast<CImageObject*>(&object))
    if (image->HasPixels()) image->EditPixels({PixelEditKind::Brightness, {-50, 0}});
  if (auto* table = dynamic_cast<CTableObject*>(&object)) {
    table->m_titleHidden = false;
    table->m_titleShape = TitleShape::Rectangle;
    if (table->Traits().IsGrid()) {
      table->Cell(1, 1).isFilled = true;
      table->m_columns[0].size += 10;
      table->m_columns[1].size -= 10;
      table->m_rows[0].size += 5;
      table->m_rows[1].size -= 5;
    }
  }
}

// Other colours, words and numbers than the first of its kind has: no command may level them.
void MakeDifferent(CDiagramObject& object) {
  object.m_fillColor = MakeColorRef(40, 160, 90);
  object.m_secondColor = MakeColorRef(240, 240, 120);
  object.m_outlineColor = MakeColorRef(120, 20, 140);
  object.m_outlineWidth = 4;
  object.m_shadowColor = MakeColorRef(90, 90, 10);
  for (const ObjectText& text : object.Texts())
    object.ReplaceWords(text.id, 0, text.words.size(), QStringLiteral("Other"));
  for (const ObjectLetters& letters : object.Letters()) letters.style->m_fontSize += 3;
  if (auto* text = dynamic_cast<CTextObject*>(&object)) {
    text->m_alignment = ParagraphAlign::Centre;
    text->m_lineSpacing = 1.75f;
    text->m_listStyle = 5;
    text->m_dropCapLines = 3;
  }
  if (auto* shape = dynamic_cast<CDrawObject*>(&object)) shape->m_adjust1 *= 0.8f;
  if (auto* arrows = dynamic_cast<ArrowheadStyle*>(&object)) arrows->m_endArrowStyle = 3;
  if (auto* image = dynamic_cast<CImageObject*>(&object))
    if (image->HasPixels()) image->EditPixels({PixelEditKind::Saturation, {25}});
  if (auto* chart = dynamic_cast<CGraphObject*>(&object)) {
    chart->backgroundColor = MakeColorRef(230, 240, 250);
    chart->series[0].color = MakeColorRef(10, 120, 120);
    chart->series[1].values[1] = 7;
    chart->axisLineWidth = 2;
  }
  if (auto* table = dynamic_cast<CTableObject*>(&object)) {
    table->m_backgroundColor = MakeColorRef(230, 240, 250);
    table->m_borderColor = MakeColorRef(10, 120, 120);
    table->m_contentLetters.m_color = MakeColorRef(10, 20, 120);
    table->m_titleShape = TitleShape::RoundRectangle;
  }
  if (auto* calendar = dynamic_cast<CCalendarObject*>(&object)) {
    calendar->frameStyle = CalendarFrameStyle::Grid;
    calendar->year = 2031;
    calendar->month = 5;
    calendar->monthTitleBarColor = MakeColorRef(230, 240, 150);
    calendar->dayLetters.m_color = MakeColorRef(10, 20, 120);
  }
}

}  // namespace

std::vector<Sample> SamplesOfAll() {
  std::vector<Sample> samples(Samples().begin(), Samples().end());
  samples.insert(samples.end(), std::begin(kMoreSamples), std::end(kMoreSamples));
  return samples;
}

std::unique_ptr<CDiagramObject> MakeFirst(const Sample& sample, const Rect& frame) {
  std::unique_ptr<CDiagramObject> object = sample.make(frame);
  Dress(*object);
  return object;
}

std::unique_ptr<CDiagramObject> MakeSecond(const Sample& sample, const Rect& frame) {
  std::unique_ptr<CDiagramObject> object = MakeFirst(sample, frame);
  MakeDifferent(*object);
  return object;
}
