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
#include "view/tools/TableTexts.h"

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
  if (CInplaceEditor::ChangeNext([&](MarkupLook& look) { look.face = face; })) return;
  SetTextFace(workspace.ActivePage(), face, words);
  TellSharedFont(workspace);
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
constexpr auto CanAlign = When::Allows<HasSides, Can::HaveLetters>;
template <LetterPart part>
bool CanChange(const SelectionFacts& facts) {
  return facts.Shown(
      {Can::HaveLetters, [](const CDiagramObject& object) { return HasLetters(object, part); }});
}
constexpr char kNeedsOneLook[] = "For texts whose words all have the same font, size, color and style";
bool CanWrap(const Workspace& workspace) { return CanWrapAroundPicture(workspace.View().ActivePage()); }

constexpr auto kIsText = When::CanTake<ObjectKind::Text>;

template <int DropCapStyle::*offset, int way>
void MoveFirstLetter(Workspace& workspace) {
  ChangeFirstLetter(workspace.ActivePage(), offset, way * CurrentSettings().firstLetterMoveStep);
}

constexpr Command ForParagraphs(CommandId id, const char* text, const char* prompt, void (*run)(Workspace&),
                                const char* icon = "") {
  return {.id = id, .text = text, .prompt = prompt, .icon = icon, .run = run, .enabled = kHasLines};
}

constexpr Command ForSunkLetters(CommandId id, const char* text, const char* prompt, void (*run)(Workspace&),
                                 const char* icon = "") {
  return {.id = id, .text = text, .prompt = prompt, .icon = icon, .run = run, .enabled = kHasSunkLetter};
}

template <float spacing>
constexpr Command Spaces(CommandId id, const char* text, const char* prompt, const char* icon = "") {
  Command command = ForParagraphs(id, text, prompt, Edit<SetLineSpacing, spacing>, icon);
  command.checked = HasLinesWith<&CTextObject::m_lineSpacing, spacing>;
  return command;
}

template <PictureWrapMode mode>
constexpr Command Wraps(CommandId id, const char* text, const char* prompt, const char* icon = "") {
  return {.id = id,
          .text = text,
          .prompt = prompt,
          .whyDisabled = "Select a text together with a picture that overlaps it",
          .icon = icon,
          .run = Edit<WrapTextAroundPicture, mode>,
          .available = CanWrap};
}

template <ArcKind kind>
constexpr Command RunsAlong(CommandId id, const char* text, const char* prompt, const char* icon = "") {
  return {.id = id,
          .text = text,
          .prompt = prompt,
          .whyDisabled = kNeedsOneLook,
          .icon = icon,
          .run = Edit<WrapTextOnPath, kind>,
          .enabled = IsSelected<CanRunOnPath>};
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
     .words = "add text box write caption",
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
    ForParagraphs(CommandId::TextTop, "Align top", "Put the text at the top", Edit<AlignTextToTop>,
                  "format-align-vertical-top"),
    ForParagraphs(CommandId::TextMiddle, "Align middle", "Put the text in the middle",
                  Edit<AlignText, ParagraphAlign::Middle, false>, "format-align-vertical-center"),
    ForParagraphs(CommandId::TextBottom, "Align bottom", "Put the text at the bottom",
                  Edit<AlignText, ParagraphAlign::Bottom, false>, "format-align-vertical-bottom"),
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
    ForParagraphs(CommandId::IncreaseParagraphSpace, "Increase Paragraph Space", "Move paragraphs apart",
                  Edit<ChangeParagraphSpacing, 1.f>, "distribute-vertical-margin"),
    ForParagraphs(CommandId::DecreaseParagraphSpace, "Decrease Paragraph Space", "Move paragraphs together",
                  Edit<ChangeParagraphSpacing, -1.f>),
    Spaces<1.f>(CommandId::LineSpacing10, "1.0", "Lines follow closely", "format-line-spacing-normal"),
    Spaces<1.5f>(CommandId::LineSpacing15, "1.5", "Half a line between lines"),
    Spaces<2.f>(CommandId::LineSpacing20, "2.0", "One line between lines", "format-line-spacing-double"),
    Spaces<2.5f>(CommandId::LineSpacing25, "2.5", "One and a half lines between lines"),
    Spaces<3.f>(CommandId::LineSpacing30, "3.0", "Two lines between lines", "format-line-spacing-triple"),
    ForParagraphs(CommandId::IncreaseLineSpacing, "Increase line spacing", "Move lines apart",
                  Edit<ChangeLineSpacing, 0.5f>, "text_line_spacing"),
    ForParagraphs(CommandId::DecreaseLineSpacing, "Decrease line spacing", "Move lines together",
                  Edit<ChangeLineSpacing, -0.5f>),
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
    ForParagraphs(CommandId::NoBullet, "No Bullet", "Paragraphs without signs",
                  Edit<SetParagraphBullet, ListKind::None, 0>),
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
    ForParagraphs(CommandId::SinkMoreRows, "Increase first letter sinking rows",
                  "The first letter reaches over one more line", Edit<ChangeFirstLetterRows, 1>),
    ForParagraphs(CommandId::SinkFewerRows, "Decrease first letter sinking rows",
                  "The first letter reaches over one line less", Edit<ChangeFirstLetterRows, -1>),
    ForSunkLetters(CommandId::FirstLetterColor, "First Letter Color", "Choose the color of the first letter",
                   OnFirstLetterColor, "format-text-color"),
    {.id = CommandId::FirstLetterBold,
     .text = "First Letter Bold",
     .prompt = "A bold first letter",
     .run = Edit<ToggleFirstLetterBold>,
     .enabled = kHasSunkLetter,
     .checked = Has<HasSunkLetter, &CTextObject::m_dropCapBold>},
    ForSunkLetters(CommandId::FirstLetterLarger, "Increase First Letter Font Size", "A larger first letter",
                   Edit<ChangeFirstLetter, &DropCapStyle::m_dropCapSizeDelta, 2>),
    ForSunkLetters(CommandId::FirstLetterSmaller, "Decrease First Letter Font Size", "A smaller first letter",
                   Edit<ChangeFirstLetter, &DropCapStyle::m_dropCapSizeDelta, -2>),
    ForSunkLetters(CommandId::FirstLetterWiderGap, "Increase First Letter Gap",
                   "More room after the first letter",
                   Edit<ChangeFirstLetter, &DropCapStyle::m_dropCapGap, 2>),
    ForSunkLetters(CommandId::FirstLetterNarrowerGap, "Decrease First Letter Gap",
                   "Less room after the first letter",
                   Edit<ChangeFirstLetter, &DropCapStyle::m_dropCapGap, -2>),
    ForSunkLetters(CommandId::FirstLetterUp, "Move First Letter Up", "Move the first letter up",
                   MoveFirstLetter<&DropCapStyle::m_dropCapOffsetY, -1>),
    ForSunkLetters(CommandId::FirstLetterDown, "Move First Letter Down", "Move the first letter down",
                   MoveFirstLetter<&DropCapStyle::m_dropCapOffsetY, 1>),
    ForSunkLetters(CommandId::FirstLetterLeft, "Move First Letter Left", "Move the first letter to the left",
                   MoveFirstLetter<&DropCapStyle::m_dropCapOffsetX, -1>),
    ForSunkLetters(CommandId::FirstLetterRight, "Move First Letter Right",
                   "Move the first letter to the right", MoveFirstLetter<&DropCapStyle::m_dropCapOffsetX, 1>),
    Wraps<PictureWrapMode::UpperLeft>(CommandId::WrapUpperLeft, "Upper Left Corner",
                                      "The picture stands in the upper left corner of the text", "text-wrap"),
    Wraps<PictureWrapMode::MiddleLeft>(CommandId::WrapMiddleLeft, "Middle Left",
                                       "The picture stands left in the text"),
    Wraps<PictureWrapMode::MiddleRight>(CommandId::WrapMiddleRight, "Middle Right",
                                        "The picture stands right in the text"),
    Wraps<PictureWrapMode::Centre>(CommandId::WrapCenter, "Center",
                                   "The picture stands in the middle of the text"),
    {.id = CommandId::NoWrap,
     .text = "No Wrap",
     .prompt = "The text runs over the picture",
     .run = Edit<StopPictureWrap>,
     .enabled = IsSelected<IsRoundPicture>},
    RunsAlong<ArcKind::ArcClockwise>(CommandId::ArcClockwise, "Arc Clockwise",
                                     "Write along an arc, clockwise"),
    RunsAlong<ArcKind::ArcAnticlockwise>(CommandId::ArcCounterclockwise, "Arc Counterclockwise",
                                         "Write along an arc, counterclockwise"),
    RunsAlong<ArcKind::HalfCircleClockwise>(CommandId::SemicircleClockwise, "Semi-Circle Clockwise",
                                            "Write along a half circle, clockwise"),
    RunsAlong<ArcKind::HalfCircleAnticlockwise>(CommandId::SemicircleCounterclockwise,
                                                "Semi-Circle Counterclockwise",
                                                "Write along a half circle, counterclockwise"),
    RunsAlong<ArcKind::CircleClockwise>(CommandId::TextOnCircle, "Circle", "Write round a circle",
                                        "draw-circle"),
    {.id = CommandId::NoTextPath,
     .text = "No Wrap",
     .prompt = "Write straight lines again",
     .run = Edit<WrapTextOnPath, ArcKind::None>,
     .enabled = IsSelected<IsOnPath>},
    {.id = CommandId::FormattedText,
     .text = "Convert to HTML Format",
     .prompt = "Edit the text with fonts and colors of its own",
     .words = "superscript subscript formula",
     .icon = "viewhtml",
     .run = OnHtmlText,
     .enabled = kIsText},
    {.id = CommandId::SymbolCharacter,
     .text = "Symbol Character",
     .prompt = "Insert a character from the character map",
     .words = "emoji smiley special character fraction checkbox",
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
