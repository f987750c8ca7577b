#include "view/Menus.h"

#include <sstream>

#include "objects/table/TableObject.h"

namespace {

constexpr int kLine = 0;

struct MenuPart {
  // Texts of the popups from the menu bar down.
  const char* place;
  std::vector<int> commands;
};

// One natural place for every command. Parts of one place follow one another.
const MenuPart kMainMenu[] = {
    {"&File",
     {98, 34065, 99, MenuPlace::kRecentFiles, kLine, 97, 57604, 926, kLine, 33964, 33965, 107, kLine, 95,
      57609, 57607, kLine, 57665}},
    {"&Edit", {57643, 57644, kLine, 952,   32996, 32997, 33016, kLine, 33210, 953,
               kLine, 768,   769,   kLine, 94,    552,   kLine, 33001, 33005, 33922}},
    {"&View", {929, 931, 930, kLine}},
    {"&View|&Page", {1279, 111, 110, 34107, 112}},
    {"&View", {142, kLine}},
    {"&View", {MenuPlace::kPanes, 57680, 57681, kLine}},
    {"&View", {MenuPlace::kToolBars}},
    {"&View|Application &Look", {2205, 2206, 2207, 2208}},
    {"&View|Application &Look|Office 200&7", {2215, 2216, 2217, 2218}},
    {"&View|Application &Look", {2209, 2210}},
    {"&Arrange|&Order", {937, 938, 33931, 33928, 963, 964}},
    {"&Arrange|&Align", {941, 942, 940, 939, kLine, 90, 91, 140}},
    {"&Arrange|&Space and Size", {33619, 33620, kLine, 273, 274}},
    {"&Arrange|&Rotate and Flip", {921, 922, 955, kLine, 1150, 957}},
    {"&Arrange", {kLine, 113, 114, kLine, 720, 721, kLine, 33863}},
    {"&Drawing|&Galleries", {741, 731, 401, 403, 402, 93, 116, 33945, kLine, 92, 33947, 2000, 779}},
    {"&Drawing|&Libraries", {34105, 293, 109}},
    {"&Drawing|&Connectors", {740, 33948, kLine, 33308, 33318, 33282, kLine, 33940, 33941, 33859}},
    {"&Drawing", {kLine}},
    {"&Drawing|&Fill",
     {32992, 723, 33410, 781, 782, 33818, kLine, 936, 290, 33663, kLine, 264, 263, kLine, 32981}},
    {"&Drawing|&Mesh",
     {131, kLine, 33800, 33801, 33802, kLine, 33803, 33804, 33808, kLine, 33844, 33845, 33846, 33847, kLine,
      33857, 33855, 33849, 33856}},
    {"&Drawing", {737, 33424, 33233, kLine}},
    {"&Drawing|&Effect",
     {32984, 32985, 32986, 33225, 33226, 33227, 32983, kLine, 33229, 33900, 33656, 33936, 785, 130}},
    {"&Drawing|&3D", {33813, 33814, 33908}},
    {"&Drawing|&Distort", {33730, 33731, 33732, kLine, 33736, 33737, 33739, 33791, kLine, 126, 567}},
    {"&Drawing|&Repeat", {127, 33789, 33810}},
    {"&Drawing", {kLine, 33740, 33759, 33659}},
    {"&Curve", {404, 405, 33285, kLine}},
    {"&Curve|&Point", {33293, 33294, kLine, 33679, 33718, 33723, 33683}},
    {"&Curve|P&ath", {33295, 33296, 33713, 33716}},
    {"&Curve", {kLine, 122, 125, 143, 33743, 33750, 141, 154, kLine, 33701, 33820, 33708, kLine}},
    {"&Curve|&Brushes", {33796, 33797, 33798, 33799, kLine, 5300}},
    {"&Curve|&Save as Brush", {33829, 33830, 33831}},
    {"&Curve|&Freehand Draw Smoothing",
     {33630, 33958, 33959, 33613, 33614, 33615, 33616, 33617, 33618, 33633, 34011, 34012}},
    {"&Shaping", {33516, 33526, 33515, 33518, 33753, 33212, kLine, 33522, 33520}},
    {"&Text", {935, 713, 2899, kLine, 33425, 33913, 702, 703, 704, kLine}},
    {"&Text|&Alignment", {707, 709, 708, 712, 199, 570, kLine, 33249, 33250, 33251, kLine, 714}},
    {"&Text|&Paragraph", {524, 516, kLine, 523, 527}},
    {"&Text|&Line Spacing", {33038, 33034, 33035, 33036, 33037, kLine, 784, 33445}},
    {"&Text|&Bullets",
     {33497, 577,   576,   kLine, 33436, 33435, 33437, 33438, kLine, 33483, 33484, 33486, 33487,
      33488, 33489, 33490, 33491, 33492, 33493, 33494, 33495, 33502, 33503, 33504, 33505}},
    {"&Text|&First Letter", {33393, 33392, 33387, 33388, 33389, 33390, 1815,  33950, kLine, 33653,
                             33635, 33645, 33646, 33651, 33652, kLine, 33647, 33648, 33649, 33650}},
    {"&Text|&Wrap around Picture", {1810, 1811, 1812, 1813, 1814}},
    {"&Text|&Text on Path", {727, 718, 33478, 719, 1816, 728}},
    {"&Text", {kLine, 33397, 102}},
    {"Ta&ble", {115, 778, kLine, 32927, 300, 304, 305, 306, 32932, kLine}},
    {"Ta&ble|&Rows", {33072, 33070, 33077, 33076}},
    {"Ta&ble|&Columns", {33074, 33075, 33078, 32956}},
    {"Ta&ble|C&ells", {33371, 33370, 33343, 33309}},
    {"Ta&ble|&Title Style", {33534, 33535, 33536}},
    {"Ta&ble|&Highlight", {33357, 33358, 33359, 33360, 33361, 33362}},
    {"Ta&ble", {kLine, 34001, 33364, 33366}},
    {"C&hart", {772, kLine, 310, 309, 33081, 33549, 33665, 32939, kLine, 33552, 312, kLine, 960}},
    {"C&hart|Ca&lendar", {33555, 33109, 33547, 33281, kLine, 33110, 33111, 34005, 33114}},
    {"C&hart|Calendar &Month",
     {33129, 33130, 33131, 33132, 33133, 33134, 33135, 33136, 33137, 33138, 33139, 33140, kLine, 33141}},
    {"B&itmap", {33903, 33963, 33956, kLine}},
    {"B&itmap|&Select", {925, 34080, 950}},
    {"B&itmap", {956, 108, 959, 32858, kLine}},
    {"B&itmap|&Adjust", {947,   946,   949,   948,   268,   269,   kLine, 506, 749,   34052,
                         34073, 34070, 34062, 34071, 34072, 34061, kLine, 748, 34089, 34087}},
    {"B&itmap|&Frame", {969, 970, kLine, 961, 32901, 968, 266, 267}},
    {"B&itmap|Fa&de", {958, 34057, 34082, 270}},
    {"B&itmap|&Blur and Sharpen", {34023, 34024, 34025, 34029, 34085, 265, 271, kLine, 34026}},
    {"B&itmap|&Effect", {34027, 34028, 568, 34033, 34032, 34036, 569, 34084, 34034, 34055, 34068, 34077}},
    {"B&itmap|&Bend", {34038, 34042, 34041, 34039, 34040}},
    {"B&itmap", {34066, kLine, 34059, 34060, kLine, 34090, 34016}},
    {"T&ools", {33699}},
    {"Hel&p", {57667, 57669, kLine, 57664}},
};

// clang-format off
// In the order of ContextMenu.
const std::vector<MenuItem> kContextMenus[] = {
    // ImageEdit
    {{32996, "Copy"}, {32997, "Paste"}, {952, "Cut"}, {926, "Save as Image"}, {956, "Crop"},
     {108, "Trim"}, {921, "Rotate Left"}, {922, "Rotate Right"}, {955, "Rotate Angle"}, {1150, "Mirror"},
     {957, "Flip"}, {969, "In Ellispe"}, {970, "In Round Rectangle"}, {958, "Edge Fade"},
     {961, "Add Border"}, {32901, "Add Frame"},
     {0, "Z-order", {
         {938, "Send to Back"}, {963, "Bring One Step Forward"}, {964, "Send One Step Backward"},
         {937, "Bring to Front"}}},
     {0, "Color Adjustment", {
         {947, "Lighten"}, {946, "Darken"}, {949, "More Contrast"}, {948, "Less Contrast"},
         {268, "More Saturation"}, {269, "Less Saturation"}}},
     {0, "Effect", {
         {968, "Add Shadow"}, {267, "Torn Edge"}, {270, "Circle Fade"}, {266, "Beveled"}, {265, "Blur"},
         {749, "Gray Scale"}}},
     {34016, "Break metafile into pieces"}, {33016, "Delete"}},
    // DrawObject
    {{32996, "Copy"}, {32997, "Paste"}, {952, "Cut"}, {926, "Save as Image"}, {33659, "Save as Symbol"},
     {33759, "Clip Image"}, {33931, "Bring to Layer Front"}, {33928, "Send to Layer Back"},
     {937, "Bring to Page Front"}, {938, "Send to Page Back"}, {963, "Bring One Step Forward"},
     {964, "Send One Step Backward"}, {957, "Flip Vertically"}, {1150, "Flip Horizontally"},
     {33016, "Delete"}},
    // Table
    {{32927, "Style"}, {300, "Color..."}, {304, "Edit Subheadings"}, {305, "Linestyle"}, {306, "Font"},
     {32932, "Alignment"}, {32956, "Column Width"}, {33076, "Row Height"}, {33072, "Add Row"},
     {33074, "Add Column"}, {33070, "Insert Row"}, {33075, "Insert Column"}, {33077, "Delete Row"},
     {33078, "Delete Column"}, {33371, "Merge Cells"}, {33370, "Split Cell"},
     {0, "Title Style", {
         {33534, "Transparent"}, {33535, "Rectangle"}, {33536, "Round Rectangle"}}},
     {0, "HighLight", {
         {33357, "Bold Font"}, {33358, "Italic Font"}, {33359, "Bold&&Italic Font"},
         {33360, "Font in Red"}, {33361, "Fill with Color"}, {33362, "Remove Highlight"}}},
     {952, "Cut"}, {32996, "Copy"}, {32997, "Paste"}, {34001, "Create Chart"}, {926, "Save as Image"},
     {33366, "Export"}, {33364, "Import"}, {33016, "Delete"}},
    // Chart
    {{310, "Style"}, {309, "Color"}, {33081, "Font"}, {33549, "Options"}, {33665, "Position"},
     {32939, "Linestyle"}, {33552, "Edit Label"}, {312, "Edit Data"}, {32996, "Copy"}, {952, "Cut"},
     {32997, "Paste"}, {926, "Save as Image"}, {33016, "Delete"}},
    // Text
    {{32996, "Copy"}, {32997, "Paste"}, {952, "Cut"}, {33425, "Font Name"}, {33913, "Font Size"},
     {702, "Bold"}, {703, "Italic"}, {704, "Underline"}, {33397, "Convert HTML Format"},
     {707, "Align Left"}, {709, "Align Center"}, {708, "Align Right"}, {712, "Justify"},
     {570, "Hypenation Justification"},
     {0, "Paragraph", {
         {33653, "First Letter Color"}, {524, "First Line Indent"}, {516, "Paragraph Indent"},
         {523, "Increase Paragraph Spacing"}, {527, "Decrease Paragraph Spacing"}}},
     {0, "Line Spacing", {
         {33038, "1.0"}, {33034, "1.5"}, {33035, "2.0"}, {33036, "2.5"}, {33037, "3.0"}}},
     {33016, "Delete"}},
    // CurveObject
    {{32996, "Copy"}, {952, "Cut"}, {1150, "Flip Horizontally"}, {957, "Flip Vertically"},
     {33285, "Edit Curve Nodes"}, {33820, "Convert Outline to Shape"}, {33296, "Close Path"},
     {33295, "Open Path"}, {33713, "Reverse Path"}, {33716, "Break Path"}, {33293, "Add Node"},
     {33294, "Delete Node"}, {33683, "Make Straight Segment"}, {33723, "Make Node Symmetrical"},
     {33718, "Make Node Smoothy"}, {33679, "Convert Node as Corner"},
     {0, "Z-Order", {
         {33931, "Bring to Layer Front"}, {33928, "Send to Layer Back"}, {937, "Bring to Page  Front"},
         {938, "Send to  Page Back"}, {963, "Bring One Step Forward"}, {964, "Send One Step Backward"}}},
     {0, "Save as Brush", {
         {33829, "Bristle"}, {33830, "Artistic"}, {33831, "Scatter"}}},
     {926, "Save as Image"}, {33659, "Save as Symbol"}, {33759, "Clip Image"}, {33016, "Delete"}},
    // Calendar
    {{32996, "Copy"}, {952, "Cut"}, {926, "Save As Image"}, {33109, "Font"}, {33555, "Style"},
     {33547, "Language"}, {33281, "Public Holidays"},
     {0, "Change Shape to", {
         {33110, "Rectangle"}, {33111, "Round Rectangle"}, {34005, "Grid"}, {33114, "Transparency"}}},
     {0, "Change Month to", {
         {33129, "January"}, {33130, "Februrary"}, {33131, "March"}, {33132, "April"}, {33133, "May"},
         {33134, "June"}, {33135, "July"}, {33136, "August"}, {33137, "September"}, {33138, "October"},
         {33139, "November"}, {33140, "December"}}},
     {33141, "Change Year to Next"}, {33016, "Delete"}},
    // Organization
    {{300, "Color"}, {306, "Font"}, {33076, "Row Height"}, {305, "Line Style"},
     {32932, "Initial Alignment"}, {33343, "Apply Picture"}, {33072, "Add Branch"},
     {33077, "Delete Branch"}, {33074, "Add Column"}, {33078, "Delete Column"},
     {33309, "Apply Arrowhead"}, {33318, "Remove Arrowhead"}, {33282, "Reverse Arrowhead"},
     {926, "Save as Image"}, {33016, "Delete"}},
    // FormTable
    {{300, "Color..."}, {306, "Font"}, {33076, "Row Height"}, {32956, "Column Width"},
     {305, "Line Style"}, {32996, "Copy"}, {32997, "Paste"}, {952, "Cut"}, {926, "Save as Image"},
     {33016, "Delete"}},
    // MultiSelection
    {{32996, "Copy"}, {952, "Cut"},
     {0, "Save as Brush", {
         {33829, "Bristle"}, {33830, "Artistic"}, {33831, "Scatter"}}},
     {926, "Save as Image"}, {33659, "Save as Symbol"}, {33212, "Weld Curves"}, {33516, "Unite"},
     {33526, "Subtract"}, {33515, "Intersect"}, {33518, "Exclude"}, {33753, "Combine"}, {33522, "Clip"},
     {33520, "Release Clip"}, {720, "Lock"}, {721, "Unlock"}, {113, "Group"}, {114, "Ungroup"},
     {33016, "Delete"}},
    // Connector
    {{32996, "Copy"}, {952, "Cut"}, {33016, "Delete"}, {33940, "Label Font Name"},
     {33941, "Label Font Size"}, {33318, "Remove Arrowhead"}, {33282, "Reverse Arrowhead"},
     {33308, "Arrowhead Style"}},
    // NoSelection
    {{32997, "Paste"}, {33005, "Paste from Clipboard"}, {33922, "Clear Application Clipborad"},
     {97, "Save"},
     {0, "Freehand Draw Smoothing", {
         {33630, "0"}, {33958, "1"}, {33959, "3"}, {33613, "5"}, {33614, "10"}, {33615, "20"},
         {33616, "30"}, {33617, "50"}, {33618, "80"}, {33633, "100"}, {34011, "120"}, {34012, "150"}}}},
    // MeshTool
    {{33800, "Add Intersection"}, {33801, "Add Row"}, {33802, "Add Column"},
     {33803, "Delete Intersection"}, {33804, "Delete Row"}, {33808, "Delete Column"},
     {33844, "Increase Horizental Fill Intensity"}, {33845, "Decrease Horizental Fill Intensity"},
     {33846, "Increase Vertical Fill Intensity"}, {33847, "Decrease Vertical Fill Intensity"},
     {33857, "Apply to Current Row"}, {33855, "Apply to Current Column"},
     {33849, "Remove MeshNode Color"}, {33856, "Clear All MeshNodes"}},
    // MeshTool1
    {{32996, "Copy"}, {32997, "Paste"}, {952, "Cut"}, {926, "Save as Image"},
     {0, "Layer", {
         {33765, "Place in Layer1"}, {33767, "Place in Layer2"}, {33769, "Place in Layer3"}}},
     {937, "Bring to Front"}, {938, "Send to Back"}, {963, "Bring One Step Forward"},
     {964, "Send One Step Backward"}},
};
// clang-format on

enum class ContextMenu {
  Image,
  Shape,
  Table,
  Chart,
  Text,
  Curve,
  Calendar,
  OrganizationChart,
  Form,
  SeveralObjects,
  Connector,
  NoObject,
  MeshNodes,
  Mesh,
};

ContextMenu MenuOfTable(TableShapeId id) {
  constexpr TableShapeId kLastWithBranches = 765;
  if (IsGridTable(id)) return ContextMenu::Table;
  return IsTableDesign(id) && id <= kLastWithBranches ? ContextMenu::OrganizationChart : ContextMenu::Form;
}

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
      return MenuOfTable(static_cast<const CTableObject&>(object).m_shapeId);
    case ObjectKind::Mesh:
      return tool == ToolId::Mesh ? ContextMenu::MeshNodes : ContextMenu::Mesh;
    case ObjectKind::Connector:
      return ContextMenu::Connector;
    default:
      return ContextMenu::Shape;
  }
}

std::vector<MenuItem>& PopupOf(std::vector<MenuItem>& menu, const std::string& text) {
  for (MenuItem& item : menu)
    if (item.IsPopup() && item.text == text) return item.items;
  menu.push_back({0, text});
  return menu.back().items;
}

std::vector<MenuItem> ComposeMainMenu() {
  std::vector<MenuItem> bar;
  for (const MenuPart& part : kMainMenu) {
    std::vector<MenuItem>* menu = &bar;
    std::istringstream place(part.place);
    for (std::string text; std::getline(place, text, '|');) menu = &PopupOf(*menu, text);
    for (const int command : part.commands) menu->push_back({command, {}});
  }
  return bar;
}

}  // namespace

const std::vector<MenuItem>& MainMenu() {
  static const std::vector<MenuItem> menu = ComposeMainMenu();
  return menu;
}

const std::vector<MenuItem>& ContextMenuFor(const SelectionFacts& facts, ToolId tool) {
  const ContextMenu menu = !facts.current    ? ContextMenu::NoObject
                           : facts.count > 1 ? ContextMenu::SeveralObjects
                                             : MenuOf(*facts.current, tool);
  return kContextMenus[static_cast<size_t>(menu)];
}

const std::vector<std::vector<int>>& ToolBoxGroups() {
  static const std::vector<std::vector<int>> groups{
      // Tools
      {953, 935, 404, 405, 33285, 33743, 33750, 141, 154, 143, 122, 290},
      // Galleries
      {741, 731, 401, 403, 402, 93, 116, 33945, 92, 33947, 2000, 779, 740, 33948, 778},
      // Objects and libraries
      {115, 772, 960, 713, 2899, 34105, 109, 293, 33796, 33797, 33798, 33799},
      // Fills
      {723, 781, 782, 33818, 131, 737},
      // Effects
      {722, 33229, 33900, 33813, 33656, 263},
      // Shaping
      {33739, 33736, 33791, 33740},
  };
  return groups;
}
