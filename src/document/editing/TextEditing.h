#pragma once

#include "document/Page.h"
#include "document/TextPlace.h"
#include "objects/text/Markup.h"
#include "objects/text/TextObject.h"

// What the commands for text frames do. Each call that changes something is one step to undo.

// The current object, when it is a text frame.
const CTextObject* ShownText(const Page& page);
// Some words of a text frame, where somebody has marked any.
using MarkedWords = std::optional<TextPlace>;
// Whether the commands for letters can change that of the object's letters, and where its lines stand.
bool HasLetters(const CDiagramObject& object, LetterPart part);
bool HasSides(const CDiagramObject& object);
// Of whatever text the current object has; of a table, those of the picked cells.
std::optional<LetterStyle> CurrentLetters(const Page& page, const MarkedWords& words = {});
std::optional<ParagraphAlign> CurrentAlignment(const Page& page);

// --- Letters of the marked words, or else of every selected text that isn't locked: all get what the current
// one gets. A frame with marked words of their own look is a marked-up one from then on ---
// An empty face changes nothing, and neither does a size below 1.
void SetTextFace(Page& page, const QString& face, const MarkedWords& words = {});
void SetTextSize(Page& page, int size);
// Bold, Italic or Underline.
void ToggleLetters(Page& page, LetterPart part, const MarkedWords& words = {});
void SetColorOfWords(Page& page, const TextPlace& words, ColorRef color);

// --- Paragraphs of every selected text: all get what the current one gets ---
void AlignText(Page& page, ParagraphAlign alignment, bool hyphenation);
void ToggleVertical(Page& page);
void ToggleParagraphIndent(Page& page);
void ToggleFirstLineIndent(Page& page);
// In line heights, from 0 and from 1 to 3.
void ChangeParagraphSpacing(Page& page, float change);
void SetLineSpacing(Page& page, float spacing);
void ChangeLineSpacing(Page& page, float change);
// Only while the text is shown as paragraphs.
void SetParagraphBullet(Page& page, ListKind kind, int style);

// --- The current text's first letter; without a row to sink there is only the colour to change ---
void SetFirstLetterRows(Page& page, int rows);
void ChangeFirstLetterRows(Page& page, int change);
void ChangeFirstLetter(Page& page, int DropCapStyle::*value, int change);
void ToggleFirstLetterBold(Page& page);
void SetFirstLetterColor(Page& page, ColorRef color);

// --- Where the letters run ---
// Marked-up text stays as it is.
void WrapTextOnPath(Page& page, ArcKind kind);
// Whether a text is selected together with one object that overlaps it.
bool CanWrapAroundPicture(const Page& page);
// The lines of that text leave room for the object. In the upper left corner the object is moved there first.
void WrapTextAroundPicture(Page& page, PictureWrapMode mode);
void StopPictureWrap(Page& page);

// --- Words ---

// Takes back the page's last edit, which made that object, and leaves nothing to bring back.
void ForgetNewObject(Page& page, const ObjectId& object);
// Words that bring their looks take the place of others.
void PasteWords(Page& page, const TextPlace& place, const std::vector<MarkupRun>& words);
// From now on the current text is a marked-up one.
void StoreMarkup(Page& page, const QString& markup);
