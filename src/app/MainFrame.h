#pragma once

#include <QMainWindow>

#include "document/Document.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

// The main window.
class CMainFrame final : public QMainWindow, public Workspace, private DocumentListener {
  Q_OBJECT

public:
  CMainFrame();
  ~CMainFrame() override;

  CKaliqDoc& Document() override { return m_document; }
  const CKaliqDoc& Document() const override { return m_document; }
  CKaliqView& View() override { return m_view; }
  const CKaliqView& View() const override { return m_view; }
  QWidget* Window() override { return this; }
  void RunCommand(int id) override;
  void ShowPane(int paneId) override;
  void Tell(const QString& message) override;
  void ShowStatus(const QString& text) override;

  void OpenDocumentFile(const QString& path);

private:
  void PagesChanged(CKaliqDoc& document) override;
  void TitleChanged(CKaliqDoc& document) override;

  CKaliqDoc m_document;
  CKaliqView m_view;
};
