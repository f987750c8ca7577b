#include "controls/ThumbnailList.h"

#include <QAbstractListModel>
#include <QCache>
#include <QDrag>
#include <QKeyEvent>
#include <QMimeData>
#include <QPainter>
#include <QSet>
#include <QStyledItemDelegate>
#include <QThreadPool>

#include "controls/Messages.h"
#include "platform/Attempt.h"

// Hands out pictures as they get ready.
class ThumbnailModel final : public QAbstractListModel {
public:
  ThumbnailModel(QSize pictureSize, QSize room, QWidget* parent)
      : QAbstractListModel(parent),
        m_widget(parent),
        m_pictureSize(pictureSize),
        m_room(room),
        m_pictures(kKeptPictures) {}
  ~ThumbnailModel() override { StopRendering(); }

  void Set(std::vector<Thumbnail> thumbnails) {
    beginResetModel();
    StopRendering();
    ++m_generation;
    m_pictures.clear();
    m_thumbnails = std::move(thumbnails);
    m_isClosed.clear();
    endResetModel();
  }
  bool IsHeading(int row) const { return m_thumbnails[static_cast<size_t>(row)].IsHeading(); }
  bool CanFold(int row) const { return m_isClosed.contains(row); }
  bool IsClosed(int row) const { return m_isClosed.value(row); }
  void SetClosed(int heading, bool isClosed) {
    m_isClosed[heading] = isClosed;
    emit dataChanged(index(heading), index(heading), {Qt::DisplayRole});
  }
  void SetDragData(std::function<QMimeData*(int)> make) { m_dragData = std::move(make); }

  int rowCount(const QModelIndex& parent) const override {
    return parent.isValid() ? 0 : static_cast<int>(m_thumbnails.size());
  }
  QVariant data(const QModelIndex& index, int role) const override {
    const Thumbnail& thumbnail = m_thumbnails[static_cast<size_t>(index.row())];
    if (thumbnail.IsHeading()) return HeadingData(index.row(), role);
    const QString& about = thumbnail.tooltip.isEmpty() ? thumbnail.name : thumbnail.tooltip;
    switch (role) {
      case Qt::DisplayRole:
        return thumbnail.name.isEmpty() ? QVariant() : thumbnail.name;
      case Qt::ToolTipRole:
        return ToolTipOf(about);
      case Qt::AccessibleTextRole:
        return about.isEmpty() ? QString::number(index.row() + 1) : about;
      case Qt::DecorationRole:
        return PictureOf(index.row());
      case Qt::SizeHintRole:
        return m_room;
      case Qt::TextAlignmentRole:
        return static_cast<int>(Qt::AlignHCenter | Qt::AlignTop);
      default:
        return {};
    }
  }
  Qt::ItemFlags flags(const QModelIndex& index) const override {
    if (m_thumbnails[static_cast<size_t>(index.row())].IsHeading()) return Qt::ItemIsEnabled;
    return QAbstractListModel::flags(index) | (m_dragData ? Qt::ItemIsDragEnabled : Qt::NoItemFlags);
  }
  QMimeData* mimeData(const QModelIndexList& indexes) const override {
    return m_dragData && !indexes.isEmpty() ? m_dragData(indexes.first().row()) : nullptr;
  }

private:
  QVariant HeadingData(int row, int role) const {
    switch (role) {
      case Qt::DisplayRole:
        return (!CanFold(row)   ? QString()
                : IsClosed(row) ? QStringLiteral("▸ ")
                                : QStringLiteral("▾ ")) +
               m_thumbnails[static_cast<size_t>(row)].name;
      case Qt::TextAlignmentRole:
        return static_cast<int>(Qt::AlignLeft | Qt::AlignBottom);
      case Qt::FontRole: {
        QFont font = m_widget->font();
        font.setBold(true);
        return font;
      }
      case Qt::SizeHintRole:
        return QSize(static_cast<QAbstractScrollArea*>(m_widget)->viewport()->width() - 1,
                     m_widget->fontMetrics().height() + 14);
      default:
        return {};
    }
  }

  // Some 50 MB at most, at double scale.
  static constexpr int kKeptPictures = 2000;

  void StopRendering() {
    m_pool.clear();
    m_pool.waitForDone();
    m_rendering.clear();
  }

  // A page's white, whatever the window's look, until the picture is there.
  QPixmap EmptyCard() const {
    const qreal scale = m_widget->devicePixelRatioF();
    QPixmap card(m_pictureSize * scale);
    card.setDevicePixelRatio(scale);
    card.fill(Qt::white);
    return card;
  }

  QPixmap PictureOf(int row) const {
    if (const QPixmap* picture = m_pictures.object(row)) return *picture;
    if (!m_rendering.contains(row)) {
      m_rendering.insert(row);
      auto* self = const_cast<ThumbnailModel*>(this);
      const QSize pixels = m_pictureSize * m_widget->devicePixelRatioF();
      // What came into sight last is wanted first.
      m_pool.start(
          [self, row, pixels, generation = m_generation,
           render = m_thumbnails[static_cast<size_t>(row)].render] {
            QImage image;
            Attempt([&] { image = render(pixels); });
            QMetaObject::invokeMethod(self, [=] { self->Take(row, generation, image); });
          },
          ++m_requestCount);
    }
    return EmptyCard();
  }

  void Take(int row, int generation, const QImage& image) {
    if (generation != m_generation) return;
    QPixmap card = EmptyCard();
    if (!image.isNull()) {
      QPainter painter(&card);
      painter.setRenderHint(QPainter::SmoothPixmapTransform);
      QSizeF size = QSizeF(image.size()) / card.devicePixelRatio();
      if (size.width() > m_pictureSize.width() || size.height() > m_pictureSize.height())
        size.scale(m_pictureSize, Qt::KeepAspectRatio);
      const QPointF corner((m_pictureSize.width() - size.width()) / 2,
                           (m_pictureSize.height() - size.height()) / 2);
      painter.drawImage(QRectF(corner, size), image);
    }
    m_rendering.remove(row);
    m_pictures.insert(row, new QPixmap(card));
    emit dataChanged(index(row), index(row), {Qt::DecorationRole});
  }

  QWidget* m_widget;
  const QSize m_pictureSize;
  const QSize m_room;
  std::vector<Thumbnail> m_thumbnails;
  // Of the headings that fold.
  QHash<int, bool> m_isClosed;
  std::function<QMimeData*(int)> m_dragData;
  int m_generation = 0;
  mutable QCache<int, QPixmap> m_pictures;
  mutable QSet<int> m_rendering;
  mutable int m_requestCount = 0;
  mutable QThreadPool m_pool;
};

namespace {

// The frame of the current item goes round its name; without one it would be a speck.
class ThumbnailDelegate final : public QStyledItemDelegate {
  using QStyledItemDelegate::QStyledItemDelegate;

  void initStyleOption(QStyleOptionViewItem* option, const QModelIndex& index) const override {
    QStyledItemDelegate::initStyleOption(option, index);
    if (option->text.isEmpty()) option->state &= ~QStyle::State_HasFocus;
  }
};

}  // namespace

ThumbnailList::ThumbnailList(QSize pictureSize, QWidget* parent, QSize room)
    : QListView(parent),
      m_room(room.isEmpty() ? pictureSize + QSize(10, fontMetrics().height() + 12) : room),
      m_model(new ThumbnailModel(pictureSize, m_room, this)) {
  setViewMode(IconMode);
  setMovement(Static);
  setResizeMode(Adjust);
  setTextElideMode(Qt::ElideRight);
  setIconSize(pictureSize);
  setVerticalScrollMode(ScrollPerPixel);
  setModel(m_model);
  setItemDelegate(new ThumbnailDelegate(this));
  connect(this, &QListView::activated, this,
          [this](const QModelIndex& index) { emit Confirmed(index.row()); });
  connect(this, &QListView::clicked, this, &ThumbnailList::Toggle);
}

ThumbnailList::~ThumbnailList() = default;

void ThumbnailList::SetThumbnails(std::vector<Thumbnail> thumbnails) {
  // A grid would make headings as narrow as pictures, but is quicker for thousands.
  const bool hasHeadings = std::ranges::any_of(thumbnails, &Thumbnail::IsHeading);
  setUniformItemSizes(!hasHeadings);
  setGridSize(hasHeadings ? QSize() : m_room);
  m_isSetting = true;
  m_model->Set(std::move(thumbnails));
  m_isSetting = false;
}

void ThumbnailList::FoldHeadings() {
  bool isFirst = true;
  for (int row = 0; row < m_model->rowCount({}); ++row)
    if (m_model->IsHeading(row)) Fold(row, !std::exchange(isFirst, false));
}

void ThumbnailList::Fold(int heading, bool isClosed) {
  m_model->SetClosed(heading, isClosed);
  for (int row = heading + 1; row < m_model->rowCount({}) && !m_model->IsHeading(row); ++row)
    setRowHidden(row, isClosed);
}

void ThumbnailList::Toggle(const QModelIndex& heading) {
  if (m_model->CanFold(heading.row())) Fold(heading.row(), !m_model->IsClosed(heading.row()));
}

void ThumbnailList::keyPressEvent(QKeyEvent* event) {
  const bool isEnter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
  if (isEnter && m_model->CanFold(currentIndex().row())) return Toggle(currentIndex());
  QListView::keyPressEvent(event);
}

// Otherwise the choice would follow somebody who tries to drag a picture out of a list that gives none.
void ThumbnailList::mouseMoveEvent(QMouseEvent* event) {
  if (dragEnabled() || event->buttons() == Qt::NoButton) QListView::mouseMoveEvent(event);
}

int ThumbnailList::Selected() const {
  const QModelIndexList selected = selectedIndexes();
  return selected.isEmpty() ? -1 : selected.first().row();
}

void ThumbnailList::startDrag(Qt::DropActions) {
  QMimeData* data = m_model->mimeData(selectedIndexes());
  if (!data) return;
  auto* drag = new QDrag(this);
  drag->setMimeData(data);
  drag->setPixmap(QPixmap::fromImage(qvariant_cast<QImage>(data->imageData())));
  drag->setHotSpot({0, 0});
  drag->exec(Qt::CopyAction);
}

void ThumbnailList::SetCurrent(int index) {
  m_isSetting = true;
  setCurrentIndex(m_model->index(index));
  m_isSetting = false;
}

void ThumbnailList::SetDragData(std::function<QMimeData*(int index)> make) {
  setDragEnabled(make != nullptr);
  m_model->SetDragData(std::move(make));
}

// Only entering the list with the keyboard makes an item the current one, but chooses nothing.
void ThumbnailList::selectionChanged(const QItemSelection& selected, const QItemSelection& deselected) {
  QListView::selectionChanged(selected, deselected);
  // A click on a heading selects it as a place, but no picture.
  const QModelIndexList chosen = selected.indexes();
  if (!m_isSetting && !chosen.isEmpty()) emit Chosen(chosen.first().row());
}
