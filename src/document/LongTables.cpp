#include "document/LongTables.h"

#include <QObject>

#include "document/Paper.h"
#include "objects/table/TableObject.h"

int RowsBelowPaper(const CTableObject& table, const PageSetup& setup) {
  if (!table.Traits().IsGrid()) return 0;
  const QTransform toPage = table.ToPage();
  const double end = std::ceil(TrueSizeOf(setup).height());
  const TableGrid grid = table.Grid();
  int count = 0;
  for (int row = 0; row < table.RowCount(); ++row) {
    const Rect frame = grid.Cells({row, row, 0, table.ColumnCount() - 1});
    const QRectF onPage = toPage.mapRect(
        QRectF(table.m_rect.left + frame.left, table.m_rect.top + frame.top, frame.Width(), frame.Height()));
    if (onPage.bottom() > end) ++count;
  }
  return count;
}

int RowsBelowPaper(const PageState& page, const PageSetup& setup) {
  int count = 0;
  for (const ObjectPtr& object : page.Objects())
    if (object->m_objectKind == ObjectKind::Table && page.IsVisible(*object) &&
        page.Properties().clipRect.IsEmpty())
      count += RowsBelowPaper(static_cast<const CTableObject&>(*object), setup);
  return count;
}

int RowsBelowPaper(const DocumentContents& contents) {
  int count = 0;
  for (const DocumentContents::PageContents& page : contents.pages)
    count += RowsBelowPaper(*page.state, contents.setup);
  return count;
}

QString WithRowsBelowPaper(const QString& done, int rows) {
  if (rows == 0) return done;
  const QString rest = QObject::tr("%n row(s) of the table lie below the paper.", nullptr, rows);
  return done.isEmpty() ? rest : done + u' ' + rest;
}
