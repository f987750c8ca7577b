#pragma once

#include <string_view>
#include <utility>

// Whether an enumeration lists the value: the compiler spells others as numbers.
template <auto Value>
consteval bool IsListed() {
  constexpr std::string_view kBefore = "Value = ";
  const std::string_view text = __PRETTY_FUNCTION__;
  return text[text.find(kBefore) + kBefore.size()] != '(';
}

// The largest number that an enumeration lists, below 100: the end of a range of choices, which so follows
// the list.
template <class Enum>
constexpr int kLastOf = []<int... Number>(std::integer_sequence<int, Number...>) {
  int last = 0;
  ((last = IsListed<static_cast<Enum>(Number)>() ? Number : last), ...);
  return last;
}(std::make_integer_sequence<int, 100>());
