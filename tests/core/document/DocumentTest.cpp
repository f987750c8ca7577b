#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "document/Document.h"
#include "document/EditStep.h"

namespace {

class DocumentTest : public testing::Test, private DocumentListener {
protected:
  DocumentTest() {
    for (const char* name : {"b", "c", "d"}) {
      m_document.InsertPage(m_document.PageCount());
      Rename(m_document.ActiveIndex(), name);
    }
    Rename(0, "a");
    m_document.AddListener(this);
  }

  void Rename(int page, const QString& name) {
    EditStep step(m_document.PageAt(page));
    step.Properties().name = name;
    step.Commit();
  }
  // All pages but those get a "!".
  void Call(const QString& others) {
    m_document.EditPages(EditReach::Editable, [&](Page& page, EditStep& step) {
      if (!others.contains(page.Properties().name)) step.Properties().name += u'!';
    });
  }
  QString Names() {
    QStringList names;
    for (int i = 0; i < m_document.PageCount(); ++i) names += m_document.PageAt(i).Properties().name;
    return names.join(u' ');
  }

  CKaliqDoc m_document;
  QString m_told;

private:
  void ChangedTogether(CKaliqDoc&, const QString& summary) override { m_told = summary; }
};

}  // namespace

TEST_F(DocumentTest, UndoesOnAllPagesWhatWasDoneOnAll) {
  m_document.SetActivePage(1);
  Call("b");
  EXPECT_EQ(Names(), "a! b c! d!");
  // Also from a page that had nothing to change.
  m_document.ActivePage().Undo();
  EXPECT_EQ(Names(), "a b c d");
  EXPECT_EQ(m_told, "Undone on 3 pages");
  m_document.PageAt(3).Redo();
  EXPECT_EQ(Names(), "a! b c! d!");
  EXPECT_EQ(m_told, "Done again on 3 pages");

  // What was done since is not lost.
  Rename(2, "new");
  m_document.ActivePage().Undo();
  EXPECT_EQ(Names(), "a b new d");
  EXPECT_EQ(m_told, "Undone on 2 of 3 pages: the others were changed since");
  m_told.clear();
  m_document.PageAt(2).Undo();
  EXPECT_EQ(Names(), "a b c! d");
  m_document.PageAt(2).Undo();
  EXPECT_EQ(Names(), "a b c d");

  // An edit of one page is one of that page.
  m_told.clear();
  Rename(1, "x");
  m_document.ActivePage().Undo();
  EXPECT_EQ(Names(), "a b c d");
  EXPECT_EQ(m_told, "");
  // Nothing was changed, so there is nothing to undo.
  const int lastEdit = m_document.ActivePage().LastEdit();
  Call("abcd");
  EXPECT_EQ(m_document.ActivePage().LastEdit(), lastEdit);
}

TEST_F(DocumentTest, TakesBackThePageSetupAloneFromAnyPage) {
  const PageSetup upright = m_document.Setup(), across{upright.height, upright.width, 0, 1};
  m_document.SetSetup(across);
  m_document.PageAt(0).Undo();
  EXPECT_EQ(m_document.Setup(), upright);
  EXPECT_EQ(Names(), "a b c d");
  m_document.PageAt(2).Redo();
  EXPECT_EQ(m_document.Setup(), across);
  // It goes below what was done since, and is no step of its own there any more.
  Rename(1, "new");
  m_document.PageAt(0).Undo();
  EXPECT_EQ(m_document.Setup(), upright);
  EXPECT_EQ(Names(), "a new c d");
  m_document.PageAt(1).Undo();
  EXPECT_EQ(Names(), "a b c d");
  m_document.PageAt(1).Undo();
  EXPECT_EQ(Names(), "a new page c d");
  EXPECT_EQ(m_document.Setup(), upright);
}

TEST_F(DocumentTest, ShowsTheNextPageWhenOneGoes) {
  m_document.SetActivePage(1);
  m_document.RemovePage(1);
  EXPECT_EQ(m_document.ActivePage().Properties().name, "c");
  m_document.RemovePage(1);
  EXPECT_EQ(m_document.ActivePage().Properties().name, "d");
  m_document.RemovePage(1);
  EXPECT_EQ(m_document.ActivePage().Properties().name, "a");
}

TEST_F(DocumentTest, HasNothingToSaveOnceUndoComesBackToTheFile) {
  const QTemporaryDir folder;
  ASSERT_EQ(m_document.SaveAs(folder.filePath("saved.kqf")), "");
  Call("b");
  EXPECT_TRUE(m_document.IsModified());
  m_document.PageAt(0).Undo();
  EXPECT_FALSE(m_document.IsModified());
  m_document.PageAt(0).Redo();
  EXPECT_TRUE(m_document.IsModified());
  // One page alone isn't all.
  Rename(2, "new");
  m_document.PageAt(0).Undo();
  EXPECT_TRUE(m_document.IsModified());
  m_document.PageAt(2).Undo();
  m_document.PageAt(2).Undo();
  EXPECT_FALSE(m_document.IsModified());

  const PageSetup upright = m_document.Setup();
  m_document.SetSetup({upright.height, upright.width, 0, 1});
  EXPECT_TRUE(m_document.IsModified());
  m_document.PageAt(3).Undo();
  EXPECT_FALSE(m_document.IsModified());

  m_document.InsertPage(1);
  EXPECT_TRUE(m_document.IsModified());
  m_document.RemovePage(1);
  EXPECT_FALSE(m_document.IsModified());

  // What was done while the file was written is undone.
  Rename(0, "first");
  DocumentSave save = m_document.BeginSave(folder.filePath("saved.kqf"));
  Rename(0, "second");
  Progress progress;
  ASSERT_EQ(save.Write(progress), "");
  m_document.EndSave(save);
  EXPECT_TRUE(m_document.IsModified());
  m_document.PageAt(0).Undo();
  EXPECT_FALSE(m_document.IsModified());
  m_document.PageAt(0).Undo();
  EXPECT_TRUE(m_document.IsModified());
  m_document.RemovePage(0);
  EXPECT_TRUE(m_document.IsModified());
}
