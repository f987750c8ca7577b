#include "dialogs/gallery/SelectionDlg.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QFormLayout>
#include <QPushButton>

namespace {

constexpr int kRoomAround = 14;

}  // namespace

CSelectionDlg::CSelectionDlg(QWidget* parent, const QString& title, QSize pictureSize,
                             std::vector<SampleGroup> groups)
    : QDialog(parent),
      m_groups(std::move(groups)),
      m_list(new ThumbnailList(pictureSize, nullptr, pictureSize + QSize(kRoomAround, kRoomAround))) {
  constexpr int kColumns = 5, kRows = 5, kScrollBar = 24;
  setWindowTitle(title);
  m_list->setObjectName(QStringLiteral("1095"));
  m_list->setMinimumSize((pictureSize.width() + kRoomAround) * kColumns + kScrollBar,
                         (pictureSize.height() + kRoomAround) * kRows);
  auto* types = new QComboBox;
  types->setObjectName(QStringLiteral("1012"));
  for (const SampleGroup& group : m_groups) types->addItem(group.name);
  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  auto* form = new QFormLayout;
  form->addRow(tr("Sub-type:"), types);
  auto* layout = new QVBoxLayout(this);
  layout->addLayout(form);
  layout->addWidget(m_list);
  layout->addWidget(buttons);

  connect(types, &QComboBox::currentIndexChanged, this, &CSelectionDlg::ShowGroup);
  connect(m_list, &ThumbnailList::Confirmed, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  ShowGroup(0);
}

void CSelectionDlg::ShowGroup(int group) {
  m_group = group;
  m_list->SetThumbnails(m_groups[static_cast<size_t>(group)].samples);
  m_list->SetCurrent(0);
}

std::optional<SampleChoice> CSelectionDlg::Choose(QWidget* parent, const QString& title, QSize pictureSize,
                                                  std::vector<SampleGroup> groups) {
  CSelectionDlg dialog(parent, title, pictureSize, std::move(groups));
  if (dialog.exec() != Accepted || dialog.m_list->Current() < 0) return {};
  return SampleChoice{dialog.m_group, dialog.m_list->Current()};
}
