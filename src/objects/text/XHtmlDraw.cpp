/*
 * Lays out marked-up text as placed pieces, each in a single look. The runs are joined into one
 * plain text, with a map that tells where each look begins, so that lines can be broken without
 * regard to the markup. Breaking and placing both go through GoAlong(), which keeps the measured
 * widths in step with the positions of the pieces.
 */
#include "objects/text/XHtmlDraw.h"

#include <cmath>
#include <map>

#include "objects/text/LineFiller.h"
#include "objects/text/Markup.h"
#include "objects/text/XNamedColors.h"
#include "platform/TextLines.h"

namespace {

// Good for one layout: text, looks and paragraph count add up over the lines, and the result is
// moved out at the end. The parameters are only referred to and must outlive it.
class HtmlLayout {
public:
  explicit HtmlLayout(const HtmlDrawParams& params) : m_params(params) {}

  PlacedText LayOut(const std::vector<MarkupRun>& runs) {
    for (const MarkupRun& run : runs) {
      // An empty run would take the map's key at this position, and emplace() would then drop the
      // look of the run after it.
      if (run.text.isEmpty()) continue;
      m_looks.emplace(m_text.size(), LookOf(run.look));
      m_text += run.text;
    }
    const auto room = [this](const TextLine& line) {
      const int left = m_params.paragraphIndent + (line.startsParagraph ? m_params.firstLineIndent : 0);
      return LineRoom{static_cast<float>(left), m_params.frame.width - static_cast<float>(left), line.index};
    };
    const float margins = 2 * static_cast<float>(kTextMargin) * m_params.font.size;
    const auto measure = [&](qsizetype start, qsizetype length) {
      return GoAlong(start, start + length, [](const Stretch&) {}) + margins;
    };
    for (const TextLine& line : FillLines(m_text, m_params.font, {.room = room, .measure = measure}))
      PlaceLine(line);
    return std::move(m_placed);
  }

private:
  struct Look {
    Font font;
    Argb color;
    float down;  // from the top of the line
  };
  // Letters and blanks in one look.
  struct Stretch {
    const QString& text;
    const Look& look;
    float x;  // from the line's start
  };

  // Bold and italic come from the markup; raised and lowered letters also take them from the
  // frame's font.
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

  // All faces stand on one line. Raised letters hang from its top.
  Look LookOf(const MarkupLook& look) const {
    const Font font = FontOf(look);
    // Lowered wins where a look is both. Otherwise the baselines are matched: with 18 for the
    // frame's font and 15 for this one, the letters move down by 3.
    const float down = look.lowered  ? kSmall * m_params.font.size
                       : look.raised ? 0
                                     : BaselineOf(m_params.font) - BaselineOf(font);
    return {font, ColorOf(look), down};
  }

  // A colour of its own goes before the link colour.
  Argb ColorOf(const MarkupLook& look) const {
    if (!look.color.isEmpty()) return ToArgb(CXNamedColors::Parse(look.color));
    return look.link.isEmpty() ? m_params.textColor : m_params.linkColor;
  }

  // Goes through part of a line, stretch by stretch, and answers its length. Tabs count from its start.
  template <class Take>
  float GoAlong(qsizetype start, qsizetype end, Take take) const {
    const float stop = static_cast<float>(kTabStop) * m_params.font.size;
    float x = 0;
    while (start < end) {
      if (m_text[start] == u'\t') {
        // A tab moves on even from a stop itself: with stops every 40, both 40 and 50 lead to 80.
        x = (std::floor(x / stop) + 1) * stop;
        ++start;
        continue;
      }
      const auto next = m_looks.upper_bound(start);
      // There is an entry to step back to, since the first run that is not empty begins at 0.
      const Look& look = std::prev(next)->second;
      const qsizetype tab = m_text.indexOf(u'\t', start);
      // Ends at the nearest of the part's end, the next look and the next tab. All lie beyond the
      // start, so the loop gets on.
      const qsizetype last = std::min({end, next == m_looks.end() ? end : next->first, tab < 0 ? end : tab});
      const QString text = m_text.mid(start, last - start);
      // The stretch refers to a local string, so the callee must not keep it.
      take(Stretch{text, look, x});
      x += WidthWithBlanks(look.font, text);
      start = last;
    }
    return x;
  }

  static float WidthWithBlanks(const Font& font, const QString& text) {
    const auto lines = BreakIntoLines(font, text, {});
    // Blanks missing from the broken line's text are added by their number: 5 characters against 3
    // there make two blanks.
    const auto blanks = static_cast<double>(text.size() - lines->lines.front().text.size());
    return static_cast<float>((lines->widest + blanks * lines->blank) / TextLines::kEm) * font.size;
  }

  static float BaselineOf(const Font& font) {
    return static_cast<float>(BreakIntoLines(font, {}, {})->baseline / TextLines::kEm) * font.size;
  }

  // Lines must come in order, because the paragraphs are counted along the way.
  void PlaceLine(const TextLine& line) {
    const float lineHeight = MeasureText(m_params.font, QStringLiteral("Hq")).height;
    // Empty ones count as well.
    if (line.startsParagraph && line.index > 0) ++m_paragraph;
    const float top = lineHeight * (static_cast<float>(m_paragraph) * m_params.paragraphSpacing +
                                    static_cast<float>(line.index) * m_params.lineSpacing);
    GoAlong(line.start, line.end, [&](const Stretch& stretch) {
      const QString text = stretch.text.trimmed();
      // Blanks alone give no piece, but GoAlong() still adds their width to what follows.
      if (text.isEmpty()) return;
      const Font& font = stretch.look.font;
      const float blanks = WidthWithBlanks(font, stretch.text.left(stretch.text.indexOf(text)));
      // Small letters have a smaller margin before them.
      const float inset = static_cast<float>(kTextMargin) * (m_params.font.size - font.size);
      m_placed.pieces.push_back(
          {.text = text,
           .font = font,
           .color = stretch.look.color,
           .box = {m_params.frame.x + line.room.left + stretch.x + blanks + inset,
                   m_params.frame.y + top + stretch.look.down, MeasureText(font, text).width, lineHeight},
           .line = line.index});
    });
  }

  // Of raised and lowered letters.
  static constexpr float kSmall = 0.6f;

  const HtmlDrawParams& m_params;
  QString m_text;
  std::map<qsizetype, Look> m_looks;  // by where they begin
  int m_paragraph = 0;
  PlacedText m_placed;
};

}  // namespace

PlacedText CXHtmlDraw::LayOut(const HtmlDrawParams& params, const QString& markup) {
  if (params.frame.IsEmpty()) return {};
  // The limit counts characters of the markup, tags included.
  return HtmlLayout(params).LayOut(ReadMarkup(markup, {0, std::min<qsizetype>(markup.size(), kLongestText)}));
}
