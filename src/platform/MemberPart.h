#pragma once

// A member of a member, for tables whose rows name members: kPart<&Chart::title, &Letters::size>.
template <auto Member, auto Part>
struct MemberPart {
  constexpr auto& operator()(auto& owner) const { return owner.*Member.*Part; }
};
template <auto Member, auto Part>
constexpr MemberPart<Member, Part> kPart{};
