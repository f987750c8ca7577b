#include "view/tools/LabelEditing.h"

#include "document/Selecting.h"
#include "document/editing/ConnectorEditing.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"

namespace {

// What the native file holds.
constexpr int kLongestLabel = 254;
constexpr int kLabelEditor = 1015;

EditableText ReadLabel(const CConnector& connector) {
  return {.text = connector.m_labelText,
          .frame = connector.m_labelRect,
          .font = connector.LabelFont(),
          .color = ToArgb(connector.m_labelColor),
          .alignment = Qt::AlignHCenter,
          .longest = kLongestLabel};
}

}  // namespace

bool EditLabelAt(CKaliqView& view, PointF at) {
  const Page* page = &view.ActivePage();
  const ObjectPtr hit = FindObjectAt(page->State(), at);
  if (!hit || hit->m_objectKind != ObjectKind::Connector || hit->m_locked) return false;
  const ObjectId id = hit->m_id;
  view.ActivePage().Select(id);
  EditorTask task;
  task.id = kLabelEditor;
  task.read = [&view, page, id]() -> std::optional<EditableText> {
    const bool isThere = &view.ActivePage() == page && view.CurrentToolId() == ToolId::Select;
    const auto* connector = isThere ? dynamic_cast<const CConnector*>(page->Find(id)) : nullptr;
    return connector ? std::optional(ReadLabel(*connector)) : std::nullopt;
  };
  task.store = [&view, id, goesOn = false](const QString& text, Point) mutable {
    StoreTypedLabel(view.ActivePage(), id, text, std::exchange(goesOn, true));
  };
  CInplaceEditor::Open(view, std::move(task));
  return true;
}
