/*
 * Carries text objects through the clipboard and keeps their letter sizes on the way back.
 * PutWords offers the same words as plain text, as a one-page document of the program's own and as
 * HTML for others. OwnWordsIn reads that document again, and KeepSizes uses its font size to scale
 * pasted runs.
 */
#include "interchange/CopiedWords.h"

#include <QRegularExpression>

#include "document/NativeFile.h"

namespace {

// A document whose only page has nothing else.
const QString kType = QStringLiteral("application/x-tavorin-words");

QString InPoints(double letters) {
  constexpr double kPointsPerUnit = 0.75;
  return QStringLiteral("font-size: %1pt").arg(letters * kPointsPerUnit, 0, 'f', 1);
}

// Others see neither line ends nor several blanks where no tag tells of them, and know sizes as one of seven.
QString ForOthers(const QString& words, float letters) {
  // Sizes in the markup are percentages of the text's own font size. With letters at 20, a size of
  // 150% becomes 30 units, written as 22.5pt.
  static const QRegularExpression kSize(QStringLiteral("<FONT size=([^%]+)%"));
  QString markup;
  qsizetype copied = 0;
  for (const QRegularExpressionMatch& size : kSize.globalMatch(words)) {
    markup += QStringView(words).mid(copied, size.capturedStart() - copied);
    markup += QStringLiteral("<FONT style=\"%1\"").arg(InPoints(letters * size.captured(1).toDouble() / 100));
    copied = size.capturedEnd();
  }
  markup += QStringView(words).mid(copied);
  // Must come before the next replacement, which would otherwise leave a <P> behind the <BR> and
  // show a second break.
  markup.replace(QLatin1String("\r\n<P>"), QLatin1String("<BR>"));
  markup.replace(QLatin1String("\r\n"), QLatin1String("<BR>"));
  markup.replace(QLatin1String("<BODY>"), QLatin1String("<HEAD><META charset=\"utf-8\"></HEAD><BODY>"
                                                        "<SPAN style=\"white-space: pre-wrap; %1\">")
                                              .arg(InPoints(letters)));
  return markup.replace(QLatin1String("</BODY>"), QLatin1String("</SPAN></BODY>"));
}

}  // namespace

void PutWords(QMimeData& data, const std::shared_ptr<const CTextObject>& words) {
  const QString markup = words->Markup();
  data.setText(MarkupWords(markup).replace(QLatin1String("\r\n"), QLatin1String("\n")));
  const auto page = std::make_shared<const PageState>(PageProperties(), std::vector<ObjectPtr>{words});
  data.setData(kType, WriteDocument({{}, {{page, {}}}, 0}));
  data.setHtml(ForOthers(markup, words->m_fontSize));
}

std::shared_ptr<const CTextObject> OwnWordsIn(const QMimeData& data) {
  const QByteArray document = data.data(kType);
  // A missing type yields an empty array, so nothing is parsed. Bad data, no page, no object or a
  // first object that is not text also end in null.
  const ReadResult result = document.isEmpty() ? ReadResult() : ReadDocument(document);
  if (!result.IsGood() || result.contents.pages.empty()) return {};
  const std::vector<ObjectPtr>& objects = result.contents.pages.front().state->Objects();
  return objects.empty() ? nullptr : std::dynamic_pointer_cast<const CTextObject>(objects.front());
}

void KeepSizes(std::vector<MarkupRun>& words, const QMimeData& data, float letters, float size) {
  const std::shared_ptr<const CTextObject> own = OwnWordsIn(data);
  const auto isPlain = [](const MarkupRun& run) { return run.look == MarkupLook(); };
  if (std::ranges::all_of(words, isPlain)) return;
  const bool haveSizes = std::ranges::any_of(words, [](const MarkupRun& run) { return run.look.size != 1; });
  // Own sizes are relative to the copied font. Copied at 24 and pasted where letters is 12, the
  // factor is 2, so a run of 1.5 becomes 3 and still measures 36. The value of letters must not be
  // zero.
  if (own && haveSizes) size = own->m_fontSize / letters;
  for (MarkupRun& run : words) run.look.size *= size;
}
