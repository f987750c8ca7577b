#include "view/WordMark.h"

#include <QScrollBar>

#include "document/Selecting.h"
#include "objects/text/CaretPlaces.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/tools/TextTool.h"

namespace {

const QString kName = QStringLiteral("WordMark");

class WordMark final : public QWidget {
public:
  WordMark(CKaliqView& view, ObjectPtr object, const TextPlace& place, const VectorPath& area)
      : QWidget(view.viewport()),
        m_view(view),
        m_object(std::move(object)),
        m_place(place),
        m_area(area.ToPainterPath()) {
    setObjectName(kName);
    setAttribute(Qt::WA_TransparentForMouseEvents);
    setGeometry(view.viewport()->rect());
    connect(&view, &CKaliqView::PlaceChanged, this, [this] {
      setGeometry(m_view.viewport()->rect());
      update();
    });
    connect(&view, &CKaliqView::PageChanged, this, [this] {
      if (m_view.ActivePage().Current() != m_object.get()) deleteLater();
    });
    show();
  }
  const TextPlace& Place() const { return m_place; }
  QRect OnScreen() const {
    const QRect area = ToView().mapRect(m_area.boundingRect()).toAlignedRect();
    return {mapToGlobal(area.topLeft()), area.size()};
  }

protected:
  void paintEvent(QPaintEvent*) override {
    constexpr QColor kMark(255, 200, 0, 120);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setTransform(ToView(), true);
    painter.fillPath(m_area, kMark);
  }

private:
  QTransform ToView() const {
    const QPointF origin = m_view.ToDevice({});
    return QTransform::fromTranslate(origin.x(), origin.y()).scale(m_view.Zoom(), m_view.Zoom());
  }

  CKaliqView& m_view;
  const ObjectPtr m_object;
  const TextPlace m_place;
  const QPainterPath m_area;
};

WordMark* FindMark(const CKaliqView& view) {
  return static_cast<WordMark*>(view.viewport()->findChild<QWidget*>(kName, Qt::FindDirectChildrenOnly));
}

}  // namespace

void MarkWords(CKaliqView& view, const TextPlace& place) {
  qDeleteAll(view.viewport()->findChildren<QWidget*>(kName, Qt::FindDirectChildrenOnly));
  const ObjectPtr object = FindShared(view.ActivePage().State(), place.object);
  if (!object) return;
  const VectorPath area =
      CaretPlaces(object->PlaceText(place.text)).AreaOf(place.start, place.start + place.length);
  view.ScrollIntoView(area.IsEmpty() ? object->GetBoundRect() : Covering(area.Bounds()));
  if (!area.IsEmpty()) new WordMark(view, object, place, area);
}

void MoveOffMarkedWords(const CKaliqView& view, QWidget& dialog) {
  // Its title bar may come later.
  constexpr int kBeside = 30;
  const WordMark* mark = FindMark(view);
  const QRect frame = dialog.frameGeometry();
  if (!mark || !mark->OnScreen().intersects(frame)) return;
  const QRect words = mark->OnScreen().adjusted(-kBeside, -kBeside, kBeside, kBeside);
  if (dialog.underMouse()) {
    // The next click comes where the last one was: the page moves instead.
    const int above = frame.top() - view.viewport()->mapToGlobal(QPoint()).y();
    const int way = words.height() < above ? words.bottom() - frame.top() : words.top() - frame.bottom();
    return view.verticalScrollBar()->setValue(view.verticalScrollBar()->value() + way);
  }
  for (const QPoint place :
       {QPoint(frame.x(), words.bottom()), QPoint(frame.x(), words.top() - frame.height()),
        QPoint(words.right(), frame.y()), QPoint(words.left() - frame.width(), frame.y())})
    if (dialog.screen()->availableGeometry().contains(QRect(place, frame.size()))) return dialog.move(place);
}

void EditMarkedWords(CKaliqView& view) {
  const WordMark* mark = FindMark(view);
  if (!mark) return;
  EditText(view, mark->Place().object, mark->Place().text);
  if (!CInplaceEditor::Current()) return;
  CInplaceEditor::Current()->Mark(mark->Place());
  delete mark;
}
