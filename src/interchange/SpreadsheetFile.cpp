/*
 * Carries tables between the page and text files or clipboards, by way of Lines, which hold a list
 * of fields for each line. Reading finds the separator, splits the text, joins a title to its
 * table and cuts what is too long, in that order. Writing takes the fields from the cells, quotes
 * them where needed and encodes them by the ending of the name. Import fills a table apart from
 * the page and only then puts it in place of the former one, so that an early return leaves the
 * cells alone.
 */
#include "interchange/SpreadsheetFile.h"

#include <QFile>
#include <QObject>
#include <QRegularExpression>

#include "document/EditStep.h"
#include "document/editing/CellCopies.h"
#include "document/editing/CellReplacing.h"
#include "document/editing/TableEditing.h"
#include "document/editing/Typing.h"
#include "platform/FileReplacement.h"
#include "platform/TextDecoding.h"

namespace {

const QByteArray kUtf8Mark = QByteArrayLiteral("\xEF\xBB\xBF");

// Of a file, in bytes: many times what its first lines need.
constexpr qsizetype kMostRead = 4'000'000;

// What parts fields; where two part as many lines, the first does.
constexpr QStringView kSeparators = u";\t,";

// Quotes within are doubled, so that Split can tell them from the closing one: 5" becomes "5""".
QString Quoted(QString field, QStringView separators) {
  const auto isSpecial = [separators](QChar sign) {
    return separators.contains(sign) || sign == u'"' || sign == u'\r' || sign == u'\n';
  };
  if (!std::ranges::any_of(field, isSpecial)) return field;
  return u'"' + field.replace(u'"', QLatin1String("\"\"")) + u'"';
}

// Without fields where a line is empty, and with no more than show that it is too long. Clipboards quote
// whole fields only, so that quotes within one are its own.
SpreadsheetFile::Lines Split(const QString& text, QChar separator, bool quotesAnywhere) {
  SpreadsheetFile::Lines lines;
  QStringList line;
  QString field;
  bool isQuoted = false, isEmpty = true, isFieldStart = true;
  const auto endField = [&] {
    if (line.size() <= CTableObject::kMostColumns) line += field;
    field.clear();
  };
  const auto take = [&](QChar sign) {
    // Further letters are dropped but still read, so that the end of the field is found.
    if (field.size() < kMostLetters) field += sign;
  };
  const auto endLine = [&] {
    // An empty line gets no fields at all, unlike a line with one empty field, which is written as
    // two quotes. CutLines and JoinTitle depend on that difference.
    if (!isEmpty) endField();
    lines.push_back(std::exchange(line, {}));
    isEmpty = isFieldStart = true;
  };
  for (qsizetype i = 0; i < text.size(); ++i) {
    const QChar sign = text[i];
    const bool isBreak = sign == u'\r' || sign == u'\n';
    if (isBreak && !isQuoted) {
      if (sign == u'\r' && i + 1 < text.size() && text[i + 1] == u'\n') ++i;
      endLine();
      continue;
    }
    isEmpty = false;
    const bool isDoubled = sign == u'"' && isQuoted && i + 1 < text.size() && text[i + 1] == u'"';
    // Read and reset before the branches: without quotesAnywhere, only the first sign of a field
    // may open quotes.
    const bool startsField = std::exchange(isFieldStart, false);
    if (isDoubled) {
      take(sign);
      ++i;
    } else if (sign == u'"' && (quotesAnywhere || isQuoted || startsField)) {
      isQuoted = !isQuoted;
    } else if (sign == separator && !isQuoted) {
      endField();
      isFieldStart = true;
    } else {
      take(sign);
    }
  }
  // For a last line without a break. After a final break isEmpty is still true, so that no extra
  // line arises. Quotes left open run to the end of the text.
  if (!isEmpty) endLine();
  return lines;
}

// Takes the lines away that are not wanted, and counts those with texts.
int CutLines(SpreadsheetFile::Lines& lines) {
  const auto end = std::ranges::find_if(lines, &QStringList::isEmpty);
  const size_t count =
      std::min(static_cast<size_t>(end - lines.begin()), static_cast<size_t>(SpreadsheetFile::kMostLines));
  const auto rest = lines.begin() + static_cast<std::ptrdiff_t>(count);
  const auto leftOut =
      std::count_if(rest, lines.end(), [](const QStringList& line) { return !line.isEmpty(); });
  lines.resize(count);
  return static_cast<int>(leftOut);
}

bool IsParted(const QStringList& line) { return line.size() > 1; }

// Empty lines end a table, but don't part it from what stands above it.
void JoinTitle(SpreadsheetFile::Lines& lines) {
  const auto table = std::ranges::find_if(lines, IsParted);
  // Only above the first line with two fields or more: a title, an empty line and a table become
  // title and table. A text without such a line keeps its empty lines.
  if (table != lines.end()) lines.erase(std::remove(lines.begin(), table, QStringList()), table);
}

// Some files say in their first line what parts the fields.
std::optional<QChar> TakeSeparatorLine(QString& text) {
  static const QRegularExpression kHint(QStringLiteral("^sep=([^\r\n])(\r\n?|\n|$)"),
                                        QRegularExpression::CaseInsensitiveOption);
  const QRegularExpressionMatch hint = kHint.match(text);
  if (!hint.hasMatch()) return {};
  text.remove(0, hint.capturedLength());
  return hint.capturedView(1).front();
}

// Parted by what parts most lines: many texts hold a comma or a semicolon.
SpreadsheetFile::Lines SplitAsMeant(const QString& text) {
  SpreadsheetFile::Lines best;
  // Below zero, so that the first separator is taken even where nothing is parted, and each line
  // with text becomes one field.
  std::ptrdiff_t most = -1;
  for (const QChar separator : kSeparators) {
    SpreadsheetFile::Lines lines = Split(text, separator, true);
    const std::ptrdiff_t parted = std::ranges::count_if(lines, IsParted);
    if (parted <= most) continue;
    most = parted;
    best = std::move(lines);
  }
  return best;
}

// Merged cells stand once, at their first cell, and the parts of a split cell together.
QString FieldOf(const CTableObject& table, int row, int column) {
  using Kind = TablePart::Kind;
  const std::optional<TablePart> part = table.PartInCell(row, column);
  if (!part) return {};
  const GridRange cells = table.CellsOf(*part);
  // The other cells of a merged range stay empty, so that every line keeps one field for each
  // column.
  if (cells.firstRow != row || cells.firstColumn != column) return {};
  if (part->kind != Kind::SplitCell) return table.TextOf(*part);
  QStringList texts;
  for (const SplitCell& split : table.m_splitCells)
    if (split.row == row && split.column == column && !split.text.isEmpty()) texts += split.text;
  return texts.join(u' ');
}

}  // namespace

bool SpreadsheetFile::IsSpreadsheetName(const QString& path) {
  return path.endsWith(QLatin1String(".csv"), Qt::CaseInsensitive) ||
         path.endsWith(QLatin1String(".txt"), Qt::CaseInsensitive);
}

SpreadsheetFile::Lines SpreadsheetFile::LinesOf(const CTableObject& table) {
  Lines lines;
  for (int row = 0; row < table.RowCount(); ++row) {
    QStringList fields;
    for (int column = 0; column < table.ColumnCount(); ++column) fields += FieldOf(table, row, column);
    lines.push_back(fields);
  }
  return lines;
}

QByteArray SpreadsheetFile::Write(const Lines& lines, const QString& path) {
  QString text;
  for (const QStringList& line : lines) {
    QStringList fields;
    // All three separators count, though only commas are written: SplitAsMeant tries each, and
    // bare semicolons in fields could win over the commas.
    for (const QString& field : line) fields += Quoted(field, kSeparators);
    // Nothing at all would end the list.
    const bool isEmpty = fields.size() == 1 && fields[0].isEmpty();
    text += (isEmpty ? QStringLiteral("\"\"") : fields.join(u',')) + QLatin1String("\r\n");
  }
  if (path.endsWith(QLatin1String(".txt"), Qt::CaseInsensitive))
    return QByteArray(reinterpret_cast<const char*>(text.utf16()), text.size() * 2);
  const bool isNarrow = std::ranges::all_of(text, [](QChar sign) { return sign.unicode() < 0x100; });
  return isNarrow ? text.toLatin1() : kUtf8Mark + text.toUtf8();
}

SpreadsheetFile::Lines SpreadsheetFile::Read(const QByteArray& bytes, int* leftOut) {
  const QByteArray rest = bytes.sliced(std::min(bytes.size(), kMostRead));
  QString text = DecodeWords(bytes.first(bytes.size() - rest.size()));
  const std::optional<QChar> separator = TakeSeparatorLine(text);
  Lines lines = separator ? Split(text, *separator, true) : SplitAsMeant(text);
  // Has to come before CutLines, which would otherwise end the table at the empty line below its
  // title.
  JoinTitle(lines);
  const int cut = CutLines(lines);
  // What lies beyond the limit is never split, so its line feeds are counted, and one more for its
  // last line.
  if (leftOut) *leftOut = cut + (rest.isEmpty() ? 0 : static_cast<int>(rest.count('\n')) + 1);
  return lines;
}

// Line breaks within a field become single line feeds, and Quoted puts such a field in quotes,
// since a bare break would end the line.
QString SpreadsheetFile::ToTabbedText(const Lines& lines) {
  QStringList written;
  for (const QStringList& line : lines) {
    QStringList fields;
    for (const QString& field : line)
      fields += Quoted(QString(field).replace(QLatin1String("\r\n"), QLatin1String("\n")), u"\t");
    written += fields.join(u'\t');
  }
  return written.join(u'\n');
}

SpreadsheetFile::Lines SpreadsheetFile::ReadTabbedText(const QString& text) {
  // A quote inside an unquoted field stays a letter here, so that 5" wide is read as it stands.
  Lines lines = Split(text, u'\t', false);
  for (QStringList& line : lines)
    for (QString& field : line) field = ToStoredWords(ToTypedWords(field));
  return lines;
}

ImportResult ImportTableData(Page& page, const QString& path,
                             const std::function<bool(int cells)>& mayBeLarge) {
  const CTableObject* former = ShownTable(page, IsTableWith<&TableTraits::IsGrid>);
  QFile file(path);
  if (!former || !SpreadsheetFile::IsSpreadsheetName(path))
    return {QObject::tr("It is no file of that kind.")};
  if (!file.open(QIODevice::ReadOnly)) return {file.errorString()};
  // Tells why not.
  if (!EditStep(page).MayChange(former->m_id)) return {};
  ImportResult result;
  const SpreadsheetFile::Lines lines = SpreadsheetFile::Read(file.readAll(), &result.linesLeftOut);
  if (lines.empty()) return {QObject::tr("It has no lines of text.")};

  result.rows = static_cast<int>(lines.size());
  for (const QStringList& line : lines)
    result.columns = std::max(result.columns, static_cast<int>(line.size()));
  // Split lets one field more than that through, which is dropped here.
  result.columns = std::min(result.columns, CTableObject::kMostColumns);
  const int cells = result.rows * result.columns;
  // Like a refusal by MayChange, this leaves the error empty and rows at 0. A finished import has
  // at least one row.
  if (cells > kManyCells && !mayBeLarge(cells)) return {};
  const std::unique_ptr<CTableObject> plain = EmptyCells(result.rows, result.columns);
  for (int row = 0; row < result.rows; ++row) {
    const QStringList& line = lines[static_cast<size_t>(row)];
    // Lines may differ in length; the cells beyond the end of a shorter one stay as EmptyCells
    // made them.
    for (int column = 0; column < std::min(result.columns, static_cast<int>(line.size())); ++column)
      plain->SetTextOf({TablePart::Kind::Cell, row, column}, line[column]);
  }
  AlignAmounts(*plain);
  ReplaceCells(page, *former, *plain);
  return result;
}

QString ExportTableData(const Page& page, const QString& path) {
  const CTableObject* table = ShownTable(page, IsTableWith<&TableTraits::IsGrid>);
  if (!table || !SpreadsheetFile::IsSpreadsheetName(path))
    return QObject::tr("It is no name for such a file.");
  return ReplaceFile(path, SpreadsheetFile::Write(SpreadsheetFile::LinesOf(*table), path));
}
