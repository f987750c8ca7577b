#include "panes/DirectEffectPane.h"

#include <QVBoxLayout>

#include "controls/ThumbnailList.h"
#include "document/editing/EffectEditing.h"
#include "panes/Pane.h"
#include "panes/SamplePage.h"
#include "panes/ShadowPane.h"
#include "platform/Settings.h"
#include "view/Workspace.h"

namespace {

constexpr QSize kSample{64, 64};

struct ReadyEffect {
  QString name;
  std::function<void(Page&)> apply;
};

void AddShadows(std::vector<ReadyEffect>& effects) {
  constexpr struct {
    const char* name;
    int x;
    int y;
  } kWays[] = {{"to the lower right", 1, 1},
               {"to the lower left", -1, 1},
               {"to the upper right", 1, -1},
               {"to the upper left", -1, -1}};
  const auto add = [&](const QString& name, const ShadowSettings& shadow) {
    effects.push_back({name, [shadow](Page& page) { ApplyShadowSettings(page, shadow); }});
  };
  for (const bool isSoft : {true, false})
    for (const auto& way : kWays) {
      ShadowSettings shadow = InitialShadow(isSoft, false);
      shadow.offsetX = way.x * std::abs(shadow.offsetX);
      shadow.offsetY = way.y * std::abs(shadow.offsetY);
      add((isSoft ? QObject::tr("Soft shadow") : QObject::tr("Hard shadow")) + u' ' + QObject::tr(way.name),
          shadow);
    }
  add(QObject::tr("Shadow all round"), InitialShadow(false, true));
}

void AddInnerShadows(std::vector<ReadyEffect>& effects) {
  const int usual = std::clamp(CurrentSettings().innerShadowWidth, 2, 25);
  const auto add = [&](const char* name, int size) {
    effects.push_back({QObject::tr(name), [size](Page& page) { ApplyInnerShadow(page, {.size = size}); }});
  };
  add("Inner shadow", usual);
  add("Narrow inner shadow", usual * 2 / 3);
  add("Wide inner shadow", usual * 3 / 2);
}

void AddBevels(std::vector<ReadyEffect>& effects) {
  for (const int style : {8, 9, 5, 1, 2, 3, 6, 7})
    effects.push_back(
        {QObject::tr("Bevel"), [style](Page& page) { ApplyBevelEffect(page, {.style = style}); }});
}

void AddReflections(std::vector<ReadyEffect>& effects) {
  for (int style = 1; style <= 9; ++style)
    effects.push_back(
        {QObject::tr("Reflection"), [style](Page& page) { ApplyReflection(page, {.style = style}); }});
}

// A square with the effect, as it gets it on the page.
QImage PaintSample(const ReadyEffect& effect, QSize pixels) {
  QImage picture(pixels, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  const float scale = static_cast<float>(pixels.width()) / 80;
  SamplePage sample(picture.rect(), scale, 0.5f);
  effect.apply(sample.page);
  sample.Paint(painter);
  return picture;
}

class DirectEffectPane final : public Pane {
public:
  explicit DirectEffectPane(Workspace& workspace) : Pane(workspace) {
    AddShadows(m_effects);
    AddInnerShadows(m_effects);
    AddBevels(m_effects);
    AddReflections(m_effects);
    std::vector<Thumbnail> thumbnails;
    for (const ReadyEffect& effect : m_effects)
      thumbnails.push_back({{}, effect.name, [effect](QSize pixels) { return PaintSample(effect, pixels); }});
    auto* list = new ThumbnailList(kSample, this, kSample + QSize(8, 8));
    list->setObjectName(QStringLiteral("1095"));
    list->setFrameShape(QFrame::NoFrame);
    list->SetThumbnails(std::move(thumbnails));
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(list);
    const auto apply = [this](int row) {
      m_effects[static_cast<size_t>(row)].apply(m_workspace.ActivePage());
    };
    WhenUsed(list, &QListView::clicked, [=](const QModelIndex& index) { apply(index.row()); });
    WhenUsed(list, &ThumbnailList::Confirmed, apply);
  }

private:
  std::vector<ReadyEffect> m_effects;
};

}  // namespace

Pane* MakeDirectEffectPane(Workspace& workspace) { return new DirectEffectPane(workspace); }
