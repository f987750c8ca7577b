#include "dialogs/document/DocumentFileDialogs.h"

#include <QCoreApplication>
#include <QFileDialog>
#include <QMessageBox>

namespace {

constexpr char kFilter[] = "KQF File (*.kqf)";
const QString kEnding = QStringLiteral(".kqf");

QString Tr(const char* text) { return QCoreApplication::translate("DocumentFileDialogs", text); }

bool MayReplace(QWidget* parent, const QString& path) {
  return !QFileInfo::exists(path) ||
         QMessageBox::question(parent, Tr("Save As"), Tr("%1 already exists. Replace it?").arg(path),
                               QMessageBox::Yes | QMessageBox::No, QMessageBox::No) == QMessageBox::Yes;
}

}  // namespace

QString WithNativeEnding(const QString& path) {
  return path.endsWith(kEnding, Qt::CaseInsensitive) ? path : path + kEnding;
}

QString AskForDocumentToOpen(QWidget* parent, const QString& folder) {
  return QFileDialog::getOpenFileName(parent, Tr("Open"), folder, Tr(kFilter));
}

QString AskForDocumentToSave(QWidget* parent, const QString& path) {
  QString chosen = path;
  do {
    // The dialog would ask about the name as typed, not about the file that is written.
    chosen = QFileDialog::getSaveFileName(parent, Tr("Save As"), chosen, Tr(kFilter), nullptr,
                                          QFileDialog::DontConfirmOverwrite);
    if (chosen.isEmpty()) return {};
    chosen = WithNativeEnding(chosen);
  } while (!MayReplace(parent, chosen));
  return chosen;
}
