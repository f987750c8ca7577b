#include "objects/text/XHtmlDraw.h"

#include <QRegularExpression>

#include "objects/text/LineFiller.h"
#include "objects/text/XNamedColors.h"

namespace {

struct HtmlEntity {
  const char* text;
  char16_t character;
};
constexpr HtmlEntity kEntities[] = {
    {"amp", 38},     {"bull", 0x2022}, {"cent", 162}, {"copy", 169},   {"deg", 176},   {"euro", 0x20AC},
    {"frac12", 189}, {"frac14", 188},  {"gt", 62},    {"iquest", 191}, {"lt", 60},     {"micro", 181},
    {"middot", 183}, {"nbsp", 32},     {"para", 182}, {"plusmn", 177}, {"pound", 163}, {"quot", 34},
    {"reg", 174},    {"sect", 167},    {"sup1", 185}, {"sup2", 178},   {"times", 215}, {"trade", 0x2122},
};

// A reference that is unknown or has no end stays as it is written.
QString WithCharacters(const QString& text) {
  static const QRegularExpression reference(QStringLiteral("&(#[0-9]{1,7}|[a-zA-Z0-9]+);"));
  QString result;
  qsizetype done = 0;
  for (auto found = reference.globalMatch(text); found.hasNext();) {
    const QRegularExpressionMatch match = found.next();
    const QStringView name = match.capturedView(1);
    QString character;
    if (name.startsWith(u'#')) {
      const char32_t code = name.mid(1).toUInt();
      if (code >= 32 && code <= 0x10FFFF && !QChar::isSurrogate(code))
        character = QString::fromUcs4(&code, 1);
    } else {
      for (const HtmlEntity& entity : kEntities)
        if (name.compare(QLatin1String(entity.text), Qt::CaseInsensitive) == 0)
          character = QChar(entity.character);
    }
    if (character.isEmpty()) continue;
    result += text.mid(done, match.capturedStart() - done) + character;
    done = match.capturedEnd();
  }
  return result + text.mid(done);
}

// The value may stand between quotes, else it ends before the next attribute.
QString AttributeOf(const QString& tag, const char* name) {
  const QRegularExpression pattern(
      QStringLiteral("\\b%1\\s*=\\s*(?:\"([^\"]*)\"?|'([^']*)'?|(.*?)(?=\\s+\\w+\\s*=|$))")
          .arg(QLatin1String(name)),
      QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption);
  const QRegularExpressionMatch match = pattern.match(tag);
  return (match.captured(1) + match.captured(2) + match.captured(3)).trimmed();
}

class HtmlLayout {
public:
  explicit HtmlLayout(const HtmlDrawParams& params)
      : m_params(params), m_face(params.font.face), m_color(params.textColor) {}

  PlacedText LayOut(const QString& markup) {
    for (qsizetype at = 0; at < markup.size();) {
      if (markup[at] == u'<') {
        const qsizetype close = markup.indexOf(u'>', at);
        const qsizetype end = close < 0 ? markup.size() : close;
        if (TakeTag(markup.mid(at + 1, end - at - 1))) {
          at = end + 1;
          continue;
        }
        // What is no tag here is shown as it stands, with all that follows.
        PlaceRun(markup.mid(at));
        break;
      }
      const qsizetype tag = markup.indexOf(u'<', at);
      const qsizetype end = tag < 0 ? markup.size() : tag;
      PlaceRun(markup.mid(at, end - at));
      at = end;
    }
    return std::move(m_placed);
  }

private:
  struct SwitchRow {
    const char* tag;
    int HtmlLayout::*depth;
  };

  // False for what is no tag of this small set.
  bool TakeTag(const QString& tag) {
    static constexpr SwitchRow kSwitches[] = {{"STRONG", &HtmlLayout::m_bold}, {"EM", &HtmlLayout::m_italic},
                                              {"U", &HtmlLayout::m_underline}, {"S", &HtmlLayout::m_strike},
                                              {"SUB", &HtmlLayout::m_sub},     {"SUP", &HtmlLayout::m_sup}};
    const bool closes = tag.startsWith(u'/');
    const auto end = std::find_if(tag.begin() + closes, tag.end(), [](QChar sign) { return sign.isSpace(); });
    const QString name = QString(tag.begin() + closes, end - tag.begin() - closes).toUpper();
    for (const SwitchRow& row : kSwitches) {
      if (name != QLatin1String(row.tag)) continue;
      Turn(row.depth, closes);
      return true;
    }
    if (name == QLatin1String("FONT")) {
      closes ? EndFont() : BeginFont(tag);
    } else if (name == QLatin1String("A")) {
      const bool isLink = !closes && !AttributeOf(tag, "HREF").isEmpty();
      if (isLink || m_isLink) m_color = isLink ? m_params.linkColor : m_params.textColor;
      m_isLink = isLink;
    } else {
      return name.startsWith(u'P') || name == QLatin1String("SPAN");
    }
    return true;
  }

  void Turn(int HtmlLayout::*depth, bool closes) {
    if (!closes) {
      ++(this->*depth);
      return;
    }
    // One closes the other where they are mixed up.
    if (this->*depth == 0 && depth == &HtmlLayout::m_sub) depth = &HtmlLayout::m_sup;
    if (this->*depth > 0) --(this->*depth);
  }

  void BeginFont(const QString& tag) {
    const QString color = AttributeOf(tag, "color"), face = AttributeOf(tag, "face");
    if (!color.isEmpty()) m_color = ToArgb(CXNamedColors::Parse(color));
    if (!face.isEmpty()) m_face = face;
  }
  void EndFont() {
    m_face = m_params.font.face;
    m_color = m_params.textColor;
  }

  Font RunFont() const {
    Font font{m_face, m_params.font.size, m_bold > 0, m_italic > 0, m_underline > 0};
    if (m_sub > 0 || m_sup > 0) {
      font.size *= kSmall;
      font.bold |= m_params.font.bold;
      font.italic |= m_params.font.italic;
    }
    return font;
  }

  // A stretch of text in one font. It goes on where the one before it ended.
  void PlaceRun(const QString& source) {
    // That is all that an empty paragraph has.
    if (source == QLatin1String("\r\n\r\n")) return;
    const QString text = WithCharacters(source);
    const Font font = RunFont();
    // Measured words have room for a blank: here there is none between the runs.
    if (m_x > 0 && !m_endsWithBlank && !text.isEmpty() && !text.front().isSpace())
      m_x -= m_params.font.size / 3;
    m_endsWithBlank = text.isEmpty() ? m_endsWithBlank : text.back().isSpace();

    const auto room = [&](int line, bool startsParagraph) {
      const bool goesOn = line == 0 && m_x > 0;
      const float left = IndentOf(line == 0 ? m_startsParagraph : startsParagraph) + (goesOn ? m_x : 0);
      return LineRoom{left, m_params.frame.width - left, goesOn ? 1 : line};
    };
    const FilledLines filled = FillLines(text, font, {room, false, EmptyLines::Drop});
    for (const TextLine& line : filled.lines) PlaceLine(line.Text(text), line, font);

    if (filled.nextLine > 0) {
      m_x = 0;
      m_startsParagraph = filled.startsParagraph;
    }
    if (!filled.lines.empty() && filled.lines.back().index == filled.nextLine)
      m_x += MeasureText(font, filled.lines.back().Text(text)).width;
    m_line += filled.nextLine;
    m_paragraph += filled.nextParagraph;
  }

  float IndentOf(bool startsParagraph) const {
    return static_cast<float>(m_params.paragraphIndent + (startsParagraph ? m_params.firstLineIndent : 0));
  }

  void PlaceLine(const QString& text, const TextLine& line, const Font& font) {
    const float lineHeight = MeasureText(m_params.font, QStringLiteral("Hq")).height;
    const float paragraphs = static_cast<float>(m_paragraph + line.paragraph) * m_params.paragraphSpacing;
    const float lines = static_cast<float>(m_line + line.index) * m_params.lineSpacing;
    const float lowered = m_sub > 0 && m_sup == 0 ? kSmall * m_params.font.size : 0;
    m_placed.pieces.push_back({.text = text,
                               .font = font,
                               .color = m_color,
                               .box = {m_params.frame.x + line.room.left,
                                       m_params.frame.y + lineHeight * (paragraphs + lines) + lowered,
                                       std::max(line.room.width, line.room.width - line.spare), lineHeight}});
  }

  // Of raised and lowered letters.
  static constexpr float kSmall = 0.6f;

  const HtmlDrawParams& m_params;
  QString m_face;
  Argb m_color;
  // How many tags of the kind are open. Struck text shows like any other.
  int m_bold = 0, m_italic = 0, m_underline = 0, m_strike = 0, m_sub = 0, m_sup = 0;
  bool m_isLink = false;

  int m_line = 0;
  int m_paragraph = 0;
  bool m_startsParagraph = true;
  float m_x = 0;  // where the current line goes on
  bool m_endsWithBlank = true;
  PlacedText m_placed;
};

}  // namespace

PlacedText CXHtmlDraw::LayOut(const HtmlDrawParams& params, const QString& markup) {
  if (params.frame.IsEmpty()) return {};
  return HtmlLayout(params).LayOut(markup.left(kLongestText));
}
