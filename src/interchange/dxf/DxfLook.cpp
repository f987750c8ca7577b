#include "interchange/dxf/DxfLook.h"

namespace {

constexpr int kByBlock = 0, kByLayer = 256;

struct LineRow {
  const char* name;
  int dashStyle;
};
constexpr LineRow kLinetypes[] = {
    {"CENTER", 13},  {"CENTERX2", 14},  {"CENTER2", 15},  {"DASHED", 5},  {"DASHEDX2", 10}, {"DASHED2", 9},
    {"HIDDEN", 5},   {"HIDDENX2", 10},  {"HIDDEN2", 9},   {"DASHDOT", 2}, {"DASHDOTX2", 2}, {"DASHDOT2", 2},
    {"DOT", 4},      {"DOTX2", 19},     {"DOT2", 20},     {"DIVIDE", 17}, {"DIVIDEX2", 18}, {"DIVIDE2", 16},
    {"PHANTOM", 10}, {"PHANTOMX2", 10}, {"PHANTOM2", 10}, {"BORDER", 14}, {"BORDERX2", 14}, {"BORDER2", 14}};

int DashStyleOf(const QString& linetype) {
  for (const LineRow& row : kLinetypes)
    if (linetype.compare(QLatin1String(row.name), Qt::CaseInsensitive) == 0) return row.dashStyle;
  return 0;
}

}  // namespace

// Some plain ones, 24 hues of ten shades each, and greys.
ColorRef DxfColor(int number) {
  constexpr Rgb24 kPlain[] = {0x000000, 0xFF0000, 0xFFFF00, 0x00FF00, 0x00FFFF,
                              0x0000FF, 0xFF00FF, 0x000000, 0x414141, 0x808080};
  constexpr int kGreys[] = {51, 91, 132, 173, 214, 255};
  constexpr int kValues[] = {255, 165, 127, 76, 38};
  if (number < 0 || number > 255) return 0;
  if (number < 10) return ToColorRef(kPlain[number]);
  if (number >= 250) return MakeColorRef(kGreys[number - 250], kGreys[number - 250], kGreys[number - 250]);
  const int hue = (number / 10 - 1) * 15, value = kValues[number % 10 / 2];
  return FromQColor(QColor::fromHsv(hue, number % 2 ? 127 : 255, value));
}

DxfLook DxfLookOf(const DxfEntity& entity, const DxfLayer& layer, const DxfLook& block) {
  DxfLook look;
  const int color = entity.Whole(62, kByLayer);
  look.color = color == kByBlock ? block.color : DxfColor(color == kByLayer ? layer.color : color);
  if (entity.Has(420)) look.color = ToColorRef(static_cast<Rgb24>(entity.Whole(420)) & 0xFFFFFF);
  const int own = entity.Whole(370, -1), weight = own == -1 ? layer.lineweight : own;
  constexpr double kUnitsPerWeight = kUnitsPerInch / 2540;
  if (weight > 0) look.width = static_cast<float>(std::min(weight, 211) * kUnitsPerWeight);
  const QString linetype = entity.Text(6).trimmed();
  const bool isOfLayer =
      linetype.isEmpty() || linetype.compare(QLatin1String("BYLAYER"), Qt::CaseInsensitive) == 0;
  look.dashStyle = DashStyleOf(isOfLayer ? layer.linetype : linetype);
  return look;
}
