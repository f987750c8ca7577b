#include "platform/SvgLinks.h"

#include <QXmlStreamReader>
#include <QXmlStreamWriter>

#include "platform/PackedFile.h"

namespace {

bool Is(QStringView qualified, QStringView name) {
  return qualified.mid(qualified.lastIndexOf(u':') + 1) == name;
}

bool IsLinkedPicture(const QXmlStreamReader& xml) {
  return xml.isStartElement() && Is(xml.qualifiedName(), u"image") &&
         std::ranges::any_of(xml.attributes(), [](const QXmlStreamAttribute& attribute) {
           return Is(attribute.qualifiedName(), u"href") && !attribute.value().startsWith(u"data:");
         });
}

}  // namespace

QByteArray WithoutLinkedPictures(const QByteArray& file) {
  const QByteArray svg = Unpacked(file);
  QXmlStreamReader drawing(svg);
  // As the toolkit reads it, so that both find the same.
  drawing.setNamespaceProcessing(false);
  QByteArray kept;
  QXmlStreamWriter writer(&kept);
  bool hasLinks = false;
  while (!drawing.atEnd()) {
    drawing.readNext();
    if (IsLinkedPicture(drawing)) {
      drawing.skipCurrentElement();
      hasLinks = true;
    } else if (!drawing.hasError()) {
      writer.writeCurrentToken(drawing);
    }
  }
  return hasLinks ? kept : svg;
}
