#pragma once

#include <memory>
#include <vector>

#include <QString>

#include "document/NativeFile.h"
#include "document/Page.h"

class CKaliqDoc;

class DocumentListener {
public:
  virtual ~DocumentListener() = default;

  // Pages came, went, changed places or another one is active.
  virtual void PagesChanged(CKaliqDoc&) {}
  // Title, path or the modified mark.
  virtual void TitleChanged(CKaliqDoc&) {}
};

// The open document: its pages and what they share. Needs no window.
class CKaliqDoc final : private PageListener {
public:
  CKaliqDoc();
  ~CKaliqDoc() override;

  int PageCount() const { return static_cast<int>(m_pages.size()); }
  Page& PageAt(int index) { return *m_pages.at(static_cast<size_t>(index)); }
  int ActiveIndex() const { return m_activePage; }
  Page& ActivePage() { return PageAt(m_activePage); }
  void SetActivePage(int index);

  const PageSetup& Setup() const { return m_setup; }
  void SetSetup(const PageSetup& setup);

  QString Title() const;
  const QString& Path() const { return m_path; }
  bool IsModified() const { return m_modified; }
  void SetModified(bool modified);

  // One empty page, without a path.
  void StartNew();
  // Reads the file aside and takes it over only when that went well; else the error is told and all stays.
  ReadResult Open(const QString& path);
  // Empty when the file is written, else the reason.
  QString SaveAs(const QString& path);

  DocumentContents Contents() const;
  void SetContents(const DocumentContents& contents);

  void AddListener(DocumentListener* listener) { m_listeners.push_back(listener); }
  void RemoveListener(DocumentListener* listener) { std::erase(m_listeners, listener); }

private:
  void PageEdited(Page&) override { SetModified(true); }
  void TellPages();
  void TellTitle();

  std::vector<std::unique_ptr<Page>> m_pages;
  int m_activePage = 0;
  PageSetup m_setup;
  QString m_path;
  bool m_modified = false;
  std::vector<DocumentListener*> m_listeners;
};
