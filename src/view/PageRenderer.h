#pragma once

#include <memory>
#include <stop_token>

#include <QHash>
#include <QImage>
#include <QObject>
#include <QSet>

#include "document/PageChange.h"
#include "document/PageSetup.h"

// The picture of a page in its window, made of tiles that a pool of threads paints. The window's thread only
// copies finished tiles, so neither it nor the mouse ever waits for a long paint.
//
// Tiles are a grid over the page at the current scale, counted from the page's corner in device pixels. So
// scrolling needs no new picture but at the edges, and what lies just outside the window is painted ahead.
// What one edit changes appears at once, when its last tile is finished. After a new scale the former picture
// stands in, scaled, for tiles that are still missing.
class PageRenderer final : public QObject {
  Q_OBJECT

public:
  explicit PageRenderer(QObject* parent = nullptr);
  ~PageRenderer() override;

  // Another page, or another sheet under it: nothing of the old picture stays.
  void SetPage(std::shared_ptr<const PageState> state, const PageSetup& setup, ColorRef deskColor);
  // The same page after an edit, or during one that will show further states while the mouse is held.
  void Update(std::shared_ptr<const PageState> state, bool isHeld = false);
  // The objects show so far from where they lie, until the next Update(): a page full of them needn't be made
  // anew at every move of the mouse. Null for none.
  void ShowDragged(std::shared_ptr<const QSet<ObjectId>> objects, Point way);
  // Lets go of the pictures kept for a drag, and paints again what was put together of them.
  void EndDrag();

  // Device pixels a page unit, and what the window shows, in device pixels from the page's corner.
  void SetWindow(double scale, const QRect& window);
  // Tiles near that point of the window come first.
  void SetFocus(QPoint point) { m_focus = point; }

  // The painter counts in device pixels of the window.
  void Paint(QPainter& painter, const QRect& part) const;

  bool IsComplete() const;
  void WaitUntilComplete();

signals:
  // In device pixels of the window.
  void Updated(QRect part);

private:
  // What lies below and above the changing objects while a drag is under way.
  struct Layers {
    int drag = 0;
    QImage below;
    QImage above;

    // Letters have other edges on a picture that one sees through than on the page itself.
    bool HasAbove() const { return !above.isNull(); }
  };
  struct Tile {
    QImage picture;  // null until it was painted once
    QImage next;     // waits for the other tiles of its edit
    std::shared_ptr<const Layers> layers;
    bool stale = true;  // the page has changed since it was painted
    bool underWay = false;
    bool inEdit = false;  // belongs to the edit that is being painted
  };
  // An edit that goes on: the same objects of the drawing order change from state to state.
  struct Drag {
    int number = 0;  // 0 for none
    size_t below = 0;
    size_t above = 0;
  };
  // Objects that are dragged as a whole.
  struct Dragged {
    std::shared_ptr<const QSet<ObjectId>> objects;
    Point way;
  };
  // All that a thread needs to paint a tile.
  struct Job {
    QPoint key;
    int pictureNumber = 0;
    std::shared_ptr<const PageState> state;
    PageSetup setup;
    ColorRef deskColor = 0;
    double scale = 1;
    Drag drag;
    std::shared_ptr<const Dragged> dragged;
    std::shared_ptr<const Layers> layers;
    std::stop_token stop;
  };
  struct Result {
    QImage picture;
    std::shared_ptr<const Layers> layers;
  };
  // The picture before the scale changed.
  struct Former {
    QImage picture;
    double scale = 1;
    QRect window;
  };

  static Result PaintTile(const Job& job);
  static std::shared_ptr<const Layers> PaintLayers(const Job& job);
  static void PaintChanging(QImage& picture, const Job& job);
  static void Measure(const Job& job);

  void StartAnew();
  void ForgetLayers();
  void MarkStale(const Rect& area);
  // Gives the pool what is to be painted next.
  void Schedule();
  void StartEdit();
  void StartMissing(const QRect& tiles, int& free);
  void Start(QPoint key, Tile& tile);
  void Finish(QPoint key, int pictureNumber, Result result);
  void ShowEdit();
  void ForgetDistantTiles();
  bool IsMissing(const QRect& tiles) const;
  void PaintStandIn(QPainter& painter, const QRect& part) const;
  QRect VisibleTiles() const;
  QRect InWindow(QPoint key) const;

  std::shared_ptr<const PageState> m_state;
  PageSetup m_setup;
  ColorRef m_deskColor = 0xFFFFFF;
  double m_scale = 1;
  QRect m_window;
  QPoint m_focus;

  QHash<QPoint, Tile> m_tiles;
  Former m_former;
  // Results that belong to an older one are dropped.
  int m_pictureNumber = 0;
  std::stop_source m_stop;
  int m_tilesInEdit = 0;
  int m_missingUnderWay = 0;

  // An edit has shown a state of the page. Most commands end with their first one and need no layers.
  bool m_isInEdit = false;
  Drag m_drag;
  int m_drags = 0;
  std::shared_ptr<const Dragged> m_dragged;  // null for none
};
