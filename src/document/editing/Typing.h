#pragma once

#include <memory>

#include "document/EditStep.h"
#include "document/TextPlace.h"
#include "objects/text/Markup.h"

// What is typed into one text of a page, and the way back. Every change shows on the page at once, as an open
// edit step; Commit() makes it a step of the page's history. All typing between two commands is one such
// step, but is taken back and brought back here a word, a paste or a deletion at a time.
class Typing {
public:
  // Lines end in LF here, so that every place between two characters is one for the caret.
  struct State {
    QString words;
    qsizetype caret = 0;
    qsizetype anchor = 0;

    bool operator==(const State&) const = default;
  };

  Typing(Page& page, ObjectId object, TextId text);

  const ObjectId& Object() const { return m_object; }
  const TextId& Text() const { return m_text; }
  // False once the page no longer has the text: then there is nothing to type into.
  bool IsThere() const;
  const State& Now() const { return m_now; }
  // The page's history has all that was typed.
  bool IsStored() const { return IsStored(m_now.words, m_markup); }
  // All words are deleted of an object that can't be without: the page keeps them until others are typed.
  bool IsEmptied() const;
  // The page's open step is what is typed here.
  bool IsShown() const { return m_step && m_step->IsOpen(); }

  void Type(const State& state);
  // The caret has moved.
  void Select(qsizetype caret, qsizetype anchor);
  // Gives what is typed next where the caret stands a look of its own. Only for text frames with lines.
  void ChangeNext(const std::function<void(MarkupLook&)>& change);
  // Of what is typed next. Nothing where all letters look alike and it will, too.
  std::optional<MarkupLook> Next() const;
  // Shows words that are still being composed.
  void ShowComposed(const QString& words) {
    Show(words, MarkupWith(Splice::Between(m_now.words, words, m_now.caret)));
  }

  // Every few seconds, so that a crash loses little.
  void Save();
  // All is in the page's history then, and the page looks as it does without anybody typing. What was taken
  // back can still come back, until something else changes the page.
  void Commit();
  // What has shortened the words since, as a part of the same edit, is the latest step of it.
  void TakeEnd();
  // Goes on after something else may have changed the page.
  void Resume();

  bool CanUndo() const { return m_at > 0 || m_page.CanUndo(); }
  // What the page could bring back ends with the first letter that is typed.
  bool CanRedo() const { return m_at < m_steps.size() || (IsStored() && m_page.CanRedo()); }
  void Undo();
  void Redo();

private:
  static constexpr qsizetype kAnywhere = std::numeric_limits<qsizetype>::max();
  // What makes one text of another.
  struct Splice {
    qsizetype at = 0;
    QString removed;
    QString added;

    // Of two equal letters either may be the new one: the splice begins no later than at `latest`, and ends
    // no earlier than at `least`.
    static Splice Between(const QString& before, const QString& after, qsizetype latest = kAnywhere,
                          qsizetype least = 0);
    void Do(QString& text) const { text.replace(at, removed.size(), added); }
    void Undo(QString& text) const { text.replace(at, added.size(), removed); }
  };
  // Long texts are typed into word by word, so each keeps only what it changed.
  struct Step {
    Splice words;
    Splice markup;
    // With the words that belong to them left out.
    State before, after;
  };
  struct Stored {
    ObjectId object;
    TextId text;
    std::vector<Step> steps;
    size_t at = 0;    // the first so many are in the edit; the others were taken back
    size_t hash = 0;  // of the words that these lead to, with their looks
    bool isTakenBackInSteps = false;
  };

  // The latest edits that were typed anywhere, by their numbers, for whoever comes back to a text.
  static QMap<int, Stored>& Earlier();
  std::optional<ObjectText> TextOnPage() const;
  QString WordsOnPage() const;
  QString MarkupOnPage() const;
  // Also of words that all look the same.
  QString MarkupNow() const;
  QString MarkupWith(const Splice& typed) const;
  // Of what is typed where letters were deleted: as these. Nothing for the usual.
  std::optional<MarkupLook> LookInPlaceOf(const Splice& change) const;
  bool IsStored(const QString& words, const QString& markup) const;
  void ReadPage();
  void TakeFromPage(bool isCommand = false);
  void StepBack();
  void StepOn();
  void Show() { Show(m_now.words, m_markup); }
  void Show(const QString& words, const QString& markup);
  void Store();
  void Remember() const;
  bool JoinsLast(const Splice& change, const State& state);
  bool Write(CDiagramObject& object, const QString& before, const QString& words,
             const QString& markup) const;

  Page& m_page;
  const ObjectId m_object;
  const TextId m_text;
  std::unique_ptr<EditStep> m_step;
  // What the page's history has of the text.
  QString m_stored;
  QString m_storedMarkup;
  State m_now;
  // The words with their looks, where these differ.
  QString m_markup;
  // Of what is typed next, where it is to look different from its neighbours.
  std::optional<MarkupLook> m_next;
  // Somebody has chosen that, and nothing was typed since: Undo takes it back first.
  bool m_isNextChosen = false;
  // All that was typed since the last command; the first m_at of them show.
  std::vector<Step> m_steps;
  size_t m_at = 0;
  // The page's edit that these steps lead to, once they are stored; 0 before.
  int m_edit = 0;
  // Those that were typed here. What follows the ones from before begins an edit of its own.
  QSet<int> m_ownEdits;
  // What the latest change was, as long as the caret stays behind it.
  enum class Change { Other, Letter, Deletion };
  Change m_last = Change::Other;
};

// The words as objects keep them, and the other way.
QString ToStoredWords(QString words);
QString ToTypedWords(QString words);
// Counts the place of a caret in typed words as the object's own text does, and back.
qsizetype ToStoredPlace(const QString& typed, qsizetype place);
qsizetype ToTypedPlace(const QString& stored, qsizetype place);
