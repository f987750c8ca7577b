#include "dialogs/document/TemplateDlg.h"

#include <QDialogButtonBox>
#include <QGridLayout>
#include <QListWidget>
#include <QPushButton>

namespace {

constexpr int kPictureSize = 80;
constexpr int kItemSize = 100;

}  // namespace

CTemplateDlg::CTemplateDlg(QWidget* parent)
    : QDialog(parent), m_categories(new QListWidget), m_previews(new QListWidget) {
  setWindowTitle(tr("New from Template"));
  m_categories->setObjectName(QStringLiteral("1095"));
  m_categories->setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Expanding);
  m_categories->setSizeAdjustPolicy(QListWidget::AdjustToContents);
  m_previews->setObjectName(QStringLiteral("1096"));
  m_previews->setViewMode(QListView::IconMode);
  m_previews->setMovement(QListView::Static);
  m_previews->setResizeMode(QListView::Adjust);
  m_previews->setWordWrap(true);
  m_previews->setIconSize({kPictureSize, kPictureSize});
  m_previews->setGridSize({kItemSize + 20, kItemSize + 20});

  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  m_ok = buttons->button(QDialogButtonBox::Ok);
  auto* layout = new QGridLayout(this);
  layout->addWidget(m_categories, 0, 0);
  layout->addWidget(m_previews, 0, 1);
  layout->addWidget(buttons, 1, 0, 1, 2);
  layout->setColumnStretch(1, 1);
  resize(720, 480);

  connect(m_categories, &QListWidget::currentRowChanged, this, &CTemplateDlg::FillPreviews);
  connect(m_previews, &QListWidget::itemSelectionChanged, this,
          [this] { m_ok->setEnabled(!TemplatePath().isEmpty()); });
  connect(m_previews, &QListWidget::itemActivated, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  FillCategories();
}

void CTemplateDlg::FillCategories() {
  for (const TemplateCategory& category : TemplateCategories()) m_categories->addItem(tr(category.name));
  m_categories->setCurrentRow(0);
}

void CTemplateDlg::FillPreviews(int category) {
  m_previews->clear();
  m_templates.clear();
  const int pixels = qRound(kPictureSize * devicePixelRatioF());
  for (Template& entry : TemplatesOf(TemplateCategories()[category])) {
    const QImage preview = TemplatePreview(entry.previewPath, pixels);
    if (preview.isNull()) continue;
    QPixmap picture = QPixmap::fromImage(preview);
    picture.setDevicePixelRatio(devicePixelRatioF());
    m_previews->addItem(new QListWidgetItem(picture, entry.name));
    m_templates.push_back(std::move(entry));
  }
  m_ok->setEnabled(false);
}

QString CTemplateDlg::TemplatePath() const {
  const QList<QListWidgetItem*> selected = m_previews->selectedItems();
  return selected.isEmpty() ? QString() : m_templates[m_previews->row(selected.first())].path;
}
