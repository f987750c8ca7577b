#pragma once

#include "document/editing/Typing.h"

// Types other words for a whole text, as one step to undo. False when the text stays as it was.
inline bool TypeText(Page& page, const ObjectId& object, const TextId& text, const QString& words) {
  const int before = page.LastEdit();
  Typing typing(page, object, text);
  typing.Type({words, words.size(), words.size()});
  typing.Commit();
  return page.LastEdit() != before;
}
