#include "panes/FormPane.h"

#include <QAbstractButton>
#include <QKeyEvent>
#include <QVBoxLayout>

ScrollingPane::ScrollingPane(Workspace& workspace, FormWidget* form, int applyButton)
    : Pane(workspace), m_form(form), m_applyButton(applyButton) {
  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->addWidget(ScrollingArea(form));
}

void ScrollingPane::LetApply(bool isUseful) { m_form->Let(m_applyButton, isUseful); }

void ScrollingPane::keyPressEvent(QKeyEvent* event) {
  const bool isEnter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
  auto* apply = isEnter ? qobject_cast<QAbstractButton*>(m_form->Find(m_applyButton)) : nullptr;
  if (apply) {
    m_isByEnter = true;
    apply->click();
    m_isByEnter = false;
  } else {
    Pane::keyPressEvent(event);
  }
}
