#include "panes/FormPane.h"

#include <QAbstractButton>
#include <QKeyEvent>
#include <QScrollArea>
#include <QScrollBar>
#include <QVBoxLayout>

ScrollingPane::ScrollingPane(Workspace& workspace, FormWidget* form, int applyButton)
    : Pane(workspace), m_form(form), m_applyButton(applyButton) {
  auto* area = new QScrollArea;
  area->setFrameShape(QFrame::NoFrame);
  area->setWidgetResizable(true);
  area->setFocusPolicy(Qt::NoFocus);
  area->setWidget(form);
  // Only upwards and down.
  area->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  area->setMinimumWidth(form->minimumSizeHint().width() + area->verticalScrollBar()->sizeHint().width());
  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->addWidget(area);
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
