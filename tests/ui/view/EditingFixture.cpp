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
#include "objects/curve/CurveObject.h"
#include "objects/text/TextObject.h"
#include "samples/Subjects.h"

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
  text->m_pictures = {{PictureWrapMode::Centre, {150, 520, 180, 550}}};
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
    for (int place = 0; const Sample& sample : Samples()) {
      const Point corner{750 + place % 3 * 120, 10 + place / 3 * 90};
      std::unique_ptr<CDiagramObject> object =
          sample.make({corner.x, corner.y, corner.x + 100, corner.y + 70});
      // A connector has words only when somebody types some.
      if (object->Texts().empty()) object->ReplaceWords({}, 0, 0, QStringLiteral("Word"));
      add(std::move(object));
      ++place;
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
