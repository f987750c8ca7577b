/*
 * Lays out and paints cards that show the table's picture with up to two texts beside, below or
 * above it. One row of kCards describes each design, and Fields and Paint both look it up through
 * CardOf. PictureShare settles how much width a picture at the left takes, for the picture and for
 * the words alike, so the two stay in step.
 */
#include "objects/base/LostPicture.h"
#include "objects/table/designs/TableDesigns.h"
#include "objects/table/outlines/TableOutlines.h"

namespace {

// A card's boxes, written as outlines are.
struct CardRow {
  // The rows of kCards must be in unbroken order of this number, because CardOf uses the distance
  // from the first one as an index, without a check of the range.
  TableShapeId id;
  bool isRound;
  // Empty for a square at the left, as high as the card allows.
  const char* picture;
  // An empty place for title or details means that the card has no such text.
  const char* title;
  const char* titlePlaceholder;
  const char* details;
  const char* detailsPlaceholder;
};
constexpr const char* kDetails = "Write details here";
constexpr const char* kDetailsAlone = "Write details here";
constexpr CardRow kCards[] = {
    {751, false, "", "", "", "H 0 W-H H", kDetailsAlone},
    {752, false, "", "H 0 W-H H/2", "Title", "H H/2 W-H H/2", kDetails},
    {753, false, "H/5 10 W-2H/5 3H/5-10", "0 3H/5 W H/5", "Title", "0 4H/5 W H/5", kDetails},
    {754, false, "W/5 .35H 3W/5 .55H", "0 0 W .3H", "Title", "", ""},
    {755, true, "", "", "", "H 0 W-H H", kDetailsAlone},
    {756, true, "", "H 0 W-H H/2", "Title", "H H/2 W-H H/2", kDetails},
    {757, true, "H/5 3 W-2H/5 3H/5-6", "0 3H/5 W .15H", "Title", "0 3H/4 W H/4", kDetails},
    {758, true, "W/5 .35H 3W/5 .55H", "0 0 W .3H", "Text", "", ""},
    {759, false, "0 0 W 3H/4", "0 3H/4 W H/4", "Text", "", ""},
};

const CardRow& CardOf(const CTableObject& table) { return kCards[table.m_shapeId - kCards[0].id]; }

// What a picture at the left takes of a card: no more than leaves room for words.
float PictureShare(const RectF& box) { return std::min(box.height, .6f * box.width); }

RectF PictureBox(const CTableObject& table) {
  const RectF box = DesignBox(table);
  if (const char* picture = CardOf(table).picture; *picture) return NotatedBox(picture, box);
  // Low cards get a thinner margin. A card 100 wide and 80 high has a share of 60, so with 8 on
  // each side the square is 44, and it starts 18 from the top. The lower limit of 1 keeps the size
  // positive on tiny cards.
  const float inset = box.height > 40 ? 8.f : box.height > 30 ? 4.f : 2.f;
  const float side = std::max(PictureShare(box) - 2 * inset, 1.f);
  return {inset, (box.height - side) / 2, side, side};
}

// The notation reckons with a left picture as wide as the card is high. On narrow cards the
// picture takes less, so left edge and width are replaced: on a card of 100 by 80 the words start
// at 60 and get 40.
RectF TextBox(const CardRow& card, const char* place, const RectF& box) {
  RectF text = NotatedBox(place, box);
  if (*card.picture) return text;
  text.x = PictureShare(box);
  text.width = box.width - text.x;
  return text;
}

std::vector<DesignField> Fields(const CTableObject& table) {
  const CardRow& card = CardOf(table);
  const RectF box = DesignBox(table);
  std::vector<DesignField> fields;
  const auto add = [&](const char* place, bool isTitle, const char* placeholder) {
    // Texts use the first column from row 1 on, without gaps: details are in row 2 below a title,
    // but in row 1 when the card has none. A text whose row the table lacks is left out.
    const int row = static_cast<int>(fields.size()) + 1;
    if (*place && row < table.RowCount())
      fields.push_back({{TablePart::Kind::Cell, row, 0}, TextBox(card, place, box), isTitle, placeholder});
  };
  add(card.title, true, card.titlePlaceholder);
  add(card.details, false, card.detailsPlaceholder);
  return fields;
}

// A photo fills its room, cut where it reaches beyond it; more below than above, where the faces are. What
// would lose most of itself that way, as a wide logo, stays whole.
void PaintPicture(const CTableObject& table, Canvas& canvas, const RectF& room) {
  constexpr float kLeastShown = .4f, kCutAbove = 1 / 3.f;
  const Point size = table.m_picture.Size();
  // Also keeps the divisions below from a zero size.
  if (size.x <= 0 || size.y <= 0) return DrawLostPicture(canvas, room, table.m_picture.Name());
  const float across = room.width / static_cast<float>(size.x),
              down = room.height / static_cast<float>(size.y);
  const float least = std::min(across, down), most = std::max(across, down);
  // The smaller scale over the larger is the part that stays visible when the room is filled. In a
  // room of 100 by 100, a picture of 200 by 100 shows half and is cut; one of 400 by 100 would
  // show a quarter, so it is drawn whole at 100 by 25.
  const bool isCut = least >= kLeastShown * most;
  const float scale = isCut ? most : least;
  const Picture picture = table.m_picture.Load(canvas.PictureScale() * scale);
  if (picture.IsNull()) return DrawLostPicture(canvas, room, table.m_picture.Name());
  const float width = scale * static_cast<float>(size.x), height = scale * static_cast<float>(size.y);
  // Negative when the picture is cut: a height of 200 in a room of 100 gives about -33, so a third
  // of the excess is lost above and two thirds below.
  const float above = (room.height - height) * (isCut ? kCutAbove : .5f);
  const RectF whole{room.x + (room.width - width) / 2, room.y + above, width, height};
  if (!isCut) return canvas.Draw(picture, whole);
  // The loaded picture may have other pixel dimensions than Size() gives, so the cut-out is
  // converted with the picture's own width and height.
  const float pixelsAcross = static_cast<float>(picture.Width()) / width,
              pixelsDown = static_cast<float>(picture.Height()) / height;
  canvas.Draw(picture, room,
              {(room.x - whole.x) * pixelsAcross, (room.y - whole.y) * pixelsDown, room.width * pixelsAcross,
               room.height * pixelsDown});
}

void Paint(const CTableObject& table, Canvas& canvas) {
  const RectF box = DesignBox(table);
  if (HasDesignGround(table)) {
    VectorPath ground;
    if (CardOf(table).isRound)
      ground = RoundRectangle(box);
    else
      ground.AddRectangle(box);
    PaintBordered(canvas, ground, SolidBrush{ToArgb(table.m_backgroundColor)}, DesignPen(table));
  }
  // Drawn after the ground, which would otherwise cover it, and also when the card has no ground.
  const RectF room = PictureBox(table);
  if (table.m_picture.IsEmpty())
    canvas.Fill(room, SolidBrush{ToArgb(table.m_columnHeadingFillColor)});
  else
    PaintPicture(table, canvas, room);
}

}  // namespace

const DesignFamily kPictureCards{751, 759, Fields, Paint};
