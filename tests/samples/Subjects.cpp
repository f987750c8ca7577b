/*
 * Builds sample objects and ways to change how they look, and hands both out as constant tables. A
 * row of kSamples makes a fresh object that fits a given frame. A row of kLooks changes the
 * selected object of a page and, where the row has a second function, changes it back from a copy
 * of what the object was before. The looks find their object through page.Current(), so something
 * must be selected when they run. They either call an editing function of the document or open an
 * EditStep, change what Modify returns and commit.
 */
#include "Subjects.h"

#include <array>

#include <QPainter>

#include "document/editing/BrushEditing.h"
#include "document/editing/Editing.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/FillEditing.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/MeshEditing.h"
#include "document/editing/RichFillEditing.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/TextEditing.h"
#include "document/editing/ThreeDEditing.h"
#include "document/editing/WarpEditing.h"
#include "objects/base/WarpHandles.h"
#include "objects/calendar/CalendarObject.h"
#include "objects/chart/GraphObject.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "objects/image/ImageObject.h"
#include "objects/mesh/MeshObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/symbol/SymbolObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"

namespace {

using ObjectMade = std::unique_ptr<CDiagramObject>;

// Blue is the solid fill of several samples and yellow that of the mesh. Gradients and the pattern
// use both colours, so they differ from either plain fill.
constexpr ColorRef kBlue = MakeColorRef(60, 110, 200), kYellow = MakeColorRef(250, 210, 90);

// --- Kinds ---

// Places in the frame, told in shares of it.
PointF In(const Rect& frame, float x, float y) {
  // Shares are not clamped: 0 and 1 are the edges, and values such as -0.6 or 1.2 give places
  // outside the frame, which the pen curve needs. In a frame that begins at 100 and is 200 wide, x
  // = 0.3 gives 160.
  const RectF box = ToFloat(frame);
  return {box.x + x * box.width, box.y + y * box.height};
}

// Two Bezier segments: a start, then two control points and an end for each, with (0, 0) and (1,
// 1) on the line. The last point repeats the first, so the outline meets itself. The halves differ
// slightly (0.6 and 0.3 above, 0.3 and 0.9 below), so even in a square frame no quarter turn or
// mirroring lays the leaf onto itself.
std::vector<PointF> Leaf(const Rect& frame) {
  return {In(frame, 0, 0),       In(frame, 0.6f, 0), In(frame, 1, 0.3f), In(frame, 1, 1),
          In(frame, 0.3f, 0.9f), In(frame, 0, 0.6f), In(frame, 0, 0)};
}

// The block sits in one corner and the band below the middle, so that a turned or mirrored picture
// can be told from an upright one. A picture of 90 by 80 gets a red block of 30 by 40 at the top
// left and a yellow band from 40 to 50.
QImage Photo(const QSize& size) {
  QImage photo(size, QImage::Format_RGB32);
  photo.fill(QColor(40, 90, 180));
  QPainter painter(&photo);
  painter.fillRect(0, 0, size.width() / 3, size.height() / 2, QColor(220, 60, 40));
  painter.fillRect(0, size.height() / 2, size.width(), size.height() / 8, QColor(250, 220, 90));
  return photo;
}

ObjectMade MakeShape(const Rect& frame) {
  constexpr ShapeIdentity kSlantedArrow{ShapeCategory::Shapes, ShapeFamily::BlockArrows, 2};
  auto shape = std::make_unique<CDrawObject>(kSlantedArrow, frame);
  // The samples begin with a solid fill or none, as FillAsBefore can bring back a solid colour or
  // an empty fill but no gradient or picture.
  shape->m_fillOn = true;
  shape->m_fillKind = FillKind::Solid;
  shape->m_fillColor = kBlue;
  return shape;
}

// Its pieces have shades of the colour.
ObjectMade MakeRibbon(const Rect& frame) {
  constexpr ShapeIdentity kRibbon{ShapeCategory::Shapes, ShapeFamily::Banners, 1};
  auto ribbon = std::make_unique<CDrawObject>(kRibbon, frame);
  ribbon->m_fillOn = true;
  ribbon->m_fillKind = FillKind::Solid;
  ribbon->m_fillColor = kBlue;
  return ribbon;
}

ObjectMade MakeCurve(const Rect& frame) {
  auto curve = std::make_unique<CCurveObject>(CurveKind::Bezier, Leaf(frame));
  curve->m_fillOn = true;
  curve->m_fillKind = FillKind::Solid;
  curve->m_fillColor = kBlue;
  return curve;
}

// What a pen draws: its control points lie beyond the line.
ObjectMade MakePenCurve(const Rect& frame) {
  // Seven points make two segments that join at (0.6, 0.5). The ends differ, so the curve stays
  // open. Control points reach from -0.6 to 1.2 of the height, so a box round all the points is
  // taller than one round the line itself.
  return std::make_unique<CCurveObject>(
      CurveKind::Bezier,
      std::vector{In(frame, 0, 0.9f), In(frame, 0.2f, -0.6f), In(frame, 0.7f, -0.4f), In(frame, 0.6f, 0.5f),
                  In(frame, 0.5f, 1.2f), In(frame, 0.9f, 1.1f), In(frame, 1, 0.7f)});
}

ObjectMade MakeImage(const Rect& frame) {
  auto image = std::make_unique<CImageObject>();
  image->m_rect = frame;
  // The picture has as many pixels as the frame has units, so its proportions are those of the
  // frame.
  image->Take(MakePictureFile(Photo({frame.Width(), frame.Height()}), QStringLiteral("photo")));
  return image;
}

ObjectMade MakeText(const Rect& frame) {
  auto text = std::make_unique<CTextObject>();
  text->m_text = QStringLiteral("Some words that fill the frame\r\nin two paragraphs");
  text->m_rect = frame;
  text->m_fontSize = 20;
  // So that one sees the frame.
  text->m_frameBorder = true;
  return text;
}

ObjectMade MakeCalendar(const Rect& frame) {
  auto calendar = std::make_unique<CCalendarObject>();
  calendar->m_rect = frame;
  return calendar;
}

ObjectMade MakeChart(const Rect& frame) {
  auto chart = std::make_unique<CGraphObject>();
  chart->m_rect = frame;
  chart->chartKind = 0;
  // The counts are set before FillSampleData runs, so that it finds two series of three
  // categories.
  chart->seriesCount = 2;
  chart->categoryCount = 3;
  chart->FillSampleData();
  return chart;
}

ObjectMade MakeTable(const Rect& frame) {
  auto table = std::make_unique<CTableObject>(TableShape::kPlainTable, 3, 2, frame);
  // From 0 to the size of the old words covers all of them, so a text ends up with this one word
  // whether it was empty or not.
  for (const ObjectText& text : table->Texts())
    table->ReplaceWords(text.id, 0, text.words.size(), QStringLiteral("Word"));
  return table;
}

ObjectMade MakeSymbol(const Rect& frame) {
  VectorPath flag;
  // The path is told from a corner at (0, 0), because the position goes to the constructor by
  // itself; with the frame's own coordinates the offset would count twice. A frame from (40, 30)
  // to (140, 90) becomes one from (0, 0) to (100, 60).
  const Rect own = frame.MovedBy(-frame.left, -frame.top);
  flag.AddPolygon(std::array{In(own, 0, 0), In(own, 1, 0.4f), In(own, 0.2f, 0.6f), In(own, 0.2f, 1)});
  auto symbol = std::make_unique<CSymbolObject>(flag, Point{frame.left, frame.top});
  symbol->m_fillColor = kBlue;
  return symbol;
}

ObjectMade MakeTextArt(const Rect& frame) {
  auto art = std::make_unique<CTextArtObject>();
  art->m_text = QStringLiteral("Fable");
  art->m_fontSize = 60;
  art->m_rect = frame;
  art->m_fillOn = true;
  art->m_fillKind = FillKind::Solid;
  art->m_fillColor = kBlue;
  return art;
}

ObjectMade MakeMesh(const Rect& frame) {
  auto mesh = std::make_unique<CMeshObject>(MeshOutline(Leaf(frame)));
  mesh->m_fillOn = true;
  mesh->m_fillKind = FillKind::Solid;
  mesh->m_fillColor = kYellow;
  return mesh;
}

ObjectMade MakeConnector(const Rect& frame) {
  // Opposite corners make a slanting line, which leaves room both ways for the bends that
  // RunOtherWay gives it.
  const std::array ends{Point{frame.left, frame.top}, Point{frame.right, frame.bottom}};
  auto connector = std::make_unique<CConnector>(ConnectorKind::Arrow, ends);
  connector->m_outlineWidth = 3;
  return connector;
}

// Shapes and curves have two rows each, so a row is told by its name and not by its kind. Where
// the last value is left out, the default of Sample holds, Keeps::Nothing. The makers are plain
// function pointers, so a new one must take all it needs from the frame.
constexpr Sample kSamples[] = {
    {ObjectKind::Image, "photo", MakeImage},
    {ObjectKind::Text, "text", MakeText, Keeps::Reading},
    {ObjectKind::Calendar, "calendar", MakeCalendar, Keeps::Reading},
    {ObjectKind::Shape, "shape", MakeShape},
    {ObjectKind::Shape, "ribbon", MakeRibbon},
    {ObjectKind::Curve, "curve", MakeCurve},
    {ObjectKind::Curve, "pen curve", MakePenCurve},
    {ObjectKind::Chart, "chart", MakeChart, Keeps::Direction},
    {ObjectKind::Table, "table", MakeTable, Keeps::Direction},
    {ObjectKind::Symbol, "symbol", MakeSymbol},
    {ObjectKind::TextArt, "text art", MakeTextArt},
    {ObjectKind::Mesh, "mesh", MakeMesh},
    {ObjectKind::Connector, "connector", MakeConnector},
};

// --- Looks ---

template <FillKind kind, int style = 1>
void GiveFill(Page& page) {
  // Kind and style are template values, so that each combination is a plain function that a row of
  // kLooks can point to. The same settings are filled in for all kinds: two colours, an angle and
  // three stops.
  FillSettings fill;
  fill.kind = kind;
  fill.firstColor = kYellow;
  fill.secondColor = kBlue;
  fill.gradientStyle = style;
  fill.angle = 20;
  // The count must agree with the colours and places below. The places rise from 0 to 1, and the
  // middle one is off centre at 0.3, so that a gradient running the wrong way can be seen.
  fill.stops.count = 3;
  fill.stops.colors = {0xFF1E6EAA, 0xFFFAD25A, 0xFFC02020};
  fill.stops.positions = {0, 0.3f, 1};
  // Open curves, too: they may have had it before they were opened.
  EditSelected(page, Can::Gradient, [&](CDiagramObject& object) { TakeFillSettings(object, fill); });
}

void GivePattern(Page& page) {
  // This style belongs to no object; it carries the values that TakePatternFill hands to the fill
  // of the selected one.
  FillStyle pattern;
  pattern.m_patternKind = 5;
  pattern.m_fillColor = kYellow;
  pattern.m_secondColor = kBlue;
  pattern.m_patternCellWidth = pattern.m_patternCellHeight = 24;
  EditSelected(page, Can::Gradient, [&](FillStyle& fill) { TakePatternFill(fill, pattern); });
}

// The first tile begins at that place of the object, so that one sees where it goes.
void GiveTexture(Page& page, const PictureFile& file, float x, float y) {
  // Modify gives the object to change and Commit ends the step, so all changes lie between the
  // two. The other looks that set fields directly keep to the same order.
  EditStep step(page);
  CDiagramObject& object = step.Modify(page.Current()->m_id);
  object.m_fillOn = true;
  object.m_fillKind = FillKind::Texture;
  object.m_textureFile = file;
  // The place is taken relative to Origin(), and the offset is its negative. With a frame at (100,
  // 50) of 200 by 100 and shares of 0.5, the place on the page is (200, 100); if Origin() is (100,
  // 50), the offsets become -100 and -50.
  const PointF place = In(object.m_rect, x, y) - object.Origin();
  object.m_textureOffsetX = -Truncate(place.x);
  object.m_textureOffsetY = -Truncate(place.y);
  step.Commit();
}
// A look gets nothing but the page, so this overload settles the file and begins the tile in the
// middle of the object. The type of Look::dress picks it when kLooks names GiveTexture.
void GiveTexture(Page& page) {
  GiveTexture(page, QStringLiteral("\\Textures\\Nature\\Grass.jpg"), 0.5f, 0.5f);
}
void GivePhoto(Page& page) {
  EditStep step(page);
  CDiagramObject& object = step.Modify(page.Current()->m_id);
  // Held as a copy, since the same object is handed to FillWithPicture to be changed while the
  // frame gives the picture its size and place.
  const Rect frame = object.m_rect;
  FillWithPicture(object, MakePictureFile(Photo({frame.Width(), frame.Height()}), QStringLiteral("photo")),
                  ToFloat(frame), {});
  step.Commit();
}

void GiveThickLine(Page& page) {
  // Settings that are not named keep the defaults of their type. The same goes for the effects
  // below, where {} asks for defaults throughout.
  ApplyStrokeSettings(page, {.color = MakeColorRef(160, 30, 30), .width = 9, .dashStyle = 2});
}

void GiveShadow(Page& page) { ApplyShadowSettings(page, {.darkness = 200, .offsetX = 14, .offsetY = 10}); }
void GiveCastShadow(Page& page) { ApplyCastShadow(page, {}); }
void GiveReflection(Page& page) { ApplyReflection(page, {}); }
void GiveInnerShadow(Page& page) { ApplyInnerShadow(page, {.color = kYellow, .size = 30}); }
void GiveBlur(Page& page) { ApplyBlurEffect(page, {.radius = 12}); }
void GiveBevel(Page& page) { ApplyBevelEffect(page, {}); }
// The same effect as in GiveBevel, told apart by its style alone.
void GiveSlantedSides(Page& page) { ApplyBevelEffect(page, {.style = 8}); }

void GiveSolid(Page& page) { Apply3DExtrude(page, {.depth = 30, .angleX = 20, .angleY = 30}); }
void GiveSteps(Page& page) { ApplyFancy3D(page, {}); }

// Turns the page of a book, seen from the side.
void Tilt(Page& page) {
  EditStep step(page);
  CDiagramObject& object = step.Modify(page.Current()->m_id);
  // Mode, style and depth are written straight into the object. The row for this look has no
  // function to take it away.
  object.m_threeDMode = ThreeDMode::Revolve;
  object.m_threeDStyle = 5;
  object.m_threeDDepth = 15;
  step.Commit();
}

template <CornerMode mode>
void PullCorner(Page& page) {
  // When the warp can't start, this returns before a step is opened. It has to start first, since
  // the handle that is moved below belongs to it.
  if (!StartCornerWarp(page, mode)) return;
  const Rect frame = page.Current()->m_rect;
  EditStep step(page);
  // Both modes move handle 0, but it sits elsewhere in each: PushCornerBack puts it at the middle
  // of the upper edge for a skew and at the left corner otherwise. In a frame from 0 to 100, a
  // skew takes it from 50 to 70 along the edge; a pulled corner goes inwards to 20 across and a
  // quarter of the way down.
  const PointF to = mode == CornerMode::Skew ? In(frame, 0.7f, 0) : In(frame, 0.2f, 0.25f);
  MoveCornerHandle(step.Modify(page.Current()->m_id), 0, to);
  step.Commit();
}

void BendInEnvelope(Page& page) {
  if (!StartEnvelope(page, EnvelopeMode::Smooth)) return;
  EditStep step(page);
  // Handle 1 belongs to the middle of the upper edge, where StraightenEnvelope puts it back. Here
  // it goes down by three tenths of the height.
  MoveEnvelopeHandle(step.Modify(page.Current()->m_id), 1, In(page.Current()->m_rect, 0.5f, 0.3f));
  step.Commit();
}

void Twirl(Page& page) {
  DistortionStyle twirl;
  twirl.m_distortionKind = DistortionKind::TwirlClockwise;
  twirl.m_distortionAmount = 60;
  ApplyTwisterDistortion(page, twirl);
}

void PushIn(Page& page) {
  // This amount is a share, unlike the 60 in Twirl: 1 leaves the outline as it is, which
  // TakePushBack relies on, so 0.6 is a real change.
  ApplyPushPullDistortion(page, {.m_distortionKind = DistortionKind::Push, .m_distortionAmount = 0.6f});
}

void GiveTeeth(Page& page) {
  DistortionStyle teeth;
  teeth.m_distortionKind = DistortionKind::ZigzagSharp;
  teeth.m_distortionAmount = 20;
  teeth.m_distortionAmount2 = 12;
  ApplyZipperDistortion(page, teeth);
}

void GiveContour(Page& page) {
  ContourStyle contour;
  contour.m_contourStep = 6;
  contour.m_contourCount = 3;
  ApplyContour(page, contour);
}

void RepeatInCircle(Page& page) {
  RepeatStyle pattern;
  pattern.m_repeatAngle = 360;
  pattern.m_repeatSweep = 90;
  pattern.m_repeatCentre = 1;
  SetCircularPatternEffect(page, pattern);
}

void RepeatInRows(Page& page) {
  RepeatStyle pattern;
  pattern.m_repeatKind = RepeatKind::Triangle;
  // KeepOneOfRows goes back by asking for the same kind of pattern with a single tile.
  pattern.m_repeatTiles = 2;
  pattern.m_repeatSpacing = 5;
  SetRectPatternEffect(page, pattern);
}

template <BrushKind kind>
void GiveBrush(Page& page) {
  BrushSettings brush;
  // The first library brush of the kind stands for all of them, so BrushesOf must not be empty
  // here. The width is set after TakeBrush, so that 16 holds whatever the brush brought along.
  TakeBrush(brush, kind, BrushesOf(kind).front());
  brush.m_brushWidth = 16;
  ApplyBrush(page, brush);
}

// Changes the selected object, which is of that kind, where a dialog or a pane would.
template <class Object, class Change>
void Edit(Page& page, Change change) {
  // Object has to be the real class of what is selected. The kinds in the rows of kLooks see to
  // that: letters go with text art, photos with images and connectors with connectors.
  EditStep step(page);
  change(step.Modify<Object>(page.Current()->m_id));
  step.Commit();
}

// A toggle, so kLooks uses it both to give this look and to take it away: the second call turns
// the text back.
void MakeVertical(Page& page) { ToggleVertical(page); }
void RunRound(Page& page) { WrapTextOnPath(page, ArcKind::HalfCircleClockwise); }
void MarkUp(Page& page) {
  StoreMarkup(
      page,
      QStringLiteral(
          "<HTML><BODY><P>Some <STRONG>bold</STRONG> words</P><P>and <EM>others</EM></P></BODY></HTML>"));
}
void AlignRight(Page& page) { AlignText(page, ParagraphAlign::Right, false); }
void RaiseFirstLetter(Page& page) { SetFirstLetterRows(page, 2); }

template <TextArtStyle style, int subStyle>
void StyleLetters(Page& page) {
  // Nothing is captured, as style and sub-style are template values and known inside the lambda.
  Edit<CTextArtObject>(page, [](CTextArtObject& art) {
    art.m_textArtStyle = style;
    art.m_textArtSubStyle = subStyle;
  });
}

void ShowInEllipse(Page& page) { SetFrameShape(page, FrameShape::Ellipse); }
void Tear(Page& page) {
  Edit<CImageObject>(page, [](CImageObject& image) {
    image.m_tornEdgeOn = true;
    image.m_tornEdge = static_cast<TornEdge>(1);
  });
}
void FrameWithShadow(Page& page) {
  Edit<CImageObject>(page, [](CImageObject& image) {
    image.m_borderStyle = BorderStyle::Mat;
    image.m_imageShadowOn = true;
    image.m_imageShadowSize = 10;
  });
}

void ColourNode(Page& page) {
  // The pick comes first, because ColourPickedOfMesh is told only the colour and finds the node
  // through what is picked on the page.
  page.PickOfMesh({.kind = MeshPick::Kind::Node, .row = 1, .column = 1});
  ColourPickedOfMesh(page, MakeColorRef(200, 30, 30));
}

template <ConnectorKind kind>
void RunOtherWay(Page& page) {
  Edit<CConnector>(page, [](CConnector& connector) {
    // The ends are copied before the kind changes; InitPoints then lays out the points of the new
    // kind between the same two places. RecalcBounds comes last, when points and label are
    // settled.
    const std::array ends{connector.EndPoint(0), connector.EndPoint(1)};
    connector.m_connectorKind = kind;
    connector.InitPoints(ends);
    // Else a dimension line would tell its new length.
    connector.m_labelTyped = true;
    connector.RecalcBounds();
  });
}
void Label(Page& page) {
  // An empty range at 0 replaces nothing, so the words are put in at the start.
  Edit<CConnector>(page,
                   [](CConnector& connector) { connector.ReplaceWords({}, 0, 0, QStringLiteral("Words")); });
}

// --- Without that look again ---

template <void (*edit)(Page&)>
void By(Page& page, const CDiagramObject&) {
  // Lets an edit that needs just the page stand where Look::undress is wanted, which also gets the
  // object as it was before.
  edit(page);
}

void FillAsBefore(Page& page, const CDiagramObject& before) {
  // The old colour is applied even if the object had no fill; only then is the fill removed. The
  // other way round, applying the colour would switch the fill on again.
  ApplyFillToSelection(page, {.kind = FillKind::Solid, .solidColor = before.m_fillColor});
  if (!before.m_fillOn) RemoveFill(page);
}
void DrawLineAsBefore(Page& page, const CDiagramObject& before) {
  StrokeSettings line{
      .color = before.m_outlineColor, .width = before.m_outlineWidth, .dashStyle = before.m_dashStyle};
  // Applied twice on purpose: first with noOutline at its default, so that colour, width and
  // dashes are taken over, and then with the old value. An object that had no line thus gets its
  // old line settings before the line is switched off.
  ApplyStrokeSettings(page, line);
  line.noOutline = before.m_noOutline;
  ApplyStrokeSettings(page, line);
}
void TakePlainPen(Page& page, const CDiagramObject& before) {
  // The cast holds because the rows that use this are for curves alone. The whole brush is read
  // from the object as it was, so width and kind go back together.
  ApplyBrush(page, BrushSettingsOf(static_cast<const CCurveObject&>(before)));
}

// Where one saw that point of its upper edge.
PointF OnUpperEdge(const CDiagramObject& object, float share) {
  // The point is found in the object's own box and then mapped to the page, so on a turned object
  // it lies on its own upper edge and not on that of an upright frame. Share 0 is the left corner
  // of that edge, 0.5 its middle.
  const RectF box = object.OwnBox();
  return Mapped(HandlesToPage(object), PointF{box.x + share * box.width, box.y});
}
template <CornerMode mode>
void PushCornerBack(Page& page, const CDiagramObject& before) {
  // If the corners of the object could not be warped to begin with, no handle is moved, just as
  // PullCorner leaves when the warp doesn't start.
  if (!CanWarpCorners(before)) return;
  EditStep step(page);
  // The id of the old object finds the present one on the page; the old one is only read, for the
  // place where the handle was.
  MoveCornerHandle(step.Modify(before.m_id), 0, OnUpperEdge(before, mode == CornerMode::Skew ? 0.5f : 0));
  step.Commit();
}
void StraightenEnvelope(Page& page, const CDiagramObject& before) {
  EditStep step(page);
  // The middle of the old upper edge, which undoes the downward pull of BendInEnvelope.
  MoveEnvelopeHandle(step.Modify(before.m_id), 1, OnUpperEdge(before, 0.5f));
  step.Commit();
}
void TwirlBack(Page& page, const CDiagramObject&) {
  // The same distortion is applied again with its amount left at the default instead of 60.
  // TakeTeethOut does likewise with both of its amounts.
  ApplyTwisterDistortion(page, {.m_distortionKind = DistortionKind::TwirlClockwise});
}
void TakeTeethOut(Page& page, const CDiagramObject&) {
  ApplyZipperDistortion(page, {.m_distortionKind = DistortionKind::ZigzagSharp});
}
// All of the outline's way from the middle is what it was.
void TakePushBack(Page& page) {
  ApplyPushPullDistortion(page, {.m_distortionKind = DistortionKind::Push, .m_distortionAmount = 1});
}
void RemoveContour(Page& page) { ApplyContour(page, {}); }
void KeepOneOfRows(Page& page) {
  SetRectPatternEffect(page, {.m_repeatKind = RepeatKind::Triangle, .m_repeatTiles = 1});
}

void AlignAsBefore(Page& page, const CDiagramObject& before) {
  // The cast needs a text object, which the row's kTexts ensures. The old alignment is read and
  // not assumed to be left.
  AlignText(page, static_cast<const CTextObject&>(before).m_alignment, false);
}
void LowerFirstLetter(Page& page) { SetFirstLetterRows(page, 0); }
void ShowInRectangle(Page& page) { SetFrameShape(page, FrameShape::Plain); }

// Each is a set of one kind. A row can also name an ObjectKind directly, as the coloured node
// does, since it converts to Kinds.
constexpr Kinds kCurves = ObjectKind::Curve, kTexts = ObjectKind::Text, kLetters = ObjectKind::TextArt,
                kPhotos = ObjectKind::Image, kConnectors = ObjectKind::Connector;

// The first row changes nothing, so plain objects pass through the same code as dressed ones. A
// row without an undress function can't be taken back, so whoever calls it has to check for null;
// nullptr is written out where a Keeps value follows. RemoveShadow takes away every look of
// Part::Effect, blur and bevel included, and Remove3DEffect the two solids that can be undone. A
// row's kinds must fit the casts in its functions.
constexpr Look kLooks[] = {
    {"plain", Kinds::All(), Part::None, [](Page&) {}},
    // --- Fills ---
    {"linear gradient", Can::Fill, Part::Fill, GiveFill<FillKind::LinearGradient>, FillAsBefore},
    {"gradient of several colours", Can::Gradient, Part::Fill,
     GiveFill<FillKind::LinearGradient, GradientStyle::kMultiStop>, FillAsBefore},
    {"round gradient", Can::Gradient, Part::Fill, GiveFill<FillKind::PathGradient>, FillAsBefore},
    {"radial spot", Can::Gradient, Part::Fill, GiveFill<FillKind::RadialSpot>, FillAsBefore},
    {"gradient in steps", Can::Gradient, Part::Fill, GiveFill<FillKind::StepGradient>, FillAsBefore},
    {"pattern", Can::Gradient, Part::Fill, GivePattern, FillAsBefore, Keeps::Direction},
    {"texture", Can::Gradient, Part::Fill, GiveTexture, FillAsBefore},
    {"photo as fill", Can::Gradient, Part::Fill, GivePhoto, FillAsBefore},
    // --- Lines ---
    {"thick line", Can::Outline, Part::Line, GiveThickLine, DrawLineAsBefore},
    {"calligraphy", kCurves, Part::Line, GiveBrush<BrushKind::Calligraphy>, TakePlainPen},
    {"artistic brush", kCurves, Part::Line, GiveBrush<BrushKind::Artistic>, TakePlainPen},
    {"bristles", kCurves, Part::Line, GiveBrush<BrushKind::Bristle>, TakePlainPen},
    {"scattered things", kCurves, Part::Line, GiveBrush<BrushKind::Scatter>, TakePlainPen},
    // --- Effects ---
    {"shadow", Can::Shadow, Part::Effect, GiveShadow, By<RemoveShadow>, Keeps::Direction},
    {"cast shadow", Can::Shadow, Part::Effect, GiveCastShadow, By<RemoveShadow>, Keeps::Direction},
    {"reflection", Can::Shadow, Part::Effect, GiveReflection, By<RemoveShadow>, Keeps::Direction},
    {"inner shadow", Can::Shadow, Part::Effect, GiveInnerShadow, By<RemoveShadow>, Keeps::Direction},
    {"bevel", Can::Shadow, Part::Effect, GiveBevel, By<RemoveShadow>, Keeps::Direction},
    {"slanted sides", Can::Shadow, Part::Effect, GiveSlantedSides, By<RemoveShadow>, Keeps::Direction},
    {"blur", Can::Effects, Part::Effect, GiveBlur, By<RemoveShadow>},
    {"solid", Can::Effects, Part::Solid, GiveSolid, By<Remove3DEffect>, Keeps::Direction},
    {"stepped blend", Can::Effects, Part::Solid, GiveSteps, By<Remove3DEffect>, Keeps::Direction},
    // --- Other outlines ---
    {"tilt", Can::Effects, Part::Solid, Tilt},
    {"pulled corner", Can::WarpCorners, Part::Corners, PullCorner<CornerMode::Perspective>,
     PushCornerBack<CornerMode::Perspective>},
    {"skew", Can::WarpCorners, Part::Corners, PullCorner<CornerMode::Skew>, PushCornerBack<CornerMode::Skew>},
    {"envelope", Can::Envelope, Part::Envelope, BendInEnvelope, StraightenEnvelope},
    {"twirl", Can::Reshape, Part::Distortion, Twirl, TwirlBack},
    {"push", Can::Reshape, Part::Distortion, PushIn, By<TakePushBack>},
    {"teeth", Can::Reshape, Part::Distortion, GiveTeeth, TakeTeethOut},
    {"contour", Can::Reshape, Part::Contour, GiveContour, By<RemoveContour>},
    {"circular pattern", Can::Repeat, Part::Repeat, RepeatInCircle},
    {"rectangular pattern", Can::Repeat, Part::Repeat, RepeatInRows, By<KeepOneOfRows>},
    // --- Texts ---
    {"vertical", kTexts, Part::Own, MakeVertical, By<MakeVertical>},
    {"round an arc", kTexts, Part::Own, RunRound},
    {"marked up", kTexts, Part::Own, MarkUp},
    {"at the right", kTexts, Part::Own, AlignRight, AlignAsBefore},
    {"large first letter", kTexts, Part::Own, RaiseFirstLetter, By<LowerFirstLetter>},
    {"bent letters", kLetters, Part::Own, StyleLetters<TextArtStyle::Envelope, 19>},
    {"along a curve", kLetters, Part::Own, StyleLetters<TextArtStyle::AlongCurve, 7>},
    {"double outline", kLetters, Part::Own, StyleLetters<TextArtStyle::DoubleOutline, 0>},
    // --- Photos, meshes, connectors ---
    {"ellipse", kPhotos, Part::Own, ShowInEllipse, By<ShowInRectangle>},
    {"torn edge", kPhotos, Part::Own, Tear},
    {"mat with shadow", kPhotos, Part::Own, FrameWithShadow, nullptr, Keeps::Direction},
    {"coloured node", ObjectKind::Mesh, Part::Own, ColourNode},
    {"corner", kConnectors, Part::Own, RunOtherWay<ConnectorKind::Corner>},
    {"elbow", kConnectors, Part::Own, RunOtherWay<ConnectorKind::Elbow>},
    {"dimension", kConnectors, Part::Own, RunOtherWay<ConnectorKind::FirstDimension>, nullptr,
     Keeps::Direction},
    {"label", kConnectors, Part::Own, Label, nullptr, Keeps::Direction},
};

}  // namespace

// Both tables last as long as the program, so the spans stay valid wherever they are kept.
std::span<const Sample> Samples() { return kSamples; }
std::span<const Look> Looks() { return kLooks; }
