#include "interchange/svg/SvgText.h"

#include <numbers>

#include "interchange/SimpleObjects.h"
#include "platform/TextLines.h"

namespace {

// Words in one look on one line.
struct Run {
  QString text;
  SvgLook look;
  QPointF start;  // of the baseline, in the element's own units
};

QString FaceOf(const SvgLook& look) {
  const QString families = look.properties.value(QStringLiteral("font-family"));
  QString face = families.section(u',', 0, 0).trimmed();
  face.remove(u'"').remove(u'\'');
  const std::pair<const char*, const char*> kGeneric[] = {
      {"", "Arial"}, {"sans-serif", "Arial"}, {"serif", "Times New Roman"}, {"monospace", "Courier New"}};
  for (const auto& [name, known] : kGeneric)
    if (face.compare(QLatin1String(name), Qt::CaseInsensitive) == 0) return QLatin1String(known);
  return face;
}

Font FontOf(const SvgLook& look) {
  const QString weight = look.properties.value(QStringLiteral("font-weight"));
  const bool isBold = weight.startsWith(QLatin1String("bold")) || weight.toInt() >= 600;
  const QString style = look.properties.value(QStringLiteral("font-style"));
  return {FaceOf(look), static_cast<float>(look.FontSize() * look.Scale()), isBold,
          style == QLatin1String("italic") || style == QLatin1String("oblique"),
          look.properties.value(QStringLiteral("text-decoration")).contains(QLatin1String("underline"))};
}

double WidthOf(const Run& run) {
  const Font font = FontOf(run.look);
  const double scale = std::max(run.look.Scale(), 1e-6);
  return (MeasureText(font, run.text).width - 2 * kTextMargin * font.size) / scale;
}

class RunReader {
public:
  explicit RunReader(const SvgStyleSheet& styles) : m_styles(styles) {}

  std::vector<Run> Read(const SvgNode& node, const SvgLook& look) {
    ReadElement(node, look);
    EndChunk();
    return std::move(m_runs);
  }

private:
  void ReadElement(const SvgNode& node, const SvgLook& look) {
    const auto first = [&](const char* name, double whole) {
      const QString list = node.Get(QLatin1String(name));
      return list.isEmpty() ? std::optional<double>() : look.Length(list, whole);
    };
    const std::optional<double> x = first("x", look.view.width()), y = first("y", look.view.height());
    if (x || y) EndChunk();
    if (x) m_at.setX(*x);
    if (y) m_at.setY(*y);
    m_at += QPointF(first("dx", look.view.width()).value_or(0), first("dy", look.view.height()).value_or(0));
    for (const SvgNode& child : node.children) {
      if (child.name.isEmpty()) {
        AddText(child.text, look);
      } else if (child.name == QLatin1String("tspan") || child.name == QLatin1String("a")) {
        SvgLook inner = look;
        inner.properties = m_styles.PropertiesOf(child, look.properties);
        inner.opacity *= inner.Opacity("opacity");
        if (inner.properties.value(QStringLiteral("display")) != QLatin1String("none"))
          ReadElement(child, inner);
      }
    }
  }

  void AddText(QString text, const SvgLook& look) {
    text.replace(u'\n', u' ').replace(u'\t', u' ').remove(u'\r');
    if (look.properties.value(QStringLiteral("space")) != QLatin1String("preserve")) {
      const bool endsOpen = text.endsWith(u' ');
      const bool startsOpen = text.startsWith(u' ') && !m_endsOpen;
      text = text.simplified();
      if (startsOpen) text.prepend(u' ');
      if (endsOpen && !text.trimmed().isEmpty()) text += u' ';
      if (!text.isEmpty()) m_endsOpen = text.endsWith(u' ');
    }
    if (text.isEmpty()) return;
    m_runs.push_back({text, look, m_at});
    // Blanks at the end have a width too, but only before another word.
    Run marked = m_runs.back(), mark = marked;
    marked.text += u'.';
    mark.text = QStringLiteral(".");
    m_at.rx() += WidthOf(marked) - WidthOf(mark);
  }

  // Words up to the next place of their own are moved together.
  void EndChunk() {
    m_endsOpen = true;
    if (m_chunk < m_runs.size()) {
      const Run& last = m_runs.back();
      const double width = last.start.x() + WidthOf(last) - m_runs[m_chunk].start.x();
      const QString anchor = m_runs[m_chunk].look.properties.value(QStringLiteral("text-anchor"));
      const double part = anchor == QLatin1String("middle") ? 0.5 : anchor == QLatin1String("end") ? 1 : 0;
      for (size_t i = m_chunk; i < m_runs.size(); ++i) m_runs[i].start.rx() -= part * width;
    }
    m_chunk = m_runs.size();
  }

  const SvgStyleSheet& m_styles;
  std::vector<Run> m_runs;
  size_t m_chunk = 0;
  QPointF m_at;
  // A blank at the start would be one too many.
  bool m_endsOpen = true;
};

std::unique_ptr<CDiagramObject> ObjectOf(const Run& run) {
  const auto colourOf = [&](const char* name, const char* missing) {
    return ParseSvgColour(run.look.properties.value(QLatin1String(name), QLatin1String(missing)),
                          run.look.Colour());
  };
  std::optional<QColor> colour = colourOf("fill", "black");
  if (!colour) colour = colourOf("stroke", "none");
  if (!colour || run.text.trimmed().isEmpty()) return nullptr;

  const QTransform& toPage = run.look.toPage;
  return MakeTextLine(run.text, FontOf(run.look), FromQColor(*colour), toPage.map(run.start),
                      std::atan2(toPage.m12(), toPage.m11()) * 180 / std::numbers::pi);
}

}  // namespace

std::vector<std::unique_ptr<CDiagramObject>> SvgTextObjects(const SvgNode& node, const SvgLook& look,
                                                            const SvgStyleSheet& styles) {
  std::vector<std::unique_ptr<CDiagramObject>> objects;
  for (const Run& run : RunReader(styles).Read(node, look))
    if (std::unique_ptr<CDiagramObject> object = ObjectOf(run)) objects.push_back(std::move(object));
  return objects;
}
