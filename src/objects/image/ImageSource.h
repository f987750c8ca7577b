#pragma once

#include <vector>

#include <QByteArray>
#include <QString>
#include <QTransform>

#include "platform/Geometry.h"
#include "platform/PictureFile.h"

class PictureKey;
struct PixelEdit;

// What can be done with the pixels of a picture. Files know each by a name of its own (PixelEdits.cpp).
enum class PixelEditKind : int {
  // Those that the plain records know, in the order in which they are done when a file has only those.
  Brightness,  // brightness, contrast
  Saturation,
  Balance,    // gamma of red, green and blue
  FadeEdges,  // left, top, right, bottom, width, curve
  Bevel,
  Grey,
  FadeCircle,
  MirrorAcross,
  MirrorDown,
  // All others, in any order.
  Turn,  // quarter turns to the right
  // --- Colours ---
  Invert,
  Sepia,      // level
  Colorize,   // colour
  Posterize,  // levels
  Solarize,   // level
  Threshold,  // level
  Dither,
  Noise,  // seed
  DecreaseColors,
  Smoke,  // seed; pixels a unit, thickness
  ClearBackground,
  // --- What lies around each pixel ---
  Kernel,  // nine weights, divisor, offset
  Blur,
  GaussianBlur,
  Median,
  Erode,   // size
  Dilate,  // size
  Contour,
  Engrave,
  OilPaint,  // levels
  Jitter,    // level, seed
  Distort,   // distortion, amount
  // --- Parts; a selection as PixelCuts.h has it ---
  Crop,       // selection
  Erase,      // selection
  Pixelate,   // cell size, selection
  FadePart,   // curve, selection
  FadeInner,  // centre x, y, radius, curve
  Resample,   // width, height
  Frame,      // which, thickness
  Paint,      // colour, then x, y of each pixel
  // --- With other pictures ---
  Mix,      // operation, offset x, y, mixes alpha
  Texture,  // percent; takes another
  Combine,  // takes the second and third part of its colours, perhaps alpha, from others; colour space
};

// Where a picture comes from: a file, which is never written to, and all that was done with its pixels since.
// Documents keep this list in place of pixels, so it costs next to nothing to copy, to undo and to save. The
// pixels are made when they are first painted, on the painting threads.
struct ImageSource {
  PictureFile m_file;
  std::vector<PixelEdit> m_pixelEdits;

  bool operator==(const ImageSource&) const = default;

  bool IsMetafile() const { return m_file.IsMetafile(); }
  // The file, and those that its edits take in.
  void AddFilesTo(std::vector<PictureFile*>& files);

  // Goes on from the last edit, or takes it back, where the two are of a kind.
  void EditPixels(PixelEdit edit);
  void RemoveEdit(PixelEditKind kind);
  const PixelEdit* FindEdit(PixelEditKind kind) const;

  // How its pixels were turned and mirrored, in shares of the picture.
  QTransform TurnOfPixels() const;

  // {0, 0} when the file is gone or no picture.
  Point PixelSize() const;
  // For painting with so many device pixels for each of the picture's. Null when the file is gone or no
  // picture.
  Picture Load(double scale = 1) const;
  // Names what Load() gives, as long as the file stays the same.
  void AddTo(PictureKey& key) const;
};

// One change of a picture's pixels. Lengths are pixels of the picture as it is when its turn comes, or page
// units (PixelEdits.h).
struct PixelEdit {
  PixelEditKind kind;
  std::vector<float> values = {};
  // Pictures that it takes in.
  std::vector<ImageSource> others = {};

  bool operator==(const PixelEdit& other) const;
};

// A list of edits as one word of ASCII, for files. Reading leaves out what is damaged or unknown.
QByteArray PixelEditsToText(const std::vector<PixelEdit>& edits);
std::vector<PixelEdit> PixelEditsFromText(QByteArrayView text);
