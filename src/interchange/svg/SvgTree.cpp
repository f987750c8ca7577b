/*
 * Reads an SVG file token by token into a tree of nodes, one call of ReadElement for each element.
 * Attributes that FindSvgProperty knows go into a node's look, the others into its plain list. An
 * error raised at any depth stays in the shared XML reader, which ends the open loops through
 * atEnd, and Read hands it out as text beside what was read so far.
 */
#include "interchange/svg/SvgTree.h"

#include <QObject>
#include <QXmlStreamReader>

namespace {

constexpr int kDeepest = 200;
constexpr int kMostNodes = 1'000'000;
const QString kNamespace = QStringLiteral("http://www.w3.org/2000/svg");

class TreeReader {
public:
  explicit TreeReader(const QByteArray& file) : m_xml(file) {}

  SvgTree Read() {
    SvgTree tree;
    if (m_xml.readNextStartElement()) {
      if (IsDrawing() && m_xml.name() == QLatin1String("svg"))
        tree.root = ReadElement(1);
      else
        m_xml.raiseError(QObject::tr("it is no SVG drawing."));
    }
    if (m_xml.hasError()) tree.error = m_xml.errorString();
    return tree;
  }

private:
  // Old files name no vocabulary at all.
  bool IsDrawing() const { return m_xml.namespaceUri().isEmpty() || m_xml.namespaceUri() == kNamespace; }

  SvgNode ReadElement(int depth) {
    SvgNode node;
    node.name = m_xml.name().toString();
    for (const QXmlStreamAttribute& attribute : m_xml.attributes()) {
      // Links are written with and without a prefix.
      const bool isPlain = attribute.namespaceUri().isEmpty() || attribute.name() == QLatin1String("href") ||
                           attribute.name() == QLatin1String("space");
      if (!isPlain) continue;
      if (const std::optional<SvgProperty> property = FindSvgProperty(attribute.name())) {
        if (auto said = MakeSvgDeclaration(*property, attribute.value()))
          node.look.push_back(std::move(*said));
        continue;
      }
      // Of two links the one without a prefix counts.
      const bool isFirst = attribute.name() == QLatin1String("href") && attribute.namespaceUri().isEmpty();
      // SvgNode::Get answers with the first match, so the link put in front wins over a prefixed
      // one wherever that stood.
      node.attributes.emplace(isFirst ? node.attributes.begin() : node.attributes.end(),
                              attribute.name().toString(), attribute.value().toString());
    }
    // The depth limit keeps the recursion from using up the stack. m_count runs over the whole
    // file, not over one branch, and leaves out pieces of text.
    if (depth > kDeepest || ++m_count > kMostNodes) {
      m_xml.raiseError(QObject::tr("it holds more than a page can take."));
      return node;
    }
    while (!m_xml.atEnd()) {
      m_xml.readNext();
      if (m_xml.isEndElement()) break;
      if (m_xml.isCharacters()) {
        // Text becomes a child without a name, so that it keeps its place among the elements
        // around it.
        node.children.push_back({.text = m_xml.text().toString()});
      } else if (m_xml.isStartElement()) {
        // A foreign element must be skipped up to its own end tag, or the loop would take that tag
        // for the end of this node.
        if (IsDrawing())
          node.children.push_back(ReadElement(depth + 1));
        else
          m_xml.skipCurrentElement();
      }
    }
    return node;
  }

  QXmlStreamReader m_xml;
  int m_count = 0;
};

}  // namespace

SvgTree ReadSvgTree(const QByteArray& file) { return TreeReader(file).Read(); }
