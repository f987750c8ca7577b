#include "document/TriedEdit.h"

namespace {

struct Refusals final : PageListener {
  bool hasAny = false;
  void EditRefused(Page&, const QString&) override { hasAny = true; }
};

}  // namespace

void TriedEdit::Try(Page& page, const std::function<void(Page& trial)>& edit) {
  if (!IsUnderWay()) {
    m_step.reset();
    m_before = page.SharedState();
    m_selection = page.Selected();
  }
  Refusals refusals;
  Page trial(m_before);
  trial.Select(m_selection);
  trial.AddListener(&refusals);
  edit(trial);
  if (!m_step) m_step.emplace(page);
  // Nobody listens to the trial, but the step tells what it leaves out.
  if (refusals.hasAny) m_step->Changeable(page.SelectedObjects());
  m_step->TakeOver(trial);
  m_step->Show();
}

void TriedEdit::Give(Page& page, int field, const std::function<void(Page& trial)>& edit) {
  Try(page, edit);
  const bool goesOn =
      field != 0 && field == m_field && page.LastEdit() == m_edit && m_selection == m_receivers;
  if (goesOn) m_step->JoinPrevious();
  if (!Commit() || goesOn) return;
  m_field = field;
  m_receivers = page.Selected();
  m_edit = page.LastEdit();
}

bool TriedEdit::Commit() {
  const bool hasChanged = m_step && m_step->Commit();
  m_step.reset();
  return hasChanged;
}
