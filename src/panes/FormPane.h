#pragma once

#include "controls/Form.h"
#include "document/TriedEdit.h"
#include "document/editing/Editing.h"
#include "panes/Pane.h"
#include "view/Workspace.h"

// A pane that is a form, described by one struct:
//
//   Pane* MakeReflectionPane(Workspace& workspace) {
//     using F = Fields<ReflectionSettings>;
//     return MakeFormPane<ReflectionSettings>(
//         workspace, {.fields = {F::Choice<&ReflectionSettings::style>(...), F::Button(1906, "Apply")},
//                     .apply = ApplyReflection,
//                     .applyButton = 1906});
//   }
//
// and a row in PaneTable.cpp. The form keeps what the user set until the program ends. Enter applies, as the
// button does. Panes scroll where they are given too little room.
//
// Once an object has the effect, the page follows every change in the pane, also while a slider is dragged;
// the first time it waits for the button.
//
// The pane shows the settings of one object. Others that are selected keep their own, but for what the user
// changed.
template <class Values>
struct FormPaneParts {
  std::vector<Field<Values>> fields;
  // What the pane shows first.
  Values start{};
  // In its place, where the options say that: they count again whenever they were changed.
  Values (*usual)(Workspace& workspace) = nullptr;
  // Takes over the settings of an object that has the effect, else answers false: any other would only give
  // zeros. Null for a pane that keeps its own.
  bool (*load)(const CDiagramObject& object, Values& values) = nullptr;
  // The kinds that it takes them from.
  Kinds lenders = Can::LendToPanes;
  // Works on the selection, as one step to undo.
  void (*apply)(Page& page, const Values& values) = nullptr;
  // In its place, for settings of a mouse tool: takes the tool up.
  void (*begin)(Workspace& workspace, const Values& values) = nullptr;
  // Of such settings, each change: the tool works with it from then on.
  void (*keep)(Workspace& workspace, const Values& values) = nullptr;
  // Without one every change is applied at once.
  int applyButton = 0;
  bool appliesAtOnce = false;
  // What else changes with a value that the user changed.
  void (*follow)(const Values& before, Values& values) = nullptr;
  struct Action {
    int button = 0;
    void (*run)(Workspace& workspace) = nullptr;
  };
  // What the other buttons do.
  std::vector<Action> actions = {};
};

// A pane around any form.
class ScrollingPane : public Pane {
public:
  ScrollingPane(Workspace& workspace, FormWidget* form, int applyButton);

  void LetApply(bool isUseful) override;

protected:
  void keyPressEvent(QKeyEvent* event) override;
  // While the button is pressed so.
  bool IsByEnter() const { return m_isByEnter; }

private:
  FormWidget* m_form;
  int m_applyButton;
  bool m_isByEnter = false;
};

template <class Values>
class FormPane final : public ScrollingPane {
public:
  FormPane(Workspace& workspace, FormPaneParts<Values> parts, Form<Values>* form)
      : ScrollingPane(workspace, form, parts.applyButton), m_parts(std::move(parts)), m_form(form) {
    m_form->SetValues(m_parts.start);
    TakeOptions();
    WhenUsed(m_form, &FormWidget::Pressed, [this](int button) { Press(button); });
    WhenUsed(m_form, &FormWidget::Changed, [this] { Follow(); });
    WhenUsed(m_form, &FormWidget::Changing, [this] {
      if (FollowsAtOnce()) TryOut();
    });
  }

  void LoadFrom(const CDiagramObject* object) override {
    for (const auto& action : m_parts.actions) m_form->Let(action.button, object);
    // Under the hand values stay as they are.
    if (m_tried.IsUnderWay()) return;
    const bool isSame = object && object->m_id == m_shown;
    m_shown = object ? object->m_id : ObjectId();
    if (!m_parts.load) {
      m_hasEffect = m_hasEffect && isSame;
      return;
    }
    Values values = m_form->GetValues();
    const bool hadEffect = std::exchange(m_hasEffect, object && m_parts.load(*object, values));
    // What was undone must not come back with the next click.
    if (isSame && hadEffect && !m_hasEffect && m_parts.appliesAtOnce) values = m_parts.start;
    if (object && !m_parts.lenders.Has(object->m_objectKind)) return;
    // What the user changed counts until the selection or the page is another, as after Undo.
    if (isSame && m_hasEffect && m_left.IsStill(m_workspace.ActivePage()))
      m_form->UpdateValues(values);
    else
      m_form->SetValues(values);
    m_before = values;
  }

  void TakeOptions() override {
    if (!m_parts.usual) return;
    const Values usual = m_parts.usual(m_workspace);
    if (std::exchange(m_parts.start, usual) == usual) return;
    m_form->SetValues(m_before = usual);
    LoadFrom(m_workspace.ActivePage().Find(m_shown));
  }

private:
  bool FollowsAtOnce() const {
    return m_parts.apply && (m_parts.applyButton == 0 || m_parts.appliesAtOnce || m_hasEffect);
  }
  void Follow() {
    if (m_parts.follow) {
      Values values = m_form->GetValues();
      m_parts.follow(m_before, values);
      m_form->UpdateValues(values);
      m_before = values;
    }
    if (m_parts.keep) m_parts.keep(m_workspace, m_form->GetValues());
    if (FollowsAtOnce()) Apply(m_form->SteppedField());
  }
  void TryOut() {
    m_tried.Try(m_workspace.ActivePage(), [this](Page& trial) { ApplyToEach(trial, false); });
  }
  // Objects that get the same values.
  struct Share {
    Values values;
    QSet<ObjectId> ids = {};
  };
  // Without the effect an object waits for the button, as it does when it is selected alone.
  std::vector<Share> SharesOf(const Page& page, bool isForAll) const {
    const Values& shown = m_form->GetValues();
    std::vector<Share> shares;
    for (const ObjectPtr& object : page.SelectedObjects()) {
      Values own = shown;
      const bool hasEffect = m_parts.load(*object, own);
      if (!hasEffect && !isForAll && m_parts.applyButton != 0 && !m_parts.appliesAtOnce) continue;
      if (m_form->IsTouched())
        TakeChanges(own);
      else
        own = shown;
      const auto share = std::ranges::find(shares, own, &Share::values);
      (share == shares.end() ? shares.emplace_back(Share{own}) : *share).ids.insert(object->m_id);
    }
    return shares;
  }
  // Everything stays selected, and what the edits select beside it.
  void ApplyToEach(Page& trial, bool isForAll) const {
    if (!m_parts.load) return m_parts.apply(trial, m_form->GetValues());
    const Selection selected = trial.Selected();
    Selection afterwards;
    for (const auto& [values, ids] : SharesOf(trial, isForAll)) {
      if (ids == selected.ids) return m_parts.apply(trial, values);
      trial.Select(Selection{ids, selected.current});
      m_parts.apply(trial, values);
      afterwards.ids |= trial.Selected().ids;
      if (ids.contains(selected.current)) afterwards.current = trial.Selected().current;
    }
    for (const ObjectId& id : selected.ids)
      if (trial.Find(id)) afterwards.ids.insert(id);
    if (afterwards.current.isEmpty()) afterwards.current = selected.current;
    trial.Select(std::move(afterwards));
  }
  // What else changes does so from each object's own values.
  void TakeChanges(Values& own) const {
    const Values before = own;
    m_form->StoreChanges(own);
    if (!m_parts.follow) return;
    m_parts.follow(before, own);
    m_form->StoreChanges(own);
  }
  void Apply(int steppedField, bool isForAll = false) {
    if (m_parts.begin) return m_parts.begin(m_workspace, m_form->GetValues());
    Page& page = m_workspace.ActivePage();
    m_tried.Give(page, steppedField, [=, this](Page& trial) { ApplyToEach(trial, isForAll); });
    m_left = PageMark(page);
  }
  void Press(int button) {
    if (button == m_parts.applyButton) {
      Page& page = m_workspace.ActivePage();
      Values values = m_form->GetValues();
      if (m_made.edit != 0 && m_made.edit == page.LastEdit() && m_left.IsStill(page) &&
          (m_made.isByEnter || m_made.values == values))
        page.Undo();
      const int last = page.LastEdit();
      Apply(0, true);
      const CDiagramObject* shown = m_shown.isEmpty() ? page.Current() : page.Find(m_shown);
      m_made = {0, IsByEnter(), values};
      m_hasEffect = shown && (!m_parts.load || m_parts.load(*shown, values));
      if (!m_hasEffect && page.LastEdit() != last) m_made.edit = page.LastEdit();
    }
    for (const auto& action : m_parts.actions)
      if (action.button == button) action.run(m_workspace);
  }

  FormPaneParts<Values> m_parts;
  Form<Values>* m_form;
  Values m_before = m_parts.start;
  TriedEdit m_tried;
  // The object whose settings show, and whether it has the effect.
  ObjectId m_shown;
  bool m_hasEffect = false;
  // As the last edit of the pane left it.
  PageMark m_left;
  // New objects that came in place of an effect. They give way to the next ones where these would lie on
  // them, and where Enter made them, as it ends each of several numbers.
  struct {
    int edit = 0;
    bool isByEnter = false;
    Values values = {};
  } m_made;
};

template <class Values>
Pane* MakeFormPane(Workspace& workspace, FormPaneParts<Values> parts) {
  auto* form = new Form<Values>(parts.fields);
  return new FormPane<Values>(workspace, std::move(parts), form);
}
