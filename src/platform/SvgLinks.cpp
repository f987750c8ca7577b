#include "platform/SvgLinks.h"

#include <QXmlStreamReader>
#include <QXmlStreamWriter>

#include "platform/PackedFile.h"
#include "platform/PictureFile.h"

namespace {

bool Is(QStringView qualified, QStringView name) {
  return qualified.mid(qualified.lastIndexOf(u':') + 1) == name;
}

// Whether the picture lies in the drawing itself, as the toolkit finds it there. Another drawing could name
// files again.
bool HoldsPicture(QStringView link) {
  constexpr QStringView kStart = u"base64,";
  constexpr qsizetype kTellingPart = 4096;
  const qsizetype start = link.lastIndexOf(kStart);
  if (!link.startsWith(u"data:") || start < 0) return false;
  const QStringView file = link.sliced(start + kStart.size()).left(kTellingPart);
  return HoldsPixels(QByteArray::fromBase64(file.toLatin1()));
}

bool IsLink(const QXmlStreamReader& xml) {
  if (xml.isProcessingInstruction()) return xml.processingInstructionTarget() == u"xml-stylesheet";
  return xml.isStartElement() && Is(xml.qualifiedName(), u"image") &&
         std::ranges::any_of(xml.attributes(), [](const QXmlStreamAttribute& attribute) {
           return Is(attribute.qualifiedName(), u"href") && !HoldsPicture(attribute.value());
         });
}

}  // namespace

QByteArray WithoutLinkedFiles(const QByteArray& file) {
  const QByteArray svg = Unpacked(file);
  QXmlStreamReader drawing(svg);
  // As the toolkit reads it, so that both find the same.
  drawing.setNamespaceProcessing(false);
  QByteArray kept;
  QXmlStreamWriter writer(&kept);
  bool hasLinks = false;
  while (!drawing.atEnd()) {
    drawing.readNext();
    if (IsLink(drawing)) {
      if (drawing.isStartElement()) drawing.skipCurrentElement();
      hasLinks = true;
    } else if (!drawing.hasError()) {
      writer.writeCurrentToken(drawing);
    }
  }
  return hasLinks ? kept : svg;
}
