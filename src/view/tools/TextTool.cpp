#include "view/tools/TextTool.h"

#include <ranges>

#include <QCoreApplication>

#include "document/EditStep.h"
#include "document/Selecting.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/TableEditing.h"
#include "document/editing/TextArtEditing.h"
#include "document/editing/TextEditing.h"
#include "objects/connector/Connector.h"
#include "objects/table/TableRestyling.h"
#include "objects/text/TextObject.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"
#include "view/tools/TableTexts.h"

namespace {

constexpr int kNewWidth = 300, kNewHeight = 100;
// Of the view: what is shorter was a click.
constexpr double kShortestDrag = 8;

Rect BoxBetween(PointF from, PointF to) {
  const Point a = Truncate(from), b = Truncate(to);
  return Rect{a.x, a.y, b.x, b.y}.Upright();
}

// The place in a text frame that lies next to the click: a new one would cover it, but for below it, where the
// next line begins.
std::optional<PointF> TextBeside(const CKaliqView& view, PointF at) {
  const float reach = view.HitReach();
  const PageState& page = view.ActivePage().State();
  for (const PointF way : {PointF{0, reach}, {-reach, 0}, {reach, 0}})
    for (const ObjectPtr& object : page.Objects())
      if (object->m_objectKind == ObjectKind::Text && page.IsEditable(*object) && object->TextAt(at + way))
        return at + way;
  return {};
}

EditorExtras ExtrasOf(CKaliqView& view, const CDiagramObject& object, const TextId& text) {
  constexpr int kTextArtEditor = 1013, kLabelEditor = 1015;
  const auto runs = [&view](CommandId command) {
    return [&view, command] { view.Surroundings().RunCommand(command); };
  };
  EditorExtras extras;
  if (object.m_objectKind == ObjectKind::Table)
    extras = TableExtras(view, object.m_id, TablePart::From(text));
  // The usual keys for texts mean other things on the page.
  struct KeyRow {
    Qt::Key key;
    CommandId command;
  };
  constexpr KeyRow kKeys[] = {{Qt::Key_B, CommandId::Bold},       {Qt::Key_I, CommandId::Italic},
                              {Qt::Key_U, CommandId::Underline},  {Qt::Key_L, CommandId::TextLeft},
                              {Qt::Key_E, CommandId::TextCenter}, {Qt::Key_R, CommandId::TextRight},
                              {Qt::Key_J, CommandId::Justify}};
  for (const KeyRow& row : kKeys)
    extras.commands.push_back({.keys = Qt::CTRL | row.key, .run = runs(row.command)});
  if (object.m_objectKind == ObjectKind::Text)
    extras.commands.push_back(
        {2897, QObject::tr("Convert to Formatted Text"), {}, runs(CommandId::FormattedText)});
  if (object.m_objectKind == ObjectKind::TextArt) extras.id = kTextArtEditor;
  if (object.m_objectKind == ObjectKind::Connector) extras.id = kLabelEditor;
  return extras;
}

}  // namespace

void TextTool::Press(const ToolEvent& event) { m_from = m_to = event.at; }

void TextTool::Move(const ToolEvent& event) {
  if (!m_from) return;
  m_to = event.at;
  m_view.UpdateOverlay();
}

void TextTool::Release(const ToolEvent& event) {
  if (!m_from) return;
  const PointF from = *std::exchange(m_from, {});
  auto frame = std::make_unique<CTextObject>();
  frame->m_rect = BoxBetween(from, event.at);
  const auto shortest = Truncate(m_view.PageLength(kShortestDrag));
  if (frame->m_rect.Width() <= shortest || frame->m_rect.Height() <= shortest) {
    if (EditTextAt(m_view, from, TextBelow::IsHidden)) return;
    const std::optional<PointF> beside = TextBeside(m_view, from);
    if (beside && EditTextAt(m_view, *beside, TextBelow::IsHidden)) return;
    const Point at = Truncate(from);
    frame->m_rect = {at.x, at.y, at.x + kNewWidth, at.y + kNewHeight};
    // It will end below its words.
    frame->m_grownHeight = kNewHeight;
  }
  EditStep step(ActivePage());
  const ObjectId id = step.Add(std::move(frame)).m_id;
  step.Select(id);
  step.Commit();
  EditText(m_view, id, {});
  if (CInplaceEditor* editor = CInplaceEditor::Current()) editor->SetNew();
}

bool TextTool::Cancel() {
  const bool wasDragging = m_from.has_value();
  m_from.reset();
  m_view.UpdateOverlay();
  return wasDragging;
}

void TextTool::PaintOverlay(QPainter& painter) const {
  if (!m_from) return Tool::PaintOverlay(painter);
  painter.setPen(QPen(Qt::gray, 1, Qt::DashLine));
  painter.drawRect(m_view.ToDeviceRect(BoxBetween(*m_from, m_to)));
}

void EditText(CKaliqView& view, const ObjectId& object, const TextId& text, std::optional<PointF> at) {
  CInplaceEditor::CommitCurrent();
  Page& page = view.ActivePage();
  const CDiagramObject* owner = page.Find(object);
  if (!owner || !page.State().IsEditable(*owner)) return;
  if (page.Selected().current != object || page.Selected().ids.size() != 1) page.Select(object);
  // Boxes are drawn and written in one after the other.
  const auto* table = dynamic_cast<const CTableObject*>(owner);
  const bool goesOnDrawing = view.CurrentToolId() == ToolId::Draw && table && !table->Traits().IsGrid();
  if (view.CurrentToolId() != ToolId::Select && !goesOnDrawing) view.ResetToolState();
  if (owner->m_objectKind == ObjectKind::Table) PickPart(page, TablePart::From(text));
  const bool isChartData = table && IsSheetOfChart(page, *table);
  const auto* dimension = dynamic_cast<const CConnector*>(owner);
  const bool isMeasured =
      dimension && IsDimension(dimension->m_connectorKind) && !dimension->m_labelTyped;
  const std::optional<ObjectText> words = owner->FindText(text);
  const bool isNumbered = table && !table->Traits().IsBox() && words && !HasOwnWords(*table, *words);
  const bool isReplaced = isChartData || isMeasured || isNumbered || HasSampleWords(*owner);
  CInplaceEditor::Open(view, object, text, ExtrasOf(view, *owner, text), at);
  // What is typed takes the place of samples and of what was measured, and of a chart's numbers as in a
  // spreadsheet.
  if (isReplaced && CInplaceEditor::Current()) CInplaceEditor::Current()->selectAll();
}

bool EditTextAt(CKaliqView& view, PointF at, TextBelow below) {
  const PageState& page = view.ActivePage().State();
  const ObjectPtr meant = FindObjectAt(page, at, view.HitReach());
  QString refusal;
  bool isCovered = false;
  // In whose empty part the place lies: words that show there come first.
  std::optional<std::pair<ObjectId, TextId>> around;
  for (const ObjectPtr& object : page.Objects() | std::views::reverse) {
    if (!page.IsVisible(*object)) continue;
    const float reach = object == meant ? view.HitReach() : 0;
    const std::optional<TextId> text = object->TextAt(at, reach);
    const bool isSeen = object->ShowsAt(at, reach);
    if (!isSeen && below == TextBelow::IsHidden && HasRoomForNewText(*object, at)) continue;
    if (text && page.IsEditable(*object)) {
      if (!around || isSeen) around = {object->m_id, *text};
      if (isSeen) break;
    } else if (text && !isCovered && refusal.isEmpty()) {
      refusal = page.WhyNotEditable(*object, QObject::tr("This text"));
    }
    isCovered = isCovered || isSeen;
    if (isCovered && (around || below == TextBelow::IsHidden)) break;
  }
  if (around) {
    EditText(view, around->first, around->second, at);
    return true;
  }
  if (!refusal.isEmpty()) view.Surroundings().ShowStatus(refusal);
  return !refusal.isEmpty();
}

static std::optional<TextId> TextToType(const Page& page, const std::optional<ClickedText>& clicked) {
  const CDiagramObject* object = page.Current();
  if (!object || page.Selected().ids.size() != 1 || !page.State().IsEditable(*object)) return {};
  if (const auto* table = dynamic_cast<const CTableObject*>(object)) {
    const bool isClicked = clicked && clicked->object == object->m_id && table->FindText(clicked->text);
    if (isClicked && page.Selected().cells.kind == CellPick::Kind::None) return clicked->text;
    const std::optional<TablePart> part = PartToType(*table, page.Selected().cells);
    return part ? std::optional(part->Id()) : std::nullopt;
  }
  const bool isText = object->m_objectKind == ObjectKind::Text || object->m_objectKind == ObjectKind::TextArt;
  const std::vector<ObjectText> texts = isText ? object->Texts() : std::vector<ObjectText>();
  return texts.empty() ? std::nullopt : std::optional(texts.front().id);
}

// Between headings of both kinds only a text that somebody writes has room.
static void OpenPickedCorner(Page& page) {
  const CTableObject* table = page.Current<CTableObject>();
  const CellPick corner{CellPick::Kind::Cells, {}};
  if (!table || page.Selected().cells != corner || table->PartInCell(0, 0)) return;
  EditTable(page, MakeRoomInCorner);
  page.PickOfTable(corner);
}

bool EditPickedCorner(CKaliqView& view) {
  Page& page = view.ActivePage();
  const CellPick corner{CellPick::Kind::Cells, {}};
  if (page.Selected().cells != corner) return false;
  OpenPickedCorner(page);
  const CTableObject* table = page.Current<CTableObject>();
  const std::optional<TablePart> part = table ? table->PartInCell(0, 0) : std::nullopt;
  if (part) EditText(view, ObjectId(table->m_id), part->Id());
  return part.has_value();
}

bool TypeIntoSelected(CKaliqView& view, QKeyEvent& event, const std::optional<ClickedText>& clicked) {
  // A blank only goes on with words that are there.
  const auto* frame = view.ActivePage().Current<CTextObject>();
  const bool takesBlanks = clicked || (frame && !frame->m_text.isEmpty());
  const bool isLetter = !event.text().isEmpty() && (takesBlanks || !event.text()[0].isSpace()) &&
                        event.text()[0].category() != QChar::Other_Control &&
                        !(event.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier));
  if (isLetter) OpenPickedCorner(view.ActivePage());
  const std::optional<TextId> text = isLetter ? TextToType(view.ActivePage(), clicked) : std::nullopt;
  if (!text) return false;
  const CTableObject* table = view.ActivePage().Current<CTableObject>();
  const bool goesOn = clicked && view.ActivePage().Selected().cells.kind == CellPick::Kind::None;
  const bool replaces =
      table && !table->Traits().IsBox() && !(goesOn && HasOwnWords(*table, *table->FindText(*text)));
  const ObjectId id = view.ActivePage().Selected().current;
  EditText(view, id, *text);
  if (CInplaceEditor* editor = CInplaceEditor::Current()) {
    if (replaces) editor->selectAll();
    QCoreApplication::sendEvent(editor, &event);
  }
  return true;
}
