#pragma once

#include <QFile>
#include <QMimeData>
#include <QUrl>

// What a program offered when something was copied there (tests/brought/clipboard): a name a line, with the
// file that answers it. Names without one were offered, but nothing came.
inline std::unique_ptr<QMimeData> BroughtCopy(const QString& name) {
  const QString folder = QStringLiteral(TAVORIN_DATA_FOLDER "/../tests/brought/clipboard/%1/").arg(name);
  const auto read = [&](const QString& file) {
    QFile opened(folder + file);
    EXPECT_TRUE(opened.open(QIODevice::ReadOnly)) << opened.fileName().toStdString();
    return opened.readAll();
  };
  auto data = std::make_unique<QMimeData>();
  for (const QString& line :
       QString::fromUtf8(read(QStringLiteral("TARGETS"))).split(u'\n', Qt::SkipEmptyParts)) {
    const QStringList fields = line.split(u'\t');
    const QByteArray bytes = fields.size() > 1 ? read(fields[1]) : QByteArray();
    // As the toolkit calls them on the screen.
    if (fields[0] == u"text/x-moz-url")
      data->setUrls({QUrl(QStringLiteral("http://example.org/hill.png"))});
    else if (fields[0] == u"UTF8_STRING")
      data->setData(QStringLiteral("text/plain"), bytes);
    else if (fields[0] != u"text/plain" || !data->hasFormat(fields[0]))
      data->setData(fields[0], bytes);
  }
  return data;
}

struct BroughtCopyRow {
  const char* name;
  // What lies on the page then: tables with their rows, columns and merged cells, pictures and drawings with
  // their size.
  const char* onPage;
  // Among its words; null for pictures.
  const char* words;
};
constexpr BroughtCopyRow kBroughtCopies[] = {
    {"abiword-letter", "text, table 3x3, text", "Dear friends, on Friday, 4 June we open"},
    {"calc-chart", "picture 379x266", nullptr},
    {"calc-german-block", "table 5x6", "1.249,00 €"},
    {"calc-german-months", "table 5x4", "-5,3%"},
    {"calc-german-offer", "table 7x6 (1x6) (1x4)", "Preisliste Frühjahr 2027"},
    {"calc-line-breaks", "table 4x3", "Grandma's\" cake"},
    {"calc-merged-plan", "table 5x4 (1x4) (2x1) (2x1) (1x2)", "Free training"},
    {"calc-months-down", "table 8x4", "7,650.00"},
    {"calc-one-cell", "text", "€1,249.00"},
    {"calc-one-column", "text", "Lantern, 3 pieces"},
    {"calc-price-list", "table 8x6 (1x6)", "Garden & Patio, Spring 2027"},
    {"calc-price-list-without-title", "table 7x6", "Watering can, 10 l"},
    {"calc-years-across", "table 4x6", "2026"},
    {"calc-years-down", "table 6x3", "Houses"},
    {"chromium-article", "text", "• good soil"},
    {"chromium-image", "picture 240x160", nullptr},
    {"chromium-part", "text", "guide for beginners"},
    {"chromium-prices", "text, table 5x3, text", "Alle Preise mit Mehrwertsteuer."},
    {"chromium-timetable", "text, table 6x4 (2x1) (1x3) (2x1) (1x2)", "Class 7b, autumn"},
    {"dia-flow", "drawing 527x238", "Paid?"},
    {"draw-picture", "picture 160x160", nullptr},
    {"draw-shapes", "picture 399x257", nullptr},
    {"firefox-article", "text", "3. Water. Wait."},
    {"firefox-image", "picture 240x160", nullptr},
    {"firefox-part", "text", "By the editors, 3 May"},
    {"firefox-prices", "text, table 5x3, text", "Unsere Preise"},
    {"firefox-timetable", "text, table 6x4 (2x1) (1x3) (2x1) (1x2)", "double lesson"},
    {"gimp-logo", "picture 160x160", nullptr},
    {"gnumeric-german-offer", "table 7x6 (1x6) (1x4)", "Lieferbar ab"},
    {"gnumeric-price-list", "table 8x6 (1x6)", "(85.00)"},
    {"inkscape-badge", "drawing 356x356", nullptr},
    {"writer-german-invitation", "text, table 3x3, text", "von 14\u00A0Uhr"},
    {"writer-letter", "text, table 3x3, text", "Everybody who wants"},
    {"writer-one-line", "text", "Friday, 4 June"},
    {"writer-table-only", "table 3x3", "Our youngest"},
};
