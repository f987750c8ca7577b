/*
 * Checks that names and pasted texts which look like paths or HTML never make the program open the
 * file they mention. That file is a named pipe, and a thread notices whoever opens it to read. One
 * test puts such names on the page and everything on it, saves, opens again and brings up
 * tooltips, questions and messages; the other sends them through the clipboard. After each round
 * the pipe is asked whether it was read.
 */
#include <atomic>
#include <fcntl.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

#include <QClipboard>
#include <QDir>
#include <QHelpEvent>
#include <QMimeData>
#include <QTextDocumentFragment>
#include <QTextEdit>
#include <QToolTip>

#include "commands/FileCommands.h"
#include "panes/Pane.h"
#include "ui/view/EditingFixture.h"
#include "view/TabbedViewView.h"
#include "view/WorkBeside.h"

namespace {

// Whoever opens a pipe to read waits until somebody writes. This one lets them go on, and knows of them.
class WatchedPipe {
public:
  explicit WatchedPipe(const QString& path) : m_path(path.toStdString()) {
    EXPECT_EQ(mkfifo(m_path.c_str(), 0600), 0);
  }
  ~WatchedPipe() {
    m_isOver = true;
    // The thread uses the members, so it must end before they go.
    m_watching.join();
  }
  // Clears the flag, so each question covers only the time since the last one.
  bool WasRead() { return m_wasRead.exchange(false); }

private:
  void Watch() {
    while (!m_isOver) {
      // Opens only while there is a reader.
      if (const int end = open(m_path.c_str(), O_WRONLY | O_NONBLOCK | O_CLOEXEC); end >= 0) {
        m_wasRead = true;
        // Closing with nothing written gives the reader the end of the file, so it doesn't hang.
        close(end);
      }
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }

  const std::string m_path;
  std::atomic<bool> m_isOver = false, m_wasRead = false;
  // Declared last, so that the path and the flags exist when the thread starts. It may run before
  // the pipe is made; opening fails then and is tried again.
  std::thread m_watching{[this] { Watch(); }};
};

// Names that make the toolkit read a file, where it takes them for HTML.
class OutsideNamesTest : public EditingTest {
protected:
  QStringList Names() const {
    QStringList names;
    for (const char* name : {"%1", "file://%1", "<img src=\"%1\">", "a <img src=\"file://%1\">",
                             "<table background=\"file://%1\"><tr><td>a</td></tr></table>",
                             "<html><head><link rel=\"stylesheet\" href=\"file://%1\"></head>a</html>",
                             "<style>@import url(\"file://%1\");</style>a"})
      names += QString::fromLatin1(name).arg(m_path);
    return names;
  }
  // Pages, layers, objects, pictures and texts of every kind.
  void NameEverything(const QString& name) {
    Page& page = ActivePage();
    EditStep step(page);
    step.Properties().name = name;
    for (Layer& layer : step.Properties().layers) layer.name = name;
    for (const ObjectPtr& named : page.State().Objects()) {
      if (!page.State().IsEditable(*named)) continue;
      CDiagramObject& object = step.Modify(named->m_id);
      if (object.m_objectKind == ObjectKind::Image) object.SetContent(name);
      object.m_name = name;
      object.m_textureFile = PictureFile(name);
      object.m_fillKind = FillKind::Texture;
      // Each text takes only as much of the name as its limit allows.
      for (const ObjectText& text : object.Texts())
        object.ReplaceWords(text.id, 0, text.words.size(), name.left(text.longest));
    }
    step.Commit();
  }
  // As if the mouse had rested there for a while.
  static void ShowToolTip(QWidget& widget, QPoint at) {
    QHelpEvent help(QEvent::ToolTip, at, widget.mapToGlobal(at));
    QApplication::sendEvent(&widget, &help);
    // Without a tip on the screen the check of the pipe would prove nothing.
    EXPECT_TRUE(QToolTip::isVisible());
    QApplication::processEvents();
    QToolTip::hideText();
  }

  // The order matters: the pipe needs the folder and the path. They go in reverse, so the thread
  // has ended before the folder is removed.
  const QTemporaryDir m_folder;
  const QString m_path = m_folder.filePath(QStringLiteral("pipe"));
  WatchedPipe m_pipe{m_path};
  int m_pasted = 0;
  CancelsDialogs m_dialogs{[this](const QWidget& dialog) {
    // Other dialogs lack this field and are left as they are.
    auto* text = dialog.findChild<QTextEdit*>(QStringLiteral("1828"));
    if (!text) return;
    text->paste();
    m_pasted += !text->toPlainText().isEmpty();
    // Else the dialog asks before it goes.
    while (text->document()->isUndoAvailable()) text->undo();
  }};
};

}  // namespace

TEST_F(OutsideNamesTest, DocumentsReadNoFileByTheirNames) {
  FillPage();
  Pane* layers = frame.ShowPane(PaneId::Layers);
  auto* tabs = frame.findChild<CTabbedViewView*>();
  for (const QString& name : Names()) {
    NameEverything(name);
    // Its own path is such a name, too.
    const QString path = QDir::cleanPath(m_folder.path() + u'/' + name + QStringLiteral(".kqf"));
    // Slashes in a name make folders: with the pipe at /tmp/x/pipe, the plain path as a name leads
    // to /tmp/x/tmp/x/pipe.kqf.
    ASSERT_TRUE(QDir().mkpath(QFileInfo(path).path())) << path.toStdString();
    ASSERT_EQ(frame.Document().SaveAs(path), QString());
    OpenBeside(frame, path);
    WaitForWorkBeside(frame);
    EXPECT_EQ(ActivePage().Properties().name, name);
    ActivePage().Select(ActivePage().State().Objects().front()->m_id);
    View().WaitForPicture();
    QApplication::processEvents();
    ShowToolTip(*layers->findChild<QWidget*>(QStringLiteral("1904")), {1, 1});
    ShowToolTip(*tabs, tabs->tabRect(0).center());
    // The tip is read as HTML here, so the name comes back whole only if its markup was escaped.
    EXPECT_EQ(QTextDocumentFragment::fromHtml(tabs->tabToolTip(0)).toPlainText(), name);

    // What names the page, the document and its file in a question or a message.
    frame.RunCommand(CommandId::AddPage);
    frame.Document().SetActivePage(0);
    frame.RunCommand(CommandId::DeletePage);
    frame.RunCommand(CommandId::New);
    // Deleting and starting anew were both cancelled, so the added page is still there.
    EXPECT_EQ(frame.Document().PageCount(), 2);
    frame.Tell(path);
    // Back to one page and nothing unsaved, so the next name starts without a question.
    frame.Document().RemovePage(1);
    frame.Document().SetModified(false);
    EXPECT_FALSE(m_pipe.WasRead()) << name.toStdString();
  }
}

TEST_F(OutsideNamesTest, ClipboardsReadNoFile) {
  for (const QString& name : Names()) {
    for (const bool isHtml : {false, true}) {
      // The clipboard takes ownership of the data, so nothing deletes it here.
      auto* copied = new QMimeData;
      copied->setText(name);
      if (isHtml) copied->setHtml(name);
      QApplication::clipboard()->setMimeData(copied);
      frame.RunCommand(CommandId::Paste);
      // What was just pasted is the last object in the order.
      ActivePage().Select(ActivePage().State().Objects().back()->m_id);
      frame.RunCommand(CommandId::FormattedText);
      View().WaitForPicture();
      EXPECT_FALSE(m_pipe.WasRead()) << name.toStdString();
    }
  }
  // There are 14 rounds, 7 names as plain text and 7 as HTML. With one dialog a round, plain text
  // alone gives 7 at most, which isn't enough.
  EXPECT_GT(m_pasted, Names().size()) << "the dialog for formatted texts did not come";

  auto* files = new QMimeData;
  // Neither is an ordinary file: reading the second to its end would never finish.
  files->setUrls({QUrl::fromLocalFile(m_path), QUrl(QStringLiteral("file:///dev/zero"))});
  QApplication::clipboard()->setMimeData(files);
  frame.RunCommand(CommandId::Paste);
  EXPECT_FALSE(m_pipe.WasRead());
}
