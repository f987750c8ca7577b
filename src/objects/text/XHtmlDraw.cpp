#include "objects/text/XHtmlDraw.h"

#include "objects/text/LineFiller.h"
#include "objects/text/Markup.h"
#include "objects/text/XNamedColors.h"

namespace {

class HtmlLayout {
public:
  explicit HtmlLayout(const HtmlDrawParams& params) : m_params(params) {}

  PlacedText LayOut(const std::vector<MarkupRun>& runs) {
    for (const MarkupRun& run : runs) PlaceRun(run);
    return std::move(m_placed);
  }

private:
  Font FontOf(const MarkupLook& look) const {
    Font font{look.face.isEmpty() ? m_params.font.face : look.face, m_params.font.size, look.bold,
              look.italic, look.underline};
    if (look.raised || look.lowered) {
      font.size *= kSmall;
      font.bold |= m_params.font.bold;
      font.italic |= m_params.font.italic;
    }
    return font;
  }

  Argb ColorOf(const MarkupLook& look) const {
    if (!look.color.isEmpty()) return ToArgb(CXNamedColors::Parse(look.color));
    return look.link.isEmpty() ? m_params.textColor : m_params.linkColor;
  }

  // A stretch of text in one font. It goes on where the one before it ended.
  void PlaceRun(const MarkupRun& run) {
    const QString& text = run.text;
    // That is all that an empty paragraph has.
    if (text == QLatin1String("\r\n\r\n")) return;
    const Font font = FontOf(run.look);
    // Measured words have room for a blank: here there is none between the runs.
    if (m_x > 0 && !m_endsWithBlank && !text.isEmpty() && !text.front().isSpace())
      m_x -= m_params.font.size / 3;
    m_endsWithBlank = text.isEmpty() ? m_endsWithBlank : text.back().isSpace();

    const auto room = [&](int line, bool startsParagraph) {
      const bool goesOn = line == 0 && m_x > 0;
      const float left = IndentOf(line == 0 ? m_startsParagraph : startsParagraph) + (goesOn ? m_x : 0);
      return LineRoom{left, m_params.frame.width - left, goesOn ? 1 : line};
    };
    const FilledLines filled = FillLines(text, font, {room, false, EmptyLines::Drop});
    for (const TextLine& line : filled.lines) PlaceLine(line.Text(text), line, font, run.look);

    if (filled.nextLine > 0) {
      m_x = 0;
      m_startsParagraph = filled.startsParagraph;
    }
    if (!filled.lines.empty() && filled.lines.back().index == filled.nextLine)
      m_x += MeasureText(font, filled.lines.back().Text(text)).width;
    m_line += filled.nextLine;
    m_paragraph += filled.nextParagraph;
  }

  float IndentOf(bool startsParagraph) const {
    return static_cast<float>(m_params.paragraphIndent + (startsParagraph ? m_params.firstLineIndent : 0));
  }

  void PlaceLine(const QString& text, const TextLine& line, const Font& font, const MarkupLook& look) {
    const float lineHeight = MeasureText(m_params.font, QStringLiteral("Hq")).height;
    const float paragraphs = static_cast<float>(m_paragraph + line.paragraph) * m_params.paragraphSpacing;
    const float lines = static_cast<float>(m_line + line.index) * m_params.lineSpacing;
    const float lowered = look.lowered ? kSmall * m_params.font.size : 0;
    m_placed.pieces.push_back({.text = text,
                               .font = font,
                               .color = ColorOf(look),
                               .box = {m_params.frame.x + line.room.left,
                                       m_params.frame.y + lineHeight * (paragraphs + lines) + lowered,
                                       std::max(line.room.width, line.room.width - line.spare), lineHeight}});
  }

  // Of raised and lowered letters.
  static constexpr float kSmall = 0.6f;

  const HtmlDrawParams& m_params;

  int m_line = 0;
  int m_paragraph = 0;
  bool m_startsParagraph = true;
  float m_x = 0;  // where the current line goes on
  bool m_endsWithBlank = true;
  PlacedText m_placed;
};

}  // namespace

PlacedText CXHtmlDraw::LayOut(const HtmlDrawParams& params, const QString& markup) {
  if (params.frame.IsEmpty()) return {};
  return HtmlLayout(params).LayOut(ReadMarkup(markup, {0, std::min<qsizetype>(markup.size(), kLongestText)}));
}
