/*
 * Draws school things, from simple stacks of boxes to outlines built node by node. Parts are
 * painted from back to front, so stands, handles and legs come before the bodies that hide their
 * ends. Pages, liquid and land are derived from a larger outline by shifting, shrinking or
 * intersecting it, and so they follow when that outline changes. The function at the end returns
 * the drawings with their titles.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

Picture Pencil() {
  Picture p;
  // Lets the pencil be laid out upright, from y -12 to 108. The turn by 45 carries its tip to the
  // lower left, near (9, 91).
  const auto at = [](const Area& area) { return area.Turned(45); };
  p.Flat(at(Box(40, -12, 60, 4, 5)), kPink);
  p.Flat(at(Box(40, 0, 60, 9)), kSilver);
  p.Flat(at(Polygon({{40, 80}, {60, 80}, {50, 108}})), kSand);
  // The three coloured strips end in half ellipses over the wood painted before them, which gives
  // the scalloped edge of a sharpened pencil.
  p.Flat(at(Box(40, 9, 47, 82) + Ellipse(43.5f, 82, 3.5f, 3.5f)), kYellow);
  p.Flat(at(Box(47, 9, 53, 82) + Ellipse(50, 82, 3, 3.5f)), kGold);
  p.Flat(at(Box(53, 9, 60, 82) + Ellipse(56.5f, 82, 3.5f, 3.5f)), kOrange);

  // At y 99 the wood is about 3.2 wide on either side of the middle and the lead 3.4, so no wood
  // shows beside it.
  p.Flat(at(Polygon({{46.6f, 99}, {53.4f, 99}, {50, 108}})), kDark);
  return p;
}

Picture Book() {
  Picture p;
  p.Solid(Box(3, 20, 97, 88, 4), kBlue, 3);
  const Area page = Shape({{50, 24, Corner},
                           {36, 14},
                           {18, 12},
                           {8, 15, Corner},
                           {8, 80, Corner},
                           {18, 77},
                           {36, 78},
                           {50, 86, Corner}});
  p.Flat(page.Both(), kWhite);
  // The page minus a copy shifted 7 to the left leaves a strip at its right side, and the box
  // keeps the part near the spine. It is not mirrored, so just the left page is shaded.
  p.Flat((page - page.Moved(-7, 0)) & Box(36, 0, 50, 100), kSilver);
  Area lines;
  for (int i = 0; i < 5; ++i)
    lines += Curve({{15, 27 + 9 * static_cast<float>(i)},
                    {28, 26 + 9 * static_cast<float>(i)},
                    {41, 32 + 9 * static_cast<float>(i)}},
                   2.8f);
  p.Flat(lines.Both(), kGrey);
  p.Solid(Polygon({{66, 12}, {76, 12}, {76, 44}, {71, 38}, {66, 44}}), kRed, 2);
  return p;
}

Picture Satchel() {
  Picture p;
  p.Flat(Ring(50, 14, 11, 5), kWine);
  // The side pockets go first, as the body covers their inner edges: the mirrored one spans x 80
  // to 96, and the body reaches 86.
  p.Solid(Box(4, 48, 20, 84, 6).Both(), kWine, 3);
  p.Solid(Twin({{50, 12}, {70, 14}, {84, 34}, {86, 70}, {84, 90, Corner}}) + Box(14, 60, 86, 95, 8), kRed, 6);
  p.Solid(Box(24, 56, 76, 88, 6), kOrange, 3);
  p.Shade(Box(24, 56, 76, 66, 4), kOrange);
  p.Solid(Box(46, 61, 54, 73, 2), kYellow, 1.5f);
  p.Flat(Box(30, 36, 70, 41, 2.5f), kWine);
  return p;
}

Picture Blackboard() {
  Picture p;
  p.Flat(Line({{26, 70}, {16, 97}}, 5).Both(), kBrown);
  p.Solid(Box(3, 8, 97, 78, 4), kWood, 3);
  const Area board = Box(10, 15, 90, 71);
  p.Flat(board, kForest);
  // Shifting the copy right and down leaves a strip 4 wide along the top and left, like a shadow
  // cast by the frame.
  p.Flat(board - board.Moved(4, 4), Darker(kForest));
  p.Flat(Line({{22, 34}, {34, 34}}, 3.4f) + Line({{28, 28}, {28, 40}}, 3.4f), kWhite);
  // The triangle repeats its first node at the end, since a line does not close by itself.
  p.Flat(Line({{48, 24}, {42, 44}, {54, 44}, {48, 24}}, 3) + Ring(73, 35, 9, 3) +
             Curve({{22, 58}, {34, 52}, {46, 60}, {58, 54}, {70, 59}, {78, 55}}, 3),
         kWhite);
  p.Solid(Box(58, 74, 74, 81, 2), kWhite, 1.5f);
  return p;
}

Picture Mortarboard() {
  Picture p;
  p.Solid(Shape({{24, 46, Corner}, {76, 46, Corner}, {76, 72, Corner}, {50, 81}, {24, 72, Corner}}), kNavy,
          5);
  p.Solid(Polygon({{50, 14}, {99, 38}, {50, 62}, {1, 38}}), kDark, 3);
  p.Flat(Curve({{50, 38}, {72, 43}, {88, 50}}, 2.6f) + Line({{88, 50}, {88, 68}}, 2.6f), kYellow);
  p.Solid(Polygon({{85, 67}, {91, 67}, {94, 88}, {82, 88}}), kYellow, 2);
  p.Flat(Ellipse(50, 38, 4.5f, 2.6f), kYellow);
  return p;
}

Picture Flask() {
  Picture p;
  const Area glass = Shape({{40, 10, Corner},
                            {60, 10, Corner},
                            {60, 38, Corner},
                            {88, 84},
                            {82, 95},
                            {18, 95},
                            {12, 84},
                            {40, 38, Corner}});
  p.Solid(glass, kSky, 4);
  // Shrinking the flask about a point in its belly keeps glass visible around the fluid, with its
  // bottom at about y 91 instead of 95. The box sets the level at y 58 and removes the neck.
  const Area fluid = glass.Scaled(0.88f, {50, 62}) & Box(0, 58, 100, 120);
  p.Solid(fluid, kGreen, 5);
  p.Flat(Circle(40, 74, 5) + Circle(58, 80, 6.5f) + Circle(55, 66, 3.4f), kLime);
  p.Solid(Box(35, 4, 65, 13, 4), kBlue, 2);
  p.Flat(Circle(52, 46, 3.6f) + Circle(46, 32, 2.6f), kWhite);
  return p;
}

Picture Palette() {
  Picture p;
  p.Solid(Shape({{50, 10},
                 {84, 22},
                 {96, 48},
                 {82, 66},
                 {64, 64},
                 {58, 74},
                 {62, 88},
                 {46, 95},
                 {14, 80},
                 {4, 50},
                 {18, 22}}),
          kWood, 5);
  // Cut before the paints and the brush are added, because the brush passes over the edge of the
  // hole and would lose a piece.
  p.Cut(Ellipse(48, 78, 6, 5));
  const Rgb24 colours[] = {kGreen, kBlue, kPurple, kRed, kYellow};
  const PointF spots[] = {{20, 62}, {21, 41}, {37, 26}, {58, 25}, {76, 38}};
  // Colours and spots are matched by index, so both lists and the count of 5 have to change
  // together.
  for (int i = 0; i < 5; ++i) p.Solid(Circle(spots[i].x, spots[i].y, 8.5f), colours[i], 2.5f);
  const auto at = [](const Area& area) { return area.Turned(38, {70, 60}); };
  p.Solid(at(Box(66.5f, 54, 73.5f, 104, 3)), kNavy, 2);
  p.Flat(at(Box(65.5f, 44, 74.5f, 56)), kSilver);
  p.Solid(at(Shape({{65.5f, 45, Corner}, {74.5f, 45, Corner}, {75, 32}, {69, 20, Corner}, {64, 34}})), kRed,
          2);
  return p;
}

Picture Globe() {
  Picture p;
  p.Solid(Box(46, 78, 54, 92) + Ellipse(50, 93, 24, 5), kBrown, 3);
  // The arc starts at -62 degrees, at the upper right, and sweeps 175 degrees round the right
  // side. Its radius of 42 leaves a gap around the ball's 34.
  p.Solid(Arc(48, 44, 42, -62, 175, 5.5f), kGold, 2);
  const Area ball = Circle(48, 44, 34);
  p.Solid(ball, kBlue, 5);
  const Area land =
      Shape({{18, 24, Corner}, {34, 14}, {46, 18}, {42, 30}, {34, 36}, {30, 46}, {22, 44}, {14, 34}}) +
      Shape({{34, 50}, {46, 54}, {44, 66}, {36, 78}, {31, 64}}) +
      Shape({{56, 22}, {70, 16}, {86, 30}, {84, 46}, {72, 42}, {70, 58}, {62, 62}, {56, 48}, {52, 34}});
  // The land outlines reach beyond the ball, to x 86 against its edge at 82, so they are trimmed
  // to it.
  p.Solid(land & ball, kGreen, 2.5f);
  return p;
}

}  // namespace

PictureFolder School() {
  return {"School",
          {{"Pencil", Pencil},
           {"Book", Book},
           {"Satchel", Satchel},
           {"Blackboard", Blackboard},
           {"Mortarboard", Mortarboard},
           {"Flask", Flask},
           {"Palette", Palette},
           {"Globe", Globe}}};
}
