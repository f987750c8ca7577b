#include "dialogs/document/RecoveryDlg.h"

#include <QDialogButtonBox>
#include <QLabel>
#include <QListWidget>
#include <QLocale>
#include <QPushButton>
#include <QVBoxLayout>

#include "controls/Messages.h"

RecoveryDlg::RecoveryDlg(const std::vector<RecoverableCopy>& copies, QWidget* parent)
    : QDialog(parent), m_list(new QListWidget) {
  setWindowTitle(tr("Unsaved Work"));
  for (const RecoverableCopy& copy : copies) {
    QString text = tr("%1, as it was at %2")
                       .arg(copy.document.Title(), QLocale().toString(copy.written, QLocale::ShortFormat));
    if (copy.document.HasFileChanged()) text += tr("\nSomething else was saved in its file since then.");
    auto* item = new QListWidgetItem(text, m_list);
    item->setToolTip(ToolTipOf(copy.document.path));
  }
  m_list->setCurrentRow(0);

  auto* message =
      new QLabel(tr("Tavorin ended before this work was saved. Open a document and go on with it? The others "
                    "are offered at the next start. No keeps all of it in the backup folder and doesn't ask "
                    "again."));
  message->setWordWrap(true);
  auto* buttons = new QDialogButtonBox;
  connect(buttons->addButton(tr("Open"), QDialogButtonBox::AcceptRole), &QPushButton::clicked, this,
          &QDialog::accept);
  QPushButton* no = buttons->addButton(tr("No"), QDialogButtonBox::DestructiveRole);
  connect(no, &QPushButton::clicked, this, [this] { done(SetAside); });
  connect(m_list, &QListWidget::itemActivated, this, &QDialog::accept);

  auto* layout = new QVBoxLayout(this);
  layout->addWidget(message);
  layout->addWidget(m_list);
  layout->addWidget(buttons);
  resize(480, 280);
}

int RecoveryDlg::Chosen() const { return m_list->currentRow(); }
