#include "objects/table/outlines/TableOutlines.h"

std::span<const OutlineRow> FlowchartOutlines() {
  // On what is solid or full of lines nobody could read it.
  constexpr const char* kBelow = "-W/2-4 H 2W+8 30";
  // clang-format off
  static const std::vector<OutlineRow> rows{
      {{92, 262, 287}, "R 0 0 W H"},
      {{34, 289}, "@round10 0 0 W H"},
      {{35, 73, 94, 263, 285}, "@diamond 0 0 W H"},
      {{36, 78, 265}, "M W/4 0 L W 0 L 3W/4 H L 0 H Z"},
      {{37, 266}, "M 0 0 L W 0 L 3W/4 H L W/4 H Z"},
      {{38, 79, 91, 270}, "E 0 0 D D", "0 0 D D"},
      {{39, 86, 267}, "M W/4 H A 0 0 W/2 H 90 180 L 3W/4 0 A W/2 0 W/2 H -90 180 Z"},
      {{40, 72, 282}, "M W/4 0 L 3W/4 0 L W H/2 L 3W/4 H L W/4 H L 0 H/2 Z"},
      {{41}, "M W/6 0 C 0 H/4 0 3H/4 W/6 H L W H C 7W/8 3H/4 7W/8 H/4 W 0 Z"},
      {{42, 283}, "M W 0 L W H L 0 H L 0 H/4 Z", "0 H/4 W 3H/4"},
      {{43}, "M 0 H/4 C W/4 0 3W/4 H/4 W 0 L W 3H/4 C 3W/4 H W/4 3H/4 0 H Z"},
      {{44, 82}, "@document 0 0 W H", "0 0 W 3H/4"},
      {{45, 81, 276}, "M 0 H/4 L 3W/4 H/4 L 3W/4 13H/16 C 9W/16 13H/16 3W/16 H 0 29H/32 Z @sheets 0 0 W H",
       "0 H/4 3W/4 H/2"},
      {{46, 65}, "R 0 0 W H M W/8 0 L W/8 H | M 7W/8 0 L 7W/8 H", "W/8 0 3W/4 H"},
      {{47}, "@circle 0 0 W H M W/2 H/2-D/2 L W/2 H/2+D/2 | M W/2-D/2 H/2 L W/2+D/2 H/2"},
      {{48, 71}, "@circle 0 0 W H M W/2-.3536D H/2-.3536D L W/2+.3536D H/2+.3536D | "
                 "M W/2-.3536D H/2+.3536D L W/2+.3536D H/2-.3536D"},
      {{49}, "@drum 0 0 W H M 5W/6 H C 2W/3 3H/4 2W/3 H/4 5W/6 0", "W/12 0 2W/3 H"},
      {{50, 70}, "M 0 H L W/2 0 L W H Z", "0 H/2 W H/2"},
      {{51, 98, 268}, "M 0 0 L W 0 L W/2 H Z", "0 0 W H/2"},
      {{52, 281}, "M W/2 H A 0 0 W H 90 315 X W L W H Z"},
      {{53}, "M W/5 0 L W 0 L W H L 0 H L 0 H/5 Z"},
      {{54}, "@cylinder 0 0 W H", "0 3H/10 W 7H/10"},
      {{55}, "M 0 0 L W 0 L 0 H L W H Z"},
      {{56, 80, 271}, "M W/2 H L 0 2H/3 L 0 0 L W 0 L W 2H/3 Z", "0 0 W 2H/3"},
      {{57}, "@diamond 0 0 W H M 0 H/2 L W H/2"},
      {{58}, "R 0 0 W H M W/8 0 L W/8 H | M 0 W/8 L W W/8", "W/8 W/8 7W/8 H-W/8"},
      {{59, 269}, "M 17W/20 0 A 7W/10 0 3W/10 H -90 180 L 3W/20 H L 0 H/2 L 3W/20 0 Z"},
      {{60}, "M 0 H L 0 0 L 3W/4 0 A W/2 0 W/2 H -90 180 Z"},
      {{66}, "R 0 0 W H M W/6 0 L W/6 H | M 5W/6 0 L 5W/6 H | @cross 0 0 W/6 H", "W/6 0 2W/3 H"},
      {{67}, "@drum 0 0 W H M 5W/6 H L 5W/6 0 | M W/6 0 L W/6 H", "W/6 0 2W/3 H"},
      {{68}, "@drum 0 0 W H M 5W/6 H L 5W/6 0 | M W/6 0 L W/6 H | @cross W/12 H/4 W/12 H/2", "W/6 0 2W/3 H"},
      {{69}, "R 0 0 W H M 0 H/6 L W H/6 | M 0 5H/6 L W 5H/6", "0 H/6 W 2H/3"},
      {{74}, "M W 0 L 0 0 L 0 H L W H L 5W/6 H/2 Z", "0 0 5W/6 H"},
      {{75}, "M 7W/8 H/2 L W 0 L 0 0 L 0 H L W H Z M 10 0 L 10 H", "10 0 7W/8-10 H"},
      {{76}, "M 0 H/2 L W/6 0 L W 0 L W H L W/6 H Z"},
      {{77}, "M 0 H/2 L W/6 0 L W 0 L W H L W/6 H Z M 7W/8 0 L 7W/8 H", "W/12 0 19W/24 H"},
      {{83, 278}, "@cylinder 0 0 W H M 0 3H/20+4 A 0 4 W 3H/10 180 -180", "0 3H/10+4 W 7H/10-4"},
      {{84, 272}, "R 0 0 W H M 0 H/6 L W H/6", "0 H/6 W 5H/6"},
      {{85, 95, 290}, "@round30 0 0 W H M 0 H/5 L W H/5", "0 H/5 W 4H/5"},
      {{93}, "M 0 0 L W 0 | M 0 H L W H"},
      {{96}, "R 4 4 W-4 H-4 * M 0 0 L W-3 0 L W-3 3 L 3 3 L 3 H-3 L 0 H-3 Z", "4 4 W-4 H-4"},
      {{97}, "M W H L 0 H L 0 0 L W 0 L W/6 0 L W/6 H", "W/6 0 5W/6 H"},
      {{99, 100}, "@circle 0 0 W H @circle 4 4 W-8 H-8", "W/2-D/2+4 H/2-D/2+4 D-8 D-8"},
      {{101}, "@circle 0 0 W H * A W/2-D/2 H/2-D/2 D D 0 360 Z A W/2-D/2+4.5 H/2-D/2+4.5 D-9 D-9 0 -360 Z",
       "W/2-D/2+5 H/2-D/2+5 D-10 D-10"},
      {{102}, "M 0 H/2 C -.3H H/2-.12W .2W-.3H -.12W .2W 0 C .2W -.18W .5W -.18W .5W 0 "
              "C .5W -.18W .8W -.18W .8W 0 C .8W+.3H -.12W W+.3H H/2-.12W W H/2 "
              "C W+.3H H/2+.12W .8W+.3H H+.12W .8W H C .8W H+.18W .5W H+.18W .5W H "
              "C .5W H+.18W .2W H+.18W .2W H C .2W-.3H H+.12W -.3H H/2+.12W 0 H/2 Z"},
      {{103}, "E -W/4 H/2-W/4 W/2 W/2 M W/2 H/2 | A 0 0 W H 210 300 T 8 0 0 8", "W/4 0 3W/4 H"},
      {{104}, "E -W/4 H/2+W/4 W/2 W/2 | A 0 0 W H 150 340 T 5 -5 5 5", "W/8 0 3W/4 H"},
      {{105}, "E 0 H/4 W H/2 M .1464W .3232H L .1464W .1464H | M .8536W .3232H L .8536W .1464H",
       "W/8 H/4 3W/4 H/2"},
      {{106}, "R W/4 0 3W/4 H/4 M W/4 H/8 L 0 H", "W/4 0 3W/4 H/4"},
      {{261}, "R 0 0 W H * M W H-10 L W H L W-10 H Z"},
      {{264}, "@document 0 0 W H * M W-15 3H/4-5 L W 3H/4-15 L W 3H/4 Z", "0 0 W 3H/4"},
      {{273}, "M 0 H/4 L 3W/4 H/4 L 3W/4 H L 0 H Z M W/8 H/4 L W/8 H/8 L 7W/8 H/8 L 7W/8 13H/16 L 3W/4 13H/16 "
              "L 3W/4 H/4 Z M W/4 H/8 L W/4 0 L W 0 L W 5H/8 L 7W/8 5H/8 L 7W/8 3H/4 L 7W/8 H/8 Z", "0 H/4 3W/4 3H/4"},
      {{274}, "R 0 0 W H M 8 0 L 8 H", "8 0 W-8 H"},
      {{275}, "@document 0 0 W H M 8 0 L 8 4H/5", "8 0 W-8 3H/4"},
      {{277}, "@cylinder 0 0 W H M 0 3H/20+2 A 0 2 W 3H/10 180 -180 | M 0 3H/20+4 A 0 4 W 3H/10 180 -180",
       "0 3H/10+4 W 7H/10-4"},
      {{279}, "R 0 0 W H M 3W/4 0 L 3W/4 H/2 L W/4 H/2 L W/4 0 | M 2W/3 H L 2W/3 2H/3 L W/3 2H/3 L W/3 H | "
              "R W/3+2 2H/3+2 4 6", kBelow},
      {{280}, "M 0 H L W H L W 0 L 0 0 L 0 3H/4 L 4 3H/4 L 4 3H/4+4 L 0 3H/4+4 Z E W/2-3 H/2-2 6 6 "
              "M W/2-3 5 A W/2-3 2 6 6 180 180 L W/2+3 H/2-5 A W/2-3 H/2-8 6 6 0 180 Z", kBelow},
      {{284}, "@diamond 0 0 W H * @diamond 0 0 W H", kBelow},
      {{286}, "R 0 0 W H * R 0 0 W H", kBelow},
      {{288}, "M .15H .65H A 0 .35H .3H .3H 90 180 L W/2+.18H .35H L W/2+.18H 0 "
              "A W-.12H .44H .12H .12H -45 90 L W/2+.18H H L W/2+.18H .65H Z"},
  };
  // clang-format on
  return rows;
}
