#include "objects/table/outlines/TableOutlines.h"

std::span<const OutlineRow> ProcessOutlines() {
  // Below a task's marks and below an icon the text has a place of its own.
  constexpr const char* kAboveMarks = "0 0 W H-8";
  constexpr const char* kBelow = "-W/2-4 H 2W+8 H";
  // clang-format off
  static const std::vector<OutlineRow> rows{
      // --- Activities ---
      {{111, 113}, "@task 0 0 W H"},
      {{112}, "@task 0 0 W H @boxedplus W/2-6 H-14 12 12", kAboveMarks},
      {{114}, "@task 0 0 W H @loop W/2-6 H-14 12 12", kAboveMarks},
      {{115}, "@task 0 0 W H @threebars W/2-6 H-14 12 12", kAboveMarks},
      {{116}, "@task 0 0 W H @twintriangle W/2-6 H-14 12 12", kAboveMarks},
      {{117}, "@task 0 0 W H @loop W/2-14 H-14 12 12 @boxedplus W/2+2 H-14 12 12", kAboveMarks},
      {{118}, "@task 0 0 W H @threebars W/2-14 H-14 12 12 @boxedplus W/2+2 H-14 12 12", kAboveMarks},
      {{119}, "@task 0 0 W H @twintriangle W/2-14 H-14 12 12 @boxedplus W/2+2 H-14 12 12", kAboveMarks},
      {{120}, "@task 0 0 W H @boxedplus W/2-14 H-14 12 12 @tilde W/2+2 H-14 12 12", kAboveMarks},
      {{121}, "@task 0 0 W H @round10 3 3 W-6 H-6 @boxedplus W/2-6 H-17 12 12", kAboveMarks},
      {{122}, "@task 0 0 W H @loop W/2-6 H-14 12 12"},
      {{123}, "@task 0 0 W H @threebars W/2-6 H-14 12 12"},
      {{124}, "@task 0 0 W H @twintriangle W/2-6 H-14 12 12"},
      {{125}, "@task 0 0 W H @tilde W/2-6 H-14 12 12"},
      {{126}, "@task 0 0 W H @round10 3 3 W-6 H-6"},
      {{127}, "@task 0 0 W H @person 3 3 16 16"},
      {{128}, "@task 0 0 W H @scroll 3 3 16 16"},
      {{129}, "@task 0 0 W H @hand 3 3 16 16"},
      {{130}, "@task 0 0 W H @gear 1 1 16 16 @gear 10 10 16 16"},
      {{131}, "@task 0 0 W H @table 3 3 16 16"},
      {{132}, "@task 0 0 W H @envelope 3 3 16 16"},
      {{133}, "@task 0 0 W H @darkenvelope 3 3 16 16"},

      // --- Data, pools and notes ---
      {{155}, "@page 0 0 W H"},
      {{156}, "@page 0 0 W H @blockarrow 3 3 16 16"},
      {{157}, "@page 0 0 W H * @blockarrow 3 3 16 16"},
      {{158}, "R 0 0 W H M 25 0 L 25 H", "0 0 25 H"},
      {{159}, "M W H L 0 H L 0 0 L W 0 L 25 0 L 25 H Z", "0 0 25 H"},
      {{160}, "R 0 0 W H M 0 25 L W 25", "0 0 W 25"},
      {{161}, "M W H L W 0 L 0 0 L 0 H L 0 25 L W 25 Z", "0 0 W 25"},
      {{162}, "M W/2 H L 0 H L 0 0 L W/2 0 L 0 0 L 0 H L W/2 H"},
      {{163}, "R 0 0 W H"},
      {{164}, "@cylinder 0 0 W H M 0 3H/20+2 A 0 2 W 3H/10 180 -180 | M 0 3H/20+4 A 0 4 W 3H/10 180 -180",
       "0 20 W H-20"},
      {{165}, "@round30 0 0 W H M 0 16 L W 16 | M 0 H-16 L W H-16"},
      {{166}, "@envelope 0 0 W H", "-4 H W+8 H"},
      {{167}, "@darkenvelope 0 0 W H", "-4 H W+8 H"},

      // --- Events ---
      {{171}, "@event 0 0 W H", kBelow},
      {{172}, "@event 0 0 W H @innerring 0 0 W H", kBelow},
      {{173}, "@event 0 0 W H @thickring 0 0 W H", kBelow},
      {{174}, "@event 0 0 W H @innerenvelope W/2-H/2+3 3 H-6 H-6", kBelow},
      {{175, 177}, "@event 0 0 W H @innerring 0 0 W H @innerdarkenvelope W/2-H/2+3 3 H-6 H-6", kBelow},
      {{176}, "@event 0 0 W H @innerring 0 0 W H @innerenvelope W/2-H/2+3 3 H-6 H-6", kBelow},
      {{178}, "@event 0 0 W H @thickring 0 0 W H @innerenvelope W/2-H/2+3 3 H-6 H-6", kBelow},
      {{179}, "@event 0 0 W H @thickring 0 0 W H @innerdarkenvelope W/2-H/2 0 H H", kBelow},
      {{180}, "@event 0 0 W H @clock W/2-H/2 0 H H", kBelow},
      {{181}, "@event 0 0 W H @innerring 0 0 W H @clock W/2-H/2+3 3 H-6 H-6", kBelow},
      {{182}, "@event 0 0 W H @zigzag W/2-H/2+3 3 H-6 H-6", kBelow},
      {{183}, "@event 0 0 W H @innerring 0 0 W H @zigzag W/2-H/2+3 3 H-6 H-6", kBelow},
      {{184}, "@event 0 0 W H @thickring 0 0 W H * @zigzag W/2-H/2+3 3 H-6 H-6", kBelow},
      {{185}, "@event 0 0 W H @innerring 0 0 W H @saltire W/2-H/2+3 3 H-6 H-6", kBelow},
      {{186}, "@event 0 0 W H @thickring 0 0 W H * @saltire W/2-H/2+3 3 H-6 H-6", kBelow},
      {{187}, "@event 0 0 W H @arrowhead W/2-H/2+3 3 H-6 H-10", kBelow},
      {{188}, "@event 0 0 W H @innerring 0 0 W H @arrowhead W/2-H/2+3 3 H-6 H-10", kBelow},
      {{189}, "@event 0 0 W H @innerring 0 0 W H * @arrowhead W/2-H/2+3 3 H-6 H-10", kBelow},
      {{190}, "@event 0 0 W H @thickring 0 0 W H * @arrowhead W/2-H/2+3 3 H-6 H-10", kBelow},
      {{191}, "@event 0 0 W H @twintriangle W/2-H/4-3 H/4 H/2 H/2", kBelow},
      {{192}, "@event 0 0 W H @innerring 0 0 W H @twintriangle W/2-H/4-3 H/4 H/2 H/2", kBelow},
      {{193}, "@event 0 0 W H @innerring 0 0 W H * @twintriangle W/2-H/4-3 H/4 H/2 H/2", kBelow},
      {{194}, "@event 0 0 W H @thickring 0 0 W H * @twintriangle W/2-H/4-3 H/4 H/2 H/2", kBelow},
      {{195}, "@event 0 0 W H @linedsheet W/2-H/2+3 3 H-6 H-6", kBelow},
      {{196}, "@event 0 0 W H @innerring 0 0 W H @linedsheet W/2-H/2+3 3 H-6 H-6", kBelow},
      {{197}, "@event 0 0 W H @innerring 0 0 W H @blockarrow W/2-3H/8 H/8 3H/4 3H/4", kBelow},
      {{198}, "@event 0 0 W H @thickring 0 0 W H * @blockarrow W/2-3H/8 H/8 3H/4 3H/4", kBelow},
      {{199}, "@event 0 0 W H @triangle W/2-3H/8+3 H/8+3 3H/4-6 3H/4-6", kBelow},
      {{200}, "@event 0 0 W H @innerring 0 0 W H @triangle W/2-3H/8+3 H/8+3 3H/4-6 3H/4-6", kBelow},
      {{201}, "@event 0 0 W H @innerring 0 0 W H * @triangle W/2-3H/8+3 H/8+3 3H/4-6 3H/4-6", kBelow},
      {{202}, "@event 0 0 W H @thickring 0 0 W H * @triangle W/2-3H/8+3 H/8+3 3H/4-6 3H/4-6", kBelow},
      {{203}, "@event 0 0 W H @pentagon W/2-3H/8 H/8 3H/4 3H/4", kBelow},
      {{204}, "@event 0 0 W H @innerring 0 0 W H @pentagon W/2-3H/8 H/8 3H/4 3H/4", kBelow},
      {{205}, "@event 0 0 W H @innerring 0 0 W H * @pentagon W/2-3H/8 H/8 3H/4 3H/4", kBelow},
      {{206}, "@event 0 0 W H @thickring 0 0 W H * @pentagon W/2-3H/8 H/8 3H/4 3H/4", kBelow},
      {{207}, "@event 0 0 W H @plus W/2-3H/8-1 H/8-1 3H/4+2 3H/4+2", kBelow},
      {{208}, "@event 0 0 W H @innerring 0 0 W H @plus W/2-3H/8-1 H/8-1 3H/4+2 3H/4+2", kBelow},
      {{209}, "@event 0 0 W H * E W/2-H/4-1 H/4-1 H/2+2 H/2+2", kBelow},

      // --- Gateways ---
      {{251}, "@diamond 0 0 W H", kBelow},
      {{252}, "@diamond 0 0 W H * @plus W/2-3H/8-1 H/8-1 3H/4+2 3H/4+2", kBelow},
      {{253}, "@diamond 0 0 W H * @saltire W/2-H/2+3 3 H-6 H-6", kBelow},
      {{254}, "@diamond 0 0 W H * @plus W/2-3H/8-3 H/8-3 3H/4+6 3H/4+6 @saltire W/2-H/2+3 3 H-6 H-6", kBelow},
      {{255}, "@diamond 0 0 W H E W/2-H/4-1 H/4-1 H/2+2 H/2+2 E W/2-H/4 H/4 H/2 H/2 "
              "E W/2-H/4+1 H/4+1 H/2-2 H/2-2", kBelow},
      {{256}, "@diamond 0 0 W H E W/2-H/4-1 H/4-1 H/2+2 H/2+2 E W/2-H/4 H/4 H/2 H/2 "
              "E W/2-H/4+1 H/4+1 H/2-2 H/2-2 @pentagon W/2-H/4 H/4 H/2 H/2", kBelow},
  };
  // clang-format on
  return rows;
}
