#include "view/WordMark.h"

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

protected:
  void paintEvent(QPaintEvent*) override {
    constexpr QColor kMark(255, 200, 0, 120);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(m_view.ToDevice({}));
    painter.scale(m_view.Zoom(), m_view.Zoom());
    painter.fillPath(m_area, kMark);
  }

private:
  CKaliqView& m_view;
  const ObjectPtr m_object;
  const TextPlace m_place;
  const QPainterPath m_area;
};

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

void EditMarkedWords(CKaliqView& view) {
  const auto* mark =
      static_cast<WordMark*>(view.viewport()->findChild<QWidget*>(kName, Qt::FindDirectChildrenOnly));
  if (!mark) return;
  EditText(view, mark->Place().object, mark->Place().text);
  if (!CInplaceEditor::Current()) return;
  CInplaceEditor::Current()->Mark(mark->Place());
  delete mark;
}
