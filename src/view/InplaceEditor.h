#pragma once

#include <functional>
#include <optional>
#include <vector>

#include <QBasicTimer>
#include <QKeySequence>
#include <QPointer>
#include <QTextEdit>

#include "platform/Colour.h"
#include "platform/Geometry.h"
#include "platform/Text.h"

class CKaliqView;

// What is edited in place, in page units. Lines of the text end in CR LF.
struct EditableText {
  QString text;
  Rect frame;
  Font font;
  Argb color = 0xFF000000;
  // Without a vertical part the text begins at the top.
  Qt::Alignment alignment = Qt::AlignLeft;
  float lineSpacing = 1;
  // A line break counts two.
  int longest = 0;
  // What lies below the letters; by default white, or dark for light letters.
  std::optional<ColorRef> ground = {};
};

// Where the user goes on from a text that is one of many.
enum class EditorExit { Next, Previous, Up, Down };

// Another line of the editor's context menu. Its keys work while the user types; without a text it has only
// those.
struct EditorCommand {
  int id = 0;
  QString text = {};
  QKeySequence keys = {};
  // Null for a line that is shown disabled.
  std::function<void()> run = {};
  bool isSeparator = false;

  static EditorCommand Line() { return {.isSeparator = true}; }
};

// Whoever opens the editor says where the text comes from and where it goes.
struct EditorTask {
  // Object name of the widget.
  int id = 1011;
  // Asked again after every command that runs meanwhile. Nothing once there is no more to edit.
  std::function<std::optional<EditableText>()> read;
  // The size is what the typing needed, at least that of the frame.
  std::function<void(const QString& text, Point size)> store;
  std::vector<EditorCommand> commands = {};
  // Tab, and arrow keys at the text's edges. Null where they only mean the text itself.
  std::function<void(EditorExit)> leave = {};
};

// Types text where it stands on the page. There is one at a time. A press anywhere else stores the text and
// closes it before the press does its work, and so do Escape and another window of the program. What was
// typed also reaches the page every few seconds, and before any command runs.
class CInplaceEditor final : public QTextEdit {
  Q_OBJECT

public:
  static void Open(CKaliqView& view, EditorTask task);
  // Stores the text and closes the editor, if there is one.
  static void CommitCurrent();

  // While a command runs: the text is on the page, and afterwards the editor goes on with what the command
  // left of it.
  class Pause {
  public:
    Pause();
    ~Pause();
    Pause(const Pause&) = delete;
    Pause& operator=(const Pause&) = delete;

  private:
    QPointer<CInplaceEditor> m_editor;
  };

protected:
  bool event(QEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;
  void inputMethodEvent(QInputMethodEvent* event) override;
  void insertFromMimeData(const QMimeData* source) override;
  void contextMenuEvent(QContextMenuEvent* event) override;
  void focusOutEvent(QFocusEvent* event) override;
  void timerEvent(QTimerEvent* event) override;
  bool eventFilter(QObject* watched, QEvent* event) override;

private:
  CInplaceEditor(CKaliqView& view, EditorTask task);

  // What the page keeps of the text now.
  QString StoredText() const;
  void Store();
  void Commit();
  void CommitIfLeft();
  // After an interruption.
  void Resume();
  // Takes over what is to be edited. False when there is nothing any more.
  bool Refresh();
  void ApplyLook();
  // Over the frame, and as far below it as the text needs.
  void Place();
  // In page units.
  float LineHeight() const;
  int LineCount() const;
  // Tells the user, once, when there is none.
  bool HasRoomFor(const QString& typed);
  const EditorCommand* CommandOf(const QKeyEvent& event) const;
  std::optional<EditorExit> ExitOf(const QKeyEvent& event) const;
  void InsertSymbol();

  CKaliqView& m_view;
  const EditorTask m_task;
  EditableText m_source;
  double m_shownZoom = 0;
  QBasicTimer m_storeTimer;
  // Message boxes, pickers and commands take the focus without ending the work.
  int m_interruptions = 0;
  bool m_hasToldLength = false;
  bool m_isClosed = false;
};
