#pragma once

#include <memory>

#include <QStringList>

class Hunspell;

// Such as "en_US": the system's language, or English where that has no dictionary. Empty without any.
QString SpellingLanguage();

// Knows how words are spelt: those of the language's dictionary and those that the user has taught it.
class Speller {
public:
  // The dictionary of the system's language, or the English one.
  Speller();
  // Of these two files, without their endings.
  explicit Speller(const QString& dictionary);
  ~Speller();
  Speller(const Speller&) = delete;
  Speller& operator=(const Speller&) = delete;

  // False where no dictionary is installed.
  bool HasDictionary() const { return m_dictionary != nullptr; }
  bool IsRight(const QString& word) const;
  QStringList Suggestions(const QString& word) const;
  // From now on, also in later sessions.
  void Learn(const QString& word);
  // What it was taught.
  static QStringList OwnWords();
  void SetOwnWords(const QStringList& words);

private:
  std::string Encoded(const QString& word) const;

  std::unique_ptr<Hunspell> m_dictionary;
};
