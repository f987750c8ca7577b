#pragma once

#include <algorithm>
#include <charconv>
#include <cmath>
#include <functional>
#include <limits>
#include <span>
#include <type_traits>

#include <QByteArray>
#include <QString>

#include "objects/base/Styles.h"
#include "platform/Geometry.h"
#include "platform/LastOf.h"

// The plain records lack some fields of an object, hold others as whole numbers or cut them, and bound none.
// A class therefore lists all of its members once more as named fields: what the plain record does not give
// back is kept as a word `name=value` of the file's closing text, and numbers from a file are brought into
// their range whichever way they came.
template <class Base>
struct FieldRow {
  const char* name;
  double minimum;
  double maximum;
  bool (*isSame)(const Base& a, const Base& b);
  void (*write)(const Base& owner, QByteArray& text);
  void (*read)(Base& owner, QByteArrayView text);
  void (*bringIntoRange)(Base& owner, double minimum, double maximum);
};

namespace FieldText {

// Hands every number of a value to `use`, in order.
template <class Value, class Use>
void ForEachNumber(Value& value, const Use& use) {
  using Plain = std::remove_const_t<Value>;
  if constexpr (std::is_arithmetic_v<Plain> || std::is_enum_v<Plain>) {
    use(value);
  } else if constexpr (std::is_same_v<Plain, Point> || std::is_same_v<Plain, PointF>) {
    use(value.x);
    use(value.y);
  } else if constexpr (std::is_same_v<Plain, Rect>) {
    use(value.left);
    use(value.top);
    use(value.right);
    use(value.bottom);
  } else if constexpr (std::is_same_v<Plain, CoverColour>) {
    use(value.colour);
    use(value.over);
    use(value.overKind);
  } else if constexpr (std::is_same_v<Plain, GradientStops>) {
    ForEachNumber(value.colors, use);
    ForEachNumber(value.positions, use);
    ForEachNumber(value.alphas, use);
    use(value.count);
  } else {
    for (auto& part : value) ForEachNumber(part, use);
  }
}

void PutNumber(QByteArray& text, float value);
void PutNumber(QByteArray& text, double value);
void PutNumber(QByteArray& text, qint64 value);

// Of a picture the fields hold the name; documents carry the bytes in another way.
template <class Value>
bool IsSame(const Value& a, const Value& b) {
  if constexpr (std::is_same_v<Value, PictureFile>) {
    return a.Name() == b.Name();
  } else {
    return a == b;
  }
}

template <class Value>
void Put(QByteArray& text, const Value& value) {
  if constexpr (std::is_same_v<Value, QString>) {
    text += value.toUtf8().toPercentEncoding();
  } else if constexpr (std::is_same_v<Value, PictureFile>) {
    Put(text, value.Name());
  } else {
    const char* separator = "";
    ForEachNumber(value, [&](const auto& number) {
      text += std::exchange(separator, ",");
      if constexpr (std::is_floating_point_v<std::remove_cvref_t<decltype(number)>>) {
        PutNumber(text, number);
      } else {
        PutNumber(text, static_cast<qint64>(number));
      }
    });
  }
}

// A value that the text doesn't give whole and sound stays as it is.
template <class Value>
void Get(QByteArrayView text, Value& value) {
  if constexpr (std::is_same_v<Value, QString>) {
    value = QString::fromUtf8(QByteArray::fromPercentEncoding(text.toByteArray()));
  } else if constexpr (std::is_same_v<Value, PictureFile>) {
    QString name;
    Get(text, name);
    value = name;
  } else {
    Value read = value;
    const char* at = text.begin();
    bool isSound = true;
    ForEachNumber(read, [&](auto& number) {
      using Number = std::remove_cvref_t<decltype(number)>;
      std::conditional_t<std::is_floating_point_v<Number>, Number, qint64> parsed{};
      const auto [end, error] = std::from_chars(at, text.end(), parsed);
      isSound = isSound && error == std::errc() && std::isfinite(static_cast<double>(parsed));
      number = static_cast<Number>(parsed);
      at = end != text.end() && *end == ',' ? end + 1 : end;
    });
    if (isSound) value = read;
  }
}

template <class Value>
void BringIntoRange(Value& value, double minimum, double maximum) {
  if constexpr (std::is_same_v<Value, GradientStops>) {
    ForEachNumber(value.positions, [](float& position) { BringIntoRange(position, 0, 1); });
    ForEachNumber(value.alphas, [](float& alpha) { BringIntoRange(alpha, 0, 255); });
    value.count = std::clamp(value.count, 0, GradientStops::kCapacity);
  } else if constexpr (std::is_same_v<Value, QString>) {
    // Records end their texts with it: the rest would be lost.
    if (value.contains(QChar::Null)) value.remove(QChar::Null);
  } else if constexpr (std::is_same_v<Value, PictureFile>) {
    QString name = value.Name();
    BringIntoRange(name, minimum, maximum);
    if (name != value.Name()) value = name;
  } else if constexpr (std::is_floating_point_v<Value>) {
    value = std::clamp(std::isfinite(value) ? value : Value(), static_cast<Value>(minimum),
                       static_cast<Value>(maximum));
  } else if constexpr (std::is_enum_v<Value> || std::is_same_v<Value, int>) {
    value = static_cast<Value>(std::clamp(static_cast<double>(value), minimum, maximum));
  } else if constexpr (!std::is_arithmetic_v<Value>) {
    ForEachNumber(value, [&](auto& number) { BringIntoRange(number, minimum, maximum); });
  }
  // Flags, bytes and colours can't be out of range.
}

}  // namespace FieldText

// The number of members of plain structs, for tables that must have a row for each of them.
struct AnyMember {
  template <class Value>
  operator Value() const;
};
template <class Struct, class... Members>
consteval int MemberCount(Members... members) {
  if constexpr (requires { Struct{members..., AnyMember()}; }) {
    return MemberCount<Struct>(members..., AnyMember());
  } else {
    return sizeof...(Members);
  }
}
template <class... Structs>
constexpr int kMembersOf = (MemberCount<Structs>() + ...);

// Places and lengths from a file are at most that many page units: more than any page needs, and sums and
// products of them still fit.
constexpr double kFarthestPlace = 1'000'000;

// Makes the fields of one class. Rows of objects take any object (Base) and know its class (Owner).
template <class Owner, class Base = Owner>
struct NamedFields {
  template <auto Member>
  static constexpr FieldRow<Base> Field(const char* name, double minimum = -kFarthestPlace,
                                        double maximum = kFarthestPlace) {
    return {name,
            minimum,
            maximum,
            [](const Base& a, const Base& b) {
              return FieldText::IsSame(std::invoke(Member, Of(a)), std::invoke(Member, Of(b)));
            },
            [](const Base& owner, QByteArray& text) { FieldText::Put(text, std::invoke(Member, Of(owner))); },
            [](Base& owner, QByteArrayView text) { FieldText::Get(text, std::invoke(Member, Of(owner))); },
            [](Base& owner, double least, double most) {
              FieldText::BringIntoRange(std::invoke(Member, Of(owner)), least, most);
            }};
  }

  // A value without behaviour: kept, whatever it is.
  template <auto Member>
  static constexpr FieldRow<Base> Reserved(const char* name) {
    FieldRow<Base> row = Field<Member>(name);
    row.bringIntoRange = nullptr;
    return row;
  }

private:
  static const Owner& Of(const Base& owner) { return static_cast<const Owner&>(owner); }
  static Owner& Of(Base& owner) { return static_cast<Owner&>(owner); }
};
