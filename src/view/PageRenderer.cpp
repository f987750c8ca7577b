#include "view/PageRenderer.h"

#include <QCoreApplication>
#include <QThread>
#include <QThreadPool>

#include "document/PagePainter.h"
#include "platform/Attempt.h"
#include "platform/Prompts.h"

namespace {

// A multiple of eight, so that patterns of eight device pixels go on from tile to tile.
constexpr int kTileSize = 304;

// Floor, also left of and above the page.
int TileAt(int pixel) { return pixel >= 0 ? pixel / kTileSize : -((-pixel + kTileSize - 1) / kTileSize); }

// The tiles that cover an area of device pixels.
QRect TilesOver(const QRect& area) {
  if (area.isEmpty()) return {};
  return {QPoint(TileAt(area.left()), TileAt(area.top())),
          QPoint(TileAt(area.right()), TileAt(area.bottom()))};
}

QPoint CornerOf(QPoint key) { return key * kTileSize; }

// Threads for what is merely missing; edits may use as many again, so that they never queue behind it.
int MissingLimit() { return std::max(1, QThread::idealThreadCount() - 1); }

// Not the toolkit's own pool, which has to stay free: whoever converts a large picture waits for threads
// there, perhaps while all painters wait for that picture.
QThreadPool& Painters() {
  static QThreadPool pool;
  return pool;
}

QImage EmptyTile() { return QImage(kTileSize, kTileSize, QImage::Format_ARGB32_Premultiplied); }

// For what can't be painted for want of memory. Made while there is some.
const QImage& BlankTile() {
  static const QImage tile = [] {
    QImage blank(kTileSize, kTileSize, QImage::Format_RGB32);
    blank.fill(Qt::white);
    return blank;
  }();
  return tile;
}

// Finished pictures are opaque, and known to be: then they are copied, not blended.
QImage Opaque(QImage picture) {
  picture.reinterpretAsFormat(QImage::Format_RGB32);
  return picture;
}

}  // namespace

PageRenderer::PageRenderer(QObject* parent) : QObject(parent) {
  Painters().setMaxThreadCount(2 * MissingLimit());
  Painters().setExpiryTimeout(-1);
  BlankTile();
}

PageRenderer::~PageRenderer() {
  m_stop.request_stop();
  Painters().waitForDone();
}

// --- What is to be shown ---

void PageRenderer::StartAnew() {
  m_stop.request_stop();
  m_stop = std::stop_source();
  ++m_pictureNumber;
  m_tiles.clear();
  m_tilesInEdit = m_missingUnderWay = 0;
  ForgetLayers();
}

void PageRenderer::SetPage(std::shared_ptr<const PageState> state, const PageSetup& setup,
                           ColorRef deskColor) {
  StartAnew();
  m_former = {};
  m_state = std::move(state);
  m_dragged = nullptr;
  m_setup = setup;
  m_deskColor = deskColor;
  emit Updated(QRect(QPoint(), m_window.size()));
  Schedule();
}

void PageRenderer::SetWindow(double scale, const QRect& window) {
  if (scale != m_scale) {
    if (!m_window.isEmpty()) {
      QImage picture(m_window.size(), QImage::Format_RGB32);
      QPainter painter(&picture);
      Paint(painter, picture.rect());
      painter.end();
      m_former = {picture, m_scale, m_window};
    }
    StartAnew();
    m_scale = scale;
  }
  m_window = window;
  ForgetDistantTiles();
  Schedule();
}

void PageRenderer::Update(std::shared_ptr<const PageState> state, bool isHeld) {
  const PageChange change = ChangeBetween(*m_state, *state);
  m_state = std::move(state);
  m_dragged = nullptr;
  const bool goesOn = std::exchange(m_isInEdit, true) || isHeld;
  if (change.everywhere) {
    ForgetLayers();
    for (Tile& tile : m_tiles) tile.stale = true;
  } else if ((goesOn && m_drag.number == 0) || change.below < m_drag.below || change.above < m_drag.above) {
    m_drag = {++m_drags, change.below, change.above};
  }
  for (const Rect& area : change.areas) MarkStale(area);
  Schedule();
}

void PageRenderer::ShowDragged(std::shared_ptr<const QSet<ObjectId>> objects, Point way) {
  if (!objects && !m_dragged) return;
  const bool isNew = !m_dragged || objects != m_dragged->objects;
  m_dragged = objects ? std::make_shared<const Dragged>(objects, way) : nullptr;
  if (!objects) {
    ForgetLayers();
  } else if (isNew || m_drag.number == 0) {
    const auto isDragged = [&](const ObjectPtr& object) { return objects->contains(object->m_id); };
    const std::vector<ObjectPtr>& all = m_state->Objects();
    m_drag = {++m_drags, static_cast<size_t>(std::ranges::find_if(all, isDragged) - all.begin()),
              static_cast<size_t>(std::find_if(all.rbegin(), all.rend(), isDragged) - all.rbegin())};
  }
  for (Tile& tile : m_tiles) tile.stale = true;
  Schedule();
}

void PageRenderer::EndDrag() {
  ForgetLayers();
  Schedule();
}

void PageRenderer::ForgetLayers() {
  m_drag = {};
  m_isInEdit = false;
  for (Tile& tile : m_tiles)
    if (const auto layers = std::exchange(tile.layers, nullptr); layers && layers->HasAbove())
      tile.stale = true;
}

void PageRenderer::MarkStale(const Rect& area) {
  const auto device = [this](int unit, int margin) { return Truncate(std::floor(unit * m_scale)) + margin; };
  const QRect pixels(QPoint(device(area.left, -1), device(area.top, -1)),
                     QPoint(device(area.right, 1), device(area.bottom, 1)));
  const QRect tiles = TilesOver(pixels);
  for (auto tile = m_tiles.begin(); tile != m_tiles.end(); ++tile)
    if (tiles.contains(tile.key())) tile->stale = true;
}

// --- Order of work ---

QRect PageRenderer::VisibleTiles() const { return TilesOver(m_window); }

QRect PageRenderer::InWindow(QPoint key) const {
  return QRect(CornerOf(key) - m_window.topLeft(), QSize(kTileSize, kTileSize));
}

void PageRenderer::Schedule() {
  if (!m_state || m_window.isEmpty()) return;
  if (m_tilesInEdit == 0) StartEdit();
  int free = MissingLimit() - m_missingUnderWay;
  StartMissing(VisibleTiles(), free);
  // What a scroll will show next.
  if (!IsMissing(VisibleTiles())) StartMissing(VisibleTiles().adjusted(-1, -1, 1, 1), free);
}

void PageRenderer::StartEdit() {
  const QRect visible = VisibleTiles();
  for (auto tile = m_tiles.begin(); tile != m_tiles.end(); ++tile) {
    if (!tile->stale || tile->underWay || tile->picture.isNull()) continue;
    if (!visible.contains(tile.key())) {
      tile->picture = {};
      continue;
    }
    tile->inEdit = true;
    ++m_tilesInEdit;
    Start(tile.key(), *tile);
  }
}

void PageRenderer::StartMissing(const QRect& tiles, int& free) {
  std::vector<QPoint> missing;
  for (int y = tiles.top(); y <= tiles.bottom(); ++y) {
    for (int x = tiles.left(); x <= tiles.right(); ++x) {
      const Tile tile = m_tiles.value({x, y});
      if (tile.picture.isNull() && !tile.underWay) missing.push_back({x, y});
    }
  }
  const auto distance = [this](QPoint key) {
    const QPoint way = InWindow(key).center() - m_focus;
    return QPoint::dotProduct(way, way);
  };
  std::ranges::sort(missing, {}, distance);
  for (size_t i = 0; i < missing.size() && free > 0; ++i, --free) {
    ++m_missingUnderWay;
    Start(missing[i], m_tiles[missing[i]]);
  }
}

void PageRenderer::Start(QPoint key, Tile& tile) {
  tile.underWay = true;
  tile.stale = false;
  const Job job{key,     m_pictureNumber, m_state,   m_setup,     m_deskColor,
                m_scale, m_drag,          m_dragged, tile.layers, m_stop.get_token()};
  const auto work = [this, job] {
    if (job.stop.stop_requested()) return;
    Result result;
    Attempt([&] { result = PaintTile(job); });
    if (result.picture.isNull()) result = {BlankTile(), nullptr};
    QMetaObject::invokeMethod(
        this, [this, key = job.key, number = job.pictureNumber, result] { Finish(key, number, result); },
        Qt::QueuedConnection);
  };
  Painters().start(work, tile.inEdit ? 1 : 0);
}

void PageRenderer::Finish(QPoint key, int pictureNumber, Result result) {
  if (pictureNumber != m_pictureNumber) return;
  Tile& tile = m_tiles[key];
  tile.underWay = false;
  if (result.layers && result.layers->drag == m_drag.number)
    tile.layers = std::move(result.layers);
  else if (result.layers && result.layers->HasAbove())
    tile.stale = true;
  if (tile.inEdit) {
    tile.next = std::move(result.picture);
    if (--m_tilesInEdit == 0) ShowEdit();
  } else {
    --m_missingUnderWay;
    tile.picture = std::move(result.picture);
    emit Updated(InWindow(key));
  }
  Schedule();
  if (IsComplete()) m_former = {};
}

void PageRenderer::ShowEdit() {
  for (Tile& tile : m_tiles) {
    if (!tile.inEdit) continue;
    tile.picture = std::exchange(tile.next, {});
    tile.inEdit = false;
  }
  // Handles of what has changed may lie far beside it.
  emit Updated(QRect(QPoint(), m_window.size()));
}

void PageRenderer::ForgetDistantTiles() {
  const QRect near = VisibleTiles().adjusted(-2, -2, 2, 2);
  m_tiles.removeIf([&](const auto& tile) {
    return !near.contains(tile.key()) && !tile.value().underWay && !tile.value().inEdit;
  });
}

bool PageRenderer::IsMissing(const QRect& tiles) const {
  for (int y = tiles.top(); y <= tiles.bottom(); ++y)
    for (int x = tiles.left(); x <= tiles.right(); ++x)
      if (const auto tile = m_tiles.find({x, y}); tile == m_tiles.end() || tile->picture.isNull())
        return true;
  return false;
}

bool PageRenderer::IsComplete() const {
  const QRect visible = VisibleTiles();
  if (m_tilesInEdit > 0 || IsMissing(visible)) return false;
  for (auto tile = m_tiles.begin(); tile != m_tiles.end(); ++tile)
    if (tile->stale && visible.contains(tile.key())) return false;
  return true;
}

void PageRenderer::WaitUntilComplete() {
  while (m_state && !IsComplete()) {
    Painters().waitForDone();
    QCoreApplication::sendPostedEvents(this, QEvent::MetaCall);
  }
}

// --- Painting ---

namespace {

// The tile as a canvas in page units. What is painted comes so far from where it lies.
void PaintOnTile(QImage& tile, QPoint key, double scale, const std::function<void(Canvas&)>& paint,
                 Point way = {}) {
  QPainter painter(&tile);
  painter.translate(-CornerOf(key));
  painter.scale(scale, scale);
  painter.translate(way.x, way.y);
  Canvas canvas(painter);
  const ShownPrompts prompts;
  paint(canvas);
}

}  // namespace

std::shared_ptr<const PageRenderer::Layers> PageRenderer::PaintLayers(const Job& job) {
  const PageState& state = *job.state;
  const std::span objects(state.Objects());
  auto layers = std::make_shared<Layers>();
  layers->drag = job.drag.number;
  layers->below = EmptyTile();
  layers->below.fill(ToQColor(ToArgb(job.deskColor)));
  PaintOnTile(layers->below, job.key, job.scale, [&](Canvas& canvas) {
    DrawPage(canvas, job.setup, state.Properties().pageColor);
    PaintObjects(canvas, state, job.drag.number ? objects.first(job.drag.below) : objects, job.stop);
  });
  if (job.drag.above == 0) return layers;
  layers->above = EmptyTile();
  layers->above.fill(Qt::transparent);
  PaintOnTile(layers->above, job.key, job.scale,
              [&](Canvas& canvas) { PaintObjects(canvas, state, objects.last(job.drag.above), job.stop); });
  return layers;
}

// Finds the extents of all objects, which keep them. Every tile begins with others: if all began with the
// lowest object, they would wait for one another at each further one.
void PageRenderer::Measure(const Job& job) {
  constexpr size_t kPlaces = 64;
  const std::vector<ObjectPtr>& objects = job.state->Objects();
  const size_t first = objects.size() * (qHash(job.key) % kPlaces) / kPlaces;
  for (size_t i = 0; i < objects.size() && !job.stop.stop_requested(); ++i) {
    const CDiagramObject& object = *objects[(first + i) % objects.size()];
    if (job.state->IsVisible(object)) object.PaintedExtent(*job.state);
  }
}

// What lies between the layers. Objects that are dragged as a whole may have others between them.
void PageRenderer::PaintChanging(QImage& picture, const Job& job) {
  const auto isDragged = [&](const ObjectPtr& object) {
    return job.dragged && job.dragged->objects->contains(object->m_id);
  };
  const std::vector<ObjectPtr>& objects = job.state->Objects();
  const auto end = objects.end() - static_cast<ptrdiff_t>(job.drag.above);
  for (auto from = objects.begin() + static_cast<ptrdiff_t>(job.drag.below); from != end;) {
    const bool areDragged = isDragged(*from);
    const auto to =
        std::find_if(from, end, [&](const ObjectPtr& object) { return isDragged(object) != areDragged; });
    PaintOnTile(
        picture, job.key, job.scale,
        [&](Canvas& canvas) { PaintObjects(canvas, *job.state, std::span(from, to), job.stop); },
        areDragged ? job.dragged->way : Point());
    from = to;
  }
}

PageRenderer::Result PageRenderer::PaintTile(const Job& job) {
  const Drag& drag = job.drag;
  const bool hasLayers = job.layers && job.layers->drag == drag.number;
  if (!hasLayers) Measure(job);
  const std::shared_ptr<const Layers> layers = hasLayers ? job.layers : PaintLayers(job);
  if (drag.number == 0) return {Opaque(layers->below), nullptr};

  QImage picture = layers->below.copy();
  PaintChanging(picture, job);
  if (layers->HasAbove()) QPainter(&picture).drawImage(0, 0, layers->above);
  return {Opaque(picture), layers};
}

void PageRenderer::PaintStandIn(QPainter& painter, const QRect& part) const {
  painter.fillRect(part, ToQColor(ToArgb(m_deskColor)));
  painter.save();
  painter.translate(-m_window.topLeft());
  painter.scale(m_scale, m_scale);
  if (m_state) {
    Canvas canvas(painter);
    DrawPage(canvas, m_setup, m_state->Properties().pageColor);
  }
  painter.restore();
  if (m_former.picture.isNull()) return;
  const double grown = m_scale / m_former.scale;
  const QRectF area(QPointF(m_former.window.topLeft()) * grown - m_window.topLeft(),
                    QSizeF(m_former.window.size()) * grown);
  painter.drawImage(area, m_former.picture);
}

void PageRenderer::Paint(QPainter& painter, const QRect& part) const {
  const QRect tiles = TilesOver(part.translated(m_window.topLeft()));
  painter.save();
  painter.setClipRect(part);
  if (IsMissing(tiles)) PaintStandIn(painter, part);
  for (int y = tiles.top(); y <= tiles.bottom(); ++y) {
    for (int x = tiles.left(); x <= tiles.right(); ++x) {
      const auto tile = m_tiles.find({x, y});
      if (tile != m_tiles.end() && !tile->picture.isNull())
        painter.drawImage(InWindow({x, y}).topLeft(), tile->picture);
    }
  }
  painter.restore();
}
