/*
 * Checks words with Hunspell and keeps the user's own words in a UTF-8 text file, one to a line.
 * The constructor loads the dictionary and adds the own words to it in memory; later changes go
 * through SetOwnWords, which brings both the loaded dictionary and the file up to date. Without a
 * dictionary every word passes as right, there are no suggestions, and changes to the own words
 * are dropped.
 */
#include "platform/Speller.h"

#include <hunspell/hunspell.hxx>
#include <mutex>

#include <QFile>
#include <QLocale>

#include "platform/FileReplacement.h"
#include "platform/LibraryFolders.h"
#include "platform/TextDecoding.h"

namespace {

const QString kOwnWords = QStringLiteral("\\Spelling\\words.txt");

// All dictionaries share a table of letters, which they make and give back unprotected.
std::mutex sharedTable;

QString DictionaryOf(const QString& language) { return QStringLiteral("/usr/share/hunspell/") + language; }

}  // namespace

QString SpellingLanguage() {
  for (const QString& language : {QLocale().name(), QStringLiteral("en_US"), QStringLiteral("en_GB")}) {
    const QString path = DictionaryOf(language);
    // Hunspell needs both: the .aff file holds the rules, the .dic file the words.
    if (QFile::exists(path + QLatin1String(".aff")) && QFile::exists(path + QLatin1String(".dic")))
      return language;
  }
  return {};
}

static QString UsualDictionary() {
  const QString language = SpellingLanguage();
  return language.isEmpty() ? QString() : DictionaryOf(language);
}

Speller::Speller() : Speller(UsualDictionary()) {}

Speller::Speller(const QString& dictionary) {
  if (dictionary.isEmpty()) return;
  const QByteArray rules = QFile::encodeName(dictionary + QLatin1String(".aff")),
                   words = QFile::encodeName(dictionary + QLatin1String(".dic"));
  {
    const std::scoped_lock lock(sharedTable);
    m_dictionary = std::make_unique<Hunspell>(rules.constData(), words.constData());
  }
  for (const QString& word : OwnWords()) m_dictionary->add(Encoded(word));
}

Speller::~Speller() {
  const std::scoped_lock lock(sharedTable);
  // Reset here, since members are destroyed only after this body, when the lock is already
  // released.
  m_dictionary.reset();
}

// Needs a loaded dictionary, so callers test for one first. Each dictionary has its own encoding,
// in which it takes and returns words.
std::string Speller::Encoded(const QString& word) const {
  return EncodeAs(m_dictionary->get_dict_encoding().c_str(), word).toStdString();
}

bool Speller::IsRight(const QString& word) const {
  return !m_dictionary || m_dictionary->spell(Encoded(word));
}

QStringList Speller::Suggestions(const QString& word) const {
  QStringList suggestions;
  if (!m_dictionary) return suggestions;
  for (const std::string& suggestion : m_dictionary->suggest(Encoded(word)))
    suggestions += DecodeAs(m_dictionary->get_dict_encoding().c_str(), suggestion);
  return suggestions;
}

QStringList Speller::OwnWords() {
  const QString path = FindLibraryFile(kOwnWords);
  QFile file(path);
  if (path.isEmpty() || !file.open(QIODevice::ReadOnly)) return {};
  return QString::fromUtf8(file.readAll()).split(u'\n', Qt::SkipEmptyParts);
}

void Speller::Learn(const QString& word) { SetOwnWords(OwnWords() + QStringList(word)); }

void Speller::SetOwnWords(const QStringList& words) {
  if (!m_dictionary) return;
  // The file still holds the old list here, so it must be replaced last. From "a, b" to "b, c",
  // this removes a and then adds b and c.
  for (const QString& word : OwnWords())
    if (!words.contains(word)) m_dictionary->remove(Encoded(word));
  for (const QString& word : words) m_dictionary->add(Encoded(word));
  ReplaceFile(OwnLibraryFile(kOwnWords), words.join(u'\n').toUtf8());
}
