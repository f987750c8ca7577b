/*
 * Reads the small set of HTML tags that marked-up texts use into runs, pieces of text with one
 * look each, and writes such runs back as a document. FindBody marks out the body, ReadMarkup
 * hands it to a MarkupReader and keeps the latest results for each thread. The editing functions
 * cut the runs into those before a stretch, within it and behind it, change the middle ones and
 * write the document anew. Their start and length count characters of the text that MarkupWords
 * returns, not of the source; a line break counts as two.
 */
#include "objects/text/Markup.h"

#include <QCache>
#include <QRegularExpression>

namespace {

struct HtmlEntity {
  const char* text;
  char16_t character;
};
// Found by a linear search that ignores case. A nbsp becomes a plain blank, 32, which IsBlank in
// LineFiller.cpp knows, so a line may end there. Tagged doesn't write these names back: what
// toHtmlEscaped leaves alone goes out as the character itself.
constexpr HtmlEntity kEntities[] = {
    {"amp", 38},     {"bull", 0x2022}, {"cent", 162}, {"copy", 169},   {"deg", 176},   {"euro", 0x20AC},
    {"frac12", 189}, {"frac14", 188},  {"gt", 62},    {"iquest", 191}, {"lt", 60},     {"micro", 181},
    {"middot", 183}, {"nbsp", 32},     {"para", 182}, {"plusmn", 177}, {"pound", 163}, {"quot", 34},
    {"reg", 174},    {"sect", 167},    {"sup1", 185}, {"sup2", 178},   {"times", 215}, {"trade", 0x2122},
};

// The character that a reference without its & and ; means; empty for one that is unknown.
QString CharacterOf(QStringView name) {
  if (name.startsWith(u'#')) {
    const QStringView digits = name.mid(1);
    // Decimal digits alone count, so a hexadecimal reference such as #x41 is unknown and stays as
    // written.
    if (!std::ranges::all_of(digits, [](QChar sign) { return sign >= u'0' && sign <= u'9'; })) return {};
    // Without digits toUInt answers 0, which the lower limit of 32 refuses along with the control
    // characters.
    const char32_t code = digits.toUInt();
    const bool isCharacter = code >= 32 && code <= 0x10FFFF && !QChar::isSurrogate(code);
    return isCharacter ? QString::fromUcs4(&code, 1) : QString();
  }
  for (const HtmlEntity& entity : kEntities)
    if (name.compare(QLatin1String(entity.text), Qt::CaseInsensitive) == 0) return QChar(entity.character);
  return {};
}

// The value may stand between quotes, else it ends before the next attribute.
QRegularExpression Attribute(const char* name) {
  // One group for each way to write a value: in double quotes, in single quotes, or bare. A
  // missing closing quote lets the value run on to the end of the tag. A bare one may contain
  // blanks: of face=Times New Roman size=50% the face is Times New Roman, as the next word with an
  // equals sign ends it.
  return QRegularExpression(
      QStringLiteral("\\b%1\\s*=\\s*(?:\"([^\"]*)\"?|'([^']*)'?|(.*?)(?=\\s+\\w+\\s*=|$))")
          .arg(QLatin1String(name)),
      QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption);
}
// Made once, as texts are read with every letter that is typed; constant, as several threads read them.
const QRegularExpression kColor = Attribute("color"), kFace = Attribute("face"), kSize = Attribute("size"),
                         kLink = Attribute("href");

// At most one of the three groups holds text, so joining them gives the value. A missing attribute
// and an empty one both come out empty.
QString ValueOf(const QRegularExpression& attribute, const QString& tag) {
  const QRegularExpressionMatch match = attribute.match(tag);
  return (match.captured(1) + match.captured(2) + match.captured(3)).trimmed();
}

const QString kBreak = QStringLiteral("\r\n");
// Times the frame's. What a file says may be anything.
constexpr float kSmallestLetters = 0.05f, kLargestLetters = 100;

// Alone between two tags, breaks and blanks are only there to make the source legible.
bool IsBetweenTags(QStringView text) { return text.contains(kBreak) && text.trimmed().isEmpty(); }

// Good for a single Read: that gives its runs away and doesn't reset the open tags. The source is
// held by reference and has to outlive the reader.
class MarkupReader {
public:
  explicit MarkupReader(const QString& source) : m_source(source) {}

  std::vector<MarkupRun> Read(const MarkupBody& body) {
    for (qsizetype at = body.start; at < body.end;) {
      qsizetype end = TagEnd(at, body.end);
      if (end > at) {
        TakeTag(at, end);
      } else {
        // A < that begins no tag is text, so the search goes on behind it. In "a < b" the sign at
        // 2 is followed by a blank, TagEnd answers 2 again, and the text runs on to the next real
        // tag. Starting at end + 1 makes sure that the loop moves on even if the text begins with
        // such a sign.
        do end = NextSign(u'<', end + 1, body.end);
        while (end < body.end && TagEnd(end, body.end) == end);
        // Between tags, exactly two breaks give nothing, while any other mix of breaks and blanks
        // gives one break, however many it holds. Tagged has to write around this rule.
        const QStringView text = QStringView(m_source).mid(at, end - at);
        if (!IsBetweenTags(text))
          AddRun(at, end);
        else if (text != kBreak + kBreak)
          AddBreak();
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

  qsizetype NextSign(QChar sign, qsizetype from, qsizetype end) const {
    const qsizetype found = QStringView(m_source).left(end).indexOf(sign, from);
    return found < 0 ? end : found;
  }

  QStringView Part(qsizetype start, qsizetype end) const {
    return QStringView(m_source).mid(start, end - start);
  }

  // Behind the tag that begins there, or the place itself. One without an end takes all that is left.
  qsizetype TagEnd(qsizetype at, qsizetype end) const {
    if (m_source[at] != u'<') return at;
    const qsizetype name = Part(at + 1, at + 2) == u"/" ? at + 2 : at + 1;
    const QChar sign = name < m_source.size() ? m_source[name] : QChar();
    const bool isLetter = (sign >= u'a' && sign <= u'z') || (sign >= u'A' && sign <= u'Z');
    if (!isLetter && sign != u'!') return at;
    // The first > ends the tag, even one within quotes. A tag left open in the body may find the >
    // of a tag behind it, hence the limit to end.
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
    // Also serves as a number below: 1 skips the slash, 0 skips nothing.
    const bool closes = tag.startsWith(u'/');
    const auto end = std::find_if(tag.begin() + closes, tag.end(), [](QChar sign) { return sign.isSpace(); });
    // The name reaches to the first blank, so a BR with the slash right behind it is called BR/
    // and needs its own comparison below.
    const QString name = QString(tag.begin() + closes, end - tag.begin() - closes).toUpper();
    for (const SwitchRow& row : kSwitches) {
      if (name != QLatin1String(row.tag)) continue;
      return Turn(row.depth, closes);
    }
    if (name == QLatin1String("FONT")) {
      // Fonts aren't stacked: the first closing tag resets face, colour and size, even when an
      // outer FONT is still open. Tagged gives a run one FONT at most, so its own output doesn't
      // depend on nesting.
      if (closes) {
        m_face = m_color = QString();
        m_size = 1;
        return;
      }
      const QString color = ValueOf(kColor, tag), face = ValueOf(kFace, tag), size = ValueOf(kSize, tag);
      if (!color.isEmpty()) m_color = color;
      if (!face.isEmpty()) m_face = face;
      // A size without a percent sign, or one that isn't a number, gives 0 and leaves the size as
      // it was. 150% becomes 1.5, and 1% is raised to 0.05.
      const float percent = size.endsWith(u'%') ? size.chopped(1).toFloat() : 0;
      if (percent > 0) m_size = std::clamp(percent / 100, kSmallestLetters, kLargestLetters);
    } else if (name == QLatin1String("A")) {
      // Empty for a closing tag and for one without an address; either ends a link that is open.
      const QString link = closes ? QString() : ValueOf(kLink, tag);
      // Whatever colour the text had before ends there.
      if (!link.isEmpty() || !m_link.isEmpty()) m_color.clear();
      m_link = link;
    } else if (name == QLatin1String("BR") || name == QLatin1String("BR/")) {
      AddBreak();
    }
  }

  // Open tags are counted, so text within two STRONG stays bold until both are closed. A closing
  // tag too many doesn't take the count below 0, which would swallow the next opening one.
  void Turn(int MarkupReader::*depth, bool closes) {
    if (!closes) {
      ++(this->*depth);
      return;
    }
    // One closes the other where they are mixed up.
    if (this->*depth == 0 && depth == &MarkupReader::m_sub) depth = &MarkupReader::m_sup;
    if (this->*depth > 0) --(this->*depth);
  }

  // Where both are open, raised wins over lowered. The values are matched by position, so their
  // order has to follow MarkupLook.
  MarkupLook LookNow() const {
    return {m_face,       m_color,      m_link,
            m_bold > 0,   m_italic > 0, m_underline > 0,
            m_struck > 0, m_sup > 0,    m_sup == 0 && m_sub > 0,
            m_size};
  }

  void AddBreak() { m_runs.push_back({kBreak, LookNow()}); }

  // A reference that is unknown or has no end stays as it is written.
  void AddRun(qsizetype start, qsizetype end) {
    // Counted from the & to the semicolon: just enough for the highest code, 1114111, with its &,
    // # and semicolon.
    constexpr qsizetype kLongest = 10;
    MarkupRun run{{}, LookNow()};
    for (qsizetype at = start; at < end;) {
      const qsizetype next = NextSign(u'&', at, end);
      run.text += QStringView(m_source).mid(at, next - at);
      at = next;
      if (at == end) break;
      // No expression: it would refuse a part that ends within a character.
      const QStringView reference = Part(at, std::min(at + kLongest, end));
      const qsizetype close = reference.indexOf(u';');
      const QString meant = close > 0 ? CharacterOf(reference.sliced(1, close - 1)) : QString();
      const bool isKnown = !meant.isEmpty();
      run.text += isKnown ? meant : QStringLiteral("&");
      // Of an unknown reference only the & is used up, so a valid one directly behind it is still
      // found.
      at += isKnown ? close + 1 : 1;
    }
    // Neighbours may have equal looks here, as tags without a meaning split the text too. Cut
    // joins them.
    m_runs.push_back(std::move(run));
  }

  const QString& m_source;
  std::vector<MarkupRun> m_runs;
  QString m_face, m_color, m_link;
  float m_size = 1;
  // How many tags of the kind are open.
  int m_bold = 0, m_italic = 0, m_underline = 0, m_struck = 0, m_sub = 0, m_sup = 0;
};

// FindBody looks for the BODY tags in exactly this spelling.
const QString kOpening = QStringLiteral("<HTML><BODY>"), kClosing = QStringLiteral("</BODY></HTML>");

QString Tagged(const MarkupRun& run) {
  // Escaped before any tag is added, or the tags would be escaped as well.
  QString text = run.text.toHtmlEscaped();
  // Here they are meant, and so are blanks before them.
  if (IsBetweenTags(text) && text != kBreak) {
    // Read would turn such a text into one break or none. Two breaks alone get a P behind each, so
    // each is read by itself. Blanks before the last break would be lost that way, so then BR
    // stands for the breaks. Blanks behind the last one are kept by the P before them.
    const bool hasBlanks = !text.left(text.lastIndexOf(kBreak)).remove(kBreak).isEmpty();
    text.replace(kBreak, hasBlanks ? QStringLiteral("<BR>") : kBreak + QLatin1String("<P>"));
  }
  const auto wrap = [&text](bool isWanted, const char* tag) {
    // Both values go into one call of arg; in a chain of calls, a %1 or %2 within the text would
    // be replaced too. The first wrap ends up innermost.
    if (isWanted) text = QStringLiteral("<%1>%2</%1>").arg(QLatin1String(tag), text);
  };
  const MarkupLook& look = run.look;
  wrap(look.raised, "SUP");
  wrap(look.lowered, "SUB");
  wrap(look.struck, "S");
  wrap(look.underline, "U");
  wrap(look.italic, "EM");
  wrap(look.bold, "STRONG");
  // Whole sizes stay what they are in a frame with large letters, too.
  constexpr int kSizeDigits = 6;
  // Readers take the seven characters behind the sign for the colour: no quotes.
  QString attributes;
  if (look.size != 1) attributes += QStringLiteral(" size=%1%").arg(100 * look.size, 0, 'g', kSizeDigits);
  if (!look.color.isEmpty()) attributes += QStringLiteral(" color=") + look.color;
  if (!look.face.isEmpty()) attributes += QStringLiteral(" face=\"%1\"").arg(look.face);
  if (!attributes.isEmpty()) text = QStringLiteral("<FONT%1>%2</FONT>").arg(attributes, text);
  // A link ends the colour that stands around it.
  return look.link.isEmpty() ? text : QStringLiteral("<A HREF=\"%1\">%2</A>").arg(look.link, text);
}

}  // namespace

// Lists built with this alone hold no empty runs and no neighbours with equal looks.
void AppendRun(std::vector<MarkupRun>& runs, const QString& text, const MarkupLook& look) {
  if (text.isEmpty()) return;
  if (!runs.empty() && runs.back().look == look)
    runs.back().text += text;
  else
    runs.push_back({text, look});
}

QString WordsOf(const std::vector<MarkupRun>& runs) {
  QString words;
  for (const MarkupRun& run : runs) words += run.text;
  return words;
}

// A body that is empty or has no closing tag gives a default MarkupBody.
MarkupBody FindBody(const QString& document) {
  const QString opening = QStringLiteral("<BODY>");
  const qsizetype start = document.indexOf(opening) + opening.size(),
                  end = document.indexOf(QStringLiteral("</BODY>"));
  return end > start ? MarkupBody{start, end} : MarkupBody{};
}

std::vector<MarkupRun> ReadMarkup(const QString& source, const MarkupBody& body) {
  // Layout, caret and every button for letters ask for the text that is being typed.
  constexpr int kMostTexts = 4;
  // One for each thread, so no lock is needed.
  thread_local QCache<QString, std::vector<MarkupRun>> latest(kMostTexts);
  // Sources that differ only outside the body share an entry.
  const QString key = source.mid(body.start, body.end - body.start);
  // Returned as a copy, as the cache owns the runs and may delete them at a later insert.
  if (const std::vector<MarkupRun>* known = latest.object(key)) return *known;
  std::vector<MarkupRun> runs = MarkupReader(source).Read(body);
  latest.insert(key, new std::vector(runs));
  return runs;
}

// What stood outside the body, and tags that the reader passes over, are gone after a document was
// read and written again.
QString WriteMarkup(const std::vector<MarkupRun>& runs) {
  QString body;
  for (const MarkupRun& run : runs) body += Tagged(run);
  return kOpening + body + kClosing;
}

namespace {

// The start moves back by each run's length and so counts from the beginning of the next one. From
// "abc" and "def", start 2 and length 3 take "c", then start is -1 and "de" follows. Places
// outside the text are clamped, but length must not be negative: mid would then take the rest of a
// run.
std::vector<MarkupRun> Cut(const std::vector<MarkupRun>& runs, qsizetype start, qsizetype length) {
  std::vector<MarkupRun> cut;
  for (const MarkupRun& run : runs) {
    const qsizetype from = std::clamp<qsizetype>(start, 0, run.text.size()),
                    to = std::clamp<qsizetype>(start + length, 0, run.text.size());
    AppendRun(cut, run.text.mid(from, to - from), run.look);
    start -= run.text.size();
  }
  return cut;
}

// The runs of a document in three parts: before some words, these, and behind them.
struct MarkupParts {
  std::vector<MarkupRun> before, words, behind;

  MarkupParts(const QString& document, qsizetype start, qsizetype length) {
    const std::vector<MarkupRun> all = ReadMarkup(document, FindBody(document));
    before = Cut(all, 0, start);
    words = Cut(all, start, length);
    // The document's length is surely enough, as its text is no longer than its source, and Cut
    // clamps the rest.
    behind = Cut(all, start + length, document.size());
  }

  // Of what is typed there: as the letter before it or, where a paragraph begins, the one behind it. Only
  // within a link it belongs to that.
  MarkupLook LookBetween() const {
    MarkupLook look = LookBeside();
    const bool isWithin = !before.empty() && !behind.empty() && before.back().look.link == look.link &&
                          behind.front().look.link == look.link && !behind.front().text.startsWith(u'\r');
    if (look.link.isEmpty() || isWithin) return look;
    // Colour and underline go along with the link; face, size and the other switches stay.
    look.link.clear();
    look.color.clear();
    look.underline = false;
    return look;
  }

  MarkupLook LookBeside() const {
    const bool startsParagraph = before.empty() || before.back().text.endsWith(u'\n');
    // In an empty paragraph the next character is a break, or there is none. Then the look comes
    // from what stands before, usually the last break, and in an empty document it is the default
    // one.
    const bool hasLetter = !behind.empty() && !behind.front().text.startsWith(u'\r');
    if (hasLetter && startsParagraph) return behind.front().look;
    return before.empty() ? MarkupLook() : before.back().look;
  }

  QString Written() const {
    // AppendRun joins equal looks at the seams, so repeated edits don't split the text into ever
    // more tags.
    std::vector<MarkupRun> all = before;
    for (const auto* part : {&words, &behind})
      for (const MarkupRun& run : *part) AppendRun(all, run.text, run.look);
    return WriteMarkup(all);
  }
};

}  // namespace

QString MarkupWords(const QString& document) { return WordsOf(ReadMarkup(document, FindBody(document))); }

QString ReplaceInMarkup(const QString& document, qsizetype start, qsizetype length, const QString& words) {
  MarkupParts parts(document, start, length);
  const QString old = WordsOf(parts.words);
  const qsizetype shorter = std::min(old.size(), words.size());
  // What old and new words share at the beginning and the end keeps its looks. For "Hallo" changed
  // to "Hello", same is 1 and end becomes 3, so just the "e" is put in, with the look of the "a".
  const qsizetype same = std::mismatch(old.begin(), old.begin() + shorter, words.begin()).first - old.begin();
  // Limited to what same leaves, so that no letter counts twice: from "aa" to "aaa", same is 2 and
  // end stays 0.
  qsizetype end = 0;
  while (end < shorter - same && old[old.size() - end - 1] == words[words.size() - end - 1]) ++end;
  // Behind the last old letter there is none to copy from, so the place is held to old.size() - 1.
  // That also makes sure that Cut returns a run for front().
  const MarkupLook look =
      old.isEmpty() ? parts.LookBetween() : Cut(parts.words, std::min(same, old.size() - 1), 1).front().look;
  std::vector<MarkupRun> changed = Cut(parts.words, 0, same);
  AppendRun(changed, words.mid(same, words.size() - same - end), look);
  for (const MarkupRun& run : Cut(parts.words, old.size() - end, end)) AppendRun(changed, run.text, run.look);
  parts.words = changed;
  return parts.Written();
}

// The same answer that ReplaceInMarkup uses when it inserts words without replacing any.
MarkupLook LookTypedAt(const QString& document, qsizetype place) {
  return MarkupParts(document, place, 0).LookBetween();
}

QString ReplaceInMarkup(const QString& document, qsizetype start, qsizetype length,
                        const std::vector<MarkupRun>& words) {
  // These words bring their own looks; nothing is taken from the text around them.
  MarkupParts parts(document, start, length);
  parts.words = words;
  return parts.Written();
}

std::vector<MarkupRun> MarkupPart(const QString& document, qsizetype start, qsizetype length) {
  return MarkupParts(document, start, length).words;
}

QString ChangeLooks(const QString& document, qsizetype start, qsizetype length,
                    const std::function<void(MarkupLook&)>& change) {
  MarkupParts parts(document, start, length);
  // Called once for each run, and not at all for a length of 0. Runs that become alike are joined
  // in Written.
  for (MarkupRun& run : parts.words) change(run.look);
  return parts.Written();
}
