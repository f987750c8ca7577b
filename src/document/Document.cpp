#include "document/Document.h"

#include <QFileInfo>

CKaliqDoc::CKaliqDoc() { StartNew(); }

CKaliqDoc::~CKaliqDoc() = default;

void CKaliqDoc::TellPages() {
  for (DocumentListener* listener : std::vector(m_listeners)) listener->PagesChanged(*this);
}

void CKaliqDoc::TellTitle() {
  for (DocumentListener* listener : std::vector(m_listeners)) listener->TitleChanged(*this);
}

void CKaliqDoc::SetActivePage(int index) {
  index = std::clamp(index, 0, PageCount() - 1);
  if (index == m_activePage) return;
  m_activePage = index;
  TellPages();
}

void CKaliqDoc::SetSetup(const PageSetup& setup) {
  if (setup == m_setup) return;
  m_setup = setup;
  SetModified(true);
  TellPages();
}

QString CKaliqDoc::Title() const {
  return m_path.isEmpty() ? QStringLiteral("Untitled") : QFileInfo(m_path).completeBaseName();
}

void CKaliqDoc::SetModified(bool modified) {
  if (modified == m_modified) return;
  m_modified = modified;
  TellTitle();
}

DocumentContents CKaliqDoc::Contents() const {
  DocumentContents contents{m_setup, {}, m_activePage};
  for (const auto& page : m_pages) contents.pages.push_back({page->SharedState(), page->m_scrollPosition});
  return contents;
}

void CKaliqDoc::SetContents(const DocumentContents& contents) {
  // Views let go of the old pages while they are told, so these live until then.
  const std::vector<std::unique_ptr<Page>> old = std::exchange(m_pages, {});
  for (const auto& [state, scrollPosition] : contents.pages) {
    auto page = std::make_unique<Page>(state);
    page->m_scrollPosition = scrollPosition;
    page->AddListener(this);
    m_pages.push_back(std::move(page));
  }
  m_setup = contents.setup;
  m_activePage = contents.activePage;
  TellPages();
}

void CKaliqDoc::StartNew() {
  PageProperties properties;
  properties.name = QStringLiteral("Page 1");
  SetContents({{}, {{std::make_shared<const PageState>(properties), {}}}, 0});
  m_path.clear();
  m_modified = false;
  TellTitle();
}

ReadResult CKaliqDoc::Open(const QString& path) {
  ReadResult result = LoadDocumentFile(path);
  if (!result.IsGood()) return result;
  SetContents(result.contents);
  m_path = path;
  m_modified = false;
  TellTitle();
  return result;
}

QString CKaliqDoc::SaveAs(const QString& path) {
  const QString reason = SaveDocumentFile(Contents(), path);
  if (!reason.isEmpty()) return reason;
  m_path = path;
  m_modified = false;
  TellTitle();
  return {};
}
