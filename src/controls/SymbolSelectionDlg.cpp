#include "controls/SymbolSelectionDlg.h"

#include <QDialogButtonBox>
#include <QGridLayout>
#include <QLabel>
#include <QPushButton>

#include "controls/LibraryTree.h"
#include "controls/SymbolList.h"

CSymbolSelectionDlg::CSymbolSelectionDlg(QWidget* parent)
    : QDialog(parent), m_list(new SymbolList({80, 60})) {
  setWindowTitle(tr("Symbol Selection"));
  resize(680, 520);
  auto* tree = new LibraryTree(QLatin1String(kSymbolLibrary), QLatin1String(kSymbolExtension));
  tree->setObjectName(QStringLiteral("1795"));
  tree->setFixedWidth(190);
  m_list->setObjectName(QStringLiteral("1095"));
  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  QPushButton* ok = buttons->button(QDialogButtonBox::Ok);
  auto* layout = new QGridLayout(this);
  layout->addWidget(new QLabel(tr("Category:")), 0, 0);
  layout->addWidget(new QLabel(tr("Preview")), 0, 1);
  layout->addWidget(tree, 1, 0);
  layout->addWidget(m_list, 1, 1);
  layout->addWidget(buttons, 2, 0, 1, 2);

  const auto updateButton = [this, ok] { ok->setEnabled(m_list->Find(m_list->Current())); };
  connect(m_list->selectionModel(), &QItemSelectionModel::selectionChanged, this, updateButton);
  connect(m_list, &ThumbnailList::Confirmed, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  connect(tree, &FolderTree::FolderChosen, this, [=, this] {
    m_list->ShowCategory(tree->Folder());
    updateButton();
  });
  m_list->ShowCategory({});
  updateButton();
}

std::optional<LibrarySymbol> CSymbolSelectionDlg::Choose(QWidget* parent, const QString& file, int id) {
  CSymbolSelectionDlg dialog(parent);
  dialog.m_list->ChooseSymbol(file, id);
  if (dialog.exec() != Accepted) return {};
  const LibrarySymbol* symbol = dialog.m_list->Find(dialog.m_list->Current());
  return symbol ? std::optional(*symbol) : std::nullopt;
}
