#include "objects/shape/galleries/DialParts.h"

#include "objects/shape/galleries/Outlines.h"

namespace {

constexpr float kClockRim = 3;

struct Dial {
  Dial(const Sketch& sketch, float w, float h)
      : centre{w / 2, h / 2},
        radius(std::min(w, h) / 2),
        start(static_cast<float>(sketch.Shape().m_startAngle % 360)),
        sweep(static_cast<float>(sketch.Shape().m_sweepAngle)),
        hub(std::min(4 + 0.01f * w * sketch.Shape().m_adjust2, 0.12f * radius)) {}

  SketchPoint At(float distance, float angle) const {
    const PointF point = Polar(centre, distance, angle);
    return {point.x, point.y};
  }
  void AddArc(Sketch& sketch, float r, float from, float by) const {
    sketch.Arc(centre.x - r, centre.y - r, 2 * r, 2 * r, from, by);
  }
  // From the hub to the tip; the hub's front half hollows the base of some.
  void AddHand(Sketch& sketch, float length, float angle, bool isHollow) const {
    sketch.Begin();
    AddArc(sketch, hub, angle - 90, isHollow ? 180 : -180);
    sketch.Lines({At(length, angle)}).Close();
  }
  // Lines from the rim inwards: those at every 30 degrees or all others. Small dials have shorter ones.
  void AddTicks(Sketch& sketch, float rim, int step, float length, bool isLong) const {
    length = std::min(length, (isLong ? 0.28f : 0.14f) * radius);
    for (int turn = 0; static_cast<float>(turn) <= sweep; turn += step)
      if ((turn % 30 == 0) == isLong)
        sketch.Line(
            {At(rim, start + static_cast<float>(turn)), At(rim - length, start + static_cast<float>(turn))});
  }

  PointF centre;
  float radius;
  float start;
  float sweep;
  float hub;
};

}  // namespace

void AddNeedle(Sketch& sketch, float w, float h) {
  const Dial dial(sketch, w, h);
  const float angle = dial.start + dial.sweep * sketch.Shape().m_adjust1;
  dial.AddHand(sketch, dial.radius * (1 - 0.15f * sketch.Shape().m_adjust2), angle, false);
  sketch.Circle({dial.centre.x, dial.centre.y}, 2 * dial.hub);
}

void AddGauge(Sketch& sketch, float w, float h) {
  const Dial dial(sketch, w, h);
  const float inner = dial.radius * (1 - 0.8f * sketch.Shape().m_adjust2);
  sketch.Begin();
  dial.AddArc(sketch, dial.radius, dial.start, dial.sweep);
  dial.AddArc(sketch, inner, dial.start + dial.sweep, -dial.sweep);
  sketch.Close();
  dial.AddTicks(sketch, dial.radius, 3, 7, false);
  dial.AddTicks(sketch, dial.radius, 3, 14, true);
  if (!sketch.Shape().m_fillOn) AddNeedle(sketch, w, h);
}

void AddMinuteHand(Sketch& sketch, float w, float h) {
  const Dial dial(sketch, w, h);
  dial.AddHand(sketch, 0.75f * dial.radius, dial.start + 360 * sketch.Shape().m_adjust1, false);
}
void AddHourHand(Sketch& sketch, float w, float h) {
  const Dial dial(sketch, w, h);
  dial.AddHand(sketch, 0.55f * dial.radius, dial.start + 360 * sketch.Shape().m_adjust2, true);
}
// Always points to the same second.
void AddSecondHand(Sketch& sketch, float w, float h) {
  const Dial dial(sketch, w, h);
  const float end = 0.75f * dial.hub;
  const SketchPoint tail = dial.At(0.3f * dial.radius, 150);
  sketch.Begin()
      .Arc(tail.x - end, tail.y - end, 2 * end, 2 * end, 60, 180)
      .Lines({dial.At(0.84f * dial.radius, -30)})
      .Close();
}
void AddHub(Sketch& sketch, float w, float h) {
  const Dial dial(sketch, w, h);
  sketch.Circle({dial.centre.x, dial.centre.y}, 2 * dial.hub);
}
void AddShortTicks(Sketch& sketch, float w, float h) {
  const Dial dial(sketch, w, h);
  dial.AddTicks(sketch, dial.radius - kClockRim, 6, 5, false);
}
void AddLongTicks(Sketch& sketch, float w, float h) {
  const Dial dial(sketch, w, h);
  dial.AddTicks(sketch, dial.radius - kClockRim, 6, 10, true);
}

void AddClock(Sketch& sketch, float w, float h) {
  const Dial dial(sketch, w, h);
  sketch.Circle({dial.centre.x, dial.centre.y}, 2 * (dial.radius - kClockRim));
  if (sketch.Shape().m_fillOn) return;
  sketch.Circle({dial.centre.x, dial.centre.y}, 2 * dial.radius);
  for (const auto part : {AddShortTicks, AddLongTicks, AddMinuteHand, AddHourHand, AddHub})
    part(sketch, w, h);
}
