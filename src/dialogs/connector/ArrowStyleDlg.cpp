#include "dialogs/connector/ArrowStyleDlg.h"

#include <QObject>

#include "controls/FormDialog.h"
#include "controls/PaintedIcon.h"
#include "platform/Canvas.h"

namespace {

using A = ArrowheadStyle;
using F = Fields<A>;

constexpr int kNone = 1, kUsualSize = 6;
constexpr const char* kStyleNames[] = {"None", "Filled", "Hollow", "Notched", "Bulging", "Round"};

// A level line with the start's arrowhead at the left or the end's at the right.
void PaintLine(QPainter& painter, const QRectF& box, const A& arrows, bool isStart, Argb color) {
  constexpr float kMargin = 4;
  A shown = arrows;
  (isStart ? shown.m_endArrowStyle : shown.m_startArrowStyle) = kNone;
  Pen pen(color, 2);
  AddArrowheads(pen, shown);
  VectorPath line;
  const auto y = static_cast<float>(box.center().y());
  line.AddLine({static_cast<float>(box.left()) + kMargin, y}, {static_cast<float>(box.right()) - kMargin, y});
  Canvas(painter).Stroke(line, pen);
}

template <bool isStart>
void PaintPreview(QPainter& painter, const QRectF& box, const A& arrows) {
  PaintLine(painter, box, arrows, isStart, 0xFF000000);
}

std::vector<FormOption> Styles(int firstButton, bool isStart) {
  std::vector<FormOption> options;
  for (int i = 0; i < static_cast<int>(std::size(kStyleNames)); ++i) {
    FormOption option{kStyleNames[i], kNone + i, firstButton + i};
    option.picture = PaintedIcon([=](QPainter& painter, const QRectF& box, const QColor& ink) {
      const int style = kNone + i;
      PaintLine(painter, box, {false, false, style, style, 5, 5, 5, 5}, isStart, ink.rgba());
    });
    options.push_back(option);
  }
  return options;
}

// An arrowhead needs a size, and a line without one has none. Who chooses one for a curve wants to see it.
void FollowStyle(int before, int style, int& width, int& length, bool& isOn) {
  if (style == before) return;
  isOn = isOn || style != kNone;
  if (style == kNone)
    width = length = 0;
  else if (width == 0 || length == 0)
    width = length = kUsualSize;
}

void FollowStyles(const A& before, A& now) {
  FollowStyle(before.m_startArrowStyle, now.m_startArrowStyle, now.m_startArrowWidth, now.m_startArrowLength,
              now.m_startArrowOn);
  FollowStyle(before.m_endArrowStyle, now.m_endArrowStyle, now.m_endArrowWidth, now.m_endArrowLength,
              now.m_endArrowOn);
}

}  // namespace

bool EditArrowheads(QWidget* parent, std::vector<A>& each, size_t shown) {
  constexpr QSize kButton{44, 22}, kPreview{150, 44};
  constexpr int kLargest = 50;
  const std::vector<Field<A>> fields{
      F::Heading("Begin Arrowhead"),
      F::Pictures<&A::m_startArrowStyle>("", 3, kButton, Styles(1008, true)),
      F::Number<&A::m_startArrowLength>(1346, "Length:", 0, kLargest),
      F::Number<&A::m_startArrowWidth>(1345, "Width:", 0, kLargest),
      F::Preview(1004, kPreview, PaintPreview<true>),
      F::Check<&A::m_startArrowOn>(1633, "Apply to Curve"),
      F::NextColumn(),
      F::Heading("End Arrowhead"),
      F::Pictures<&A::m_endArrowStyle>("", 3, kButton, Styles(1014, false)),
      F::Number<&A::m_endArrowLength>(1608, "Length:", 0, kLargest),
      F::Number<&A::m_endArrowWidth>(1347, "Width:", 0, kLargest),
      F::Preview(1005, kPreview, PaintPreview<false>),
      F::Check<&A::m_endArrowOn>(1634, "Apply to Curve"),
  };
  const std::vector<A> before = each;
  const auto follow = [last = each[shown]](int, A& now) mutable {
    FollowStyles(last, now);
    last = now;
  };
  if (!EditEachInDialog<A>(parent, QObject::tr("Arrowhead Style"), fields, each, shown, {.follow = follow}))
    return false;
  for (size_t i = 0; i < each.size(); ++i)
    if (i != shown) FollowStyles(before[i], each[i]);
  return true;
}
