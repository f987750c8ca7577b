/*
 * Times the drawing of a star with each of nine effects, both when the shape is new and when the
 * same shape is drawn again. PaintFirstTime makes a shape of another width for each round, while
 * PaintAgain keeps one, so that whatever it holds from an earlier drawing can be used. Both get
 * their shape from ShapeWith and draw it on a picture of 600 by 600.
 */
#include <benchmark/benchmark.h>

#include <QImage>
#include <QPainter>

#include "document/Page.h"
#include "objects/shape/DrawObject.h"
#include "platform/Canvas.h"

namespace {

CDrawObject ShapeWith(EffectKind effect, int width = 500) {
  CDrawObject shape({ShapeCategory::Shapes, ShapeFamily::Stars, 1}, Rect{50, 50, 50 + width, 550});
  shape.m_fillOn = true;
  shape.m_fillColor = MakeColorRef(60, 120, 200);
  shape.m_effectKind = effect;
  // Only bevels are given a variant; the other effects keep the one a new shape has.
  if (IsBevel(effect)) shape.m_effectVariant = effect == EffectKind::BevelSideFaces ? 8 : 10;
  shape.m_effectOffsetX = shape.m_effectOffsetY = 8;
  shape.m_shadowColor = MakeColorRef(0x56, 0x56, 0x56);
  shape.m_shadowAlpha = 50;
  shape.m_lightIntensity = 100;
  shape.m_lightAngle = 225;
  shape.m_lightGradient = 50;
  // This comes after the last field is set, so that it sees the values as they will be drawn.
  shape.CorrectValues();
  return shape;
}

// At most 15 ms.
void PaintFirstTime(benchmark::State& state, EffectKind effect) {
  const Page page;
  int width = 400;
  QImage image(600, 600, QImage::Format_ARGB32_Premultiplied);
  QPainter painter(&image);
  Canvas canvas(painter);
  for (auto _ : state) {
    // Every width is new, so no picture of an earlier turn serves again.
    const std::unique_ptr<CDiagramObject> fresh = ShapeWith(effect, ++width).Clone();
    // Cloning and settling fall within the timing here, whereas PaintAgain does both before its
    // loop.
    fresh->SettleOnPage();
    fresh->Draw(canvas, page.State());
  }
}

// At most 1 ms.
void PaintAgain(benchmark::State& state, EffectKind effect) {
  const Page page;
  const std::unique_ptr<CDiagramObject> shape = ShapeWith(effect).Clone();
  shape->SettleOnPage();
  QImage image(600, 600, QImage::Format_ARGB32_Premultiplied);
  QPainter painter(&image);
  Canvas canvas(painter);
  for (auto _ : state) shape->Draw(canvas, page.State());
}

// The constant is there for its initialiser, which runs as the program starts and so registers the
// benchmarks without a macro for each pair. The returned value only gives the constant something
// to hold.
const bool kRegistered = [] {
  const std::pair<const char*, EffectKind> effects[] = {{"SoftShadow", EffectKind::SoftShadow},
                                                        {"Blur", EffectKind::Blur},
                                                        {"InnerShadow", EffectKind::InnerShadow},
                                                        {"BevelRing", EffectKind::BevelRing},
                                                        {"BevelRelief", EffectKind::BevelRelief},
                                                        {"BevelSideFaces", EffectKind::BevelSideFaces},
                                                        {"BevelSoftEdge", EffectKind::BevelSoftEdge},
                                                        {"BevelInnerShadow", EffectKind::BevelInnerShadow},
                                                        {"BevelReliefPlate", EffectKind::BevelReliefPlate}};
  for (const auto& [name, effect] : effects) {
    const std::string effectName = name;
    // The name becomes, for example, PaintFirstTime/Blur, by which a filter can pick it. The
    // library passes the effect on to the function after the state.
    benchmark::RegisterBenchmark(("PaintFirstTime/" + effectName).c_str(), PaintFirstTime, effect)
        ->Unit(benchmark::kMillisecond);
    benchmark::RegisterBenchmark(("PaintAgain/" + effectName).c_str(), PaintAgain, effect)
        ->Unit(benchmark::kMillisecond);
  }
  return true;
}();

}  // namespace
