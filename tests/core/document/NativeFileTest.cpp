#include <gtest/gtest.h>

#include "document/NativeFile.h"
#include "objects/shape/DrawObject.h"

TEST(NativeFile, HasThePlainFormatsSize) {
  DocumentContents contents;
  contents.pages.push_back({std::make_shared<const PageState>(), {}});
  EXPECT_EQ(WriteDocument(contents).size(), 6332);
  contents.pages[0].state = std::make_shared<const PageState>(
      PageProperties(),
      std::vector<ObjectPtr>{std::make_shared<CDrawObject>(ShapeIdentity(), Rect{0, 0, 10, 10})});
  EXPECT_EQ(WriteDocument(contents).size(), 9700);
}
