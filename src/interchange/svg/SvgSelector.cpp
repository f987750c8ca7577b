#include "interchange/svg/SvgSelector.h"

#include <QRegularExpression>

namespace {

constexpr int kName = 1, kClass = 1 << 8, kId = 1 << 16, kHeaviest = 1 << 24;
// Nobody writes longer ones.
constexpr size_t kMostParts = 100;

// Properties are no plain attributes here.
QString AttributeOf(const SvgNode& node, const QString& name) {
  const std::optional<SvgProperty> property = FindSvgProperty(name);
  if (!property) return node.Get(name);
  const auto said = std::ranges::find(node.look, *property, &SvgDeclaration::property);
  return said == node.look.end() ? QString() : said->value;
}

const SvgNode* ElementBefore(const SvgNode& node) {
  const SvgNode* at = &node;
  while (node.parent && at != node.parent->children.data())
    if (!(--at)->name.isEmpty()) return at;
  return nullptr;
}

// The first is 1.
qsizetype PlaceOf(const SvgNode& node) {
  if (!node.parent) return 1;
  const SvgNode* first = node.parent->children.data();
  return 1 + std::count_if(first, &node, [](const SvgNode& other) { return !other.name.isEmpty(); });
}

}  // namespace

std::vector<QStringView> PartsOfSvgSelectors(QStringView list) {
  std::vector<QStringView> parts;
  int depth = 0;
  QChar quote;
  qsizetype start = 0;
  for (qsizetype i = 0; i < list.size(); ++i) {
    const QChar sign = list[i];
    if (!quote.isNull()) {
      if (sign == quote) quote = {};
    } else if (sign == u'"' || sign == u'\'') {
      quote = sign;
    } else if (sign == u'(' || sign == u'[') {
      ++depth;
    } else if (sign == u')' || sign == u']') {
      --depth;
    } else if (sign == u',' && depth == 0) {
      parts.push_back(list.sliced(start, i - start));
      start = i + 1;
    }
  }
  parts.push_back(list.sliced(start));
  return parts;
}

bool SvgSelector::Places::Have(qsizetype place) const {
  const qsizetype way = place - first;
  return step == 0 ? way == 0 : way % step == 0 && way / step >= 0;
}

// "odd", "even", "3" or "2n + 1".
std::optional<SvgSelector::Places> SvgSelector::ReadPlaces(QStringView text) {
  static const QRegularExpression pieces(QStringLiteral(R"(^(?:([+-]?\d*)n)?([+-]?\d+)?$)"),
                                         QRegularExpression::CaseInsensitiveOption);
  const QString words = text.toString().remove(u' ');
  if (words == QLatin1String("odd")) return Places{2, 1};
  if (words == QLatin1String("even")) return Places{2, 0};
  const QRegularExpressionMatch found = pieces.match(words);
  if (words.isEmpty() || !found.hasMatch()) return {};
  const QString step = found.captured(1);
  const bool isBare = step.isEmpty() || step == QLatin1String("+") || step == QLatin1String("-");
  constexpr int kMost = 1'000'000;
  return Places{
      found.hasCaptured(1) ? std::clamp(isBare ? (step + u'1').toInt() : step.toInt(), -kMost, kMost) : 0,
      std::clamp(found.captured(2).toInt(), -kMost, kMost)};
}

bool SvgSelector::Test::Holds(const SvgNode& node) const {
  const QString found = attribute.isEmpty() ? node.name : AttributeOf(node, attribute);
  switch (comparison) {
    case u'=':
      return found == value;
    case u'~':
      for (const QStringView word : QStringView(found).tokenize(u' '))
        if (word == value) return true;
      return false;
    case u'|':
      return found == value || found.startsWith(value + u'-');
    case u'^':
      return !value.isEmpty() && found.startsWith(value);
    case u'$':
      return !value.isEmpty() && found.endsWith(value);
    case u'*':
      return !value.isEmpty() && found.contains(value);
    default:
      return !found.isNull();
  }
}

std::optional<SvgSelector> SvgSelector::Read(QStringView text) {
  static const QRegularExpression pieces(QStringLiteral(
      R"(\s*([>+\s])\s*)"                                                     // 1: the way to the next
      R"(|([.#]?)([^\s.#:*>+~\[\]]+)|\*)"                                     // 2, 3: sign, name
      R"(|\[\s*([\w:-]+)\s*(?:([~|^$*]?=)\s*["']?([^"'\]]*)["']?\s*)?\])"     // 4, 5, 6: attribute
      R"(|:(first-child|nth-child|not)(?:\(((?:[^()]|\([^()]*\))*+)\))?)"));  // 7, 8: condition
  SvgSelector selector;
  Part part;
  const QString all = text.trimmed().toString();
  if (all.isEmpty()) return {};
  const auto weigh = [&](int weight) { selector.m_weight = std::min(selector.m_weight + weight, kHeaviest); };
  for (qsizetype at = 0; at < all.size();) {
    const QRegularExpressionMatch piece = pieces.match(all, at, QRegularExpression::NormalMatch,
                                                       QRegularExpression::AnchorAtOffsetMatchOption);
    if (!piece.hasMatch() || selector.m_parts.size() >= kMostParts) return {};
    at = piece.capturedEnd();
    if (piece.hasCaptured(1)) {
      const QChar way = piece.capturedView(1).front();
      part.next = way.isSpace() ? u' ' : way.unicode();
      selector.m_parts.push_back(std::exchange(part, {}));
    } else if (piece.hasCaptured(3)) {
      const bool isClass = piece.capturedView(2) == u'.', isId = piece.capturedView(2) == u'#';
      part.tests.push_back({isClass ? QStringLiteral("class")
                            : isId  ? QStringLiteral("id")
                                    : QString(),
                            isClass ? u'~' : u'=', piece.captured(3)});
      weigh(isId ? kId : isClass ? kClass : kName);
    } else if (piece.hasCaptured(4)) {
      const char16_t comparison = piece.hasCaptured(5) ? piece.capturedView(5).front().unicode() : u'\0';
      part.tests.push_back({piece.captured(4), comparison, piece.captured(6)});
      weigh(kClass);
    } else if (piece.hasCaptured(7)) {
      const QStringView inside = piece.capturedView(8);
      if (piece.capturedView(7) == QLatin1String("not")) {
        int heaviest = 0;
        for (const QStringView words : PartsOfSvgSelectors(inside)) {
          const std::optional<SvgSelector> other = Read(words);
          if (!other) return {};
          part.others.push_back(*other);
          heaviest = std::max(heaviest, other->m_weight);
        }
        weigh(heaviest);
      } else {
        const std::optional<Places> places = inside.isEmpty() ? Places{0, 1} : ReadPlaces(inside);
        if (!places) return {};
        part.places.push_back(*places);
        weigh(kClass);
      }
    }
  }
  selector.m_parts.push_back(std::move(part));
  std::ranges::reverse(selector.m_parts);
  return selector;
}

QString SvgSelector::Key() const {
  QString key = QStringLiteral("*");
  for (const Test& test : m_parts.front().tests) {
    if (test.attribute == QLatin1String("id") && test.comparison == u'=') return u'#' + test.value;
    if (test.attribute == QLatin1String("class") && test.comparison == u'~') key = u'.' + test.value;
    if (test.attribute.isEmpty() && !key.startsWith(u'.')) key = test.value;
  }
  return key;
}

bool SvgSelector::Fits(const SvgNode& node, size_t place, DrawingBudget& budget) const {
  const Part& part = m_parts[place];
  constexpr size_t kCostOfPart = 4, kLettersPerPoint = 64;
  const auto letters = static_cast<size_t>(node.Get(QStringLiteral("class")).size());
  if (!budget.Take(kCostOfPart + letters / kLettersPerPoint)) return false;
  if (!std::ranges::all_of(part.tests, [&](const Test& test) { return test.Holds(node); })) return false;
  if (!part.places.empty()) {
    const qsizetype place = PlaceOf(node);
    if (!budget.Take(static_cast<size_t>(place)) ||
        !std::ranges::all_of(part.places, [&](const Places& places) { return places.Have(place); }))
      return false;
  }
  const auto fits = [&](const SvgSelector& other) { return other.Fits(node, budget); };
  // Nor is it known which of them do when the budget is used up.
  if (std::ranges::any_of(part.others, fits) || budget.IsUsedUp()) return false;
  const size_t next = place + 1;
  if (next == m_parts.size()) return true;
  const char16_t way = m_parts[next].next;
  if (way == u'+') {
    const SvgNode* before = ElementBefore(node);
    return before && Fits(*before, next, budget);
  }
  for (const SvgNode* around = node.parent; around; around = around->parent) {
    if (Fits(*around, next, budget)) return true;
    if (way == u'>') break;
  }
  return false;
}
