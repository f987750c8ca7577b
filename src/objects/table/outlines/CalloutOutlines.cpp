#include "objects/table/outlines/TableOutlines.h"

std::span<const OutlineRow> CalloutOutlines() {
  static const std::vector<OutlineRow> rows{
      {{391}, "R 4W/5 0 W/5 H", "4W/5 0 W/5 H", "M 0 H/2 L 4W/5 H/2"},
      {{392}, "R 0 0 4W/5 H/4", "0 0 4W/5 H/4", "M 2W/5 H/4 L W H"},
      {{393}, "R 0 3H/4 4W/5 H/4", "0 3H/4 4W/5 H/4", "M 2W/5 3H/4 L W 0"},
      {{394}, "", "0 0 W H", "M 0 H L W H"},
      {{395}, "", "0 0 3W/5 H", "M 3W/5 H/2 L W H/2"},
      {{396}, "", "2W/5 0 3W/5 H", "M 2W/5 H/2 L 0 H/2"},
      {{397}, "", "0 0 W/2 H/4", "M W/2 H/4 L W H"},
      {{398}, "", "0 0 3W/5 H/4", "M 3W/10 H/4 L W H"},
      {{399}, "M 0 0 L 2W/5 2H/5", "0 7H/20 W 3H/10", "M 3W/5 3H/5 L W H"},
      {{400}, "", "0 3H/4 W/2 H/4", "M W/2 3H/4 L W 0"},
      {{401}, "", "0 3H/4 3W/5 H/4", "M 3W/10 3H/4 L W 0"},
      {{402}, "M 0 H L 2W/5 3H/5", "0 7H/20 W 3H/10", "M 3W/5 2H/5 L W 0"},
      {{403, 404}, ""},
      {{405}, "E 0 0 W H"},
      {{406}, "R 0 0 W H"},
      {{407, 408}, "@task 0 0 W H"},
      {{409}, "M H/2 H A 0 0 H H 90 180 L W-H/2 0 A W-H 0 H H 270 180 Z"},
  };
  return rows;
}
