#include "interchange/CopiedWords.h"

#include <QRegularExpression>

namespace {

const QString kType = QStringLiteral("application/x-tavorin-words");
const QString kLetters = QStringLiteral("application/x-tavorin-letters");

QString InPoints(double letters) {
  constexpr double kPointsPerUnit = 0.75;
  return QStringLiteral("font-size: %1pt").arg(letters * kPointsPerUnit, 0, 'f', 1);
}

// Others see neither line ends nor several blanks where no tag tells of them, and know sizes as one of seven.
QString ForOthers(const QString& words, float letters) {
  static const QRegularExpression kSize(QStringLiteral("<FONT size=([^%]+)%"));
  QString markup;
  qsizetype copied = 0;
  for (const QRegularExpressionMatch& size : kSize.globalMatch(words)) {
    markup += QStringView(words).mid(copied, size.capturedStart() - copied);
    markup += QStringLiteral("<FONT style=\"%1\"").arg(InPoints(letters * size.captured(1).toDouble() / 100));
    copied = size.capturedEnd();
  }
  markup += QStringView(words).mid(copied);
  markup.replace(QLatin1String("\r\n<P>"), QLatin1String("<BR>"));
  markup.replace(QLatin1String("\r\n"), QLatin1String("<BR>"));
  markup.replace(QLatin1String("<BODY>"), QLatin1String("<HEAD><META charset=\"utf-8\"></HEAD><BODY>"
                                                        "<SPAN style=\"white-space: pre-wrap; %1\">")
                                              .arg(InPoints(letters)));
  return markup.replace(QLatin1String("</BODY>"), QLatin1String("</SPAN></BODY>"));
}

}  // namespace

void PutWords(QMimeData& data, const std::vector<MarkupRun>& words, float letters) {
  const QString markup = WriteMarkup(words);
  data.setText(MarkupWords(markup).replace(QLatin1String("\r\n"), QLatin1String("\n")));
  data.setData(kType, markup.toUtf8());
  data.setData(kLetters, QByteArray::number(letters));
  data.setHtml(ForOthers(markup, letters));
}

std::vector<MarkupRun> OwnWordsIn(const QMimeData& data) {
  const QString markup = QString::fromUtf8(data.data(kType));
  return ReadMarkup(markup, FindBody(markup));
}

void KeepSizes(std::vector<MarkupRun>& words, const QMimeData& data, float letters, float size) {
  const float before = data.data(kLetters).toFloat();
  const auto isPlain = [](const MarkupRun& run) { return run.look == MarkupLook(); };
  if (std::ranges::all_of(words, isPlain)) return;
  const bool haveSizes = std::ranges::any_of(words, [](const MarkupRun& run) { return run.look.size != 1; });
  if (before > 0 && haveSizes) size = before / letters;
  for (MarkupRun& run : words) run.look.size *= size;
}
