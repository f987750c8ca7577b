#include "objects/base/EffectPictures.h"
#include "objects/base/FillPainter.h"
#include "objects/base/FlowerMotifs.h"
#include "objects/base/PatternCells.h"
#include "platform/LibraryFolders.h"
#include "platform/PathRecords.h"
#include "platform/PathUtilities.h"

namespace {

constexpr int kFirstHatch = 55;
constexpr int kLastHatch = 63;
constexpr int kFirstHatchStyle = 8;

bool IsFlower(const CDiagramObject& object) {
  return object.m_patternKind >= kFirstFlower && object.m_patternKind <= kLastFlower;
}

// The cells that cover the object: their places follow from column and row, so that painting a part of the
// object gives the same pattern as painting all of it.
struct PatternGrid {
  PatternGrid(const CDiagramObject& object, const RectF& frame) : frame(frame) {
    const bool isSymbol = object.m_patternKind == kSymbolPattern;
    const float gap = isSymbol ? 1.25f : 1.0f;
    stepX = std::max(1.0f, std::trunc(static_cast<float>(object.m_patternCellWidth) * gap));
    stepY = std::max(1.0f, std::trunc(static_cast<float>(object.m_patternCellHeight) * gap));
    start = {std::trunc(frame.x), std::trunc(frame.y)};
    const float shift = isSymbol ? static_cast<float>(object.m_patternOffsetAmount) : 0;
    // The offset is a place on the page; the cells go on from there to both sides.
    if (object.m_patternOffsetDirection == 1) start.x = shift + std::floor((frame.x - shift) / stepX) * stepX;
    if (object.m_patternOffsetDirection == 2) start.y = shift + std::floor((frame.y - shift) / stepY) * stepY;
    rows = Truncate(std::ceil((frame.Bottom() - start.y) / stepY));
    const int columns = Truncate(std::ceil((frame.Right() - start.x) / stepX));
    // More to the right and below, for what stands about its place and reaches in from there.
    const int beyond = isSymbol || IsFlower(object) ? 2 : 0;
    cells = {0, 0, columns + beyond, rows + beyond};
  }

  // Calls `use` with the place, row and running number of each cell that the area touches.
  void ForEach(const RectF& area, float reach, auto use) const {
    const auto cellAt = [](float value, int first, int last) {
      return std::clamp(Truncate(value), first, last);
    };
    const int left = cellAt(std::floor((area.x - reach - start.x) / stepX), cells.left, cells.right);
    const int right = cellAt(std::ceil((area.Right() + reach - start.x) / stepX), cells.left, cells.right);
    const int top = cellAt(std::floor((area.y - reach - start.y) / stepY), cells.top, cells.bottom);
    const int bottom = cellAt(std::ceil((area.Bottom() + reach - start.y) / stepY), cells.top, cells.bottom);
    for (int column = left; column < right; ++column)
      for (int row = top; row < bottom; ++row)
        use(PointF{start.x + static_cast<float>(column) * stepX, start.y + static_cast<float>(row) * stepY},
            row, column * rows + row);
  }

  RectF frame;
  PointF start;
  float stepX;
  float stepY;
  // Those whose places lie on the object. Cells are numbered by them.
  int rows;
  // The columns and rows that there are.
  Rect cells;
};

void PaintCells(Canvas& canvas, const CDiagramObject& object, const PatternGrid& grid) {
  Pen pen(ToArgb(object.m_outlineColor), PatternLineWidth(object));
  const SolidBrush brush{ToArgb(object.m_secondColor)};
  const int width = std::max(1, object.m_patternCellWidth), height = std::max(1, object.m_patternCellHeight);
  for (const PatternStep& step : PatternCell(object.m_patternKind, width, height)) {
    VectorPath all;
    grid.ForEach(canvas.VisibleArea(), 10, [&](PointF at, int, int) {
      VectorPath cell = step.path;
      cell.Translate(at.x, at.y);
      all.Append(cell);
    });
    if (step.isDotted) {
      pen.dashCap = LineCap::Round;
      pen.dashes = Dashes::kDot;
    }
    if (step.paint != PatternStep::Paint::Stroke) canvas.Fill(all, brush);
    if (step.paint != PatternStep::Paint::Fill) canvas.Stroke(all, pen);
  }
}

void PaintFlowers(Canvas& canvas, const CDiagramObject& object, const PatternGrid& grid) {
  const float reach = static_cast<float>(std::max(object.m_patternCellWidth, object.m_patternCellHeight));
  grid.ForEach(canvas.VisibleArea(), reach, [&](PointF at, int row, int number) {
    const float shift = (row & 1) != 0 ? static_cast<float>(object.m_patternCellWidth / 2) : 0;
    PaintFlower(canvas, object, at + PointF{shift, 0}, (number & 1) == 0);
  });
}

// One symbol of the pattern, turned and bent as the object asks.
VectorPath SymbolTile(const VectorPath& symbol, const CDiagramObject& object, PointF at) {
  VectorPath tile = symbol;
  tile.Translate(at.x, at.y);
  FitPathToWidth(tile, at, static_cast<float>(object.m_patternCellWidth));
  const bool follows = object.m_patternFollowsObject != 0;
  if (follows && object.m_cornerMode == CornerMode::Skew) {
    const RectF box = tile.Bounds();
    const std::array<PointF, 4> corners = MapCornersToRect(object, at, box.width, box.height);
    tile.Warp(box, corners[0], corners[1], corners[2], corners[3]);
  }
  if (const float skew = static_cast<float>(object.m_patternSkew); skew != 0) {
    const RectF box = tile.Bounds();
    tile.Warp(box, {box.x + skew, box.y}, {box.Right() + skew, box.y}, {box.x, box.Bottom()},
              {box.Right(), box.Bottom()});
  }
  const int turn = object.m_patternRotation != 0 ? object.m_patternRotation : follows ? object.m_rotation : 0;
  if (turn != 0) tile.Rotate(static_cast<float>(turn), at);
  return tile;
}

void PaintSymbols(Canvas& canvas, const CDiagramObject& object, const PatternGrid& grid) {
  if (object.m_patternOutline.IsEmpty()) return;
  // All stand at whole units, so that one tile serves for every place.
  const VectorPath plain = SymbolTile(object.m_patternOutline.Path(), object, {});
  std::array<VectorPath, 2> tile{plain, plain};
  if (object.m_patternMirror != 0) MirrorPathHorizontally(tile[0]);
  std::array<VectorPath, 2> tiles;
  const float reach = 2 * static_cast<float>(std::max(object.m_patternCellWidth, object.m_patternCellHeight));
  grid.ForEach(canvas.VisibleArea(), reach, [&](PointF at, int row, int number) {
    const float shift = (row & 1) != 0 ? static_cast<float>(object.m_patternCellWidth / 2) : 0;
    VectorPath placed = tile[number & 1];
    placed.Translate(at.x + shift, at.y);
    tiles[number & 1].Append(placed);
  });
  const std::array colors{ToArgb(object.m_secondColor), ToArgb(object.m_fillColor)};
  for (size_t i = 0; i < tiles.size(); ++i) {
    canvas.Fill(tiles[i], SolidBrush{colors[i]});
    canvas.Stroke(tiles[i], Pen(colors[i], object.m_growth));
  }
}

void PaintEachCell(Canvas& canvas, const CDiagramObject& object, const PatternGrid& grid) {
  if (object.m_patternKind == kSymbolPattern) {
    PaintSymbols(canvas, object, grid);
  } else if (IsFlower(object)) {
    PaintFlowers(canvas, object, grid);
  } else {
    PaintCells(canvas, object, grid);
  }
}

// --- Fine patterns: cells by the thousand are a picture of a few that repeats ---

bool IsFine(const Canvas& canvas, const PatternGrid& grid) {
  constexpr float kManyCells = 600;
  // Of cells that are large there a window shows few.
  constexpr float kWindow = 1e6f;
  float area = grid.frame.width * grid.frame.height;
  if (!canvas.IsVector()) area = std::min(area, kWindow / (canvas.Scale() * canvas.Scale()));
  return area > kManyCells * grid.stepX * grid.stepY;
}

QImage PaintPart(const CDiagramObject& object, PatternGrid grid, const RectF& part, QSize pixels) {
  QImage picture(pixels, QImage::Format_ARGB32_Premultiplied);
  if (picture.isNull()) return picture;
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  painter.scale(pixels.width() / double{part.width}, pixels.height() / double{part.height});
  painter.translate(-part.x, -part.y);
  Canvas canvas(painter);
  if (!object.m_noOutline) canvas.GoWithStroke(object.m_outlineWidth);
  // Cells go on around it. What reaches in from farther away lies below the marks of those.
  constexpr int kAround = 3;
  grid.cells = Rect{0, 0, qRound(part.width / grid.stepX), qRound(part.height / grid.stepY)}.Inflated(
      kAround, kAround);
  PaintEachCell(canvas, object, grid);
  return picture;
}

// So many repeats that they are next to whole pixels.
int RepeatsInPicture(float pixels) {
  constexpr int kMost = 16;
  constexpr float kBetter = 0.02f, kLongest = 600;
  int best = 1;
  float least = 1;
  for (int count = 1; count <= kMost && (count == 1 || static_cast<float>(count) * pixels < kLongest);
       ++count) {
    const float length = static_cast<float>(count) * pixels, off = std::abs(length - std::round(length));
    if (off > least - kBetter) continue;
    best = count;
    least = off;
  }
  return best;
}

// Programs that show a PDF paint a picture again for each place where it stands.
QImage Repeated(const QImage& cells) {
  constexpr int kLeast = 400;
  const auto enlarged = [](int side) { return side * ((kLeast - 1) / side + 1); };
  QImage picture(enlarged(cells.width()), enlarged(cells.height()), cells.format());
  if (picture.isNull()) return cells;
  picture.fill(Qt::transparent);
  QPainter(&picture).fillRect(picture.rect(), QBrush(cells));
  return picture;
}

void PaintFineCells(Canvas& canvas, const CDiagramObject& object, const PatternGrid& grid) {
  // Flowers and symbols differ from row to row and from column to column.
  const float apart = object.m_patternKind == kSymbolPattern || IsFlower(object) ? 2 : 1;
  RectF part{grid.start.x, grid.start.y, apart * grid.stepX, apart * grid.stepY};
  const RectF all = grid.frame.Inflated(1, 1);
  constexpr float kTooSmall = 2;
  if (std::max(grid.stepX, grid.stepY) * canvas.Scale() < kTooSmall) {
    // Nobody could tell the cells apart.
    const QImage cell = PaintPart(object, grid, part, {8, 8});
    const QImage mean = cell.scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    return canvas.Fill(all, SolidBrush{mean.pixel(0, 0)});
  }
  // Lines need more dots on paper than photos.
  const float scale = (canvas.IsVector() ? 2 : 1) * SoftPictureScale(canvas, part);
  part.width *= static_cast<float>(RepeatsInPicture(part.width * scale));
  part.height *= static_cast<float>(RepeatsInPicture(part.height * scale));
  const QSize pixels(std::max(qRound(part.width * scale), 1), std::max(qRound(part.height * scale), 1));
  const PointF corner = canvas.OnWholePixel(grid.start);
  canvas.Fill(all, TextureBrush{Picture(Repeated(PaintPart(object, grid, part, pixels))),
                                {},
                                QTransform::fromScale(1 / scale, 1 / scale) *
                                    QTransform::fromTranslate(corner.x, corner.y)});
}

}  // namespace

std::array<PointF, 4> MapCornersToRect(const CDiagramObject& object, PointF centre, float width,
                                       float height) {
  const Rect bounds = object.UprightBounds();
  const RectF box = ToFloat(bounds).MovedBy(-object.Origin().x, -object.Origin().y);
  std::array<PointF, 4> corners = object.m_cornerHandles;
  if (box.IsEmpty()) return corners;
  for (PointF& corner : corners) {
    const PointF away = corner - box.Centre();
    corner = centre + PointF{away.x * width / box.width, away.y * height / box.height};
  }
  return corners;
}

float PatternLineWidth(const CDiagramObject& object) {
  constexpr float kShareOfCell = 1 / 20.f, kLeast = 2;
  const auto side = static_cast<float>(std::min(object.m_patternCellWidth, object.m_patternCellHeight));
  return std::min(object.m_outlineWidth, std::max(kShareOfCell * side, kLeast * object.m_growth));
}

void PaintPatternFill(Canvas& canvas, const CDiagramObject& object, const VectorPath& area) {
  if (object.m_patternKind >= kFirstHatch && object.m_patternKind <= kLastHatch) {
    canvas.Fill(area, HatchBrush{object.m_patternKind - kFirstHatch + kFirstHatchStyle,
                                 ToArgb(object.m_secondColor), ToArgb(object.m_fillColor)});
    return;
  }
  if (object.m_innerColor != kNoGround) canvas.Fill(area, SolidBrush{ToArgb(object.m_innerColor)});
  const PatternGrid grid(object, object.OutlinePath()->Bounds());
  const CanvasState state(canvas);
  canvas.Clip(area, ClipMode::Intersect);
  if (IsFine(canvas, grid))
    PaintFineCells(canvas, object, grid);
  else
    PaintEachCell(canvas, object, grid);
}
