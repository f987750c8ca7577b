#include "commands/TextCommands.h"

#include <QColorDialog>

#include "commands/ToolCommand.h"
#include "controls/KeptColours.h"
#include "dialogs/text/CharMap.h"
#include "dialogs/text/HtmlTextDlg.h"
#include "dialogs/text/SpellCheckDlg.h"
#include "dialogs/text/TextArtChooser.h"
#include "dialogs/text/TextDialogs.h"
#include "document/editing/TableEditing.h"
#include "document/editing/TextEditing.h"
#include "platform/Settings.h"
#include "platform/SymbolFonts.h"
#include "view/InplaceEditor.h"
#include "view/tools/PlacingTool.h"

namespace {

void OnWordArt(Workspace& workspace) {
  const std::optional<TextArtLook> look = ChooseTextArtLook(workspace.Window());
  if (!look) return;
  workspace.View().ResetToolState();
  PlaceTextArt(workspace.ActivePage(), *look, NewPlace::Near({100, 100}));
  workspace.View().ScrollToSelection();
}

void OnSymbolCharacter(Workspace& workspace) {
  const std::optional<SymbolCharacter> chosen = CXCharMap::Choose(workspace.Window());
  if (!chosen) return;
  // The same sign in the text's own font, which goes on behind it.
  if (!CInplaceEditor::Insert(SymbolText(chosen->face, static_cast<char16_t>(chosen->code))))
    TakeUp(workspace.View(), CSymbolObject(chosen->face, chosen->code, {}));
}

void OnFontName(Workspace& workspace) {
  const MarkedWords words = CInplaceEditor::Marked();
  const std::optional<LetterStyle> letters = CInplaceEditor::Letters(workspace.ActivePage());
  if (!letters) return;
  QString face = letters->m_faceName;
  if (!ChooseFontFace(workspace.Window(), face)) return;
  if (!CInplaceEditor::ChangeNext([&](MarkupLook& look) { look.face = face; }))
    SetTextFace(workspace.ActivePage(), face, words);
}

template <LetterPart part, bool MarkupLook::*flag>
void OnLetters(Workspace& workspace) {
  if (CInplaceEditor::ChangeNext([](MarkupLook& look) { look.*flag = !(look.*flag); })) return;
  Page& page = workspace.ActivePage();
  if (const std::optional<LetterStyle> shown = CInplaceEditor::Letters(page, part))
    ToggleLetters(page, part, CInplaceEditor::Marked(), *shown);
}

void OnHtmlText(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const CTextObject* text = ShownText(page);
  if (!text) return;
  QString markup = text->Markup();
  const Font plain{text->m_faceName, text->m_fontSize};
  if (CHTMLTextDlg::Edit(workspace.Window(), ToQFont(plain), QColor(text->TextColor()), markup))
    StoreMarkup(page, markup);
}

// Means the whole text, and tells so whoever has marked some of its words.
template <auto edit, auto... how>
void Edit(Workspace& workspace) {
  CInplaceEditor::EditWholeText(workspace, [](Page& page) { edit(page, how...); });
}

void OnFontSize(Workspace& workspace) {
  const MarkedWords words = CInplaceEditor::MarkedForSize();
  const std::optional<LetterStyle> letters = CInplaceEditor::Letters(workspace.ActivePage());
  if (!letters) return;
  int size = qRound(letters->m_fontSize);
  if (ChooseTextSize(workspace.Window(), size) && !CInplaceEditor::SizeNext(size))
    SetTextSize(workspace.ActivePage(), size, words);
}

void OnFirstLetterColor(Workspace& workspace) {
  const CTextObject* text = ShownText(workspace.ActivePage(), HasSunkLetter);
  if (!text) return;
  QColorDialog dialog(ToQColor(text->m_dropCapColor, 255), workspace.Window());
  bool isChosen = false;
  QObject::connect(&dialog, &QColorDialog::currentColorChanged, &dialog, [&] { isChosen = true; });
  if (RunColourDialog(dialog) && isChosen)
    SetFirstLetterColor(workspace.ActivePage(), FromQColor(dialog.selectedColor()));
}

// --- What is shown checked: the same text says it that a switch would ask ---

template <TextTest canTake, auto member>
bool Has(const Workspace& workspace) {
  const CTextObject* text = ShownText(workspace.View().ActivePage(), canTake);
  return text && text->*member;
}

bool IsVertical(const Workspace& workspace) {
  const CTextObject* text = ShownText(workspace.View().ActivePage(), IsPlainText);
  return text && !text->HasLines();
}

template <auto member, auto value>
bool HasLinesWith(const Workspace& workspace) {
  const CTextObject* text = ShownText(workspace.View().ActivePage(), HasLines);
  return text && text->*member == value;
}

template <bool LetterStyle::*member, LetterPart part>
bool AreLetters(const Workspace& workspace) {
  const std::optional<LetterStyle> letters = CInplaceEditor::Letters(workspace.View().ActivePage(), part);
  return letters && (*letters).*member;
}

template <ListKind kind, int style>
bool HasMarks(const Workspace& workspace) {
  const CTextObject* text = ShownText(workspace.View().ActivePage(), HasLines);
  return text && text->m_listOn && text->m_listKind == kind && text->m_listStyle == style;
}

bool IsDividedLeft(const Workspace& workspace) {
  const CTextObject* text = ShownText(workspace.View().ActivePage(), HasLines);
  return text && text->m_alignment == ParagraphAlign::Left && text->m_hyphenation;
}

template <ParagraphAlign alignment>
bool IsAligned(const Workspace& workspace) {
  return CurrentAlignment(workspace.View().ActivePage()) == alignment;
}

// --- When there is something to do ---

template <TextTest canTake>
bool IsSelected(const SelectionFacts& facts) {
  return facts.Shown({ObjectKind::Text, canTake});
}
constexpr auto kHasLines = IsSelected<HasLines>;
constexpr auto kHasSunkLetter = IsSelected<HasSunkLetter>;
constexpr auto kCanRunOnPath = IsSelected<CanRunOnPath>;
constexpr auto CanAlign = When::Allows<HasSides, Can::HaveLetters>;
template <LetterPart part>
bool CanChange(const SelectionFacts& facts) {
  return facts.Shown(
      {Can::HaveLetters, [](const CDiagramObject& object) { return HasLetters(object, part); }});
}
constexpr char kNeedsOneLook[] = "For texts whose words all have the same font, size, color and style";
constexpr char kNeedsPicture[] = "Select a text together with a picture that overlaps it";
bool CanWrap(const Workspace& workspace) { return CanWrapAroundPicture(workspace.View().ActivePage()); }

constexpr auto kIsText = When::CanTake<ObjectKind::Text>;

template <int DropCapStyle::*offset, int way>
void MoveFirstLetter(Workspace& workspace) {
  ChangeFirstLetter(workspace.ActivePage(), offset, way * CurrentSettings().firstLetterMoveStep);
}

constexpr Command ForParagraphs(CommandId id, const char* text, const char* prompt, void (*run)(Workspace&)) {
  return {.id = id, .text = text, .prompt = prompt, .run = run, .enabled = kHasLines};
}
template <ListKind kind, int style>
constexpr Command Marks(CommandId id, const char* text, const char* prompt) {
  Command command = ForParagraphs(id, text, prompt, Edit<SetParagraphBullet, kind, style>);
  command.checked = HasMarks<kind, style>;
  return command;
}
template <int style>
constexpr Command Numbers(CommandId id, const char* text) {
  return Marks<ListKind::Numbers, style>(
      id, text, style <= 2 ? "Number the paragraphs" : "Letters before the paragraphs");
}
template <int style>
constexpr Command Sign(CommandId id, const char* text) {
  return Marks<ListKind::Signs, style>(id, text, "Put this sign before each paragraph");
}
template <int rows>
constexpr Command Sinks(CommandId id, const char* text) {
  Command command = ForParagraphs(
      id, text,
      rows == 0 ? "The first letter is like the others" : "The first letter reaches over so many lines",
      Edit<SetFirstLetterRows, rows>);
  command.checked = HasLinesWith<&CTextObject::m_dropCapLines, rows>;
  return command;
}

constexpr Command kCommands[] = {
    {.id = CommandId::TextTool,
     .text = "Text",
     .prompt = "Write a text",
     .words = "add text box write",
     .icon = "draw-text",
     .run = UseTool<ToolId::Text>,
     .checked = IsToolInUse<ToolId::Text>},
    {.id = CommandId::WordArt,
     .text = "Word Art",
     .prompt = "Write a text as a drawing",
     .icon = "insert-text-frame",
     .run = OnWordArt},
    {.id = CommandId::FontName,
     .text = "Font Name",
     .prompt = "Choose the font",
     .icon = "gtk-select-font",
     .keys = "Ctrl+Shift+F",
     .run = OnFontName,
     .enabled = CanChange<LetterPart::Font>},
    {.id = CommandId::FontSize,
     .text = "Size",
     .prompt = "Choose the font size",
     .words = "bigger larger smaller letters text headline",
     .icon = "format-font-size-more",
     .keys = "Ctrl+Shift+P",
     .run = OnFontSize,
     .enabled = CanChange<LetterPart::Font>},
    {.id = CommandId::Bold,
     .text = "Bold",
     .prompt = "Bold letters",
     .icon = "format-text-bold",
     .keys = "Ctrl+Shift+B",
     .run = OnLetters<LetterPart::Bold, &MarkupLook::bold>,
     .enabled = CanChange<LetterPart::Bold>,
     .checked = AreLetters<&LetterStyle::m_bold, LetterPart::Bold>},
    {.id = CommandId::Italic,
     .text = "Italic",
     .prompt = "Italic letters",
     .icon = "format-text-italic",
     .keys = "Ctrl+Shift+I",
     .run = OnLetters<LetterPart::Italic, &MarkupLook::italic>,
     .enabled = CanChange<LetterPart::Italic>,
     .checked = AreLetters<&LetterStyle::m_italic, LetterPart::Italic>},
    {.id = CommandId::Underline,
     .text = "Underline",
     .prompt = "Underlined letters",
     .icon = "format-text-underline",
     .keys = "Ctrl+Shift+U",
     .run = OnLetters<LetterPart::Underline, &MarkupLook::underline>,
     .enabled = CanChange<LetterPart::Underline>,
     .checked = AreLetters<&LetterStyle::m_underline, LetterPart::Underline>},
    {.id = CommandId::TextLeft,
     .text = "Left",
     .prompt = "Lines begin at the left edge",
     .icon = "format-justify-left",
     .keys = "Ctrl+Shift+L",
     .run = Edit<AlignText, ParagraphAlign::Left, false>,
     .enabled = CanAlign,
     .checked = IsAligned<ParagraphAlign::Left>},
    {.id = CommandId::TextCenter,
     .text = "Center",
     .prompt = "Lines stand in the middle",
     .icon = "format-justify-center",
     .keys = "Ctrl+Shift+C",
     .run = Edit<AlignText, ParagraphAlign::Centre, false>,
     .enabled = CanAlign,
     .checked = IsAligned<ParagraphAlign::Centre>},
    {.id = CommandId::TextRight,
     .text = "Right",
     .prompt = "Lines end at the right edge",
     .icon = "format-justify-right",
     .keys = "Ctrl+Shift+R",
     .run = Edit<AlignText, ParagraphAlign::Right, false>,
     .enabled = CanAlign,
     .checked = IsAligned<ParagraphAlign::Right>},
    {.id = CommandId::Justify,
     .text = "Justify",
     .prompt = "Lines fill the whole width",
     .icon = "format-justify-fill",
     .keys = "Ctrl+Shift+J",
     .run = Edit<AlignText, ParagraphAlign::Justify, false>,
     .enabled = kHasLines,
     .checked = HasLinesWith<&CTextObject::m_alignment, ParagraphAlign::Justify>},
    {.id = CommandId::HyphenateLeft,
     .text = "Left and Hyphenation",
     .prompt = "Lines begin at the left edge; long words are divided",
     .run = Edit<AlignText, ParagraphAlign::Left, true>,
     .enabled = kHasLines,
     .checked = IsDividedLeft},
    {.id = CommandId::HyphenateJustified,
     .text = "Hyphenation Justify",
     .prompt = "Lines fill the whole width; long words are divided",
     .run = Edit<AlignText, ParagraphAlign::HyphenatedJustify, false>,
     .enabled = kHasLines,
     .checked = HasLinesWith<&CTextObject::m_alignment, ParagraphAlign::HyphenatedJustify>},
    {.id = CommandId::TextTop,
     .text = "Align top",
     .prompt = "Put the text at the top",
     .icon = "format-align-vertical-top",
     .run = Edit<AlignTextToTop>,
     .enabled = kHasLines},
    {.id = CommandId::TextMiddle,
     .text = "Align middle",
     .prompt = "Put the text in the middle",
     .icon = "format-align-vertical-center",
     .run = Edit<AlignText, ParagraphAlign::Middle, false>,
     .enabled = kHasLines},
    {.id = CommandId::TextBottom,
     .text = "Align bottom",
     .prompt = "Put the text at the bottom",
     .icon = "format-align-vertical-bottom",
     .run = Edit<AlignText, ParagraphAlign::Bottom, false>,
     .enabled = kHasLines},
    {.id = CommandId::VerticalText,
     .text = "Vertical",
     .prompt = "Write from top to bottom",
     .whyDisabled = kNeedsOneLook,
     .icon = "format-text-direction-vertical",
     .run = Edit<ToggleVertical>,
     .enabled = IsSelected<IsPlainText>,
     .checked = IsVertical},
    {.id = CommandId::FirstLineIndent,
     .text = "First Line Indent",
     .prompt = "Indent the first line of each paragraph",
     .icon = "first-line-indent",
     .run = Edit<ToggleFirstLineIndent>,
     .enabled = kHasLines,
     .checked = Has<HasLines, &CTextObject::m_firstLineIndentOn>},
    {.id = CommandId::ParagraphIndent,
     .text = "Paragraph Indent",
     .prompt = "Indent whole paragraphs",
     .icon = "paragraph-indent",
     .run = Edit<ToggleParagraphIndent>,
     .enabled = kHasLines,
     .checked = Has<HasLines, &CTextObject::m_paragraphIndentOn>},
    {.id = CommandId::IncreaseParagraphSpace,
     .text = "Increase Paragraph Space",
     .prompt = "Move paragraphs apart",
     .icon = "distribute-vertical-margin",
     .run = Edit<ChangeParagraphSpacing, 1.f>,
     .enabled = kHasLines},
    {.id = CommandId::DecreaseParagraphSpace,
     .text = "Decrease Paragraph Space",
     .prompt = "Move paragraphs together",
     .run = Edit<ChangeParagraphSpacing, -1.f>,
     .enabled = kHasLines},
    {.id = CommandId::LineSpacing10,
     .text = "1.0",
     .prompt = "Lines follow closely",
     .icon = "format-line-spacing-normal",
     .run = Edit<SetLineSpacing, 1.f>,
     .enabled = kHasLines,
     .checked = HasLinesWith<&CTextObject::m_lineSpacing, 1.f>},
    {.id = CommandId::LineSpacing15,
     .text = "1.5",
     .prompt = "Half a line between lines",
     .run = Edit<SetLineSpacing, 1.5f>,
     .enabled = kHasLines,
     .checked = HasLinesWith<&CTextObject::m_lineSpacing, 1.5f>},
    {.id = CommandId::LineSpacing20,
     .text = "2.0",
     .prompt = "One line between lines",
     .icon = "format-line-spacing-double",
     .run = Edit<SetLineSpacing, 2.f>,
     .enabled = kHasLines,
     .checked = HasLinesWith<&CTextObject::m_lineSpacing, 2.f>},
    {.id = CommandId::LineSpacing25,
     .text = "2.5",
     .prompt = "One and a half lines between lines",
     .run = Edit<SetLineSpacing, 2.5f>,
     .enabled = kHasLines,
     .checked = HasLinesWith<&CTextObject::m_lineSpacing, 2.5f>},
    {.id = CommandId::LineSpacing30,
     .text = "3.0",
     .prompt = "Two lines between lines",
     .icon = "format-line-spacing-triple",
     .run = Edit<SetLineSpacing, 3.f>,
     .enabled = kHasLines,
     .checked = HasLinesWith<&CTextObject::m_lineSpacing, 3.f>},
    {.id = CommandId::IncreaseLineSpacing,
     .text = "Increase line spacing",
     .prompt = "Move lines apart",
     .icon = "text_line_spacing",
     .run = Edit<ChangeLineSpacing, 0.5f>,
     .enabled = kHasLines},
    {.id = CommandId::DecreaseLineSpacing,
     .text = "Decrease line spacing",
     .prompt = "Move lines together",
     .run = Edit<ChangeLineSpacing, -0.5f>,
     .enabled = kHasLines},
    {.id = CommandId::NumberBullet,
     .text = "Number bullet",
     .prompt = "Number the paragraphs",
     .words = "numbering numbered list",
     .icon = "format-list-ordered",
     .run = Edit<ToggleParagraphBullet, ListKind::Numbers, 1>,
     .enabled = kHasLines,
     .checked = HasMarks<ListKind::Numbers, 1>},
    {.id = CommandId::Bullet,
     .text = "Bullet",
     .prompt = "Put a sign before each paragraph",
     .words = "bulleted list points",
     .icon = "format-list-unordered",
     .run = Edit<ToggleParagraphBullet, ListKind::Signs, 2>,
     .enabled = kHasLines,
     .checked = HasMarks<ListKind::Signs, 2>},
    {.id = CommandId::NoBullet,
     .text = "No Bullet",
     .prompt = "Paragraphs without signs",
     .run = Edit<SetParagraphBullet, ListKind::None, 0>,
     .enabled = kHasLines},
    Numbers<1>(CommandId::NumberWithPoint, "1."),
    Numbers<2>(CommandId::NumberWithBracket, "1)"),
    Numbers<3>(CommandId::LetterWithPoint, "A."),
    Numbers<4>(CommandId::LetterWithBracket, "a)"),
    Sign<1>(CommandId::BulletSquare, "Square"),
    Sign<2>(CommandId::BulletCircle, "Circle"),
    Sign<3>(CommandId::BulletDiamond, "Diamond"),
    Sign<4>(CommandId::BulletUpperShadowSquare, "Upper Shadow Square"),
    Sign<5>(CommandId::BulletCombinedDiamond, "Combined Diamond"),
    Sign<6>(CommandId::BulletStar, "Star"),
    Sign<7>(CommandId::BulletArrowhead, "Arrowhead"),
    Sign<8>(CommandId::BulletTick, "Tick"),
    Sign<9>(CommandId::BulletFinger, "Finger"),
    Sign<10>(CommandId::BulletFivePointStar, "Five-point Star"),
    Sign<11>(CommandId::BulletSmile, "Smile Face"),
    Sign<12>(CommandId::BulletSmallCircle, "Small Circle"),
    Sign<13>(CommandId::BulletLowerShadowSquare, "Down Shadow Square"),
    Sign<14>(CommandId::BulletNarrowDiamond, "Narrow Diamond"),
    Sign<15>(CommandId::BulletHyphen, "Hyphenation"),
    Sign<16>(CommandId::BulletGreater, "Greater"),
    Sinks<0>(CommandId::SinkNoRow, "No Sink"),
    Sinks<1>(CommandId::Sink1Row, "1 Row"),
    Sinks<2>(CommandId::Sink2Rows, "2 Rows"),
    Sinks<3>(CommandId::Sink3Rows, "3 Rows"),
    Sinks<4>(CommandId::Sink4Rows, "4 Rows"),
    Sinks<5>(CommandId::Sink5Rows, "5 Rows"),
    {.id = CommandId::SinkMoreRows,
     .text = "Increase first letter sinking rows",
     .prompt = "The first letter reaches over one more line",
     .run = Edit<ChangeFirstLetterRows, 1>,
     .enabled = kHasLines},
    {.id = CommandId::SinkFewerRows,
     .text = "Decrease first letter sinking rows",
     .prompt = "The first letter reaches over one line less",
     .run = Edit<ChangeFirstLetterRows, -1>,
     .enabled = kHasLines},
    {.id = CommandId::FirstLetterColor,
     .text = "First Letter Color",
     .prompt = "Choose the color of the first letter",
     .icon = "format-text-color",
     .run = OnFirstLetterColor,
     .enabled = kHasSunkLetter},
    {.id = CommandId::FirstLetterBold,
     .text = "First Letter Bold",
     .prompt = "A bold first letter",
     .run = Edit<ToggleFirstLetterBold>,
     .enabled = kHasSunkLetter,
     .checked = Has<HasSunkLetter, &CTextObject::m_dropCapBold>},
    {.id = CommandId::FirstLetterLarger,
     .text = "Increase First Letter Font Size",
     .prompt = "A larger first letter",
     .run = Edit<ChangeFirstLetter, &DropCapStyle::m_dropCapSizeDelta, 2>,
     .enabled = kHasSunkLetter},
    {.id = CommandId::FirstLetterSmaller,
     .text = "Decrease First Letter Font Size",
     .prompt = "A smaller first letter",
     .run = Edit<ChangeFirstLetter, &DropCapStyle::m_dropCapSizeDelta, -2>,
     .enabled = kHasSunkLetter},
    {.id = CommandId::FirstLetterWiderGap,
     .text = "Increase First Letter Gap",
     .prompt = "More room after the first letter",
     .run = Edit<ChangeFirstLetter, &DropCapStyle::m_dropCapGap, 2>,
     .enabled = kHasSunkLetter},
    {.id = CommandId::FirstLetterNarrowerGap,
     .text = "Decrease First Letter Gap",
     .prompt = "Less room after the first letter",
     .run = Edit<ChangeFirstLetter, &DropCapStyle::m_dropCapGap, -2>,
     .enabled = kHasSunkLetter},
    {.id = CommandId::FirstLetterUp,
     .text = "Move First Letter Up",
     .prompt = "Move the first letter up",
     .run = MoveFirstLetter<&DropCapStyle::m_dropCapOffsetY, -1>,
     .enabled = kHasSunkLetter},
    {.id = CommandId::FirstLetterDown,
     .text = "Move First Letter Down",
     .prompt = "Move the first letter down",
     .run = MoveFirstLetter<&DropCapStyle::m_dropCapOffsetY, 1>,
     .enabled = kHasSunkLetter},
    {.id = CommandId::FirstLetterLeft,
     .text = "Move First Letter Left",
     .prompt = "Move the first letter to the left",
     .run = MoveFirstLetter<&DropCapStyle::m_dropCapOffsetX, -1>,
     .enabled = kHasSunkLetter},
    {.id = CommandId::FirstLetterRight,
     .text = "Move First Letter Right",
     .prompt = "Move the first letter to the right",
     .run = MoveFirstLetter<&DropCapStyle::m_dropCapOffsetX, 1>,
     .enabled = kHasSunkLetter},
    {.id = CommandId::WrapUpperLeft,
     .text = "Upper Left Corner",
     .prompt = "The picture stands in the upper left corner of the text",
     .whyDisabled = kNeedsPicture,
     .icon = "text-wrap",
     .run = Edit<WrapTextAroundPicture, PictureWrapMode::UpperLeft>,
     .available = CanWrap},
    {.id = CommandId::WrapMiddleLeft,
     .text = "Middle Left",
     .prompt = "The picture stands left in the text",
     .whyDisabled = kNeedsPicture,
     .run = Edit<WrapTextAroundPicture, PictureWrapMode::MiddleLeft>,
     .available = CanWrap},
    {.id = CommandId::WrapMiddleRight,
     .text = "Middle Right",
     .prompt = "The picture stands right in the text",
     .whyDisabled = kNeedsPicture,
     .run = Edit<WrapTextAroundPicture, PictureWrapMode::MiddleRight>,
     .available = CanWrap},
    {.id = CommandId::WrapCenter,
     .text = "Center",
     .prompt = "The picture stands in the middle of the text",
     .whyDisabled = kNeedsPicture,
     .run = Edit<WrapTextAroundPicture, PictureWrapMode::Centre>,
     .available = CanWrap},
    {.id = CommandId::NoWrap,
     .text = "No Wrap",
     .prompt = "The text runs over the picture",
     .run = Edit<StopPictureWrap>,
     .enabled = IsSelected<IsRoundPicture>},
    {.id = CommandId::ArcClockwise,
     .text = "Arc Clockwise",
     .prompt = "Write along an arc, clockwise",
     .whyDisabled = kNeedsOneLook,
     .run = Edit<WrapTextOnPath, ArcKind::ArcClockwise>,
     .enabled = kCanRunOnPath},
    {.id = CommandId::ArcCounterclockwise,
     .text = "Arc Counterclockwise",
     .prompt = "Write along an arc, counterclockwise",
     .whyDisabled = kNeedsOneLook,
     .run = Edit<WrapTextOnPath, ArcKind::ArcAnticlockwise>,
     .enabled = kCanRunOnPath},
    {.id = CommandId::SemicircleClockwise,
     .text = "Semi-Circle Clockwise",
     .prompt = "Write along a half circle, clockwise",
     .whyDisabled = kNeedsOneLook,
     .run = Edit<WrapTextOnPath, ArcKind::HalfCircleClockwise>,
     .enabled = kCanRunOnPath},
    {.id = CommandId::SemicircleCounterclockwise,
     .text = "Semi-Circle Counterclockwise",
     .prompt = "Write along a half circle, counterclockwise",
     .whyDisabled = kNeedsOneLook,
     .run = Edit<WrapTextOnPath, ArcKind::HalfCircleAnticlockwise>,
     .enabled = kCanRunOnPath},
    {.id = CommandId::TextOnCircle,
     .text = "Circle",
     .prompt = "Write round a circle",
     .whyDisabled = kNeedsOneLook,
     .icon = "draw-circle",
     .run = Edit<WrapTextOnPath, ArcKind::CircleClockwise>,
     .enabled = kCanRunOnPath},
    {.id = CommandId::NoTextPath,
     .text = "No Wrap",
     .prompt = "Write straight lines again",
     .run = Edit<WrapTextOnPath, ArcKind::None>,
     .enabled = IsSelected<IsOnPath>},
    {.id = CommandId::FormattedText,
     .text = "Convert to HTML Format",
     .prompt = "Edit the text with fonts and colors of its own",
     .icon = "viewhtml",
     .run = OnHtmlText,
     .enabled = kIsText},
    {.id = CommandId::SymbolCharacter,
     .text = "Symbol Character",
     .prompt = "Insert a character from the character map",
     .words = "emoji smiley special character",
     .icon = "character-set",
     .run = OnSymbolCharacter},
    {.id = CommandId::SpellCheck,
     .text = "Spell Check",
     .prompt = "Look for misspelled words",
     .words = "proofread dictionary typo",
     .icon = "tools-check-spelling",
     .run = CSpellCheckDlg::ShowFor},
};

}  // namespace

std::span<const Command> TextCommands() { return kCommands; }
