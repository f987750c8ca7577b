#include "platform/Hyphenator.h"

#include <hyphen.h>
#include <mutex>

#include <QFile>

#include "platform/Speller.h"
#include "platform/TextDecoding.h"

namespace {

// The one set of patterns, kept for the whole session.
class Patterns {
public:
  Patterns() {
    const QString path = QStringLiteral("/usr/share/hyphen/hyph_%1.dic").arg(SpellingLanguage());
    if (QFile::exists(path)) m_dictionary = hnj_hyphen_load(QFile::encodeName(path).constData());
  }
  ~Patterns() {
    if (m_dictionary) hnj_hyphen_free(m_dictionary);
  }
  Patterns(const Patterns&) = delete;
  Patterns& operator=(const Patterns&) = delete;

  bool IsThere() const { return m_dictionary != nullptr; }

  // Letters only, in lower case.
  void AddPlaces(const QString& letters, qsizetype before, std::vector<qsizetype>& places) {
    const QByteArray word = EncodeAs(m_dictionary->cset, letters);
    std::vector<char> marks(static_cast<size_t>(word.size()) + 5);
    char** replacements = nullptr;
    int *positions = nullptr, *cuts = nullptr;
    const std::scoped_lock lock(m_mutex);
    const bool isDone = hnj_hyphen_hyphenate2(m_dictionary, word.constData(), static_cast<int>(word.size()),
                                              marks.data(), nullptr, &replacements, &positions, &cuts) == 0;
    for (qsizetype i = 0; isDone && i + 1 < letters.size(); ++i) {
      // Some languages spell a divided word in another way. Such a place is left out.
      const bool isRespelt = replacements && replacements[i];
      if (marks[static_cast<size_t>(i)] & 1 && !isRespelt) places.push_back(before + i + 1);
    }
    for (qsizetype i = 0; replacements && i < word.size(); ++i) free(replacements[i]);
    free(replacements);
    free(positions);
    free(cuts);
  }

private:
  HyphenDict* m_dictionary = nullptr;
  std::mutex m_mutex;
};

}  // namespace

std::optional<std::vector<qsizetype>> FindHyphenPlaces(const QString& word) {
  static Patterns patterns;
  if (!patterns.IsThere()) return {};
  std::vector<qsizetype> places;
  const QString lower = word.toLower();
  for (qsizetype at = 0; at < lower.size();) {
    qsizetype end = at;
    while (end < lower.size() && lower[end].isLetter()) ++end;
    if (end > at && lower.size() == word.size()) patterns.AddPlaces(lower.mid(at, end - at), at, places);
    // Where a hyphen is written already, nothing is easier to read.
    const bool isHyphen = end > at && end + 1 < lower.size() && lower[end] == u'-';
    if (isHyphen) places.push_back(end + 1);
    at = end + 1;
  }
  return places;
}
