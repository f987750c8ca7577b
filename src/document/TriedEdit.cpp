#include "document/TriedEdit.h"

namespace {

// Whoever waits longer has looked at what there is.
constexpr std::chrono::seconds kPauseBetweenSteps(1);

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
  trial.m_size = page.m_size;
  trial.Select(m_selection);
  trial.AddListener(&refusals);
  edit(trial);
  if (!m_step) m_step.emplace(page);
  // Nobody listens to the trial, but the step tells what it leaves out.
  if (refusals.hasAny) m_step->Changeable(page.SelectedObjects());
  m_step->TakeOver(trial);
  m_step->Show();
}

void TriedEdit::Give(Page& page, int steppedField, const std::function<void(Page& trial)>& edit) {
  const bool isInOneGo = m_now() - m_given <= kPauseBetweenSteps;
  Try(page, edit);
  const bool goesOn = isInOneGo && steppedField != 0 && steppedField == m_field &&
                      page.LastEdit() == m_edit && m_selection == m_receivers;
  if (goesOn) m_step->JoinPrevious();
  const bool hasChanged = Commit();
  m_given = m_now();
  if (!hasChanged || goesOn) return;
  m_field = steppedField;
  m_receivers = page.Selected();
  m_edit = page.LastEdit();
}

bool TriedEdit::Commit() {
  const bool hasChanged = m_step && m_step->Commit();
  m_step.reset();
  return hasChanged;
}
