#include "commands/Menus.h"

#include <sstream>

#include "objects/table/TableObject.h"

namespace {

using enum CommandId;
using namespace MenuPlace;

struct MenuPart {
  // Texts of the popups from the menu bar down.
  const char* place;
  std::vector<CommandId> commands;
};

// One natural place for every command. Parts of one place follow one another.
const MenuPart kMainMenu[] = {
    {"&File",
     {New, NewFromTemplate, Open, RecentFiles, Line, Save, SaveAs, SaveAsImage, Line, Import, Export,
      OutputToPdf, Line, PageSetup, PrintPreview, Print, Line, Exit}},
    {"&Edit",
     {Undo, Redo,     Line,       Cut,  Copy,   Paste,    Delete, Line,      SelectAll,  SelectionTool,
      Line, GetStyle, ApplyStyle, Line, Search, FindNext, Line,   CopyImage, PasteImage, ClearKeptObjects}},
    {"&View", {ZoomIn, ZoomOut, ZoomOrigin, Line}},
    {"&View|&Page", {AddPage, InsertPageBefore, InsertPageAfter, RenamePage, DeletePage}},
    {"&View", {EditClipRectangle, Line}},
    {"&View", {Panes, NextPane, PreviousPane, Line}},
    {"&View", {ToolBars}},
    {"&View|Application &Look", {LookWindows2000, LookOfficeXp, LookWindowsXp, LookOffice2003}},
    {"&View|Application &Look|Office 200&7", {LookBlue, LookBlack, LookSilver, LookAqua}},
    {"&View|Application &Look", {LookStudio2005, LookStudio2008}},
    {"&Arrange|&Order",
     {BringToPageFront, SendToPageBack, BringToLayerFront, SendToLayerBack, BringForward, SendBackward}},
    {"&Arrange|&Align",
     {AlignLeft, AlignRight, AlignTop, AlignBottom, Line, CenterHorizontally, CenterVertically,
      CenterOnPage}},
    {"&Arrange|&Space and Size", {SpaceAcross, SpaceDown, Line, SameWidth, SameHeight}},
    {"&Arrange|&Rotate and Flip",
     {RotateLeft, RotateRight, RotateByAngle, Line, FlipHorizontally, FlipVertically}},
    {"&Arrange", {Line, Group, Ungroup, Line, Lock, Unlock, Line, LayerManager}},
    {"&Drawing|&Galleries",
     {BasicShapes, ExtendedShapes, Stars, Banners, Shields, CommonSymbols, Plants, Solids, Line, FloorPlan,
      FlowChart, Bpmn}},
    {"&Drawing|&Libraries", {SymbolLibrary, IconLibrary, DrawingLibrary}},
    {"&Drawing|&Connectors",
     {Connectors, Dimensions, Line, ArrowheadStyle, RemoveArrowhead, ReverseArrowhead, Line, LabelFontName,
      LabelFontSize, SuppressDimensionText}},
    {"&Drawing", {Line}},
    {"&Drawing|&Fill",
     {SolidFill, GradientFill, CustomFill, PatternFill, TextureFill, ActiveFill, Line, FloodFill, WindingFill,
      Line, ColorBalance, Transparency, Line, NoFill}},
    {"&Drawing|&Mesh",
     {MeshFill, Line, AddMeshIntersection, AddMeshRow, AddMeshColumn, Line, DeleteMeshIntersection,
      DeleteMeshRow, DeleteMeshColumn, Line, IncreaseHorizontalMesh, DecreaseHorizontalMesh,
      IncreaseVerticalMesh, DecreaseVerticalMesh, Line, ApplyToMeshRow, ApplyToMeshColumn,
      RemoveMeshNodeColor, ClearMeshNodes}},
    {"&Drawing", {StrokeStyle, NoOutline, ColorStrip, Line}},
    {"&Drawing|&Effect",
     {DropShadow, SoftShadow, GlowShadow, InnerShadow, CastShadow, Reflection, NoShadow, Line, Bevel, Blur,
      Contour, Pipe, DirectEffect, Lens}},
    {"&Drawing|&3D", {Extrude, Revolve, Fancy3D}},
    {"&Drawing|&Distort",
     {PushPull, Twirl, Zigzag, Line, EnvelopeArc, EnvelopeSmooth, EnvelopeFree, EnvelopeStraight, Line, Skew,
      PerspectiveWarp}},
    {"&Drawing|&Repeat", {CircularPattern, RectangularPattern, SpiralPattern}},
    {"&Drawing", {Line, Blend, ClipImage, SaveAsSymbol}},
    {"&Drawing|Save As &Brush", {SaveAsBristleBrush, SaveAsArtisticBrush, SaveAsScatterBrush}},
    {"&Curve", {PenTool, PencilTool, EditCurve, Line}},
    {"&Curve|&Point",
     {AddPoint, DeletePoint, Line, MakePointCorner, SmoothPoint, SymmetricalPoint, MakeStraightLine}},
    {"&Curve|P&ath", {OpenPath, ClosePath, ReversePath, BreakPath}},
    {"&Curve",
     {Line, DeleteSegment, SmoothCorner, Roughen, Knife, Eraser, Smudge, Liquid, Line, ConvertToCurve,
      ConvertStrokeToShape, BreakUpSymbol, Line}},
    {"&Curve|&Brushes", {CalligraphyBrushes, ArtisticBrushes, BristleBrushes, ScatterBrushes}},
    {"&Curve|&Freehand Smoothing",
     {FreehandSmoothing0, FreehandSmoothing1, FreehandSmoothing3, FreehandSmoothing5, FreehandSmoothing10,
      FreehandSmoothing20, FreehandSmoothing30, FreehandSmoothing50, FreehandSmoothing80,
      FreehandSmoothing100, FreehandSmoothing120, FreehandSmoothing150}},
    {"&Shaping", {Unite, Subtract, Intersect, Exclude, Combine, Weld, Line, Clip, ReleaseClip}},
    {"&Text", {TextTool, WordArt, SymbolCharacter, Line, FontName, FontSize, Bold, Italic, Underline, Line}},
    {"&Text|&Alignment",
     {TextLeft, TextCenter, TextRight, Justify, HyphenateLeft, HyphenateJustified, Line, VerticalText}},
    {"&Text|&Paragraph",
     {FirstLineIndent, ParagraphIndent, Line, IncreaseParagraphSpace, DecreaseParagraphSpace}},
    {"&Text|&Line Spacing",
     {LineSpacing10, LineSpacing15, LineSpacing20, LineSpacing25, LineSpacing30, Line, IncreaseLineSpacing,
      DecreaseLineSpacing}},
    {"&Text|&Bullets",
     {NoBullet,
      Bullet,
      NumberBullet,
      Line,
      NumberWithPoint,
      NumberWithBracket,
      LetterWithPoint,
      LetterWithBracket,
      Line,
      BulletSquare,
      BulletCircle,
      BulletDiamond,
      BulletUpperShadowSquare,
      BulletCombinedDiamond,
      BulletStar,
      BulletArrowhead,
      BulletTick,
      BulletFinger,
      BulletFivePointStar,
      BulletSmile,
      BulletSmallCircle,
      BulletLowerShadowSquare,
      BulletNarrowDiamond,
      BulletHyphen,
      BulletGreater}},
    {"&Text|&First Letter",
     {SinkNoRow,
      Sink1Row,
      Sink2Rows,
      Sink3Rows,
      Sink4Rows,
      Sink5Rows,
      SinkMoreRows,
      SinkFewerRows,
      Line,
      FirstLetterColor,
      FirstLetterBold,
      FirstLetterLarger,
      FirstLetterSmaller,
      FirstLetterWiderGap,
      FirstLetterNarrowerGap,
      Line,
      FirstLetterUp,
      FirstLetterDown,
      FirstLetterLeft,
      FirstLetterRight}},
    {"&Text|&Wrap around Picture", {WrapUpperLeft, WrapMiddleLeft, WrapMiddleRight, WrapCenter, NoWrap}},
    {"&Text|&Text on Path",
     {TextOnCircle, ArcClockwise, ArcCounterclockwise, SemicircleClockwise, SemicircleCounterclockwise,
      NoTextPath}},
    {"&Text", {Line, FormattedText, SpellCheck}},
    {"Ta&ble",
     {InsertTable, TableDesigns, Line, TableStyle, TableColor, SubheadingStyle, TableLineStyle, TableFont,
      TableAlignment, Line}},
    {"Ta&ble|&Rows", {AddRow, InsertRow, DeleteRow, RowHeight}},
    {"Ta&ble|&Columns", {AddColumn, InsertColumn, DeleteColumn, ColumnWidth}},
    {"Ta&ble|C&ells", {MergeCells, SplitCell, ApplyPicture, ApplyArrowhead}},
    {"Ta&ble|&Title Style", {TitleTransparent, TitleRectangle, TitleRoundRectangle}},
    {"Ta&ble|&Highlight",
     {HighlightBold, HighlightItalic, HighlightBoldItalic, HighlightRed, HighlightFill, RemoveHighlight}},
    {"Ta&ble", {Line, CreateChart, ImportTable, ExportTable}},
    {"C&hart",
     {InsertChart, Line, ChartStyle, ChartColor, ChartFont, ChartOptions, ChartPosition, ChartLineStyle, Line,
      EditChartLabels, EditChartData, Line, InsertCalendar}},
    {"C&hart|Ca&lendar Options",
     {CalendarStyle, CalendarFont, CalendarLanguage, PublicHolidays, Line, CalendarFrameRectangle,
      CalendarFrameRound, CalendarFrameGrid, CalendarFrameNone}},
    {"C&hart|Calendar &Month",
     {January, February, March, April, May, June, July, August, September, October, November, December, Line,
      NextYear}},
    {"B&itmap", {InsertImage, AnimatedGif, InsertBarCode, Line}},
    {"B&itmap|&Select", {SelectPixelRectangle, SelectPixelEllipse, SelectPixelsFreehand}},
    {"B&itmap", {CropImage, TrimImage, ResampleImage, Line}},
    {"B&itmap|&Adjust",
     {LightenImage, DarkenImage, MoreContrast, LessContrast, MoreSaturation, LessSaturation, Line,
      ImageColorBalance, GrayScale, InvertImage, ColorizeImage, SolarizeImage, ThresholdImage, PosterizeImage,
      SepiaImage, DitherImage, Line, ClearImageBackground, PickImageColor}},
    {"B&itmap|&Frame",
     {ShowImageInEllipse, ShowImageInRoundRectangle, Line, AddImageBorder, AddImageFrame, AddImageShadow,
      BevelImage, TearImageEdge}},
    {"B&itmap|Fa&de", {FadeImageEdges, FadeImageInside, FadeImagePart, FadeImageCircle}},
    {"B&itmap|&Blur and Sharpen",
     {BlurImage, SoftenImage, GaussianBlurImage, MedianImage, SmokeImage, Line, SharpenImage}},
    {"B&itmap|&Effect",
     {ShowImageEdges, EmbossImage, ErodeImage, DilateImage, JitterImage, AddNoise, EngraveImage, ContourImage,
      OilPaintImage, TextureImage, PixelateImage}},
    {"B&itmap|Be&nd", {PunchImage, PinchImage, TwirlImage, CylinderImage, BathroomImage}},
    {"B&itmap", {DirectImageEffects, Line, MixImages, CombineImages, Line, TraceImage, BreakMetafile}},
    {"T&ools", {Options}},
    {"Hel&p", {HelpTopics, WhatsThis, Line, About}},
};

// clang-format off
const ContextMenuRow kContextMenus[] = {
    {ContextMenu::Image,
    {{Copy, "Copy"}, {Paste, "Paste"}, {Cut, "Cut"}, {SaveAsImage, "Save as Image"}, {CropImage, "Crop"},
     {TrimImage, "Trim"}, {RotateLeft, "Rotate Left"}, {RotateRight, "Rotate Right"}, {RotateByAngle, "Rotate Angle"}, {FlipHorizontally, "Mirror"},
     {FlipVertically, "Flip"}, {ShowImageInEllipse, "In Ellipse"}, {ShowImageInRoundRectangle, "In Round Rectangle"}, {FadeImageEdges, "Edge Fade"},
     {AddImageBorder, "Add Border"}, {AddImageFrame, "Add Frame"},
     {None, "Z-order", {
         {SendToPageBack, "Send to Back"}, {BringForward, "Bring One Step Forward"}, {SendBackward, "Send One Step Backward"},
         {BringToPageFront, "Bring to Front"}}},
     {None, "Color Adjustment", {
         {LightenImage, "Lighten"}, {DarkenImage, "Darken"}, {MoreContrast, "More Contrast"}, {LessContrast, "Less Contrast"},
         {MoreSaturation, "More Saturation"}, {LessSaturation, "Less Saturation"}}},
     {None, "Effect", {
         {AddImageShadow, "Add Shadow"}, {TearImageEdge, "Torn Edge"}, {FadeImageCircle, "Circle Fade"}, {BevelImage, "Beveled"}, {BlurImage, "Blur"},
         {GrayScale, "Gray Scale"}}},
     {BreakMetafile, "Break metafile into pieces"}, {Delete, "Delete"}}},
    {ContextMenu::Shape,
    {{Copy, "Copy"}, {Paste, "Paste"}, {Cut, "Cut"}, {SaveAsImage, "Save as Image"}, {SaveAsSymbol, "Save as Symbol"},
     {ClipImage, "Clip Image"}, {BringToLayerFront, "Bring to Layer Front"}, {SendToLayerBack, "Send to Layer Back"},
     {BringToPageFront, "Bring to Page Front"}, {SendToPageBack, "Send to Page Back"}, {BringForward, "Bring One Step Forward"},
     {SendBackward, "Send One Step Backward"}, {FlipVertically, "Flip Vertically"}, {FlipHorizontally, "Flip Horizontally"},
     {Delete, "Delete"}}},
    {ContextMenu::Table,
    {{TableStyle, "Style"}, {TableColor, "Color..."}, {SubheadingStyle, "Edit Subheadings"}, {TableLineStyle, "Line Style"}, {TableFont, "Font"},
     {TableAlignment, "Alignment"}, {ColumnWidth, "Column Width"}, {RowHeight, "Row Height"}, {AddRow, "Add Row"},
     {AddColumn, "Add Column"}, {InsertRow, "Insert Row"}, {InsertColumn, "Insert Column"}, {DeleteRow, "Delete Row"},
     {DeleteColumn, "Delete Column"}, {MergeCells, "Merge Cells"}, {SplitCell, "Split Cell"},
     {None, "Title Style", {
         {TitleTransparent, "Transparent"}, {TitleRectangle, "Rectangle"}, {TitleRoundRectangle, "Round Rectangle"}}},
     {None, "Highlight", {
         {HighlightBold, "Bold Font"}, {HighlightItalic, "Italic Font"}, {HighlightBoldItalic, "Bold&&Italic Font"},
         {HighlightRed, "Font in Red"}, {HighlightFill, "Fill with Color"}, {RemoveHighlight, "Remove Highlight"}}},
     {Cut, "Cut"}, {Copy, "Copy"}, {Paste, "Paste"}, {CreateChart, "Create Chart"}, {SaveAsImage, "Save as Image"},
     {ExportTable, "Export"}, {ImportTable, "Import"}, {Delete, "Delete"}}},
    {ContextMenu::Chart,
    {{ChartStyle, "Style"}, {ChartColor, "Color"}, {ChartFont, "Font"}, {ChartOptions, "Options"}, {ChartPosition, "Position"},
     {ChartLineStyle, "Line Style"}, {EditChartLabels, "Edit Label"}, {EditChartData, "Edit Data"}, {Copy, "Copy"}, {Cut, "Cut"},
     {Paste, "Paste"}, {SaveAsImage, "Save as Image"}, {Delete, "Delete"}}},
    {ContextMenu::Text,
    {{Copy, "Copy"}, {Paste, "Paste"}, {Cut, "Cut"}, {FontName, "Font Name"}, {FontSize, "Font Size"},
     {Bold, "Bold"}, {Italic, "Italic"}, {Underline, "Underline"}, {FormattedText, "Convert HTML Format"},
     {TextLeft, "Align Left"}, {TextCenter, "Align Center"}, {TextRight, "Align Right"}, {Justify, "Justify"},
     {HyphenateJustified, "Hyphenation Justification"},
     {None, "Paragraph", {
         {FirstLetterColor, "First Letter Color"}, {FirstLineIndent, "First Line Indent"}, {ParagraphIndent, "Paragraph Indent"},
         {IncreaseParagraphSpace, "Increase Paragraph Spacing"}, {DecreaseParagraphSpace, "Decrease Paragraph Spacing"}}},
     {None, "Line Spacing", {
         {LineSpacing10, "1.0"}, {LineSpacing15, "1.5"}, {LineSpacing20, "2.0"}, {LineSpacing25, "2.5"}, {LineSpacing30, "3.0"}}},
     {Delete, "Delete"}}},
    {ContextMenu::Curve,
    {{Copy, "Copy"}, {Cut, "Cut"}, {FlipHorizontally, "Flip Horizontally"}, {FlipVertically, "Flip Vertically"},
     {EditCurve, "Edit Curve Nodes"}, {ConvertStrokeToShape, "Convert Outline to Shape"}, {ClosePath, "Close Path"},
     {OpenPath, "Open Path"}, {ReversePath, "Reverse Path"}, {BreakPath, "Break Path"}, {AddPoint, "Add Node"},
     {DeletePoint, "Delete Node"}, {MakeStraightLine, "Make Straight Segment"}, {SymmetricalPoint, "Make Node Symmetrical"},
     {SmoothPoint, "Make Node Smooth"}, {MakePointCorner, "Convert Node as Corner"},
     {None, "Z-Order", {
         {BringToLayerFront, "Bring to Layer Front"}, {SendToLayerBack, "Send to Layer Back"}, {BringToPageFront, "Bring to Page Front"},
         {SendToPageBack, "Send to Page Back"}, {BringForward, "Bring One Step Forward"}, {SendBackward, "Send One Step Backward"}}},
     {None, "Save as Brush", {
         {SaveAsBristleBrush, "Bristle"}, {SaveAsArtisticBrush, "Artistic"}, {SaveAsScatterBrush, "Scatter"}}},
     {SaveAsImage, "Save as Image"}, {SaveAsSymbol, "Save as Symbol"}, {ClipImage, "Clip Image"}, {Delete, "Delete"}}},
    {ContextMenu::Calendar,
    {{Copy, "Copy"}, {Cut, "Cut"}, {SaveAsImage, "Save As Image"}, {CalendarFont, "Font"}, {CalendarStyle, "Style"},
     {CalendarLanguage, "Language"}, {PublicHolidays, "Public Holidays"},
     {None, "Change Shape to", {
         {CalendarFrameRectangle, "Rectangle"}, {CalendarFrameRound, "Round Rectangle"}, {CalendarFrameGrid, "Grid"}, {CalendarFrameNone, "Transparency"}}},
     {None, "Change Month to", {
         {January, "January"}, {February, "February"}, {March, "March"}, {April, "April"}, {May, "May"},
         {June, "June"}, {July, "July"}, {August, "August"}, {September, "September"}, {October, "October"},
         {November, "November"}, {December, "December"}}},
     {NextYear, "Change Year to Next"}, {Delete, "Delete"}}},
    {ContextMenu::Year,
    {{Copy, "Copy"}, {Cut, "Cut"}, {SaveAsImage, "Save as Image"}, {CalendarFont, "Font"}, {CalendarStyle, "Style"},
     {CalendarLanguage, "Language"}, {PublicHolidays, "Public Holidays"},
     {None, "Change Shape to", {
         {CalendarFrameRectangle, "Rectangle"}, {CalendarFrameRound, "Round Rectangle"}, {CalendarFrameGrid, "Grid"}, {CalendarFrameNone, "Transparency"}}},
     {NextYear, "Change Year to Next"}, {Lock, "Lock"}, {Unlock, "Unlock"}, {Group, "Group"}, {Ungroup, "Ungroup"},
     {Delete, "Delete"}}},
    {ContextMenu::OrganizationChart,
    {{TableColor, "Color"}, {TableFont, "Font"}, {RowHeight, "Row Height"}, {TableLineStyle, "Line Style"},
     {TableAlignment, "Initial Alignment"}, {ApplyPicture, "Apply Picture"}, {AddRow, "Add Branch"},
     {DeleteRow, "Delete Branch"}, {AddColumn, "Add Column"}, {DeleteColumn, "Delete Column"},
     {ApplyArrowhead, "Apply Arrowhead"}, {RemoveArrowhead, "Remove Arrowhead"}, {ReverseArrowhead, "Reverse Arrowhead"},
     {SaveAsImage, "Save as Image"}, {Delete, "Delete"}}},
    {ContextMenu::Form,
    {{TableColor, "Color..."}, {TableFont, "Font"}, {RowHeight, "Row Height"}, {ColumnWidth, "Column Width"},
     {TableLineStyle, "Line Style"}, {Copy, "Copy"}, {Paste, "Paste"}, {Cut, "Cut"}, {SaveAsImage, "Save as Image"},
     {Delete, "Delete"}}},
    {ContextMenu::SeveralObjects,
    {{Copy, "Copy"}, {Cut, "Cut"},
     {None, "Save as Brush", {
         {SaveAsBristleBrush, "Bristle"}, {SaveAsArtisticBrush, "Artistic"}, {SaveAsScatterBrush, "Scatter"}}},
     {SaveAsImage, "Save as Image"}, {SaveAsSymbol, "Save as Symbol"}, {Weld, "Weld Curves"}, {Unite, "Unite"},
     {Subtract, "Subtract"}, {Intersect, "Intersect"}, {Exclude, "Exclude"}, {Combine, "Combine"}, {Clip, "Clip"},
     {ReleaseClip, "Release Clip"}, {Lock, "Lock"}, {Unlock, "Unlock"}, {Group, "Group"}, {Ungroup, "Ungroup"},
     {Delete, "Delete"}}},
    {ContextMenu::Connector,
    {{Copy, "Copy"}, {Cut, "Cut"}, {Delete, "Delete"}, {LabelFontName, "Label Font Name"},
     {LabelFontSize, "Label Font Size"}, {RemoveArrowhead, "Remove Arrowhead"}, {ReverseArrowhead, "Reverse Arrowhead"},
     {ArrowheadStyle, "Arrowhead Style"}}},
    {ContextMenu::NoObject,
    {{Paste, "Paste"}, {PasteImage, "Paste from Clipboard"}, {ClearKeptObjects, "Clear Application Clipboard"},
     {Save, "Save"},
     {None, "Freehand Smoothing", {
         {FreehandSmoothing0, "0"}, {FreehandSmoothing1, "1"}, {FreehandSmoothing3, "3"}, {FreehandSmoothing5, "5"}, {FreehandSmoothing10, "10"}, {FreehandSmoothing20, "20"},
         {FreehandSmoothing30, "30"}, {FreehandSmoothing50, "50"}, {FreehandSmoothing80, "80"}, {FreehandSmoothing100, "100"}, {FreehandSmoothing120, "120"}, {FreehandSmoothing150, "150"}}}}},
    {ContextMenu::MeshNodes,
    {{AddMeshIntersection, "Add Intersection"}, {AddMeshRow, "Add Row"}, {AddMeshColumn, "Add Column"},
     {DeleteMeshIntersection, "Delete Intersection"}, {DeleteMeshRow, "Delete Row"}, {DeleteMeshColumn, "Delete Column"},
     {IncreaseHorizontalMesh, "Increase Horizontal Fill Intensity"}, {DecreaseHorizontalMesh, "Decrease Horizontal Fill Intensity"},
     {IncreaseVerticalMesh, "Increase Vertical Fill Intensity"}, {DecreaseVerticalMesh, "Decrease Vertical Fill Intensity"},
     {ApplyToMeshRow, "Apply to Current Row"}, {ApplyToMeshColumn, "Apply to Current Column"},
     {RemoveMeshNodeColor, "Remove Mesh Node Color"}, {ClearMeshNodes, "Clear All Mesh Nodes"}}},
    {ContextMenu::Mesh,
    {{Copy, "Copy"}, {Paste, "Paste"}, {Cut, "Cut"}, {SaveAsImage, "Save as Image"},
     {None, "Layer", {
         {PlaceInLayer1, "Place in Layer 1"}, {PlaceInLayer2, "Place in Layer 2"}, {PlaceInLayer3, "Place in Layer 3"}}},
     {BringToPageFront, "Bring to Front"}, {SendToPageBack, "Send to Back"}, {BringForward, "Bring One Step Forward"},
     {SendBackward, "Send One Step Backward"}}},
};
// clang-format on

static_assert(std::size(kContextMenus) == static_cast<size_t>(ContextMenu::Count), "Each has a row.");

ContextMenu MenuOfTable(const CTableObject& table) {
  switch (table.Traits().menu) {
    case TableMenu::Cells:
      return ContextMenu::Table;
    case TableMenu::Items:
      return ContextMenu::OrganizationChart;
    case TableMenu::Form:
      break;
  }
  return ContextMenu::Form;
}

// A new kind doesn't compile until it has its menu.
#pragma GCC diagnostic push
#pragma GCC diagnostic error "-Wswitch"
ContextMenu MenuOf(const CDiagramObject& object, ToolId tool) {
  switch (object.m_objectKind) {
    case ObjectKind::Image:
      return ContextMenu::Image;
    case ObjectKind::Text:
      return ContextMenu::Text;
    case ObjectKind::Calendar:
      return ContextMenu::Calendar;
    case ObjectKind::Curve:
      return ContextMenu::Curve;
    case ObjectKind::Chart:
      return ContextMenu::Chart;
    case ObjectKind::Table:
      return MenuOfTable(static_cast<const CTableObject&>(object));
    case ObjectKind::Mesh:
      return tool == ToolId::Mesh ? ContextMenu::MeshNodes : ContextMenu::Mesh;
    case ObjectKind::Connector:
      return ContextMenu::Connector;
    case ObjectKind::Shape:
    case ObjectKind::Symbol:
    case ObjectKind::TextArt:
      break;
  }
  return ContextMenu::Shape;
}
#pragma GCC diagnostic pop

std::vector<MenuItem>& PopupOf(std::vector<MenuItem>& menu, const std::string& text) {
  for (MenuItem& item : menu)
    if (item.IsPopup() && item.text == text) return item.items;
  menu.push_back({None, text});
  return menu.back().items;
}

std::vector<MenuItem> ComposeMainMenu() {
  std::vector<MenuItem> bar;
  for (const MenuPart& part : kMainMenu) {
    std::vector<MenuItem>* menu = &bar;
    std::istringstream place(part.place);
    for (std::string text; std::getline(place, text, '|');) menu = &PopupOf(*menu, text);
    for (const CommandId command : part.commands) menu->push_back({command, {}});
  }
  return bar;
}

}  // namespace

const std::vector<MenuItem>& MainMenu() {
  static const std::vector<MenuItem> menu = ComposeMainMenu();
  return menu;
}

std::span<const ContextMenuRow> ContextMenus() { return kContextMenus; }

const std::vector<MenuItem>& ContextMenuFor(const SelectionFacts& facts, ToolId tool) {
  const bool areSeveral = facts.current && (facts.count > 1 || facts.current->IsGrouped());
  const ContextMenu menu = !facts.current                        ? ContextMenu::NoObject
                           : !areSeveral                         ? MenuOf(*facts.current, tool)
                           : facts.kinds == ObjectKind::Calendar ? ContextMenu::Year
                                                                 : ContextMenu::SeveralObjects;
  return std::ranges::find(kContextMenus, menu, &ContextMenuRow::menu)->items;
}

const std::vector<std::vector<CommandId>>& ToolBoxGroups() {
  static const std::vector<std::vector<CommandId>> groups{
      // Tools
      {SelectionTool, TextTool, PenTool, PencilTool, EditCurve, Knife, Eraser, Smudge, Liquid, Roughen,
       DeleteSegment, FloodFill},
      // Galleries
      {BasicShapes, ExtendedShapes, Stars, Banners, Shields, CommonSymbols, Plants, Solids, FloorPlan,
       FlowChart, Bpmn, Connectors, Dimensions, TableDesigns},
      // Objects and libraries
      {InsertTable, InsertChart, InsertCalendar, WordArt, SymbolCharacter, SymbolLibrary, DrawingLibrary,
       IconLibrary, CalligraphyBrushes, ArtisticBrushes, BristleBrushes, ScatterBrushes},
      // Fills
      {GradientFill, PatternFill, TextureFill, ActiveFill, MeshFill, StrokeStyle},
      // Effects
      {Shadow, Bevel, Blur, Extrude, Contour, Transparency},
      // Shaping
      {EnvelopeFree, EnvelopeArc, EnvelopeStraight, Blend},
  };
  return groups;
}
