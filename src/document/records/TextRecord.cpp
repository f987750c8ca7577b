/*
 * Stores text objects in two ways, by byte offset in a fixed record of 8972 bytes and by name, and
 * clears settings that marked-up text carried without effect. The fixed record holds one picture,
 * so FirstPicture lets ordinary rows reach the front of m_pictures, while the further ones share
 * the named field kMorePictures. ForgetUnseen comes after reading, because it needs the text mode
 * and the paragraph settings to decide what to keep.
 */
#include "document/records/TextRecord.h"

#include "objects/text/TextObject.h"
#include "platform/MemberPart.h"

namespace {

using T = CTextObject;
using R = Record<CTextObject, CDiagramObject>;
using F = NamedFields<CTextObject, CDiagramObject>;

// Records have room for one picture. A text without any gets one when a file tells of it.
template <auto Part>
struct FirstPicture {
  // Returns a copy, since a reference into the temporary PictureRoom would dangle. A text without
  // pictures thus reports the default mode and rectangle, and asking does not add a picture to it.
  auto operator()(const T& text) const {
    return text.m_pictures.empty() ? PictureRoom().*Part : text.m_pictures.front().*Part;
  }
  // Returns a reference so that a row can assign through it. The first call on an empty list adds
  // the picture and the next one finds it there, so mode and rectangle land in the same picture
  // whichever is read first.
  auto& operator()(T& text) const {
    if (text.m_pictures.empty()) text.m_pictures.emplace_back();
    return text.m_pictures.front().*Part;
  }
};
template <auto Part>
constexpr FirstPicture<Part> kFirstPicture;

using StoredRoom = std::array<int, 5>;  // its mode and its sides

// Starts at index 1, so a text with no picture or just one gives an empty list. The cast is
// unchecked: the object must be a CTextObject.
std::vector<StoredRoom> RoomsBehindFirst(const CDiagramObject& object) {
  const std::vector<PictureRoom>& rooms = static_cast<const T&>(object).m_pictures;
  std::vector<StoredRoom> stored;
  for (size_t i = 1; i < rooms.size(); ++i) {
    const Rect& rect = rooms[i].rect;
    // The order of these five numbers is the stored form, and kMorePictures takes them apart in
    // the same order.
    stored.push_back({static_cast<int>(rooms[i].mode), rect.left, rect.top, rect.right, rect.bottom});
  }
  return stored;
}

constexpr FieldRow<CDiagramObject> kMorePictures{
    "morePictures", -kFarthestPlace, kFarthestPlace,
    [](const CDiagramObject& a, const CDiagramObject& b) {
      // Texts that differ just in their first picture count as equal here, because that picture
      // has its own rows, pictureWrapMode and pictureRect.
      return RoomsBehindFirst(a) == RoomsBehindFirst(b);
    },
    [](const CDiagramObject& object, QByteArray& text) { FieldText::Put(text, RoomsBehindFirst(object)); },
    [](CDiagramObject& object, QByteArrayView text) {
      std::vector<PictureRoom>& rooms = static_cast<T&>(object).m_pictures;
      // Counts the numbers by their commas and makes room for whole sets of five. Nine commas mean
      // ten numbers and so two rooms; an empty text gives 1 / 5, which is none.
      std::vector<StoredRoom> stored(static_cast<size_t>(text.count(',') + 1) /
                                     std::tuple_size_v<StoredRoom>);
      FieldText::Get(text, stored);
      // Drops what stood behind the first picture, so that reading again does not pile up rooms,
      // and adds a default first one if there was none. An existing first keeps its values, so
      // this field may be read before or after the two that fill it.
      rooms.resize(1);
      for (const auto& [mode, left, top, right, bottom] : stored)
        rooms.push_back({static_cast<PictureWrapMode>(mode), {left, top, right, bottom}});
    },
    // The first one, too.
    [](CDiagramObject& object, double least, double most) {
      for (PictureRoom& room : static_cast<T&>(object).m_pictures)
        FieldText::BringIntoRange(room.rect, least, most);
    }};

// Follows from the font.
constexpr RecordRow<CDiagramObject> kFirstLineIndent{
    8884, 4,
    [](const CDiagramObject& object, char* bytes) {
      // Computed afresh at each writing. There is no member for the bytes to go back to, so the
      // row has no function for reading.
      RecordEncoding::Put(static_cast<const CTextObject&>(object).FirstLineIndent(), bytes);
    },
    nullptr};

// From the text at 544 to the rotation at 8736 there are 8192 bytes, or 4096 two-byte units; a
// kLongestText above 4095 would run into the rotation. The last rectangle takes the 16 bytes from
// 8956 to the record's end at 8972.
constexpr RecordRow<CDiagramObject> kRows[] = {
    R::Field<&T::m_rect>(0),
    R::Field<&T::m_layerIndex>(20),
    R::Text<&T::m_text, CTextObject::kLongestText + 1>(544),
    R::Field<&T::m_rotation>(8736),
    R::Field<&T::m_arcKind>(8740),
    R::Field<&T::m_textMode>(8744),
    R::Text<&T::m_faceName, 32>(8748),
    R::Converted<&T::m_fontSize, std::int32_t>(8812),
    R::Field<&T::m_locked>(8828),
    R::Field<&T::m_outlineColor>(8832),
    R::Field<&T::m_bold>(8836),
    R::Field<&T::m_italic>(8840),
    R::Field<&T::m_underline>(8844),
    R::Field<&T::m_listOn>(8852),
    R::Field<&T::m_listKind>(8856),
    R::Field<&T::m_listStyle>(8860),
    R::Field<&T::m_vertical>(8864),
    R::Field<&T::m_lineSpacing>(8868),
    R::Field<&T::m_paragraphSpacing>(8872),
    R::Field<&T::m_paragraphIndentOn>(8876),
    R::Field<&T::m_paragraphIndent>(8880),
    kFirstLineIndent,
    R::Field<&T::m_firstLineIndentOn>(8888),
    R::Field<&T::m_paragraphSpacingOn>(8892),
    R::Field<kFirstPicture<&PictureRoom::mode>>(8896),
    R::Field<kFirstPicture<&PictureRoom::rect>>(8900),
    R::Field<&T::m_hyphenation>(8916),
    R::Field<&T::m_dropCapLines>(8920),
    R::Field<&T::m_dropCapColor>(8924),
    R::Field<&T::m_dropCapBold>(8928),
    R::Field<&T::m_dropCapSizeDelta>(8932),
    R::Field<&T::m_dropCapOffsetX>(8936),
    R::Field<&T::m_dropCapOffsetY>(8940),
    R::Field<&T::m_dropCapGap>(8944),
    R::Field<&T::m_alignment>(8948),
    R::Field<&T::m_boundsOverride>(8952),
    R::Field<&T::m_boundsOverrideRect>(8956),
};

// Numbers after a name bound its value, and a single one is the lower bound. kPart reaches a
// member inside a TextMeasure, so one measure takes two rows.
constexpr FieldRow<CDiagramObject> kFields[] = {
    F::Field<&T::m_text>("text"),
    F::Field<&T::m_textMode>("textMode"),
    F::Field<&T::m_arcKind>("arcKind"),
    F::Field<&T::m_arcInMiddle>("arcInMiddle"),
    F::Field<&T::m_vertical>("vertical"),
    F::Field<&T::m_frameBorder>("frameBorder"),
    F::Field<&T::m_givenHeight>("givenHeight"),
    F::Field<&T::m_grownHeight>("grownHeight"),
    F::Field<kPart<&T::m_givenMeasure, &TextMeasure::letters>>("givenLetters", kSmallestFontSize, 10'000),
    F::Field<kPart<&T::m_givenMeasure, &TextMeasure::line>>("givenLine", 0),
    F::Field<kPart<&T::m_resizedMeasure, &TextMeasure::letters>>("resizedLetters", kSmallestFontSize, 10'000),
    F::Field<kPart<&T::m_resizedMeasure, &TextMeasure::line>>("resizedLine", 0),
    F::Field<&T::m_faceName>("faceName"),
    F::Field<&T::m_fontSize>("fontSize", kSmallestFontSize, 10'000),
    F::Field<&T::m_bold>("bold"),
    F::Field<&T::m_italic>("italic"),
    F::Field<&T::m_underline>("underline"),
    F::Field<&T::m_alignment>("alignment"),
    F::Field<&T::m_hyphenation>("hyphenation"),
    F::Field<&T::m_fewestDivided>("fewestDivided", 0, 100),
    F::Field<&T::m_lineSpacing>("lineSpacing", 1, 3),
    F::Field<&T::m_paragraphSpacing>("paragraphSpacing", 0, 1000),
    F::Field<&T::m_paragraphSpacingOn>("paragraphSpacingOn"),
    F::Field<&T::m_olderMarkup>("olderMarkup"),
    F::Field<&T::m_paragraphIndentOn>("paragraphIndentOn"),
    F::Field<&T::m_paragraphIndent>("paragraphIndent"),
    F::Field<&T::m_firstLineIndentOn>("firstLineIndentOn"),
    F::Field<&T::m_listOn>("listOn"),
    F::Field<&T::m_listKind>("listKind"),
    F::Field<&T::m_listStyle>("listStyle"),
    F::Field<&T::m_dropCapLines>("dropCapLines", 0, 5),
    F::Field<&T::m_dropCapColor>("dropCapColor"),
    F::Field<&T::m_dropCapBold>("dropCapBold"),
    F::Field<&T::m_dropCapSizeDelta>("dropCapSizeDelta", -10'000, 10'000),
    F::Field<&T::m_dropCapOffsetX>("dropCapOffsetX"),
    F::Field<&T::m_dropCapOffsetY>("dropCapOffsetY"),
    F::Field<&T::m_dropCapGap>("dropCapGap"),
    F::Reserved<kFirstPicture<&PictureRoom::mode>>("pictureWrapMode"),
    F::Reserved<kFirstPicture<&PictureRoom::rect>>("pictureRect"),
    kMorePictures,
};

// Text, mode, arc and its place, vertical, border, heights, measures, pictures.
constexpr int kOwnMembers = 15;
// There are 40 rows; less the 15 own ones, 25 remain for the three structs together. A new member
// outside those structs needs a row and one more in kOwnMembers.
static_assert(std::size(kFields) == kOwnMembers + kMembersOf<LetterStyle, ParagraphStyle, DropCapStyle>,
              "A member of these structs without a row above is lost when the document is saved.");

// The settings must not choose what a file leaves out.
std::unique_ptr<CDiagramObject> MakeText() {
  // Only the LetterStyle part goes back to its defaults here; the rest stays as the constructor
  // left it.
  auto text = std::make_unique<CTextObject>();
  static_cast<LetterStyle&>(*text) = {};
  return text;
}

}  // namespace

// The declaration in the header gives this constant external linkage. Without that include,
// constexpr would keep it private to this source.
constexpr ObjectRecord kTextRecord{
    .kind = ObjectKind::Text,
    .size = 8972,
    .pageIndexOffset = 16,
    .make = MakeText,
    .rows = kRows,
    .fields = kFields,
};

void ForgetUnseen(CDiagramObject& object) {
  // Other kinds of object give null here and stay untouched.
  auto* text = dynamic_cast<CTextObject*>(&object);
  if (!text) return;
  text->m_olderMarkup = false;
  if (text->m_textMode != TextMode::Html) return;
  // This has to be a copy, because the next statement resets the very struct it is taken from.
  // What is not copied back below stays at its default.
  const ParagraphStyle before = text->Paragraphs();
  text->Paragraphs() = {};
  text->m_lineSpacing = before.m_lineSpacing;
  text->m_paragraphSpacing = before.m_paragraphSpacing;
  text->m_paragraphSpacingOn = before.m_paragraphSpacingOn;
  // Set after the reset, which could otherwise wipe it. Texts in other modes leave earlier with
  // false.
  text->m_olderMarkup = true;
  text->m_paragraphIndentOn = before.m_paragraphIndentOn;
  text->m_paragraphIndent = before.m_paragraphIndent;
  text->m_firstLineIndentOn = before.m_firstLineIndentOn;
  text->m_dropCapLines = 0;
  // Also removes the picture that FirstPicture adds when a row of the record is read into a text
  // without any.
  text->m_pictures.clear();
}
