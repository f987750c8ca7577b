#pragma once

#include <QtGlobal>

enum class ObjectKind : int {
  Image = 1,
  Text = 2,
  Calendar = 3,
  Shape = 4,
  Curve = 5,
  Chart = 6,
  Table = 7,
  Symbol = 8,
  TextArt = 9,
  Mesh = 10,
  Connector = 11,
};

// What can be done with an object.
enum class Can : quint32 {
  Fill = 1 << 0,          // with a colour
  Gradient = 1 << 1,      // a pattern, a texture or a picture, too
  Outline = 1 << 2,       // the outline can be hidden
  Shadow = 1 << 3,        // shadows, reflections and bevels
  Effects = 1 << 4,       // blur and the effects in space, too
  Reshape = 1 << 5,       // the outline can be bent, cut and joined with others
  Envelope = 1 << 6,      // bend between four sides
  WarpCorners = 1 << 7,   // skew and perspective
  Blend = 1 << 8,         // into another object
  Repeat = 1 << 9,        // in patterns
  BecomeCurve = 1 << 10,  // is none yet
  Turn = 1 << 11,
  Flip = 1 << 12,         // change sides in a flipped group
  LendStyle = 1 << 13,    // to objects like it
  LendToPanes = 1 << 14,  // panes take over its settings when it is selected
  HaveArrowheads = 1 << 15,
  FlipAlone = 1 << 16,    // looks different then
  HaveLetters = 1 << 17,  // whose font and style commands change
};
constexpr Can operator|(Can a, Can b) { return Can(quint32(a) | quint32(b)); }

// The one place that says what a kind can do: commands, panes and edits all ask here. A new kind doesn't
// compile until it has its row.
#pragma GCC diagnostic push
#pragma GCC diagnostic error "-Wswitch"
constexpr Can AbilitiesOf(ObjectKind kind) {
  using enum Can;
  constexpr Can kHasFigure =
      Fill | Gradient | Outline | Shadow | Effects | WarpCorners | Turn | Flip | FlipAlone | LendStyle;
  switch (kind) {
    case ObjectKind::Shape:
      return kHasFigure | Reshape | Envelope | Blend | Repeat | BecomeCurve | LendToPanes;
    case ObjectKind::Curve:
      return kHasFigure | Reshape | Blend | Repeat | LendToPanes | HaveArrowheads;
    case ObjectKind::Symbol:
      return kHasFigure | Repeat | BecomeCurve;
    case ObjectKind::TextArt:
      return kHasFigure | Blend | BecomeCurve | LendToPanes | HaveLetters;
    case ObjectKind::Mesh:
      return Fill | Outline | Shadow | Turn | Flip | FlipAlone;
    case ObjectKind::Image:
      return WarpCorners | Turn | Flip | FlipAlone;
    case ObjectKind::Text:
      return Turn | Flip | HaveLetters;
    case ObjectKind::Connector:
      return Flip | HaveArrowheads | HaveLetters;
    case ObjectKind::Calendar:
      return LendStyle | HaveLetters;
    case ObjectKind::Table:
      return HaveLetters;
    case ObjectKind::Chart:
      return {};
  }
  return {};
}
#pragma GCC diagnostic pop

// A set of kinds: one of them, those that can do something, or several of these. `{}` is empty.
class Kinds {
public:
  constexpr Kinds() = default;
  constexpr Kinds(ObjectKind kind) : m_bits(1u << static_cast<int>(kind)) {}
  constexpr Kinds(Can ability) {
    for (int kind = 0; kind < kRoom; ++kind)
      if (quint32(AbilitiesOf(ObjectKind(kind))) & quint32(ability)) m_bits |= 1u << kind;
  }
  static constexpr Kinds All() { return Kinds(~0u); }

  constexpr bool Has(ObjectKind kind) const { return m_bits >> static_cast<int>(kind) & 1; }
  constexpr bool HasAnyOf(Kinds others) const { return m_bits & others.m_bits; }
  constexpr bool IsEmpty() const { return m_bits == 0; }
  constexpr Kinds& operator|=(Kinds more) {
    m_bits |= more.m_bits;
    return *this;
  }
  friend constexpr Kinds operator|(Kinds a, Kinds b) { return a |= b; }
  constexpr bool operator==(const Kinds&) const = default;

  // As many kinds have room in a set, their numbers counted from 0.
  static constexpr int kRoom = 32;

private:
  explicit constexpr Kinds(quint32 bits) : m_bits(bits) {}

  quint32 m_bits = 0;
};

// They stand upright, whatever turns around them.
constexpr Kinds kUprightKinds = Kinds(ObjectKind::Chart) | ObjectKind::Table;
// They turn, but can be read however they are mirrored.
constexpr Kinds kReadableKinds = Kinds(ObjectKind::Text) | ObjectKind::Calendar;
