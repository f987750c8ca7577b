#include "dialogs/options/OptionPropertySheet.h"

#include <utility>

#include <QDialogButtonBox>
#include <QHBoxLayout>
#include <QScrollArea>
#include <QStackedWidget>
#include <QTreeWidget>

#include "controls/DialogPlace.h"
#include "dialogs/options/OptionPages.h"
#include "document/Document.h"
#include "document/EditStep.h"
#include "panes/Pane.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

COptionPropertySheet::COptionPropertySheet(const Settings& settings, QWidget* parent)
    : QDialog(parent), m_before(settings), m_tree(new QTreeWidget), m_stack(new QStackedWidget) {
  setWindowTitle(tr("Options"));
  m_tree->setHeaderHidden(true);
  m_tree->setFixedWidth(m_tree->fontMetrics().averageCharWidth() * 32);
  // Every page's name is seen at once, where there is room.
  m_tree->setMinimumHeight(std::min(m_tree->fontMetrics().height() * 27, RoomAboveButtons(*this)));
  m_tree->setAccessibleName(tr("Pages"));
  AddPages();

  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  auto* content = new QHBoxLayout;
  content->addWidget(m_tree);
  content->addWidget(m_stack, 1);
  auto* layout = new QVBoxLayout(this);
  layout->addLayout(content, 1);
  layout->addWidget(buttons);
}

void COptionPropertySheet::AddPages() {
  QTreeWidgetItem* category = nullptr;
  for (const OptionPage& page : OptionPages()) {
    if (!category || category->text(0) != tr(page.category)) {
      category = new QTreeWidgetItem(m_tree, {tr(page.category)});
      category->setData(0, Qt::UserRole, m_stack->count());
    }
    auto* item = new QTreeWidgetItem(category, {tr(page.caption)});
    item->setData(0, Qt::UserRole, m_stack->count());
    auto* form = new Form<Settings>(page.fields());
    form->SetValues(m_before);
    if (page.press) {
      connect(form, &FormWidget::Pressed, this, [form, press = page.press](int button) {
        form->ChangeValues([=](Settings& settings) { press(button, settings); });
      });
    }
    m_pages.push_back(form);
    m_stack->addWidget(form);
  }
  m_tree->expandAll();
  // A category shows its first page.
  connect(m_tree, &QTreeWidget::currentItemChanged, this, [this](const QTreeWidgetItem* item) {
    m_stack->setCurrentIndex(item->data(0, Qt::UserRole).toInt());
  });
  m_tree->setCurrentItem(m_tree->topLevelItem(0)->child(0));
}

Settings COptionPropertySheet::Result() const {
  Settings settings = m_before;
  for (const Form<Settings>* page : m_pages) page->StoreChanges(settings);
  return settings;
}

namespace {

// The open document keeps these by itself. Only what was changed now reaches it.
void ChangePages(CKaliqDoc& document, const Settings& before, const Settings& after) {
  const auto take = [](auto from, auto to, auto& value) {
    if (from != to) value = to;
  };
  document.EditPages(EditReach::Everything, [&](Page& each, EditStep& step) {
    PageProperties& page = step.Properties();
    take(before.pageColor, after.pageColor, page.pageColor);
    take(before.rulerUnit, after.rulerUnit, page.measuringUnit);
    // A site and its garden house have scales of their own.
    if (&each == &document.ActivePage()) take(before.drawingScale, after.drawingScale, page.drawingScale);
  });
}

// What is chosen for a document stays with it. Only its unit goes on to new ones, unless it is that of a
// plan.
void KeepForOthers(const Settings& before, const Settings& after) {
  ChangeSettings([&](Settings& settings) {
    const Settings own = std::exchange(settings, after);
    settings.pageColor = own.pageColor;
    settings.drawingScale = own.drawingScale;
    if (after.rulerUnit == before.rulerUnit || after.drawingScale != 1) settings.rulerUnit = own.rulerUnit;
  });
}

// Rulers, palettes and the view read the settings when they paint.
void RepaintAll(Workspace& workspace) {
  workspace.View().TakeSettings();
  for (QWidget* part : workspace.Window()->findChildren<QWidget*>()) part->update();
  for (Pane* pane : workspace.Window()->findChildren<Pane*>()) pane->TakeOptions();
}

}  // namespace

void OnOptions(Workspace& workspace) {
  const Settings own = CurrentSettings();
  Settings before = own;
  const PageProperties& page = workspace.ActivePage().Properties();
  before.pageColor = page.pageColor;
  before.rulerUnit = page.measuringUnit;
  before.drawingScale = page.drawingScale;
  COptionPropertySheet sheet(before, workspace.Window());
  if (sheet.exec() != QDialog::Accepted) return;
  const Settings settings = sheet.Result();
  if (settings == before) return;
  KeepForOthers(before, settings);
  ChangePages(workspace.Document(), before, settings);
  workspace.Tools().TakeSettings(&own);
  RepaintAll(workspace);
  const QString error = StoreSettings();
  if (!error.isEmpty()) workspace.Tell(error);
}
