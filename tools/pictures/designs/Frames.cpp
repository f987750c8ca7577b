/*
 * Draws borders for whole pages and cards in the coordinates of the sheet itself. Band makes a
 * line around the page, InCorners copies a corner design to the other three corners, and Along
 * sets small motifs at even distances along the edges. The drawing functions join and cut these
 * areas and then paint them, usually in two colours. They must pass the same Sheet to each helper,
 * or the parts won't line up.
 */
#include "Motifs.h"

// For pages as A4 has them, 210 by 297, and for cards, 148 by 105.

namespace {

using namespace Paint;

struct Sheet {
  float width;
  float height;
};
constexpr Sheet kUpright{210, 297}, kAcross{297, 210}, kCard{148, 105};

// The inner radius shrinks by the width, which keeps the rounded edges parallel: inset 3, width
// 1.6 and radius 6 give an inner box at 4.6 with radius 4.4. It stops at 0, since a wide band
// would make it negative.
Area Band(const Sheet& sheet, float inset, float width, float cornerRadius = 0) {
  const float in = inset + width;
  return Box(inset, inset, sheet.width - inset, sheet.height - inset, cornerRadius) -
         Box(in, in, sheet.width - in, sheet.height - in, std::max(0.f, cornerRadius - width));
}

Area Flipped(const Area& area, const Sheet& sheet, bool sideways, bool upright) {
  VectorPath path = area.Path();
  // Negating a coordinate and then adding the sheet's size gives width - x: on the card, x = 10
  // goes to 138. Mirrored can't serve here, as its axis is x = 50.
  path.Transform(QTransform(sideways ? -1 : 1, 0, 0, upright ? -1 : 1, sideways ? sheet.width : 0,
                            upright ? sheet.height : 0));
  return Area(std::move(path));
}

// What is drawn in the upper left corner comes to all four.
Area InCorners(const Area& corner, const Sheet& sheet) {
  return corner + Flipped(corner, sheet, true, false) + Flipped(corner, sheet, false, true) +
         Flipped(corner, sheet, true, true);
}

// Round the page at even distances, about so far apart; the corners have one each.
template <class Draw>
Area Along(const Sheet& sheet, float inset, float gap, Draw draw) {
  Area all;
  const float width = sheet.width - 2 * inset, height = sheet.height - 2 * inset;
  // Rounding to a whole number of steps lets the spacing adapt to the side. On the card, inset 6
  // and gap 11.5 give 136 / 11.5, so 12 columns 11.33 apart, and 8 rows 11.625 apart. A gap more
  // than twice the side's length gives 0 and leaves that side empty.
  const int columns = static_cast<int>(std::lround(width / gap)),
            rows = static_cast<int>(std::lround(height / gap));
  for (int i = 0; i < columns; ++i) {
    const float x = inset + width * static_cast<float>(i) / static_cast<float>(columns);
    // Each side has its starting corner but not its last, which belongs to the next side. The card
    // above thus gets 2 * (12 + 8) = 40 motifs and none twice.
    all += draw(x, inset) + draw(sheet.width - x, sheet.height - inset);
  }
  for (int i = 0; i < rows; ++i) {
    const float y = inset + height * static_cast<float>(i) / static_cast<float>(rows);
    all += draw(sheet.width - inset, y) + draw(inset, sheet.height - y);
  }
  return all;
}

Picture UprightClassic() {
  const Area corner = Circle(0, 0, 27);
  Picture p;
  const Area cut = InCorners(corner, kUpright);
  // The band is cut away around the corners and ring pieces of the same width take its place. The
  // box at inset 4 trims them to the band's outer edge.
  p.Flat(Band(kUpright, 4, 3) - cut + (InCorners(Ring(0, 0, 28.5f, 3), kUpright) & Box(4, 4, 206, 293)),
         kNavy);
  p.Flat(Band(kUpright, 10, 1.2f) - InCorners(Circle(0, 0, 33), kUpright) +
             (InCorners(Ring(0, 0, 33.6f, 1.2f), kUpright) & Box(10, 10, 200, 287)) +
             InCorners(Star(13, 13, 8, 8, 3), kUpright),
         kGold);
  return p;
}

Picture UprightLeaves() {
  Area corner;
  for (int i = 0; i < 5; ++i) {
    const float at = 16 + 12 * static_cast<float>(i), length = 15 - 1.4f * static_cast<float>(i);
    // The left edge repeats the top with x and y swapped, so an angle a becomes 90 - a: 40 goes
    // with 50 and -34 with 124. The stalks start at 8.6, the middle of the band.
    corner += Leaf(at, 8.6f, length, 40) + Leaf(at, 8.6f, length * 0.5f, -34) + Leaf(8.6f, at, length, 50) +
              Leaf(8.6f, at, length * 0.5f, 124);
  }
  Picture p;
  p.Flat(InCorners(corner, kUpright) + Band(kUpright, 7.9f, 1.4f, 9), kForest);
  p.Flat(InCorners(Circle(22, 22, 2) + Circle(44, 21, 1.6f) + Circle(21, 44, 1.6f), kUpright), kRed);
  return p;
}

Picture UprightDeco() {
  const Area steps = Box(4, 4, 34, 34) - Box(6, 6, 32, 32) + (Box(12, 12, 42, 42) - Box(14, 14, 40, 40));
  Picture p;
  // The lines stop at 34 and 42, where the corner squares with the same insets end, and so run on
  // into them without a step.
  p.Flat((Band(kUpright, 4, 2) - InCorners(Box(0, 0, 34, 34), kUpright)) +
             (Band(kUpright, 12, 1) - InCorners(Box(0, 0, 42, 42), kUpright)) + InCorners(steps, kUpright),
         kDark);
  p.Flat(InCorners(Polygon({{23, 16.5f}, {29.5f, 23}, {23, 29.5f}, {16.5f, 23}}), kUpright), kGold);
  return p;
}

Picture AcrossCertificate() {
  Picture p;
  const Area corners = InCorners(Box(2, 2, 22, 22), kAcross);
  const Area diamonds = Along(kAcross, 9, 9, [](float x, float y) {
    return Polygon({{x, y - 3.6f}, {x + 3.6f, y}, {x, y + 3.6f}, {x - 3.6f, y}});
  });
  // Diamonds are punched out along the middle of the band, 3 + 12 / 2 = 9 from the edge. Those in
  // the corners are spared, because the gold squares go there.
  p.Flat(Band(kAcross, 3, 12) - (diamonds - corners), kNavy);
  p.Flat(Band(kAcross, 17, 1) + InCorners(Box(2, 2, 18, 18) - Ring(10, 10, 4, 1.6f), kAcross), kGold);
  return p;
}

Picture AcrossScrolls() {
  const Area half = Curve({{12, 12}, {30, 8}, {48, 12}, {58, 22}, {52, 31}, {44, 27}, {48, 21}}, 3, 1.6f) +
                    Leaf(20, 16, 20, 18);
  // The swap of x and y works about the point (50, 50), whatever the sheet's size, so it has to be
  // done in the upper left corner before InCorners spreads the result.
  const Area corner = half + half.Mirrored().Turned(-90) + Circle(12, 12, 3.4f);
  Picture p;
  p.Flat(InCorners(corner, kAcross) + (Band(kAcross, 6.6f, 1.2f) - InCorners(Box(0, 0, 29, 29), kAcross)),
         kWine);
  return p;
}

Picture AcrossStars() {
  Picture p;
  p.Flat(Band(kAcross, 3, 1.6f, 6) + Band(kAcross, 15, 1, 2), kBlue);
  // At 9.8 the stars sit halfway between the two bands, whose facing edges are at 4.6 and 15.
  p.Flat(Along(kAcross, 9.8f, 15.4f, [](float x, float y) { return Star(x, y, 5, 4.3f, 1.9f); }), kRed);
  return p;
}

Picture CardHearts() {
  Picture p;
  p.Flat(Along(kCard, 6, 11.5f, [](float x, float y) { return Heart(x, y, 3.4f); }), kRed);
  p.Flat(Band(kCard, 12, 0.8f, 3), kPink);
  return p;
}

Picture CardScallops() {
  const Area scallops =
      Along(kCard, 8, 8.3f, [](float x, float y) { return Circle(x, y, 5.4f); }) + Band(kCard, 7, 6);
  Picture p;
  // Taking away the inner box, 13 from each edge, leaves just the outward bulges and the strip.
  // The holes use a slightly smaller inset, yet both calls round to 16 columns and 11 rows, so
  // each hole stays with its scallop. Check these counts when changing a gap or an inset.
  p.Flat(scallops - Box(13, 13, 135, 92) -
             Along(kCard, 7.4f, 8.3f, [](float x, float y) { return Circle(x, y, 1.5f); }),
         kTeal);
  p.Flat(Band(kCard, 15, 0.8f, 1.4f), kGold);
  return p;
}

}  // namespace

PictureFolder Frames() {
  return {"Frames",
          {{"Page Upright Classic", UprightClassic},
           {"Page Upright Leaves", UprightLeaves},
           {"Page Upright Steps", UprightDeco},
           {"Page Across Certificate", AcrossCertificate},
           {"Page Across Scrolls", AcrossScrolls},
           {"Page Across Stars", AcrossStars},
           {"Card Hearts", CardHearts},
           {"Card Scallops", CardScallops}},
          96 / 25.4f};
}
