#pragma once

#include <functional>
#include <vector>

#include <QStringList>

#include "document/Page.h"

class CTableObject;

// Tables as lines of fields between commas, as spreadsheets write them. Semicolons and tabs are read, too:
// what parts most lines does it. Fields that hold any of these, quotes or line breaks stand in quotes.
namespace SpreadsheetFile {

using Lines = std::vector<QStringList>;

// By the ending of the name: ".csv" has a byte for each character where that can hold the text, else UTF-8;
// ".txt" is UTF-16.
bool IsSpreadsheetName(const QString& path);

// What the table's cells and headings show.
Lines LinesOf(const CTableObject& table);
QByteArray Write(const Lines& lines, const QString& path);

// Up to the first empty line below the first fields, and no more than that many. `leftOut` counts the lines
// with texts after them.
constexpr int kMostLines = 500;
Lines Read(const QByteArray& bytes, int* leftOut = nullptr);

// What a clipboard of cells holds: tabs between the fields of a line.
QString ToTabbedText(const Lines& lines);
Lines ReadTabbedText(const QString& text);

}  // namespace SpreadsheetFile

struct ImportResult {
  // Empty when that went well, else the reason; then the page is as before.
  QString error;
  int rows = 0;
  int columns = 0;
  int linesLeftOut = 0;
};

// The file's lines as a plain table in place of the current one. Where it has many cells, nothing happens
// unless `mayBeLarge` says so. Columns become wider for long words.
ImportResult ImportTableData(Page& page, const QString& path,
                             const std::function<bool(int cells)>& mayBeLarge);
// Empty when that went well, else the reason.
QString ExportTableData(const Page& page, const QString& path);
