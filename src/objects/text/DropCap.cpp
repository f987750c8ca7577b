#include "objects/text/DropCap.h"

#include <array>
#include <cmath>

#include <QTextBoundaryFinder>

#include "platform/FontNames.h"
#include "platform/TextLines.h"

namespace {

constexpr int kMostLines = 5;

// By the number of lines, in heights of a line of text.
struct DropCapRow {
  float x, y;
  float reduction;  // of the width that the lines move by
  float wide;       // W needs so much more
  float narrowJ, narrowI;
  float tallFace;  // page units that faces with a deep top margin move up by, besides a quarter line
};
constexpr std::array<DropCapRow, kMostLines> kRows{{
    {-1 / 3.f, -0.25f, 0.5f, 0.5f, 1, 1, -3},
    {-0.5f, -0.5f, 1 / 1.5f, 0.8f, 1.2f, 1.8f, 0},
    {-1 / 1.5f, -1 / 1.5f, 1 / 1.2f, 1.2f, 1.8f, 2.8f, 3},
    {-1, -1, 1.1f, 1.2f, 2.4f, 4, 5},
    {-1, -1, 1.2f, 1.2f, 2.4f, 4, 8},
}};

// Not so a font that stands in for one of them.
bool HasDeepTopMargin(const QString& face) {
  constexpr std::array kFaces{"Verdana", "Tahoma", "MS Reference Sans Serif", "Century Gothic"};
  const auto isFace = [&](const char* name) {
    return face.compare(QLatin1String(name), Qt::CaseInsensitive) == 0;
  };
  return std::ranges::any_of(kFaces, isFace) && IsFontInstalled(face);
}

float WidthOf(const QString& letter, float size, float lineHeight, const DropCapRow& row) {
  if (letter == QLatin1String("W")) return size + row.wide * lineHeight;
  if (letter == QLatin1String("M")) return size;
  if (letter == QLatin1String("J")) return size - row.narrowJ * lineHeight;
  if (letter == QLatin1String("I")) return size - row.narrowI * lineHeight;
  return size - row.reduction * lineHeight;
}

}  // namespace

QString FirstCharacter(const QString& text) {
  return text.left(QTextBoundaryFinder(QTextBoundaryFinder::Grapheme, text).toNextBoundary());
}

DropCap MakeDropCap(const CTextObject& frame, const QString& words, float lettersBeside) {
  const int lines = std::clamp(frame.m_dropCapLines, 1, kMostLines);
  const DropCapRow& row = kRows[lines - 1];
  DropCap cap;
  TextPiece& letter = cap.letter;
  letter.text = FirstCharacter(words);
  letter.start = 0;
  letter.count = letter.text.size();
  letter.color = ToArgb(frame.m_dropCapColor);
  letter.font = {frame.m_faceName, lettersBeside, frame.m_dropCapBold, frame.m_italic};
  const float height = MeasureText(letter.font, letter.text).height;

  const auto covered = static_cast<float>(lines + 1);
  const float size =
      covered * height + covered * 4 - (lines == 1 ? 4 : 0) + static_cast<float>(frame.m_dropCapSizeDelta);
  letter.font.size = std::max(size, 1.f);
  // Lines that stand apart need a taller letter, whose foot goes down with the last of them.
  const float apart = static_cast<float>(lines) * (frame.m_lineSpacing - 1) * height;
  const float growth = 1 + apart / (covered * height);
  const float plainBaseline = BaselineOf(letter.font);
  letter.font.size *= growth;
  cap.width = WidthOf(letter.text, size, height, row) * growth;

  const RectF box = ToFloat(frame.m_rect);
  const float raised = HasDeepTopMargin(frame.m_faceName) ? 0.25f * height + row.tallFace : 0;
  const float down = apart - (BaselineOf(letter.font) - plainBaseline);
  letter.box = {box.x + row.x * height * growth + static_cast<float>(frame.m_dropCapOffsetX),
                box.y + row.y * height - raised + down + static_cast<float>(frame.m_dropCapOffsetY),
                size * growth, size * growth};
  const QString paragraph = words.left(words.indexOf(u'\r'));
  cap.isRight = DirectionOf(paragraph) == TextDirection::RightToLeft;
  if (cap.isRight) {
    letter.box.x =
        box.Right() - row.x * height * growth - letter.box.width + static_cast<float>(frame.m_dropCapOffsetX);
    letter.format.horizontal = TextAlign::Far;
  }
  const int moved = cap.isRight ? -frame.m_dropCapOffsetX : frame.m_dropCapOffsetX;
  cap.width += static_cast<float>(moved + frame.m_dropCapGap);
  return cap;
}

namespace {

// How lines follow one another.
struct LinePitch {
  float height;
  float spacing;
  // What they were always counted by, where they follow evenly; else 0.
  float counted;
};

// Nothing where the picture takes no room.
std::optional<PictureWrap> WrapOf(const PictureRoom& room, const RectF& box, const LinePitch& lines) {
  constexpr float kGap = 10;
  const RectF picture = ToFloat(room.rect);
  // Far beside or above the text it takes no room.
  const bool isBeside = picture.Right() <= box.x || picture.x >= box.Right() || picture.Bottom() <= box.y;
  if (isBeside) return {};

  PictureWrap wrap{.left = picture.x - box.x, .right = picture.Right() - box.x};
  const bool isEven = lines.counted > 0;
  if (!isEven) {
    wrap.above = picture.y - box.y - lines.height;
    wrap.end = picture.Bottom() - box.y;
  } else {
    const float pitch = lines.counted;
    if (picture.height < pitch / lines.spacing) return {};
    const float count = std::max(std::trunc(picture.height / pitch), 1.f);
    const float first = std::trunc((picture.y - box.y) / pitch);
    // A picture that begins between two lines may reach into one more at its end. Below the first line there
    // always was room for that.
    const bool reachesFurther = first > 0 || picture.Bottom() - box.y > (first + count + 1) * pitch;
    const float end = first + count + (reachesFurther ? 2 : 1);
    const auto before = [&](float line) { return (line - 0.5f) * lines.height * lines.spacing; };
    wrap.above = before(first);
    wrap.end = before(end);
  }
  // Lines are counted below an endless picture, too.
  constexpr float kFarthest = 1e6f;
  wrap.end = std::min(wrap.end, kFarthest);
  wrap.isRight = room.mode == PictureWrapMode::MiddleRight;
  switch (room.mode) {
    case PictureWrapMode::Centre:
      wrap.indent = box.width;
      break;
    case PictureWrapMode::MiddleRight:
      wrap.indent = box.Right() - picture.x + (isEven ? 0 : kGap);
      break;
    default:
      wrap.indent = picture.Right() - box.x + kGap;
      break;
  }
  return wrap;
}

}  // namespace

std::vector<PictureWrap> GetPictureWraps(const CTextObject& frame, const RectF& box, bool isEven) {
  if (frame.m_pictures.empty()) return {};
  LinePitch lines{MeasureText(frame.TextFont(), QStringLiteral("hq")).height, frame.m_lineSpacing, 0};
  if (!(lines.height * lines.spacing > 0)) return {};
  const Font counted{frame.m_faceName, frame.m_fontSize, true, frame.m_italic};
  if (isEven) lines.counted = MeasureText(counted, QStringLiteral("x")).height * lines.spacing;
  std::vector<PictureWrap> wraps;
  for (const PictureRoom& room : frame.m_pictures)
    if (const std::optional<PictureWrap> wrap = WrapOf(room, box, lines)) wraps.push_back(*wrap);
  return wraps;
}
