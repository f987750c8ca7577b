#include "platform/SvgLinks.h"

#include <QXmlStreamReader>
#include <QXmlStreamWriter>

#include "platform/PackedFile.h"
#include "platform/PictureFile.h"

namespace {

bool Is(QStringView qualified, QStringView name) {
  return qualified.mid(qualified.lastIndexOf(u':') + 1) == name;
}

// The toolkit unpacks all pictures of a drawing at once, and a few bytes can stand for millions of pixels.
constexpr double kMostPixels = 250e6;
constexpr int kMostElements = 1'000'000;

// Of a picture that lies in the drawing itself, as the toolkit finds it there; 0 for any other link. Another
// drawing could name files again.
double PixelsIn(QStringView link) {
  constexpr QStringView kStart = u"base64,";
  const qsizetype start = link.lastIndexOf(kStart);
  if (!link.startsWith(u"data:") || start < 0) return 0;
  const QByteArray file = QByteArray::fromBase64(link.sliced(start + kStart.size()).toLatin1());
  const Point size = HoldsPixels(file) ? PictureFile({}, file).Size() : Point();
  return static_cast<double>(size.x) * size.y;
}

bool IsLink(const QXmlStreamReader& xml, double& unpacked) {
  if (xml.isProcessingInstruction()) return xml.processingInstructionTarget() == u"xml-stylesheet";
  return xml.isStartElement() && Is(xml.qualifiedName(), u"image") &&
         std::ranges::any_of(xml.attributes(), [&unpacked](const QXmlStreamAttribute& attribute) {
           if (!Is(attribute.qualifiedName(), u"href")) return false;
           const double pixels = PixelsIn(attribute.value());
           if (pixels == 0 || unpacked + pixels > kMostPixels) return true;
           unpacked += pixels;
           return false;
         });
}

}  // namespace

QByteArray WithoutLinkedFiles(const QByteArray& file, double* pixels) {
  const QByteArray svg = Unpacked(file);
  QXmlStreamReader drawing(svg);
  // As the toolkit reads it, so that both find the same.
  drawing.setNamespaceProcessing(false);
  QByteArray kept;
  QXmlStreamWriter writer(&kept);
  bool hasLinks = false;
  double unpacked = 0;
  int elements = 0;
  while (!drawing.atEnd()) {
    drawing.readNext();
    if (drawing.isStartElement() && ++elements > kMostElements) return {};
    if (IsLink(drawing, unpacked)) {
      if (drawing.isStartElement()) drawing.skipCurrentElement();
      hasLinks = true;
    } else if (!drawing.hasError()) {
      writer.writeCurrentToken(drawing);
    }
  }
  if (pixels) *pixels = unpacked;
  return hasLinks ? kept : svg;
}
