/*
 * Lists the brushes of each kind, loads the outlines of those that come from files and puts them
 * into strokes. kLibraries ties a kind to its names, its file and the last style that is painted
 * by code; styles after that are records of the file. OutlinesIn keeps what it has read until the
 * file changes. TakeBrush sets a chosen brush, TakeOutlineFromLibrary fills in a missing outline,
 * and OutlineOf does so on a copy for painting.
 */
#include "objects/curve/BrushLibrary.h"

#include <mutex>

#include <QDateTime>
#include <QFileInfo>
#include <QHash>
#include <QObject>

#include "objects/curve/BentOutline.h"
#include "platform/LibraryFolders.h"
#include "platform/PathRecords.h"

namespace {

// Here and in the tables below, a name's place from 1 is the style number that strokes keep. A row
// put in between would turn brushes into others.
constexpr BrushStyleRow kCalligraphyStyles[] = {
    {"Tapered"},
    {"Round"},
    {"Pinched"},
    {"Swell"},
    {"Half Taper"},
    {"Widening"},
    {"Capsule"},
    {"Pointed"},
    {"Wedge"},
    {"Broad Nib", 0.8f},
    {"Band"},
    {"Beaded"},
    {"Comet", 1},
    {"Long Tail"},
    {"Glow"},
    {"Glow Taper"},
    {"Echo", 2.2f},
    {"Hatched Echo", 1.6f},
    {"Light Hatch", 1.5f},
    {"Dark Hatch", 1.5f},
    {"Five Lines", 2.3f},
    {"Shaded Band", 2.3f},
    {"Nine Lines", 2.3f},
    {"Seven Lines", 2.3f},
    {"Shaded Lens", 1},
    {"Tube Lens", 1.25f},
    {"Edged Band", 1.1f},
    {"Edged Band with Spine", 1.1f},
    {"Taper Ribbon"},
    {"Lens Ribbon"},
};

constexpr BrushStyleRow kArtisticStyles[] = {
    {"Ink Stroke"}, {"Flourish"},  {"Charcoal"}, {"Dry Brush"}, {"Leaf"},     {"Vine"},
    {"Arrow"},      {"Feather"},   {"Ribbon"},   {"Rope"},      {"Pearls"},   {"Waves"},
    {"Brackets"},   {"Two Lines"}, {"Chalk"},    {"Marker"},    {"Laurel"},   {"Ivy"},
    {"Lace"},       {"Chain"},     {"Seam"},     {"Wheat"},     {"Scallops"}, {"Meander"},
};

// The first ten are painted by code, so the eleventh is record 1 of the file.
constexpr BrushStyleRow kBristleStyles[] = {
    {"Round Brush"},   {"Closing Brush"},
    {"Wet Brush"},     {"Comet Brush"},
    {"Bundle"},        {"Flat Brush"},
    {"Shaded Bundle"}, {"Shaded Closing Brush"},
    {"Shaded Brush"},  {"Shaded Flat Brush"},
    {"Fan Brush"},     {"Split Brush"},
    {"Frayed Brush"},  {"Braid"},
    {"Ripples"},       {"Curls"},
    {"Sketch"},        {"Hatching"},
};

// Twenty are painted by code here, and record 1 is the twenty-first name.
constexpr BrushStyleRow kScatterStyles[] = {
    {"Discs"},       {"Diagonal Dots"}, {"Petals"},       {"Leaves"},      {"Twists"},     {"Rosettes"},
    {"Stars"},       {"Upright Dots"},  {"Fir Trees", 1}, {"Daisies"},     {"Asters"},     {"Roses"},
    {"Bubbles", 1},  {"Spikes"},        {"Bursts"},       {"Pebbles"},     {"Sprouts"},    {"Blades"},
    {"Grass", 1.8f}, {"Lenses"},        {"Round Stars"},  {"Hearts"},      {"Snowflakes"}, {"Paws"},
    {"Notes"},       {"Confetti"},      {"Clovers"},      {"Butterflies"}, {"Balloons"},   {"Drops"},
    {"Fish"},        {"Sparkles"},
};

struct Library {
  BrushKind kind;
  // The last style that code paints.
  int lastCoded;
  // Null for a kind whose styles are all painted by code.
  const char* file;
  std::span<const BrushStyleRow> styles;
};
constexpr Library kLibraries[] = {
    {BrushKind::Calligraphy, std::size(kCalligraphyStyles), nullptr, kCalligraphyStyles},
    {BrushKind::Artistic, 0, "\\Brushes\\Artistic\\Artistic.bsh", kArtisticStyles},
    {BrushKind::Bristle, 10, "\\Brushes\\Bristle\\bristle.bsh", kBristleStyles},
    {BrushKind::Scatter, 20, "\\Brushes\\Scatter\\Scatter.bsh", kScatterStyles},
};

// Null for a kind without a row, which callers have to check.
const Library* FindLibrary(BrushKind kind) {
  const auto library = std::ranges::find(kLibraries, kind, &Library::kind);
  return library == std::end(kLibraries) ? nullptr : library;
}

struct KeptOutline {
  int id;
  BrushOutline outline;
};
using KeptOutlines = std::shared_ptr<const std::vector<KeptOutline>>;

bool IsSymbolFile(const QString& path) { return path.endsWith(QLatin1String(".sbm"), Qt::CaseInsensitive); }

KeptOutlines ReadOutlines(const QString& path) {
  std::vector<KeptOutline> outlines;
  if (IsSymbolFile(path)) {
    for (SymbolPathRecord& record : ReadSymbolRecords(path)) {
      const RectF bounds = record.path.Bounds();
      // Moves the symbol to the origin, because the width and height passed on describe a box that
      // starts there. Brush records bring their own size.
      record.path.Translate(-bounds.x, -bounds.y);
      outlines.push_back(
          {record.id, BrushOutline(WithHolesReversed(record.path), bounds.width, bounds.height)});
    }
  } else {
    for (BrushPathRecord& record : ReadBrushRecords(path))
      outlines.push_back({record.id, BrushOutline(std::move(record.path), record.width, record.height)});
  }
  return std::make_shared<const std::vector<KeptOutline>>(std::move(outlines));
}

KeptOutlines OutlinesIn(const QString& path) {
  struct Known {
    QDateTime modified;
    qint64 size = -1;
    KeptOutlines outlines;
  };
  // Held while a file is read too, so two threads don't read the same one at once or change the
  // table together.
  static std::mutex mutex;
  static QHash<QString, Known> files;
  const QFileInfo info(path);
  // An empty list and not a null pointer, so callers can go through the result without a check.
  if (path.isEmpty() || !info.isFile()) return std::make_shared<const std::vector<KeptOutline>>();
  const std::scoped_lock lock(mutex);
  // A new entry has a size of −1, which no file has, so the first call reads it.
  Known& known = files[path];
  if (known.modified != info.lastModified() || known.size != info.size())
    known = {info.lastModified(), info.size(), ReadOutlines(path)};
  // Shares the list. A caller that still goes through it keeps it alive, even if a changed file
  // replaces the entry meanwhile.
  return known.outlines;
}

}  // namespace

std::span<const BrushStyleRow> BrushStyles(BrushKind kind) {
  const Library* library = FindLibrary(kind);
  return library ? library->styles : std::span<const BrushStyleRow>();
}

QString BrushFileOf(BrushKind kind) {
  const Library* library = FindLibrary(kind);
  return library ? QString::fromLatin1(library->file) : QString();
}

std::vector<LibraryBrush> BrushesOf(BrushKind kind) {
  std::vector<LibraryBrush> brushes;
  const Library* library = FindLibrary(kind);
  if (!library) return brushes;
  const int shipped = static_cast<int>(library->styles.size());
  for (int i = 0; i < std::min(library->lastCoded, shipped); ++i)
    brushes.push_back({QObject::tr(library->styles[static_cast<size_t>(i)].name), i + 1});
  const KeptOutlines outlines = OutlinesIn(FindStoredFile(BrushFileOf(kind)));
  for (const auto& [id, outline] : *outlines) {
    // Bristle record 3 becomes style 13, "Frayed Brush". Record 9 becomes 19, one more than the 18
    // names, and is listed as "Own Brush 1".
    const int style = library->lastCoded + id;
    // An id below 1 would land on the number of a style that code paints, or on none.
    if (outline.IsEmpty() || id < 1) continue;
    const QString name = style <= shipped ? QObject::tr(library->styles[static_cast<size_t>(style) - 1].name)
                                          : QObject::tr("Own Brush %1").arg(style - shipped);
    brushes.push_back({name, style, id, outline});
  }
  return brushes;
}

// The first record with this id counts; without one the outline is empty.
BrushOutline FindBrushOutline(const QString& storedFile, int recordId) {
  const KeptOutlines outlines = OutlinesIn(FindStoredFile(storedFile));
  for (const auto& [id, outline] : *outlines)
    if (id == recordId) return outline;
  return {};
}

void TakeBrush(BrushStrokeStyle& stroke, BrushKind kind, const LibraryBrush& brush) {
  stroke.m_brushKind = kind;
  stroke.m_brushStyle = brush.style;
  // A brush without an outline comes from no file, so the stroke must not keep the name of an
  // earlier one.
  stroke.m_brushFile = brush.outline.IsEmpty() ? QString() : BrushFileOf(kind);
  stroke.m_brushRecordId = brush.recordId;
  stroke.m_brushOutline = brush.outline;
}

// True as well for a kind without a row or file, as no outline could be found for it. For artistic
// brushes the last coded style is 0, so theirs always come from the file.
bool IsPaintedByCode(const BrushStrokeStyle& stroke) {
  const Library* library = FindLibrary(stroke.m_brushKind);
  return !library || !library->file ||
         (stroke.m_brushStyle >= 1 && stroke.m_brushStyle <= library->lastCoded);
}

void TakeOutlineFromLibrary(BrushStrokeStyle& stroke, const QString& otherFile, int otherRecordId) {
  // An outline that the stroke already carries wins over the library, so a changed file doesn't
  // alter it.
  if (IsPaintedByCode(stroke) || !stroke.m_brushOutline.IsEmpty()) return;
  const Library* library = FindLibrary(stroke.m_brushKind);
  QString file = stroke.m_brushFile;
  int id = stroke.m_brushRecordId;
  const bool isSymbol = stroke.m_brushKind == BrushKind::Scatter && stroke.m_brushStyle == kSymbolStyle;
  // The other file is taken only if its type suits the stroke: symbols for the symbol style,
  // brushes for the rest.
  const bool isOther =
      isSymbol ? IsSymbolFile(otherFile) : otherFile.endsWith(QLatin1String(".bsh"), Qt::CaseInsensitive);
  // The stroke's own file goes first, then the other one, then the library's, where the record
  // follows from the style: scatter style 21 is record 1.
  if (file.isEmpty() && isOther) {
    file = otherFile;
    id = otherRecordId;
  } else if (file.isEmpty()) {
    file = QString::fromLatin1(library->file);
    id = stroke.m_brushStyle - library->lastCoded;
  }
  const BrushOutline found = FindBrushOutline(file, id);
  // Nothing is changed until an outline is found, so a failed search leaves file and record as
  // they were.
  if (found.IsEmpty()) return;
  stroke.m_brushFile = file;
  stroke.m_brushRecordId = id;
  stroke.m_brushOutline = found;
}

BrushOutline OutlineOf(const BrushStrokeStyle& stroke) {
  if (IsPaintedByCode(stroke)) return {};
  // Fills in a copy, so that asking for the outline doesn't change the stroke.
  BrushStrokeStyle whole = stroke;
  TakeOutlineFromLibrary(whole, {}, 0);
  return whole.m_brushOutline;
}

BrushSettings BrushSettingsOf(const CCurveObject& curve) {
  return {curve.BrushStroke(), curve.m_outlineAlpha};
}

void GiveBrush(CCurveObject& curve, const BrushSettings& brush) {
  // Bristle strokes keep their opacity in the outline's alpha. The clamp comes before the cast, as
  // 300 would otherwise wrap to 44. On leaving the bristle kind, the alpha goes back to opaque, or
  // the new brush would inherit it.
  if (brush.m_brushKind == BrushKind::Bristle)
    curve.m_outlineAlpha = static_cast<std::uint8_t>(std::clamp(brush.m_paintOpacity, 0, 255));
  else if (curve.m_brushKind == BrushKind::Bristle)
    curve.m_outlineAlpha = 255;
  // Has to come last: it overwrites the kind that the test above still reads as the old one.
  curve.BrushStroke() = brush;
}
