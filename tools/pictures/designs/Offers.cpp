/*
 * Draws shopping and sales pictures, layering shapes from back to front. Tilted pictures are laid
 * out upright, and their parts are then turned by one shared angle, which keeps them aligned.
 * Where a pattern must stay inside an outline, it is drawn too large and intersected with that
 * outline. The function at the end lists the drawings under their titles.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

Picture PriceTag() {
  Picture p;
  const Area tag =
      (Box(28, 22, 97, 78, 7) + Polygon({{8, 43}, {30, 22}, {44, 22}, {44, 78}, {30, 78}, {8, 57}}))
          .Turned(-38);
  p.Solid(tag, kYellow, 5);
  // Turned like the tag, so that it stays in its pointed end: (25, 50) lands near (30, 65). The
  // string starts there in sheet coordinates, and comes after the cut so that the hole takes
  // nothing from it.
  p.Cut(Circle(25, 50, 6).Turned(-38));
  p.Flat(Percent(56, 46, 34), kRed);
  p.Flat(Curve({{29, 66}, {12, 74}, {10, 92}, {24, 97}}, 3), kBrown);
  return p;
}

Picture PercentBadge() {
  Picture p;
  // The star's inner radius of 41.5 is larger than the 40.5 of the disc painted on it, so the rim
  // shows all the way round, even between the points.
  p.Flat(Star(50, 50, 18, 48, 41.5f), kWine);
  p.Solid(Circle(50, 50, 40.5f), kRed, 5);
  p.Flat(Ring(50, 50, 34, 2), kWhite);
  p.Flat(Percent(50, 50, 40), kWhite);
  return p;
}

Picture Megaphone() {
  Picture p;
  // Tilts a part by the common angle. A new part has to go through this too, or it will stand
  // askew to the rest.
  const auto at = [](const Area& area) { return area.Turned(-14); };
  p.Solid(at(Line({{33, 56}, {37, 84}}, 13)), kNavy, 3);
  p.Solid(at(Shape({{20, 36, Corner},
                    {44, 36, Corner},
                    {78, 14, Corner},
                    {78, 80, Corner},
                    {44, 60, Corner},
                    {20, 60, Corner},
                    {14, 54},
                    {14, 42}})),
          kOrange, 5);
  p.Shade(at(Box(38, 36, 44, 60)), kOrange);
  p.Solid(at(Box(74, 9, 82, 85, 4)), kWhite, 2);
  p.Flat(at(Line({{88, 47}, {99, 47}}, 4) + Line({{87, 30}, {96, 23}}, 4) + Line({{87, 64}, {96, 71}}, 4)),
         kYellow);
  return p;
}

Picture ShoppingBag() {
  Picture p;
  // The upper half circle is the far handle, painted before the bag so that it passes behind it.
  p.Flat(Arc(50, 32, 17, 180, 180, 5), kDark);
  const Area bag = Polygon({{16, 32}, {84, 32}, {91, 95}, {9, 95}});
  p.Solid(bag, kTeal, 5);
  p.Shade(bag & Polygon({{70, 32}, {84, 32}, {91, 95}, {78, 95}}), kTeal);
  // The near ends of the handle, in front of the bag. The arcs have no length and sit at (67, 32)
  // and (33, 32), where the mirrored lines begin.
  p.Flat(Arc(50, 32, 17, 0, 0, 5) + Arc(50, 32, 17, 180, 0, 5) + Line({{33, 32}, {33, 44}}, 5).Both(), kDark);
  p.Solid(Heart(46, 68, 15), kWhite, 2);
  return p;
}

Picture ShoppingCart() {
  Picture p;
  p.Flat(Line({{4, 14}, {18, 14}, {34, 72}, {84, 72}}, 5), kDark);
  const Area basket = Polygon({{20, 24}, {96, 24}, {86, 62}, {31, 62}});
  p.Solid(basket, kBlue, 4);
  // The bars run from y 20 to 66, past the basket's 24 to 62, so after trimming they meet its
  // edges without gaps.
  p.Flat(basket &
             (Box(0, 35, 100, 38) + Box(0, 48, 100, 51) + Polygon({{40, 20}, {43, 20}, {48, 66}, {45, 66}}) +
              Box(58, 20, 61, 66) + Polygon({{76, 20}, {79, 20}, {74, 66}, {71, 66}})),
         kWhite);
  p.Solid(Circle(42, 86, 8) + Circle(76, 86, 8), kDark, 2);
  p.Flat(Circle(42, 86, 3) + Circle(76, 86, 3), kSilver);
  return p;
}

Picture Coins() {
  Picture p;
  // Stacks from the bottom up, with y at 86, 75, 64 and 53, so that a higher coin covers the one
  // below. Odd coins are shifted by 2.5 to make the pile uneven.
  for (int i = 0; i < 4; ++i) {
    const float y = 86 - 11 * static_cast<float>(i), x = i % 2 == 0 ? 0 : 2.5f;
    const Area side = Ellipse(34, y, 28, 8) + Box(6, y - 9, 62, y) + Ellipse(34, y - 9, 28, 8);
    p.Flat(side.Moved(x, 0), kOrange);
    // The lit strip is trimmed before the move, so it keeps the same width on shifted coins.
    p.Flat((side & Box(0, 0, 22, 100)).Moved(x, 0), kGold);
    p.Flat(Ellipse(34 + x, y - 9, 28, 8), kYellow);
  }
  p.Solid(Circle(70, 62, 27), kGold, 4);
  p.Flat(Circle(70, 62, 20), kYellow);
  p.Flat(Star(70, 62, 5, 14, 6), kOrange);
  return p;
}

Picture Voucher() {
  Picture p;
  // The notches are taken out before the turn. Notches, holes and signs share the angle of -12,
  // which keeps the holes in line between the two notches.
  const Area paper = (Box(3, 24, 97, 76, 5) - Circle(32, 24, 6) - Circle(32, 76, 6)).Turned(-12);
  p.Solid(paper, kPink, 4);
  Area holes;
  for (int i = 0; i < 5; ++i) holes += Circle(32, 36 + 7 * static_cast<float>(i), 1.8f);
  p.Flat(holes.Turned(-12), kWhite);
  p.Flat(Percent(64, 50, 36).Turned(-12), kWine);
  p.Flat(Star(18, 50, 5, 9, 4).Turned(-12), kWhite);
  return p;
}

Picture Shop() {
  Picture p;
  p.Solid(Box(10, 34, 90, 95), kCream, 4);
  p.Solid(Box(56, 54, 80, 95), kTeal, 2);
  p.Flat(Circle(61, 76, 2), kYellow);
  p.Flat(Box(18, 54, 48, 80), kBrown);
  p.Flat(Box(21, 57, 45, 77), kSky);
  p.Flat(Polygon({{21, 57}, {37, 57}, {21, 74}}), kWhite);
  for (int i = 0; i < 6; ++i) {
    // The stripes widen from 13.3 at the top to 15.67 at the bottom, so the awning spans 10 to
    // about 90 above and 3 to about 97 below. The scallop radius of 7.83 is half a stripe's lower
    // width, so a change to one needs the other.
    const float x = 3 + 15.67f * static_cast<float>(i), top = 10 + 13.3f * static_cast<float>(i);
    const Area stripe = Polygon({{top, 8}, {top + 13.3f, 8}, {x + 15.67f, 36}, {x, 36}}) +
                        (Circle(x + 7.83f, 36, 7.83f) & Box(0, 35, 100, 50));
    // The shadow is the stripe shifted down by 3 and limited to the wall between x 10 and 90. It
    // goes before the stripe, which leaves just the lower edge visible.
    p.Flat(stripe.Moved(0, 3) & Box(10, 36, 90, 60), kSand);
    p.Flat(stripe, i % 2 == 0 ? kRed : kWhite);
    p.Shade(stripe & Box(0, 31, 100, 60), i % 2 == 0 ? kRed : kWhite);
  }
  return p;
}

}  // namespace

// The order here is the order in the folder's list, and the titles are independent of the function
// names.
PictureFolder Offers() {
  return {"Offers",
          {{"Price Tag", PriceTag},
           {"Percent Badge", PercentBadge},
           {"Megaphone", Megaphone},
           {"Shopping Bag", ShoppingBag},
           {"Shopping Cart", ShoppingCart},
           {"Coins", Coins},
           {"Voucher", Voucher},
           {"Shop", Shop}}};
}
