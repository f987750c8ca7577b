/*
 * Builds two contact sheets from the symbol library: a few chosen symbols under many looks, and
 * all symbols without changes. A look is a Change, a function that alters a symbol; Effect and
 * Fill produce such functions from a few arguments. Cell joins a symbol with a Change and, on
 * painting, works on a copy, which it alters, corrects, centres in the cell and draws.
 */
#include "Sheet.h"
#include "document/PageState.h"
#include "document/SymbolLibrary.h"
#include "objects/symbol/SymbolObject.h"

namespace {

using Change = std::function<void(CSymbolObject&)>;

SheetCell Cell(const QString& label, const CSymbolObject& symbol, const Change& change) {
  return {label, [=](Canvas& canvas, const RectF& box) {
            // The captured symbol stays as it was, so painting a cell again starts from the same
            // state and changes do not add up.
            CSymbolObject placed = symbol;
            change(placed);
            placed.CorrectValues();
            // Measured after the change and the correction, since both may alter the bounds. With
            // bounds centred on x = 40 and a cell centred on 195.5, the symbol moves by 195 - 40 =
            // 155.
            const Rect bounds = placed.GetBoundRect();
            placed.MoveBy(Truncate(box.Centre().x) - bounds.Centre().x,
                          Truncate(box.Centre().y) - bounds.Centre().y);
            placed.Draw(canvas, PageState());
          }};
}

Change Effect(EffectKind kind, int x, int y, int variant = 0) {
  return [=](CSymbolObject& symbol) {
    symbol.m_effectKind = kind;
    symbol.m_effectOffsetX = x;
    symbol.m_effectOffsetY = y;
    symbol.m_effectVariant = variant;
    symbol.m_shadowDirection = ShadowDirection::BottomRight;
  };
}

Change Fill(FillKind kind, int style = 1) {
  return [=](CSymbolObject& symbol) {
    symbol.m_fillKind = kind;
    symbol.m_gradientStyle = style;
    symbol.m_secondColor = MakeColorRef(250, 210, 90);
    symbol.m_gradientStops.count = 2;
    // The same two colours as the plain fields: 0x1E, 0x6E, 0xAA are the 30, 110, 170 that the
    // sheet sets as fill colour, and 0xFA, 0xD2, 0x5A are 250, 210, 90.
    symbol.m_gradientStops.colors = {0xFF1E6EAA, 0xFFFAD25A};
    symbol.m_gradientStops.positions = {0, 1};
  };
}

const SheetEntry symbols("symbols", [] {
  const std::pair<const char*, Change> looks[] = {
      {"solid", [](CSymbolObject&) {}},
      {"linear gradient", Fill(FillKind::LinearGradient)},
      {"path gradient", Fill(FillKind::PathGradient, GradientStyle::kMultiStop)},
      {"radial spot", Fill(FillKind::RadialSpot)},
      {"hatch",
       [](CSymbolObject& symbol) {
         // Fill returns a function, which is called at once; the pattern kind is then set on top
         // of its result.
         Fill(FillKind::Pattern)(symbol);
         symbol.m_patternKind = 58;
       }},
      {"outline",
       [](CSymbolObject& symbol) {
         symbol.m_noOutline = false;
         symbol.m_outlineWidth = 2;
       }},
      {"flat shadow", Effect(EffectKind::FlatShadow, 6, 6)},
      {"soft shadow",
       [](CSymbolObject& symbol) {
         Effect(EffectKind::SoftShadow, 6, 6)(symbol);
         symbol.m_shadowAlpha = 20;
       }},
      {"blur", Effect(EffectKind::Blur, 6, 6)},
      {"cast shadow", Effect(EffectKind::CastShadow, 0, 0)},
      {"reflection", Effect(EffectKind::Reflection, 0, 0, 2)},
      {"inner shadow", Effect(EffectKind::InnerShadow, 5, 5)},
      {"bevel", Effect(EffectKind::BevelSoftEdge, 4, 6)},
      {"relief", Effect(EffectKind::BevelRelief, 5, 5)},
      {"turned, mirrored",
       [](CSymbolObject& symbol) {
         symbol.m_rotation = 25;
         symbol.m_flipHorizontal = true;
       }},
      {"blend",
       [](CSymbolObject& symbol) {
         symbol.m_threeDMode = ThreeDMode::SteppedBlend;
         symbol.m_threeDDepth = 20;
       }},
      {"skewed",
       [](CSymbolObject& symbol) {
         symbol.m_cornerMode = CornerMode::Perspective;
         const float right = symbol.OwnBox().width, bottom = symbol.OwnBox().height;
         // Corners run top left, top right, bottom left, bottom right. For a box of 100 by 80 they
         // become (10, 10), (100, 0), (0, 80) and (80, 80).
         symbol.m_cornerHandles = {PointF{10, 10}, {right, 0}, {0, bottom}, {right - 20, bottom}};
       }},
  };
  Sheet sheet{{}, 130, 130};
  // The number is the symbol's index within its category and must be lower than the count of
  // symbols there. An empty category is skipped before the index is used.
  for (const auto& [category, place] : {std::pair{"Animals", 0}, {"Holidays", 6}, {"Transport", 3}}) {
    const std::vector<LibrarySymbol> library = SymbolsOf(QLatin1String(category));
    if (library.empty()) continue;
    CSymbolObject symbol(library[static_cast<size_t>(place)].outline, {});
    symbol.m_fillColor = MakeColorRef(30, 110, 170);
    // Each symbol gets two new rows. The 17 looks split by i / 9 into nine and eight; more than 18
    // would need a third row here.
    sheet.rows.resize(sheet.rows.size() + 2);
    for (size_t i = 0; i < std::size(looks); ++i)
      sheet.rows[sheet.rows.size() - 2 + i / 9].push_back(Cell(looks[i].first, symbol, looks[i].second));
  }
  return sheet;
});

// Every symbol of the library.
const SheetEntry library("symbol library", [] {
  Sheet sheet{{}, 130, 130};
  for (const QString& category : SymbolCategories()) {
    // Opened before the inner loop, so every category starts a row of its own and one without
    // symbols leaves an empty row.
    sheet.rows.emplace_back();
    for (const LibrarySymbol& symbol : SymbolsOf(category))
      sheet.rows.back().push_back(Cell(category, CSymbolObject(symbol.outline, {}), [](CSymbolObject&) {}));
  }
  return sheet;
});

}  // namespace
