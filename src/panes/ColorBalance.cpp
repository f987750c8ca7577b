#include "panes/ColorBalance.h"

#include "objects/base/FillPainter.h"
#include "objects/image/ImageObject.h"

namespace {

using V = ColorBalance;
using F = Fields<V>;

enum FieldId { kRed = 1117, kGreen, kBlue, kAlpha, kHue, kSaturation, kLightness };

// --- A photo's colours are factors. The sliders' lower part makes the finest differences: 39 changes
// nothing.
constexpr float kFactorPerStep = 0.0255f;
constexpr int kNoChange = 39;

int ToSlider(float factor) { return std::clamp(Truncate(factor / kFactorPerStep + 0.001f), 0, 255); }
float ToFactor(int position) {
  return position == kNoChange ? 1 : kFactorPerStep * static_cast<float>(std::max(position, 1));
}

// --- Hue, saturation and lightness from 0 to 240 ---
constexpr double kMost = 240;

void TakeHsl(V& values) {
  const QColor color(values.red, values.green, values.blue);
  // Grey has no hue of its own and keeps the one before.
  if (color.hslHueF() >= 0) values.hue = qRound(color.hslHueF() * kMost);
  values.saturation = qRound(color.hslSaturationF() * kMost);
  values.lightness = qRound(color.lightnessF() * kMost);
}

void TakeRgb(V& values) {
  const auto share = [](int value) { return static_cast<float>(value / kMost); };
  const QColor color = QColor::fromHslF(std::min(share(values.hue), 0.9999f), share(values.saturation),
                                        share(values.lightness));
  values.red = color.red();
  values.green = color.green();
  values.blue = color.blue();
}

bool IsRgb(const V& values) { return values.mode == V::Mode::Rgb; }
bool IsHsl(const V& values) { return values.mode == V::Mode::Hsl; }

}  // namespace

ColorBalance ColorBalance::Of(const CDiagramObject& object) {
  ColorBalance values{.alpha = FillAlphaOf(object)};
  if (object.m_objectKind == ObjectKind::Image) {
    const PixelEdit* former = static_cast<const CImageObject&>(object).FindEdit(PixelEditKind::Balance);
    const std::vector<float> factors = former ? former->values : std::vector<float>{1, 1, 1};
    values.red = ToSlider(factors[0]);
    values.green = ToSlider(factors[1]);
    values.blue = ToSlider(factors[2]);
  } else {
    values.red = RedOf(object.m_fillColor);
    values.green = GreenOf(object.m_fillColor);
    values.blue = BlueOf(object.m_fillColor);
  }
  TakeHsl(values);
  return values;
}

void ColorBalance::Follow(int id, ColorBalance& values) {
  if (id == kRed || id == kGreen || id == kBlue) TakeHsl(values);
  if (id == kHue || id == kSaturation || id == kLightness) TakeRgb(values);
}

void ColorBalance::ApplyTo(CDiagramObject& object) const {
  if (object.m_objectKind == ObjectKind::Image) {
    static_cast<CImageObject&>(object).SetChannelGamma(ToFactor(red), ToFactor(green), ToFactor(blue));
    object.m_fillAlpha = static_cast<std::uint8_t>(alpha);
    return;
  }
  object.m_fillColor = MakeColorRef(red, green, blue);
  SetFillAlpha(object, alpha);
}

std::vector<Field<ColorBalance>> ColorBalanceFields() {
  return {F::Slider<&V::red>(kRed, "Red:", 0, 255).When(IsRgb),
          F::Slider<&V::green>(kGreen, "Green:", 0, 255).When(IsRgb),
          F::Slider<&V::blue>(kBlue, "Blue:", 0, 255).When(IsRgb),
          F::Slider<&V::hue>(kHue, "Hue:", 0, kMost).When(IsHsl),
          F::Slider<&V::saturation>(kSaturation, "Saturation:", 0, kMost).When(IsHsl),
          F::Slider<&V::lightness>(kLightness, "Lightness:", 0, kMost).When(IsHsl),
          F::Slider<&V::alpha>(kAlpha, "Opacity:", 0, 255),
          F::Radio<&V::mode>("", 2,
                             {{"RGB", static_cast<int>(V::Mode::Rgb), 1111},
                              {"HSL", static_cast<int>(V::Mode::Hsl), 1112}})};
}
