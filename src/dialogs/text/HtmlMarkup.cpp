#include "dialogs/text/HtmlMarkup.h"

#include <QTextBlock>
#include <QTextCursor>
#include <QTextList>
#include <QTextTable>

#include "objects/text/XNamedColors.h"

namespace {

QTextCharFormat FormatOf(const MarkupLook& look) {
  QTextCharFormat format;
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

MarkupLook LookOf(const QTextCharFormat& format) {
  MarkupLook look;
  look.bold = format.fontWeight() >= QFont::DemiBold;
  look.italic = format.fontItalic();
  look.underline = format.fontUnderline();
  look.struck = format.fontStrikeOut();
  look.raised = format.verticalAlignment() == QTextCharFormat::AlignSuperScript;
  look.lowered = format.verticalAlignment() == QTextCharFormat::AlignSubScript;
  look.face = format.fontFamilies().toStringList().value(0);
  if (format.hasProperty(QTextFormat::ForegroundBrush)) look.color = format.foreground().color().name();
  look.link = format.anchorHref();
  return look;
}

void Add(std::vector<MarkupRun>& runs, const QString& text, const MarkupLook& look) {
  if (text.isEmpty()) return;
  if (!runs.empty() && runs.back().look == look)
    runs.back().text += text;
  else
    runs.push_back({text, look});
}

const QString kBreak = QStringLiteral("\r\n"), kTab = QStringLiteral("\t");

// Of a table.
bool AreInOneRow(const QTextBlock& a, const QTextBlock& b) {
  const QTextTable* table = QTextCursor(b).currentTable();
  if (!table || QTextCursor(a).currentTable() != table) return false;
  const QTextTableCell first = table->cellAt(a.position()), second = table->cellAt(b.position());
  return first != second && first.row() == second.row();
}

// The bullet or number of a list, as letters.
QString MarkOf(const QTextBlock& block) {
  const QTextList* list = block.textList();
  if (!list) return {};
  const bool isNumbered = list->format().style() <= QTextListFormat::ListDecimal;
  QString mark = isNumbered ? list->itemText(block) : QStringLiteral("\u2022");
  // Where words run to the left, the toolkit has turned it round for painting.
  if (mark.startsWith(u'.')) mark = mark.sliced(1) + u'.';
  return mark + u' ';
}

// In the letters that follow, but no link and neither bold nor underlined.
MarkupLook LookOfMark(const QTextBlock& block) {
  const MarkupLook first =
      block.begin().atEnd() ? MarkupLook() : LookOf(block.begin().fragment().charFormat());
  MarkupLook look;
  look.face = first.face;
  if (first.link.isEmpty()) look.color = first.color;
  return look;
}

// Texts may come from anywhere, and name any file for a style sheet or a background.
class DocumentWithoutFiles final : public QTextDocument {
  QVariant loadResource(int, const QUrl&) override { return {}; }
};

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
    cursor.insertText(text.replace(QLatin1String("\r\n"), QLatin1String("\n")), FormatOf(run.look));
  }
  cursor.endEditBlock();
}

std::vector<MarkupRun> RunsOf(const QTextDocument& document) {
  std::vector<MarkupRun> runs;
  for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
    // What lies between two blocks has no look of its own.
    const MarkupLook look = runs.empty() ? MarkupLook() : runs.back().look;
    if (block != document.begin()) Add(runs, AreInOneRow(block.previous(), block) ? kTab : kBreak, look);
    Add(runs, MarkOf(block), LookOfMark(block));
    for (auto fragment = block.begin(); !fragment.atEnd(); ++fragment) {
      QString text = fragment.fragment().text();
      text.replace(QChar::LineSeparator, QLatin1String("\r\n"));
      text.remove(QChar::ObjectReplacementCharacter);
      Add(runs, text, LookOf(fragment.fragment().charFormat()));
    }
  }
  return runs;
}

std::vector<MarkupRun> ReadHtml(const QString& html) {
  DocumentWithoutFiles document;
  document.setHtml(html);
  return RunsOf(document);
}
