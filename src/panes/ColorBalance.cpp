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

std::vector<float> FactorsOf(const CImageObject& image) {
  const PixelEdit* edit = image.FindEdit(PixelEditKind::Balance);
  return edit ? edit->values : std::vector<float>{1, 1, 1};
}

void SetFactors(CImageObject& image, const std::vector<float>& factors) {
  if (factors != FactorsOf(image)) image.SetChannelGamma(factors[0], factors[1], factors[2]);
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
    const std::vector<float> factors = FactorsOf(static_cast<const CImageObject&>(object));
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
  if (auto* image = dynamic_cast<CImageObject*>(&object)) {
    std::vector<float> factors = FactorsOf(*image);
    const std::array positions{red, green, blue};
    for (size_t i = 0; i < positions.size(); ++i)
      if (positions[i] != ToSlider(factors[i])) factors[i] = ToFactor(positions[i]);
    SetFactors(*image, factors);
  } else {
    object.m_fillColor = MakeColorRef(red, green, blue);
  }
  if (alpha != FillAlphaOf(object)) SetFillAlpha(object, alpha);
}

void RestoreColorBalance(CDiagramObject& object, const CDiagramObject& former) {
  if (auto* image = dynamic_cast<CImageObject*>(&object))
    SetFactors(*image, FactorsOf(static_cast<const CImageObject&>(former)));
  else
    object.m_fillColor = former.m_fillColor;
  object.m_fillAlpha = former.m_fillAlpha;
  object.m_gradientAlpha = former.m_gradientAlpha;
  object.m_secondAlpha = former.m_secondAlpha;
  object.m_wholeAlpha = former.m_wholeAlpha;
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
