#pragma once

#include <gtest/gtest.h>

#include "document/NativeFile.h"
#include "document/ObjectRecords.h"
#include "document/PagePainter.h"
#include "document/records/BaseFields.h"

// The records of all kinds of object.
inline std::vector<const ObjectRecord*> EveryRecord() {
  std::vector<const ObjectRecord*> records;
  for (int kind = 0; kind < Kinds::kRoom; ++kind)
    if (const ObjectRecord* record = FindObjectRecord(static_cast<ObjectKind>(kind)))
      records.push_back(record);
  return records;
}

// The page's objects on a transparent ground.
// It paints copies: the toolkit finds letters a hair wider or narrower on the thread that first painted them.
inline QImage PaintedPage(const PageState& page, const QSize& size) {
  std::vector<ObjectPtr> copies;
  for (const ObjectPtr& object : page.Objects()) copies.push_back(object->Clone());
  QImage picture(size, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  Canvas canvas(painter);
  PaintObjects(canvas, PageState(page.Properties(), std::move(copies)));
  return picture;
}

// Saves and opens the document, and expects every field, the order of the objects, what is painted and the
// bytes of another save to be the same. Without a size nothing is painted. False when something differed.
inline bool ComesBackTheSame(const DocumentContents& contents, const QSize& painted = {}) {
  const testing::TestResult& test = *testing::UnitTest::GetInstance()->current_test_info()->result();
  const auto isSame = [&test, before = test.total_part_count()] { return test.total_part_count() == before; };
  const QByteArray bytes = WriteDocument(contents);
  const ReadResult result = ReadDocument(bytes);
  EXPECT_EQ(result.error + result.warning, QString());
  EXPECT_EQ(result.contents.setup, contents.setup);
  EXPECT_EQ(result.contents.activePage, contents.activePage);
  EXPECT_EQ(result.contents.pages.size(), contents.pages.size());
  if (!isSame()) return false;

  for (size_t i = 0; i < contents.pages.size(); ++i) {
    const PageState &before = *contents.pages[i].state, &after = *result.contents.pages[i].state;
    EXPECT_EQ(after.Properties(), before.Properties());
    EXPECT_EQ(result.contents.pages[i].scrollPosition, contents.pages[i].scrollPosition);
    EXPECT_EQ(after.Objects().size(), before.Objects().size());
    if (!isSame()) return false;
    for (size_t j = 0; j < before.Objects().size(); ++j) {
      const CDiagramObject &was = *before.Objects()[j], &is = *after.Objects()[j];
      EXPECT_EQ(is.m_objectKind, was.m_objectKind);
      EXPECT_EQ(is.m_layerIndex, was.m_layerIndex);
      for (const auto rows : {BaseFields(), FindObjectRecord(was.m_objectKind)->fields}) {
        for (const FieldRow<CDiagramObject>& row : rows) {
          if (row.isSame(is, was)) continue;
          QByteArray values = "is ";
          row.write(is, values);
          row.write(was, values += ", was ");
          ADD_FAILURE() << row.name << " of object " << j << ", kind " << static_cast<int>(was.m_objectKind)
                        << ": " << values.toStdString();
        }
      }
    }
    if (painted.isEmpty()) continue;
    // The first letters of a size may be a hair wider or narrower than all later ones.
    const auto looksTheSame = [&] { return PaintedPage(after, painted) == PaintedPage(before, painted); };
    EXPECT_TRUE(looksTheSame() || looksTheSame()) << "page " << i;
  }
  EXPECT_TRUE(WriteDocument(result.contents) == bytes);
  return isSame();
}
