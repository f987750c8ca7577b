#include "interchange/SpreadsheetFile.h"

#include <QCoreApplication>
#include <QFile>
#include <QStringDecoder>

#include "document/EditStep.h"
#include "document/editing/TableEditing.h"
#include "platform/FileReplacement.h"

namespace {

const QByteArray kUtf8Mark = QByteArrayLiteral("\xEF\xBB\xBF");

QString Quoted(QString field) {
  const auto isSpecial = [](QChar sign) {
    return sign == u',' || sign == u'"' || sign == u'\r' || sign == u'\n';
  };
  if (!std::ranges::any_of(field, isSpecial)) return field;
  return u'"' + field.replace(u'"', QLatin1String("\"\"")) + u'"';
}

// Spreadsheets write any of these.
QString Decode(const QByteArray& bytes) {
  const bool looksWide = bytes.size() >= 2 && bytes.size() % 2 == 0 && bytes[0] != 0 && bytes[1] == 0;
  if (looksWide || bytes.startsWith("\xFF\xFE")) return QStringDecoder(QStringDecoder::Utf16LE)(bytes);
  QStringDecoder decoder(QStringDecoder::Utf8);
  const QString text = decoder(bytes);
  return decoder.hasError() ? QString::fromLatin1(bytes) : text;
}

// Merged cells stand once, at their first cell, and the parts of a split cell together.
QString FieldOf(const CTableObject& table, int row, int column) {
  using Kind = TablePart::Kind;
  const std::optional<TablePart> part = table.PartInCell(row, column);
  if (!part) return {};
  if (part->kind == Kind::MergedCell) {
    const GridRange cells = table.CellsOf(*part);
    return cells.firstRow == row && cells.firstColumn == column ? table.TextOf(*part) : QString();
  }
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
    for (const QString& field : line) fields += Quoted(field);
    text += fields.join(u',') + QLatin1String("\r\n");
  }
  if (path.endsWith(QLatin1String(".txt"), Qt::CaseInsensitive))
    return QByteArray(reinterpret_cast<const char*>(text.utf16()), text.size() * 2);
  const bool isNarrow = std::ranges::all_of(text, [](QChar sign) { return sign.unicode() < 0x100; });
  return isNarrow ? text.toLatin1() : kUtf8Mark + text.toUtf8();
}

SpreadsheetFile::Lines SpreadsheetFile::Read(const QByteArray& bytes) {
  Lines lines;
  QStringList line;
  QString field;
  bool isQuoted = false, isEmpty = true;
  // False when no more lines are wanted.
  const auto endLine = [&] {
    if (isEmpty) return false;
    line += std::exchange(field, {});
    lines.push_back(std::exchange(line, {}));
    isEmpty = true;
    return static_cast<int>(lines.size()) < kMostLines;
  };
  const QString text = Decode(bytes);
  for (qsizetype i = 0; i < text.size(); ++i) {
    const QChar sign = text[i];
    const bool isBreak = sign == u'\r' || sign == u'\n';
    if (isBreak && !isQuoted) {
      if (sign == u'\r' && i + 1 < text.size() && text[i + 1] == u'\n') ++i;
      if (!endLine()) return lines;
      continue;
    }
    isEmpty = false;
    const bool isDoubled = sign == u'"' && isQuoted && i + 1 < text.size() && text[i + 1] == u'"';
    if (isDoubled) {
      field += sign;
      ++i;
    } else if (sign == u'"') {
      isQuoted = !isQuoted;
    } else if (sign == u',' && !isQuoted) {
      line += std::exchange(field, {});
    } else {
      field += sign;
    }
  }
  endLine();
  return lines;
}

ImportResult ImportTableData(Page& page, const QString& path,
                             const std::function<bool(int cells)>& mayBeLarge) {
  constexpr int kCellWidth = 40, kCellHeight = 20;
  const CTableObject* former = CurrentTable(page);
  QFile file(path);
  if (!former || !SpreadsheetFile::IsSpreadsheetName(path))
    return {QCoreApplication::translate("SpreadsheetFile", "It is no file of that kind.")};
  if (!file.open(QIODevice::ReadOnly)) return {file.errorString()};
  const SpreadsheetFile::Lines lines = SpreadsheetFile::Read(file.readAll());
  if (lines.empty()) return {QCoreApplication::translate("SpreadsheetFile", "It has no lines of text.")};

  ImportResult result{{}, static_cast<int>(lines.size())};
  for (const QStringList& line : lines)
    result.columns = std::max(result.columns, static_cast<int>(line.size()));
  result.columns = std::min(result.columns, CTableObject::kMostColumns);
  const int cells = result.rows * result.columns;
  if (cells > kManyCells && !mayBeLarge(cells)) return {};
  const int left = former->m_rect.left, top = former->m_rect.top;
  const Rect frame{left, top, left + kCellWidth * result.columns, top + kCellHeight * result.rows};
  auto table = std::make_unique<CTableObject>(TableShape::kPlainTable, result.rows, result.columns, frame);
  for (int row = 0; row < result.rows; ++row) {
    const QStringList& line = lines[static_cast<size_t>(row)];
    for (int column = 0; column < std::min(result.columns, static_cast<int>(line.size())); ++column)
      table->SetTextOf({TablePart::Kind::Cell, row, column}, line[column]);
  }
  table->GrowRowsToText();

  EditStep step(page, QStringLiteral("Import Table"));
  if (!step.MayChange(former->m_id)) return result;
  const int position = page.State().PositionOf(former->m_id);
  const int layer = former->m_layerIndex;
  step.Remove(former->m_id);
  CDiagramObject& added = step.Insert(std::move(table), position);
  added.m_layerIndex = layer;
  step.Select(added.m_id);
  step.Commit();
  return result;
}

QString ExportTableData(const Page& page, const QString& path) {
  const CTableObject* table = CurrentTable(page);
  if (!table || !SpreadsheetFile::IsSpreadsheetName(path))
    return QCoreApplication::translate("SpreadsheetFile", "It is no name for such a file.");
  return ReplaceFile(path, SpreadsheetFile::Write(SpreadsheetFile::LinesOf(*table), path));
}
