#include <gtest/gtest.h>

#include <QDir>
#include <QTemporaryDir>

#include "document/Document.h"
#include "document/Templates.h"
#include "platform/LibraryFolders.h"

TEST(Templates, AreNamedAfterTheirPictures) {
  const QDir folder(CurrentLibraryRoots().user + "/Templates/Flyers");
  ASSERT_TRUE(folder.mkpath("."));
  const auto add = [&](const char* name) { QFile(folder.filePath(name)).open(QIODevice::WriteOnly); };
  for (const char* name : {"Flyer 10.png", "Flyer 10.ktf", "Flyer 9.png", "Flyer 9.ktf", "Lonely.png"})
    add(name);
  const std::vector<Template> templates = TemplatesOf({"Flyers", "Flyers"});
  ASSERT_EQ(templates.size(), 2u);
  EXPECT_EQ(templates[0].name, "Flyer 9");
  EXPECT_EQ(templates[1].path, folder.filePath("Flyer 10.ktf"));
  EXPECT_TRUE(TemplatePreview(templates[0].previewPath, 80).isNull());

  QImage wide(200, 100, QImage::Format_RGB32);
  wide.fill(Qt::red);
  wide.save(folder.filePath("Flyer 9.png"));
  const QImage preview = TemplatePreview(templates[0].previewPath, 80);
  EXPECT_EQ(preview.size(), QSize(80, 80));
  EXPECT_EQ(preview.pixelColor(40, 5), QColor(Qt::white));
  EXPECT_EQ(preview.pixelColor(40, 40), QColor(Qt::red));
}

TEST(Templates, BeginUntitledDocuments) {
  const QTemporaryDir folder;
  CKaliqDoc document;
  document.InsertPage(1);
  ASSERT_EQ(document.SaveAs(folder.filePath("a.ktf")), QString());
  document.StartNew();
  EXPECT_TRUE(document.OpenTemplate(folder.filePath("a.ktf")).IsGood());
  EXPECT_EQ(document.PageCount(), 2);
  EXPECT_EQ(document.Title(), "Untitled");
  EXPECT_FALSE(document.IsModified());
}
