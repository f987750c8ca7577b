#include "dialogs/document/DocumentFileDialogs.h"

#include <QFileDialog>
#include <QObject>
#include <QStandardPaths>

#include "controls/Messages.h"
#include "document/Document.h"
#include "platform/Settings.h"

namespace {

constexpr char kFilter[] = "KQF File (*.kqf)";
const QString kEnding = QStringLiteral(".kqf");

}  // namespace

QDir UsualFolder(const CKaliqDoc& document) {
  const QString gone = document.IsDriveGone() ? QFileInfo(document.Path()).path() : QString();
  for (const QString& path : QStringList(document.Path()) + CurrentSettings().recentFiles)
    if (const QDir folder = QFileInfo(path).dir();
        folder.path() != gone && !path.isEmpty() && folder.exists())
      return folder;
  const QDir documents(QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation));
  return documents.exists() ? documents : QDir::home();
}

bool MayReplace(QWidget* parent, const QString& title, const QString& path) {
  return !QFileInfo::exists(path) ||
         Ask(parent, title, QObject::tr("%1 already exists. Replace it?").arg(path), QMessageBox::No) ==
             QMessageBox::Yes;
}

QString WithNativeEnding(const QString& path) {
  return path.endsWith(kEnding, Qt::CaseInsensitive) ? path : path + kEnding;
}

QString AskForDocumentToOpen(QWidget* parent, const QString& folder) {
  return QFileDialog::getOpenFileName(parent, QObject::tr("Open"), folder, QObject::tr(kFilter));
}

QString AskForDocumentToSave(QWidget* parent, const QString& path) {
  QString chosen = path;
  do {
    // The dialog would ask about the name as typed, not about the file that is written.
    chosen = QFileDialog::getSaveFileName(parent, QObject::tr("Save As"), chosen, QObject::tr(kFilter),
                                          nullptr, QFileDialog::DontConfirmOverwrite);
    if (chosen.isEmpty()) return {};
    chosen = WithNativeEnding(chosen);
  } while (!MayReplace(parent, QObject::tr("Save As"), chosen));
  return chosen;
}

static const FileFormat* FormatOf(const QString& path, std::span<const FileFormat> formats) {
  const QString typed = QFileInfo(path).suffix().toLower();
  const QString ending = typed == QLatin1String("jpeg") ? QStringLiteral("jpg") : typed;
  for (const FileFormat& format : formats)
    if (ending == QLatin1String(format.ending)) return &format;
  return nullptr;
}

QString WithEnding(const QString& path, std::span<const FileFormat> formats, size_t chosen) {
  return FormatOf(path, formats) ? path : path + u'.' + QLatin1String(formats[chosen].ending);
}

QString AskForFileToWrite(QWidget* parent, const QString& title, const QString& path,
                          std::span<const FileFormat> formats) {
  QStringList filters;
  for (const FileFormat& format : formats)
    filters += QStringLiteral("%1 (*.%2)").arg(QObject::tr(format.name), QLatin1String(format.ending));
  // What is written under that title is mostly of one format.
  static QHash<QString, QString> latest;
  QString filter = latest.value(title, filters.front());
  const auto withEnding = [&](const QString& name) {
    return WithEnding(name, formats, static_cast<size_t>(std::max<qsizetype>(filters.indexOf(filter), 0)));
  };
  // The dialog would take what follows a point in the name for the ending, and replace it. Any other name
  // gets its ending afterwards.
  QString chosen = QFileInfo(path).suffix().isEmpty() ? path : withEnding(path);
  do {
    chosen = QFileDialog::getSaveFileName(parent, title, chosen, filters.join(QLatin1String(";;")), &filter,
                                          QFileDialog::DontConfirmOverwrite);
    if (chosen.isEmpty()) return {};
    chosen = withEnding(chosen);
  } while (!MayReplace(parent, title, chosen));
  latest[title] = filters[FormatOf(chosen, formats) - formats.data()];
  return chosen;
}
