#pragma once

#include <functional>
#include <optional>

#include "document/Page.h"

// A word of the page that may be wrong.
struct SpellingPlace {
  ObjectId object;
  size_t text = 0;  // of the object's texts
  qsizetype start = 0;
  QString word;
  // What it stands in.
  QString context;
};

// Goes through every text of a page in drawing order: of frames, text art, charts and tables. Marked-up texts
// are left out, and so are words with digits or of capitals alone.
class SpellingWalk {
public:
  SpellingWalk(Page& page, std::function<bool(const QString& word)> isRight)
      : m_page(page), m_isRight(std::move(isRight)) {}

  // Nothing at the end of the page.
  std::optional<SpellingPlace> Next();
  // Another word in place of the last one; the walk goes on behind it. One step to undo.
  void Replace(const QString& word);

private:
  Page& m_page;
  const std::function<bool(const QString& word)> m_isRight;
  size_t m_object = 0;
  size_t m_text = 0;
  qsizetype m_from = 0;
  SpellingPlace m_last;
};
