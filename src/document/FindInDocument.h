#pragma once

#include <functional>
#include <optional>

#include "document/Document.h"

struct FindSettings {
  QString find;
  QString replace;
  bool replaces = false;
  bool matchCase = false;
  bool matchWholeWord = false;
  bool inAllPages = true;
};

// Where the text stands next, from `start` on; −1 when it doesn't. As a whole word it has a blank or the
// text's start before it, and behind it a blank, a full stop, a comma, a semicolon, a colon or the end.
qsizetype FindText(const QString& text, const FindSettings& settings, qsizetype start = 0);
// The text with every match replaced; the same when there is none.
QString ReplaceText(const QString& text, const FindSettings& settings);

// How the search reads and changes the text of an object.
struct TextAccess {
  // Null for an object without text to search.
  std::function<std::optional<QString>(const CDiagramObject& object)> get;
  std::function<void(CDiagramObject& object, const QString& text)> set;
};

// Goes through the document's texts from the active page on, in drawing order. What it finds is selected on
// its page, which becomes the active one.
class FindInDocument {
public:
  FindInDocument(CKaliqDoc& document, TextAccess access)
      : m_document(document), m_access(std::move(access)) {}

  // Begins anew. Selects the first match, or with `replaces` changes all of them. False when there is none.
  bool Find(const FindSettings& settings);
  // Selects the next match. False at the end of the document.
  bool FindNext(const FindSettings& settings);

private:
  // Selects the first match from an object of the page on, then on the pages behind it.
  bool SelectMatch(int page, size_t object, const FindSettings& settings);
  bool ReplaceAll(const FindSettings& settings);
  bool Matches(const PageState& page, const CDiagramObject& object, const FindSettings& settings) const;

  CKaliqDoc& m_document;
  const TextAccess m_access;
  ObjectId m_lastFound;
  // Where the search began: it ends there too.
  int m_firstPage = 0;
};
