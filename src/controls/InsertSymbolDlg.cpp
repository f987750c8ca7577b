#include "controls/InsertSymbolDlg.h"

#include <QDialogButtonBox>
#include <QHeaderView>
#include <QPushButton>
#include <QVBoxLayout>

namespace {

constexpr int kColumns = 16;
constexpr int kCellSide = 30;

// Typographic signs, then the accented letters and signs of Western Europe.
QString Characters() {
  QString characters = QString::fromUtf16(
      u"€‚„“”‘’«»‹›–—…•†‡‰™Œœ"
      u"ŠšŽžŸƒˆ˜");
  for (char16_t code = 0xA1; code <= 0xFF; ++code)
    if (code != 0xAD && !characters.contains(QChar(code))) characters += QChar(code);
  return characters;
}

}  // namespace

CInsertSymbolDlg::CInsertSymbolDlg(QWidget* parent) : QDialog(parent), m_grid(new QTableWidget) {
  setWindowTitle(tr("Insert Symbol"));
  const QString characters = Characters();
  const int rows = static_cast<int>((characters.size() + kColumns - 1) / kColumns);
  m_grid->setObjectName(QStringLiteral("1350"));
  m_grid->setRowCount(rows);
  m_grid->setColumnCount(kColumns);
  m_grid->setEditTriggers(QAbstractItemView::NoEditTriggers);
  m_grid->setSelectionMode(QAbstractItemView::SingleSelection);
  for (QHeaderView* header : {m_grid->horizontalHeader(), m_grid->verticalHeader()}) {
    header->hide();
    header->setMinimumSectionSize(kCellSide);
    header->setDefaultSectionSize(kCellSide);
  }
  for (qsizetype i = 0; i < characters.size(); ++i) {
    auto* item = new QTableWidgetItem(characters[i]);
    item->setTextAlignment(Qt::AlignCenter);
    m_grid->setItem(static_cast<int>(i) / kColumns, static_cast<int>(i) % kColumns, item);
  }
  const int frame = 2 * m_grid->frameWidth();
  m_grid->setFixedSize(kColumns * kCellSide + frame, rows * kCellSide + frame);
  m_grid->setCurrentCell(0, 0);

  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Cancel);
  QPushButton* insert = buttons->addButton(tr("Insert"), QDialogButtonBox::AcceptRole);
  insert->setObjectName(QStringLiteral("1351"));
  // Enter in the grid inserts.
  buttons->button(QDialogButtonBox::Cancel)->setAutoDefault(false);
  insert->setDefault(true);
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  connect(m_grid, &QTableWidget::itemDoubleClicked, this, &QDialog::accept);
  auto* layout = new QVBoxLayout(this);
  layout->addWidget(m_grid);
  layout->addWidget(buttons);
}

QString CInsertSymbolDlg::Choose(QWidget* parent) {
  CInsertSymbolDlg dialog(parent);
  if (dialog.exec() != QDialog::Accepted) return {};
  const QTableWidgetItem* item = dialog.m_grid->currentItem();
  return item ? item->text() : QString();
}
