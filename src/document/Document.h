#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include <QString>

#include "document/Autosave.h"
#include "document/NativeFile.h"
#include "document/Page.h"
#include "document/Recovery.h"

class CKaliqDoc;
class EditStep;
enum class EditReach;

class DocumentListener {
public:
  virtual ~DocumentListener() = default;

  // Pages came, went, changed places or another one is active.
  virtual void PagesChanged(CKaliqDoc&) {}
  // Title, path or the modified mark.
  virtual void TitleChanged(CKaliqDoc&) {}
  // Undo or Redo changed other pages, too: how many.
  virtual void ChangedTogether(CKaliqDoc&, const QString& summary) { (void)summary; }
  // The latest backup or recovery copy could not be written.
  virtual void AutosaveFailed(CKaliqDoc&, const QString& reason) { (void)reason; }
};

// A document as it was when somebody saved it: it may change while its file is written.
struct DocumentSave {
  DocumentContents contents;
  QString path;
  // Which document it was.
  int number = 0;
  // Once it is written.
  QDateTime fileTime = {};

  // On any thread. Empty when the file is written or the work was cancelled, else the reason.
  QString Write(Progress& progress);
};

// The open document: its pages and what they share. Needs no window.
class CKaliqDoc final : private PageListener {
public:
  CKaliqDoc();
  ~CKaliqDoc() override;

  // --- Pages ---
  int PageCount() const { return static_cast<int>(m_pages.size()); }
  Page& PageAt(int index) { return *m_pages.at(static_cast<size_t>(index)); }
  int ActiveIndex() const { return m_activePage; }
  Page& ActivePage() { return PageAt(m_activePage); }
  void SetActivePage(int index);
  // An empty page that becomes the active one.
  void InsertPage(int index);
  // The next page becomes the active one. The only page is emptied instead, which can be undone.
  void RemovePage(int index);
  // One edit of all pages, which Undo takes back on all of them where nothing was done since.
  void EditPages(EditReach reach, const std::function<void(Page&, EditStep&)>& edit);

  const PageSetup& Setup() const { return m_setup; }
  // Undo takes it back on any page where nothing was done since.
  void SetSetup(const PageSetup& setup);

  // --- Clipboard: objects as they were when they were copied, whatever becomes of the pages ---
  const std::vector<ObjectPtr>& AppClipboard() const { return m_appClipboard; }
  void CopyToAppClipboard(const ObjectPtr& object);
  // Of the page that they were on.
  Point AppClipboardPageSize() const { return m_appClipboardPageSize; }
  // The picked cells of a table, as a table of their own, in place of what was kept.
  void KeepCells(const ObjectPtr& cells);
  bool AreCellsKept() const { return m_areCellsKept; }
  void ClearAppClipboard();
  // The active page as it was when the kept ones were cut from it. Null when they weren't.
  const PageState* ActivePageBeforeCut() const {
    return m_cutFrom == m_pages.at(static_cast<size_t>(m_activePage)).get() ? m_beforeCut.get() : nullptr;
  }
  void KeepPageBeforeCut();

  // --- Name and state ---
  // The file's name with its ending; "Untitled" while there is no file.
  QString Title() const;
  const QString& Path() const { return m_path; }
  bool IsUntitled() const { return m_path.isEmpty(); }
  bool IsModified() const { return m_modified; }
  void SetModified(bool modified);
  // Tells whether anything was done between two moments.
  int EditCount() const { return m_editCount; }
  // The file is no longer as this document read or wrote it: another program works on it, too.
  bool HasFileChanged() const;
  // Of its drive only the empty folder is left. What is saved there lands on another disk.
  bool IsDriveGone() const;

  // --- Files ---
  // One empty page, without a path.
  void StartNew();
  // Reads the file aside and takes it over only when that went well; else the error is told and all stays.
  ReadResult Open(const QString& path) { return Load(path, path, false); }
  // The same for a file that is read meanwhile. The answer is the opening's number.
  int BeginOpen() { return ++m_openCount; }
  // False when something else was opened or begun since: that is what the user wants now.
  bool IsLatestOpen(int number) const { return number == m_openCount; }
  void EndOpen(const ReadResult& result, const QString& path) { TakeOver(result, path, false); }
  // The same for a file that the document begins with but does not belong to.
  ReadResult OpenTemplate(const QString& path);
  // Goes on with what a crash left behind, not yet saved.
  ReadResult Recover(const RecoverableCopy& copy);
  // Empty when the file is written, else the reason.
  QString SaveAs(const QString& path);
  // The same for a file that is written meanwhile. What was done since is still unsaved.
  DocumentSave BeginSave(const QString& path) const { return {Contents(), path, m_number}; }
  void EndSave(const DocumentSave& save);
  // The document's own file may be gone: all is unsaved, also where nothing was done since.
  void FailSave(const DocumentSave& save);
  // Writes a backup copy, which stays, while work goes on.
  void AutoSaveDocument();
  // The same unless the latest one has all that was done: it can take a gigabyte.
  void BackUpChanges();
  void WaitForAutosave() { m_autosave.WaitUntilWritten(); }
  void WaitForRecovery() { m_recovery.WaitUntilWritten(); }
  // Recovery copies follow unsaved work by themselves; this writes one at once and waits for it.
  void SecureUnsavedWork();

  DocumentContents Contents() const;
  void SetContents(const DocumentContents& contents);

  void AddListener(DocumentListener* listener) { m_listeners.push_back(listener); }
  void RemoveListener(DocumentListener* listener) { std::erase(m_listeners, listener); }

private:
  void PageEdited(Page&) override { SetModified(true); }
  void StateChanged(Page&, const PageState&) override;
  void EditUndone(Page&, int edit) override;
  void EditRedone(Page&, int edit) override;
  void TellChangedTogether(int edit, bool isDone);
  void ShowSetup(const PageSetup& setup);
  std::unique_ptr<Page> MakePage(std::shared_ptr<const PageState> state);
  ReadResult Load(const QString& file, const QString& path, bool isModified);
  void TakeOver(const ReadResult& result, const QString& path, bool isModified);
  void SetFile(const QString& path, bool isModified);
  void KeepSaved(const DocumentContents& contents);
  bool IsAsSaved() const;
  template <class Call>
  void Tell(Call call);
  void TellPages();
  void TellAutosaveFailed(const QString& reason);

  std::vector<std::unique_ptr<Page>> m_pages;
  int m_activePage = 0;
  PageSetup m_setup;
  struct SetupChange {
    PageSetup before;
    PageSetup after;
  };
  std::map<int, SetupChange> m_setupChanges;  // by the numbers of their edits
  QString m_path;
  bool m_modified = false;
  // What the file has, as long as Undo can bring it back.
  std::vector<std::weak_ptr<const PageState>> m_savedPages;
  PageSetup m_savedSetup;
  int m_number = 0;
  int m_editCount = 0;
  int m_editsInBackup = 0;
  int m_openCount = 0;
  QDateTime m_fileTime;
  // On which the file was read or written; 0 for none.
  dev_t m_disk = 0;
  std::vector<ObjectPtr> m_appClipboard;
  Point m_appClipboardPageSize;
  bool m_areCellsKept = false;
  const Page* m_cutFrom = nullptr;
  std::shared_ptr<const PageState> m_beforeCut;
  std::vector<DocumentListener*> m_listeners;
  Autosave m_autosave;
  Recovery m_recovery;
};
