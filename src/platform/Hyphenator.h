#pragma once

#include <optional>
#include <vector>

#include <QString>

// How many characters of the word may stand before a hyphen, fewest first, as the patterns of the spell
// checker's language say. Nothing where that language has no patterns installed. On any thread.
std::optional<std::vector<qsizetype>> FindHyphenPlaces(const QString& word);
