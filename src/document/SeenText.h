#pragma once

#include <vector>

#include <QString>

// Words as people see and type them: accents belong to their letters, quotes are straight, all blanks and
// hyphens alike, and what is invisible is left out. Knows where each character stands in the words
// themselves.
class SeenText {
public:
  struct Stretch {
    qsizetype start = 0;
    qsizetype length = 0;
  };

  explicit SeenText(const QString& words);

  const QString& Text() const { return m_text; }
  Stretch InWords(qsizetype start, qsizetype length) const;
  // The first character that doesn't begin before that place of the words.
  qsizetype From(qsizetype place) const;

private:
  void Add(const QString& character, Stretch place);

  QString m_text;
  // Of each character; empty where they all stand where they did.
  std::vector<Stretch> m_places;
};
