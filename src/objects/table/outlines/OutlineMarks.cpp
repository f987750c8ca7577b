#include <array>

#include "objects/table/outlines/OutlineNotation.h"

namespace {

struct Mark {
  std::string_view name;
  const char* notation;
};

// clang-format off
constexpr Mark kMarks[] = {
    // --- Frames ---
    {"round10", "M 0 5 A 0 0 10 10 180 90 L W-5 0 A W-10 0 10 10 270 90 L W H-5 A W-10 H-10 10 10 0 90 "
                "L 5 H A 0 H-10 10 10 90 90 Z"},
    {"task", "M 0 6 A 0 0 12 12 180 90 L W-6 0 A W-12 0 12 12 270 90 L W H-6 A W-12 H-12 12 12 0 90 "
             "L 6 H A 0 H-12 12 12 90 90 Z"},
    {"round30", "M 0 15 A 0 0 30 30 180 90 L W-15 0 A W-30 0 30 30 270 90 L W H-15 A W-30 H-30 30 30 0 90 "
                "L 15 H A 0 H-30 30 30 90 90 Z"},
    {"document", "M 0 0 L W 0 L W 3H/4 C 3W/4 H/2 W/4 H 0 3H/4 Z"},
    {"diamond", "M W/2 0 L W H/2 L W/2 H L 0 H/2 Z"},
    {"drum", "M W/6 0 C 0 H/4 0 3H/4 W/6 H L 5W/6 H C W 3H/4 W H/4 5W/6 0 Z"},
    {"cylinder", "M 0 3H/20 A 0 0 W 3H/10 180 180 L W 17H/20 A 0 7H/10 W 3H/10 0 180 Z "
                 "M 0 3H/20 A 0 0 W 3H/10 180 -180"},
    {"circle", "E W/2-D/2 H/2-D/2 D D"},
    {"sheets", "M W/8 H/4 L W/8 H/8 L 7W/8 H/8 L 7W/8 3H/4 L 3W/4 3H/4 L 3W/4 H/4 Z "
               "M W/4 H/8 L W/4 0 L W 0 L W 5H/8 L 7W/8 5H/8 L 7W/8 3H/4 L 7W/8 H/8 Z"},
    {"page", "M W H L 0 H L 0 0 L 7W/8 0 L W H/10 Z M 7W/8 0 L 7W/8 H/10 L W H/10"},
    {"cross", "M 0 0 L W H | M 0 H L W 0"},

    // --- Events ---
    {"event", "E W/2-H/2 0 H H"},
    {"innerring", "E W/2-H/2+3 3 H-6 H-6"},
    // Its inner edge runs the other way, which leaves the hole open.
    {"thickring", "* A W/2-H/2 0 H H 0 360 Z A W/2-H/2+3.5 3.5 H-7 H-7 0 -360 Z"},
    {"triangle", "M W/2 0 L 3W/4+3 3H/4 L W/4-3 3H/4 Z"},
    {"twintriangle", "M W/2 0 L W/2 H L 0 H/2 Z M W 0 L W H L W/2 H/2 Z"},
    {"pentagon", "M W/2 H/5 L 4W/5 2H/5 L 7W/10 4H/5 L 3W/10 4H/5 L W/5 2H/5 Z"},
    {"zigzag", "M 3W/20 3H/4 L 2W/5 H/8 L 3W/5 3H/8 L 13W/16 3H/16 L 7W/10 7H/8 L 2W/5 9H/16 Z"},
    {"plus", "M W/5 H/2-2 L W/2-2 H/2-2 L W/2-2 H/5 L W/2+2 H/5 L W/2+2 H/2-2 L 4W/5 H/2-2 L 4W/5 H/2+2 "
             "L W/2+2 H/2+2 L W/2+2 4H/5 L W/2-2 4H/5 L W/2-2 H/2+2 L W/5 H/2+2 Z"},
    {"saltire", "M W/5+3 H/5 L W/2 H/2-3 L 4W/5-3 H/5 L 4W/5 H/5+3 L W/2+3 H/2 L 4W/5 4H/5-3 L 4W/5-3 4H/5 "
                "L W/2 H/2+3 L W/5+3 4H/5 L W/5 4H/5-3 L W/2-3 H/2 L W/5 H/5+3 Z"},
    {"arrowhead", "M W/2 H/8 L 7W/8 7H/8 L W/2 H/2 L W/8 7H/8 Z"},
    {"blockarrow", "M W/4 3H/8 L 5W/8 3H/8 L 5W/8 H/4 L 7W/8 H/2 L 5W/8 3H/4 L 5W/8 5H/8 L W/4 5H/8 Z"},
    {"linedsheet", "R W/4 H/8 W/2 3H/4 M W/4 H/4 L 3W/4 H/4 | M W/4 3H/8 L 3W/4 3H/8 | "
                   "M W/4 5H/8 L 3W/4 5H/8 | M W/4 3H/4 L 3W/4 3H/4"},
    // Hour marks at 30 degrees, three in each quarter.
    {"clock", "E W/2-D/2+6 H/2-D/2+6 D-12 D-12 "
              "M W/2 H/2-D/2+6 L W/2 H/2-D/2+8 | M W/2 H/2+D/2-6 L W/2 H/2+D/2-8 | "
              "M W/2-D/2+6 H/2 L W/2-D/2+8 H/2 | M W/2+D/2-6 H/2 L W/2+D/2-8 H/2 | "
              "M W/2+.433D-5.196 H/2-.25D+3 L W/2+.433D-6.928 H/2-.25D+4 | "
              "M W/2+.25D-3 H/2-.433D+5.196 L W/2+.25D-4 H/2-.433D+6.928 | "
              "M W/2-.433D+5.196 H/2-.25D+3 L W/2-.433D+6.928 H/2-.25D+4 | "
              "M W/2-.25D+3 H/2-.433D+5.196 L W/2-.25D+4 H/2-.433D+6.928 | "
              "M W/2+.433D-5.196 H/2+.25D-3 L W/2+.433D-6.928 H/2+.25D-4 | "
              "M W/2+.25D-3 H/2+.433D-5.196 L W/2+.25D-4 H/2+.433D-6.928 | "
              "M W/2-.433D+5.196 H/2+.25D-3 L W/2-.433D+6.928 H/2+.25D-4 | "
              "M W/2-.25D+3 H/2+.433D-5.196 L W/2-.25D+4 H/2+.433D-6.928 | "
              "M W/2 H/4+3 L W/2 H/2 L W/2+D/4-3 H/2"},
    {"envelope", "M 0 0 L W 0 L W H L 0 H Z M 0 0 L W/2 3H/5 L W 0"},
    {"darkenvelope", "R 0 0 W H * M 0 0 L W 0 L W/2 3H/5 Z M 0 2 L W/2 3H/5+2 L W 2 L W H L 0 H Z"},
    {"innerenvelope", "R W/4 H/4 W/2 H/2 M W/4 H/4 L W/2 3H/5 L 3W/4 H/4"},
    {"innerdarkenvelope", "* M W/4 H/4 L 3W/4 H/4 L W/2 3H/5 Z "
                          "M W/4 H/4+2 L W/2 3H/5+2 L 3W/4 H/4+2 L 3W/4 3H/4 L W/4 3H/4 Z"},

    // --- Tasks ---
    {"loop", "M W/2 H A 0 0 W H 90 -345 T -6 3 0 -6"},
    {"threebars", "* R 1 0 2 H R 5 0 2 H R 9 0 2 H"},
    {"tilde", "M 0 H/2 C W/4 0 3W/4 H W H/2"},
    {"boxedplus", "R 0 0 W H M W/2 2 L W/2 H-2 | M 2 H/2 L W-2 H/2"},
    {"person", "E W/2-4 -2 8 8 M 0 H L 0 10 C 0 8 W/10 7 W/5 7 L 4W/5 7 C 9W/10 7 W 8 W 10 L W H Z "
               "M W/4 H L W/4 H-4 | M 3W/4 H L 3W/4 H-4"},
    {"scroll", "M W/4 0 C 0 H/4 W/4 3H/4 0 H L 3W/4 H C W 3H/4 3W/4 H/4 W 0 Z "
               "M W/4 H/4 L 3W/4 H/4 | M W/4 H/2 L 3W/4 H/2 | M W/4 3H/4 L 3W/4 3H/4"},
    {"hand", "M W/10 H L 3W/4 H L 3W/4 17H/20 L W/2-2 17H/20 L W/2-2 17H/20-1 L 3W/4+3 17H/20-1 "
             "L 3W/4+3 7H/10 L W/2-2 7H/10 L W/2-2 7H/10-1 L 3W/4+3 7H/10-1 L 3W/4+3 11H/20-1 L W/2-2 11H/20-1 "
             "L W+4 11H/20-1 L W+4 2H/5-1 L W/3 2H/5-1 L W/3 7H/20-1 L W/2+3 7H/20-1 L W/2+3 H/5-1 "
             "L W/4 H/5-1 L 0 H/4 L 0 17H/20 Z"},
    // Eight teeth.
    {"gear", "M .42W .1H L .46W 0 L .54W 0 L .58W .1H L .71W .16H L .81W .12H L .88W .19H L .84W .29H "
             "L .9W .42H L W .46H L W .54H L .9W .58H L .84W .71H L .88W .81H L .81W .88H L .71W .84H "
             "L .58W .9H L .54W H L .46W H L .42W .9H L .29W .84H L .19W .88H L .12W .81H L .16W .71H "
             "L .1W .58H L 0 .54H L 0 .46H L .1W .42H L .16W .29H L .12W .19H L .19W .12H L .29W .16H Z "
             "E .36W .36H .28W .28H"},
    {"table", "R 0 0 W H M 0 H/2 L W H/2 | M 0 3H/4 L W 3H/4 | M W/2 0 L W/2 H * R 0 0 W H/4"},
};
// clang-format on

}  // namespace

const char* FindOutlineMark(std::string_view name) {
  const auto mark = std::ranges::find(kMarks, name, &Mark::name);
  return mark == std::end(kMarks) ? nullptr : mark->notation;
}
