#include "objects/text/StyledWords.h"

#include "objects/text/Markup.h"
#include "objects/text/XNamedColors.h"
#include "platform/TextLines.h"

namespace {

constexpr Argb kLinkColor = 0xFF0000FF;
// Of raised and lowered letters.
constexpr float kSmall = 0.6f;

Font FontOf(const MarkupLook& look, const CTextObject& frame) {
  const Font usual = frame.TextFont();
  Font font{look.face.isEmpty() ? usual.face : look.face,
            usual.size * look.size,
            look.bold,
            look.italic,
            look.underline,
            look.struck};
  if (!look.raised && !look.lowered) return font;
  font.size *= kSmall;
  font.bold |= frame.m_olderMarkup && usual.bold;
  font.italic |= frame.m_olderMarkup && usual.italic;
  return font;
}

LetterLook LookOf(const MarkupLook& look, const CTextObject& frame) {
  const Font usual = frame.TextFont(), font = FontOf(look, frame);
  Font full = font, sized = usual;
  full.size = sized.size = usual.size * look.size;
  // Where the line of such letters begins.
  const float top = BaselineOf(usual) - BaselineOf(sized);
  const Argb color = !look.color.isEmpty() ? ToArgb(CXNamedColors::Parse(look.color))
                     : look.link.isEmpty() ? frame.TextColor()
                                           : kLinkColor;
  const float down = look.lowered  ? top + kSmall * sized.size
                     : look.raised ? top
                                   : BaselineOf(usual) - BaselineOf(font);
  return {font, color, down, full};
}

}  // namespace

StyledWords::StyledWords(const CTextObject& frame) {
  if (frame.m_textMode != TextMode::Html) {
    text = frame.m_text;
    looks = {{0, {frame.TextFont(), frame.TextColor()}}};
    return;
  }
  looks = {{0, LookOf({}, frame)}};
  MarkupLook latest;
  for (const MarkupRun& run : ReadMarkup(frame.m_text, FindBody(frame.m_text))) {
    if (run.text.isEmpty()) continue;
    if (text.isEmpty() || run.look != latest) looks.insert_or_assign(text.size(), LookOf(run.look, frame));
    latest = run.look;
    haveSizes |= run.look.size != 1;
    text += run.text;
  }
}
