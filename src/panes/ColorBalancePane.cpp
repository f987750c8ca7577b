#include "panes/ColorBalancePane.h"

#include "panes/ColorBalance.h"
#include "panes/FormPane.h"

namespace {

using V = ColorBalance;

constexpr int kReset = 1;
constexpr Kinds kKinds = Kinds(ObjectKind::Image) | Kinds(Can::Effects);

std::vector<Field<V>> PaneFields() {
  std::vector<Field<V>> fields = ColorBalanceFields();
  fields.push_back(Fields<V>::Button(kReset, "Reset"));
  return fields;
}

// Each released slider is one step to undo.
class ColorBalancePane final : public ScrollingPane {
public:
  ColorBalancePane(Workspace& workspace, Form<V>* form) : ScrollingPane(workspace, form, 0), m_form(form) {
    WhenUsed(form, &FormWidget::Changing,
             [this](int id) { m_form->ChangeValues([id](V& values) { V::Follow(id, values); }); });
    WhenUsed(form, &FormWidget::Changed, [this](int id) {
      m_form->ChangeValues([id](V& values) { V::Follow(id, values); });
      if (id != 0) Apply();
    });
    WhenUsed(form, &FormWidget::Pressed, [this] {
      Show(m_found);
      Apply();
    });
  }

  // "Reset" goes back to what the object was when it was selected.
  void LoadFrom(const CDiagramObject* object) override {
    setEnabled(object && kKinds.Has(object->m_objectKind));
    if (!isEnabled()) return;
    const V values = V::Of(*object);
    if (object->m_id != m_object) m_found = values;
    m_object = object->m_id;
    Show(values);
  }

private:
  void Show(V values) {
    values.mode = m_form->GetValues().mode;
    m_form->SetValues(values);
  }
  void Apply() {
    EditSelected(m_workspace.ActivePage(), kKinds,
                 [this](CDiagramObject& object) { m_form->GetValues().ApplyTo(object); });
  }

  Form<V>* m_form;
  V m_found;
  ObjectId m_object;
};

}  // namespace

Pane* MakeColorBalancePane(Workspace& workspace) {
  return new ColorBalancePane(workspace, new Form<V>(PaneFields()));
}
