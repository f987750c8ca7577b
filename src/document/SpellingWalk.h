#pragma once

#include <functional>
#include <optional>

#include "document/Document.h"
#include "document/TextPlace.h"

// A word of the active page that may be wrong.
struct SpellingPlace : TextPlace {
  QString word;
  // What it stands in.
  QString context;
};

struct SpellingRules {
  bool skipsCapitals = false;
  bool skipsDigits = true;
  bool skipsAddresses = true;
};

// Goes through every text of the document from the active page on, in drawing order. The page of what it
// finds becomes the active one, and at the end the first one again. Undo there means all that was replaced.
class SpellingWalk {
public:
  SpellingWalk(CKaliqDoc& document, std::function<bool(const QString& word)> isRight)
      : m_document(document), m_isRight(std::move(isRight)), m_firstPage(document.ActiveIndex()) {}

  SpellingRules m_rules;

  // Nothing at the end of the document.
  std::optional<SpellingPlace> Next();
  // Another word in place of the last one; the walk goes on behind it. False when the text would no longer
  // fit into a file: then it stays. All that one walk replaces is one edit.
  bool Replace(const QString& word);
  // In place of the same words behind it, too. The walk passes by what they are now.
  bool ReplaceAll(const QString& word);
  // Words passed by that may be wrong, but are locked or hidden.
  int OutOfReach() const { return m_outOfReach; }

private:
  std::optional<SpellingPlace> NextIn(const CDiagramObject& object);

  CKaliqDoc& m_document;
  std::function<bool(const QString& word)> m_isRight;
  // In place of others, such as a name that no dictionary has.
  QSet<QString> m_given;
  const int m_firstPage;
  const int m_edit = Page::NewEdit();
  int m_pagesDone = 0;
  size_t m_object = 0;
  size_t m_text = 0;
  qsizetype m_from = 0;
  bool m_hasChanged = false;
  int m_outOfReach = 0;
  SpellingPlace m_last;
};
