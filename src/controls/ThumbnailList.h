#pragma once

#include <functional>
#include <vector>

#include <QImage>
#include <QListView>

class QMimeData;
class ThumbnailModel;

// One picture of a gallery or library.
struct Thumbnail {
  QString name;
  QString tooltip;
  // Paints or loads the picture, at most that many pixels large. Runs on other threads, so it may only read
  // what never changes. A null picture leaves the place empty.
  std::function<QImage(QSize pixels)> render;

  // Stands across the list above what follows and can't be chosen.
  static Thumbnail Heading(const QString& text) { return {text, {}, {}}; }
  bool IsHeading() const { return !render; }
};

// Pictures in a grid. Only those in sight are made, on other threads, so that hundreds appear at once.
class ThumbnailList : public QListView {
  Q_OBJECT

public:
  // In pixels of the window. `room` is what a picture takes up with its name; without one it is a little more
  // than the picture.
  explicit ThumbnailList(QSize pictureSize, QWidget* parent = nullptr, QSize room = {});
  ~ThumbnailList() override;

  void SetThumbnails(std::vector<Thumbnail> thumbnails);
  // From now on a click on a heading, or Enter, hides and shows what stands below it. Only the first is open.
  void FoldHeadings();
  // The row that the keyboard is at; -1 for none.
  int Current() const { return currentIndex().row(); }
  // The row that is marked as chosen; -1 for none.
  int Selected() const;
  // Goes to a row without a signal to listeners.
  void SetCurrent(int index);
  // Lets pictures be dragged out of the list. The image that is among the data hangs at the pointer by its
  // top left corner.
  void SetDragData(std::function<QMimeData*(int index)> make);

signals:
  // By mouse or keys.
  void Chosen(int index);
  // Double-click or Enter.
  void Confirmed(int index);

protected:
  void keyPressEvent(QKeyEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void startDrag(Qt::DropActions) override;
  void selectionChanged(const QItemSelection& selected, const QItemSelection& deselected) override;

private:
  void Fold(int heading, bool isClosed);
  void Toggle(const QModelIndex& heading);

  const QSize m_room;
  ThumbnailModel* m_model;
  bool m_isSetting = false;
};
