#include "platform/TextLines.h"

#include <QFontMetricsF>
#include <QHash>
#include <QTextLayout>

namespace {

struct FaceKey {
  QString name;
  bool bold;
  bool italic;

  bool operator==(const FaceKey&) const = default;
};

size_t qHash(const FaceKey& key, size_t seed = 0) { return qHashMulti(seed, key.name, key.bold, key.italic); }

// A face at the em of TextLines, with the measures that its lines start from.
struct Face {
  QFont font;
  TextLines measures;
};

Face MakeFace(const FaceKey& key) {
  Font description{key.name, TextLines::kEm, key.bold, key.italic, false, false};
  Face face{ToQFont(description), {}};
  // Signs stand among words and share their baseline.
  if (IsSymbolFace(key.name)) description.face = Font().face;
  const QFontMetricsF metrics(ToQFont(description));
  face.measures.baseline = metrics.ascent();
  face.measures.lineHeight = metrics.lineSpacing();
  face.measures.underline = metrics.ascent() + metrics.underlinePos();
  face.measures.strikeOut = metrics.ascent() - metrics.strikeOutPos() - metrics.lineWidth() / 2;
  face.measures.ruleThickness = metrics.lineWidth();
  return face;
}

struct TextKey {
  FaceKey face;
  QString text;
  double width;

  bool operator==(const TextKey&) const = default;
};

size_t qHash(const TextKey& key, size_t seed = 0) { return qHashMulti(seed, key.face, key.text, key.width); }

void RemoveBlanksAtEnd(QString& text) {
  while (text.endsWith(u' ') || text.endsWith(u'\t')) text.chop(1);
}

// The toolkit knows one sign for a new line, and it measures blanks at a line's end, which layouts must not
// count.
QString ToolkitLines(QString text) {
  text.replace(QLatin1String("\r\n"), QLatin1String("\n"));
  QString result;
  for (QChar character : text) {
    if (character == u'\r' || character == u'\n' || character == QChar::ParagraphSeparator)
      character = QChar::LineSeparator;
    if (character == QChar::LineSeparator) RemoveBlanksAtEnd(result);
    result += character;
  }
  RemoveBlanksAtEnd(result);
  return result;
}

QTextOption LineOption() {
  QTextOption option(Qt::AlignLeft | Qt::AlignAbsolute);
  option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
  option.setUseDesignMetrics(true);
  option.setTabStopDistance(2 * TextLines::kEm);
  return option;
}

TextLines Shape(const Face& face, const QString& text, double width) {
  constexpr double kUnlimited = 1 << 24;
  TextLines result = face.measures;
  QTextLayout layout(ToolkitLines(text), face.font);
  layout.setCacheEnabled(true);
  layout.setTextOption(LineOption());
  layout.beginLayout();
  for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
    line.setLineWidth(width > 0 ? width : kUnlimited);
    line.setPosition({0, -line.ascent()});
    QString words = layout.text().mid(line.textStart(), line.textLength());
    words.remove(QChar::LineSeparator);
    result.lines.push_back({{}, line.naturalTextWidth(), words});
    result.widest = std::max(result.widest, line.naturalTextWidth());
  }
  layout.endLayout();
  for (size_t i = 0; i < result.lines.size(); ++i)
    result.lines[i].glyphs = layout.lineAt(static_cast<int>(i)).glyphRuns();
  return result;
}

// Painting and layout ask for the same words over and over. One for each thread, since the toolkit's fonts
// are bound to theirs.
class TextCache {
public:
  std::shared_ptr<const TextLines> Find(const TextKey& key) {
    auto& kept = m_texts[key];
    if (kept) return kept;
    const auto made = std::make_shared<const TextLines>(Shape(FindFace(key.face), key.text, key.width));
    kept = made;
    m_characters += key.text.size() + 1;
    if (m_characters > kMostCharacters) Clear();
    return made;
  }

private:
  static constexpr qsizetype kMostCharacters = 100'000;

  const Face& FindFace(const FaceKey& key) {
    const auto found = m_faces.constFind(key);
    return found != m_faces.constEnd() ? *found : *m_faces.insert(key, MakeFace(key));
  }
  void Clear() {
    m_texts.clear();
    m_characters = 0;
  }

  QHash<FaceKey, Face> m_faces;
  QHash<TextKey, std::shared_ptr<const TextLines>> m_texts;
  qsizetype m_characters = 0;
};

}  // namespace

std::shared_ptr<const TextLines> BreakIntoLines(const Font& font, const QString& text, float width) {
  thread_local TextCache cache;
  // The right margin may be used up before a word goes to the next line: so a text still fits the width that
  // was measured for it when that was cut to whole units.
  const double room = width > 0 ? std::max(width / font.size - kTextMargin, 0.01) * TextLines::kEm : 0;
  return cache.Find({{font.face, font.bold, font.italic}, SymbolText(font.face, text), room});
}
