#include "app/StatusBar.h"

#include <QApplication>
#include <QKeyEvent>
#include <QPainter>
#include <QStyle>

#include "controls/Icons.h"
#include "view/KaliqView.h"
#include "view/StatusTexts.h"
#include "view/ToolFactory.h"

void StatusPart::resizeEvent(QResizeEvent* event) {
  m_isTight = false;
  QLabel::resizeEvent(event);
}

void StatusPart::paintEvent(QPaintEvent* event) {
  constexpr int kIcon = 16, kGap = 4;
  if (m_icon.isNull()) return QLabel::paintEvent(event);
  m_isTight |= kIcon + kGap + fontMetrics().horizontalAdvance(text()) > width();
  if (m_isTight) return QLabel::paintEvent(event);
  QPainter painter(this);
  m_icon.paint(&painter, {0, (height() - kIcon) / 2, kIcon, kIcon});
  style()->drawItemText(&painter, rect().adjusted(kIcon + kGap, 0, 0, 0), Qt::AlignVCenter, palette(), true,
                        text(), foregroundRole());
}

StatusBar::StatusBar(CKaliqView& view)
    : m_view(view),
      m_mouse(AddPart("MousePosition", 2)),
      m_object(AddPart("ObjectFrame", 5)),
      m_layer(AddPart("SelectionLayer", 3)),
      m_capsLock(AddLock("CapsLock", "CAP")),
      m_numLock(AddLock("NumLock", "NUM")),
      m_scrollLock(AddLock("ScrollLock", "SCRL")) {
  m_mouse->SetIcon(ThemeIcon(QStringLiteral("pointer")));
  connect(&view, &CKaliqView::MouseMoved, this,
          [this](PointF at) { m_mouse->setText(MousePositionText(at, Measure::Current())); });
  // An older message would hide what the tool does.
  connect(&view, &CKaliqView::ToolChanged, this, [this](ToolId tool) {
    if (!ToolHint(tool).isEmpty()) clearMessage();
  });
  qApp->installEventFilter(this);
}

StatusPart* StatusBar::AddPart(const char* name, int share) {
  auto* part = new StatusPart;
  part->setTextFormat(Qt::PlainText);
  part->setObjectName(QString::fromLatin1(name));
  part->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
  addWidget(part, share);
  return part;
}

QLabel* StatusBar::AddLock(const char* name, const char* text) {
  auto* lock = new QLabel(tr(text));
  lock->setObjectName(QString::fromLatin1(name));
  lock->setEnabled(false);
  addPermanentWidget(lock);
  return lock;
}

void StatusBar::ShowSelection() {
  const Page& page = m_view.ActivePage();
  const QString hint = ToolHint(m_view.CurrentToolId());
  m_object->SetIcon(ThemeIcon(hint.isEmpty() ? QStringLiteral("snap-bounding-box-corners") : QString()));
  m_object->setText(hint.isEmpty() ? ObjectStatusText(page, Measure::Current()) : hint);
  m_layer->setText(SelectionLayerText(page));
}

// The toolkit doesn't tell the locks' state, but every key brings it along: as it was before the key.
bool StatusBar::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() == QEvent::KeyPress && watched->isWindowType()) {
    constexpr quint32 kCapsBit = 1 << 1, kNumBit = 1 << 4;
    const auto& key = static_cast<const QKeyEvent&>(*event);
    const quint32 state = key.nativeModifiers();
    m_capsLock->setEnabled(bool(state & kCapsBit) != (key.key() == Qt::Key_CapsLock));
    m_numLock->setEnabled(bool(state & kNumBit) != (key.key() == Qt::Key_NumLock));
    if (key.key() == Qt::Key_ScrollLock) m_scrollLock->setEnabled(!m_scrollLock->isEnabled());
  }
  return QStatusBar::eventFilter(watched, event);
}
