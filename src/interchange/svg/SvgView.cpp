#include "interchange/svg/SvgView.h"

void EnterSvgView(SvgLook& look, const SvgNode& node, QSizeF given, bool isRoot) {
  const std::vector<double> view = SvgNumbers(node.Get(QStringLiteral("viewBox")));
  const bool hasView = view.size() == 4 && view[2] > 0 && view[3] > 0;
  const auto side = [&](const char* name, double fromOutside, double inView, double around) {
    const QString text = node.Get(QLatin1String(name));
    if (fromOutside > 0) return fromOutside;
    const bool isRelative = text.isEmpty() || text.trimmed().endsWith(u'%');
    if (isRelative && (isRoot || text.isEmpty())) return hasView && isRoot ? inView : around;
    return look.Length(text, around).value_or(around);
  };
  const QSizeF size(side("width", given.width(), hasView ? view[2] : 0, look.view.width()),
                    side("height", given.height(), hasView ? view[3] : 0, look.view.height()));
  look.view = size;
  if (!hasView) return;
  double across = size.width() / view[2], down = size.height() / view[3];
  const QString fit = node.Get(QStringLiteral("preserveAspectRatio"));
  if (!fit.startsWith(QLatin1String("none"))) {
    across = down = fit.contains(QLatin1String("slice")) ? std::max(across, down) : std::min(across, down);
    const auto share = [&](const char* least, const char* most) {
      return fit.contains(QLatin1String(least)) ? 0 : fit.contains(QLatin1String(most)) ? 1 : 0.5;
    };
    look.toPage.translate((size.width() - view[2] * across) * share("xMin", "xMax"),
                          (size.height() - view[3] * down) * share("YMin", "YMax"));
  }
  look.toPage.scale(across, down);
  look.toPage.translate(-view[0], -view[1]);
  look.view = {view[2], view[3]};
}
