#include "objects/text/XNamedColors.h"

#include <algorithm>

namespace {

struct NamedColor {
  const char* name;
  ColorRef color;
};

// Where a name means something else than the usual colour of that name, and parts of a window, which look the
// same on every machine.
constexpr NamedColor kOwnColors[] = {
    {"BlanchedAlmond", MakeColorRef(255, 255, 205)},
    {"Gray", MakeColorRef(127, 127, 127)},
    {"YellowGreen", MakeColorRef(139, 205, 50)},
    {"ActiveBorder", MakeColorRef(180, 180, 180)},
    {"ActiveCaption", MakeColorRef(153, 180, 209)},
    {"ActiveCaptionText", MakeColorRef(0, 0, 0)},
    {"AppWorkspace", MakeColorRef(171, 171, 171)},
    {"Background", MakeColorRef(0, 0, 0)},
    {"BtnFace", MakeColorRef(240, 240, 240)},
    {"BtnHighlight", MakeColorRef(255, 255, 255)},
    {"BtnHilight", MakeColorRef(255, 255, 255)},
    {"BtnShadow", MakeColorRef(160, 160, 160)},
    {"BtnText", MakeColorRef(0, 0, 0)},
    {"CaptionText", MakeColorRef(0, 0, 0)},
    {"Control", MakeColorRef(240, 240, 240)},
    {"ControlDark", MakeColorRef(160, 160, 160)},
    {"ControlDarkDark", MakeColorRef(105, 105, 105)},
    {"ControlLight", MakeColorRef(255, 255, 255)},
    {"ControlLightLight", MakeColorRef(255, 255, 255)},
    {"ControlText", MakeColorRef(0, 0, 0)},
    {"Desktop", MakeColorRef(0, 0, 0)},
    {"GradientActiveCaption", MakeColorRef(185, 209, 234)},
    {"GradientInactiveCaption", MakeColorRef(215, 228, 242)},
    {"GrayText", MakeColorRef(109, 109, 109)},
    {"Highlight", MakeColorRef(0, 120, 215)},
    {"HighlightText", MakeColorRef(255, 255, 255)},
    {"HotLight", MakeColorRef(0, 102, 204)},
    {"HotTrack", MakeColorRef(0, 102, 204)},
    {"InactiveBorder", MakeColorRef(244, 247, 252)},
    {"InactiveCaption", MakeColorRef(191, 205, 219)},
    {"InactiveCaptionText", MakeColorRef(0, 0, 0)},
    {"Info", MakeColorRef(255, 255, 225)},
    {"InfoBk", MakeColorRef(255, 255, 225)},
    {"InfoText", MakeColorRef(0, 0, 0)},
    {"Menu", MakeColorRef(240, 240, 240)},
    {"MenuBar", MakeColorRef(240, 240, 240)},
    {"MenuHilight", MakeColorRef(0, 120, 215)},
    {"MenuText", MakeColorRef(0, 0, 0)},
    {"ScrollBar", MakeColorRef(200, 200, 200)},
    {"Window", MakeColorRef(255, 255, 255)},
    {"WindowFrame", MakeColorRef(100, 100, 100)},
    {"WindowText", MakeColorRef(0, 0, 0)},
};

}  // namespace

ColorRef CXNamedColors::Parse(QStringView text) {
  text = text.trimmed();
  if (text.contains(u',')) {
    const QList<QStringView> parts = text.split(u',');
    const auto part = [&](qsizetype i) { return parts.value(i).trimmed().toInt() & 0xFF; };
    return MakeColorRef(part(0), part(1), part(2));
  }
  if (text.contains(u'#')) {
    bool isNumber = false;
    const Rgb24 color = text.mid(1).toUInt(&isNumber, 16);
    return text.size() == 7 && text.startsWith(u'#') && isNumber ? ToColorRef(color) : 0;
  }
  const auto own = std::ranges::find_if(kOwnColors, [&](const NamedColor& row) {
    return text.compare(QLatin1String(row.name), Qt::CaseInsensitive) == 0;
  });
  if (own != std::end(kOwnColors)) return own->color;
  const QColor usual = QColor::isValidColorName(text) ? QColor::fromString(text) : QColor(Qt::black);
  return FromQColor(usual);
}
