#pragma once

#include <utility>

// A member of a member, for tables whose rows name members: kPart<&Chart::title, &Letters::size>.
template <auto Member, auto Part>
struct MemberPart {
  constexpr auto& operator()(auto& owner) const { return owner.*Member.*Part; }
};
template <auto Member, auto Part>
constexpr MemberPart<Member, Part> kPart{};

// For members of lists, which rows can only name by numbers that are known beforehand:
// ForEachIndex<3>([&]<size_t index>() { ... }).
template <size_t count, class Use>
void ForEachIndex(Use use) {
  [&]<size_t... index>(std::index_sequence<index...>) { (use.template operator()<index>(), ...); }
  (std::make_index_sequence<count>());
}
