#include "interchange/svg/SvgText.h"

#include <numbers>

#include <QFontMetricsF>
#include <QRegularExpression>

#include "objects/text/TextObject.h"
#include "platform/FontNames.h"
#include "platform/GlyphPath.h"
#include "platform/TextLines.h"

namespace {

// Words in one look on one line.
struct Run {
  QString text;
  SvgLook look;
  QPointF start;  // of the baseline, in the element's own units
  // Words up to the next place of their own are moved together.
  size_t chunk = 0;
  // Degrees about the start.
  double turn = 0;
  // Letters that stand apart from those before them are no words of their own.
  bool startsWord = true;
};

// The first that there is.
QString FaceOf(const SvgLook& look) {
  const std::pair<const char*, const char*> kAlwaysThere[] = {
      {"sans-serif", "Arial"},       {"serif", "Times New Roman"},
      {"monospace", "Courier New"},  {"Arial", "Arial"},
      {"Times", "Times New Roman"},  {"Times New Roman", "Times New Roman"},
      {"Courier New", "Courier New"}};
  QString first;
  int left = 20;
  for (const QStringView name : QStringView(look.properties[SvgProperty::FontFamily]).tokenize(u',')) {
    if (left-- == 0) break;
    const QString face = name.toString().remove(u'"').remove(u'\'').trimmed();
    for (const auto& [usual, known] : kAlwaysThere)
      if (face.compare(QLatin1String(usual), Qt::CaseInsensitive) == 0) return QLatin1String(known);
    if (IsSymbolFace(face) || IsFontInstalled(face)) return face;
    if (first.isEmpty()) first = face;
  }
  return first.isEmpty() ? QStringLiteral("Arial") : first;
}

Font FontOf(const SvgLook& look) {
  const SvgProperties& properties = look.properties;
  const QString& weight = properties[SvgProperty::FontWeight];
  const QString& lines = properties[SvgProperty::TextDecoration];
  const bool isBold = weight.startsWith(QLatin1String("bold")) || weight.toInt() >= 600;
  return {FaceOf(look),
          static_cast<float>(look.FontSize() * look.Scale()),
          isBold,
          properties.Is(SvgProperty::FontStyle, "italic") || properties.Is(SvgProperty::FontStyle, "oblique"),
          lines.contains(QLatin1String("underline")),
          lines.contains(QLatin1String("line-through"))};
}

// How far the next word is away, so that blanks at the end count.
double AdvanceOf(const SvgLook& look, const QString& text) {
  const Font font = FontOf(look);
  return (WidthOfWords(font, text + u'.') - WidthOfWords(font, QStringLiteral("."))) /
         std::max(look.Scale(), 1e-6);
}

double SpacingOf(const SvgLook& look, SvgProperty spacing) {
  return look.Length(look.properties[spacing], 0).value_or(0);
}

// Letters are as far apart as the font has them, and stand beside one another.
bool IsSetPlainly(const SvgNode& node, const SvgLook& look, bool isOnPath) {
  constexpr double kVisible = 0.02, kWidest = 0.1;  // of the letters' size, of the length
  for (const SvgProperty spacing : {SvgProperty::LetterSpacing, SvgProperty::WordSpacing})
    if (!isOnPath && std::abs(SpacingOf(look, spacing)) > kVisible * look.FontSize()) return false;
  const QString& way = look.properties[SvgProperty::WritingMode];
  if (way.startsWith(QLatin1String("tb")) || way.startsWith(QLatin1String("vertical"))) return false;
  const std::optional<double> length = look.Length(node.Get(QStringLiteral("textLength")), look.view.width());
  const bool hasOwnWords = node.children.size() == 1 && node.children.front().name.isEmpty();
  if (!length || !hasOwnWords) return true;
  return std::abs(*length - AdvanceOf(look, node.children.front().text.simplified())) < kWidest * *length;
}

TextAlign AnchorOf(const SvgLook& look) {
  const SvgProperties& properties = look.properties;
  if (properties.Is(SvgProperty::TextAnchor, "middle")) return TextAlign::Centre;
  // A line from right to left starts at its right.
  const bool isEnd = properties.Is(SvgProperty::TextAnchor, "end");
  return isEnd != properties.Is(SvgProperty::Direction, "rtl") ? TextAlign::Far : TextAlign::Near;
}

// How far the baseline lies below the line that the letters are aligned by, in the element's own units.
double BaselineBelow(const SvgLook& look) {
  struct Row {
    const char* name;
    // What is above the baseline.
    double ascents = 0, descents = 0, xHeights = 0;
  };
  constexpr Row kLines[] = {{"alphabetic"},         {"text-before-edge", 1}, {"text-top", 1},
                            {"before-edge", 1},     {"hanging", 0.8},        {"mathematical", 0.5},
                            {"central", 0.5, -0.5}, {"middle", 0, 0, 0.5},   {"text-after-edge", 0, -1},
                            {"text-bottom", 0, -1}, {"after-edge", 0, -1},   {"ideographic", 0, -1}};
  for (const SvgProperty property : {SvgProperty::AlignmentBaseline, SvgProperty::DominantBaseline})
    for (const Row& row : kLines) {
      if (!look.properties.Is(property, row.name)) continue;
      const Font font = FontOf(look);
      const QFontMetricsF metrics(ToQFont({font.face, TextLines::kEm, font.bold, font.italic}));
      return (row.ascents * metrics.ascent() + row.descents * metrics.descent() +
              row.xHeights * metrics.xHeight()) *
             look.FontSize() / TextLines::kEm;
    }
  return 0;
}

// Of letters inside the element, seen from those around it.
double BaselineShift(const SvgLook& look, const SvgLook& around) {
  const QString& shift = look.properties[SvgProperty::BaselineShift];
  if (shift == QLatin1String("sub")) return 0.2 * around.FontSize();
  if (shift == QLatin1String("super")) return -0.4 * around.FontSize();
  return -look.Length(shift, around.FontSize()).value_or(0);
}

bool HaveSameText(const SvgLook& a, const SvgLook& b) {
  return a.properties.HasSameTextAs(b.properties) && a.opacity == b.opacity;
}

// Where an element wants its letters, one by one. Those of elements inside it count, too.
struct LetterPlaces {
  std::vector<double> x = {}, y = {}, right = {}, down = {}, turns = {};
  size_t passed = 0;  // letters until now
};

class RunReader {
public:
  // Along a path there is only one line, whatever places the letters have elsewhere.
  explicit RunReader(bool isOnPath = false) : m_isOnPath(isOnPath) {}

  std::vector<Run> Read(const SvgNode& node, const SvgLook& look) {
    ReadElement(node, look);
    return std::move(m_runs);
  }
  bool IsPlain() const { return m_isPlain; }

private:
  void ReadElement(const SvgNode& node, const SvgLook& look) {
    m_places.push_back(PlacesOf(node, look));
    m_isPlain = m_isPlain && IsSetPlainly(node, look, m_isOnPath);
    for (const SvgNode& child : node.children) {
      if (child.name.isEmpty()) {
        AddText(child.text, look);
      } else if (child.name == QLatin1String("tspan") || child.name == QLatin1String("a")) {
        SvgLook inner = look;
        inner.properties = look.properties.Inside(child);
        inner.opacity *= inner.Share(SvgProperty::Opacity);
        if (inner.properties.Is(SvgProperty::Display, "none")) continue;
        const double shift = BaselineShift(inner, look);
        m_shift += shift;
        ReadElement(child, inner);
        m_shift -= shift;
      }
    }
    m_places.pop_back();
  }

  LetterPlaces PlacesOf(const SvgNode& node, const SvgLook& look) const {
    const auto list = [&](const char* name, double whole) {
      const QString text = node.Get(QLatin1String(name)).replace(u',', u' ');
      std::vector<double> values;
      for (const QStringView value : QStringView(text).tokenize(u' ', Qt::SkipEmptyParts)) {
        if (values.size() > CTextObject::kLongestText) break;
        values.push_back(look.Length(value.toString(), whole).value_or(0));
      }
      return values;
    };
    const double width = look.view.width(), height = look.view.height();
    LetterPlaces places{.right = list("dx", width), .down = list("dy", height), .turns = list("rotate", 1)};
    if (!m_isOnPath) {
      places.x = list("x", width);
      places.y = list("y", height);
    }
    return places;
  }

  // What the innermost element says of the letter so far ahead.
  std::optional<double> Find(std::vector<double> LetterPlaces::*list, qsizetype ahead) const {
    for (auto element = m_places.rbegin(); element != m_places.rend(); ++element) {
      const std::vector<double>& values = (*element).*list;
      const size_t letter = element->passed + static_cast<size_t>(ahead);
      if (letter < values.size()) return values[letter];
      // The last angle holds for all that follow.
      if (list == &LetterPlaces::turns && !values.empty()) return values.back();
    }
    return {};
  }

  bool HasOwnPlace(qsizetype ahead) const {
    return Find(&LetterPlaces::x, ahead) || Find(&LetterPlaces::y, ahead) ||
           Find(&LetterPlaces::right, ahead).value_or(0) != 0 ||
           Find(&LetterPlaces::down, ahead).value_or(0) != 0 ||
           Find(&LetterPlaces::turns, ahead).value_or(0) != 0;
  }

  void AddText(QString text, const SvgLook& look) {
    // Frames find out by themselves which way their words run.
    static const QRegularExpression kDirections(QStringLiteral("[\u202A-\u202E]"));
    text.remove(kDirections);
    text.replace(u'\n', u' ').replace(u'\t', u' ').remove(u'\r').remove(QChar(u'\0'));
    if (!look.properties.Is(SvgProperty::Space, "preserve")) {
      const bool endsOpen = text.endsWith(u' '), startsOpen = text.startsWith(u' ') && !m_endsOpen;
      text = text.simplified();
      if (startsOpen) text.prepend(u' ');
      if (endsOpen && !text.trimmed().isEmpty()) text += u' ';
      if (!text.isEmpty()) m_endsOpen = text.endsWith(u' ');
    }
    // A frame takes fewer letters.
    text.truncate(CTextObject::kLongestText + 1);
    m_isFontMissing = IsFontMissing(FaceOf(look));
    // Letters that are joined in writing stay so.
    const bool isJoined = DirectionOf(text) == TextDirection::RightToLeft;
    for (qsizetype start = 0, end = 0; start < text.size(); start = end) {
      const bool isTurned = Find(&LetterPlaces::turns, start).value_or(0) != 0;
      for (end = start + 1; end < text.size(); ++end) {
        const bool isLetter = !text[end].isLowSurrogate() && !text[end].isMark();
        if (!isLetter || !(isTurned || HasOwnPlace(end))) continue;
        if (!isJoined) break;
        m_isPlain = false;
      }
      GoTo(start, look, start > 0 && text[start - 1] != u' ');
      AddWords(text.sliced(start, end - start), look);
    }
    for (LetterPlaces& element : m_places) element.passed += static_cast<size_t>(text.size());
  }

  // To the place of the letter so far ahead.
  void GoTo(qsizetype ahead, const SvgLook& look, bool isInWord) {
    const std::optional<double> x = Find(&LetterPlaces::x, ahead), y = Find(&LetterPlaces::y, ahead);
    const double turn = Find(&LetterPlaces::turns, ahead).value_or(0);
    m_startsWord = !isInWord;
    if (!HasOwnPlace(ahead) && m_turn == 0) return;
    EndWords();
    const QPointF to =
        QPointF(x.value_or(m_at.x()), y.value_or(m_at.y())) +
        QPointF(Find(&LetterPlaces::right, ahead).value_or(0), Find(&LetterPlaces::down, ahead).value_or(0));
    // Many programs place every letter where the font has it, which may be another one than here.
    const double near = m_isFontMissing ? 0.6 : 0.2;  // of the letters' size
    constexpr double kSameLine = 0.01;
    const QPointF way = (to - m_at) / std::max(look.FontSize(), 1e-6);
    const bool goesOn = isInWord && turn == 0 && m_turn == 0 && std::abs(way.x()) < near &&
                        std::abs(way.y()) < kSameLine && (!(x || y) || AnchorOf(look) == TextAlign::Near);
    m_at = to;
    m_turn = turn;
    // Only the first letter of a frame stands where the drawing has it.
    constexpr double kVisible = 0.5;
    m_drift = goesOn ? m_drift + way.x() : 0;
    m_isPlain = m_isPlain && std::abs(m_drift) < kVisible;
    if (goesOn) return;
    m_isJoined = false;
    if (x || y) ++m_chunk;
  }

  void EndWords() {
    if (!m_passed.isEmpty()) m_at.rx() += AdvanceOf(m_runs.back().look, std::exchange(m_passed, {}));
  }

  void AddWords(const QString& text, const SvgLook& look) {
    const double down = m_shift + BaselineBelow(look);
    if (m_isJoined && HaveSameText(look, m_runs.back().look) && down == m_down) {
      m_runs.back().text += text;
    } else {
      EndWords();
      // A frame begins with its first letter, not with the blank before it.
      const qsizetype blanks = text.size() - QStringView(text).trimmed().size() - BlanksAtEnd(text);
      const double before = blanks > 0 ? AdvanceOf(look, text.first(blanks)) : 0;
      m_runs.push_back(
          {text.sliced(blanks), look, m_at + QPointF(before, down), m_chunk, m_turn, m_startsWord});
    }
    m_down = down;
    m_isJoined = true;
    m_passed += text;
  }

  static qsizetype BlanksAtEnd(const QString& text) {
    qsizetype count = 0;
    while (count < text.size() && text[text.size() - 1 - count] == u' ') ++count;
    return count == text.size() ? 0 : count;
  }

  const bool m_isOnPath;
  std::vector<Run> m_runs;
  bool m_isPlain = true;
  // Of the elements that are being read, one inside the other.
  std::vector<LetterPlaces> m_places;
  size_t m_chunk = 0;
  QPointF m_at;
  double m_turn = 0;
  bool m_startsWord = true;
  bool m_isFontMissing = false;
  // How far the last letter is from its place in the drawing, of the letters' size.
  double m_drift = 0;
  // Of sunk and raised letters; and of those in the last run with what they are aligned by.
  double m_shift = 0, m_down = 0;
  // Words of the last run that `m_at` isn't behind yet: most needn't be measured.
  QString m_passed;
  // A blank at the start would be one too many.
  bool m_endsOpen = true;
  // The next words go on where the last run ends.
  bool m_isJoined = false;
};

// Nothing for letters that are only turned and made larger.
std::optional<QTransform> FormOf(const QTransform& toPage) {
  const double scale = std::sqrt(std::abs(toPage.determinant()));
  if (!(scale > 0)) return {};
  const QTransform form(toPage.m11() / scale, toPage.m12() / scale, toPage.m21() / scale,
                        toPage.m22() / scale, 0, 0);
  constexpr double kVisible = 0.03;
  const bool isPlain =
      std::abs(form.m11() - form.m22()) < kVisible && std::abs(form.m12() + form.m21()) < kVisible;
  return isPlain ? std::nullopt : std::optional(form);
}

double EndOf(const Run& run) {
  QString text = run.text;
  while (text.endsWith(u' ')) text.chop(1);
  return run.start.x() + WidthOfWords(FontOf(run.look), text) / std::max(run.look.Scale(), 1e-6);
}

// Words that were set one by one on the same baseline are a line again. `last` are those before, by
// themselves.
bool GoesOn(const DrawnLine& last, const DrawnLine& next) {
  if (last.align != TextAlign::Near || next.align != TextAlign::Near || last.paint || next.paint ||
      last.font != next.font || last.color != next.color || last.angle != next.angle)
    return false;
  const double angle = last.angle * std::numbers::pi / 180;
  const QPointF way = next.at - last.at;
  const double along = way.x() * std::cos(angle) + way.y() * std::sin(angle);
  const double down = way.y() * std::cos(angle) - way.x() * std::sin(angle);
  if (std::abs(down) >= 0.1 || along <= 0) return false;
  const double gap = (along - WidthOfWords(last.font, last.text)) / last.font.size;
  constexpr double kWidestGap = 1;
  return gap > -0.1 && gap < kWidestGap;
}

// One look of the words along a path, still as a straight line.
struct StraightWords {
  const Run* run;
  std::shared_ptr<const TextLines> shaped;
  double start;
  double scale;  // of what was shaped

  const TextLines::Line& Line() const { return shaped->lines.front(); }
  double End() const { return start + Line().width * scale; }
};

std::vector<StraightWords> SetStraight(const std::vector<Run>& runs) {
  std::vector<StraightWords> words;
  double wider = 0;
  for (const Run& run : runs) {
    const double letters = SpacingOf(run.look, SvgProperty::LetterSpacing);
    const double blanks = SpacingOf(run.look, SvgProperty::WordSpacing);
    const double scale = run.look.Scale();
    const auto shaped = BreakIntoLines(FontOf(run.look), run.text,
                                       {.widerBlanks = static_cast<float>(blanks * scale),
                                        .widerLetters = static_cast<float>(letters * scale)});
    if (!shaped->lines.empty())
      words.push_back({&run, shaped, run.start.x() + wider, run.look.FontSize() / TextLines::kEm});
    wider +=
        letters * static_cast<double>(run.text.size()) + blanks * static_cast<double>(run.text.count(u' '));
  }
  return words;
}

// False where the path ends before the words do.
bool BendWords(const StraightWords& words, QPointF shift, const SvgTextPath& path, QPainterPath& letters) {
  bool isWhole = true;
  std::optional<QTransform> place;
  for (const QGlyphRun& run : words.Line().glyphs) {
    const QList<quint32> glyphs = run.glyphIndexes();
    const QList<QPointF> positions = run.positions();
    const QList<QPointF> advances = run.rawFont().advancesForGlyphIndexes(glyphs);
    for (qsizetype i = 0; i < glyphs.size(); ++i) {
      const double width = advances[i].x() * words.scale;
      const QPointF at = positions[i] * words.scale + shift + QPointF(words.start, words.run->start.y());
      // Accents stay with their letters.
      if (width > 0 || !place) place = path.PlaceOf(at.x() + width / 2, width);
      QGlyphRun letter = run;
      letter.setGlyphIndexes({glyphs[i]});
      letter.setPositions({QPointF()});
      const QPainterPath outline = GlyphPath(letter);
      if (outline.isEmpty()) continue;
      isWhole = isWhole && place;
      if (place)
        letters.addPath((QTransform::fromScale(words.scale, words.scale) *
                         QTransform().rotate(words.run->turn) * QTransform::fromTranslate(at.x(), at.y()) *
                         *place)
                            .map(outline));
    }
  }
  return isWhole;
}

}  // namespace

std::vector<SvgBentWords> SvgWordsOnPath(const SvgNode& node, const SvgLook& look, const SvgTextPath& path,
                                         QPointF aside, DrawingNotes& notes) {
  RunReader reader(true);
  const std::vector<Run> runs = reader.Read(node, look);
  const std::vector<StraightWords> words = SetStraight(runs);
  if (words.empty()) return {};
  const double start = look.Length(node.Get(QStringLiteral("startOffset")), path.Length()).value_or(0);
  const QPointF shift = aside + QPointF(start - ShareBefore(AnchorOf(look)) * words.back().End(), 0);
  std::vector<SvgBentWords> bent;
  bool isWhole = reader.IsPlain();
  for (size_t first = 0, next = 0; first < words.size(); first = next) {
    const SvgLook& own = words[first].run->look;
    QPainterPath letters;
    letters.setFillRule(Qt::WindingFill);
    do isWhole = BendWords(words[next], shift, path, letters) && isWhole;
    while (++next < words.size() && HaveSameText(words[next].run->look, own));
    if (!own.IsHidden() && !letters.isEmpty()) bent.push_back({VectorPath::FromPainterPath(letters), own});
  }
  if (!isWhole) notes.Simplify(DrawingPart::Text);
  return bent;
}

std::vector<DrawnLine> SvgTextLines(const SvgNode& node, const SvgLook& look, SvgPaints& paints,
                                    DrawingNotes& notes) {
  RunReader reader;
  const std::vector<Run> runs = reader.Read(node, look);
  if (!reader.IsPlain()) notes.Simplify(DrawingPart::Text);
  std::vector<DrawnLine> lines;
  DrawnLine last;
  for (size_t first = 0, next = 0; first < runs.size(); first = next) {
    while (next < runs.size() && runs[next].chunk == runs[first].chunk) ++next;
    // Words of several looks keep their places in the line, whatever edge it hangs on.
    TextAlign align = AnchorOf(runs[first].look);
    double shift = 0;
    if (next - first > 1) {
      if (align != TextAlign::Near)
        shift = ShareBefore(align) * (EndOf(runs[next - 1]) - runs[first].start.x());
      align = TextAlign::Near;
    }
    for (size_t i = first; i < next; ++i) {
      const Run& run = runs[i];
      const QPointF start = run.start - QPointF(shift, 0);
      const QTransform toPage = QTransform::fromTranslate(-start.x(), -start.y()) *
                                QTransform().rotate(run.turn) *
                                QTransform::fromTranslate(start.x(), start.y()) * run.look.toPage;
      QString words = run.look.IsHidden() ? QString() : run.text;
      while (words.endsWith(u' ')) words.chop(1);
      if (words.isEmpty()) {
        // Nothing is joined across hidden words.
        if (run.look.IsHidden()) last.align = TextAlign::Far;
        continue;
      }
      DrawnLine line{.text = words,
                     .font = FontOf(run.look),
                     .at = toPage.map(start),
                     .align = align,
                     .angle = std::atan2(toPage.m12(), toPage.m11()) * 180 / std::numbers::pi,
                     .form = FormOf(toPage)};
      const std::optional<QColor> colour = paints.PlainTextColour(run.look);
      if (colour && !line.form)
        line.color = FromQColor(*colour);
      else
        line.paint = [&paints, look = run.look](CDiagramObject& object) {
          paints.ApplyStroke(object, look);
          const QRectF frame = ToQRectF(ToFloat(object.GetBoundRect()));
          paints.ApplyFill(object, look, ToRectF(look.toPage.inverted().mapRect(frame)));
        };
      const bool goesOn = run.startsWord && !lines.empty() &&
                          lines.back().text.size() < CTextObject::kLongestText / 2 && GoesOn(last, line);
      last = line;
      if (goesOn)
        lines.back().text += u' ' + line.text;
      else
        lines.push_back(std::move(line));
    }
  }
  return lines;
}
