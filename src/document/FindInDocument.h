#pragma once

#include <optional>

#include "document/Document.h"
#include "document/SeenText.h"
#include "document/TextPlace.h"

struct FindSettings {
  QString find;
  QString replace;
  bool replaces = false;
  bool matchCase = false;
  bool matchWholeWord = false;
  bool inAllPages = true;
};

// Where the text stands, from `start` on, as people see it: what is found may be longer than what was typed.
// A whole word has no letter or digit beside it.
std::vector<SeenText::Stretch> FindText(const QString& text, const FindSettings& settings,
                                        qsizetype start = 0,
                                        size_t most = std::numeric_limits<size_t>::max());

// Goes through every text of the document from the active page on, in drawing order. The object of what it
// finds is selected on its page, which becomes the active one.
class FindInDocument {
public:
  explicit FindInDocument(CKaliqDoc& document) : m_document(document) {}

  // Begins anew. Nothing when there is no match.
  std::optional<TextPlace> Find(const FindSettings& settings);
  // Before the next match; from nowhere it begins anew.
  void GoOnBehind(const TextPlace& place) { m_lastFound = place; }
  // Nothing at the end of the document.
  std::optional<TextPlace> FindNext(const FindSettings& settings);

  struct Replaced {
    int places = 0;
    // Texts that would no longer fit into a file stay as they are.
    int longTexts = 0;
    // So do words that are locked or hidden.
    int outOfReach = 0;
  };
  Replaced ReplaceAll(const FindSettings& settings);

private:
  // The first match from there on, then on the pages behind it.
  std::optional<TextPlace> FindFrom(int page, const TextPlace& from, const FindSettings& settings);

  CKaliqDoc& m_document;
  TextPlace m_lastFound;
  // Where the search began: it ends there too.
  int m_firstPage = 0;
};
