#include "interchange/CopiedWords.h"

namespace {

const QString kType = QStringLiteral("application/x-tavorin-words");
const QString kLetters = QStringLiteral("application/x-tavorin-letters");

// Others see neither line ends nor several blanks where no tag tells of them.
QString ForOthers(QString markup) {
  markup.replace(QLatin1String("\r\n<P>"), QLatin1String("<BR>"));
  markup.replace(QLatin1String("\r\n"), QLatin1String("<BR>"));
  markup.replace(QLatin1String("<BODY>"), QLatin1String("<HEAD><META charset=\"utf-8\"></HEAD><BODY>"
                                                        "<SPAN style=\"white-space: pre-wrap\">"));
  return markup.replace(QLatin1String("</BODY>"), QLatin1String("</SPAN></BODY>"));
}

}  // namespace

void PutWords(QMimeData& data, const std::vector<MarkupRun>& words, float letters) {
  const QString markup = WriteMarkup(words);
  data.setText(MarkupWords(markup).replace(QLatin1String("\r\n"), QLatin1String("\n")));
  data.setData(kType, markup.toUtf8());
  if (letters > 0) data.setData(kLetters, QByteArray::number(letters));
  data.setHtml(ForOthers(markup));
}

std::vector<MarkupRun> OwnWordsIn(const QMimeData& data) {
  const QString markup = QString::fromUtf8(data.data(kType));
  return ReadMarkup(markup, FindBody(markup));
}

void KeepSizes(std::vector<MarkupRun>& words, const QMimeData& data, float letters) {
  const float before = data.data(kLetters).toFloat();
  const auto hasSize = [](const MarkupRun& run) { return run.look.size != 1; };
  if (!(before > 0) || before == letters || std::ranges::none_of(words, hasSize)) return;
  for (MarkupRun& run : words) run.look.size *= before / letters;
}
