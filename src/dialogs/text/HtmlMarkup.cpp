#include "dialogs/text/HtmlMarkup.h"

#include <QTextBlock>
#include <QTextCursor>

namespace {

const QString kOpening = QStringLiteral("<HTML><BODY>"), kClosing = QStringLiteral("</BODY></HTML>");

QString Tagged(const QTextFragment& run, const QTextCharFormat& plain) {
  const QTextCharFormat format = run.charFormat();
  QString text = run.text().toHtmlEscaped();
  text.replace(QChar::LineSeparator, QLatin1String("\r\n"));
  const auto wrap = [&text](bool isWanted, const char* tag) {
    if (isWanted) text = QStringLiteral("<%1>%2</%1>").arg(QLatin1String(tag), text);
  };
  wrap(format.verticalAlignment() == QTextCharFormat::AlignSuperScript, "SUP");
  wrap(format.verticalAlignment() == QTextCharFormat::AlignSubScript, "SUB");
  wrap(format.fontUnderline(), "U");
  wrap(format.fontItalic(), "EM");
  wrap(format.fontWeight() >= QFont::DemiBold, "STRONG");
  QString attributes;
  if (format.hasProperty(QTextFormat::ForegroundBrush))
    attributes += QStringLiteral(" color=\"%1\"").arg(format.foreground().color().name());
  const QString face = format.fontFamilies().toStringList().value(0);
  if (!face.isEmpty() && face != plain.fontFamilies().toStringList().value(0))
    attributes += QStringLiteral(" face=\"%1\"").arg(face.toHtmlEscaped());
  return attributes.isEmpty() ? text : QStringLiteral("<FONT%1>%2</FONT>").arg(attributes, text);
}

}  // namespace

void ReadMarkup(QTextDocument& document, const QString& markup) {
  QString lines = markup;
  const qsizetype start = lines.indexOf(QLatin1String("<BODY>")),
                  end = lines.indexOf(QLatin1String("</BODY>"));
  if (start >= 0 && end > start) lines = lines.mid(start + 6, end - start - 6);
  lines.replace(QLatin1String("\r\n"), QLatin1String("\n")).replace(u'\n', QLatin1String("<br>"));
  document.setHtml(lines);
}

QString WriteMarkup(const QTextDocument& document) {
  QTextCharFormat plain;
  plain.setFont(document.defaultFont());
  QStringList lines;
  for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
    QString line;
    for (auto run = block.begin(); !run.atEnd(); ++run) line += Tagged(run.fragment(), plain);
    lines += line;
  }
  return kOpening + lines.join(QLatin1String("\r\n")) + kClosing;
}

QString ToMarkup(const QString& plain) { return kOpening + plain.toHtmlEscaped() + kClosing; }
