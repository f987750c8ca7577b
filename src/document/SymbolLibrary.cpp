#include "document/SymbolLibrary.h"

#include <QFileInfo>
#include <QObject>

#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "platform/LibraryFolders.h"
#include "platform/PathBooleans.h"
#include "platform/PathRecords.h"

namespace {

QString FileOf(const QString& category) {
  return QStringLiteral("%1/%2.%3")
      .arg(QLatin1String(kSymbolLibrary), category, QLatin1String(kSymbolExtension));
}

// Where areas overlap they are one. Those that lie wholly in another are holes, as eyes in a face.
VectorPath UnitedWithHoles(const std::vector<VectorPath>& areas) {
  std::vector<RectF> boxes;
  for (const VectorPath& area : areas) boxes.push_back(area.Bounds());
  const auto isWithin = [&](size_t inner, size_t outer) {
    constexpr double kSeen = 0.5;
    const RectF &box = boxes[inner], around = boxes[outer].Inflated(1, 1);
    return around.Contains({box.x, box.y}) && around.Contains({box.Right(), box.Bottom()}) &&
           PathArea(CombinePaths(areas[inner], areas[outer], PathOperation::Subtract)) < kSeen;
  };
  std::vector<std::vector<VectorPath>> levels;
  for (size_t i = 0; i < areas.size(); ++i) {
    size_t level = 0;
    for (size_t other = 0; other < areas.size(); ++other)
      // The later of two alike is the hole.
      if (other != i && isWithin(i, other) && (other < i || !isWithin(other, i))) ++level;
    levels.resize(std::max(levels.size(), level + 1));
    levels[level].push_back(areas[i]);
  }
  VectorPath united;
  for (const std::vector<VectorPath>& level : levels) united.Append(UnitePaths(level));
  return united;
}

}  // namespace

QStringList SymbolCategories() {
  QStringList categories;
  for (const QString& file :
       LibraryFiles(QLatin1String(kSymbolLibrary), QLatin1String(kSymbolExtension), false))
    categories += QFileInfo(file).completeBaseName();
  return categories;
}

std::vector<LibrarySymbol> SymbolsOf(const QString& category) {
  const QString file = FindLibraryFile(FileOf(category));
  if (file.isEmpty()) return {};
  std::vector<LibrarySymbol> symbols;
  for (SymbolPathRecord& record : ReadSymbolRecords(file))
    if (!record.path.IsEmpty()) symbols.push_back({ToStoredPath(file), record.id, std::move(record.path)});
  return symbols;
}

QString SaveSelectionAsSymbol(const Page& page) {
  VectorPath lines;
  std::vector<VectorPath> areas;
  Rect bounds;
  for (const ObjectPtr& object : page.SelectedObjects()) {
    if (!Kinds(Can::Reshape).Has(object->m_objectKind)) continue;
    // Symbols are filled and have no lines of their own.
    const ObjectPtr shown = WithLineAsArea(object);
    const VectorPath outline = OutlineOnPage(*shown);
    VectorPath area;
    area.SetRule(outline.Rule());
    for (const PathFigure& figure : outline.Figures())
      (figure.isClosed ? area : lines).Append(VectorPath(figure));
    if (!area.IsEmpty()) areas.push_back(std::move(area));
    bounds = bounds.United(shown->GetBoundRect());
  }
  VectorPath outline = areas.size() > 1 ? UnitedWithHoles(areas)
                       : areas.empty()  ? VectorPath()
                                        : areas.front();
  outline.Append(lines);
  if (outline.IsEmpty()) return QObject::tr("Only shapes and curves can be kept as a symbol.");
  if (outline.PointCount() >= kMostRecordPoints)
    return QObject::tr("The outline has too many points for a symbol.");
  outline.Translate(static_cast<float>(-bounds.left), static_cast<float>(-bounds.top));
  const QString file = OwnLibraryFile(FileOf(QLatin1String(kOwnSymbols)));
  if (file.isEmpty()) return QObject::tr("The folder for your symbols can't be made.");
  return AppendSymbolRecord(file, {GetMaxSymbolRecordId(file) + 1, outline});
}

bool DeleteSymbol(const LibrarySymbol& symbol) {
  const QString file = FindStoredFile(symbol.file);
  const QString waste = QStringLiteral("%1/%2 %3.%4")
                            .arg(QFileInfo(file).path(), QFileInfo(file).completeBaseName(),
                                 QString::number(symbol.id), QLatin1String(kSymbolExtension));
  if (!IsOwnLibraryFile(file) || QFile::exists(waste)) return false;
  if (!AppendSymbolRecord(waste, {symbol.id, symbol.outline}).isEmpty()) return false;
  if (QFile::moveToTrash(waste)) return ClearSymbolRecord(file, symbol.id).isEmpty();
  QFile::remove(waste);
  return false;
}
