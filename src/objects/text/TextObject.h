#pragma once

#include "objects/base/DiagramObject.h"
#include "objects/text/LetterStyle.h"
#include "objects/text/PlacedText.h"

enum class TextMode : int { Paragraphs = 1, ArcText = 2, Html = 3 };

enum class ArcKind : int {
  None = 0,
  ArcClockwise = 1,
  ArcAnticlockwise = 2,
  HalfCircleClockwise = 3,
  HalfCircleAnticlockwise = 4,
  CircleClockwise = 5,
  CircleAnticlockwise = 6,
};

// Middle and Bottom are laid out like Left.
enum class ParagraphAlign : int {
  Left = 0,
  Centre = 1,
  Right = 2,
  Middle = 4,
  Bottom = 8,
  Justify = 72,
  HyphenatedJustify = 73,
};

enum class ListKind : int { None = 0, Numbers = 1, Signs = 2 };

enum class PictureWrapMode : int { None = 0, UpperLeft = 1, Centre = 2, MiddleRight = 3, MiddleLeft = 4 };

struct ParagraphStyle {
  ParagraphAlign m_alignment = ParagraphAlign::Left;
  bool m_hyphenation = false;    // of left-aligned text
  int m_fewestDivided = 0;       // letters that each part of a divided word has at least
  float m_lineSpacing = 1;       // 1 to 3 line heights
  float m_paragraphSpacing = 0;  // more for each paragraph, in line heights
  bool m_paragraphSpacingOn = true;
  // Marked-up text of older files has that space below empty lines, too, and raised letters as bold as the
  // frame's own.
  bool m_olderMarkup = false;
  bool m_paragraphIndentOn = false;
  int m_paragraphIndent = 0;
  bool m_firstLineIndentOn = false;
  bool m_listOn = false;
  ListKind m_listKind = ListKind::None;
  int m_listStyle = 0;  // 1 to 4 for numbers, 1 to 16 for signs

  TextAlign Side() const {
    return m_alignment == ParagraphAlign::Centre  ? TextAlign::Centre
           : m_alignment == ParagraphAlign::Right ? TextAlign::Far
                                                  : TextAlign::Near;
  }
  bool operator==(const ParagraphStyle&) const = default;
};

// The first letter, large, over the first lines.
struct DropCapStyle {
  int m_dropCapLines = 0;  // 1 to 5; it covers one more
  ColorRef m_dropCapColor = 0;
  bool m_dropCapBold = false;
  // Added to what follows from the lines.
  int m_dropCapSizeDelta = 0;
  int m_dropCapOffsetX = 0;
  int m_dropCapOffsetY = 0;
  int m_dropCapGap = 0;

  bool operator==(const DropCapStyle&) const = default;
};

// What the lines leave to a picture.
struct PictureRoom {
  PictureWrapMode mode = PictureWrapMode::None;
  Rect rect = {};
  // What the rectangle follows; empty where that stands by itself, as in old files.
  ObjectId picture = {};

  bool operator==(const PictureRoom&) const = default;
};

// How large letters and lines are.
struct TextMeasure {
  float letters = 1;
  int line = 0;

  bool operator==(const TextMeasure&) const = default;
};

// A frame of text: paragraphs, letters along an arc or a marked-up text. Lines that the frame has no room for
// go on below it.
class CTextObject final : public CDiagramObject,
                          public LetterStyle,
                          public ParagraphStyle,
                          public DropCapStyle {
public:
  // What the plain record holds; of longer texts the closing text has all. Drawings from elsewhere bring no
  // longer ones into one frame.
  static constexpr int kLongestText = 4095;

  // With the font that the settings give new texts.
  CTextObject();

  // Lines end in CR LF; a marked-up text is a whole HTML document.
  QString m_text;
  TextMode m_textMode = TextMode::Paragraphs;
  ArcKind m_arcKind = ArcKind::None;
  // Of the frame. Letters were once put on an arc at its upper left, and stay there.
  bool m_arcInMiddle = false;
  bool m_vertical = false;
  bool m_frameBorder = false;
  // Of a group each member has a room, which is that of the whole group.
  std::vector<PictureRoom> m_pictures;
  // What the user gave a frame that its text made taller, and how tall that is. Another height than that is
  // the user's again. Nothing was given to one that a click made.
  int m_givenHeight = 0;
  int m_grownHeight = 0;
  // A text that was resized with its group is laid out as before and then brought to its size: so each line
  // keeps its words. Another measure than the resized one is the user's again.
  TextMeasure m_givenMeasure;
  TextMeasure m_resizedMeasure;
  // The longest line of a frame that was just as wide when all its words were deleted, for those written
  // next. No file knows it.
  int m_emptiedLine = 0;

  std::vector<ObjectLetters> Letters() override { return {{this}}; }
  // An arc grows about its middle where more or larger letters have no room on it, and gives that back.
  void ChangeLetters(const std::function<void()>& change) override;
  std::vector<ObjectText> Texts() const override;
  bool ReplaceWords(const TextId& text, qsizetype start, qsizetype length, const QString& words) override;
  // Its words with the looks that they have, whether or not it is a marked-up text yet.
  QString Markup() const;
  // From now on the words themselves say which of them are bold, and the frame's letters only how marks look.
  void SetMarkup(const QString& markup);
  TextOnPage PlaceText(const TextId& text) const override;
  ParagraphStyle& Paragraphs() { return *this; }
  const ParagraphStyle& Paragraphs() const { return *this; }

  std::unique_ptr<CDiagramObject> Clone() const override;
  void CorrectValues() override;
  void SetContent(const QString& text) override { m_text = text; }

  std::vector<ObjectId*> Joins() override;
  void FollowJoined(const ObjectLookup& page) override;
  void JoinCopies(const CDiagramObject& original, const QHash<ObjectId, ObjectId>& copies) override;

  // Also on lines that the frame has no room for.
  bool HitTest(PointF point, float reach = 0) const override;
  RectF SeenIn(const QTransform& fromPage) const override;
  PointF Pivot() const override;
  // From the first word of each line to its last; the rest of the frame is empty.
  bool ShowsAt(PointF point, float reach = 0) const override;

  void Render(Canvas& canvas, const ObjectLookup& page) const override;
  void DrawEffect(Canvas& canvas, const ObjectLookup& page) const override { Render(canvas, page); }
  void AddShapePath(VectorPath& path, const RectF& box) const override;

  // Paragraphs, plain or marked up: neither vertical nor bent.
  bool HasLines() const {
    return m_textMode == TextMode::Html || (m_textMode == TextMode::Paragraphs && !m_vertical);
  }
  // The letters as they are set, in the text's own colour.
  Font TextFont() const;
  Argb TextColor() const { return ToArgb(m_outlineColor); }
  // The frame is as tall as the user made it, or as its lines need. Every edit step does this: call it only
  // to know the size before.
  void GrowToText();
  // Makes the frame just as wide as its longest line, if it broke none. The aligned side stays.
  void EndWithLines();
  // A frame that was just as wide as its longest line becomes as wide as that is now, as far as the page
  // reaches: words of drawings and of clicks, which know no frames, stay on their lines.
  void KeepLinesWhole(const CTextObject& before, int pageWidth);
  TextMeasure Measure() const;
  // What the lines are laid out for, to be given back when letters and frame were resized together.
  TextMeasure GivenMeasure() const { return m_resizedMeasure == Measure() ? m_givenMeasure : Measure(); }
  void KeepLinesOf(TextMeasure given);
  // What "First Line Indent" moves lines by.
  int FirstLineIndent() const;

protected:
  std::span<const TransformStep> TransformOrder() const override { return {}; }
  RectF PaintedArea() const override;
  void SetWords(const TextId& text, const QString& words) override;
  void ResetForNewCopy() override;

private:
  // All that paragraphs are laid out by.
  struct LayoutInput {
    QString text;
    TextMode mode;
    LetterStyle letters;
    ParagraphStyle paragraphs;
    DropCapStyle dropCap;
    std::vector<PictureRoom> pictures;
    ColorRef color;
    TextMeasure given;
    int left, top, right;

    bool operator==(const LayoutInput&) const = default;
  };
  // Copies start without it, since their fields are about to change.
  struct LaidOut {
    LaidOut() = default;
    LaidOut(const LaidOut&) {}

    std::once_flag once;
    PlacedText text;
    // What GrowToText() laid out serves the page, too, if nothing else changes.
    std::optional<LayoutInput> grownFor;
    PlacedText grown;
  };

  CTextObject(const CTextObject&) = default;
  LayoutInput Input() const;
  // What is grouped with a picture is part of it, such as a caption.
  void JoinGroups(const ObjectLookup& page);
  void TakeRooms(const ObjectLookup& page);
  // Words go on beside a picture that comes to the other side of the text.
  void TakeSides(const std::vector<PictureRoom>& before);
  // How long the longest line is, in letters of that size.
  int LongestLine(float letters) const;
  // The aligned side stays.
  void ChangeWidth(int width);
  PlacedText LayOut() const;
  PlacedText LayOutAsGiven() const;
  // Not turned, and without the way that a shadow moves the letters.
  const PlacedText& Placed(PlacedText& fresh) const;
  bool IsOnLine(PointF point, float reach) const;
  // The frame where that shows, else its words; page units both, not turned.
  RectF SeenBox() const;
  // Text in the middle turns about its centre, other text about the lower left corner.
  mutable LaidOut m_laidOut;
  // Of the frame in which the pictures took their rooms, twice as far.
  std::optional<int> m_middleOfRooms;
};
