#include "interchange/svg/SvgElement.h"

#include <QXmlStreamWriter>

#include "platform/TypedNumber.h"

namespace {

// Texts may hold characters that no XML file can.
QString WithoutControls(QString text) {
  text.removeIf([](QChar c) { return (c < u' ' && c != u'\t' && c != u'\n') || c.unicode() >= 0xFFFE; });
  return text;
}

void Write(QXmlStreamWriter& xml, const SvgElement& element) {
  const bool isEmpty = element.text.isEmpty() && element.children.empty();
  if (isEmpty)
    xml.writeEmptyElement(element.name);
  else
    xml.writeStartElement(element.name);
  for (const auto& [name, value] : element.attributes) xml.writeAttribute(name, WithoutControls(value));
  if (isEmpty) return;
  xml.writeCharacters(WithoutControls(element.text));
  for (const SvgElement& child : element.children) {
    Write(xml, child);
    // A text would show the blanks that part other elements.
    if (element.name == QLatin1String("text")) xml.writeCharacters({});
  }
  xml.writeEndElement();
}

QString PairOf(const QPainterPath::Element& point) {
  return SvgNumber(point.x) + u',' + SvgNumber(point.y) + u' ';
}

}  // namespace

SvgElement Named(SvgElement group, const QString& id) {
  const bool isOne = group.children.size() == 1;
  const bool isNamed = isOne && group.children.front().attributes.size() > 0 &&
                       group.children.front().attributes.front().first == QLatin1String("id");
  if (isOne && !isNamed) group = SvgElement(group.children.front());
  group.attributes.insert(group.attributes.begin(), {QStringLiteral("id"), id});
  return group;
}

QByteArray ToXml(const SvgElement& root) {
  QByteArray file;
  QXmlStreamWriter xml(&file);
  xml.setAutoFormatting(true);
  xml.setAutoFormattingIndent(1);
  xml.writeStartDocument();
  xml.writeComment(QStringLiteral("Creator: Tavorin"));
  Write(xml, root);
  xml.writeEndDocument();
  return file;
}

QString SvgNumber(double value) { return ShortNumberText(value, 3); }

QString SvgPathData(const QPainterPath& path) {
  QString data;
  int start = 0;
  for (int i = 0; i < path.elementCount(); ++i) {
    const QPainterPath::Element point = path.elementAt(i);
    const bool endsFigure = i + 1 == path.elementCount() || path.elementAt(i + 1).isMoveTo();
    const QPainterPath::Element first = path.elementAt(start);
    // A painter's path tells that a figure is closed only by ending where it began.
    const bool isClosed = endsFigure && i - start > 1 && point.x == first.x && point.y == first.y;
    if (point.isMoveTo()) {
      start = i;
      data += u'M' + PairOf(point);
    } else if (point.isLineTo()) {
      if (!isClosed) data += u'L' + PairOf(point);
    } else {
      data += (point.isCurveTo() ? QStringLiteral("C") : QString()) + PairOf(point);
    }
    if (isClosed) data += QLatin1String("Z ");
  }
  return data.trimmed();
}

QString SvgMatrix(const QTransform& m) {
  // Scales need more decimals than places.
  const auto factor = [](double value) { return QString::number(value, 'g', 9); };
  return QStringLiteral("matrix(%1 %2 %3 %4 %5 %6)")
      .arg(factor(m.m11()), factor(m.m12()), factor(m.m21()), factor(m.m22()), SvgNumber(m.dx()),
           SvgNumber(m.dy()));
}
