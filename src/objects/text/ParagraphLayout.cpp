#include <array>

#include "objects/text/DropCap.h"
#include "objects/text/LineFiller.h"
#include "objects/text/TextLayouts.h"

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
  explicit ParagraphLayout(const CTextObject& frame)
      : m_frame(frame),
        m_box(ToFloat(frame.m_rect)),
        m_font(frame.TextFont()),
        m_lineHeight(MeasureText(m_font, QStringLiteral("hq")).height),
        m_isJustified(frame.m_alignment == ParagraphAlign::Justify ||
                      frame.m_alignment == ParagraphAlign::HyphenatedJustify) {
    if (frame.m_alignment == ParagraphAlign::Centre) m_align = TextAlign::Centre;
    if (frame.m_alignment == ParagraphAlign::Right) m_align = TextAlign::Far;
    // Justified lines have no marks before them.
    if (frame.m_listOn && !m_isJustified) m_listColumn = MeasureText(m_font, QStringLiteral("Hq")).width;
    if (m_align == TextAlign::Near) {
      if (frame.m_paragraphIndentOn) m_indent = static_cast<float>(frame.m_paragraphIndent);
      if (frame.m_firstLineIndentOn) m_firstLineIndent = static_cast<float>(frame.FirstLineIndent());
    }
  }

  PlacedText LayOut() {
    QString text = m_frame.m_text;
    if (text.trimmed().isEmpty()) return {};
    m_wrap = GetPictureWrap(m_frame);
    if (m_frame.m_dropCapLines > 0) {
      const DropCap cap = MakeDropCap(m_frame);
      m_dropCapWidth = cap.width;
      m_placed.pieces.push_back(cap.letter);
      text.remove(0, cap.letter.text.size());
    }
    const bool hyphenates = m_frame.m_alignment == ParagraphAlign::HyphenatedJustify ||
                            (m_frame.m_alignment == ParagraphAlign::Left && m_frame.m_hyphenation);
    const auto room = [this](int line, bool startsParagraph) { return RoomOf(line, startsParagraph); };
    for (const TextLine& line : FillLines(text, m_font, {room, hyphenates}).lines) {
      if (m_isJustified)
        PlaceJustifiedLine(text, line);
      else
        PlaceLine(text, line);
    }
    return std::move(m_placed);
  }

  float WidthOfWholeLines() const {
    constexpr float kEndless = 1e6f;
    float widest = 0;
    const auto room = [&](int, bool startsParagraph) {
      const float left = RoomOf(0, startsParagraph).left;
      return LineRoom{left, kEndless - left, 0};
    };
    for (const TextLine& line : FillLines(m_frame.m_text, m_font, {room}).lines)
      widest = std::max(widest, kEndless - line.spare);
    return widest;
  }

private:
  LineRoom RoomOf(int line, bool startsParagraph) const {
    const bool hasDropCap = m_frame.m_dropCapLines > 0;
    float left = m_listColumn + m_indent, right = m_box.width;
    if (startsParagraph && !(hasDropCap && line == 0)) left += m_firstLineIndent;
    int nextLine = line;
    if (hasDropCap && line <= m_frame.m_dropCapLines) {
      left += m_dropCapWidth;
    } else if (m_wrap.Covers(line)) {
      (m_wrap.isRight ? right : left) += m_wrap.isRight ? -m_wrap.indent : m_wrap.indent;
      nextLine = m_wrap.endLine;
    }
    return {left, right - left, nextLine};
  }

  float TopOf(const TextLine& line) const {
    const float spacing = m_frame.m_paragraphSpacingOn ? m_frame.m_paragraphSpacing : 0;
    return m_box.y + m_lineHeight * (static_cast<float>(line.paragraph) * spacing +
                                     m_frame.m_lineSpacing * static_cast<float>(line.index));
  }

  void Place(const QString& text, float x, float y, float width, TextAlign align = TextAlign::Near) {
    m_placed.pieces.push_back({text,
                               m_font,
                               m_frame.TextColor(),
                               {x, y, width, m_lineHeight},
                               {.horizontal = align, .wrap = false}});
  }

  void PlaceLine(const QString& text, const TextLine& line) {
    const float x = m_box.x + line.room.left, y = TopOf(line);
    if (line.startsParagraph && m_frame.m_listOn) PlaceMark(line.paragraph, x, y);
    // A word that stands alone because it is too wide begins where every line does.
    const float natural = line.room.width - line.spare;
    Place(line.Text(text), x, y, std::max(line.room.width, natural - 2 * m_font.size / 6), m_align);
  }

  // The mark ends before the text, however many digits it has.
  void PlaceMark(int paragraph, float textStart, float y) {
    constexpr float kGap = 4;
    TextPiece mark{.text = {}, .font = m_font, .color = m_frame.TextColor()};
    if (m_frame.m_listKind == ListKind::Signs) {
      const int style = m_frame.m_listStyle;
      const Sign sign =
          style >= 1 && style <= static_cast<int>(kSigns.size()) ? kSigns[style - 1] : kOtherSign;
      const bool isBold = std::string_view(sign.face) == "Symbol";
      mark.text = QChar(sign.code);
      mark.font = {QString::fromLatin1(sign.face), m_font.size, isBold};
    } else if (m_frame.m_listKind == ListKind::Numbers) {
      mark.text = NumberMark(paragraph);
    }
    if (mark.text.isEmpty()) return;
    const float width = std::max(m_listColumn - kGap, MeasureText(mark.font, mark.text).width);
    mark.box = {textStart - width, y, width, m_lineHeight};
    mark.format.horizontal = m_align;
    m_placed.pieces.push_back(mark);
  }

  QString NumberMark(int paragraph) const {
    switch (m_frame.m_listStyle) {
      case 2:
        return QString::number(paragraph + 1) + u')';
      case 3:
        return QChar(u'A' + paragraph) + QStringLiteral(".");
      case 4:
        return QChar(u'a' + paragraph) + QStringLiteral(")");
      default:
        return QString::number(paragraph + 1) + u'.';
    }
  }

  void PlaceJustifiedLine(const QString& text, const TextLine& line) {
    const int gaps = static_cast<int>(line.words.size()) - 1;
    const int spare = line.isFull ? std::max(Truncate(line.spare), 0) : 0;
    const float y = TopOf(line), start = m_box.x + line.room.left, end = start + line.room.width;
    const float blankExcess = BlankExcess(m_font);
    // A last word that uses up its margin narrows every gap, not only the one before it.
    const float missing = line.isFull && gaps > 0 ? std::min(line.spare + blankExcess, 0.f) : 0;
    float x = start;
    for (int i = 0; i <= gaps; ++i) {
      const QString word = line.WordText(text, static_cast<size_t>(i));
      const float width = MeasureText(m_font, word).width;
      if (line.isFull && i == gaps && gaps > 0) x = end - width;
      Place(word, x, y, width);
      x += width;
      // What doesn't divide evenly goes to the last gaps.
      if (i < gaps)
        x += blankExcess + missing / gaps + static_cast<float>(spare / gaps + (i >= gaps - spare % gaps));
    }
    constexpr float kInset = 4, kRaise = 3 / 16.f;  // the latter of the em
    if (m_frame.m_underline)
      m_placed.rules.push_back(
          {start + kInset, y + m_lineHeight - kRaise * m_font.size, x - start - 2 * kInset, 1});
  }

  const CTextObject& m_frame;
  const RectF m_box;
  const Font m_font;
  const float m_lineHeight;
  const bool m_isJustified;
  TextAlign m_align = TextAlign::Near;
  float m_listColumn = 0;
  float m_indent = 0;
  float m_firstLineIndent = 0;
  float m_dropCapWidth = 0;
  PictureWrap m_wrap;
  PlacedText m_placed;
};

}  // namespace

PlacedText LayOutParagraphs(const CTextObject& frame) { return ParagraphLayout(frame).LayOut(); }

int WidthOfWholeLines(const CTextObject& frame) {
  constexpr int kSpare = 1;
  return Truncate(std::ceil(ParagraphLayout(frame).WidthOfWholeLines())) + kSpare;
}
