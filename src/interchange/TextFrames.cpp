/*
 * Turns lines of text drawn at given points into objects: lines that stand evenly below each other
 * become one text frame, painted ones text art, and those with a form curves. Add collects them
 * with their place among the other objects; PutAmong gathers the frames, makes their objects in
 * parallel and then merges everything in order. FrameMaker points into the collected lines, so
 * these have to stay unchanged until PutAmong is done. Frames and text art are laid out first and
 * then moved, so that their baseline meets the point where the line was drawn.
 */
#include "interchange/TextFrames.h"

#include <numbers>
#include <set>

#include "interchange/SimpleObjects.h"
#include "objects/text/Markup.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextLayouts.h"
#include "platform/FontNames.h"
#include "platform/Parallel.h"
#include "platform/TextLayout.h"

namespace {

constexpr double kFarthest = 1e6;
constexpr double kRadian = std::numbers::pi / 180;

int Whole(double value) { return static_cast<int>(std::lround(std::clamp(value, -kFarthest, kFarthest))); }
// From 0 to 359: -90 becomes 270, while 359.7 becomes -0.3 and then 0.
int WholeAngle(double degrees) { return (Whole(std::remainder(degrees, 360)) + 360) % 360; }

// Frames count in whole sizes.
void TakeFont(LetterStyle& letters, const Font& font) {
  constexpr int kLargest = 2000;
  letters.m_faceName = font.face;
  letters.m_fontSize = std::clamp(Whole(font.size), 1, kLargest);
  letters.m_bold = font.bold;
  letters.m_italic = font.italic;
  letters.m_underline = font.underline;
}

qsizetype LongestTextOf(const DrawnLine& line) {
  return line.paint && !line.form ? CTextArtObject::kLongestText : CTextObject::kLongestText;
}

// Where the first line of such a text stands on the page: the point of its baseline that `align` asks for.
PointF BaselineOf(const CDiagramObject& object, const TextLayout& layout, float size, TextAlign align) {
  if (layout.Lines().empty()) return {};
  const TextLayout::Placed& line = layout.Lines().front();
  const QPointF start = line.toPage.map(QPointF());
  // The line's width counts kEm to the font's size and has to be scaled, while start is mapped
  // already.
  const double along = ShareBefore(align) * line.line->width * size / TextLines::kEm;
  const PointF at{static_cast<float>(start.x() + along), static_cast<float>(start.y())};
  // Two equal points make the shortest path, so that the object's own transforms can be applied to
  // a single spot.
  VectorPath point({at, at}, {PathPoint::kStart, PathPoint::kLine});
  object.ApplyTransforms(point);
  return point.Points().front();
}

void MoveBaseline(CDiagramObject& object, PointF from, QPointF to) {
  const PointF way{static_cast<float>(to.x() - from.x), static_cast<float>(to.y() - from.y)};
  if (object.IsTurned())
    object.MoveMiddleTo(object.Middle() + way);
  else
    object.MoveBy(Whole(way.x), Whole(way.y));
}

std::unique_ptr<CDiagramObject> MakeTextArt(const DrawnLine& line) {
  auto art = std::make_unique<CTextArtObject>();
  TakeFont(*art, line.font);
  art->m_text = line.text.left(CTextArtObject::kLongestText);
  art->m_rotation = WholeAngle(line.angle);
  art->m_textAlignment = 0;
  art->CorrectValues();
  // Measured with the object's font, whose size is whole by now, rather than the line's; otherwise
  // the baseline found would not be the object's own.
  const TextLayout layout(art->TextFont(), art->m_text, ToFloat(art->m_rect), {.wrap = false});
  MoveBaseline(*art, BaselineOf(*art, layout, art->TextFont().size, line.align), line.at);
  art->CorrectValues();
  return art;
}

std::unique_ptr<CDiagramObject> MakeLetters(const DrawnLine& line) {
  const TextFormat format{.wrap = false};
  const TextLayout layout(line.font, line.text, {}, format);
  if (layout.Lines().empty()) return nullptr;
  const TextLayout::Placed& placed = layout.Lines().front();
  const QPointF start = placed.toPage.map(QPointF(ShareBefore(line.align) * placed.line->width, 0));
  VectorPath letters = TextOutline(line.font, line.text, RectF(), format);
  // The form works around the origin, so the aligned point of the baseline goes there first and to
  // its place on the page last. In another order the form would scale or slant that distance, too.
  // The line's angle isn't read here, so the form has to hold any turn.
  letters.Transform(QTransform::fromTranslate(-start.x(), -start.y()) * *line.form *
                    QTransform::fromTranslate(line.at.x(), line.at.y()));
  return MakeCurve(letters);
}

// One frame while its lines are found.
class FrameMaker {
public:
  explicit FrameMaker(const DrawnLine& first)
      : m_first(first),
        m_last(&first),
        m_text(QString(first.text).replace(u'\n', QLatin1String("\r\n"))),
        m_pitch(first.lineHeight) {
    Font font = first.font;
    font.size = std::round(font.size);
    m_lineHeight = MeasureText(font, QStringLiteral("hq")).height;
  }

  // False for a line that isn't of this frame.
  bool Take(const DrawnLine& line) {
    // A line with a lineHeight brings its own pitch, so it neither joins others nor takes any.
    if (!HasSameLook(line) || m_first.lineHeight > 0 || line.lineHeight > 0) return false;
    const double angle = m_first.angle * kRadian;
    // The edge is compared with the first line, so that small shifts don't add up, and the way
    // down with the last.
    const QPointF fromEdge = line.at - m_first.at, fromLast = line.at - m_last->at;
    constexpr double kNear = 0.75;
    if (std::abs(fromEdge.x() * std::cos(angle) + fromEdge.y() * std::sin(angle)) > kNear) return false;
    // Across the direction of writing: at 90 degrees, a line that lies 12 further left on the page
    // is 12 further down.
    const double down = fromLast.y() * std::cos(angle) - fromLast.x() * std::sin(angle);
    // May change m_text and m_pitch, so the length is checked only afterwards.
    const int breaks = BreaksFor(down);
    if (breaks == 0 || m_text.size() + 2 * breaks + line.text.size() > CTextObject::kLongestText)
      return false;
    m_text += QStringLiteral("\r\n").repeated(breaks) + line.text;
    m_last = &line;
    return true;
  }

  const DrawnLine& First() const { return m_first; }

  // On any thread. Text art is still to be painted.
  std::unique_ptr<CDiagramObject> Make() const {
    if (m_first.form) return MakeLetters(m_first);
    if (m_first.paint) return MakeTextArt(m_first);
    auto frame = std::make_unique<CTextObject>();
    TakeFont(*frame, m_first.font);
    frame->m_text = m_text.left(CTextObject::kLongestText);
    // Only marked-up words can be struck.
    if (m_first.font.strikeOut)
      frame->SetMarkup(ChangeLooks(frame->Markup(), 0, frame->m_text.size(),
                                   [](MarkupLook& look) { look.struck = true; }));
    frame->m_outlineColor = m_first.color;
    frame->m_rotation = WholeAngle(m_first.angle);
    frame->m_alignment = m_first.align == TextAlign::Centre ? ParagraphAlign::Centre
                         : m_first.align == TextAlign::Far  ? ParagraphAlign::Right
                                                            : ParagraphAlign::Left;
    const double lineHeight = MeasureText(frame->TextFont(), QStringLiteral("hq")).height;
    if (m_pitch > 0) frame->m_lineSpacing = static_cast<float>(std::clamp(m_pitch / lineHeight, 1.0, 3.0));
    frame->m_rect.right = WidthOfWholeLines(*frame);
    // Measured words keep some room around them.
    constexpr double kRoom = 0.5;
    // A width of 100 at size 12 allows 106; lines that need less keep the narrower frame.
    if (m_first.width > 0)
      frame->m_rect.right = std::min(frame->m_rect.right, Whole(m_first.width + kRoom * frame->m_fontSize));
    frame->m_rect.bottom = Whole(lineHeight);
    const PlacedText placed = LayOutParagraphs(*frame);
    if (placed.pieces.empty()) return nullptr;
    const TextPiece& piece = placed.pieces.front();
    const double drop = placed.pieces.back().box.y - piece.box.y;
    frame->m_rect.bottom = Truncate(std::ceil(drop + lineHeight));
    const TextLayout layout(piece.font, piece.text, piece.box, piece.format);
    const double angle = m_first.angle * kRadian, above = drop * ShareBefore(m_first.lineThere);
    // The point may belong to a lower line than the first, which then lies above it by that share
    // of the drop, along the turned upward direction. This comes last, as the baseline is found
    // with the frame's size and rotation set.
    MoveBaseline(*frame, BaselineOf(*frame, layout, piece.font.size, m_first.align),
                 m_first.at + QPointF(std::sin(angle), -std::cos(angle)) * above);
    return frame;
  }

private:
  bool HasSameLook(const DrawnLine& line) const {
    return !line.paint && !m_first.paint && line.font == m_first.font && line.color == m_first.color &&
           line.align == m_first.align && std::abs(line.angle - m_first.angle) < 0.01;
  }

  // How many line ends lead that far down; 0 when none do.
  int BreaksFor(double down) {
    constexpr double kTolerance = 0.3, kMostHeights = 3;
    constexpr int kMostBreaks = 4;
    if (m_pitch == 0) {
      const double heights = down / m_lineHeight;
      if (heights < 0.98 || heights > kMostHeights) return 0;
      m_pitch = std::max(down, m_lineHeight);
      return 1;
    }
    // Until now there were empty lines only.
    const double empty = std::round(m_pitch / down);
    if (empty >= 2 && down >= 0.98 * m_lineHeight && std::abs(m_pitch - empty * down) < kTolerance) {
      m_text.replace(QLatin1String("\r\n"), QStringLiteral("\r\n").repeated(static_cast<qsizetype>(empty)));
      m_pitch = down;
    }
    // At a pitch of 14, 42.2 down means three breaks, while 43 is off by 1 and gives none.
    const double breaks = std::round(down / m_pitch);
    const bool isEven =
        breaks >= 1 && breaks <= kMostBreaks && std::abs(down - breaks * m_pitch) < kTolerance;
    return isEven ? static_cast<int>(breaks) : 0;
  }

  const DrawnLine& m_first;
  const DrawnLine* m_last;
  QString m_text;
  double m_lineHeight = 0;
  double m_pitch;  // from line to line; 0 while there is one only
};

}  // namespace

// The place is an index into the objects given to PutAmong, at most their number. It mustn't fall
// from one call to the next, since PutAmong moves those objects over in a single pass.
void DrawnTexts::Add(std::vector<DrawnLine> lines, size_t place, Finish finish) {
  if (lines.empty()) return;
  m_count += lines.size();
  m_texts.push_back({std::move(lines), place, std::move(finish)});
}

DrawnObjects DrawnTexts::PutAmong(DrawnObjects objects, DrawingNotes& notes) && {
  std::vector<FrameMaker> frames;
  std::vector<const Text*> texts;
  std::set<QString> missingFonts;
  bool hasForms = false;
  for (const Text& text : m_texts) {
    const std::vector<DrawnLine>& lines = text.lines;
    for (size_t i = 0; i < lines.size(); ++i) {
      if (lines[i].text.trimmed().isEmpty()) continue;
      if (lines[i].text.size() > LongestTextOf(lines[i])) notes.Simplify(DrawingPart::Text);
      if (IsFontMissing(lines[i].font.face)) missingFonts.insert(lines[i].font.face);
      hasForms = hasForms || lines[i].form;
      // Takes the lines that follow while they fit, but never from another text, so that place and
      // finish hold for the whole frame.
      FrameMaker& frame = frames.emplace_back(lines[i]);
      while (i + 1 < lines.size() && frame.Take(lines[i + 1])) ++i;
      texts.push_back(&text);
    }
  }
  if (!missingFonts.empty())
    notes.Say(QObject::tr("In another font, as theirs isn't installed: %1.")
                  .arg(ListOfNames({missingFonts.begin(), missingFonts.end()})));
  if (hasForms) notes.Say(QObject::tr("Mirrored, slanted and stretched texts are curves now."));
  DrawnObjects made(frames.size());
  constexpr int kGrain = 50;
  // Each index writes only its own slot, so the order of the threads doesn't matter. Calls to
  // paint and finish wait for the loop below.
  ParallelFor(static_cast<int>(frames.size()), kGrain, [&](int begin, int end) {
    for (auto i = static_cast<size_t>(begin); i < static_cast<size_t>(end); ++i) made[i] = frames[i].Make();
  });

  DrawnObjects all;
  all.reserve(objects.size() + made.size());
  auto next = objects.begin();
  for (size_t i = 0; i < made.size(); ++i) {
    if (!made[i]) continue;
    if (const DrawnLine& line = frames[i].First(); line.paint) line.paint(*made[i]);
    const auto place = objects.begin() + static_cast<std::ptrdiff_t>(texts[i]->place);
    all.insert(all.end(), std::move_iterator(next), std::move_iterator(place));
    next = place;
    // This may take the object away, hence the second test for null.
    if (texts[i]->finish) texts[i]->finish(made[i]);
    if (made[i]) all.push_back(std::move(made[i]));
  }
  all.insert(all.end(), std::move_iterator(next), std::move_iterator(objects.end()));
  return all;
}

bool IsFontMissing(const QString& face) {
  // Every system has a font that looks the same.
  constexpr const char* kUsual[] = {"Arial",           "Helvetica", "Times",
                                    "Times New Roman", "Courier",   "Courier New"};
  const auto isIt = [&](const char* usual) {
    return face.compare(QLatin1String(usual), Qt::CaseInsensitive) == 0;
  };
  return !std::ranges::any_of(kUsual, isIt) && !IsSymbolFace(face) && !IsFontInstalled(face);
}

double WidthOfWords(const Font& font, const QString& text) {
  // The measured width includes a margin at either end, which isn't part of the words.
  return MeasureText(font, text).width - 2 * kTextMargin * font.size;
}
