#include "objects/text/TextLayouts.h"
#include "objects/text/XHtmlDraw.h"

namespace {

// What stands between the body's tags. A text that lacks its end shows nothing.
QString BodyOf(const QString& document) {
  const QString opening = QStringLiteral("<BODY>");
  const qsizetype start = document.indexOf(opening) + opening.size(),
                  end = document.indexOf(QStringLiteral("</BODY>"));
  return end > start ? document.mid(start, end - start) : QString();
}

}  // namespace

PlacedText LayOutHtml(const CTextObject& frame) {
  if (frame.m_text.size() > CTextObject::kLongestText) return {};
  HtmlDrawParams params{
      .frame = ToFloat(frame.m_rect), .font = frame.TextFont(), .textColor = frame.TextColor()};
  params.lineSpacing = frame.m_lineSpacing;
  if (frame.m_paragraphSpacingOn) params.paragraphSpacing = frame.m_paragraphSpacing;
  if (frame.m_paragraphIndentOn) params.paragraphIndent = frame.m_paragraphIndent;
  if (frame.m_firstLineIndentOn) params.firstLineIndent = frame.FirstLineIndent();
  return CXHtmlDraw::LayOut(params, BodyOf(frame.m_text));
}
