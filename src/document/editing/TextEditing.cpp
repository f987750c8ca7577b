#include "document/editing/TextEditing.h"

#include <map>

#include "document/Moving.h"
#include "document/editing/CellLooks.h"
#include "document/editing/Editing.h"
#include "objects/table/TableObject.h"
#include "objects/text/DropCap.h"
#include "objects/text/Markup.h"
#include "objects/text/StyledWords.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/XNamedColors.h"
#include "platform/Settings.h"

namespace {

const CTextObject* AsText(const CDiagramObject& object) {
  return object.m_objectKind == ObjectKind::Text ? static_cast<const CTextObject*>(&object) : nullptr;
}

// Changes one group of the settings of all selected texts that can take it. Steps go on from what each of
// them has, switches from what the one has that is shown.
template <class Style, class Change>
void EditStyle(Page& page, TextTest canTake, Change change) {
  const CTextObject* shown = ShownText(page, canTake);
  if (!shown) return;
  const Style now = *shown;
  EditSelected(page, {ObjectKind::Text, canTake}, [&](CDiagramObject& object) {
    Style& style = static_cast<CTextObject&>(object);
    change(style, now);
  });
}

// Only to read them.
std::vector<ObjectLetters> LettersOf(const CDiagramObject& object) {
  return const_cast<CDiagramObject&>(object).Letters();
}

// Those of the object that have the part.
void ChangeLetters(EditStep& step, const Page& page, const CDiagramObject& object, LetterPart part,
                   const std::function<void(LetterStyle&)>& change) {
  if (!HasLetters(object, part)) return;
  CDiagramObject& changed = step.Modify(object.m_id);
  if (auto* table = dynamic_cast<CTableObject*>(&changed))
    return table->KeepWordsWhole(page.m_size.x,
                                 [&] { ChangeTableLetters(*table, PickedIn(page, *table), change); });
  changed.ChangeLetters([&] {
    for (const ObjectLetters& letters : changed.Letters())
      if (letters.Has(part)) change(*letters.style);
  });
}

struct LetterFlagRow {
  LetterPart part;
  bool LetterStyle::*member;
  bool MarkupLook::*look;
};
constexpr LetterFlagRow kLetterFlags[] = {
    {LetterPart::Bold, &LetterStyle::m_bold, &MarkupLook::bold},
    {LetterPart::Italic, &LetterStyle::m_italic, &MarkupLook::italic},
    {LetterPart::Underline, &LetterStyle::m_underline, &MarkupLook::underline},
};

// Marked-up text says itself which of its letters are bold; the frame says it of what stands before them.
bool IsMarkedUp(const CDiagramObject& object) {
  const CTextObject* text = AsText(object);
  return text && text->m_textMode == TextMode::Html;
}

void ChangeWords(CTextObject& text, qsizetype start, qsizetype length,
                 const std::function<void(MarkupLook&)>& change) {
  text.SetMarkup(ChangeLooks(text.Markup(), start, length, change));
}

// A sunk letter has a look of its own, and leans as the frame's letters do.
void ChangeSunkLetter(CTextObject& text, const std::function<void(MarkupLook&)>& change) {
  MarkupLook look;
  look.bold = text.m_dropCapBold;
  look.italic = text.m_italic;
  change(look);
  text.m_dropCapBold = look.bold;
  text.m_italic = look.italic;
  if (!look.color.isEmpty()) text.m_dropCapColor = CXNamedColors::Parse(look.color);
}

void EditWords(Page& page, const TextPlace& words, const std::function<void(MarkupLook&)>& change) {
  EditStep step(page);
  auto& text = step.Modify<CTextObject>(words.object);
  ChangeWords(text, words.start, words.length, change);
  if (words.start == 0 && words.length > 0 && HasSunkLetter(text)) ChangeSunkLetter(text, change);
  step.Commit();
}

// With the look that a sunk letter shows.
QString ShownMarkup(const CTextObject& text) {
  const QString markup = text.Markup();
  if (!HasSunkLetter(text)) return markup;
  return ChangeLooks(markup, 0, FirstCharacter(MarkupWords(markup)).size(), [&](MarkupLook& look) {
    look.bold = text.m_dropCapBold;
    look.italic = text.m_italic;
  });
}

// What all of these words have.
LetterStyle LettersOfWords(const CTextObject& text, const std::vector<MarkupRun>& words) {
  if (words.empty()) return text;
  LetterStyle letters = LettersWith(text, words.front().look);
  for (const MarkupRun& run : words)
    for (const LetterFlagRow& row : kLetterFlags) letters.*row.member &= run.look.*row.look;
  return letters;
}

constexpr qsizetype kAllWords = std::numeric_limits<qsizetype>::max() / 2;

// That most letters have, times the frame's.
float UsualSize(const std::vector<MarkupRun>& words) {
  std::map<float, qsizetype> letters{{1.f, 0}};
  for (const MarkupRun& run : words) letters[run.look.size] += run.text.size();
  const auto usual = std::ranges::max_element(letters, {}, [](const auto& size) { return size.second; });
  return letters[1] == usual->second ? 1 : usual->first;
}

LetterStyle LettersOfFrame(const CTextObject& text) {
  const std::vector<MarkupRun> words = MarkupPart(text.Markup(), 0, kAllWords);
  LetterStyle letters = LettersOfWords(text, words);
  letters.m_fontSize = text.m_fontSize * UsualSize(words);
  return letters;
}

// A frame itself can have every look but these.
bool IsForWords(const MarkupLook& look) {
  return look.struck || look.raised || look.lowered || !look.link.isEmpty();
}

// Whether its words all have one look that the frame itself can have.
bool LooksPlain(const CTextObject& text) {
  const std::vector<MarkupRun> words = MarkupPart(text.m_text, 0, kAllWords);
  return words.empty() || (words.size() == 1 && !IsForWords(words.front().look));
}

// The look of its words becomes that of the frame.
void MakePlain(CTextObject& text) {
  if (!IsMarkedUp(text)) return;
  const std::vector<MarkupRun> words = MarkupPart(text.m_text, 0, kAllWords);
  if (!words.empty()) {
    const MarkupLook& look = words.front().look;
    static_cast<LetterStyle&>(text) = LettersWith(text, look);
    if (!look.color.isEmpty()) text.m_outlineColor = CXNamedColors::Parse(look.color);
  }
  text.m_textMode = TextMode::Paragraphs;
  text.m_text = WordsOf(words);
}

constexpr int kUsualIndent = 20;
constexpr float kMostLineSpacing = 3;
constexpr int kMostFirstLetterRows = 5;

}  // namespace

bool IsPlainText(const CDiagramObject& object) {
  const CTextObject* text = AsText(object);
  return text && (text->m_textMode == TextMode::Paragraphs || (IsMarkedUp(object) && LooksPlain(*text)));
}

bool HasLines(const CDiagramObject& object) {
  const CTextObject* text = AsText(object);
  return text && text->HasLines();
}

bool HasSunkLetter(const CDiagramObject& object) {
  return HasLines(object) && AsText(object)->m_dropCapLines > 0;
}

bool IsOnPath(const CDiagramObject& object) {
  const CTextObject* text = AsText(object);
  return text && text->m_textMode == TextMode::ArcText;
}

// Nobody gave it a height.
static bool EndsBelowItsWords(const CTextObject& text) {
  return text.m_givenHeight == 0 && text.m_grownHeight == text.m_rect.Height();
}

bool HasRoomForNewText(const CDiagramObject& object, PointF at) {
  const CTextObject* text = AsText(object);
  if (!text || IsOnPath(object)) return text;
  const float near = text->m_fontSize;
  return EndsBelowItsWords(*text) && !text->SeenIn({}).Inflated(near, near).Contains(at);
}

bool CanRunOnPath(const CDiagramObject& object) { return IsPlainText(object) || IsOnPath(object); }

bool IsRoundPicture(const CDiagramObject& object) {
  const CTextObject* text = AsText(object);
  return text && !text->m_pictures.empty();
}

const CTextObject* ShownText(const Page& page, TextTest canTake) {
  return static_cast<const CTextObject*>(ShownObject(page, {ObjectKind::Text, canTake}));
}

bool HasLetters(const CDiagramObject& object, LetterPart part) {
  return Kinds(Can::HaveLetters).Has(object.m_objectKind) &&
         std::ranges::any_of(LettersOf(object),
                             [part](const ObjectLetters& letters) { return letters.Has(part); });
}

bool HasSides(const CDiagramObject& object) {
  if (const auto* text = dynamic_cast<const CTextObject*>(&object))
    return text->m_textMode == TextMode::Paragraphs || text->HasLines();
  return std::ranges::any_of(LettersOf(object),
                             [](const ObjectLetters& letters) { return letters.side != nullptr; });
}

LetterStyle LettersWith(const CTextObject& frame, const MarkupLook& look) {
  LetterStyle letters = frame;
  for (const LetterFlagRow& row : kLetterFlags) letters.*row.member = look.*row.look;
  if (!look.face.isEmpty()) letters.m_faceName = look.face;
  letters.m_fontSize *= look.size;
  return letters;
}

std::optional<LetterStyle> CurrentLetters(const Page& page, const MarkedWords& words, LetterPart part) {
  const CDiagramObject* shown =
      words ? page.Find(words->object)
            : ShownObject(page, {Can::HaveLetters,
                                 [part](const CDiagramObject& object) { return HasLetters(object, part); }});
  if (!shown) return std::nullopt;
  if (words) {
    const CTextObject& text = *AsText(*shown);
    return LettersOfWords(text, MarkupPart(ShownMarkup(text), words->start, words->length));
  }
  if (IsMarkedUp(*shown)) return LettersOfFrame(*AsText(*shown));
  if (const auto* table = dynamic_cast<const CTableObject*>(shown))
    return LettersOfTable(*table, PickedIn(page, *table));
  for (const ObjectLetters& letters : LettersOf(*shown))
    if (letters.Has(part)) return *letters.style;
  return std::nullopt;
}

std::optional<ParagraphAlign> CurrentAlignment(const Page& page) {
  const CDiagramObject* shown = ShownObject(page, {Can::HaveLetters, HasSides});
  if (!shown) return std::nullopt;
  if (const CTextObject* text = AsText(*shown)) return text->m_alignment;
  if (const auto* table = dynamic_cast<const CTableObject*>(shown))
    return ParagraphAlign(AlignmentOfTable(*table, PickedIn(page, *table)));
  for (const ObjectLetters& letters : LettersOf(*shown))
    if (letters.side) return ParagraphAlign(*letters.side);
  return std::nullopt;
}

// --- Letters ---

void SetTextFace(Page& page, const QString& face, const MarkedWords& words) {
  if (face.isEmpty()) return;
  if (words) return EditWords(page, *words, [&](MarkupLook& look) { look.face = face; });
  EditStep step(page);
  for (const ObjectPtr& object : page.SelectedObjects()) {
    if (IsMarkedUp(*object))
      ChangeWords(step.Modify<CTextObject>(object->m_id), 0, kAllWords,
                  [](MarkupLook& look) { look.face.clear(); });
    ChangeLetters(step, page, *object, LetterPart::Font,
                  [&](LetterStyle& letters) { letters.m_faceName = face; });
  }
  step.Commit();
}

void SettleSize(CTextObject& text) {
  const float usual = UsualSize(MarkupPart(text.Markup(), 0, kAllWords));
  if (usual == 1) return;
  const bool isResized = text.m_resizedMeasure == text.Measure();
  // Sizes of words are stored as shares.
  constexpr float kFinest = 1000;
  text.m_fontSize = std::round(text.m_fontSize * usual * kFinest) / kFinest;
  ChangeWords(text, 0, kAllWords, [&](MarkupLook& look) { look.size /= usual; });
  if (!isResized) return;
  text.m_givenMeasure.letters *= usual;
  text.m_resizedMeasure = text.Measure();
}

void SettleSize(Page& page, const ObjectId& object) {
  const CDiagramObject* text = page.Find(object);
  if (!text || !IsMarkedUp(*text) || !page.State().IsEditable(*text)) return;
  EditStep step(page);
  step.JoinPrevious();
  SettleSize(step.Modify<CTextObject>(object));
  step.Commit();
}

// What was made larger or smaller than the rest of a frame stays so.
void SetTextSize(Page& page, int size, const MarkedWords& words) {
  if (size < 1) return;
  EditStep step(page);
  if (words) {
    auto& text = step.Modify<CTextObject>(words->object);
    const float share = static_cast<float>(size) / text.m_fontSize;
    ChangeWords(text, words->start, words->length, [&](MarkupLook& look) { look.size = share; });
    SettleSize(text);
    step.Commit();
    return;
  }
  for (const ObjectPtr& object : page.SelectedObjects()) {
    if (IsMarkedUp(*object)) SettleSize(step.Modify<CTextObject>(object->m_id));
    ChangeLetters(step, page, *object, LetterPart::Font,
                  [&](LetterStyle& letters) { letters.m_fontSize = size; });
  }
  step.Commit();
}

void ToggleLetters(Page& page, LetterPart part, const MarkedWords& words) {
  if (const std::optional<LetterStyle> letters = CurrentLetters(page, words, part))
    ToggleLetters(page, part, words, *letters);
}

void ToggleLetters(Page& page, LetterPart part, const MarkedWords& words, const LetterStyle& shown) {
  const LetterFlagRow& row = *std::ranges::find(kLetterFlags, part, &LetterFlagRow::part);
  const bool isOn = !(shown.*row.member);
  const auto changeLook = [&](MarkupLook& look) { look.*row.look = isOn; };
  if (words) return EditWords(page, *words, changeLook);
  EditStep step(page);
  for (const ObjectPtr& object : page.SelectedObjects()) {
    if (IsMarkedUp(*object)) ChangeWords(step.Modify<CTextObject>(object->m_id), 0, kAllWords, changeLook);
    ChangeLetters(step, page, *object, part, [&](LetterStyle& changed) { changed.*row.member = isOn; });
    if (HasSunkLetter(*object)) ChangeSunkLetter(step.Modify<CTextObject>(object->m_id), changeLook);
  }
  step.Commit();
}

void SetColorOfWords(Page& page, const TextPlace& words, ColorRef color) {
  const QString name = ToQColor(color, 255).name();
  EditWords(page, words, [&](MarkupLook& look) { look.color = name; });
}

// --- Paragraphs ---

static void AlignEach(Page& page, const ObjectTest& canTake, ParagraphAlign alignment, bool hyphenation) {
  EditSelected(page, canTake, [&](CDiagramObject& object) {
    if (auto* text = dynamic_cast<CTextObject*>(&object)) {
      const bool divides = hyphenation || alignment == ParagraphAlign::HyphenatedJustify;
      if (text->m_alignment == alignment && text->m_hyphenation == hyphenation && !divides) return;
      text->m_alignment = alignment;
      text->m_hyphenation = hyphenation;
      text->m_fewestDivided = CurrentSettings().hyphenationLetters;
    } else if (auto* table = dynamic_cast<CTableObject*>(&object)) {
      AlignTableTexts(*table, PickedIn(page, *table), static_cast<int>(alignment));
    } else {
      for (const ObjectLetters& letters : object.Letters())
        if (letters.side) *letters.side = static_cast<int>(alignment);
    }
  });
}

void AlignText(Page& page, ParagraphAlign alignment, bool hyphenation) {
  const bool isForAll = !hyphenation && alignment <= ParagraphAlign::Right;
  AlignEach(page, isForAll ? HasSides : HasLines, alignment, hyphenation);
}

void AlignTextToTop(Page& page) { AlignEach(page, HasLines, ParagraphAlign::Left, false); }

void ToggleVertical(Page& page) {
  const CTextObject* shown = ShownText(page, IsPlainText);
  if (!shown) return;
  EditSelected(page, IsPlainText, [isOn = shown->HasLines()](CDiagramObject& object) {
    auto& text = static_cast<CTextObject&>(object);
    if (isOn) MakePlain(text);
    text.m_vertical = isOn;
    // Lines make their own height, columns need one.
    constexpr int kShortest = 100;
    if (!isOn || !EndsBelowItsWords(text) || text.m_grownHeight >= kShortest) return;
    text.ChangeFrame([&] { text.m_rect.bottom = text.m_rect.top + kShortest; });
    text.m_grownHeight = kShortest;
  });
}

void ToggleParagraphIndent(Page& page) {
  EditStyle<ParagraphStyle>(page, HasLines, [](ParagraphStyle& style, const auto& now) {
    style.m_paragraphIndentOn = !now.m_paragraphIndentOn;
    // Without an amount the command would show nothing.
    if (style.m_paragraphIndent == 0) style.m_paragraphIndent = kUsualIndent;
  });
}

void ToggleFirstLineIndent(Page& page) {
  EditStyle<ParagraphStyle>(page, HasLines, [](ParagraphStyle& style, const auto& now) {
    style.m_firstLineIndentOn = !now.m_firstLineIndentOn;
  });
}

void ChangeParagraphSpacing(Page& page, float change) {
  EditStyle<ParagraphStyle>(page, HasLines, [&](ParagraphStyle& style, const auto&) {
    style.m_paragraphSpacing = std::max(style.m_paragraphSpacing + change, 0.f);
    style.m_paragraphSpacingOn = style.m_paragraphSpacing > 0;
  });
}

void SetLineSpacing(Page& page, float spacing) {
  EditStyle<ParagraphStyle>(page, HasLines,
                            [&](ParagraphStyle& style, const auto&) { style.m_lineSpacing = spacing; });
}

void ChangeLineSpacing(Page& page, float change) {
  EditStyle<ParagraphStyle>(page, HasLines, [&](ParagraphStyle& style, const auto&) {
    style.m_lineSpacing = std::clamp(style.m_lineSpacing + change, 1.f, kMostLineSpacing);
  });
}

void SetParagraphBullet(Page& page, ListKind kind, int style) {
  EditStyle<ParagraphStyle>(page, HasLines, [&](ParagraphStyle& paragraphs, const auto&) {
    paragraphs.m_listOn = kind != ListKind::None;
    paragraphs.m_listKind = kind;
    paragraphs.m_listStyle = style;
  });
}

void ToggleParagraphBullet(Page& page, ListKind kind, int style) {
  const CTextObject* shown = ShownText(page, HasLines);
  const bool isOn = shown && shown->m_listOn && shown->m_listKind == kind && shown->m_listStyle == style;
  SetParagraphBullet(page, isOn ? ListKind::None : kind, isOn ? 0 : style);
}

// --- First letter ---

// One that is sunk for the first time looks like its word.
static void SinkFirstLetter(CTextObject& text, int rows) {
  if (rows > 0 && static_cast<const DropCapStyle&>(text) == DropCapStyle()) {
    const LetterLook word = StyledWords(text).LookAt(0);
    text.m_dropCapColor = ColorOfOptions(&Settings::firstLetterColor, ToColorRef(word.color & 0xFFFFFF));
    text.m_dropCapBold = word.font.bold;
    text.m_italic = word.font.italic;
  }
  text.m_dropCapLines = std::clamp(rows, 0, kMostFirstLetterRows);
}

void SetFirstLetterRows(Page& page, int rows) {
  EditSelected(page, {ObjectKind::Text, HasLines},
               [&](CDiagramObject& object) { SinkFirstLetter(static_cast<CTextObject&>(object), rows); });
}

void ChangeFirstLetterRows(Page& page, int change) {
  EditSelected(page, {ObjectKind::Text, HasLines}, [&](CDiagramObject& object) {
    auto& text = static_cast<CTextObject&>(object);
    SinkFirstLetter(text, text.m_dropCapLines + change);
  });
}

void ChangeFirstLetter(Page& page, int DropCapStyle::*value, int change) {
  EditStyle<DropCapStyle>(page, HasSunkLetter,
                          [&](DropCapStyle& style, const auto&) { style.*value += change; });
}

void ToggleFirstLetterBold(Page& page) {
  EditStyle<DropCapStyle>(page, HasSunkLetter, [](DropCapStyle& style, const auto& now) {
    style.m_dropCapBold = !now.m_dropCapBold;
  });
}

void SetFirstLetterColor(Page& page, ColorRef color) {
  EditStyle<DropCapStyle>(page, HasSunkLetter,
                          [&](DropCapStyle& style, const auto&) { style.m_dropCapColor = color; });
}

// --- Where the letters run ---

void WrapTextOnPath(Page& page, ArcKind kind) {
  EditSelected(page, kind == ArcKind::None ? IsOnPath : CanRunOnPath, [kind](CDiagramObject& object) {
    auto& text = static_cast<CTextObject&>(object);
    if (!IsOnPath(text)) {
      // While somebody writes, a new frame is still wider than its words.
      if (EndsBelowItsWords(text)) text.EndWithLines();
      // What its lines needed is no measure for an arc.
      text.m_givenHeight = text.m_grownHeight = 0;
    }
    text.ChangeLetters([&] {
      MakePlain(text);
      text.m_textMode = kind == ArcKind::None ? TextMode::Paragraphs : TextMode::ArcText;
      text.m_arcKind = kind;
      text.m_arcInMiddle = true;
      text.CorrectValues();
    });
    // The arc has made a flat frame square, which its lines don't need.
    if (text.HasLines() && text.m_rect.Width() == text.m_rect.Height())
      text.m_givenHeight = 0, text.m_grownHeight = text.m_rect.Height();
  });
}

namespace {

struct TextWithPicture {
  const CTextObject* text;
  std::vector<ObjectPtr> picture;  // all members of a group
};

std::optional<TextWithPicture> SelectedTextWithPicture(const Page& page) {
  if (page.Answers().things != 2) return {};
  const std::vector<std::vector<ObjectPtr>> things = ByGroups(page.SelectedObjects());
  const auto textIn = [&](size_t at) {
    return things[at].size() == 1 ? AsText(*things[at].front()) : nullptr;
  };
  // With two texts the current one flows round the other.
  size_t at = page.Current() == things[0].front().get() ? 0 : 1;
  if (!textIn(at)) at = 1 - at;
  const CTextObject* text = textIn(at);
  const std::vector<ObjectPtr>& picture = things[1 - at];
  if (!text || !text->HasLines()) return {};
  if (!BoundsOf(page.State(), picture).Intersects(text->GetBoundRect())) return {};
  return TextWithPicture{text, picture};
}

}  // namespace

bool CanWrapAroundPicture(const Page& page) { return SelectedTextWithPicture(page).has_value(); }

void WrapTextAroundPicture(Page& page, PictureWrapMode mode) {
  const std::optional<TextWithPicture> selected = SelectedTextWithPicture(page);
  if (!selected) return;
  const auto& [text, picture] = *selected;
  EditStep step(page);
  auto& changed = step.Modify<CTextObject>(text->m_id);
  if (mode == PictureWrapMode::UpperLeft) {
    const Rect place = BoundsOf(page.State(), picture);
    MoveObjects(step, picture, text->m_rect.left - place.left, text->m_rect.top - place.top);
    changed.m_dropCapLines = 0;
  }
  // Other pictures keep theirs. Rooms of old files belong to none.
  std::erase_if(changed.m_pictures, [&](const PictureRoom& room) {
    return room.picture.isEmpty() || std::ranges::any_of(picture, [&](const ObjectPtr& member) {
             return member->m_id == room.picture;
           });
  });
  for (const ObjectPtr& member : picture) changed.m_pictures.push_back({mode, {}, member->m_id});
  step.Commit();
}

void StopPictureWrap(Page& page) {
  const QSet<ObjectId> selected = page.Selected().ids;
  EditSelected(page, IsRoundPicture, [&](CDiagramObject& object) {
    std::vector<PictureRoom>& rooms = static_cast<CTextObject&>(object).m_pictures;
    // Of several pictures somebody may mean one.
    if (std::erase_if(rooms, [&](const PictureRoom& room) { return selected.contains(room.picture); }) == 0)
      rooms.clear();
  });
}

// --- Words ---

void ForgetNewObject(Page& page, const ObjectId& object) {
  EditStep step(page);
  step.JoinPrevious();
  step.Remove(object);
  step.Commit();
}

void EndWithWords(Page& page, const ObjectId& object) {
  const CDiagramObject* made = page.Find(object);
  const CTextObject* text = made ? AsText(*made) : nullptr;
  if (!text || !EndsBelowItsWords(*text) || !page.State().IsEditable(*text)) return;
  EditStep step(page);
  step.JoinPrevious();
  step.Modify<CTextObject>(object).EndWithLines();
  step.Commit();
}

// In the middle or, of frames that a click made, just round them. Of lists an empty line shows its number,
// and rows of a grid are as high as their lines.
static bool LiesRoundItsWords(const CDiagramObject& object) {
  if (const CTextObject* text = AsText(object)) return EndsBelowItsWords(*text) && !text->m_listOn;
  const auto* table = dynamic_cast<const CTableObject*>(&object);
  return object.m_objectKind == ObjectKind::TextArt || object.m_objectKind == ObjectKind::Connector ||
         (table && !table->Traits().IsGrid());
}

void DropEmptyEnd(Page& page, const ObjectId& object, const TextId& text) {
  const CDiagramObject* owner = page.Find(object);
  const std::optional<ObjectText> own = owner ? owner->FindText(text) : std::nullopt;
  if (!own || !own->words.endsWith(u'\n') || !LiesRoundItsWords(*owner) || !page.State().IsEditable(*owner))
    return;
  qsizetype end = own->words.size();
  while (end > 0 && (own->words[end - 1] == u'\n' || own->words[end - 1] == u'\r')) --end;
  EditStep step(page);
  step.JoinPrevious();
  if (step.Modify(object).ReplaceWords(text, end, own->words.size() - end, {})) step.Commit();
}

void DropEmptyFrame(Page& page, const ObjectId& object) {
  const CDiagramObject* owner = page.Find(object);
  const CTextObject* text = owner ? AsText(*owner) : nullptr;
  if (!text || text->m_fillOn || text->m_frameBorder || !text->FindText({})->words.isEmpty() ||
      !page.State().IsEditable(*text))
    return;
  EditStep step(page);
  step.JoinPrevious();
  step.Remove(object);
  step.Commit();
}

std::shared_ptr<const CTextObject> TextOfWords(const Page& page, const TextPlace& words) {
  const CTextObject& all = *AsText(*page.Find(words.object));
  const auto part = std::static_pointer_cast<CTextObject>(std::shared_ptr(all.CloneAsNew()));
  if (all.m_textMode == TextMode::Html)
    part->SetMarkup(WriteMarkup(MarkupPart(all.m_text, words.start, words.length)));
  else
    part->m_text = all.m_text.mid(words.start, words.length);
  part->m_pictures.clear();
  if (words.start > 0) static_cast<DropCapStyle&>(*part) = {};
  part->KeepLinesWhole(all, page.m_size.x);
  const Rect& frame = all.m_rect;
  part->m_rect = {frame.left, frame.top, frame.left + part->m_rect.Width(), frame.top};
  part->m_givenHeight = part->m_grownHeight = 0;
  return part;
}

void PasteWords(Page& page, const TextPlace& place, const std::vector<MarkupRun>& words) {
  EditStep step(page);
  auto& text = step.Modify<CTextObject>(place.object);
  text.SetMarkup(ReplaceInMarkup(text.Markup(), place.start, place.length, words));
  step.Commit();
}

void StoreMarkup(Page& page, const QString& markup) {
  const CTextObject* shown = ShownText(page);
  if (!shown || (IsMarkedUp(*shown) && shown->m_text == markup)) return;
  EditShown(page, ObjectKind::Text, [&](CDiagramObject& object) {
    auto& text = static_cast<CTextObject&>(object);
    text.SetMarkup(markup);
    SettleSize(text);
  });
}
