#include <array>

#include "objects/text/DropCap.h"
#include "objects/text/LineFiller.h"
#include "objects/text/StyledWords.h"
#include "objects/text/TextLayouts.h"
#include "platform/TextLines.h"

namespace {

struct Sign {
  char16_t code;
  const char* face = "Wingdings";
};
constexpr std::array<Sign, 16> kSigns{{
    {110},           // square
    {108},           // circle
    {117},           // diamond
    {113},           // square with a shadow below
    {118},           // four diamonds
    {178},           // star
    {216},           // arrowhead
    {252},           // tick
    {70},            // finger
    {171},           // five-pointed star
    {74},            // smile
    {159},           // small circle
    {114},           // square with a shadow above
    {116},           // narrow diamond
    {45, "Symbol"},  // hyphen
    {62, "Symbol"},  // greater
}};
constexpr Sign kOtherSign{108};

class ParagraphLayout {
public:
  explicit ParagraphLayout(const CTextObject& frame, float unused = 0)
      : m_frame(frame),
        m_unused(unused),
        m_words(frame),
        m_text(m_words.text),
        m_box(BoxOfLines(frame, unused)),
        m_font(frame.TextFont()),
        m_lineHeight(MeasureText(m_font, QStringLiteral("hq")).height),
        m_pitch(m_lineHeight * frame.m_lineSpacing),
        m_isJustified(frame.m_alignment == ParagraphAlign::Justify ||
                      frame.m_alignment == ParagraphAlign::HyphenatedJustify),
        m_align(frame.Side()) {
    if (frame.m_listOn) m_listColumn = MeasureText(LargestMark(), QStringLiteral("Hq")).width;
    if (m_align == TextAlign::Near) {
      if (frame.m_paragraphIndentOn) m_indent = static_cast<float>(frame.m_paragraphIndent);
      if (frame.m_firstLineIndentOn) m_firstLineIndent = static_cast<float>(frame.FirstLineIndent());
    }
  }

  PlacedText LayOut() {
    const bool hasSpacing = m_frame.m_paragraphSpacingOn && m_frame.m_paragraphSpacing > 0;
    const bool isEven = m_frame.m_dropCapLines == 0 && !hasSpacing && !m_words.haveSizes;
    m_wraps = GetPictureWraps(m_frame, m_box, isEven);
    if (m_frame.m_dropCapLines > 0 && !m_text.isEmpty() && !m_text.front().isSpace()) {
      PlaceDropCap(MakeDropCap(m_frame, m_text, UsualAt(0).size), HeightOf(UsualAt(0)));
      m_text.remove(0, m_textStart);
    }
    FillRules rules = Rules();
    rules.room = [this](const TextLine& line) { return RoomOf(line); };
    rules.hyphenates = m_frame.m_alignment == ParagraphAlign::HyphenatedJustify ||
                       (m_frame.m_alignment == ParagraphAlign::Left && m_frame.m_hyphenation);
    rules.fewestDivided = m_frame.m_fewestDivided;
    for (TextLine& line : FillLines(m_text, m_font, rules)) {
      FitGap(line);
      PlaceLine(line);
    }
    return std::move(m_placed);
  }

  float WidthOfWholeLines(float most) const {
    float widest = 0;
    FillRules rules = Rules();
    rules.room = [&](const TextLine& line) {
      const float left = RoomOf({.startsParagraph = line.startsParagraph}).left;
      return LineRoom{left, most - left};
    };
    for (const TextLine& line : FillLines(m_text, m_font, rules)) {
      widest = std::max(widest, line.isFull ? most : most - line.spare);
      // A gap to write in belongs to it.
      if (const qsizetype seen = EndOfSeen(line.start, line.end); seen > line.start && IsRuled(seen - 1))
        widest = std::max(widest, std::min(line.room.left + Measure(line.start, seen), most));
    }
    return widest;
  }

private:
  // --- Letters of several looks ---

  FillRules Rules() const {
    FillRules rules;
    if (m_words.looks.size() > 1 || m_words.looks.begin()->second.font != m_font)
      rules.measure = [this](qsizetype start, qsizetype length) { return Measure(start, start + length); };
    if (!m_words.haveSizes) return rules;
    rules.rise = [this](const TextLine& line) { return RiseOf(line); };
    rules.fontAt = [this](qsizetype place) { return LookAt(place).full; };
    return rules;
  }

  static float HeightOf(const Font& font) { return MeasureText(font, QStringLiteral("hq")).height; }

  // The frame's letters in the size of those there: by them lines follow one another, whatever face and
  // weight some words have.
  Font UsualAt(qsizetype place) const {
    Font font = m_font;
    if (m_words.haveSizes) font.size = LookAt(place).full.size;
    return font;
  }
  // The largest in a line. An empty one is as high as its break.
  Font LargestIn(const TextLine& line) const {
    Font largest = UsualAt(line.start);
    for (qsizetype at = EndOfLook(line.start); at < line.end; at = EndOfLook(at))
      largest.size = std::max(largest.size, LookAt(at).full.size);
    return largest;
  }

  LineRise RiseOf(const TextLine& line) const {
    const Font largest = LargestIn(line);
    const float above = BaselineOf(largest) - BaselineOf(m_font);
    return {above, (HeightOf(largest) - m_lineHeight) * m_frame.m_lineSpacing - above};
  }

  // Part of a line, look by look. Tabs count from its start.
  float Measure(qsizetype start, qsizetype end) const {
    float x = 0;
    while (start < end) {
      if (m_text[start] == u'\t') {
        x = static_cast<float>(NextTabStop(x, TabStop()));
        ++start;
        continue;
      }
      qsizetype last = std::min(end, EndOfLook(start));
      if (const qsizetype tab = QStringView(m_text).left(last).indexOf(u'\t', start); tab >= 0) last = tab;
      x += WidthWithBlanks(LookAt(start).font, m_text.mid(start, last - start));
      start = last;
    }
    return x + 2 * MarginOf(m_font);
  }

  static float WidthWithBlanks(const Font& font, const QString& text) {
    const auto lines = BreakIntoLines(font, text, {});
    const auto blanks = static_cast<double>(text.size() - lines->lines.front().text.size());
    return static_cast<float>((lines->widest + blanks * lines->blank) / TextLines::kEm) * font.size;
  }

  float TabStop() const { return static_cast<float>(kTabStop) * m_font.size; }
  static float MarginOf(const Font& font) { return static_cast<float>(kTextMargin) * font.size; }
  // Of a whole line in that font: lines of all sizes begin at one edge.
  float MarginOfLine(const Font& font) const { return MarginOf(m_words.haveSizes ? m_font : font); }
  const LetterLook& LookAt(qsizetype place) const { return m_words.LookAt(m_textStart + place); }
  qsizetype EndOfLook(qsizetype place) const { return m_words.EndOfLook(m_textStart + place) - m_textStart; }
  bool IsRuled(qsizetype place) const {
    const Font& font = LookAt(place).font;
    return font.underline || font.strikeOut;
  }
  // Nobody sees the blanks at a line's end that have no line under them, but the caret stands among them.
  qsizetype EndOfSeen(qsizetype start, qsizetype end) const {
    while (end > start && (m_text[end - 1] == u' ' || m_text[end - 1] == u'\t') && !IsRuled(end - 1)) --end;
    return end;
  }
  bool IsOnePiece(const TextLine& line) const {
    if (EndOfSeen(line.start, line.end) == line.start) return true;
    if (EndOfLook(line.start) < line.end) return false;
    const bool isSpread = m_isJustified && line.isFull;
    // Alone, it would have stops of its own size.
    const bool hasOtherStops = m_words.haveSizes && LookAt(line.start).font.size != m_font.size;
    return !((isSpread || hasOtherStops) &&
             QStringView(m_text).mid(line.start, line.end - line.start).contains(u'\t'));
  }

  // A gap to write in ends with the room, and stays where the next word goes to another line.
  void FitGap(TextLine& line) const {
    const qsizetype words = line.words.empty() ? line.start : line.words.back().end;
    if (line.isFull && IsRuled(words - 1)) return;
    qsizetype end = line.end;
    while (line.isFull && end < m_text.size() && m_text[end] == u' ') ++end;
    end = EndOfSeen(words, end);
    if (end == words || (!line.isFull && Measure(line.start, end) <= line.room.width)) return;
    line.end = words;
    while (line.end < end && Measure(line.start, line.end + 1) <= line.room.width) ++line.end;
  }

  // Of what is seen.
  std::vector<LineStretch> StretchesOf(const TextLine& line, const TextFormat& format) const {
    QString shown = line.Text(m_text);
    shown.chop(line.end - EndOfSeen(line.start, line.end));
    std::map<qsizetype, Font> fonts;
    for (qsizetype at = line.start; at < line.end; at = EndOfLook(at))
      fonts.emplace(at - line.start, LookAt(at).font);
    return PlaceStretches(shown, fonts,
                          {.direction = format.direction,
                           .widerBlanks = format.widerBlanks,
                           .widerLetters = format.widerLetters},
                          TabStop());
  }

  // With a margin on both sides.
  float WidthOf(const TextLine& line, const TextFormat& format) const {
    if (IsOnePiece(line)) {
      const Font& font = LookAt(line.start).font;
      const auto lines = BreakIntoLines(font, line.Text(m_text),
                                        {.direction = format.direction,
                                         .widerBlanks = format.widerBlanks,
                                         .widerLetters = format.widerLetters});
      return static_cast<float>(lines->widest / TextLines::kEm) * font.size + 2 * MarginOfLine(font);
    }
    return WidthOf(StretchesOf(line, format));
  }
  float WidthOf(const std::vector<LineStretch>& stretches) const {
    float right = 0;
    for (const LineStretch& stretch : stretches) right = std::max(right, stretch.right);
    return right + 2 * MarginOf(m_font);
  }

  // --- Where lines and letters stand ---

  // The letter makes way for pictures: beside them, or together with the text below them.
  void PlaceDropCap(DropCap cap, float lineHeight) {
    m_textStart = cap.letter.count;
    // Behind a word of one letter, the lines beside it begin at one edge, too.
    while (m_textStart < m_text.size() && m_text[m_textStart] == u' ') ++m_textStart;
    // It stands on the last of its lines.
    constexpr float kBaseline = 0.9f;
    m_dropCapEnd =
        (static_cast<float>(m_frame.m_dropCapLines) * m_frame.m_lineSpacing + kBaseline) * lineHeight;
    float down = 0;
    const auto isInWay = [&](const PictureWrap& wrap) {
      return wrap.end > down && wrap.above < down + m_dropCapEnd - m_lineHeight &&
             (cap.isRight ? wrap.right > m_box.width - cap.width && wrap.left < m_box.width
                          : wrap.left < cap.width && wrap.right > 0);
    };
    const auto hasRoomBeside = [&](const PictureWrap& wrap) {
      return wrap.isRight == cap.isRight && wrap.indent + 2 * cap.width < m_box.width;
    };
    const auto endsAbove = [&](const PictureWrap& wrap) {
      return (isInWay(wrap) && !hasRoomBeside(wrap)) || (wrap.Covers(down) && wrap.indent >= m_box.width);
    };
    for (auto wrap = std::ranges::find_if(m_wraps, endsAbove); wrap != m_wraps.end();
         wrap = std::ranges::find_if(m_wraps, endsAbove)) {
      m_firstLine = std::max(m_firstLine + 1, Truncate(std::ceil(wrap->end / m_pitch)));
      down = static_cast<float>(m_firstLine) * m_pitch;
    }
    float aside = 0;
    for (const PictureWrap& wrap : m_wraps)
      if (isInWay(wrap)) aside = std::max(aside, wrap.indent);
    cap.letter.box = cap.letter.box.MovedBy(cap.isRight ? -aside : aside, down);
    m_dropCapEnd += down;
    (cap.isRight ? m_dropCapRight : m_dropCapLeft) = cap.width + aside;
    m_dropCapFoot = cap.letter.box.y - m_box.y + BaselineOf(cap.letter.font);
    m_placed.pieces.push_back(cap.letter);
  }

  bool IsBesideDropCap(const TextLine& line, float top) const {
    if (top >= m_dropCapEnd) return false;
    if (!m_words.haveSizes || line.index <= m_firstLine + m_frame.m_dropCapLines) return true;
    // After smaller lines than its own, one may lie below its foot.
    constexpr float kCapitals = 0.72f;  // of the em
    const Font font = UsualAt(line.start);
    return top + BaselineOf(font) - kCapitals * font.size < m_dropCapFoot;
  }

  static RectF BoxOfLines(const CTextObject& frame, float unused) {
    RectF box = ToFloat(frame.m_rect);
    box.width += unused;
    return box;
  }

  // Where the line lies decides, and how tall the letters are that are known to stand on it.
  LineRoom RoomOf(const TextLine& line) const {
    float left = m_listColumn + m_indent, right = m_box.width;
    if (line.index < m_firstLine) return {left, 0, m_firstLine};
    if (line.startsParagraph && !(m_frame.m_dropCapLines > 0 && line.index == m_firstLine))
      left += m_firstLineIndent;
    const float top = TopOf(line);
    const float taller = m_words.haveSizes ? HeightOf(LargestIn(line)) - m_lineHeight : 0;
    float fromLeft = 0, fromRight = 0, end = top;
    for (const PictureWrap& wrap : m_wraps) {
      if (!wrap.Covers(top, taller)) continue;
      float& side = wrap.isRight ? fromRight : fromLeft;
      side = std::max(side, wrap.indent);
      // Below the first that ends there may be room enough.
      end = end > top ? std::min(end, wrap.end) : wrap.end;
    }
    const bool isBesideLetter = IsBesideDropCap(line, top);
    left += std::max(isBesideLetter ? m_dropCapLeft : 0, fromLeft);
    right -= std::max(isBesideLetter ? m_dropCapRight : 0, fromRight);
    // Pictures have their share of what the lines became longer by.
    const float unused = m_unused * (1 - (fromLeft + fromRight) / std::max(m_box.width, 1.f));
    return {left, right - left, line.index + Truncate(std::ceil((end - top) / m_pitch)), unused};
  }

  // From the frame's.
  float TopOf(const TextLine& line) const {
    const float spacing = m_frame.m_paragraphSpacingOn ? m_frame.m_paragraphSpacing : 0;
    const int paragraph = line.paragraph + (m_frame.m_olderMarkup ? line.emptyParagraphs : 0);
    return line.down + m_lineHeight * (static_cast<float>(paragraph) * spacing +
                                       m_frame.m_lineSpacing * static_cast<float>(line.index));
  }

  bool IsMarkedUp() const { return m_frame.m_textMode == TextMode::Html; }

  void PlaceLine(const TextLine& line) {
    float x = m_box.x + line.room.left;
    const float y = m_box.y + TopOf(line);
    // Words that run to the left have their marks at their right.
    const bool runsLeft =
        (m_isJustified || m_align != TextAlign::Near) && line.direction == TextDirection::RightToLeft;
    if (runsLeft) x -= m_listColumn;
    const TextFormat format = FormatOf(line);
    if (line.startsParagraph && m_frame.m_listOn && !line.words.empty())
      PlaceMark(line, EndOfMark(line, format, x, runsLeft), y, runsLeft);
    // A word that stands alone because it is too wide keeps its middle or its side.
    const float natural = line.room.width - line.spare;
    const float beyond = std::max(natural - m_font.size / 3 - line.room.width, 0.f);
    const RectF box{x - ShareBefore(format.horizontal) * beyond, y, line.room.width + beyond, m_lineHeight};
    // Letters bring a margin of their size, which would push large ones in.
    const Font& first = LookAt(line.start).font;
    const float margin = MarginOf(first) - MarginOfLine(first);
    if (IsOnePiece(line))
      AddPiece(line, line.Text(m_text), {line.start, line.end},
               {box.x - margin, box.y, box.width + 2 * margin, box.height}, format);
    else
      PlaceLooks(line, box, format);
    if (m_isJustified && m_frame.m_underline && !IsMarkedUp() && !line.words.empty())
      Underline(line.Text(m_text), line, x, y);
  }

  struct Part {
    qsizetype start;
    qsizetype end;
  };

  void AddPiece(const TextLine& line, const QString& shown, Part part, RectF box, const TextFormat& format) {
    const LetterLook& look = LookAt(part.start);
    box.y += look.down;
    if (m_words.haveSizes) box.height = HeightOf(look.font);
    m_placed.pieces.push_back({.text = shown,
                               .font = look.font,
                               .color = look.color,
                               .box = box,
                               .format = format,
                               .start = m_textStart + part.start,
                               .count = part.end - part.start,
                               .line = line.index});
  }

  void PlaceLooks(const TextLine& line, const RectF& box, TextFormat format) {
    const QString shown = line.Text(m_text);
    const std::vector<LineStretch> stretches = StretchesOf(line, format);
    const float left = box.x + ShareBefore(format.horizontal) * (box.width - WidthOf(stretches));
    const float wider = format.widerBlanks;
    const qsizetype lastTab = shown.lastIndexOf(u'\t');
    // Blanks at the line's end belong to its last letters, unless the line under those would reach them.
    const qsizetype seen = stretches.back().end;
    const bool areApart = seen < shown.size() && IsRuled(line.start + seen - 1);
    for (const LineStretch& stretch : stretches) {
      const qsizetype end = stretch.end == seen && !areApart ? shown.size() : stretch.end;
      const Font& font = LookAt(line.start + stretch.start).font;
      const bool isTab = shown[stretch.start] == u'\t';
      // One blank, as wide as the way to the stop, so that the caret and what is marked show it.
      format.widerBlanks = isTab ? stretch.right - stretch.left - WidthWithBlanks(font, QStringLiteral(" "))
                           : stretch.start > lastTab ? wider
                                                     : 0;
      format.horizontal = isTab && stretch.runsLeft ? TextAlign::Far : TextAlign::Near;
      format.direction = stretch.runsLeft ? TextDirection::RightToLeft : TextDirection::LeftToRight;
      AddPiece(line, isTab ? QStringLiteral(" ") : shown.mid(stretch.start, end - stretch.start),
               {line.start + stretch.start, std::min(line.start + end, line.end)},
               {left + MarginOf(m_font) + stretch.left - MarginOf(font), box.y,
                stretch.right - stretch.left + 2 * MarginOf(font), box.height},
               format);
    }
    if (areApart) PlaceBlanksBehind(line, seen, stretches, {left, box.y, 0, box.height});
  }

  void PlaceBlanksBehind(const TextLine& line, qsizetype seen, const std::vector<LineStretch>& stretches,
                         RectF box) {
    const bool runsLeft = line.direction == TextDirection::RightToLeft;
    const float margin = MarginOf(LookAt(line.start + seen).font);
    box.x +=
        MarginOf(m_font) + (runsLeft ? std::ranges::min(stretches, {}, &LineStretch::left).left + margin
                                     : std::ranges::max(stretches, {}, &LineStretch::right).right - margin);
    AddPiece(line, line.Text(m_text).mid(seen), {line.start + seen, line.end}, box,
             {.horizontal = runsLeft ? TextAlign::Far : TextAlign::Near,
              .wrap = false,
              .direction = line.direction});
  }

  TextFormat FormatOf(const TextLine& line) const {
    TextFormat format{.horizontal = m_align, .wrap = false, .direction = line.direction};
    if (!m_isJustified) return format;
    if (line.direction == TextDirection::RightToLeft) format.horizontal = TextAlign::Far;
    if (!line.isFull) return format;
    const auto isIdeograph = [&](const Word& word) {
      return IsIdeograph(m_text.mid(word.start, 2).toUcs4().value(0));
    };
    // Ideographs have no blanks that could become wider.
    if (std::ranges::any_of(line.words, isIdeograph)) {
      Widen(line, format, format.widerLetters);
    } else {
      Widen(line, format, format.widerBlanks);
      format.widerBlanks = std::max(format.widerBlanks, -kMostShrunk * BlankWidth());
    }
    return format;
  }

  // Until the line ends at the edge. Which blanks become wider, only a line that has been made wider tells.
  void Widen(const TextLine& line, TextFormat& format, float& wider) const {
    const float natural = WidthOf(line, format);
    wider = m_font.size;
    const float grown = WidthOf(line, format) - natural;
    wider = grown > 0 ? (line.room.width - natural) * m_font.size / grown : 0;
  }

  // Words that stand too close read as one: rather the line ends a little beyond the edge.
  static constexpr float kMostShrunk = 0.4f;
  float BlankWidth() const {
    return MeasureText(m_font, QStringLiteral("x x")).width - MeasureText(m_font, QStringLiteral("xx")).width;
  }

  void Underline(const QString& shown, const TextLine& line, float x, float y) {
    constexpr float kInset = 4, kRaise = 3 / 16.f;  // the latter of the em
    const float width = line.isFull ? line.room.width : MeasureText(m_font, shown).width;
    if (line.direction == TextDirection::RightToLeft) x += line.room.width - width;
    m_placed.rules.push_back({x + kInset, y + m_lineHeight - kRaise * m_font.size, width - 2 * kInset, 1});
  }

  Font LargestMark() const {
    Font largest = UsualAt(0);
    for (qsizetype at = 0; m_words.haveSizes && at < m_text.size(); ++at)
      if (m_text[at] == u'\n') largest.size = std::max(largest.size, UsualAt(at + 1).size);
    return largest;
  }

  // Marks stand beside the words, wherever those are aligned to.
  float EndOfMark(const TextLine& line, const TextFormat& format, float left, bool runsLeft) const {
    const float rest =
        m_align == TextAlign::Near ? 0 : std::max(line.room.width - WidthOf(line, format), 0.f);
    const float before = ShareBefore(m_align) * rest;
    return runsLeft ? left + line.room.width - (rest - before) + m_listColumn : left + before;
  }

  // The mark ends there, however many digits it has.
  void PlaceMark(const TextLine& line, float end, float y, bool runsLeft) {
    constexpr float kGap = 4;
    const Font font = UsualAt(line.start);
    TextPiece mark{.text = {}, .font = font, .color = m_frame.TextColor()};
    if (m_frame.m_listKind == ListKind::Signs) {
      const int style = m_frame.m_listStyle;
      const Sign sign =
          style >= 1 && style <= static_cast<int>(kSigns.size()) ? kSigns[style - 1] : kOtherSign;
      const bool isBold = std::string_view(sign.face) == "Symbol";
      mark.text = QChar(sign.code);
      mark.font = {QString::fromLatin1(sign.face), font.size, isBold};
    } else if (m_frame.m_listKind == ListKind::Numbers) {
      mark.text = NumberMark(line.paragraph);
    }
    if (mark.text.isEmpty()) return;
    const float width = std::max(m_listColumn - kGap, MeasureText(mark.font, mark.text).width);
    const float margin = MarginOf(font) - MarginOfLine(font);
    mark.box = {end - width - margin, y + BaselineOf(m_font) - BaselineOf(font), width + 2 * margin,
                HeightOf(font)};
    mark.format.horizontal = m_align != TextAlign::Centre ? m_align
                             : runsLeft                   ? TextAlign::Near
                                                          : TextAlign::Far;
    mark.format.direction = line.direction;
    m_placed.pieces.push_back(mark);
  }

  // AA follows Z.
  static QString LettersFor(int paragraph) {
    constexpr int kLetters = 26;
    QString letters;
    for (int rest = paragraph; rest >= 0; rest = rest / kLetters - 1)
      letters.prepend(QChar(u'A' + rest % kLetters));
    return letters;
  }

  QString NumberMark(int paragraph) const {
    switch (m_frame.m_listStyle) {
      case 2:
        return QString::number(paragraph + 1) + u')';
      case 3:
        return LettersFor(paragraph) + u'.';
      case 4:
        return LettersFor(paragraph).toLower() + u')';
      default:
        return QString::number(paragraph + 1) + u'.';
    }
  }

  const CTextObject& m_frame;
  const float m_unused;
  const StyledWords m_words;
  QString m_text;  // behind the first letter when that is sunk
  const RectF m_box;
  const Font m_font;
  const float m_lineHeight;
  const float m_pitch;  // from line to line
  const bool m_isJustified;
  const TextAlign m_align;
  float m_listColumn = 0;
  float m_indent = 0;
  float m_firstLineIndent = 0;
  // What the letter takes of the lines beside it, on one of their sides.
  float m_dropCapLeft = 0;
  float m_dropCapRight = 0;
  float m_dropCapEnd = 0;
  float m_dropCapFoot = 0;
  int m_firstLine = 0;
  qsizetype m_textStart = 0;  // behind the first letter
  std::vector<PictureWrap> m_wraps;
  PlacedText m_placed;
};

}  // namespace

PlacedText LayOutParagraphs(const CTextObject& frame, float unused) {
  return ParagraphLayout(frame, unused).LayOut();
}

int WidthOfWholeLines(const CTextObject& frame, int most) {
  constexpr int kSpare = 1;
  return Truncate(std::ceil(ParagraphLayout(frame).WidthOfWholeLines(static_cast<float>(most)))) + kSpare;
}
