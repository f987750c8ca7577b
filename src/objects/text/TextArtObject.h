#pragma once

#include "objects/base/DiagramObject.h"
#include "objects/text/LetterStyle.h"
#include "objects/text/PlacedText.h"

struct ShapePiece;

// How the letters are painted and bent. Numbers between are solids and stepped blends, whose look comes from
// their other settings.
enum class TextArtStyle : int {
  Plain = 1,
  DoubleOutline = 2,
  DoubleOutline2 = 3,
  Emboss = 19,
  Engrave = 20,
  AlongCurve = 21,
  Envelope = 22,
};

// One text as a drawing: its letters are an outline with the fills and effects of all objects. The frame
// follows from the text; what resizes it changes the letters' size.
class CTextArtObject final : public CDiagramObject, public LetterStyle {
public:
  // What the native file takes.
  static constexpr int kLongestText = 255;

  CTextArtObject();

  QString m_text;
  TextArtStyle m_textArtStyle = TextArtStyle::Plain;
  // The form of bent letters, see TextArtWarps.h.
  int m_textArtSubStyle = 0;
  int m_textAlignment = 1;  // 0 left, 2 right, else centred
  // A value without behaviour that stored text art carries.
  int m_textArtReserved1 = 0;

  std::vector<ObjectLetters> Letters() override { return {{.style = this, .side = &m_textAlignment}}; }
  std::vector<ObjectText> Texts() const override {
    return {{.words = m_text, .longest = kLongestText, .mayBeEmpty = false}};
  }
  TextOnPage PlaceText(const TextId& text) const override;
  Font TextFont() const;

  std::unique_ptr<CDiagramObject> Clone() const override;
  void CorrectValues() override;
  void SetContent(const QString& text) override { m_text = text; }
  void TakeOwnStyle(const CDiagramObject& source) override;
  void MoveResizeTo(const Rect& target) override;
  // The frame follows, and pulled corners with it.
  void ResizeLetters(float size);
  // Other words than before stand where somebody aligned the first ones, as far as the page has room there,
  // and a photo in them lies below all.
  void FollowWords(const CTextArtObject& before, int pageWidth);
  bool HitTest(PointF point, float reach = 0) const override;
  void AddShapePath(VectorPath& path, const RectF& box) const override;
  void Render(Canvas& canvas, const ObjectLookup& page) const override;
  void DrawEffect(Canvas& canvas, const ObjectLookup& page) const override;

protected:
  void SetWords(const TextId&, const QString& words) override { m_text = words; }
  std::span<const TransformStep> TransformOrder() const override;
  PointF TiltReach() const override { return {0, m_threeDDepth}; }
  float StrokeReach() const override;

private:
  // The text before it is bent, its top left at the origin.
  TextPiece Piece() const;
  VectorPath LettersAtOrigin() const;
  Rect FrameAt(Point corner) const;

  // Where somebody put the words, as long as nobody moves what has taken their place since.
  Rect m_alignedFrame;
  Rect m_shownFrame;
};

// All that flat letters show, the lowest first: their fill and the lines about them.
std::vector<ShapePiece> ShownPieces(const CTextArtObject& art);
