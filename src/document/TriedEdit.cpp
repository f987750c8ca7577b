#include "document/TriedEdit.h"

void TriedEdit::Try(Page& page, const std::function<void(Page& trial)>& edit) {
  if (!IsUnderWay()) {
    m_step.reset();
    m_before = page.SharedState();
    m_selection = page.Selected();
  }
  Page trial(m_before);
  trial.Select(m_selection);
  edit(trial);
  if (!m_step) m_step.emplace(page);
  m_step->TakeOver(trial);
  m_step->Show();
}

bool TriedEdit::Commit() {
  const bool hasChanged = m_step && m_step->Commit();
  m_step.reset();
  return hasChanged;
}
