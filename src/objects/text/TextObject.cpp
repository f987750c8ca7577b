#include "objects/text/TextObject.h"

#include "objects/text/CaretPlaces.h"
#include "objects/text/Markup.h"
#include "objects/text/TextLayouts.h"
#include "platform/Settings.h"

namespace {

// Stored text has one kind of line break, wherever it comes from.
QString WithStoredBreaks(const QString& text) {
  QString result;
  result.reserve(text.size());
  for (qsizetype i = 0; i < text.size(); ++i) {
    const QChar character = text[i];
    // Office programs write a break within a paragraph as a vertical tab.
    const bool isBreak = character == u'\r' || character == u'\n' || character == u'\v' ||
                         character == QChar::LineSeparator || character == QChar::ParagraphSeparator;
    if (character == u'\r' && i + 1 < text.size() && text[i + 1] == u'\n') ++i;
    if (isBreak)
      result += QLatin1String("\r\n");
    else
      result += character;
  }
  return result;
}

bool TakesNoRoom(const PictureRoom& room) { return room.mode == PictureWrapMode::None; }

// Whether the frame's width broke a line. Pictures and sunk letters break them earlier.
bool BreaksLines(const CTextObject& text) {
  if (!text.m_pictures.empty() || text.m_dropCapLines > 0) return false;
  const std::vector<TextPiece> pieces = text.PlaceText({}).text.pieces;
  return !pieces.empty() && pieces.back().line > text.Texts().front().words.count(u'\r');
}

// On an arc, where some room on both sides of a letter belongs to it.
bool IsAtLetter(const TextPiece& letter, PointF at) {
  const TextSize size = MeasureText(letter.font, letter.text);
  const PointF middle{letter.box.x, letter.box.y};
  const PointF way = Mapped(QTransform().rotate(-letter.angle), at - middle);
  return std::abs(way.x) <= (size.width + size.height) / 2 && std::abs(way.y) <= size.height / 2;
}

}  // namespace

CTextObject::CTextObject() : CDiagramObject(ObjectKind::Text) {
  const ColorRef grey = MakeColorRef(127, 127, 127);
  m_noOutline = true;
  m_fillColor = grey;
  m_patternKind = 3;
  m_faceName = CurrentSettings().fontFace;
  m_fontSize = CurrentSettings().fontSize;
}

std::unique_ptr<CDiagramObject> CTextObject::Clone() const {
  return std::unique_ptr<CDiagramObject>(new CTextObject(*this));
}

void CTextObject::CorrectValues() {
  CDiagramObject::CorrectValues();
  m_text = WithStoredBreaks(m_text);
  std::erase_if(m_pictures, TakesNoRoom);
  if (!m_middleOfRooms) m_middleOfRooms = m_rect.left + m_rect.right;
  // Letters on an arc need some height.
  const bool isOnArc = m_textMode == TextMode::ArcText && m_arcKind != ArcKind::None;
  if (isOnArc && m_rect.Height() < m_rect.Width() / 2) m_rect.bottom = m_rect.top + m_rect.Width();
}

Font CTextObject::TextFont() const {
  // Justified text draws its own lines under the words.
  const bool isUnderlined = m_underline && m_alignment != ParagraphAlign::Justify;
  return {m_faceName, m_fontSize, m_bold, m_italic, isUnderlined};
}

int CTextObject::FirstLineIndent() const {
  return Truncate(MeasureText(TextFont(), QStringLiteral("hq")).width) - 6;
}

// --- Words ---

std::vector<ObjectText> CTextObject::Texts() const {
  return {{.words = m_textMode == TextMode::Html ? MarkupWords(m_text) : m_text}};
}

void CTextObject::SetWords(const TextId&, const QString& words) { m_text = words; }

bool CTextObject::ReplaceWords(const TextId& text, qsizetype start, qsizetype length, const QString& words) {
  if (m_textMode == TextMode::Html) {
    SetMarkup(ReplaceInMarkup(m_text, start, length, words));
    return true;
  }
  bool hasChanged = false;
  ChangeLetters([&] { hasChanged = CDiagramObject::ReplaceWords(text, start, length, words); });
  return hasChanged;
}

void CTextObject::ChangeLetters(const std::function<void()>& change) {
  // Letters that were pushed together before stay so.
  const double before = std::max(FillingOfArc(*this), 1.0);
  change();
  const double filling = FillingOfArc(*this);
  if (filling == 0) return;
  const int now = m_rect.Height(), given = now == m_grownHeight ? m_givenHeight : now;
  const int height = std::max(given, qRound(filling * now / before));
  if (height != now)
    ChangeFrame([&] {
      const int wider = qRound(double(m_rect.Width()) * height / now) - m_rect.Width(), taller = height - now;
      m_rect.left -= wider / 2;
      m_rect.top -= taller / 2;
      m_rect.right += wider - wider / 2;
      m_rect.bottom += taller - taller / 2;
    });
  m_givenHeight = height > given ? given : 0;
  m_grownHeight = height > given ? height : 0;
}

QString CTextObject::Markup() const {
  if (m_textMode == TextMode::Html) return m_text;
  MarkupLook look;
  look.bold = m_bold;
  look.italic = m_italic;
  look.underline = m_underline;
  return WriteMarkup({MarkupRun{m_text, look}});
}

void CTextObject::SetMarkup(const QString& markup) {
  m_textMode = TextMode::Html;
  m_text = markup;
}

TextOnPage CTextObject::PlaceText(const TextId&) const {
  PlacedText fresh;
  return {Placed(fresh), [this](VectorPath& path) {
            if (m_effectKind == EffectKind::FlatShadow)
              path.Translate(static_cast<float>(-m_effectOffsetX), static_cast<float>(-m_effectOffsetY));
            ApplyTransforms(path);
          }};
}

void CTextObject::GrowToText() {
  if (!HasLines()) return;
  m_laidOut.grownFor = Input();
  m_laidOut.grown = LayOut();
  auto bottom = static_cast<float>(m_rect.top);
  for (const TextPiece& piece : m_laidOut.grown.pieces) {
    // Nothing of a sunk letter shows below its foot.
    const bool isSunk = m_dropCapLines > 0 && piece.line == 0;
    bottom = std::max(bottom, isSunk ? piece.box.y + BaselineOf(piece.font) : piece.box.Bottom());
  }
  // A group that was resized took both along, each rounded for itself.
  const float spare = static_cast<float>(m_rect.bottom) - bottom;
  const bool isResized = m_resizedMeasure == Measure();
  if (isResized && spare > -1 && spare < 1 + m_fontSize / m_givenMeasure.letters) return;
  const int given = m_rect.Height() == m_grownHeight ? m_givenHeight : m_rect.Height();
  // Nobody has written there yet.
  if (given == 0 && m_rect.Height() > 0 && m_text.isEmpty()) return;
  const int height = std::max(given, Truncate(std::ceil(bottom)) - m_rect.top);
  if (height != m_rect.Height()) {
    const bool isStretched = m_stretched.size == SizeOf(m_rect);
    ChangeFrame([&] { m_rect.bottom = m_rect.top + height; });
    // A group that goes back to its size takes the letters along.
    if (isStretched) m_stretched.size = SizeOf(m_rect);
  }
  m_givenHeight = height > given ? given : 0;
  m_grownHeight = height > given ? height : 0;
}

int CTextObject::LongestLine(float letters) const {
  CTextObject text(*this);
  text.m_fontSize = letters;
  return WidthOfWholeLines(text);
}

void CTextObject::ChangeWidth(int width) {
  ChangeFrame([&] {
    const int more = width - m_rect.Width();
    m_rect.left -= Truncate(ShareBefore(Side()) * static_cast<float>(more));
    m_rect.right = m_rect.left + width;
  });
}

void CTextObject::EndWithLines() {
  if (HasLines() && !Texts().front().words.isEmpty() && !BreaksLines(*this))
    ChangeWidth(LongestLine(m_fontSize));
}

void CTextObject::KeepLinesWhole(const CTextObject& before, int pageWidth) {
  const bool isSaidAlike = m_text == before.m_text && m_textMode == before.m_textMode &&
                           ToFont(*this) == ToFont(before) && Paragraphs() == before.Paragraphs();
  if (isSaidAlike || !HasLines() || !before.HasLines() || m_rect.Width() != before.m_rect.Width()) return;
  // Without measuring it one knows that the longest line is longer.
  if (BreaksLines(before)) return;
  const TextMeasure former = before.GivenMeasure();
  const int fitting =
      before.Texts().front().words.isEmpty() ? before.m_emptiedLine : before.LongestLine(former.letters);
  if (fitting != former.line) return;
  m_emptiedLine = 0;
  if (Texts().front().words.isEmpty()) {
    m_emptiedLine = GivenMeasure().line;
    return;
  }
  const bool isStretched = m_stretched.size == SizeOf(m_rect), isResized = m_resizedMeasure == Measure();
  const float letters = GivenMeasure().letters, growth = m_fontSize / letters;
  const int line = LongestLine(letters);
  const int room = m_alignment == ParagraphAlign::Right ? m_rect.right : pageWidth - m_rect.left;
  const int width = std::min(qRound(static_cast<float>(line) * growth), std::max(room, m_rect.Width()));
  ChangeWidth(width);
  if (isResized) {
    m_givenMeasure = {letters, Truncate(std::round(static_cast<float>(width) / growth))};
    m_resizedMeasure = Measure();
  }
  if (isStretched) m_stretched.size = SizeOf(m_rect);
}

RectF CTextObject::SeenBox() const {
  if (m_fillOn || m_frameBorder) return ToFloat(m_rect);
  PlacedText fresh;
  const VectorPath words = CaretPlaces({Placed(fresh)}).AreaOf(0, m_text.size());
  return words.IsEmpty() ? ToFloat(m_rect) : words.Bounds();
}

PointF CTextObject::Pivot() const {
  const PointF frame = ToFloat(m_rect).Centre();
  return Middle() + Mapped(ToPage(), SeenBox().Centre()) - Mapped(ToPage(), frame);
}

RectF CTextObject::SeenIn(const QTransform& fromPage) const {
  VectorPath seen;
  seen.AddRectangle(SeenBox());
  seen.Transform(ToPage() * fromPage);
  return seen.Bounds();
}

bool CTextObject::HitTest(PointF point, float reach) const {
  // The words make room for a picture: what shows there is that.
  const auto isAtPicture = [&] {
    if (m_fillOn || m_pictures.empty()) return false;
    const PointF at = Mapped(ToPage().inverted(), point);
    return std::ranges::any_of(m_pictures,
                               [at](const PictureRoom& room) { return ToFloat(room.rect).Contains(at); });
  };
  return (CDiagramObject::HitTest(point) && !isAtPicture()) || IsOnLine(point, reach);
}

bool CTextObject::ShowsAt(PointF point, float reach) const {
  return m_fillOn ? HitTest(point, reach) : IsOnLine(point, reach);
}

// A line whose words look alike is one piece, as wide as the frame.
static bool IsAtWords(const TextPiece& piece, PointF at, float reach) {
  PlacedText line;
  line.pieces = {piece};
  const VectorPath words = CaretPlaces({line}).AreaOf(piece.start, piece.start + piece.count);
  return !words.IsEmpty() && words.Bounds().Inflated(reach, reach).Contains(at);
}

bool CTextObject::IsOnLine(PointF point, float reach) const {
  PointF at = Mapped(ToPage().inverted(), point);
  if (m_effectKind == EffectKind::FlatShadow)
    at = at + PointF{static_cast<float>(m_effectOffsetX), static_cast<float>(m_effectOffsetY)};
  PlacedText fresh;
  RectF line;
  int number = -1;
  const std::vector<TextPiece>& pieces = Placed(fresh).pieces;
  if (m_textMode == TextMode::ArcText)
    return std::ranges::any_of(pieces, [at](const TextPiece& letter) { return IsAtLetter(letter, at); });
  for (const TextPiece& piece : pieces) {
    // Words in a column are turned by a right angle.
    const RectF box = piece.angle == 0 ? piece.box
                                       : RectF{piece.box.x - piece.box.height, piece.box.y, piece.box.height,
                                               piece.box.width};
    line = piece.line == number ? line.United(box) : box;
    number = piece.line;
    const bool isOfWords = piece.angle == 0 && piece.start != TextPiece::kAdded;
    if (line.Contains(at) && (!isOfWords || !box.Contains(at) || IsAtWords(piece, at, reach))) return true;
  }
  return false;
}

// --- Pictures in the text ---

std::vector<ObjectId*> CTextObject::Joins() {
  std::vector<ObjectId*> pictures;
  for (PictureRoom& room : m_pictures) pictures.push_back(&room.picture);
  return pictures;
}

void CTextObject::ResetForNewCopy() {
  for (PictureRoom& room : m_pictures) room.picture.clear();
}

// What stands in the text's own group is no picture in it.
static bool IsInOtherGroup(const CTextObject& text, const CDiagramObject* picture) {
  return picture && picture->IsGrouped() && picture->m_groupName != text.m_groupName;
}

void CTextObject::JoinGroups(const ObjectLookup& page) {
  QHash<QString, PictureRoom> groups;
  QSet<ObjectId> joined;
  for (const PictureRoom& room : m_pictures) {
    joined.insert(room.picture);
    if (const CDiagramObject* picture = page.Find(room.picture); IsInOtherGroup(*this, picture))
      groups.insert(picture->m_groupName, room);
  }
  if (groups.isEmpty()) return;
  for (const ObjectPtr& member : page.Objects())
    if (const auto group = groups.constFind(member->m_groupName);
        group != groups.cend() && !joined.contains(member->m_id))
      m_pictures.push_back({group->mode, group->rect, member->m_id});
}

// Whether its words have the wider side.
static bool IsAtItsSide(const PictureRoom& room, int middle) {
  constexpr int kCut = 2;  // of edges that are whole units: beside a picture in the middle both are as wide
  const int right = room.rect.left + room.rect.right - middle;
  return (room.mode == PictureWrapMode::MiddleRight ? right : -right) >= -kCut;
}

void CTextObject::TakeSides(const std::vector<PictureRoom>& before) {
  const int middle = m_rect.left + m_rect.right, former = m_middleOfRooms.value_or(middle);
  m_middleOfRooms = middle;
  for (size_t i = 0; i < before.size(); ++i) {
    PictureRoom& room = m_pictures[i];
    const bool isNew = before[i].rect == Rect();
    if (isNew || room.mode == PictureWrapMode::Centre || !IsAtItsSide(before[i], former)) continue;
    if (!IsAtItsSide(room, middle))
      room.mode = room.mode == PictureWrapMode::MiddleRight ? PictureWrapMode::MiddleLeft
                                                            : PictureWrapMode::MiddleRight;
  }
}

void CTextObject::TakeRooms(const ObjectLookup& page) {
  const std::vector<PictureRoom> before = m_pictures;
  const bool isUpright = ToPage().isIdentity();
  const QTransform toFrame = ToPage().inverted();
  QHash<QString, Rect> groups;
  for (PictureRoom& room : m_pictures) {
    const CDiagramObject* picture = page.Find(room.picture);
    if (!picture) continue;
    const Rect bounds = isUpright ? picture->GetBoundRect() : Covering(picture->BoundsIn(toFrame));
    // Borders reach beyond those.
    room.rect = bounds.United(Covering(picture->SeenIn(toFrame)));
    if (!IsInOtherGroup(*this, picture)) continue;
    Rect& group = groups[picture->m_groupName];
    if (!picture->IsClipped()) group = group.United(room.rect);
  }
  for (PictureRoom& room : m_pictures)
    if (const CDiagramObject* picture = page.Find(room.picture); IsInOtherGroup(*this, picture))
      room.rect = groups.value(picture->m_groupName);
  TakeSides(before);
}

// Without a picture the text closes up.
void CTextObject::FollowJoined(const ObjectLookup& page) {
  const std::vector<PictureRoom> before = m_pictures;
  std::erase_if(m_pictures,
                [&](const PictureRoom& room) { return !room.picture.isEmpty() && !page.Find(room.picture); });
  JoinGroups(page);
  TakeRooms(page);
  if (m_pictures == before) return;
  GrowToText();
  // A turned frame that grew turns about another middle.
  TakeRooms(page);
}

void CTextObject::JoinCopies(const CDiagramObject& original, const QHash<ObjectId, ObjectId>& copies) {
  m_pictures = static_cast<const CTextObject&>(original).m_pictures;
  std::erase_if(m_pictures, [&](const PictureRoom& room) {
    return !room.picture.isEmpty() && !copies.contains(room.picture);
  });
  for (PictureRoom& room : m_pictures) room.picture = copies.value(room.picture);
}

void CTextObject::AddShapePath(VectorPath& path, const RectF& box) const { path.AddRectangle(box); }

// --- Lines of resized groups ---

TextMeasure CTextObject::Measure() const {
  return {m_fontSize, HasLines() ? m_rect.Width() : m_rect.Height()};
}

void CTextObject::KeepLinesOf(TextMeasure given) {
  // A corner that is pulled by hand is rarely in proportion. Frames that became wider than that are filled.
  constexpr float kNearly = 1.1f;
  const TextMeasure now = Measure();
  const float growth = now.letters / given.letters, kept = growth * static_cast<float>(given.line),
              line = static_cast<float>(now.line);
  if (line < kept - 1 || line > kNearly * kept + 1) given.line = Truncate(std::round(line / growth));
  m_givenMeasure = given;
  m_resizedMeasure = now;
}

PlacedText CTextObject::LayOutAsGiven() const {
  const float growth = m_fontSize / m_givenMeasure.letters;
  const auto given = [&](int length) { return Truncate(std::round(static_cast<float>(length) / growth)); };
  CTextObject text(*this);
  text.m_resizedMeasure = {};
  text.m_fontSize = m_givenMeasure.letters;
  text.m_rect = {0, 0, given(m_rect.Width()), given(m_rect.Height())};
  (HasLines() ? text.m_rect.right : text.m_rect.bottom) = m_givenMeasure.line;
  for (PictureRoom& room : text.m_pictures) {
    const Rect rect = room.rect.MovedBy(-m_rect.left, -m_rect.top);
    room.rect = {given(rect.left), given(rect.top), given(rect.right), given(rect.bottom)};
  }
  for (int* length : {&text.m_paragraphIndent, &text.m_dropCapSizeDelta, &text.m_dropCapOffsetX,
                      &text.m_dropCapOffsetY, &text.m_dropCapGap})
    *length = given(*length);
  const float unused = static_cast<float>(Measure().line) / growth - static_cast<float>(m_givenMeasure.line);
  PlacedText placed = HasLines() ? LayOutParagraphs(text, unused) : LayOutVertically(text, unused);
  // The first column stands at the right.
  const float left = HasLines()
                         ? static_cast<float>(m_rect.left)
                         : static_cast<float>(m_rect.right) - growth * static_cast<float>(text.m_rect.right);
  placed.Enlarge(growth, {left, static_cast<float>(m_rect.top)});
  return placed;
}

// --- Painting ---

CTextObject::LayoutInput CTextObject::Input() const {
  return {m_text,         m_textMode,     *this,       *this,      *this,       m_pictures,
          m_outlineColor, GivenMeasure(), m_rect.left, m_rect.top, m_rect.right};
}

PlacedText CTextObject::LayOut() const {
  if (m_textMode == TextMode::ArcText) return LayOutOnArc(*this);
  if (m_resizedMeasure == Measure()) return LayOutAsGiven();
  return HasLines() ? LayOutParagraphs(*this) : LayOutVertically(*this);
}

const PlacedText& CTextObject::Placed(PlacedText& fresh) const {
  if (!IsOnPage()) return fresh = LayOut();
  std::call_once(m_laidOut.once, [this] {
    const bool isKnown = HasLines() && m_laidOut.grownFor == Input();
    m_laidOut.text = isKnown ? std::move(m_laidOut.grown) : LayOut();
    m_laidOut.grown = {};
  });
  return m_laidOut.text;
}

RectF CTextObject::PaintedArea() const {
  PlacedText fresh;
  const RectF frame = ToFloat(m_rect);
  const RectF text = Placed(fresh).Bounds();
  RectF area = text.IsEmpty() ? frame : frame.United(text);
  const auto moved = [&](int x, int y) {
    return area.MovedBy(static_cast<float>(-x), static_cast<float>(-y));
  };
  if (m_effectKind == EffectKind::FlatShadow) area = area.United(moved(m_effectOffsetX, m_effectOffsetY));
  VectorPath outline;
  outline.AddRectangle(area.Inflated(m_outlineWidth, m_outlineWidth));
  ApplyTransforms(outline);
  return outline.Bounds();
}

void CTextObject::Render(Canvas& canvas, const ObjectLookup&) const {
  PlacedText fresh;
  const PlacedText& text = Placed(fresh);
  const CanvasState state(canvas);
  if (m_effectKind == EffectKind::FlatShadow) {
    text.Paint(canvas, ToArgb(m_shadowColor));
    canvas.Translate(static_cast<float>(-m_effectOffsetX), static_cast<float>(-m_effectOffsetY));
  }
  text.Paint(canvas);
  if (!m_frameBorder || m_vertical || m_textMode == TextMode::ArcText) return;
  VectorPath border;
  border.AddRectangle(ToFloat(m_rect));
  canvas.Stroke(border, Pen(TextColor(), m_outlineWidth > 0 ? m_outlineWidth : 1));
}
