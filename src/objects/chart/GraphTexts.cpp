#include "objects/chart/GraphObject.h"

namespace {

// The parts of a TextId; its row counts categories and series.
enum ChartText { kTitle, kXAxisTitle, kYAxisTitle, kCategory, kSeries };
constexpr int kLongest[] = {254, 99, 99, ChartSeries::kLongestText, ChartSeries::kLongestText};

}  // namespace

const QString* CGraphObject::WordsOf(const TextId& text) const {
  const auto row = static_cast<size_t>(text.row);
  switch (text.part) {
    case kTitle:
      return &title;
    case kXAxisTitle:
      return &xAxisTitle;
    case kYAxisTitle:
      return &yAxisTitle;
    case kCategory:
      return row < categories.size() ? &categories[row].label : nullptr;
    case kSeries:
      return row < series.size() ? &series[row].name : nullptr;
    default:
      return nullptr;
  }
}

std::vector<ObjectText> CGraphObject::Texts() const {
  std::vector<ObjectText> texts;
  const auto add = [&](int part, int row = 0) {
    const TextId id{part, row};
    texts.push_back({.id = id, .words = *WordsOf(id), .longest = kLongest[static_cast<size_t>(part)]});
  };
  for (const int part : {kTitle, kXAxisTitle, kYAxisTitle}) add(part);
  for (int i = 0; i < categoryCount; ++i) add(kCategory, i);
  for (int i = 0; i < seriesCount; ++i) add(kSeries, i);
  return texts;
}

void CGraphObject::SetWords(const TextId& text, const QString& words) {
  if (const QString* own = WordsOf(text)) *const_cast<QString*>(own) = words;
}
