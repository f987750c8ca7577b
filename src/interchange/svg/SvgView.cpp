/*
 * Works out how large the window of an element with its own coordinates is and how its viewBox
 * lies in it. EnterSvgView settles the size first, has FitInFrame place the viewBox there and
 * changes the look's toPage to match. look.view holds the surrounding size on entry and must be
 * read before it is replaced by the one that holds inside.
 */
#include "interchange/svg/SvgView.h"

QRectF FitInFrame(const SvgNode& node, QSizeF size, const QRectF& frame) {
  const QString fit = node.Get(QStringLiteral("preserveAspectRatio"));
  if (fit.trimmed().startsWith(QLatin1String("none"))) return frame;
  size.scale(frame.size(),
             fit.contains(QLatin1String("slice")) ? Qt::KeepAspectRatioByExpanding : Qt::KeepAspectRatio);
  const auto share = [&](const char* least, const char* most) {
    return fit.contains(QLatin1String(least)) ? 0 : fit.contains(QLatin1String(most)) ? 1 : 0.5;
  };
  // Without the attribute the content is centred. A square of 10 in a frame of 200 by 100 grows to
  // 100 and starts at (200 - 100) * 0.5 = 50; with "slice" it grows to 200 and starts 50 above the
  // frame.
  return {frame.topLeft() + QPointF((frame.width() - size.width()) * share("xMin", "xMax"),
                                    (frame.height() - size.height()) * share("YMin", "YMax")),
          size};
}

QSizeF EnterSvgView(SvgLook& look, const SvgNode& node, QSizeF given, bool isRoot) {
  const std::vector<double> view = SvgNumbers(node.Get(QStringLiteral("viewBox")));
  const bool hasView = view.size() == 4 && view[2] > 0 && view[3] > 0;
  const auto side = [&](const char* name, double fromOutside, double inView, double around) {
    const QString text = node.Get(QLatin1String(name));
    // A size from outside goes before whatever the attributes say.
    if (fromOutside > 0) return fromOutside;
    const bool isRelative = text.isEmpty() || text.trimmed().endsWith(u'%');
    if (isRelative && (isRoot || text.isEmpty())) return hasView && isRoot ? inView : around;
    return look.Length(text, around).value_or(around);
  };
  QSizeF size(side("width", given.width(), hasView ? view[2] : 0, look.view.width()),
              side("height", given.height(), hasView ? view[3] : 0, look.view.height()));
  // One side says how large the whole drawing is.
  const auto isSaid = [&](const char* name) {
    const QString text = node.Get(QLatin1String(name)).trimmed();
    return !text.isEmpty() && !text.endsWith(u'%');
  };
  // The missing side follows the viewBox: a width of 300 with a viewBox of 100 by 50 gives a
  // height of 300 * 50 / 100 = 150.
  if (isRoot && hasView && isSaid("width") != isSaid("height"))
    size = isSaid("width") ? QSizeF(size.width(), size.width() * view[3] / view[2])
                           : QSizeF(size.height() * view[2] / view[3], size.height());
  look.view = size;
  if (!hasView) return size;
  const QRectF shown = FitInFrame(node, {view[2], view[3]}, {{}, size});
  // The last call acts first on a point: the viewBox's corner goes to the origin, then comes the
  // scale, then the move into the frame. With a viewBox from x = 10, shown at twice its size from
  // 0, an x of 20 lands on 20.
  look.toPage.translate(shown.x(), shown.y());
  look.toPage.scale(shown.width() / view[2], shown.height() / view[3]);
  look.toPage.translate(-view[0], -view[1]);
  look.view = {view[2], view[3]};
  return size;
}
