#include "view/StatusTexts.h"

#include "document/PlaceOnPage.h"

QString MousePositionText(PointF at, Measure measure) {
  return QStringLiteral("Left:%1 x Top:%2").arg(measure.Text(at.x), measure.Text(at.y));
}

QString FrameText(const Rect& frame, Measure measure) {
  return QStringLiteral("Left:%1 x Top:%2   Width:%3 x Height:%4, Unit:%5")
      .arg(measure.Text(frame.left), measure.Text(frame.top), measure.Text(frame.Width()),
           measure.Text(frame.Height()), QLatin1String(measure.UnitName()));
}

QString ObjectStatusText(const Page& page, Measure measure) {
  const CDiagramObject* shown = ShownObject(page, Kinds::All());
  if (!shown) return {};
  // One of its members may be picked alone.
  std::vector<ObjectPtr> group = GroupOf(page.State(), *shown);
  const bool isWhole = group.size() > 1 && std::ranges::all_of(group, [&](const ObjectPtr& member) {
                         return page.Selected().Contains(member->m_id);
                       });
  return FrameText(isWhole ? PlaceOf(Framing(std::move(group)), 0).frame : shown->SeenFrame(), measure);
}

QString SelectionLayerText(const Page& page) {
  const CDiagramObject* shown = ShownObject(page, Kinds::All());
  const int layer = shown ? shown->m_layerIndex : -1;
  if (layer < 0 || layer >= PageProperties::kLayerCount) return {};
  return QStringLiteral("Selected object(s) on ") + page.Properties().layers[static_cast<size_t>(layer)].name;
}
