#pragma once

#include "document/Page.h"
#include "document/TextPlace.h"
#include "objects/text/Markup.h"
#include "objects/text/TextObject.h"

// What the commands for text frames do. Each call that changes something is one step to undo.

// --- What a text frame must be for some commands ---
using TextTest = bool (*)(const CDiagramObject& object);
// Paragraphs whose letters all look alike. Only they can stand vertically or on a path.
bool IsPlainText(const CDiagramObject& object);
// Only these have signs, indents and sunk letters.
bool HasLines(const CDiagramObject& object);
bool HasSunkLetter(const CDiagramObject& object);
bool IsOnPath(const CDiagramObject& object);
// Inside a circle of letters, or beside the words of a text that a click made: nobody sees the width of that.
bool HasRoomForNewText(const CDiagramObject& object, PointF at);
bool CanRunOnPath(const CDiagramObject& object);
// Its lines leave room for a picture.
bool IsRoundPicture(const CDiagramObject& object);

// The selected text frame that commands show the values of; null where none can take them.
const CTextObject* ShownText(const Page& page, TextTest canTake = nullptr);
// Some words of a text frame, where somebody has marked any.
using MarkedWords = std::optional<TextPlace>;
// Whether the commands for letters can change that of the object's letters, and where its lines stand.
bool HasLetters(const CDiagramObject& object, LetterPart part);
bool HasSides(const CDiagramObject& object);
// Of the marked words, or else of the selected object that is shown of those whose letters can be changed so;
// of a table, those of the picked cells.
std::optional<LetterStyle> CurrentLetters(const Page& page, const MarkedWords& words = {},
                                          LetterPart part = LetterPart::Font);
// Of the frame's words with that look.
LetterStyle LettersWith(const CTextObject& frame, const MarkupLook& look);
std::optional<ParagraphAlign> CurrentAlignment(const Page& page);

// --- Letters of the marked words, or else of every selected text that isn't locked: all get what the shown
// one gets. A frame with marked words of their own look is a marked-up one from then on ---
// An empty face changes nothing, and neither does a size below 1.
void SetTextFace(Page& page, const QString& face, const MarkedWords& words = {});
void SetTextSize(Page& page, int size, const MarkedWords& words = {});
// Bold, Italic or Underline.
void ToggleLetters(Page& page, LetterPart part, const MarkedWords& words = {});
// The same where other letters than those are shown.
void ToggleLetters(Page& page, LetterPart part, const MarkedWords& words, const LetterStyle& shown);
void SetColorOfWords(Page& page, const TextPlace& words, ColorRef color);
// The frame's own size becomes that of most of its words, not of a headline, and all look as before.
void SettleSize(CTextObject& text);
// The same as a part of the page's last edit.
void SettleSize(Page& page, const ObjectId& object);

// --- Paragraphs of every selected text: switches give all what the shown one gets, steps add to each ---
// Left, right and in the middle stand also the texts of other objects.
void AlignText(Page& page, ParagraphAlign alignment, bool hyphenation);
void AlignTextToTop(Page& page);
void ToggleVertical(Page& page);
void ToggleParagraphIndent(Page& page);
void ToggleFirstLineIndent(Page& page);
// In line heights, from 0 and from 1 to 3.
void ChangeParagraphSpacing(Page& page, float change);
void SetLineSpacing(Page& page, float spacing);
void ChangeLineSpacing(Page& page, float change);
void SetParagraphBullet(Page& page, ListKind kind, int style);
// The same, or none where the shown one has just these.
void ToggleParagraphBullet(Page& page, ListKind kind, int style);

// --- The first letter of every selected text; all but the rows only where it is sunk ---
void SetFirstLetterRows(Page& page, int rows);
void ChangeFirstLetterRows(Page& page, int change);
void ChangeFirstLetter(Page& page, int DropCapStyle::*value, int change);
void ToggleFirstLetterBold(Page& page);
void SetFirstLetterColor(Page& page, ColorRef color);

// --- Where the letters run ---
// Of texts whose words all look alike.
void WrapTextOnPath(Page& page, ArcKind kind);
// Whether a text is selected together with one object that overlaps it.
bool CanWrapAroundPicture(const Page& page);
// The lines of that text leave room for the object. In the upper left corner the object is moved there first.
void WrapTextAroundPicture(Page& page, PictureWrapMode mode);
void StopPictureWrap(Page& page);

// --- Words ---

// Takes back the page's last edit, which made that object, and leaves nothing to bring back.
void ForgetNewObject(Page& page, const ObjectId& object);
// As a part of the page's last edit, the frame that a click made ends where its words do. So one arranges,
// groups and frames with the mouse what one sees.
void EndWithWords(Page& page, const ObjectId& object);
// The same for lines at the end that Return began and nobody wrote on: they would lift words that stand in
// the middle, bend text art further, and count when it or a label is aligned.
void DropEmptyEnd(Page& page, const ObjectId& object, const TextId& text);
// The same for a frame that shows nothing without its words: it would be selected, aligned and grouped
// unseen.
void DropEmptyFrame(Page& page, const ObjectId& object);
// Some words of a text as one by themselves, in the place of the whole.
std::shared_ptr<const CTextObject> TextOfWords(const Page& page, const TextPlace& words);
// Words that bring their looks take the place of others.
void PasteWords(Page& page, const TextPlace& place, const std::vector<MarkupRun>& words);
// From now on the shown text is a marked-up one. Words are each one's own.
void StoreMarkup(Page& page, const QString& markup);
