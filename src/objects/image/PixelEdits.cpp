/*
 * Maps each kind of picture edit to a row of one table, which says how to apply it, how it repeats
 * and what its lengths mean. Callers find a row by kind or name and call its apply on the image;
 * where the size changes, sizeAfter foretells it from the same values without touching pixels. The
 * values stand in a fixed order: those that the row counts, then the pixels per unit for kinds in
 * page units, then optional ones. SetPixelsPerUnit and SetOval write that tail, while MostHalvings
 * and ForHalved fit an edit to a smaller picture.
 */
#include "objects/image/PixelEdits.h"

#include "objects/image/AreaFilters.h"
#include "objects/image/Background.h"
#include "objects/image/ColourFilters.h"
#include "objects/image/PictureFrames.h"
#include "objects/image/PictureMixing.h"
#include "objects/image/PixelAdjustments.h"
#include "objects/image/PixelCuts.h"

namespace {

// The index isn't checked: it has to lie below the row's valueCount, or the caller looks at the
// size first.
int Whole(const PixelEdit& edit, size_t index) { return Truncate(edit.values[index]); }

// An odd number of quarter turns swaps the sides, backwards too: -1 % 2 is -1, not 0.
Point Turned(Point size, const PixelEdit& edit) {
  return Whole(edit, 0) % 2 == 0 ? size : Point{size.y, size.x};
}

// --- Filters without values, with one, and with lengths ---

template <void (*filter)(QImage&)>
void Plain(QImage& image, const PixelEdit&) {
  filter(image);
}
// The filter is a template argument, so each instance is a plain function whose address fits
// PixelEditRow::apply.
template <void (*filter)(QImage&, int)>
void WithLevel(QImage& image, const PixelEdit& edit) {
  filter(image, Whole(edit, 0));
}
unsigned SeedOf(const PixelEdit& edit, size_t index) {
  return static_cast<unsigned>(std::max(0, Whole(edit, index)));
}
template <void (*filter)(QImage&, float)>
void WithUnit(QImage& image, const PixelEdit& edit) {
  filter(image, PixelsPerUnit(edit));
}
template <void (*filter)(QImage&, int, float)>
void WithLevelAndUnit(QImage& image, const PixelEdit& edit) {
  filter(image, Whole(edit, 0), PixelsPerUnit(edit));
}

// `from` is where the shape stands, behind the values that the edit has for itself: 0 for crop and
// erase, 1 for pixelate and fadePart. It must not lie beyond the end of the values.
PixelSelection SelectionOf(const PixelEdit& edit, size_t from) {
  return PixelSelection::FromValues(std::span(edit.values).subspan(from));
}

// All of its values but the first, the shape.
constexpr int kSelection = ~1;

// Has to agree with Crop, which leaves the picture alone when the selection misses it.
Point Cropped(Point size, const PixelEdit& edit) {
  const Rect rest = SelectionOf(edit, 0).Within(size);
  return rest.IsEmpty() ? size : Point{rest.Width(), rest.Height()};
}

// More pixels a side than any picture has.
constexpr int kLongest = 10'000;

// The old size doesn't matter. The edit itself asks here too, so the size foretold and the size
// made are the same.
Point Resampled(Point, const PixelEdit& edit) {
  return {std::clamp(Whole(edit, 0), 1, kLongest), std::clamp(Whole(edit, 1), 1, kLongest)};
}

// Both the drawing and the foretold size take the width from here; with limits of their own they
// could differ.
int FrameWidth(const PixelEdit& edit) { return std::clamp(Whole(edit, 1), 1, 2000); }

// Where those say whether the picture is an oval.
constexpr size_t kOvalFrame = 2, kOvalBevel = 1;

// Older documents lack some values.
bool IsOn(const PixelEdit& edit, size_t index) {
  return edit.values.size() > index && edit.values[index] != 0;
}

QImage OtherOf(const PixelEdit& edit, size_t index) {
  return index < edit.others.size() ? edit.others[index].Load().View() : QImage();
}

// Values may be out of range, so many rows clamp them before they become a level, an enum or an
// index. A row may read the values below its valueCount without a check; what stands behind them
// needs one. A new kind needs a row here, as RowOf expects to find it.
constexpr PixelEditRow kRows[] = {
    {PixelEditKind::Brightness, "brightness", 2, Repeated::Adds, Lengths::None,
     [](QImage& image, const PixelEdit& edit) {
       AdjustBrightnessContrast(image, std::clamp(Whole(edit, 0), -1000, 1000),
                                std::clamp(Whole(edit, 1), -1000, 10'000));
     }},
    {PixelEditKind::Saturation, "saturation", 1, Repeated::Adds, Lengths::None,
     [](QImage& image, const PixelEdit& edit) {
       AdjustSaturation(image, std::clamp(Whole(edit, 0), -255, 255));
     }},
    {PixelEditKind::Balance, "balance", 3, Repeated::Replaces, Lengths::None,
     [](QImage& image, const PixelEdit& edit) {
       ApplyChannelGamma(image, edit.values[0], edit.values[1], edit.values[2]);
     }},
    {PixelEditKind::FadeEdges, "fadeEdges", 6, Repeated::Replaces, Lengths::Pixels,
     [](QImage& image, const PixelEdit& edit) {
       // The first four values are flags for left, top, right and bottom. Only the width at 4 is a
       // length, hence the single bit in pixelValues.
       const auto isOn = [&](size_t side) { return edit.values[side] != 0; };
       FadeEdges(image, {isOn(0), isOn(1), isOn(2), isOn(3)}, std::clamp(Whole(edit, 4), 0, 100'000),
                 Whole(edit, 5));
     },
     nullptr, 1 << 4},
    {PixelEditKind::Bevel, "bevel", 0, Repeated::Nothing, Lengths::Units,
     [](QImage& image, const PixelEdit& edit) {
       ApplyBevel(image, PixelsPerUnit(edit), IsOn(edit, kOvalBevel));
     }},
    {PixelEditKind::Grey, "grey", 0, Repeated::Nothing, Lengths::None, Plain<ConvertToGrayScale>},
    {PixelEditKind::FadeCircle, "fadeCircle", 0, Repeated::Nothing, Lengths::None, Plain<FadeCircle>},
    {PixelEditKind::MirrorAcross, "mirrorAcross", 0, Repeated::Cancels, Lengths::None,
     [](QImage& image, const PixelEdit&) { image = image.mirrored(true, false); }},
    {PixelEditKind::MirrorDown, "mirrorDown", 0, Repeated::Cancels, Lengths::None,
     [](QImage& image, const PixelEdit&) { image = image.mirrored(false, true); }},
    {PixelEditKind::Turn, "turn", 1, Repeated::Adds, Lengths::None,
     [](QImage& image, const PixelEdit& edit) {
       // The remainder keeps the product small and the direction as it is: 5 turns like 1, and -1
       // goes the other way.
       image = image.transformed(QTransform().rotate(90 * (Whole(edit, 0) % 4)));
     },
     Turned},

    {PixelEditKind::Invert, "invert", 0, Repeated::Cancels, Lengths::None, Plain<Invert>},
    {PixelEditKind::Sepia, "sepia", 1, Repeated::Again, Lengths::None, WithLevel<Sepia>},
    {PixelEditKind::Colorize, "colorize", 1, Repeated::Again, Lengths::None,
     [](QImage& image, const PixelEdit& edit) {
       Colorize(image, static_cast<ColorRef>(std::clamp(Whole(edit, 0), 0, 0xFFFFFF)));
     }},
    {PixelEditKind::Posterize, "posterize", 1, Repeated::Again, Lengths::None, WithLevel<Posterize>},
    {PixelEditKind::Solarize, "solarize", 1, Repeated::Again, Lengths::None, WithLevel<Solarize>},
    {PixelEditKind::Threshold, "threshold", 1, Repeated::Again, Lengths::None, WithLevel<Threshold>},
    {PixelEditKind::Dither, "dither", 0, Repeated::Nothing, Lengths::Units, WithUnit<Dither>},
    {PixelEditKind::Noise, "noise", 1, Repeated::Again, Lengths::Units,
     [](QImage& image, const PixelEdit& edit) { AddNoise(image, SeedOf(edit, 0), PixelsPerUnit(edit)); }},
    {PixelEditKind::DecreaseColors, "decreaseColors", 0, Repeated::Again, Lengths::Units,
     WithUnit<DecreaseColors>},
    {PixelEditKind::Smoke, "smoke", 1, Repeated::Again, Lengths::Units,
     [](QImage& image, const PixelEdit& edit) {
       // A value more: how thick it is, in tenths.
       constexpr size_t kThickness = 2;
       // Without that value the smoke has 10 tenths, which is a factor of 1; a value of 4 gives
       // 0.4.
       const float tenths = edit.values.size() > kThickness ? edit.values[kThickness] : 10;
       Smoke(image, SeedOf(edit, 0), PixelsPerUnit(edit), std::clamp(tenths, 0.0f, 10.0f) / 10);
     }},
    {PixelEditKind::ClearBackground, "clearBackground", 0, Repeated::Again, Lengths::Units,
     [](QImage& image, const PixelEdit& edit) {
       constexpr size_t kWay = 1;
       constexpr std::array kWays{ClearBackgroundColour, CutFromEvenBackground, CutFromBackground,
                                  CutFromEnclosedBackground};
       // A missing way counts as 0, the first in the list, and one past the end becomes the last:
       // 7 picks entry 3.
       const int way = IsOn(edit, kWay) ? Whole(edit, kWay) : 0;
       kWays[static_cast<size_t>(std::clamp<int>(way, 0, kWays.size() - 1))](image, PixelsPerUnit(edit));
     }},

    {PixelEditKind::Kernel, "kernel", 11, Repeated::Again, Lengths::Units,
     [](QImage& image, const PixelEdit& edit) {
       constexpr int kMost = 1000;
       const auto value = [&](size_t i) { return std::clamp(Whole(edit, i), -kMost, kMost); };
       std::array<int, 9> kernel;
       for (size_t i = 0; i < kernel.size(); ++i) kernel[i] = value(i);
       // Values 0 to 8 are the kernel, and 9 and 10 go along with it; a 0 at 9 is replaced by 1.
       ApplyKernel3x3(image, kernel, value(9) != 0 ? value(9) : 1, value(10), PixelsPerUnit(edit));
     }},
    {PixelEditKind::Blur, "blur", 0, Repeated::Again, Lengths::Units, WithUnit<Blur>},
    {PixelEditKind::GaussianBlur, "gaussianBlur", 0, Repeated::Again, Lengths::Units, WithUnit<GaussianBlur>},
    {PixelEditKind::Median, "median", 0, Repeated::Again, Lengths::Units, WithUnit<Median>},
    {PixelEditKind::Erode, "erode", 1, Repeated::Again, Lengths::Units, WithLevelAndUnit<Erode>},
    {PixelEditKind::Dilate, "dilate", 1, Repeated::Again, Lengths::Units, WithLevelAndUnit<Dilate>},
    {PixelEditKind::Contour, "contour", 0, Repeated::Again, Lengths::Units, WithUnit<Contour>},
    {PixelEditKind::Engrave, "engrave", 0, Repeated::Again, Lengths::Units, WithUnit<Engrave>},
    {PixelEditKind::OilPaint, "oilPaint", 1, Repeated::Again, Lengths::Units,
     [](QImage& image, const PixelEdit& edit) {
       OilPaint(image, std::clamp(edit.values[0], 1.0f, 255.0f), PixelsPerUnit(edit));
     }},
    {PixelEditKind::Jitter, "jitter", 2, Repeated::Again, Lengths::Units,
     [](QImage& image, const PixelEdit& edit) {
       Jitter(image, Whole(edit, 0), SeedOf(edit, 1), PixelsPerUnit(edit));
     }},
    {PixelEditKind::Distort, "distort", 2, Repeated::Again, Lengths::Units,
     [](QImage& image, const PixelEdit& edit) {
       Distort(image, static_cast<Distortion>(std::clamp(Whole(edit, 0), 0, 4)), edit.values[1],
               PixelsPerUnit(edit));
     }},

    {PixelEditKind::Crop, "crop", 5, Repeated::Again, Lengths::Pixels,
     [](QImage& image, const PixelEdit& edit) { Crop(image, SelectionOf(edit, 0)); }, Cropped, kSelection},
    {PixelEditKind::Erase, "erase", 5, Repeated::Again, Lengths::Pixels,
     [](QImage& image, const PixelEdit& edit) { Erase(image, SelectionOf(edit, 0)); }, nullptr, kSelection},
    {PixelEditKind::Pixelate, "pixelate", 6, Repeated::Again, Lengths::Pixels,
     [](QImage& image, const PixelEdit& edit) {
       // The cell size comes first, the selection behind it. ForHalved may have divided the size
       // to below 1, which is raised to one pixel here.
       Pixelate(image, SelectionOf(edit, 1), std::clamp(edit.values[0], 1.0f, static_cast<float>(kLongest)));
     },
     nullptr, kSelection << 1 | 1},
    {PixelEditKind::FadePart, "fadePart", 6, Repeated::Again, Lengths::Pixels,
     [](QImage& image, const PixelEdit& edit) { SelectiveFade(image, SelectionOf(edit, 1), Whole(edit, 0)); },
     nullptr, kSelection << 1},
    {PixelEditKind::FadeInner, "fadeInner", 4, Repeated::Replaces, Lengths::Pixels,
     [](QImage& image, const PixelEdit& edit) {
       FadeInnerCircle(image, {edit.values[0], edit.values[1]}, edit.values[2], Whole(edit, 3));
     },
     nullptr, 0b111},
    {PixelEditKind::Resample, "resample", 2, Repeated::Again, Lengths::Whole,
     [](QImage& image, const PixelEdit& edit) {
       const Point size = Resampled({}, edit);
       image = image.scaled(size.x, size.y, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
     },
     Resampled},
    {PixelEditKind::Frame, "frame", 2, Repeated::Again, Lengths::Pixels,
     [](QImage& image, const PixelEdit& edit) {
       (IsOn(edit, kOvalFrame) ? ApplyOvalFrame : ApplyFrame)(image,
                                                              FrameTile(Whole(edit, 0), FrameWidth(edit)));
     },
     [](Point size, const PixelEdit& edit) {
       return Point{size.x + 2 * FrameWidth(edit), size.y + 2 * FrameWidth(edit)};
     },
     1 << 1},
    {PixelEditKind::Paint, "paint", 1, Repeated::Again, Lengths::Whole,
     [](QImage& image, const PixelEdit& edit) {
       const QRgb colour = ToArgb(static_cast<ColorRef>(std::clamp(Whole(edit, 0), 0, 0xFFFFFF)));
       // Behind the colour come x and y of each point in turn. Points outside the picture are
       // passed over, and so is a last x without its y.
       for (size_t i = 1; i + 1 < edit.values.size(); i += 2)
         if (image.valid(Whole(edit, i), Whole(edit, i + 1)))
           image.setPixel(Whole(edit, i), Whole(edit, i + 1), colour);
     }},

    {PixelEditKind::Mix, "mix", 4, Repeated::Again, Lengths::Whole,
     [](QImage& image, const PixelEdit& edit) {
       const auto operation = static_cast<MixOperation>(std::clamp(Whole(edit, 0), 0, 10));
       MixImage(image, OtherOf(edit, 0), operation, std::clamp(Whole(edit, 1), -kLongest, kLongest),
                std::clamp(Whole(edit, 2), -kLongest, kLongest), Whole(edit, 3) != 0);
     }},
    {PixelEditKind::Texture, "texture", 1, Repeated::Again, Lengths::Units,
     [](QImage& image, const PixelEdit& edit) {
       ApplyTexture(image, OtherOf(edit, 0), std::clamp(edit.values[0], 0.0f, 100.0f) / 100,
                    PixelsPerUnit(edit));
     }},
    {PixelEditKind::Combine, "combine", 0, Repeated::Again, Lengths::Whole,
     [](QImage& image, const PixelEdit& edit) {
       // The row asks for no values, so the list may be empty; that means space 0.
       const auto space = static_cast<ColorSpace>(edit.values.empty() ? 0 : std::clamp(Whole(edit, 0), 0, 4));
       const QImage combined =
           CombineChannels(image, OtherOf(edit, 0), OtherOf(edit, 1), OtherOf(edit, 2), space);
       if (!combined.isNull()) image = combined;
     },
     [](Point size, const PixelEdit& edit) {
       // Each side takes the largest of all the pictures: 100 by 50 with 80 by 90 gives 100 by 90.
       for (const ImageSource& other : edit.others) {
         const Point own = other.PixelSize();
         size = {std::max(size.x, own.x), std::max(size.y, own.y)};
       }
       return size;
     }},
};

}  // namespace

// The result is dereferenced at once, which holds as long as every kind has its row in the table.
const PixelEditRow& RowOf(PixelEditKind kind) { return *std::ranges::find(kRows, kind, &PixelEditRow::kind); }

const PixelEditRow* FindPixelEdit(QByteArrayView name) {
  const auto row = std::ranges::find_if(kRows, [&](const PixelEditRow& item) { return name == item.name; });
  return row == std::end(kRows) ? nullptr : row;
}

// --- Page units ---

float PixelsPerUnit(const PixelEdit& edit) {
  constexpr float kMost = 1000;
  const PixelEditRow& row = RowOf(edit.kind);
  // The unit stands right behind the values that the row counts: for noise, which has one, at
  // index 1.
  const bool saysIt = row.lengths == Lengths::Units && edit.values.size() > row.valueCount;
  return saysIt ? std::clamp(edit.values[row.valueCount], 1.0f, kMost) : 1;
}

// Inserts instead of overwriting, so optional values move one place on: smoke with a seed and a
// thickness becomes seed, unit, thickness. It is for an edit that has no unit yet, as a second
// call would push the first unit into the next place.
void SetPixelsPerUnit(PixelEdit& edit, float pixels) {
  const PixelEditRow& row = RowOf(edit.kind);
  if (row.lengths != Lengths::Units || edit.values.size() < row.valueCount) return;
  // A missing unit already reads as 1, so there is nothing to store. With optional values behind
  // it even a 1 must go in, or they would stand one place too early.
  if (edit.values.size() == row.valueCount && pixels <= 1) return;
  edit.values.insert(edit.values.begin() + static_cast<qsizetype>(row.valueCount), std::max(pixels, 1.0f));
}

void SetOval(PixelEdit& edit, bool isOval) {
  if (edit.kind != PixelEditKind::Frame && edit.kind != PixelEditKind::Bevel) return;
  const size_t index = edit.kind == PixelEditKind::Frame ? kOvalFrame : kOvalBevel;
  if (!isOval && edit.values.size() <= index) return;
  // Cuts off an earlier flag, or fills the places before it with 1: an empty bevel becomes 1, 1,
  // of which the first is its unit.
  edit.values.resize(index, 1);
  if (isOval) edit.values.push_back(1);
}

int MostHalvings(const PixelEdit& edit) {
  constexpr int kAny = 10;
  const Lengths lengths = RowOf(edit.kind).lengths;
  if (lengths == Lengths::None || lengths == Lengths::Pixels) return kAny;
  if (lengths == Lengths::Whole) return 0;
  // Each halving halves the pixels per unit, and at least one has to remain: 6 allows 2 halvings,
  // which leave 1.5.
  return std::min(kAny, static_cast<int>(std::log2(PixelsPerUnit(edit))));
}

PixelEdit ForHalved(PixelEdit edit, int halvings) {
  const PixelEditRow& row = RowOf(edit.kind);
  // Two halvings divide by 4: a unit of 8 pixels becomes 2, and a fadeEdges width of 40 becomes
  // 10.
  const auto factor = static_cast<float>(1 << halvings);
  if (row.lengths == Lengths::Units && edit.values.size() > row.valueCount)
    edit.values[row.valueCount] /= factor;
  // Bit i of pixelValues belongs to value i. From value 31 on the highest bit answers for all, so
  // with kSelection, where it is set, every point of a long polygon is scaled.
  constexpr size_t kHighestBit = 31;
  for (size_t i = 0; i < edit.values.size(); ++i)
    if (row.pixelValues >> std::min(i, kHighestBit) & 1) edit.values[i] /= factor;
  return edit;
}
