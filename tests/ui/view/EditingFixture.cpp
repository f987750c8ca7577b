#include "EditingFixture.h"

#include <QApplication>
#include <QDialog>

#include "SameDocument.h"
#include "commands/FileCommands.h"
#include "commands/PageCommands.h"
#include "commands/PaneCommands.h"
#include "commands/WindowCommands.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/LinkEditing.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "objects/mesh/MeshObject.h"
#include "objects/symbol/SymbolObject.h"
#include "objects/text/TextObject.h"

namespace {

std::unique_ptr<CDrawObject> Shape(const Rect& rect) {
  auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, rect);
  shape->m_fillOn = true;
  return shape;
}

std::unique_ptr<CTextObject> StyledText() {
  auto text = std::make_unique<CTextObject>();
  text->m_text = QStringLiteral("Several words\r\nin two paragraphs");
  text->m_rect = {100, 500, 300, 600};
  text->m_lineSpacing = 2;
  text->m_paragraphSpacing = 1;
  text->m_listOn = true;
  text->m_listKind = ListKind::Numbers;
  text->m_listStyle = 2;
  text->m_dropCapLines = 2;
  text->m_alignment = ParagraphAlign::Centre;
  text->m_pictureWrapMode = PictureWrapMode::Centre;
  text->m_pictureRect = {150, 520, 180, 550};
  return text;
}

std::unique_ptr<CTextObject> TextInCircle() {
  auto text = std::make_unique<CTextObject>();
  text->m_text = QStringLiteral("Round and round");
  text->m_rect = {350, 500, 450, 600};
  text->m_textMode = TextMode::ArcText;
  text->m_arcKind = ArcKind::CircleClockwise;
  return text;
}

}  // namespace

CancelsDialogs::CancelsDialogs(Look look) : m_look(std::move(look)) {
  QObject::connect(&m_timer, &QTimer::timeout, [this] {
    if (QWidget* dialog = QApplication::activeModalWidget()) Close(*dialog);
  });
  m_timer.start(1);
}

void CancelsDialogs::Close(QWidget& dialog) {
  m_look(dialog);
  m_hasClosed |= dialog.close();
}

bool CancelsDialogs::CloseAll() {
  for (QWidget* window : QApplication::topLevelWidgets())
    if (qobject_cast<QDialog*>(window) && window->isVisible()) Close(*window);
  return std::exchange(m_hasClosed, false);
}

void EditingTest::FillPage() {
  Page& page = ActivePage();
  const auto idOf = [this](size_t index) { return m_ids[index]; };
  {
    EditStep step(page);
    const auto add = [&](std::unique_ptr<CDiagramObject> object) {
      m_ids.push_back(step.Add(std::move(object)).m_id);
    };
    // Two that overlap, one beside them, two to group, two to clip, two to blend, one to lock.
    for (const Rect& rect : {Rect{100, 100, 180, 160}, Rect{150, 130, 210, 220}, Rect{300, 290, 330, 320},
                             Rect{300, 400, 340, 450}, Rect{350, 410, 420, 470}, Rect{600, 100, 660, 160},
                             Rect{630, 120, 700, 190}, Rect{600, 300, 640, 340}, Rect{700, 300, 720, 360},
                             Rect{150, 520, 180, 550}})
      add(Shape(rect));
    add(StyledText());
    add(TextInCircle());
    const std::vector<PointF> points{{400, 100}, {450, 130}, {420, 180}, {380, 200}};
    for (const CurveKind kind : {CurveKind::Polyline, CurveKind::Bezier})
      add(std::make_unique<CCurveObject>(kind, points));
    QImage photo(60, 30, QImage::Format_RGB32);
    photo.fill(Qt::blue);
    QPainter(&photo).fillRect(10, 5, 20, 10, Qt::red);
    const QString path = m_photos.filePath(QStringLiteral("photo.bmp"));
    photo.save(path);
    for (const ObjectRecord* record : EveryRecord()) {
      const int kind = static_cast<int>(record->kind);
      std::unique_ptr<CDiagramObject> object = record->make();
      object->SetContent(record->kind == ObjectKind::Image ? path : QStringLiteral("Words\r\nand more"));
      const Rect frame{500, 40 * kind, 560, 40 * kind + 30};
      VectorPath outline;
      outline.AddEllipse({0, 0, 80, 60});
      if (auto* curve = dynamic_cast<CCurveObject*>(object.get())) {
        outline.Translate(400, 250);
        curve->SetPagePath(outline, CurveKind::TypedPath);
      } else if (object->m_objectKind == ObjectKind::Symbol) {
        object = std::make_unique<CSymbolObject>(outline, Point{frame.left, frame.top});
      } else if (object->m_objectKind == ObjectKind::Mesh) {
        // A leaf: it looks different in every direction.
        const std::vector<PointF> leaf{{0, 0}, {40, 0}, {60, 20}, {60, 60}, {20, 60}, {0, 40}, {0, 0}};
        object = std::make_unique<CMeshObject>(MeshOutline(leaf));
        object->MoveBy(frame.left, frame.top);
      } else if (object->m_objectKind == ObjectKind::Connector) {
        const std::array ends{Point{frame.left, frame.top}, Point{frame.right, frame.bottom}};
        object = std::make_unique<CConnector>(ConnectorKind::Line, ends);
        object->ReplaceWords({}, 0, 0, QStringLiteral("Word"));
      } else {
        // Without a size there would be nothing to pull to another one.
        object->m_rect = frame;
        object->m_fillOn = true;
      }
      if (record->kind == ObjectKind::Table)
        for (const ObjectText& text : object->Texts())
          object->ReplaceWords(text.id, 0, text.words.size(), QStringLiteral("Word"));
      // So that there is one to turn round or take away.
      if (auto* arrows = dynamic_cast<ArrowheadStyle*>(object.get())) arrows->m_endArrowStyle = 2;
      add(std::move(object));
    }
    step.Modify(idOf(1)).m_effectKind = EffectKind::SoftShadow;
    step.Modify(idOf(2)).m_fillKind = FillKind::LinearGradient;
    step.Modify(idOf(9)).m_locked = true;
    step.Commit();
  }
  page.Select(Selection{{idOf(3), idOf(4)}, idOf(3)});
  GroupSelection(page);
  page.Select(Selection{{idOf(5), idOf(6)}, idOf(5)});
  ClipSelection(page);
  LinkBlendObjects(page, {620, 320}, {710, 330});
  page.SelectNone();
}

std::vector<const Command*> EditingTest::EditingCommands(std::span<const Command> group) {
  const std::array others{FileCommands().data(), PageCommands().data(), PaneCommands().data(),
                          WindowCommands().data()};
  std::vector<const Command*> commands;
  if (std::ranges::find(others, group.data()) != others.end()) return commands;
  for (const Command& command : group)
    if (command.run) commands.push_back(&command);
  return commands;
}

std::vector<const Command*> EditingTest::EditingCommands() {
  std::vector<const Command*> commands;
  for (const std::span<const Command> group : CommandGroups())
    for (const Command* command : EditingCommands(group)) commands.push_back(command);
  return commands;
}

QByteArray EditingTest::BytesOf(const std::shared_ptr<const PageState>& state) {
  return WriteDocument({{}, {{state, {}}}, 0});
}
