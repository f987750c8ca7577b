#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "document/NativeFile.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextObject.h"

// The words that templates are written in. Lengths are millimetres, sizes of type and widths of lines points,
// colours 0xRRGGBB. What is laid down later lies above.
//
// A new template is a function that fills a Design and one line that names it:
//   const TemplateEntry kEntry{"Flyers", "Street Party", StreetParty};

struct Paper {
  float width = 0;
  float height = 0;

  constexpr Paper Landscape() const { return {height, width}; }
};
constexpr Paper kA3{297, 420}, kA4{210, 297}, kA5{148, 210}, kA6{105, 148};

struct Box {
  float x = 0;
  float y = 0;
  float width = 0;
  float height = 0;

  constexpr float Right() const { return x + width; }
  constexpr float Bottom() const { return y + height; }
  constexpr Box MovedBy(float dx, float dy) const { return {x + dx, y + dy, width, height}; }
  constexpr Box Inside(float margin) const {
    return {x + margin, y + margin, width - 2 * margin, height - 2 * margin};
  }
  // One of so many equal parts side by side or below one another.
  constexpr Box Column(int index, int count, float gap) const {
    const float part = (width - gap * static_cast<float>(count - 1)) / static_cast<float>(count);
    return {x + static_cast<float>(index) * (part + gap), y, part, height};
  }
  constexpr Box Row(int index, int count, float gap) const {
    const float part = (height - gap * static_cast<float>(count - 1)) / static_cast<float>(count);
    return {x, y + static_cast<float>(index) * (part + gap), width, part};
  }
};

// One colour, or two that run into one another: 0 degrees from left to right, 90 from top to bottom.
struct Tint {
  constexpr Tint(Rgb24 colour) : from(colour), to(colour) {}
  constexpr Tint(Rgb24 from, Rgb24 to, int angle) : from(from), to(to), angle(angle) {}

  Rgb24 from;
  Rgb24 to;
  int angle = 0;
};

// Typefaces that every installation has.
namespace Face {
constexpr char kGrotesque[] = "Nimbus Sans";
constexpr char kGeometric[] = "URW Gothic";
constexpr char kBook[] = "P052";
constexpr char kNews[] = "C059";
constexpr char kSoft[] = "URW Bookman";
constexpr char kScript[] = "Z003";
}  // namespace Face

struct Type {
  const char* face = Face::kGrotesque;
  float points = 10;
  Rgb24 colour = 0;
  bool bold = false;
  bool italic = false;
  ParagraphAlign align = ParagraphAlign::Left;
  float leading = 1;  // line heights from line to line, at least 1
  float gap = 0;      // more between paragraphs, in line heights

  constexpr Type In(Rgb24 other) const {
    Type type = *this;
    type.colour = other;
    return type;
  }
  constexpr Type Size(float other) const {
    Type type = *this;
    type.points = other;
    return type;
  }
  constexpr Type Bold() const {
    Type type = *this;
    type.bold = true;
    return type;
  }
  constexpr Type Aligned(ParagraphAlign other) const {
    Type type = *this;
    type.align = other;
    return type;
  }
  constexpr Type Centred() const { return Aligned(ParagraphAlign::Centre); }
  constexpr Type Right() const { return Aligned(ParagraphAlign::Right); }
};

namespace Kind {
constexpr ShapeIdentity Basic(int kind) { return {ShapeCategory::Shapes, ShapeFamily::Basic, kind}; }
constexpr ShapeIdentity Star(int kind) { return {ShapeCategory::Shapes, ShapeFamily::Stars, kind}; }
constexpr ShapeIdentity Banner(int kind) { return {ShapeCategory::Shapes, ShapeFamily::Banners, kind}; }
constexpr ShapeIdentity kRectangle = Basic(1), kRoundRectangle = Basic(2), kEllipse = Basic(4);
}  // namespace Kind

// Boxes that people find in the toolbox, too.
namespace StepKind {
constexpr TableShapeId kTask = 34, kQuestion = 35, kEnd = 39;
}  // namespace StepKind

class Design {
public:
  explicit Design(const Paper& paper);

  Box Page() const { return {0, 0, m_paper.width, m_paper.height}; }
  // What follows lies on another page.
  void NextPage();

  // A rectangle under everything, locked so that no click on the page grabs it.
  void Background(const Tint& tint);
  // Filled and without an outline. The answer may be refined until the next object comes.
  CDrawObject& Shape(const ShapeIdentity& kind, const Box& box, const Tint& tint);
  CDrawObject& Rounded(const Box& box, float radius, const Tint& tint);
  CDrawObject& Disc(PointF centre, float radius, const Tint& tint);
  // A free outline in millimetres.
  CCurveObject& Curve(VectorPath path, const Tint& tint);
  CCurveObject& Line(PointF from, PointF to, float width, Rgb24 colour);

  // The first line's capitals begin at the top of the box and its letters at the left edge. Without a height
  // the frame becomes as high as its words. Large ones reach over small ones above them, so those come later,
  // or no click would find them.
  CTextObject& Text(const Box& box, const char* words, const Type& type);
  // In the middle between top and bottom of the box.
  CTextObject& Label(const Box& box, const char* words, const Type& type);
  // The last line stands on the bottom of the box.
  CTextObject& Foot(const Box& box, const char* words, const Type& type);
  // Round a circle clockwise, the first letter at the left.
  CTextObject& TextOnCircle(PointF centre, float radius, const char* words, const Type& type);

  // A table that goes on: Tab leads to the next cell, and rows can be added. Only lines between its rows
  // show. The columns share the width as told.
  CTableObject& Table(const Box& box, const std::vector<float>& columns, const std::vector<QStringList>& rows,
                      const Type& type, Rgb24 lines);

  // A box of a flow chart. Its words stay in its middle, however many lines they take.
  CTableObject& Step(TableShapeId kind, const Box& box, Rgb24 colour, const char* words, const Type& type);

  // From one object to another, with words at the line. It follows both when they are moved.
  CConnector& Connect(const CDiagramObject& from, const CDiagramObject& to, ConnectorKind kind, float width,
                      Rgb24 colour, const char* words = "", const Type& type = {});

  // What is drawn meanwhile moves as one.
  void Group(const std::function<void()>& draw);

  // Ends the work on the design.
  DocumentContents Finish();

private:
  template <class Object>
  Object& Add(std::unique_ptr<Object> object);
  CTextObject& AddText(const char* words, const Type& type);
  // `share` of the room that the words leave in the box goes above them.
  CTextObject& PlaceText(const Box& box, const char* words, const Type& type, float share);

  Paper m_paper;
  std::vector<std::vector<std::unique_ptr<CDiagramObject>>> m_pages;
  int m_groupCount = 0;
};

// --- Refinements ---
void Fill(CTableObject& table, int row, int column, Rgb24 ground, Rgb24 letters, bool bold = false);
void Embolden(CTableObject& table, int row, int column);
// The first row becomes their headings.
void HeadColumns(CTableObject& table, Rgb24 ground, Rgb24 letters);
void Outline(CDiagramObject& object, float width, Rgb24 colour);
// Leaves only the outline.
void Hollow(CDiagramObject& object, float width, Rgb24 colour);
// Falls down to the right; the darkness goes to 255.
void SoftShadow(CDiagramObject& object, float size, int darkness = 50);

struct TemplateEntry {
  TemplateEntry(const char* folder, const char* name, Design (*draw)());

  const char* folder;
  const char* name;
  Design (*draw)();
};
// In no order.
const std::vector<TemplateEntry>& TemplateEntries();
