#include "objects/text/Markup.h"

#include <QRegularExpression>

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

// The character that a reference without its & and ; means; empty for one that is unknown.
QString CharacterOf(QStringView name) {
  if (name.startsWith(u'#')) {
    const char32_t code = name.mid(1).toUInt();
    const bool isCharacter = code >= 32 && code <= 0x10FFFF && !QChar::isSurrogate(code);
    return isCharacter ? QString::fromUcs4(&code, 1) : QString();
  }
  for (const HtmlEntity& entity : kEntities)
    if (name.compare(QLatin1String(entity.text), Qt::CaseInsensitive) == 0) return QChar(entity.character);
  return {};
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

const QString kBreak = QStringLiteral("\r\n");

// Alone between two tags, breaks and blanks are only there to make the source legible.
bool IsBetweenTags(QStringView text) { return text.contains(kBreak) && text.trimmed().isEmpty(); }

class MarkupReader {
public:
  explicit MarkupReader(const QString& source) : m_source(source) {}

  std::vector<MarkupRun> Read(const MarkupBody& body) {
    for (qsizetype at = body.start; at < body.end;) {
      qsizetype end = TagEnd(at, body.end);
      if (end > at) {
        TakeTag(at, end);
      } else {
        do ++end;
        while (end < body.end && TagEnd(end, body.end) == end);
        const QStringView text = QStringView(m_source).mid(at, end - at);
        if (!IsBetweenTags(text))
          AddRun(at, end);
        else if (text != kBreak + kBreak)
          AddBreak(at, end);
      }
      at = end;
    }
    return std::move(m_runs);
  }

private:
  struct SwitchRow {
    const char* tag;
    int MarkupReader::*depth;
  };

  // Behind the tag that begins there, or the place itself. One without an end takes all that is left.
  qsizetype TagEnd(qsizetype at, qsizetype end) const {
    static const QRegularExpression kStart(QStringLiteral("\\G</?[a-zA-Z!]"));
    if (m_source[at] != u'<' || !kStart.match(m_source, at).hasMatch()) return at;
    const qsizetype close = m_source.indexOf(u'>', at);
    return close < 0 ? end : std::min(close + 1, end);
  }

  // Other tags than those of this small set mean nothing.
  void TakeTag(qsizetype start, qsizetype tagEnd) {
    QString tag = m_source.mid(start + 1, tagEnd - start - 1);
    if (tag.endsWith(u'>')) tag.chop(1);
    using M = MarkupReader;
    static constexpr SwitchRow kSwitches[] = {{"STRONG", &M::m_bold}, {"EM", &M::m_italic},
                                              {"U", &M::m_underline}, {"S", &M::m_struck},
                                              {"SUB", &M::m_sub},     {"SUP", &M::m_sup}};
    const bool closes = tag.startsWith(u'/');
    const auto end = std::find_if(tag.begin() + closes, tag.end(), [](QChar sign) { return sign.isSpace(); });
    const QString name = QString(tag.begin() + closes, end - tag.begin() - closes).toUpper();
    for (const SwitchRow& row : kSwitches) {
      if (name != QLatin1String(row.tag)) continue;
      return Turn(row.depth, closes);
    }
    if (name == QLatin1String("FONT")) {
      if (closes) m_face = m_color = QString();
      const QString color = AttributeOf(tag, "color"), face = AttributeOf(tag, "face");
      if (!closes && !color.isEmpty()) m_color = color;
      if (!closes && !face.isEmpty()) m_face = face;
    } else if (name == QLatin1String("A")) {
      const QString link = closes ? QString() : AttributeOf(tag, "HREF");
      // Whatever colour the text had before ends there.
      if (!link.isEmpty() || !m_link.isEmpty()) m_color.clear();
      m_link = link;
    } else if (name == QLatin1String("BR") || name == QLatin1String("BR/")) {
      AddBreak(start, tagEnd);
    }
  }

  void Turn(int MarkupReader::*depth, bool closes) {
    if (!closes) {
      ++(this->*depth);
      return;
    }
    // One closes the other where they are mixed up.
    if (this->*depth == 0 && depth == &MarkupReader::m_sub) depth = &MarkupReader::m_sup;
    if (this->*depth > 0) --(this->*depth);
  }

  MarkupLook LookNow() const {
    return {m_face,       m_color,      m_link,
            m_bold > 0,   m_italic > 0, m_underline > 0,
            m_struck > 0, m_sup > 0,    m_sup == 0 && m_sub > 0};
  }

  // All of the source there means one.
  void AddBreak(qsizetype start, qsizetype end) {
    m_runs.push_back({kBreak, LookNow(), {start, start, end}});
  }

  // A reference that is unknown or has no end stays as it is written.
  void AddRun(qsizetype start, qsizetype end) {
    static const QRegularExpression kReference(QStringLiteral("\\G&(#[0-9]{1,7}|[a-zA-Z0-9]+);"));
    MarkupRun run{{}, LookNow()};
    for (qsizetype at = start; at < end;) {
      QString character = m_source[at];
      qsizetype length = 1;
      if (character == u'&') {
        const QRegularExpressionMatch match = kReference.match(m_source, at);
        const QString meant = match.hasMatch() ? CharacterOf(match.capturedView(1)) : QString();
        if (!meant.isEmpty() && match.capturedEnd() <= end) {
          character = meant;
          length = match.capturedLength();
        }
      }
      run.text += character;
      run.places.insert(run.places.end(), static_cast<size_t>(character.size()), at);
      at += length;
    }
    run.places.push_back(end);
    m_runs.push_back(std::move(run));
  }

  const QString& m_source;
  std::vector<MarkupRun> m_runs;
  QString m_face, m_color, m_link;
  // How many tags of the kind are open.
  int m_bold = 0, m_italic = 0, m_underline = 0, m_struck = 0, m_sub = 0, m_sup = 0;
};

const QString kOpening = QStringLiteral("<HTML><BODY>"), kClosing = QStringLiteral("</BODY></HTML>");

QString Tagged(const MarkupRun& run) {
  QString text = run.text.toHtmlEscaped();
  // Here they are meant.
  if (IsBetweenTags(text) && text != kBreak) text.replace(kBreak, kBreak + QLatin1String("<P>"));
  const auto wrap = [&text](bool isWanted, const char* tag) {
    if (isWanted) text = QStringLiteral("<%1>%2</%1>").arg(QLatin1String(tag), text);
  };
  const MarkupLook& look = run.look;
  wrap(look.raised, "SUP");
  wrap(look.lowered, "SUB");
  wrap(look.struck, "S");
  wrap(look.underline, "U");
  wrap(look.italic, "EM");
  wrap(look.bold, "STRONG");
  if (!look.link.isEmpty()) text = QStringLiteral("<A HREF=\"%1\">%2</A>").arg(look.link, text);
  // Readers take the seven characters behind the sign for the colour: no quotes.
  QString attributes;
  if (!look.color.isEmpty()) attributes += QStringLiteral(" color=") + look.color;
  if (!look.face.isEmpty()) attributes += QStringLiteral(" face=\"%1\"").arg(look.face);
  return attributes.isEmpty() ? text : QStringLiteral("<FONT%1>%2</FONT>").arg(attributes, text);
}

}  // namespace

MarkupBody FindBody(const QString& document) {
  const QString opening = QStringLiteral("<BODY>");
  const qsizetype start = document.indexOf(opening) + opening.size(),
                  end = document.indexOf(QStringLiteral("</BODY>"));
  return end > start ? MarkupBody{start, end} : MarkupBody{};
}

std::vector<MarkupRun> ReadMarkup(const QString& source, const MarkupBody& body) {
  return MarkupReader(source).Read(body);
}

QString WriteMarkup(const std::vector<MarkupRun>& runs) {
  QString body;
  for (const MarkupRun& run : runs) body += Tagged(run);
  return kOpening + body + kClosing;
}

QString MarkupWords(const QString& document) {
  QString words;
  for (const MarkupRun& run : ReadMarkup(document, FindBody(document))) words += run.text;
  return words;
}

QString ReplaceInMarkup(const QString& document, qsizetype start, qsizetype length, const QString& words) {
  const MarkupBody body = FindBody(document);
  std::vector<MarkupBody> characters;
  for (const MarkupRun& run : ReadMarkup(document, body))
    for (size_t i = 0; i + 1 < run.places.size(); ++i)
      characters.push_back({run.places[i], run.places[i + 1]});

  const auto first = static_cast<size_t>(start),
             end = std::min(first + static_cast<size_t>(length), characters.size());
  qsizetype done = first < characters.size() ? characters[first].start
                   : characters.empty()      ? body.start
                                             : characters.back().end;
  QString replaced = document.left(done) + words.toHtmlEscaped();
  for (size_t i = first; i < end; ++i) {
    replaced += document.mid(done, characters[i].start - done);
    done = characters[i].end;
  }
  return replaced + document.mid(done);
}
