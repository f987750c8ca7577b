#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <span>
#include <type_traits>
#include <vector>

#include <QByteArray>
#include <QString>

#include "objects/base/Styles.h"
#include "platform/Geometry.h"

// A record of the native file is a list of rows (offset, member). The member's type chooses the encoding:
// flags, bytes and enumerations take an int32, texts an array of UTF-16 units that ends in a zero.
// Little-endian, as the machines that this runs on are.
template <class Base>
struct RecordRow {
  int offset;
  int size;
  void (*write)(const Base& owner, char* bytes);
  // Null where what is read back has no part in the object.
  void (*read)(Base& owner, const char* bytes);
};

namespace RecordEncoding {

template <class Value>
void Put(const Value& value, char* bytes) {
  if constexpr (std::is_enum_v<Value> || std::is_same_v<Value, bool> || std::is_same_v<Value, std::uint8_t>) {
    Put(static_cast<std::int32_t>(value), bytes);
  } else {
    static_assert(std::is_trivially_copyable_v<Value>);
    std::memcpy(bytes, &value, sizeof(Value));
  }
}

template <class Value>
Value Get(const char* bytes) {
  if constexpr (std::is_same_v<Value, bool>) {
    return Get<std::int32_t>(bytes) != 0;
  } else if constexpr (std::is_enum_v<Value> || std::is_same_v<Value, std::uint8_t>) {
    return static_cast<Value>(Get<std::int32_t>(bytes));
  } else {
    Value value;
    std::memcpy(&value, bytes, sizeof(Value));
    return value;
  }
}

template <class Value>
constexpr int SizeOf() {
  constexpr bool kAsInteger =
      std::is_enum_v<Value> || std::is_same_v<Value, bool> || std::is_same_v<Value, std::uint8_t>;
  return kAsInteger ? 4 : static_cast<int>(sizeof(Value));
}

// `units` counts the closing zero.
void PutText(const QString& text, char* bytes, int units);
inline void PutText(const PictureFile& file, char* bytes, int units) { PutText(file.Name(), bytes, units); }
QString GetText(const char* bytes, int units);

}  // namespace RecordEncoding

// Makes the rows of one class's record. Rows of objects take any object (Base) and know its class (Owner).
template <class Owner, class Base = Owner>
struct Record {
  using Row = RecordRow<Base>;

  template <auto Member>
  using TypeOf = std::remove_cvref_t<decltype(std::invoke(Member, std::declval<Owner&>()))>;

  static const Owner& Of(const Base& owner) { return static_cast<const Owner&>(owner); }
  static Owner& Of(Base& owner) { return static_cast<Owner&>(owner); }

  template <auto Member>
  static constexpr Row Field(int offset) {
    using Value = TypeOf<Member>;
    return {
        offset, RecordEncoding::SizeOf<Value>(),
        [](const Base& owner, char* bytes) { RecordEncoding::Put(std::invoke(Member, Of(owner)), bytes); },
        [](Base& owner, const char* bytes) {
          std::invoke(Member, Of(owner)) = RecordEncoding::Get<Value>(bytes);
        }};
  }

  // Written for other readers; what is read back has no part in the object.
  template <auto Member>
  static constexpr Row WrittenOnly(int offset) {
    Row row = Field<Member>(offset);
    row.read = nullptr;
    return row;
  }

  template <auto Member, int units>
  static constexpr Row Text(int offset) {
    return {offset, units * 2,
            [](const Base& owner, char* bytes) {
              RecordEncoding::PutText(std::invoke(Member, Of(owner)), bytes, units);
            },
            [](Base& owner, const char* bytes) {
              std::invoke(Member, Of(owner)) = RecordEncoding::GetText(bytes, units);
            }};
  }

  // A value of the object that the record keeps as another number type, truncated toward zero where it must
  // be.
  template <auto Member, class Stored>
  static constexpr Row Converted(int offset) {
    using Value = TypeOf<Member>;
    return {offset, RecordEncoding::SizeOf<Stored>(),
            [](const Base& owner, char* bytes) {
              RecordEncoding::Put(Convert<Stored>(std::invoke(Member, Of(owner))), bytes);
            },
            [](Base& owner, const char* bytes) {
              std::invoke(Member, Of(owner)) = Convert<Value>(RecordEncoding::Get<Stored>(bytes));
            }};
  }

  // Points whose coordinates the record keeps as whole numbers.
  template <auto Member>
  static constexpr Row WholePoints(int offset) {
    constexpr int kCount = static_cast<int>(std::tuple_size_v<TypeOf<Member>>);
    return {offset, kCount * 8,
            [](const Base& owner, char* bytes) {
              for (int i = 0; i < kCount; ++i)
                RecordEncoding::Put(Truncate(std::invoke(Member, Of(owner))[i]), bytes + i * 8);
            },
            [](Base& owner, const char* bytes) {
              for (int i = 0; i < kCount; ++i)
                std::invoke(Member, Of(owner))[i] = ToFloat(RecordEncoding::Get<Point>(bytes + i * 8));
            }};
  }

private:
  template <class To, class From>
  static To Convert(From value) {
    if constexpr (std::is_floating_point_v<From> && !std::is_floating_point_v<To>) {
      return static_cast<To>(Truncate(value));
    } else {
      return static_cast<To>(value);
    }
  }
};

// The bytes must be zero before: those that no row covers stay so.
template <class Base>
void WriteRecord(std::span<const RecordRow<Base>> rows, const Base& owner, std::span<char> bytes) {
  for (const RecordRow<Base>& row : rows) {
    Q_ASSERT(row.offset + row.size <= static_cast<int>(bytes.size()));
    row.write(owner, bytes.data() + row.offset);
  }
}

template <class Base>
void ReadRecord(std::span<const RecordRow<Base>> rows, Base& owner, std::span<const char> bytes) {
  for (const RecordRow<Base>& row : rows)
    if (row.read && row.offset + row.size <= static_cast<int>(bytes.size()))
      row.read(owner, bytes.data() + row.offset);
}
