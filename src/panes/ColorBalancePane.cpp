#include "panes/ColorBalancePane.h"

#include <QHash>

#include "panes/ColorBalance.h"
#include "panes/FormPane.h"

namespace {

using V = ColorBalance;

constexpr int kReset = 1;

std::vector<Field<V>> PaneFields() {
  std::vector<Field<V>> fields = ColorBalanceFields();
  fields.push_back(Fields<V>::Button(kReset, "Reset"));
  return fields;
}

bool IsImage(const CDiagramObject& object) { return object.m_objectKind == ObjectKind::Image; }

// Every object keeps its own values but for that of the slider.
class ColorBalancePane final : public ScrollingPane {
public:
  ColorBalancePane(Workspace& workspace, Form<V>* form) : ScrollingPane(workspace, form, 0), m_form(form) {
    WhenUsed(form, &FormWidget::Changing, [this](int id) { Follow(id); });
    WhenUsed(form, &FormWidget::Changed, [this](int id) {
      Follow(id);
      if (id != 0) Apply(id);
    });
    WhenUsed(form, &FormWidget::Pressed, [this] { Reset(); });
  }

  void LoadFrom(const CDiagramObject* object) override {
    setEnabled(object);
    QHash<ObjectId, ObjectPtr> found;
    for (const ObjectPtr& each : MeantObjects(m_workspace.ActivePage(), kColorBalanceKinds))
      found.insert(each->m_id, m_found.value(each->m_id, each));
    m_found = std::move(found);
    if (!object) return;
    m_showsImage = IsImage(*object);
    Show(V::Of(*object));
  }

private:
  void Show(V values) {
    values.mode = m_form->GetValues().mode;
    m_form->SetValues(values);
  }
  void Follow(int id) {
    V values = m_form->GetValues();
    V::Follow(id, values);
    m_form->UpdateValues(values);
  }
  void Apply(int id) {
    const V& shown = m_form->GetValues();
    const auto change = [&](CDiagramObject& object) {
      const V before = V::Of(object);
      V own = before;
      // Grey has no hue of its own.
      if (own.saturation == 0) own.hue = shown.hue;
      m_form->StoreChanges(own);
      V::Follow(id, own);
      // The colors of an image are factors: they mean nothing to other objects, nor do theirs to images.
      if (IsImage(object) != m_showsImage) {
        const int alpha = own.alpha;
        own = before;
        own.alpha = alpha;
      }
      own.ApplyTo(object);
    };
    m_tried.Give(m_workspace.ActivePage(), m_form->SteppedField(),
                 [&](Page& trial) { EditSelected(trial, kColorBalanceKinds, change); });
    Show(V(shown));
  }
  // What each was when it was selected.
  void Reset() {
    Page& page = m_workspace.ActivePage();
    EditSelected(page, kColorBalanceKinds, [this](CDiagramObject& object) {
      if (const ObjectPtr former = m_found.value(object.m_id)) RestoreColorBalance(object, *former);
    });
    LoadFrom(ShownObject(page, kColorBalanceKinds));
  }

  Form<V>* m_form;
  TriedEdit m_tried;
  bool m_showsImage = false;
  QHash<ObjectId, ObjectPtr> m_found;
};

}  // namespace

Pane* MakeColorBalancePane(Workspace& workspace) {
  return new ColorBalancePane(workspace, new Form<V>(PaneFields()));
}
