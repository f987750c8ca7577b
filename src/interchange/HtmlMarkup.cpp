#include "interchange/HtmlMarkup.h"

#include <map>

#include <QFontInfo>
#include <QGuiApplication>
#include <QPalette>
#include <QRegularExpression>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextList>
#include <QTextTable>

#include "document/editing/CellCopies.h"
#include "objects/table/MergedCells.h"
#include "objects/text/XNamedColors.h"
#include "platform/TextDecoding.h"

namespace {

// What fields for writing keep of a size; they show it beside their own.
constexpr int kSize = QTextFormat::UserProperty + 1;

QTextCharFormat FormatOf(const MarkupLook& look, const QFont& usual) {
  QTextCharFormat format;
  format.setProperty(kSize, look.size);
  if (look.size != 1) format.setFontPointSize(look.size * QFontInfo(usual).pointSizeF());
  if (look.bold) format.setFontWeight(QFont::Bold);
  if (look.italic) format.setFontItalic(true);
  if (look.underline) format.setFontUnderline(true);
  if (look.struck) format.setFontStrikeOut(true);
  if (look.raised) format.setVerticalAlignment(QTextCharFormat::AlignSuperScript);
  if (look.lowered) format.setVerticalAlignment(QTextCharFormat::AlignSubScript);
  if (!look.face.isEmpty()) format.setFontFamilies({look.face});
  if (!look.color.isEmpty()) format.setForeground(ToQColor(CXNamedColors::Parse(look.color), 255));
  if (!look.link.isEmpty()) {
    format.setAnchor(true);
    format.setAnchorHref(look.link);
  }
  return format;
}

// In points, as browsers show it.
double SizeOf(const QTextCharFormat& format) {
  constexpr double kUsual = 12, kPointsPerPixel = 0.75;
  constexpr double kSteps[] = {0.7, 0.8, 1, 1.2, 1.5, 2, 2.4};
  if (format.hasProperty(QTextFormat::FontPixelSize))
    return format.intProperty(QTextFormat::FontPixelSize) * kPointsPerPixel;
  if (format.fontPointSize() > 0) return format.fontPointSize();
  const int step = std::clamp(format.intProperty(QTextFormat::FontSizeAdjustment) + 2, 0, 6);
  return kUsual * kSteps[step];
}

// That most of the letters have.
double UsualSizeOf(const QTextDocument& document) {
  std::map<double, qsizetype> letters;
  for (QTextBlock block = document.begin(); block.isValid(); block = block.next())
    for (auto fragment = block.begin(); !fragment.atEnd(); ++fragment)
      letters[SizeOf(fragment.fragment().charFormat())] += fragment.fragment().length();
  const auto most = std::ranges::max_element(letters, {}, [](const auto& size) { return size.second; });
  return most == letters.end() ? SizeOf({}) : most->first;
}

// Small differences are those of faces, and nobody's choice.
float SizeIn(const QTextCharFormat& format, double usual) {
  constexpr double kSeen = 0.1, kStep = 0.05;
  if (format.hasProperty(kSize)) return format.property(kSize).toFloat();
  const double size = SizeOf(format) / usual;
  return std::abs(size - 1) < kSeen ? 1 : static_cast<float>(std::round(size / kStep) * kStep);
}

MarkupLook LookOf(const QTextCharFormat& format) {
  MarkupLook look;
  look.bold = format.fontWeight() >= QFont::DemiBold;
  look.italic = format.fontItalic();
  look.underline = format.fontUnderline();
  look.struck = format.fontStrikeOut();
  look.raised = format.verticalAlignment() == QTextCharFormat::AlignSuperScript;
  look.lowered = format.verticalAlignment() == QTextCharFormat::AlignSubScript;
  look.face = format.fontFamilies().toStringList().value(0);
  look.link = format.anchorHref();
  // The toolkit gives links without a colour that of the desktop.
  const QBrush color = format.foreground();
  const bool isGiven = look.link.isEmpty() || color != QGuiApplication::palette().link();
  if (format.hasProperty(QTextFormat::ForegroundBrush) && isGiven) look.color = color.color().name();
  return look;
}

const QString kBreak = QStringLiteral("\r\n"), kTab = QStringLiteral("\t");

// Of a table.
bool AreInOneRow(const QTextBlock& a, const QTextBlock& b) {
  const QTextTable* table = QTextCursor(b).currentTable();
  if (!table || QTextCursor(a).currentTable() != table) return false;
  const QTextTableCell first = table->cellAt(a.position()), second = table->cellAt(b.position());
  return first != second && first.row() == second.row();
}

QString RomanNumeral(int number) {
  constexpr std::pair<int, const char*> kSigns[] = {
      {1000, "m"}, {900, "cm"}, {500, "d"}, {400, "cd"}, {100, "c"}, {90, "xc"}, {50, "l"},
      {40, "xl"},  {10, "x"},   {9, "ix"},  {5, "v"},    {4, "iv"},  {1, "i"}};
  QString numeral;
  for (const auto& [value, sign] : kSigns)
    for (; number >= value; number -= value) numeral += QLatin1String(sign);
  return numeral;
}

// Of lists that count; the first number is 1.
QString NumeralOf(int number, QTextListFormat::Style style) {
  constexpr int kLetters = 26;
  const bool isLarge = style == QTextListFormat::ListUpperAlpha || style == QTextListFormat::ListUpperRoman;
  QString numeral;
  if (number < 1 || style == QTextListFormat::ListDecimal)
    numeral = QString::number(number);
  else if (style == QTextListFormat::ListLowerRoman || style == QTextListFormat::ListUpperRoman)
    numeral = RomanNumeral(number);
  else  // aa follows z
    for (int rest = number; rest > 0; rest = (rest - 1) / kLetters)
      numeral.prepend(QChar(u'a' + (rest - 1) % kLetters));
  return isLarge ? numeral.toUpper() : numeral;
}

// The bullet or number of a list, as letters.
QString MarkOf(const QTextBlock& block) {
  const QTextList* list = block.textList();
  if (!list) return {};
  const QTextListFormat format = list->format();
  if (format.style() > QTextListFormat::ListDecimal) return QStringLiteral("\u2022 ");
  bool hasFirst = false;
  const int first = format.numberPrefix().toInt(&hasFirst);
  return NumeralOf((hasFirst ? first : 1) + list->itemNumber(block), format.style()) + QStringLiteral(". ");
}

// In the letters that follow, but no link and neither bold nor underlined.
MarkupLook LookOfMark(const QTextBlock& block) {
  const MarkupLook first =
      block.begin().atEnd() ? MarkupLook() : LookOf(block.begin().fragment().charFormat());
  MarkupLook look;
  look.isMark = true;
  look.face = first.face;
  if (first.link.isEmpty()) look.color = first.color;
  return look;
}

// The toolkit goes along all open tags at the end of each, along a list for each of its items, and makes
// every cell that the widest row asks for. What would take it seconds is more than a page holds.
bool IsQuicklyRead(const QString& html) {
  // Those that never end hold nothing.
  static const QRegularExpression kTag(
      QStringLiteral("<(/?)(?!(?:br|col|hr|input|meta)\\b)([a-z]+)(?:[^<>]*\\bcolspan\\W*(\\d+))?"),
      QRegularExpression::CaseInsensitiveOption);
  constexpr double kMostSteps = 2e7, kStepsOfTag = 200, kStepsOfCell = 400, kStepsOfPicture = 15;
  double steps = 0, open = 0, items = 0, pictures = 0, rows = 0, columns = 0, widest = 0;
  for (auto tags = kTag.globalMatch(html); tags.hasNext() && steps < kMostSteps;) {
    const QRegularExpressionMatch tag = tags.next();
    const auto is = [name = tag.capturedView(2)](const char* wanted) {
      return name.compare(QLatin1String(wanted), Qt::CaseInsensitive) == 0;
    };
    steps += kStepsOfTag + open;
    if (tag.capturedLength(1) > 0) {
      open = std::max(open - 1, 0.0);
      continue;
    }
    // Each has all of its paragraph laid out anew.
    if (is("img")) {
      steps += kStepsOfPicture * ++pictures;
      continue;
    }
    ++open;
    if (is("li")) steps += ++items;
    if (is("tr")) {
      ++rows;
      columns = 0;
    }
    if (is("td") || is("th")) columns += std::max(tag.capturedView(3).toDouble(), 1.0);
    widest = std::max(widest, columns);
  }
  return steps + kStepsOfCell * rows * widest < kMostSteps;
}

// Texts may come from anywhere, and name any file for a style sheet or a background. Empty for what isn't
// quickly read.
class DocumentWithoutFiles final : public QTextDocument {
  QVariant loadResource(int, const QUrl&) override { return {}; }

public:
  explicit DocumentWithoutFiles(QString html) {
    struct Row {
      QRegularExpression tag;
      QString known;
    };
    constexpr auto kAnyCase = QRegularExpression::CaseInsensitiveOption;
    // What the toolkit takes for marks among words, and what it doesn't strike.
    static const Row rows[] = {
        {QRegularExpression(
             QStringLiteral("<(/?)(?:address|article|aside|figcaption|figure|footer|header|main|section)\\b"),
             kAnyCase),
         QStringLiteral("<\\1div")},
        // Words behind a paragraph that have none of their own: older toolkits end no line before them, or
        // one within.
        {QRegularExpression(QStringLiteral("(</(?:blockquote|div|dl|h[1-6]|ol|p|pre|ul)>)\\s*(?!</)(?=(?:"
                                           "</?(?:a|b|big|code|em|font|i|s|small|span|strong|sub|sup|u)\\b"
                                           "[^<>]*>\\s*)++[^<])"),
                            kAnyCase),
         QStringLiteral("\\1<p>")},
        // They read whole pixels only.
        {QRegularExpression(QStringLiteral("(<[^<>]*?\\bfont-size:\\s*[1-9]\\d*)\\.\\d+(?=px)"), kAnyCase),
         QStringLiteral("\\1")},
        {QRegularExpression(QStringLiteral("<(/?)(?:del|strike)\\b"), kAnyCase), QStringLiteral("<\\1s")},
        // It begins every list with 1, but keeps a prefix. Parts of lists have the number in their first
        // point.
        {QRegularExpression(QStringLiteral("<ol\\b([^>]*>\\s*<li\\b(?=[^>]*?\\svalue\\s*=\\s*[\"']?(\\d+)))"),
                            kAnyCase),
         QStringLiteral("<ol start=\\2\\1")},
        {QRegularExpression(QStringLiteral("<ol\\b(?=[^>]*?\\sstart\\s*=\\s*[\"']?(\\d{1,6})\\b)"), kAnyCase),
         QStringLiteral("<ol style=\"-qt-list-number-prefix:'\\1'\"")},
    };
    if (!IsQuicklyRead(html)) return;
    // Some programs end it as their strings in memory.
    html.remove(QChar::Null);
    for (const Row& row : rows) html.replace(row.tag, row.known);
    setHtml(html);
  }
};

bool IsPicture(const QTextBlock& block) { return block.text() == QChar(QChar::ObjectReplacementCharacter); }

// From the block on, before the end.
std::vector<MarkupRun> RunsOf(const QTextBlock& first, const QTextBlock& end, double usualSize) {
  std::vector<MarkupRun> runs;
  for (QTextBlock block = first; block.isValid() && block != end; block = block.next()) {
    if (IsPicture(block)) continue;
    // What lies between two blocks has no look of its own.
    MarkupLook look = runs.empty() ? MarkupLook() : runs.back().look;
    look.isMark = false;
    if (block != first) AppendRun(runs, AreInOneRow(block.previous(), block) ? kTab : kBreak, look);
    AppendRun(runs, MarkOf(block), LookOfMark(block));
    // Raised and lowered letters are smaller by themselves: they belong to the words before them.
    float size = 1;
    for (auto fragment = block.begin(); !fragment.atEnd(); ++fragment) {
      QString text = fragment.fragment().text();
      text.replace(QChar::LineSeparator, QLatin1String("\r\n"));
      text.remove(QChar::ObjectReplacementCharacter);
      MarkupLook own = LookOf(fragment.fragment().charFormat());
      const QTextCharFormat format = fragment.fragment().charFormat();
      if ((!own.raised && !own.lowered) || format.hasProperty(kSize)) size = SizeIn(format, usualSize);
      own.size = size;
      AppendRun(runs, text, own);
    }
  }
  return runs;
}

// Without the blanks and empty lines around them.
std::vector<MarkupRun> Trimmed(std::vector<MarkupRun> runs) {
  const auto isBlank = [](QChar sign) { return sign == u' ' || sign == u'\r' || sign == u'\n'; };
  while (!runs.empty()) {
    QString& text = runs.back().text;
    while (!text.isEmpty() && isBlank(text.back())) text.chop(1);
    if (!text.isEmpty()) break;
    runs.pop_back();
  }
  while (!runs.empty()) {
    QString& text = runs.front().text;
    text.remove(0, std::ranges::find_if_not(text, isBlank) - text.begin());
    if (!text.isEmpty()) break;
    runs.erase(runs.begin());
  }
  return runs;
}

// --- Tables ---

// Pictures are frames, too.
bool HoldsTables(const QTextFrame& frame) {
  return std::ranges::any_of(frame.childFrames(), [](const QTextFrame* child) {
    return qobject_cast<const QTextTable*>(child) || HoldsTables(*child);
  });
}

// Web pages arrange whole columns of words by tables, which hold others then.
bool HoldsCells(const QTextTable& table) {
  const int rows = table.rows(), columns = table.columns();
  return !HoldsTables(table) && rows * columns > 1 && rows <= CTableObject::kMostRows &&
         columns <= CTableObject::kMostColumns;
}

// Those that hold cells, in their order.
void FindTables(const QTextFrame& frame, std::vector<const QTextTable*>& tables) {
  for (const QTextFrame* child : frame.childFrames()) {
    const auto* table = qobject_cast<const QTextTable*>(child);
    if (table && HoldsCells(*table))
      tables.push_back(table);
    else
      FindTables(*child, tables);
  }
}

// A cell has one look: what all of its words share.
TableCell CellOf(const QTextTableCell& source) {
  const QTextBlock first = source.firstCursorPosition().block();
  const std::vector<MarkupRun> runs =
      Trimmed(RunsOf(first, source.lastCursorPosition().block().next(), SizeOf({})));
  const auto areAll = [&](auto test) { return !runs.empty() && std::ranges::all_of(runs, test); };
  TableCell cell;
  cell.text = WordsOf(runs).left(kMostLetters);
  cell.fontStyle = (areAll([](const MarkupRun& run) { return run.look.bold; }) ? 1 : 0) +
                   (areAll([](const MarkupRun& run) { return run.look.italic; }) ? 2 : 0);
  cell.underline = areAll([](const MarkupRun& run) { return run.look.underline; });
  if (areAll([&](const MarkupRun& run) { return run.look.color == runs[0].look.color; }) &&
      !runs[0].look.color.isEmpty())
    cell.textColor = CXNamedColors::Parse(runs[0].look.color);
  if (const QBrush fill = source.format().background(); fill.style() != Qt::NoBrush && fill.isOpaque()) {
    cell.isFilled = true;
    cell.backgroundColor = FromQColor(fill.color());
  }
  // Left is what nobody has chosen. What is typed into an empty cell stands as in the others of its column.
  const Qt::Alignment side = first.blockFormat().alignment();
  cell.hasOwnAlignment = side != Qt::AlignLeft && !cell.text.isEmpty();
  cell.alignment = side & Qt::AlignHCenter ? 1 : side & Qt::AlignRight ? 2 : 0;
  return cell;
}

// Spreadsheets let long words reach into empty columns at the end, which nobody copied for themselves.
int UsedColumns(const QTextTable& source) {
  const auto isUsed = [&](int column) {
    bool isReached = false;
    for (int row = 0; row < source.rows(); ++row) {
      const QTextTableCell cell = source.cellAt(row, column);
      if (cell.column() == column && cell.firstPosition() < cell.lastPosition()) return true;
      isReached = isReached || cell.column() < column;
    }
    return !isReached;
  };
  int columns = source.columns();
  while (columns > 1 && !isUsed(columns - 1)) --columns;
  return columns;
}

std::unique_ptr<CTableObject> TableOf(const QTextTable& source) {
  const int columns = UsedColumns(source);
  std::unique_ptr<CTableObject> table = EmptyCells(source.rows(), columns);
  std::vector<GridRange> merged;
  for (int row = 0; row < source.rows(); ++row)
    for (int column = 0; column < columns; ++column) {
      const QTextTableCell cell = source.cellAt(row, column);
      if (cell.row() != row || cell.column() != column) continue;
      table->Cell(row, column) = CellOf(cell);
      const GridRange range{row, row + cell.rowSpan() - 1, column,
                            std::min(column + cell.columnSpan(), columns) - 1};
      if (!range.IsOneCell()) merged.push_back(range);
    }
  for (const GridRange& range : merged) MergeCells(*table, range);
  AlignAmounts(*table);
  return table;
}

}  // namespace

void ShowMarkup(QTextDocument& document, const std::vector<MarkupRun>& runs) {
  QTextCursor cursor(&document);
  cursor.beginEditBlock();
  cursor.select(QTextCursor::Document);
  cursor.removeSelectedText();
  InsertMarkup(cursor, runs);
  cursor.endEditBlock();
}

void InsertMarkup(QTextCursor cursor, const std::vector<MarkupRun>& runs) {
  cursor.beginEditBlock();
  for (const MarkupRun& run : runs) {
    QString text = run.text;
    cursor.insertText(text.replace(QLatin1String("\r\n"), QLatin1String("\n")),
                      FormatOf(run.look, cursor.document()->defaultFont()));
  }
  cursor.endEditBlock();
}

std::vector<MarkupRun> RunsOf(const QTextDocument& document) {
  return RunsOf(document.begin(), document.end(), SizeOf(QTextCharFormat()));
}

std::vector<MarkupRun> ReadHtml(const QString& html) {
  const DocumentWithoutFiles document(html);
  return RunsOf(document.begin(), document.end(), UsualSizeOf(document));
}

std::vector<HtmlPart> ReadHtmlParts(const QString& html) {
  const DocumentWithoutFiles document(html);
  std::vector<const QTextTable*> tables;
  FindTables(*document.rootFrame(), tables);
  const double usualSize = UsualSizeOf(document);
  std::vector<HtmlPart> parts;
  const auto add = [&](const QTextBlock& first, const QTextBlock& end, const QTextTable* table) {
    std::vector<MarkupRun> words = RunsOf(first, end, usualSize);
    const auto says = [](const MarkupRun& run) { return !run.text.trimmed().isEmpty(); };
    if (std::ranges::none_of(words, says)) return;
    parts.push_back({Trimmed(std::move(words)), table ? TableOf(*table) : nullptr});
  };
  QTextBlock next = document.begin();
  for (const QTextTable* table : tables) {
    const QTextBlock first = document.findBlock(table->firstPosition()),
                     end = document.findBlock(table->lastPosition()).next();
    add(next, first, nullptr);
    add(first, end, table);
    next = end;
  }
  add(next, document.end(), nullptr);
  return parts;
}
