#include "app/MainFrame.h"

#include <QAction>
#include <QMenuBar>
#include <QMessageBox>
#include <QStatusBar>

#include "view/Command.h"

CMainFrame::CMainFrame() : m_view(*this, this) {
  setCentralWidget(&m_view);
  m_document.AddListener(this);
  QMenu* edit = menuBar()->addMenu(tr("&Edit"));
  for (const std::span<const Command> group : CommandGroups()) {
    for (const Command& command : group) {
      QAction* action = edit->addAction(tr(command.text), [this, &command] { RunCommand(command.id); });
      action->setShortcut(QKeySequence(QString::fromLatin1(command.keys)));
    }
  }
  TitleChanged(m_document);
  statusBar()->showMessage(tr("Ready"));
}

CMainFrame::~CMainFrame() { m_document.RemoveListener(this); }

void CMainFrame::RunCommand(int id) {
  const Command* command = FindCommand(id);
  if (!command || !command->run) return;
  if (command->enabled && !command->enabled(SelectionFacts::Of(ActivePage()))) return;
  command->run(*this);
}

void CMainFrame::ShowPane(int) {}

void CMainFrame::Tell(const QString& message) { QMessageBox::warning(this, tr("Tavorin"), message); }

void CMainFrame::ShowStatus(const QString& text) { statusBar()->showMessage(text); }

void CMainFrame::OpenDocumentFile(const QString& path) {
  const ReadResult result = m_document.Open(path);
  if (!result.IsGood()) Tell(tr("%1 can't be opened: %2").arg(path, result.error));
}

void CMainFrame::PagesChanged(CKaliqDoc& document) { m_view.ShowPage(&document.ActivePage()); }

void CMainFrame::TitleChanged(CKaliqDoc& document) {
  setWindowTitle(document.Title() + QStringLiteral("[*] - Tavorin"));
  setWindowModified(document.IsModified());
}
