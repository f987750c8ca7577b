#include "dialogs/text/TextArtChooser.h"

#include "controls/SamplePicture.h"
#include "dialogs/gallery/SelectionDlg.h"
#include "document/EditStep.h"

namespace {

constexpr QSize kPicture{84, 56};

// The look as new text art will have it, on a ground that light letters show on.
QImage PaintLook(const TextArtLook& look, QSize pixels) {
  constexpr float kMargin = 0.1f;
  Page page;
  {
    EditStep step(page);
    std::unique_ptr<CTextArtObject> art = MakeTextArt(look);
    if (art->m_threeDMode == ThreeDMode::None) art->m_text = QStringLiteral("ART");
    step.Add(std::move(art));
    step.Commit();
  }
  const CDiagramObject& art = *page.State().Objects().front();
  const RectF extent = art.m_threeDMode == ThreeDMode::None ? art.OutlinePath()->Bounds().Inflated(8, 8)
                                                            : ToFloat(art.GetBoundRect());
  return PaintSamplePicture(pixels, extent.Inflated(extent.width * kMargin, extent.height * kMargin),
                            QColor(225, 230, 236), [&](Canvas& canvas) { art.Draw(canvas, page.State()); });
}

}  // namespace

std::optional<TextArtLook> ChooseTextArtLook(QWidget* parent) {
  std::vector<SampleGroup> groups;
  for (const TextArtGroup& group : TextArtGroups()) {
    SampleGroup& shown = groups.emplace_back(SampleGroup{QObject::tr(group.name), {}});
    for (const TextArtLook& look : group.looks)
      shown.samples.push_back({{}, {}, [look](QSize pixels) { return PaintLook(look, pixels); }});
  }
  const std::optional<SampleChoice> choice =
      CSelectionDlg::Choose(parent, QObject::tr("Word Art"), kPicture, std::move(groups));
  if (!choice) return {};
  return TextArtGroups()[static_cast<size_t>(choice->group)].looks[static_cast<size_t>(choice->sample)];
}
