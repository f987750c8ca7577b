// Paints the textures that ship with the program.

#include <cmath>
#include <cstdio>

#include <QDir>
#include <QImage>

#include "Textures.h"

namespace {

int ToByte(float part) { return std::lround(std::fmin(std::fmax(part, 0.0f), 1.0f) * 255); }

QImage Paint(const Texture& texture) {
  QImage picture(texture.side, texture.side, QImage::Format_RGB32);
  const auto side = static_cast<float>(texture.side);
  for (int y = 0; y < texture.side; ++y)
    for (int x = 0; x < texture.side; ++x) {
      // Samples pixel centers: a side of 4 gives 0.125, 0.375, 0.625 and 0.875, so the step across
      // the seam between two tiles equals the step inside one.
      const Tint tint =
          texture.color((static_cast<float>(x) + 0.5f) / side, (static_cast<float>(y) + 0.5f) / side);
      picture.setPixel(x, y, qRgb(ToByte(tint.red), ToByte(tint.green), ToByte(tint.blue)));
    }
  return picture;
}

}  // namespace

int main() {
  constexpr int kQuality = 82;
  const QDir library(QStringLiteral(TAVORIN_TEXTURES));
  for (const Texture& texture : Textures()) {
    const QString folder = QString::fromLatin1(texture.folder);
    const QString file =
        library.filePath(folder + u'/' + QString::fromLatin1(texture.name) + QLatin1String(".jpg"));
    // The folder must exist before save, which doesn't create it. The first failure ends the run
    // and leaves earlier pictures on disk.
    if (!library.mkpath(folder) || !Paint(texture).save(file, "JPG", kQuality)) {
      std::fprintf(stderr, "Can't write %s\n", qPrintable(file));
      return 1;
    }
  }
}
