#pragma once

#include <functional>
#include <optional>
#include <vector>

#include <QBasicTimer>
#include <QElapsedTimer>
#include <QKeySequence>
#include <QPointer>
#include <QTextEdit>

#include "document/editing/Typing.h"
#include "objects/text/CaretPlaces.h"
#include "objects/text/LetterStyle.h"
#include "objects/text/Markup.h"
#include "view/CommandId.h"

class CKaliqView;
class CTextObject;
class Workspace;
enum class ToolId : int;

// Where the user goes on from a text that is one of many.
enum class EditorExit { Next, Previous, Up, Down, Return };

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

// What typing offers besides the words, as the kind of object has it.
struct EditorExtras {
  // Object name of the widget.
  int id = 1011;
  std::vector<EditorCommand> commands = {};
  // Tab, and arrow keys at the text's edges. Null where they only mean the text itself.
  std::function<void(EditorExit)> leave = {};
  // So does Return, where nobody writes lines.
  bool isOneLine = false;
  // The middle of the text's cell: a drag from the text into another cell picks all from there. Null for
  // texts that are no cells.
  std::function<PointF()> cell = {};
  // Whether a drag from there changes the room of the text, as the lines between cells do. The caret stays.
  std::function<bool(PointF at)> isBorder = {};
};

// Types text on the page itself: the page paints it as ever, and the editor lies over the view without a look
// of its own but caret and selection. It is there for keys, clipboard and input methods. There is one at a
// time. A press elsewhere on the page stores the text and closes it before the press does its work, and so
// does Escape. What happens to it while something else has the keyboard is up to PageKeyboard.
class CInplaceEditor final : public QTextEdit {
  Q_OBJECT

public:
  // Null while nobody types.
  static CInplaceEditor* Current();
  // What is marked in a text frame that somebody writes in, if its words may look different. Who marks all of
  // them means the frame.
  static std::optional<TextPlace> Marked();
  // For sizes: all words, too, where they have several, as all get the one that is chosen.
  static std::optional<TextPlace> MarkedForSize();
  // What buttons and fields for letters show: those of the marked words, those that would be typed at the
  // caret, or else the selected objects'.
  static std::optional<LetterStyle> Letters(const Page& page, LetterPart part = LetterPart::Font);
  // Gives the words that are typed next another look. False where a command for letters means what is there:
  // marked words, texts whose letters all look alike, or whatever is selected while nobody types.
  static bool ChangeNext(const std::function<void(MarkupLook&)>& change);
  static bool SizeNext(int size);
  // Puts words at the caret, or in place of the marked ones, while a command runs. False while nobody types.
  static bool Insert(const QString& words);
  // For what words can't have alone, as a size or a side: tells so who has marked some.
  static void EditWholeText(Workspace& workspace, const std::function<void(Page&)>& edit);
  // The caret goes to that place, or to the end.
  static void Open(CKaliqView& view, const ObjectId& object, const TextId& text, EditorExtras extras,
                   std::optional<PointF> at = {});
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

  // Also when the window goes without being closed.
  ~CInplaceEditor() override;
  const Typing& Typed() const { return m_typing; }
  // The page's last edit made the object: when nobody writes in it, that never was.
  void SetNew() { m_isNew = true; }
  void Mark(const TextPlace& words);
  // Of no length where only the caret stands.
  TextPlace MarkedPlace() const;
  // While none of its words are marked, its whole cell is what is copied, as it shows as picked.
  bool MeansCell() const { return m_extras.cell && !textCursor().hasSelection(); }
  // Somebody has typed there or put the caret somewhere, and so doesn't mean the whole text.
  bool IsInWords() const { return m_isInWords; }
  // The last edit made its row, which goes again when the writing ends there. But whoever goes to another
  // cell may come back to it.
  void BeginRow() { m_hasNewRow = true; }
  void KeepRow() { m_hasNewRow = false; }
  bool IsInEmptyRow() const { return m_hasNewRow && Words().isEmpty(); }
  void DeleteMarked() { textCursor().removeSelectedText(); }
  // Stores the text while something beside the page is used. Typing goes on with the next key.
  void Rest();
  bool IsResting() const { return m_isResting; }
  // A command, a picker or a message of its own is at work, and gives the keyboard back itself.
  bool IsInterrupted() const { return m_interruptions > 0; }
  // Undo and Redo of menu and toolbar mean what was typed, and behind that the page's own history. False for
  // other commands.
  bool TakeCommand(CommandId id);

protected:
  bool event(QEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;
  void inputMethodEvent(QInputMethodEvent* event) override;
  QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;
  QMimeData* createMimeDataFromSelection() const override;
  void insertFromMimeData(const QMimeData* source) override;
  void paintEvent(QPaintEvent* event) override;
  void focusInEvent(QFocusEvent* event) override;
  void timerEvent(QTimerEvent* event) override;
  bool eventFilter(QObject* watched, QEvent* event) override;

private:
  CInplaceEditor(CKaliqView& view, const ObjectId& object, const TextId& text, EditorExtras extras);

  // --- Words (InplaceEditor.cpp) ---
  void Commit();
  // Without a look at the page.
  void Close();
  // What the page keeps of a text that nobody writes in any more.
  void EndWriting();
  // With what was done beside the page meanwhile.
  void GoOn();
  // After an interruption.
  void Resume();
  QString Words() const;
  // Shows what the page has after a command or an undo; closes when there is nothing to type into any more.
  void TakeWords();
  void TypeWords();
  bool CanGoOn() const;
  // Shows where Undo and Redo have led, which may be to another object.
  void FollowPage();
  void GoThroughSteps(void (Typing::*way)());
  // The text that is written in, if its words may look different.
  const CTextObject* Frame() const;
  // False for words that look like those around them, or have no look of their own: they are typed.
  bool PasteLooks(const std::vector<MarkupRun>& words);
  // Tells the user, once, when there is none.
  bool HasRoomFor(const QString& typed);
  const EditorCommand* CommandOf(const QKeyEvent& event) const;
  void InsertSymbol();
  void ShowMenu(QPoint at);

  // --- Caret (InplaceCaret.cpp) ---
  // Of the text as it shows now. Null while it doesn't.
  const CaretPlaces* Places() const;
  // In the text that shows, with what is being composed.
  qsizetype ShownPlace(qsizetype typed) const;
  // Where the caret stands in that text, also while something is being composed.
  CaretPlaces::Place CaretPlace() const;
  void PutCaret(CaretPlaces::Place shown, bool selects);
  void PutCaretAt(PointF at, bool selects);
  bool MoveCaret(const QKeyEvent& event);
  // False where there is nowhere to go.
  bool LeaveByTab(EditorExit exit);
  // Leaves for that neighbour where all is marked, or where no letter or line is left that way.
  void MoveByArrow(CaretPlaces::Place from, CaretPlaces::Way way, EditorExit exit, bool selects);
  // False when the text ends there.
  bool MoveByStep(CaretPlaces::Place from, CaretPlaces::Way way, bool selects);
  // The toolkit's words end at every point, also in "12.50" and "don't".
  bool IsInWord(int place) const;
  void MoveByWord(QTextCursor::MoveOperation way, bool selects);
  void MoveByParagraph(bool isBack, bool selects);
  // As far as the view reaches.
  void MoveByPage(CaretPlaces::Place from, CaretPlaces::Way way, bool selects);
  bool IsAllMarked() const;
  void CaretMoved();
  void ShowCaret();
  // The mouse's shape says what a press takes.
  bool IsOnHandle(PointF at) const;
  // Whether a drag from there pulls the text's frame, while a click places the caret.
  bool PullsFrame(PointF at) const;
  // The same for the lines between cells, beside the letters.
  bool PullsBorder(PointF at) const;
  // On the letters, or that far to the left or right of them.
  bool IsAtWords(PointF at, float beside = 0) const;
  bool IsInText(PointF at) const;
  bool PressesBorder(const QMouseEvent& event) const;
  // Gives a drag that has left the cell, or pulls frame or border, to the page; else it means the text.
  bool LeaveByMouse(PointF at);
  bool IsMarkedAt(PointF at) const;
  bool IsThirdClick(const QMouseEvent& event) const;
  void MarkWord();
  // Without its end, so that typing leaves the next one where it is.
  void MarkParagraph();
  // True for what the text itself takes.
  bool TakeMouse(QMouseEvent& event);
  QRectF CaretOnScreen() const;

  CKaliqView& m_view;
  Page* const m_page;
  const EditorExtras m_extras;
  const ToolId m_tool;
  Typing m_typing;
  // The page's last edit when the editor opened.
  const int m_firstEdit;
  bool m_isNew = false;
  // What ends the writing is a press on the frame's handle.
  bool m_isPulled = false;
  bool m_isTaking = false;
  // What an input method has not yet decided.
  QString m_composed;
  int m_composedCaret = 0;

  mutable ObjectPtr m_placedObject;
  mutable std::unique_ptr<CaretPlaces> m_places;
  std::optional<float> m_goal;
  // The caret stands behind the last letter of a line that broke there without a blank.
  bool m_endsLine = false;
  bool m_isSelecting = false;
  // Until the mouse is dragged from there.
  std::optional<QPointF> m_pressedAt;
  bool m_isInWords = false;
  bool m_hasNewRow = false;
  // A press on a border, which means the text unless it is dragged, and what was before it.
  struct BorderPress {
    QPointF at;
    QTextCursor caret;
    bool isInWords;
  };
  std::optional<BorderPress> m_border;
  bool m_isCaretShown = true;
  QElapsedTimer m_sinceDoubleClick;
  QPointF m_doubleClick;

  QBasicTimer m_storeTimer;
  QBasicTimer m_blinkTimer;
  // Message boxes, pickers and commands take the focus without ending the work.
  int m_interruptions = 0;
  bool m_isResting = false;
  bool m_hasToldLength = false;
  bool m_isClosed = false;
};
