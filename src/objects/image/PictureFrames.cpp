#include "objects/image/PictureFrames.h"

#include <numbers>

#include "objects/image/Oval.h"
#include "objects/image/PictureRandom.h"
#include "objects/image/PixelLoops.h"
#include "platform/Geometry.h"

namespace {

struct Material {
  QRgb colour;
  // How much it shines, and how strong its grain is along the side.
  double gloss;
  double grain;
};

constexpr Material kMaterials[] = {
    {0xFFC9A24B, 0.55, 0},     // gold
    {0xFFB9BEC6, 0.6, 0},      // silver
    {0xFF6B4226, 0.25, 0.16},  // walnut
    {0xFFC79A63, 0.2, 0.12},   // oak
    {0xFF26262A, 0.45, 0},     // black lacquer
};

double Bump(double at, double centre, double width) {
  const double way = (at - centre) / width;
  return std::abs(way) < 1 ? 0.5 + 0.5 * std::cos(std::numbers::pi * way) : 0;
}

// The light that falls on the moulding, 0 for its plain colour, across from the outer edge to the inner one
// and along the side, both from 0 to 1.
constexpr double (*kProfiles[])(double across, double along) = {
    // Flat with narrow edges.
    [](double across, double) { return across < 0.1   ? 0.5
                                       : across > 0.9 ? -0.6
                                                      : 0.0; },
    // Half round.
    [](double across, double) { return std::cos(std::numbers::pi * across) * 0.8; },
    // Hollow between two ridges.
    [](double across, double) {
      return Bump(across, 0.12, 0.12) - 0.7 * Bump(across, 0.4, 0.3) + 0.8 * Bump(across, 0.85, 0.12);
    },
    // Steps down to the picture.
    [](double across, double) {
      return 0.5 - std::floor(across * 4) * 0.3 + (across * 4 - std::floor(across * 4)) * 0.2;
    },
    // Beads on a ledge.
    [](double across, double along) {
      const double bead = std::hypot((across - 0.6) / 0.28, (along - 0.5) / 0.5);
      return bead < 1 ? 0.9 - 1.3 * bead + 0.4 * (0.6 - across) : across < 0.2 ? 0.4 : -0.4;
    },
    // A rope.
    [](double across, double along) {
      const double twist = std::sin(2 * std::numbers::pi * (along + across));
      return std::cos(std::numbers::pi * across) * 0.4 + twist * 0.5 * Bump(across, 0.5, 0.5);
    },
};
static_assert(std::size(kMaterials) * std::size(kProfiles) == kFrameCount);

// How much of an oval's length lies before an angle, as a share of the whole.
class OvalLength {
public:
  explicit OvalLength(const Oval& oval) {
    for (int i = 0; i < kSteps; ++i) {
      const double angle = 2 * std::numbers::pi * (i + 0.5) / kSteps;
      m_before[i + 1] = m_before[i] + std::hypot(oval.across * std::sin(angle), oval.down * std::cos(angle)) *
                                          2 * std::numbers::pi / kSteps;
    }
  }

  double Whole() const { return m_before.back(); }
  // From 0 to 1, for an angle from -pi to pi.
  double ShareBefore(double angle) const {
    const double step = std::clamp((angle / (2 * std::numbers::pi) + 0.5) * kSteps, 0.0, kSteps - 1e-6);
    const auto whole = static_cast<size_t>(step);
    return std::lerp(m_before[whole], m_before[whole + 1], step - std::floor(step)) / Whole();
  }

private:
  static constexpr int kSteps = 720;
  std::array<double, kSteps + 1> m_before{};
};

int Lit(int value, double light, double gloss) {
  const double bright = light > 0 ? value + (255 - value) * light * gloss : value * (1 + light * 0.75);
  return ToByte(static_cast<int>(bright));
}

}  // namespace

QImage FrameTile(int frame, int thickness) {
  const auto index = static_cast<size_t>(std::clamp(frame, 0, kFrameCount - 1));
  const Material& material = kMaterials[index % std::size(kMaterials)];
  const auto profile = kProfiles[index / std::size(kMaterials)];
  const int size = std::clamp(thickness, 1, 2000);
  QImage tile(size, size, QImage::Format_ARGB32);
  PictureRandom random(static_cast<unsigned>(frame) + 1);
  for (int y = 0; y < size; ++y) {
    const double fibre = (random.NextShare() - 0.5) * 2 * material.grain;
    for (int x = 0; x < size; ++x) {
      const double light = profile((y + 0.5) / size, (x + 0.5) / size) + fibre;
      tile.setPixel(x, y,
                    qRgb(Lit(qRed(material.colour), light, material.gloss),
                         Lit(qGreen(material.colour), light, material.gloss),
                         Lit(qBlue(material.colour), light, material.gloss)));
    }
  }
  return tile;
}

void ApplyFrame(QImage& image, const QImage& tile) {
  const int thickness = tile.height(), width = image.width() + 2 * thickness,
            height = image.height() + 2 * thickness;
  QImage framed(width, height, QImage::Format_ARGB32);
  if (framed.isNull()) return;
  const QImage inner = image;
  ChangePixels(framed, [&](QRgb, int x, int y) {
    const int ring = std::min({x, y, width - 1 - x, height - 1 - y});
    if (ring >= thickness)
      return reinterpret_cast<const QRgb*>(inner.constScanLine(y - thickness))[x - thickness];
    const bool isUpright = ring != y && ring != height - 1 - y;
    return reinterpret_cast<const QRgb*>(tile.constScanLine(ring))[(isUpright ? y : x) % tile.width()];
  });
  image = framed;
}

void ApplyOvalFrame(QImage& image, const QImage& tile) {
  const int thickness = tile.height();
  const QSize size = image.size() + QSize(2 * thickness, 2 * thickness);
  QImage framed(size, QImage::Format_ARGB32);
  if (framed.isNull()) return;
  const QImage photo = image;
  const Oval outer{size.width() / 2.0, size.height() / 2.0}, inner{photo.width() / 2.0, photo.height() / 2.0},
      middle{(outer.across + inner.across) / 2, (outer.down + inner.down) / 2};
  const OvalLength length(middle);
  const double pieces = std::max(1.0, std::round(length.Whole() / thickness));
  ChangePixels(framed, [&](QRgb, int x, int y) {
    const double across = x + 0.5 - outer.across, down = y + 0.5 - outer.down;
    const double inside = inner.DepthOf(across, down), depth = std::max(0.0, outer.DepthOf(across, down));
    const auto ofPhoto = [&] {
      return reinterpret_cast<const QRgb*>(photo.constScanLine(
          std::clamp(y - thickness, 0, photo.height() - 1)))[std::clamp(x - thickness, 0, photo.width() - 1)];
    };
    if (inside >= 0.5) return ofPhoto();
    const double share = depth / std::max(depth - inside, 1e-6);
    const int row = std::clamp(Truncate(share * thickness), 0, thickness - 1);
    const double along = pieces * length.ShareBefore(std::atan2(down / middle.down, across / middle.across));
    const int column = Truncate((along - std::floor(along)) * tile.width());
    const QRgb frame = reinterpret_cast<const QRgb*>(tile.constScanLine(row))[column];
    if (inside <= -0.5) return frame;
    const QRgb pixel = ofPhoto();
    const auto mixed = [&](int of, int with) {
      return qRound(std::lerp(double(of), double(with), inside + 0.5));
    };
    return qRgba(mixed(qRed(frame), qRed(pixel)), mixed(qGreen(frame), qGreen(pixel)),
                 mixed(qBlue(frame), qBlue(pixel)), mixed(255, qAlpha(pixel)));
  });
  image = framed;
}
