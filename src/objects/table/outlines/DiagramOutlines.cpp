#include "objects/table/outlines/TableOutlines.h"

std::span<const OutlineRow> DiagramOutlines() {
  // clang-format off
  static const std::vector<OutlineRow> rows{
      {{301}, "M W/4 0 L 3W/4 0 L W H/2 L 3W/4 H L W/4 H L 0 H/2 Z"},
      {{302, 310, 311, 366}, "@task 0 0 W H"},
      {{303}, "M W/4 0 L 3W/4 0 L W H/2 L 3W/4 H L W/4 H L 0 H/2 Z"},
      {{304}, "E 0 0 W H M .1464W .1464H L .1464W .8536H", "W/8 0 3W/4 H"},
      {{305, 306, 307, 308, 312, 365, 379, 382}, "E 0 0 W H"},
      {{309, 375, 376}, "R 0 0 W H"},
      {{313}, "M 0 0 L 3W/4 0 L W H/2 L 3W/4 H L 0 H L W/4 H/2 Z", "W/8 0 3W/4 H"},
      {{314}, "R 0 0 W H M W/10 0 L W/10 H | M 9W/10 H L 9W/10 0", "W/10 0 4W/5 H"},
      {{315}, "@document 0 0 W H * M W-15 3H/4-5 L W 3H/4-15 L W 3H/4 Z", "0 0 W 3H/4"},
      {{316, 317, 318, 319, 320, 321, 322, 323, 324, 325, 326, 327, 331, 332, 333, 334, 335, 336, 337,
        338, 339, 340, 341, 342, 343, 344, 345, 346, 347, 348, 349, 350, 351, 352, 353, 354, 355, 361},
       "M W H/2 L 4W/5 H L 4W/5 7H/10 L 0 7H/10 L 0 3H/10 L 4W/5 3H/10 L 4W/5 0 Z", "0 3H/10 9W/10 2H/5"},
      {{362}, "M W/2 0 L W H L 0 H Z", "0 H/2 W H/2"},
      {{363}, "M W/2 H L 0 0 L W 0 Z", "0 0 W H/2"},
      {{364}, "R 0 0 W H M W/8 0 L W/8 H | M 7W/8 0 L 7W/8 H", "W/8 0 3W/4 H"},
      {{367}, "@task 0 0 W H E 0 0 W H"},
      {{368}, "@task 0 0 W H M 0 H/6 L W H/6 | M 0 5H/6 L W 5H/6", "0 H/6 W 2H/3"},
      {{369}, "@task 0 0 W H M 0 H/4 L W H/4", "0 H/4 W 3H/4"},
      {{370, 371}, "@diamond 0 0 W H"},
      {{372}, "@diamond 0 0 W H M 0 0 L 0 H"},
      {{373}, "R 0 0 W H M 0 H/4 L W/4 0 | M 3W/4 0 L W H/4 | M W 3H/4 L 3W/4 H | M W/4 H L 0 3H/4"},
      {{374}, "@diamond 0 0 W H M 3W/8 H/8 L 5W/8 H/8 | M W/8 3H/8 L W/8 5H/8 | M 3W/8 7H/8 L 5W/8 7H/8 | "
              "M 7W/8 3H/8 L 7W/8 5H/8", "W/8 0 3W/4 H"},
      {{377}, "R 0 0 W H M 0 H/4 L W H/4", "0 H/4 W 3H/4"},
      {{378}, "E 0 0 W H M 0 H/2 L W H/2"},
      {{380}, "E 0 0 W H M .1464W .1464H L .8536W .1464H | M .1464W .8536H L .8536W .8536H", "W/8 0 3W/4 H"},
      {{381}, "M 0 0 L W/2 0 A 0 0 W H -90 180 L 0 H Z"},
      {{383}, "M 0 0 L W 0 L W H/2 L W/2 H L 0 H/2 Z", "0 0 W 2H/3"},
      {{384}, "M W/5+5 H/5 L W/2 H/2-5 L 4W/5-5 H/5 L 4W/5 H/5+5 L W/2+5 H/2 L 4W/5 4H/5-5 L 4W/5-5 4H/5 "
              "L W/2 H/2+5 L W/5+5 4H/5 L W/5 4H/5-5 L W/2-5 H/2 L W/5 H/5+5 Z"},
  };
  // clang-format on
  return rows;
}
