#include "platform/TextLines.h"

#include <QFontMetricsF>
#include <QHash>
#include <QRawFont>
#include <QRegularExpression>
#include <QTextLayout>
#include <QtEndian>

#include "platform/GlyphPath.h"

namespace {

struct FaceKey {
  QString name;
  bool bold;
  bool italic;

  bool operator==(const FaceKey&) const = default;
};

size_t qHash(const FaceKey& key, size_t seed = 0) { return qHashMulti(seed, key.name, key.bold, key.italic); }

// A face at the em of TextLines, with the measures that its lines start from.
struct Face {
  QFont font;
  TextLines measures;
};

// The room between lines that a font asks for beside its letters' own, as its makers expect it to be counted:
// toolkits differ in that, and with them the place of each line.
double GapBetweenLines(const QFontMetricsF& letters, const QRawFont& face) {
  const QByteArray lines = face.fontTable("hhea");
  const auto number = [](const QByteArray& table, int at) {
    return at + 2 <= table.size() ? qFromBigEndian<qint16>(table.constData() + at) : 0;
  };
  constexpr int kSelection = 62, kTypographic = 0x80;
  if (lines.isEmpty() || HasPictures(face) || number(face.fontTable("OS/2"), kSelection) & kTypographic)
    return std::max(face.leading(), 0.0);
  const int height = number(lines, 4) - number(lines, 6) + number(lines, 8);
  return std::max(height * face.pixelSize() / face.unitsPerEm() - letters.ascent() - letters.descent(), 0.0);
}

Face MakeFace(const FaceKey& key) {
  Font description{key.name, TextLines::kEm, key.bold, key.italic, false, false};
  Face face{ToQFont(description), {}};
  // Signs stand among words and share their baseline.
  if (IsSymbolFace(key.name)) description.face = Font().face;
  const QFontMetricsF metrics(ToQFont(description));
  face.measures.baseline = metrics.ascent();
  face.measures.lineHeight = metrics.ascent() + metrics.descent() +
                             GapBetweenLines(metrics, QRawFont::fromFont(ToQFont(description)));
  face.measures.underline = metrics.ascent() + metrics.underlinePos();
  face.measures.strikeOut = metrics.ascent() - metrics.strikeOutPos() - metrics.lineWidth() / 2;
  face.measures.ruleThickness = metrics.lineWidth();
  face.measures.blank = metrics.horizontalAdvance(u' ');
  return face;
}

// Lengths count in the em of TextLines.
struct TextKey {
  FaceKey face;
  QString text;
  double width;
  TextDirection direction;
  double widerBlanks;
  double widerLetters;
  bool withLetters;

  bool operator==(const TextKey&) const = default;
};

size_t qHash(const TextKey& key, size_t seed = 0) {
  return qHashMulti(seed, key.face, key.text, key.width, static_cast<int>(key.direction), key.widerBlanks,
                    key.widerLetters, key.withLetters);
}

bool IsBreak(QChar character) {
  return character == u'\r' || character == u'\n' || character == QChar::ParagraphSeparator ||
         character == QChar::LineSeparator;
}
bool IsBlank(QChar character) { return character == u' ' || character == u'\t'; }

// Remembered, as it is asked of every sign at each key that is typed.
bool IsFound(const QString& sign, const QFont& font, const QString& fontKey) {
  constexpr qsizetype kMostSigns = 10'000;
  thread_local QHash<std::pair<QString, QString>, bool> known;
  const std::pair key(fontKey, sign);
  if (const auto found = known.constFind(key); found != known.constEnd()) return *found;
  if (known.size() >= kMostSigns) known.clear();
  QTextLayout layout(sign, font);
  layout.beginLayout();
  layout.createLine();
  layout.endLayout();
  return *known.insert(key, std::ranges::none_of(layout.glyphRuns(), [](const QGlyphRun& run) {
                         return run.glyphIndexes().contains(0);
                       }));
}

// Where signs and emoji are that the font lacks. For these the toolkit looks in 255 families only, and who
// makes flyers may have more.
QList<QTextLayout::FormatRange> FontsForSigns(const QString& text, qsizetype from, qsizetype to,
                                              const QFont& font) {
  constexpr QChar kFirst(0x2300);
  if (std::ranges::none_of(text, [=](QChar letter) { return letter >= kFirst; })) return {};
  // With all that is joined to it.
  static const QRegularExpression kSign(QStringLiteral("(?=[\\x{2300}-\\x{2BFF}\\x{1F000}-\\x{1FAFF}])\\X"));
  const QString fontKey = font.key();
  QList<QTextLayout::FormatRange> ranges;
  for (const QRegularExpressionMatch& sign : kSign.globalMatch(text.mid(from, to - from))) {
    if (IsFound(sign.captured(), font, fontKey)) continue;
    const int start = static_cast<int>(from + sign.capturedStart());
    const int length = static_cast<int>(sign.capturedLength());
    if (!ranges.empty() && ranges.back().start + ranges.back().length == start) {
      ranges.back().length += length;
      continue;
    }
    QTextCharFormat format;
    format.setFontFamilies({QRawFont::fromFont(font).familyName(), QStringLiteral("DejaVu Sans"),
                            QStringLiteral("Symbola"), QStringLiteral("Noto Color Emoji")});
    ranges.push_back({start, length, format});
  }
  return ranges;
}

constexpr double kStop = kTabStop * TextLines::kEm;
constexpr int kUnlimited = 1 << 24;
constexpr qsizetype kLongLine = 1000, kPartOfLongLine = 100, kLongWord = 1000;

QTextOption LineOption(bool runsLeft) {
  QTextOption option(Qt::AlignLeft | Qt::AlignAbsolute);
  option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
  option.setUseDesignMetrics(true);
  option.setTabStopDistance(kStop);
  option.setTextDirection(runsLeft ? Qt::RightToLeft : Qt::LeftToRight);
  return option;
}

// Of a letter with its accents.
LetterPlace PlaceOf(const QTextLine& line, int at, int length) {
  double start = line.cursorToX(at, QTextLine::Leading), end = line.cursorToX(at, QTextLine::Trailing);
  // Of several glyphs, the toolkit tells where the first ends, and where the direction changes, it puts both
  // edges of a letter beside the one before it. The glyphs themselves tell where they stand.
  if (start == end || length > 1)
    for (const QGlyphRun& run : line.glyphRuns(at, length)) {
      const bool runsLeft = run.isRightToLeft();
      const QList<QPointF> places = run.positions(),
                           advances = run.rawFont().advancesForGlyphIndexes(run.glyphIndexes());
      for (qsizetype i = 0; i < places.size(); ++i) {
        const double left = places[i].x(), right = left + advances.value(i).x();
        if (start == end) start = end = runsLeft ? right : left;
        end = runsLeft ? std::min(end, left) : std::max(end, right);
      }
    }
  return {static_cast<float>(start), static_cast<float>(end)};
}

// Where the letters of a line stand. For each, the toolkit looks through its line from the start on, so it
// gets a long one as many short ones.
class LetterRow {
public:
  LetterRow(const QString& text, bool runsLeft, double tabStop = kStop)
      : m_text(text), m_runsLeft(runsLeft), m_tabStop(std::floor(kParts * tabStop) / kParts) {}

  // The layout has the row's text.
  void LayOut(QTextLayout& layout) {
    QTextOption option = LineOption(m_runsLeft);
    option.setWrapMode(QTextOption::WrapAnywhere);
    option.setTabStopDistance(m_tabStop);
    layout.setTextOption(option);
    const bool isLong = m_text.size() > kLongLine;
    const bool mayEndAnywhere =
        !isLong ||
        (!m_runsLeft && std::ranges::all_of(m_text, [this](QChar letter) { return WayOf(letter) >= 0; }));
    // The toolkit ends no line within blanks.
    const QString blanks(kPartOfLongLine, u' ');
    if (isLong) layout.setText(QString(m_text).replace(blanks, blanks.chopped(1) + QChar::Nbsp));
    layout.beginLayout();
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
      int letters = isLong ? kPartOfLongLine : kUnlimited;
      line.setNumColumns(letters);
      while (!mayEndAnywhere && letters < kLongLine && !MayEndAt(line.textStart() + line.textLength()))
        line.setNumColumns(letters += kPartOfLongLine / 10);
      Add(layout, line);
    }
    layout.endLayout();
  }

  // The letters that follow those before.
  void Add(const QTextLayout& layout, const QTextLine& line) {
    const double advance = line.horizontalAdvance();
    const auto fromStart = [&](double x) { return m_passed + (m_runsLeft ? advance - x : x); };
    const int end = line.textStart() + line.textLength();
    for (int at = line.textStart(); at < end;) {
      int next = at + 1;
      while (next < end && !layout.isValidCursorPosition(next)) ++next;
      const LetterPlace place = PlaceOf(line, at, next - at);
      double from = fromStart(place.start), to = fromStart(place.end);
      if (m_text[std::ssize(m_places)] == u'\t') {
        // The toolkit counts the way to a stop from the start of its own line, and tells where that ends only
        // by what follows.
        const bool tells = at + 1 == end || WayOf(m_text[std::ssize(m_places) + 1]) >= 0;
        const double counted =
            tells ? fromStart(line.cursorToX(at + 1)) - m_passed : NextTabStop(from - m_passed, m_tabStop);
        to = NextTabStop(from, m_tabStop);
        m_passed = to - counted;
      }
      m_places.insert(m_places.end(), static_cast<size_t>(next - at),
                      {static_cast<float>(from), static_cast<float>(to)});
      at = next;
    }
    m_end = m_passed + advance;
    m_width = m_passed + line.naturalTextWidth();
    m_passed = fromStart(line.cursorToX(end));
  }

  std::vector<LetterPlace> TakePlaces() {
    if (m_runsLeft)
      for (LetterPlace& place : m_places)
        place = {static_cast<float>(m_end - place.start), static_cast<float>(m_end - place.end)};
    return std::move(m_places);
  }
  // The last letter may reach out of its own place.
  double Width() const { return m_width; }

private:
  // Of the toolkit's unit of length.
  static constexpr double kParts = 64;

  // Above 0 for letters that run the line's way, below for those against it. Signs between them follow both.
  int WayOf(QChar letter) const {
    switch (letter.direction()) {
      case QChar::DirL:
        return m_runsLeft ? -1 : 1;
      case QChar::DirR:
      case QChar::DirAL:
        return m_runsLeft ? 1 : -1;
      case QChar::DirEN:
        return m_runsLeft ? -1 : 0;
      case QChar::DirAN:
        return -1;
      default:
        return 0;
    }
  }
  // Words that run against the line stay together with all that belongs to them, and of one that runs left
  // the toolkit doesn't tell how wide blanks at its end are.
  bool MayEndAt(int end) const {
    return end >= m_text.size() || (WayOf(m_text[end - 1]) > 0 && WayOf(m_text[end]) > 0);
  }

  const QString m_text;
  const bool m_runsLeft;
  const double m_tabStop;
  // From where the line begins, until all are known.
  std::vector<LetterPlace> m_places;
  double m_passed = 0;
  double m_end = 0;
  double m_width = 0;
};

// Where a word has become longer than that; else the text's end.
qsizetype EndOfPart(const QString& text, qsizetype from, qsizetype longest) {
  for (qsizetype at = from, word = from; at < text.size(); ++at) {
    if (IsBlank(text[at])) word = at + 1;
    if (at - word >= longest) return at;
  }
  return text.size();
}

// Breaks one text into lines, paragraph by paragraph: each runs its own way.
class LineShaper {
public:
  LineShaper(const Face& face, const TextKey& key) : m_key(key), m_font(face.font), m_result(face.measures) {
    if (key.widerBlanks != 0) m_font.setWordSpacing(key.widerBlanks);
    if (key.widerLetters != 0) m_font.setLetterSpacing(QFont::AbsoluteSpacing, key.widerLetters);
  }

  TextLines Shape() {
    const QString& text = m_key.text;
    for (qsizetype at = 0;;) {
      qsizetype end = at;
      while (end < text.size() && !IsBreak(text[end])) ++end;
      AddParagraph(at, end);
      if (end == text.size()) return std::move(m_result);
      at = end + (text[end] == u'\r' && end + 1 < text.size() && text[end + 1] == u'\n' ? 2 : 1);
    }
  }

private:
  // Blanks at its end aren't shaped, since the toolkit would measure them, which layouts must not count.
  void AddParagraph(qsizetype start, qsizetype end) {
    const QStringView paragraph = QStringView(m_key.text).mid(start, end - start);
    const bool runsLeft =
        (m_key.direction == TextDirection::Own ? DirectionOf(paragraph) : m_key.direction) ==
        TextDirection::RightToLeft;
    qsizetype shown = paragraph.size();
    while (shown > 0 && IsBlank(paragraph[shown - 1])) --shown;
    const size_t first = m_result.lines.size();
    if (shown > 0)
      AddLines(paragraph.left(shown).toString(), start, runsLeft);
    else
      m_result.lines.push_back({.start = start, .end = start, .runsLeft = runsLeft});
    if (m_key.withLetters) AddBlanksAtEnd(paragraph.mid(shown));
    m_result.lines.back().end = end;
    for (size_t i = first; i < m_result.lines.size(); ++i)
      m_result.widest = std::max(m_result.widest, m_result.lines[i].width);
  }

  // For every line the toolkit looks through all the rest of a word, so it gets long ones in parts.
  void AddLines(const QString& text, qsizetype start, bool runsLeft) {
    qsizetype longest = m_key.width > 0 ? kLongWord : text.size();
    for (qsizetype at = 0; at < text.size();) {
      const qsizetype end = EndOfPart(text, at, longest);
      const qsizetype taken = AddPart(text.mid(at, end - at), start + at, runsLeft, end == text.size());
      if (taken == 0) longest *= 2;
      at += taken;
    }
  }

  // Tells how much of it the lines show: the last one may go on in the next part, which then begins with it.
  qsizetype AddPart(const QString& text, qsizetype start, bool runsLeft, bool isLast) {
    QTextLayout layout(text, m_font);
    layout.setFormats(FontsForSigns(text, 0, text.size(), m_font));
    layout.setCacheEnabled(true);
    layout.setTextOption(LineOption(runsLeft));
    layout.beginLayout();
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
      line.setLineWidth(m_key.width > 0 ? m_key.width : kUnlimited);
      line.setPosition({0, -line.ascent()});
    }
    layout.endLayout();
    const int count = layout.lineCount() - (isLast ? 0 : 1);
    for (int i = 0; i < count; ++i) {
      const QTextLine line = layout.lineAt(i);
      const qsizetype first = line.textStart(), end = first + line.textLength();
      m_result.lines.push_back({.glyphs = line.glyphRuns(),
                                .width = line.naturalTextWidth(),
                                .text = text.mid(first, end - first),
                                .start = start + first,
                                .end = start + end,
                                .runsLeft = runsLeft});
      if (!m_key.withLetters) continue;
      LetterRow row(m_result.lines.back().text, runsLeft);
      if (end - first > kLongLine) {
        QTextLayout alone(m_result.lines.back().text, m_font);
        alone.setFormats(FontsForSigns(alone.text(), 0, alone.text().size(), m_font));
        row.LayOut(alone);
      } else {
        row.Add(layout, line);
      }
      m_result.lines.back().letters = row.TakePlaces();
    }
    return isLast ? text.size() : layout.lineAt(count).textStart();
  }

  void AddBlanksAtEnd(QStringView blanks) {
    TextLines::Line& line = m_result.lines.back();
    double at = line.width;
    for (qsizetype i = 0; i < blanks.size(); ++i) {
      // Of several, only the last becomes wider, as between words.
      const double wider = i + 1 == blanks.size() || blanks[i + 1] == u'\t' ? m_key.widerBlanks : 0;
      const double next = blanks[i] == u'\t' ? NextTabStop(at, kStop) : at + m_result.blank + wider;
      const auto place = [&](double x) { return static_cast<float>(line.runsLeft ? line.width - x : x); };
      line.letters.push_back({place(at), place(next)});
      at = next;
    }
  }

  const TextKey& m_key;
  QFont m_font;
  TextLines m_result;
};

const Face& FindFace(const FaceKey& key) {
  constexpr qsizetype kMostFaces = 1000;
  thread_local QHash<FaceKey, Face> faces;
  if (const auto found = faces.constFind(key); found != faces.constEnd()) return *found;
  if (faces.size() >= kMostFaces) faces.clear();
  return *faces.insert(key, MakeFace(key));
}

// Painting and layout ask for the same words over and over. One for each thread, since the toolkit's fonts
// are bound to theirs.
template <class Key, class Value>
class TextCache {
public:
  template <class Make>
  std::shared_ptr<const Value> Find(const Key& key, const Make& make) {
    if (const auto found = m_texts.constFind(key); found != m_texts.constEnd()) return *found;
    const auto made = std::make_shared<const Value>(make(key));
    m_characters += key.text.size() + 1;
    if (m_characters > kMostCharacters) {
      m_texts.clear();
      m_characters = 0;
    }
    m_texts.insert(key, made);
    return made;
  }

private:
  static constexpr qsizetype kMostCharacters = 500'000;

  QHash<Key, std::shared_ptr<const Value>> m_texts;
  qsizetype m_characters = 0;
};

// A line in several fonts.
struct StretchesKey {
  QString text;
  std::map<qsizetype, Font> fonts;
  TextDirection direction;
  float widerBlanks;
  float widerLetters;
  float tabStop;

  bool operator==(const StretchesKey&) const = default;
};

size_t qHash(const StretchesKey& key, size_t seed = 0) {
  for (const auto& [place, font] : key.fonts)
    seed = qHashMulti(seed, place, font.face, font.size, font.bold, font.italic);
  return qHashMulti(seed, key.text, static_cast<int>(key.direction), key.widerBlanks, key.widerLetters,
                    key.tabStop);
}

// Shapes a line in several fonts and joins letters that stand side by side to stretches.
class StretchShaper {
public:
  explicit StretchShaper(const StretchesKey& key)
      : m_key(key),
        m_scale(TextLines::kEm / key.fonts.begin()->second.size),
        m_runsLeft((key.direction == TextDirection::Own ? DirectionOf(key.text) : key.direction) ==
                   TextDirection::RightToLeft),
        m_inLine{0} {}

  std::vector<LineStretch> Shape() {
    const QList<QTextLayout::FormatRange> formats = TakeFonts();
    QTextLayout layout(m_text, FontOf(m_key.fonts.begin()->second, true));
    layout.setFormats(formats);
    LetterRow row(m_text, m_runsLeft, m_key.tabStop * m_scale);
    row.LayOut(layout);

    JoinLetters(layout, row.TakePlaces());
    TakeWidth(row.Width());
    ScaleBack();
    return std::move(m_stretches);
  }

private:
  QFont FontOf(Font font, bool hasWiderBlanks) const {
    font.size = static_cast<float>(font.size * m_scale);
    font.underline = font.strikeOut = false;
    QFont made = ToQFont(font);
    if (hasWiderBlanks && m_key.widerBlanks != 0) made.setWordSpacing(m_key.widerBlanks * m_scale);
    if (m_key.widerLetters != 0) made.setLetterSpacing(QFont::AbsoluteSpacing, m_key.widerLetters * m_scale);
    return made;
  }

  // Symbol fonts have signs of their own for the letters. Some take two places where the letter has one.
  void AddWords(qsizetype from, qsizetype to, const QString& face) {
    const bool isOfSigns = IsSymbolFace(face);
    for (qsizetype at = from; at < to; ++at) {
      const QChar letter = m_key.text[at];
      if (isOfSigns)
        m_text += SymbolText(face, letter.unicode());
      else
        m_text += letter;
      m_inLine.resize(static_cast<size_t>(m_text.size()) + 1, at + 1);
      m_inLine.back() = at + 1;
    }
  }

  QList<QTextLayout::FormatRange> TakeFonts() {
    const QString& line = m_key.text;
    const std::map<qsizetype, Font>& fonts = m_key.fonts;
    const qsizetype behindTabs = line.lastIndexOf(u'\t') + 1;
    QList<QTextLayout::FormatRange> formats;
    const auto add = [&](qsizetype from, qsizetype to, const QFont& font) {
      QTextCharFormat format;
      format.setFont(font);
      if (from >= to) return;
      formats.push_back({static_cast<int>(from), static_cast<int>(to - from), format});
      formats += FontsForSigns(m_text, from, to, font);
    };
    // Those of blanks that the line no longer has lie behind its end.
    for (auto font = fonts.begin(); font != fonts.end() && font->first < line.size(); ++font) {
      const qsizetype start = font->first;
      const qsizetype end =
          std::next(font) == fonts.end() ? line.size() : std::min(std::next(font)->first, line.size());
      const qsizetype wider = std::clamp(behindTabs, start, end), first = m_text.size();
      AddWords(start, wider, font->second.face);
      const qsizetype middle = m_text.size();
      AddWords(wider, end, font->second.face);
      add(first, middle, FontOf(font->second, false));
      add(middle, m_text.size(), FontOf(font->second, true));
    }
    return formats;
  }

  void JoinLetters(const QTextLayout& layout, const std::vector<LetterPlace>& places) {
    LetterPlace former;
    for (int at = 0; at < m_text.size(); ++at) {
      if (!m_stretches.empty() && !layout.isValidCursorPosition(at)) {
        m_stretches.back().end = m_inLine[static_cast<size_t>(at) + 1];
        continue;
      }
      const LetterPlace place = places[static_cast<size_t>(at)];
      const bool runsLeft = place.end < place.start;
      if (!GoesOn(at, runsLeft) || !FollowsOn(former, place))
        m_stretches.push_back({m_inLine[static_cast<size_t>(at)], 0, kUnlimited, 0, runsLeft});
      LineStretch& stretch = m_stretches.back();
      stretch.end = m_inLine[static_cast<size_t>(at) + 1];
      // Blanks at a stretch's end aren't painted: there, letters that run to the left begin further right.
      if (!runsLeft || m_text[at] != u' ') stretch.left = std::min({stretch.left, place.start, place.end});
      stretch.right = std::max({stretch.right, place.start, place.end});
      former = place;
    }
  }

  // Signs that are drawn as one, as some of Arabic, lie over one another.
  static bool FollowsOn(const LetterPlace& former, const LetterPlace& next) {
    const auto [low, high] = std::minmax(former.start, former.end);
    return next.start > low - 1 && next.start < high + 1;
  }

  // Whether the letter may belong to the last stretch.
  bool GoesOn(int at, bool runsLeft) const {
    return !m_stretches.empty() && m_stretches.back().runsLeft == runsLeft &&
           !m_key.fonts.contains(m_inLine[static_cast<size_t>(at)]) && m_text[at] != u'\t' &&
           m_text[at - 1] != u'\t';
  }

  // The last letter may reach out of its own place, which counts for the line.
  void TakeWidth(double width) {
    const auto last = std::ranges::max_element(m_stretches, {}, &LineStretch::right);
    if (last != m_stretches.end()) last->right = std::max(last->right, static_cast<float>(width));
  }

  void ScaleBack() {
    for (LineStretch& stretch : m_stretches) {
      stretch.left = static_cast<float>(std::min(stretch.left, stretch.right) / m_scale);
      stretch.right = static_cast<float>(stretch.right / m_scale);
    }
  }

  const StretchesKey& m_key;
  const double m_scale;
  const bool m_runsLeft;
  // As it is shown, and where in the line each of its places lies.
  QString m_text;
  std::vector<qsizetype> m_inLine;
  std::vector<LineStretch> m_stretches;
};

}  // namespace

TextDirection DirectionOf(QStringView paragraph) {
  return paragraph.isRightToLeft() ? TextDirection::RightToLeft : TextDirection::LeftToRight;
}

double NextTabStop(double place, double distance) {
  constexpr double kNear = 1.0 / 128;
  return (std::floor(place / distance + kNear) + 1) * distance;
}

std::shared_ptr<const TextLines> BreakIntoLines(const Font& font, const QString& text,
                                                const LineRules& rules) {
  thread_local TextCache<TextKey, TextLines> cache;
  const double scale = TextLines::kEm / font.size;
  // The right margin may be used up before a word goes to the next line: so a text still fits the width that
  // was measured for it when that was cut to whole units.
  const double room =
      rules.width > 0 ? std::max(rules.width * scale - kTextMargin * TextLines::kEm, 0.01 * TextLines::kEm)
                      : 0;
  const TextKey key{{font.face, font.bold, font.italic},
                    SymbolText(font.face, text),
                    room,
                    rules.direction,
                    rules.widerBlanks * scale,
                    rules.widerLetters * scale,
                    rules.withLetters};
  return cache.Find(key,
                    [](const TextKey& wanted) { return LineShaper(FindFace(wanted.face), wanted).Shape(); });
}

QString WordsBelowOneAnother(const QString& text) {
  constexpr QStringView kNoBreakBlanks = u"\u00A0\u2007\u202F";
  static const QRegularExpression kBetweenParts(QStringLiteral("(?<=\\p{L}{5}-)(?=\\p{L}{5})"));
  QString words = text.trimmed();
  std::ranges::replace_if(
      words, [&](QChar sign) { return sign.isSpace() && !kNoBreakBlanks.contains(sign); }, u'\n');
  return words.contains(u'-') ? words.replace(kBetweenParts, QStringLiteral("\n")) : words;
}

float LongestWord(const Font& font, const QString& text) {
  return MeasureText(font, WordsBelowOneAnother(text)).width;
}

bool FitsInto(TextSize room, const Font& font, const QString& text) {
  return LongestWord(font, text) <= room.width && MeasureText(font, text, room.width).height <= room.height;
}

float BaselineOf(const Font& font) {
  return static_cast<float>(BreakIntoLines(font, {}, {})->baseline / TextLines::kEm) * font.size;
}

std::vector<LineStretch> PlaceStretches(const QString& line, const std::map<qsizetype, Font>& fonts,
                                        const LineRules& rules, float tabStop) {
  thread_local TextCache<StretchesKey, std::vector<LineStretch>> cache;
  return *cache.Find({line, fonts, rules.direction, rules.widerBlanks, rules.widerLetters, tabStop},
                     [](const StretchesKey& wanted) { return StretchShaper(wanted).Shape(); });
}
