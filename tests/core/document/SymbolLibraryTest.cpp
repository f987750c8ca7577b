#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "document/EditStep.h"
#include "document/SymbolLibrary.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/DrawObject.h"
#include "platform/LibraryFolders.h"

namespace {

class SymbolLibraryTest : public testing::Test {
protected:
  ~SymbolLibraryTest() override { CurrentLibraryRoots() = m_before; }

  const QTemporaryDir m_user;
  const LibraryRoots m_before = std::exchange(CurrentLibraryRoots(), {TAVORIN_DATA_FOLDER, m_user.path()});
};

}  // namespace

TEST_F(SymbolLibraryTest, ShipsSymbolsInEveryCategory) {
  const QStringList categories = SymbolCategories();
  EXPECT_GE(categories.size(), 8);
  for (const QString& category : categories) {
    const std::vector<LibrarySymbol> symbols = SymbolsOf(category);
    EXPECT_GE(symbols.size(), 8u) << qPrintable(category);
    for (const LibrarySymbol& symbol : symbols) {
      const RectF bounds = symbol.outline.Bounds();
      EXPECT_NEAR(bounds.x, 0, 0.01) << qPrintable(symbol.file) << symbol.id;
      EXPECT_NEAR(std::max(bounds.width, bounds.height), 120, 0.1) << qPrintable(symbol.file) << symbol.id;
    }
  }
}

TEST_F(SymbolLibraryTest, KeepsTheSelectedOutlinesFromTheirCommonCorner) {
  Page page;
  EditStep step(page);
  const ObjectId left = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{100, 50, 140, 90})).m_id;
  const ObjectId right =
      step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{200, 60, 230, 160})).m_id;
  step.Select(Selection{{left, right}, right});
  step.Commit();
  ASSERT_EQ(SaveSelectionAsSymbol(page), QString());
  ASSERT_EQ(SaveSelectionAsSymbol(page), QString());
  const std::vector<LibrarySymbol> symbols = SymbolsOf(QLatin1String(kOwnSymbols));
  ASSERT_EQ(symbols.size(), 2u);
  EXPECT_EQ(symbols[0].file, QStringLiteral("\\Symbols\\MyCreation.sbm"));
  EXPECT_EQ(symbols[0].id, 2);
  EXPECT_EQ(symbols[1].id, 3);
  const RectF bounds = symbols[0].outline.Bounds();
  EXPECT_FLOAT_EQ(bounds.x, 0);
  EXPECT_FLOAT_EQ(bounds.y, 0);
  EXPECT_FLOAT_EQ(bounds.width, 130);
  EXPECT_FLOAT_EQ(bounds.height, 110);

  page.SelectNone();
  EXPECT_NE(SaveSelectionAsSymbol(page), QString());
}

// A face with an eye, an ear that overlaps it, and a line.
TEST_F(SymbolLibraryTest, AreSolidWhereShapesOverlap) {
  Page page;
  EditStep step(page);
  Selection all;
  for (const Rect& frame : {Rect{0, 0, 100, 100}, Rect{20, 20, 40, 40}, Rect{80, 40, 140, 60}})
    all.ids.insert(step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, frame)).m_id);
  VectorPath line;
  line.AddLine({0, 120}, {100, 120});
  all.ids.insert(step.Add(std::make_unique<CCurveObject>(line)).m_id);
  step.Select(all);
  step.Commit();
  ASSERT_EQ(SaveSelectionAsSymbol(page), QString());
  const VectorPath outline = SymbolsOf(QLatin1String(kOwnSymbols)).back().outline;
  EXPECT_TRUE(outline.Contains({90, 50}));
  EXPECT_TRUE(outline.Contains({130, 50}));
  EXPECT_FALSE(outline.Contains({30, 30}));
  EXPECT_TRUE(outline.Contains({50, 120}));
  EXPECT_EQ(std::ranges::count_if(outline.Figures(), &PathFigure::isClosed), 3);
  EXPECT_EQ(outline.FigureCount(), 3);
}
