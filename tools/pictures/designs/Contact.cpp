/*
 * Draws signs for ways of getting in touch, each by its own function that stacks coloured areas
 * from back to front and returns the Picture. Parts that must keep to an outline, such as a flap,
 * a glare or a header, are drawn too large and then cut with & against the shape they lie on. The
 * closing table lists the functions by name without calling them.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

Picture Telephone() {
  Picture p;
  p.Solid(Twin({{50, 40}, {66, 40}, {74, 54}, {86, 78}, {84, 90, Corner}}), kRed);
  p.Flat(Box(14, 86, 86, 92, 3), kWine);
  p.Solid(Curve({{16, 36}, {30, 22}, {50, 18}, {70, 22}, {84, 36}}, 13) + Box(5, 30, 27, 48, 6).Both(), kRed);
  p.Solid(Circle(50, 66, 16), kWhite, 3);
  // One hole, 10.5 above the dial's centre, is repeated eight times. The centre must be given,
  // since the dial sits at y = 66 and not in the middle of the sheet.
  p.Flat(Circle(50, 55.5f, 2.6f).Around(8, {50, 66}), kDark);
  p.Flat(Circle(50, 66, 4.5f), kRed);
  return p;
}

Picture Letter() {
  Picture p;
  const Area paper = Box(5, 20, 95, 82, 6);
  p.Solid(paper, kSky);
  p.Shade(paper & Polygon({{5, 84}, {44, 52}, {56, 52}, {95, 84}}), kSky);
  const Area flap = paper & (Polygon({{0, 15}, {100, 15}, {100, 22}, {55, 56}, {45, 56}, {0, 22}}) +
                             Ellipse(50, 56, 5.2f, 4));
  // The flap's shadow is the flap itself, 3 lower and cut to the paper. It goes on before the
  // flap, so just the strip below the edge shows.
  p.Shade(flap.Moved(0, 3) & paper, kSky);
  p.Solid(flap, kBlue, 3);
  p.Solid(Heart(50, 55, 9), kRed, 2);
  return p;
}

Picture MapPin() {
  Picture p;
  p.Flat(Ellipse(50, 92, 22, 5), kSilver);
  p.Solid(Twin({{50, 4}, {80, 35}, {66, 66}, {50, 93, Corner}}), kRed, 6);
  p.Flat(Circle(50, 35, 15), kWine);
  p.Solid(Circle(50, 35, 12.5f), kWhite, 3);
  return p;
}

Picture Clock() {
  Picture p;
  p.Solid(Circle(50, 50, 45), kNavy, 5);
  p.Flat(Circle(50, 50, 35), kWhite);
  // Taking away an equal circle shifted by 2 and 3 leaves a thin crescent of shade at the upper
  // left.
  p.Flat(Circle(50, 50, 35) - Circle(52, 53, 35), kSilver);
  // Twelve dots, less those at the quarters: the box around x 48 to 52 swallows the dot at (50,
  // 21), and the bars drawn next take these places.
  p.Flat(Circle(50, 21, 1.7f).Around(12) - Box(48, 17, 52, 25).Around(4), kGrey);
  p.Flat(Box(48, 18, 52, 26, 1).Around(4), kDark);
  p.Flat(Line({{50, 50}, {50, 29}}, 5) + Line({{50, 50}, {64, 58}}, 5), kDark);
  p.Flat(Circle(50, 50, 5), kRed);
  return p;
}

Picture MobilePhone() {
  Picture p;
  p.Solid(Box(26, 3, 74, 97, 9), kDark, 3);
  const Area screen = Box(31, 13, 69, 83, 2);
  p.Flat(screen, kBlue);
  p.Flat(screen & Polygon({{31, 13}, {69, 13}, {31, 62}}), kSky);
  p.Flat(Box(44, 7, 56, 9.5f, 1.2f) + Circle(50, 90, 4), kGrey);
  p.Solid(Box(37, 26, 63, 44, 4) + Polygon({{43, 42}, {43, 51}, {52, 42}}), kWhite, 2);
  p.Flat(Circle(44, 35, 2.2f) + Circle(50, 35, 2.2f) + Circle(56, 35, 2.2f), kGrey);
  return p;
}

Picture Internet() {
  Picture p;
  const Area ball = Circle(50, 50, 45);
  p.Solid(ball, kBlue, 6);
  // The two ellipses are equally high but 23 and 19.5 wide from the centre, so the meridian is 3.5
  // thick at the equator and thins out towards the poles.
  const Area lines = (Ellipse(50, 50, 23, 45) - Ellipse(50, 50, 19.5f, 45)) + Box(48.2f, 5, 51.8f, 95) +
                     Box(5, 48.2f, 95, 51.8f) + Curve({{6, 22}, {50, 33}, {94, 22}}, 3.6f) +
                     Curve({{6, 78}, {50, 67}, {94, 78}}, 3.6f);
  p.Flat(lines & ball, kWhite);
  return p;
}

Picture Conversation() {
  Picture p;
  p.Solid(Box(4, 10, 70, 56, 12) + Polygon({{16, 50}, {16, 72}, {36, 52}}), kTeal);
  p.Flat(Box(15, 22, 58, 27, 2.5f) + Box(15, 33, 46, 38, 2.5f), kWhite);
  p.Solid(Box(34, 42, 96, 82, 12) + Polygon({{84, 76}, {84, 96}, {64, 78}}), kOrange);
  p.Flat(Circle(51, 62, 4.5f) + Circle(65, 62, 4.5f) + Circle(79, 62, 4.5f), kWhite);
  return p;
}

Picture Calendar() {
  Picture p;
  const Area sheet = Box(8, 12, 92, 94, 8);
  p.Solid(sheet, kWhite, 4);
  // The header box reaches past the sheet; the cut gives it the sheet's rounded upper corners.
  p.Solid(sheet & Box(0, 0, 100, 34), kRed, 3);
  Area days;
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 4; ++column)
      days += Box(18, 42, 29, 52, 2).Moved(17.7f * static_cast<float>(column), 16 * static_cast<float>(row));
  // Must match a cell of the grid: column 2, row 1 gives 18 + 2 * 17.7 = 53.4 and 42 + 16 = 58. It
  // is taken out of the grey days and painted larger about its own centre.
  const Area today = Box(53.4f, 58, 64.4f, 68, 2);
  p.Flat(days - today, kGrey);
  p.Flat(today.Scaled(1.25f, {58.9f, 63}), kRed);
  p.Solid(Box(26, 4, 33, 22, 3.5f).Both(), kDark, 2);
  return p;
}

}  // namespace

PictureFolder Contact() {
  return {"Contact",
          {{"Telephone", Telephone},
           {"Letter", Letter},
           {"Map Pin", MapPin},
           {"Clock", Clock},
           {"Mobile Phone", MobilePhone},
           {"Internet", Internet},
           {"Conversation", Conversation},
           {"Calendar", Calendar}}};
}
