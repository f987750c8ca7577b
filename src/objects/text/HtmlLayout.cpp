/*
 * Lays out a frame's markup: its font, colour and spacing become parameters, and only the body of
 * its text goes to CXHtmlDraw. Text over the longest length gives an empty result.
 */
#include "objects/text/Markup.h"
#include "objects/text/TextLayouts.h"
#include "objects/text/XHtmlDraw.h"

PlacedText LayOutHtml(const CTextObject& frame) {
  if (frame.m_text.size() > CTextObject::kLongestText) return {};
  HtmlDrawParams params{
      .frame = ToFloat(frame.m_rect), .font = frame.TextFont(), .textColor = frame.TextColor()};
  params.lineSpacing = frame.m_lineSpacing;
  // Without its switch, each of these keeps the default of the parameters.
  if (frame.m_paragraphSpacingOn) params.paragraphSpacing = frame.m_paragraphSpacing;
  if (frame.m_paragraphIndentOn) params.paragraphIndent = frame.m_paragraphIndent;
  if (frame.m_firstLineIndentOn) params.firstLineIndent = frame.FirstLineIndent();
  const MarkupBody body = FindBody(frame.m_text);
  return CXHtmlDraw::LayOut(params, frame.m_text.mid(body.start, body.end - body.start));
}
