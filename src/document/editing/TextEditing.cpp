#include "document/editing/TextEditing.h"

#include "document/editing/CellLooks.h"
#include "document/editing/Editing.h"
#include "objects/text/Markup.h"
#include "platform/Settings.h"

namespace {

// Changes one group of the settings of all selected texts. Switches follow the current one.
template <class Style, class Change>
void EditStyle(Page& page, Change change) {
  const CTextObject* current = ShownText(page);
  if (!current) return;
  const Style now = *current;
  EditSelected(page, ObjectKind::Text, [&](CDiagramObject& object) {
    auto& text = static_cast<CTextObject&>(object);
    Style style = text;
    change(style, now);
    if (style == static_cast<const Style&>(text)) return;
    static_cast<Style&>(text) = style;
    text.GrowToText();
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
                                 [&] { ChangeTableLetters(*table, page.Selected().cells, change); });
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
  return object.m_objectKind == ObjectKind::Text &&
         static_cast<const CTextObject&>(object).m_textMode == TextMode::Html;
}

void ChangeWords(CTextObject& text, qsizetype start, qsizetype length,
                 const std::function<void(MarkupLook&)>& change) {
  text.SetMarkup(ChangeLooks(text.Markup(), start, length, change));
}

void EditWords(Page& page, const TextPlace& words, const std::function<void(MarkupLook&)>& change) {
  EditStep step(page);
  ChangeWords(step.Modify<CTextObject>(words.object), words.start, words.length, change);
  step.Commit();
}

// What all of these words have.
LetterStyle LettersOfWords(const CTextObject& text, qsizetype start, qsizetype length) {
  LetterStyle letters = text;
  bool isFirst = true;
  for (const auto& [part, look] : MarkupPart(text.Markup(), start, length)) {
    for (const LetterFlagRow& row : kLetterFlags)
      letters.*row.member = look.*row.look && (isFirst || letters.*row.member);
    if (std::exchange(isFirst, false) && !look.face.isEmpty()) letters.m_faceName = look.face;
  }
  return letters;
}

constexpr qsizetype kAllWords = std::numeric_limits<qsizetype>::max() / 2;

constexpr int kUsualIndent = 20;
constexpr float kMostLineSpacing = 3;
constexpr int kMostFirstLetterRows = 5;

}  // namespace

const CTextObject* ShownText(const Page& page) { return ShownObject<CTextObject>(page, ObjectKind::Text); }

bool HasLetters(const CDiagramObject& object, LetterPart part) {
  return std::ranges::any_of(LettersOf(object),
                             [part](const ObjectLetters& letters) { return letters.Has(part); });
}

bool HasSides(const CDiagramObject& object) {
  if (const auto* text = dynamic_cast<const CTextObject*>(&object))
    return text->m_textMode == TextMode::Paragraphs || text->HasLines();
  return std::ranges::any_of(LettersOf(object),
                             [](const ObjectLetters& letters) { return letters.side != nullptr; });
}

std::optional<LetterStyle> CurrentLetters(const Page& page, const MarkedWords& words) {
  const CDiagramObject* current = page.Current();
  if (const CTextObject* text = ShownText(page); text && (words || IsMarkedUp(*text)))
    return LettersOfWords(*text, words ? words->start : 0, words ? words->length : kAllWords);
  if (const auto* table = dynamic_cast<const CTableObject*>(current))
    return LettersOfTable(*table, page.Selected().cells);
  for (const ObjectLetters& letters : current ? LettersOf(*current) : std::vector<ObjectLetters>())
    if (letters.Has(LetterPart::Font)) return *letters.style;
  return std::nullopt;
}

std::optional<ParagraphAlign> CurrentAlignment(const Page& page) {
  const CDiagramObject* current = page.Current();
  if (!current || !HasSides(*current)) return std::nullopt;
  if (const CTextObject* text = ShownText(page)) return text->m_alignment;
  if (const auto* table = dynamic_cast<const CTableObject*>(current))
    return ParagraphAlign(AlignmentOfTable(*table, page.Selected().cells));
  for (const ObjectLetters& letters : LettersOf(*current))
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

void SetTextSize(Page& page, int size) {
  if (size < 1) return;
  EditStep step(page);
  for (const ObjectPtr& object : page.SelectedObjects())
    ChangeLetters(step, page, *object, LetterPart::Font,
                  [&](LetterStyle& letters) { letters.m_fontSize = size; });
  step.Commit();
}

void ToggleLetters(Page& page, LetterPart part, const MarkedWords& words) {
  const LetterFlagRow& row = *std::ranges::find(kLetterFlags, part, &LetterFlagRow::part);
  const std::optional<LetterStyle> letters = CurrentLetters(page, words);
  if (!letters) return;
  const bool isOn = !((*letters).*row.member);
  const auto changeLook = [&](MarkupLook& look) { look.*row.look = isOn; };
  if (words) return EditWords(page, *words, changeLook);
  EditStep step(page);
  for (const ObjectPtr& object : page.SelectedObjects()) {
    if (IsMarkedUp(*object)) ChangeWords(step.Modify<CTextObject>(object->m_id), 0, kAllWords, changeLook);
    ChangeLetters(step, page, *object, part, [&](LetterStyle& changed) { changed.*row.member = isOn; });
  }
  step.Commit();
}

void SetColorOfWords(Page& page, const TextPlace& words, ColorRef color) {
  const QString name = ToQColor(color, 255).name();
  EditWords(page, words, [&](MarkupLook& look) { look.color = name; });
}

// --- Paragraphs ---

void AlignText(Page& page, ParagraphAlign alignment, bool hyphenation) {
  // The others are for paragraphs only.
  const bool isForAll = !hyphenation && alignment <= ParagraphAlign::Right;
  std::vector<ObjectPtr> objects = page.SelectedObjects();
  std::erase_if(objects, [&](const ObjectPtr& object) {
    return object->m_objectKind != ObjectKind::Text && !(isForAll && HasSides(*object));
  });
  EditStep step(page);
  for (CDiagramObject* object : step.ModifyAll(objects)) {
    if (auto* text = dynamic_cast<CTextObject*>(object)) {
      if (text->m_alignment == alignment && text->m_hyphenation == hyphenation) continue;
      text->m_alignment = alignment;
      text->m_hyphenation = hyphenation;
      text->m_fewestDivided = CurrentSettings().hyphenationLetters;
      text->GrowToText();
    } else if (auto* table = dynamic_cast<CTableObject*>(object)) {
      AlignTableTexts(*table, page.Selected().cells, static_cast<int>(alignment));
    } else {
      for (const ObjectLetters& letters : object->Letters())
        if (letters.side) *letters.side = static_cast<int>(alignment);
    }
  }
  step.Commit();
}

void ToggleVertical(Page& page) {
  const CTextObject* shown = ShownText(page);
  if (!shown) return;
  EditSelected(page, ObjectKind::Text, [isOn = !shown->m_vertical](CDiagramObject& object) {
    auto& text = static_cast<CTextObject&>(object);
    if (std::exchange(text.m_vertical, isOn) == isOn) return;
    text.GrowToText();
  });
}

void ToggleParagraphIndent(Page& page) {
  EditStyle<ParagraphStyle>(page, [](ParagraphStyle& style, const auto& now) {
    style.m_paragraphIndentOn = !now.m_paragraphIndentOn;
    // Without an amount the command would show nothing.
    if (style.m_paragraphIndent == 0) style.m_paragraphIndent = kUsualIndent;
  });
}

void ToggleFirstLineIndent(Page& page) {
  EditStyle<ParagraphStyle>(page, [](ParagraphStyle& style, const auto& now) {
    style.m_firstLineIndentOn = !now.m_firstLineIndentOn;
  });
}

void ChangeParagraphSpacing(Page& page, float change) {
  EditStyle<ParagraphStyle>(page, [&](ParagraphStyle& style, const auto&) {
    style.m_paragraphSpacing = std::max(style.m_paragraphSpacing + change, 0.f);
    style.m_paragraphSpacingOn = style.m_paragraphSpacing > 0;
  });
}

void SetLineSpacing(Page& page, float spacing) {
  const float lineSpacing = std::clamp(spacing, 1.f, kMostLineSpacing);
  EditSelected(page, ObjectKind::Text, [&](CDiagramObject& object) {
    auto& text = static_cast<CTextObject&>(object);
    if (std::exchange(text.m_lineSpacing, lineSpacing) != lineSpacing) text.GrowToText();
  });
}

void ChangeLineSpacing(Page& page, float change) {
  if (const CTextObject* text = ShownText(page)) SetLineSpacing(page, text->m_lineSpacing + change);
}

void SetParagraphBullet(Page& page, ListKind kind, int style) {
  EditStyle<ParagraphStyle>(page, [&](ParagraphStyle& paragraphs, const auto&) {
    paragraphs.m_listOn = kind != ListKind::None;
    paragraphs.m_listKind = kind;
    paragraphs.m_listStyle = style;
  });
}

// --- First letter ---

void SetFirstLetterRows(Page& page, int rows) {
  EditStyle<DropCapStyle>(page, [&](DropCapStyle& style, const auto&) {
    // A letter is sunk for the first time.
    if (style == DropCapStyle()) style.m_dropCapColor = ColorOfOptions(&Settings::firstLetterColor, 0);
    style.m_dropCapLines = std::clamp(rows, 0, kMostFirstLetterRows);
  });
}

void ChangeFirstLetterRows(Page& page, int change) {
  if (const CTextObject* text = ShownText(page)) SetFirstLetterRows(page, text->m_dropCapLines + change);
}

void ChangeFirstLetter(Page& page, int DropCapStyle::*value, int change) {
  EditStyle<DropCapStyle>(page, [&](DropCapStyle& style, const auto&) {
    if (style.m_dropCapLines != 0) style.*value += change;
  });
}

void ToggleFirstLetterBold(Page& page) {
  EditStyle<DropCapStyle>(page, [](DropCapStyle& style, const auto& now) {
    if (style.m_dropCapLines != 0) style.m_dropCapBold = !now.m_dropCapBold;
  });
}

void SetFirstLetterColor(Page& page, ColorRef color) {
  EditStyle<DropCapStyle>(page, [&](DropCapStyle& style, const auto&) { style.m_dropCapColor = color; });
}

// --- Where the letters run ---

void WrapTextOnPath(Page& page, ArcKind kind) {
  const CTextObject* text = ShownText(page);
  if (!text || text->m_textMode == TextMode::Html || text->m_arcKind == kind) return;
  EditStep step(page);
  auto& changed = step.Modify<CTextObject>(text->m_id);
  changed.m_textMode = kind == ArcKind::None ? TextMode::Paragraphs : TextMode::ArcText;
  changed.m_arcKind = kind;
  changed.GrowToText();
  step.Commit();
}

namespace {

struct TextWithPicture {
  const CTextObject* text;
  const CDiagramObject* picture;
};

std::optional<TextWithPicture> SelectedTextWithPicture(const Page& page) {
  if (page.Selected().ids.size() != 2) return {};
  const std::vector<ObjectPtr> selected = page.SelectedObjects();
  // An edit that is under way may have taken one away.
  if (selected.size() != 2) return {};
  // With two texts the current one flows round the other.
  size_t at = page.Current() == selected[0].get() ? 0 : 1;
  if (selected[at]->m_objectKind != ObjectKind::Text) at = 1 - at;
  const auto* text = dynamic_cast<const CTextObject*>(selected[at].get());
  const CDiagramObject* picture = selected[1 - at].get();
  const bool overlap = text && picture->GetBoundRect().Intersects(text->GetBoundRect());
  if (!overlap || !text->HasLines()) return {};
  return TextWithPicture{text, picture};
}

}  // namespace

bool CanWrapAroundPicture(const Page& page) { return SelectedTextWithPicture(page).has_value(); }

void WrapTextAroundPicture(Page& page, PictureWrapMode mode) {
  const std::optional<TextWithPicture> selected = SelectedTextWithPicture(page);
  if (!selected) return;
  const auto& [text, picture] = *selected;
  Rect room = picture->GetBoundRect();

  EditStep step(page);
  auto& changed = step.Modify<CTextObject>(text->m_id);
  if (mode == PictureWrapMode::UpperLeft) {
    const int dx = text->m_rect.left - room.left, dy = text->m_rect.top - room.top;
    if (dx != 0 || dy != 0) step.Modify(picture->m_id).MoveBy(dx, dy);
    room = room.MovedBy(dx, dy);
    changed.m_dropCapLines = 0;
  }
  changed.m_pictureWrapMode = mode;
  changed.m_pictureRect = room;
  changed.m_picture = picture->m_id;
  changed.GrowToText();
  step.Commit();
}

void StopPictureWrap(Page& page) {
  const CTextObject* text = ShownText(page);
  if (!text || text->m_pictureWrapMode == PictureWrapMode::None) return;
  EditStep step(page);
  auto& changed = step.Modify<CTextObject>(text->m_id);
  changed.PictureWrap() = {};
  changed.m_picture.clear();
  step.Commit();
}

// --- Words ---

void ForgetNewObject(Page& page, const ObjectId& object) {
  EditStep step(page);
  step.JoinPrevious();
  step.Remove(object);
  step.Commit();
}

void PasteWords(Page& page, const TextPlace& place, const std::vector<MarkupRun>& words) {
  EditStep step(page);
  auto& text = step.Modify<CTextObject>(place.object);
  text.SetMarkup(ReplaceInMarkup(text.Markup(), place.start, place.length, words));
  step.Commit();
}

void StoreMarkup(Page& page, const QString& markup) {
  const CTextObject* current = ShownText(page);
  if (!current || (current->m_textMode == TextMode::Html && current->m_text == markup)) return;
  EditShown(page, ObjectKind::Text, [&](CDiagramObject& object) {
    auto& text = static_cast<CTextObject&>(object);
    constexpr int kNarrowest = 150;
    text.ChangeFrame([&] { text.m_rect.right = std::max(text.m_rect.right, text.m_rect.left + kNarrowest); });
    text.SetMarkup(markup);
  });
}
