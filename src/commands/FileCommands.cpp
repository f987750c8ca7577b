#include "commands/FileCommands.h"

#include <QFileInfo>
#include <QObject>

#include "commands/DrawingFiles.h"
#include "controls/Messages.h"
#include "dialogs/document/DocumentFileDialogs.h"
#include "dialogs/document/PageSetupDialog.h"
#include "dialogs/document/RecoveryDlg.h"
#include "dialogs/document/TemplateDlg.h"
#include "document/Document.h"
#include "document/LongTables.h"
#include "document/PdfOutput.h"
#include "interchange/OtherWay.h"
#include "platform/Settings.h"
#include "view/ToolOptions.h"
#include "view/WorkBeside.h"
#include "view/Workspace.h"

namespace {

// Tells what went wrong with a file, or what was left out of it.
bool TellResult(Workspace& workspace, const QString& path, const ReadResult& result) {
  if (!result.IsGood()) {
    const QString reason = QObject::tr("%1 can't be opened: %2").arg(path, result.error);
    workspace.Tell(WithOtherWay(reason, path, WayIn::Open));
  } else if (!result.warning.isEmpty()) {
    workspace.Tell(path + u'\n' + result.warning);
  }
  return result.IsGood();
}

void SetRecentFiles(Workspace& workspace, const QStringList& files) {
  ChangeSettings([&](Settings& settings) {
    settings.recentFiles = files.first(std::min<qsizetype>(files.size(), settings.recentFileLimit));
  });
  const QString reason = StoreSettings();
  if (!reason.isEmpty()) workspace.ShowStatus(reason);
}

void AddRecentFile(Workspace& workspace, const QString& path) {
  LoadRecentFiles();
  QStringList files = CurrentSettings().recentFiles;
  files.removeAll(path);
  files.prepend(path);
  SetRecentFiles(workspace, files);
}

bool MayReplace(Workspace& workspace, const QString& question) {
  return Ask(workspace.Window(), QObject::tr("Tavorin"), question, QMessageBox::No) == QMessageBox::Yes;
}

bool MayReplaceOthersWork(Workspace& workspace) {
  return MayReplace(workspace,
                    QObject::tr("Another program has changed %1 since it was opened here. Replace it?")
                        .arg(workspace.Document().Path()));
}

void TellOpened(Workspace& workspace, const QString& path, const ReadResult& result) {
  if (TellResult(workspace, path, result)) return AddRecentFile(workspace, path);
  LoadRecentFiles();
  QStringList recent = CurrentSettings().recentFiles;
  if (!QFileInfo::exists(path) && recent.removeAll(path) > 0) SetRecentFiles(workspace, recent);
}

// Until then the document may still get another name, or its save may fail.
void FinishSave(Workspace& workspace) { FinishWorkBeside(workspace, AtClosing::Wait); }

// Writes the file beside the window. `saved` runs when that went well.
void SaveBeside(Workspace& workspace, const QString& path, std::function<void()> saved) {
  const auto save = std::make_shared<DocumentSave>(workspace.Document().BeginSave(path));
  WorkBeside(
      workspace, QObject::tr("Saving %1").arg(QFileInfo(path).fileName()),
      [save](Progress& progress) { return save->Write(progress); },
      [&workspace, save, saved = std::move(saved)](const QString& reason) {
        if (!reason.isEmpty()) {
          workspace.Document().FailSave(*save);
          return workspace.Tell(QObject::tr("%1 can't be saved: %2").arg(save->path, reason));
        }
        workspace.Document().EndSave(*save);
        saved();
      },
      AtClosing::Wait);
}

// Both are false when the user gave it up.
bool BeginSaveAs(Workspace& workspace) {
  FinishSave(workspace);
  const CKaliqDoc& document = workspace.Document();
  const QString path =
      AskForDocumentToSave(workspace.Window(), UsualFolder(document).filePath(document.Title()));
  if (path.isEmpty()) return false;
  SaveBeside(workspace, path, [&workspace, path] { AddRecentFile(workspace, path); });
  return true;
}

bool BeginSave(Workspace& workspace) {
  FinishSave(workspace);
  CKaliqDoc& document = workspace.Document();
  if (document.IsUntitled()) return BeginSaveAs(workspace);
  if (document.HasFileChanged() && !MayReplaceOthersWork(workspace)) return false;
  if (document.IsDriveGone()) {
    workspace.Tell(QObject::tr("%1 is gone, perhaps with its drive. Save As lets you choose another place.")
                       .arg(document.Path()));
    return false;
  }
  SaveBeside(workspace, document.Path(), [&document] {
    if (CurrentSettings().backupAfterSave) document.AutoSaveDocument();
  });
  return true;
}

// False when the user stays with the old document. Colours, line and brush belong to what was drawn with
// them.
bool LeaveForNew(Workspace& workspace) {
  if (!ConfirmDiscard(workspace)) return false;
  workspace.Tools().style = ToolOptions().style;
  return true;
}

void OnFileNew(Workspace& workspace) {
  if (LeaveForNew(workspace)) workspace.Document().StartNew();
}

void OnNewFromTemplate(Workspace& workspace) {
  CTemplateDlg gallery(workspace.Window());
  if (gallery.exec() != QDialog::Accepted || gallery.TemplatePath().isEmpty()) return;
  if (!LeaveForNew(workspace)) return;
  const QString path = gallery.TemplatePath();
  TellResult(workspace, path, workspace.Document().OpenTemplate(path));
}

void OnFileOpen(Workspace& workspace) {
  if (!ConfirmDiscard(workspace)) return;
  const QString path = AskForDocumentToOpen(workspace.Window(), UsualFolder(workspace.Document()).path());
  if (!path.isEmpty()) OpenBeside(workspace, path);
}

// Beside the document or, while that has no name, where the user says. Empty when the user gives it up.
QString PathForPdf(Workspace& workspace) {
  constexpr FileFormat kPdf[] = {{"PDF File", "pdf"}};
  const CKaliqDoc& document = workspace.Document();
  if (document.IsUntitled())
    return AskForFileToWrite(workspace.Window(), QObject::tr("Output to PDF"),
                             UsualFolder(document).filePath(document.Title()), kPdf);
  const QFileInfo file(document.Path());
  const QString path = file.dir().filePath(file.completeBaseName() + QStringLiteral(".pdf"));
  const bool isOthers = QFile::exists(path) && !IsPdfWithTitle(path, file.completeBaseName());
  const QString question = QObject::tr("%1 is there already and wasn't made from this document. Replace it?");
  return isOthers && !MayReplace(workspace, question.arg(path)) ? QString() : path;
}

void OnOutputToPdf(Workspace& workspace) {
  FinishSave(workspace);
  const CKaliqDoc& document = workspace.Document();
  const QString path = PathForPdf(workspace);
  if (path.isEmpty()) return;
  const QString title = QFileInfo(path).completeBaseName();
  const DocumentContents contents = document.Contents();
  const auto write = [contents, title, path](Progress& progress) {
    return WritePdf(contents, title, path, progress);
  };
  WriteBeside(workspace, path, write, RowsBelowPaper(contents));
}

void OnPageSetup(Workspace& workspace) {
  PageSetup setup = workspace.Document().Setup();
  if (RunPageSetupDialog(workspace.Window(), setup)) workspace.Document().SetSetup(setup);
}

constexpr Command kCommands[] = {
    {.id = CommandId::New,
     .text = "&New",
     .prompt = "Begin a new document",
     .icon = "document-new",
     .keys = "Ctrl+N",
     .run = OnFileNew},
    {.id = CommandId::NewFromTemplate,
     .text = "New from &Template...",
     .prompt = "Begin with a template",
     .icon = "document-new-from-template",
     .run = OnNewFromTemplate},
    {.id = CommandId::Open,
     .text = "&Open...",
     .prompt = "Open a document",
     .icon = "document-open",
     .keys = "Ctrl+O",
     .run = OnFileOpen},
    {.id = CommandId::Save,
     .text = "&Save",
     .prompt = "Save the document",
     .icon = "document-save",
     .keys = "Ctrl+S",
     .run = [](Workspace& workspace) { BeginSave(workspace); }},
    {.id = CommandId::SaveAs,
     .text = "Save &As...",
     .prompt = "Save the document under another name",
     .icon = "document-save-as",
     .run = [](Workspace& workspace) { BeginSaveAs(workspace); }},
    {.id = CommandId::Import,
     .text = "Import",
     .prompt = "Import file to Tavorin",
     .words = "SVG DXF EMF WMF",
     .icon = "document-import",
     .pageKey = {Qt::Key_M, PageKey::Anything},
     .run = OnImport},
    {.id = CommandId::Export,
     .text = "Export",
     .prompt = "Export Tavorin drawings to other type document",
     .icon = "document-export",
     .pageKey = {Qt::Key_Q, PageKey::Anything},
     .run = OnExport},
    {.id = CommandId::OutputToPdf,
     .text = "Output to PDF",
     .prompt = "Write the pages into a PDF file beside the document",
     .icon = "application-pdf",
     .keys = "Ctrl+W",
     .pageKey = {Qt::Key_W},
     .run = OnOutputToPdf},
    {.id = CommandId::PageSetup,
     .text = "Page Setup",
     .prompt = "Choose paper, orientation and size of the pages",
     .words = "A4 letter landscape portrait format",
     .icon = "document-properties",
     .run = OnPageSetup},
};

void SetAside(Workspace& workspace, const std::vector<RecoverableCopy>& copies) {
  WorkBeside(
      workspace, QObject::tr("Keeping what was not saved"),
      [copies](Progress& progress) {
        QString reason;
        for (const RecoverableCopy& copy : copies) {
          if (progress.IsCancelled()) break;
          // One that can't be kept doesn't hold up the others.
          if (const QString problem = SetAsideRecoverableCopy(copy); !problem.isEmpty()) reason = problem;
        }
        return reason;
      },
      [&workspace](const QString& reason) {
        if (reason.isEmpty())
          workspace.ShowStatus(QObject::tr("What was not saved stays in %1.").arg(BackupFolder()));
        else
          workspace.Tell(QObject::tr("What was not saved is offered again at the next start, as it can't be "
                                     "kept in %1: %2")
                             .arg(BackupFolder(), reason));
      },
      AtClosing::Wait);
}

}  // namespace

std::span<const Command> FileCommands() { return kCommands; }

bool ConfirmDiscard(Workspace& workspace) {
  FinishSave(workspace);
  const CKaliqDoc& document = workspace.Document();
  if (!document.IsModified()) return true;
  const auto answer = Ask(workspace.Window(), QObject::tr("Tavorin"),
                          QObject::tr("Save changes to %1 ?").arg(document.Title()), QMessageBox::Yes,
                          QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel);
  return answer == QMessageBox::No || (answer == QMessageBox::Yes && SaveDocument(workspace));
}

bool SaveDocument(Workspace& workspace) {
  if (!BeginSave(workspace)) return false;
  FinishSave(workspace);
  const CKaliqDoc& document = workspace.Document();
  return !document.IsUntitled() && !document.IsModified();
}

void OpenBeside(Workspace& workspace, const QString& path) {
  CKaliqDoc& document = workspace.Document();
  const auto result = std::make_shared<ReadResult>();
  WorkBeside(
      workspace, QObject::tr("Opening %1").arg(QFileInfo(path).fileName()),
      [result, path](Progress& progress) {
        *result = LoadDocumentFile(path, progress);
        return result->error;
      },
      [&workspace, &document, result, path, number = document.BeginOpen(),
       edits = document.EditCount()](const QString& reason) {
        if (!document.IsLatestOpen(number)) return;
        result->error = reason;
        FinishSave(workspace);
        // What was done since is another question.
        if (result->IsGood() && document.EditCount() != edits && !ConfirmDiscard(workspace)) return;
        document.EndOpen(*result, path);
        TellOpened(workspace, path, *result);
      });
}

void OfferRecovery(Workspace& workspace) {
  const std::vector<RecoverableCopy> copies = FindRecoverableCopies();
  if (copies.empty()) return;
  RecoveryDlg dialog(copies, workspace.Window());
  const int answer = dialog.exec();
  if (answer == RecoveryDlg::Open) {
    const RecoverableCopy& copy = copies[static_cast<size_t>(dialog.Chosen())];
    TellResult(workspace, copy.document.Title(), workspace.Document().Recover(copy));
  } else if (answer == RecoveryDlg::SetAside) {
    SetAside(workspace, copies);
  }
}

void OpenFirstFile(Workspace& workspace, const QString& path) {
  const CKaliqDoc& document = workspace.Document();
  if (!document.IsModified()) return OpenBeside(workspace, path);
  // Recovered work on the same file is newer than the file.
  if (document.Path() != path)
    workspace.ShowStatus(
        QObject::tr("%1 can be opened once this work is saved.").arg(QFileInfo(path).fileName()));
}
