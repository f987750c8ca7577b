#include <random>

#include "SameDocument.h"
#include "Seed.h"
#include "document/Document.h"
#include "document/EditStep.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/LayerEditing.h"
#include "document/editing/LinkEditing.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/ShapeTable.h"

namespace {

constexpr int kPictureSide = 400;

// Makes documents as people could: objects of every kind with any settings, on several pages and layers,
// grouped, tied and clipped.
class DocumentMaker {
public:
  explicit DocumentMaker(unsigned seed) : m_random(seed) {}

  void Fill(CKaliqDoc& document) {
    document.SetSetup({Whole(100, 2000), Whole(100, 2000), Whole(0, 40), Whole(0, 1)});
    for (int pages = Whole(1, 3); document.PageCount() < pages;) document.InsertPage(document.PageCount());
    for (int i = 0; i < document.PageCount(); ++i) FillPage(document.PageAt(i));
    document.SetActivePage(Whole(0, document.PageCount() - 1));
  }

private:
  int Whole(int least, int most) { return std::uniform_int_distribution(least, most)(m_random); }
  bool Chance(int percent) { return Whole(1, 100) <= percent; }
  float Broken(float least, float most) {
    return std::uniform_real_distribution<float>(least, most)(m_random);
  }
  Rect Frame() {
    const int left = Whole(-20, 300), top = Whole(-20, 300);
    return {left, top, left + Whole(5, 160), top + Whole(5, 160)};
  }
  QString Words(int most) {
    QString text;
    for (int i = Whole(0, most); i > 0; --i)
      text +=
          QStringList{
              "some", "Wörter", "%20", "a=b", "\r\n", "\n", "\t", "漢字", "🙂", "&", "<b>"}[Whole(0, 10)] +
          ' ';
    return text;
  }

  void FillPage(Page& page) {
    EditStep named(page);
    named.Properties().name = Words(80);
    named.Properties().pageColor = static_cast<ColorRef>(Whole(0, 0xFFFFFF));
    named.Properties().measuringUnit = static_cast<MeasuringUnit>(Whole(0, 4));
    named.Properties().drawingScale = Whole(1, 1000);
    if (Chance(30)) named.Properties().clipRect = Frame();
    named.Commit();
    page.m_scrollPosition = {Whole(-50, 500), Whole(-50, 500)};
    for (int layers = Whole(0, 11); layers > 0; --layers) AddLayer(page);
    for (int objects = Whole(1, 12); objects > 0; --objects) AddObject(page);
    for (int edits = Whole(0, 4); edits > 0; --edits) Arrange(page);
  }

  void AddObject(Page& page) {
    ChooseLayer(page, Whole(0, LayerCount(page.Properties()) - 1));
    const std::vector<const ObjectRecord*> records = EveryRecord();
    const ObjectRecord& record = *records[Whole(0, static_cast<int>(records.size()) - 1)];
    std::unique_ptr<CDiagramObject> object = MakeAny(record);
    Style(*object, record);
    EditStep step(page);
    step.Add(std::move(object));
    step.Commit();
  }

  std::unique_ptr<CDiagramObject> MakeAny(const ObjectRecord& record) {
    if (record.kind == ObjectKind::Shape) {
      auto family = ShapeFamily();
      while (ShapeRows(family).empty()) family = static_cast<ShapeFamily>(Whole(1, kLastOf<ShapeFamily>));
      const int count = static_cast<int>(ShapeRows(family).size());
      return std::make_unique<CDrawObject>(ShapeIdentity{ShapeCategory::Shapes, family, Whole(1, count)},
                                           Frame());
    }
    if (record.kind == ObjectKind::Curve) {
      std::vector<PointF> points;
      for (int i = Whole(1, 4) * 3; i >= 0; --i) points.push_back({Broken(-20, 350), Broken(-20, 350)});
      const auto curveKind = static_cast<CurveKind>(Whole(1, kLastOf<CurveKind>));
      if (curveKind != CurveKind::TypedPath) return std::make_unique<CCurveObject>(curveKind, points);
      VectorPath path;
      path.AddBeziers(points);
      path.AddEllipse(ToFloat(Frame()));
      return std::make_unique<CCurveObject>(path);
    }
    std::unique_ptr<CDiagramObject> object = record.make();
    object->m_rect = Frame();
    return object;
  }

  // Any of the object's settings, but for those that tie it to others.
  void Style(CDiagramObject& object, const ObjectRecord& record) {
    object.m_fillOn = Chance(70);
    const int share = Whole(0, 25);
    for (const auto rows : {BaseFields(), record.fields})
      for (const FieldRow<CDiagramObject>& row : rows) {
        const QByteArrayView name = row.name;
        const bool isIdentity = name == "rect" || name == "curveKind" || name == "closed" ||
                                name == "category" || name == "family" || name == "subKind";
        const bool isTie = name.startsWith("link") || name.startsWith("blend") || name.startsWith("bounds") ||
                           name == "groupName";
        // What chooses a look more often than its details.
        const bool isChoice = name.endsWith("Kind") || name.endsWith("Mode") || name.endsWith("Color");
        if (!isIdentity && !isTie && Chance(isChoice ? 4 * share : share)) Set(object, row);
      }
    if (Chance(20)) object.m_textureFile = "\\Textures\\Nature\\Grass.jpg";
    // Many copies of copies take long to paint.
    object.m_repeatTiles %= 5;
    if (object.m_repeatAngle > 20 * object.m_repeatSweep) object.m_repeatAngle = 20 * object.m_repeatSweep;
    object.m_contourCount %= 5;
    BringIntoRange(record, object);
    // Nobody sees a texture as fine as dust, whose pixels would lie millions away.
    constexpr float kFinest = 0.01f;
    object.m_textureScaleX = std::max(object.m_textureScaleX, kFinest);
    object.m_textureScaleY = std::max(object.m_textureScaleY, kFinest);
  }

  void Set(CDiagramObject& object, const FieldRow<CDiagramObject>& row) {
    const QByteArray text = Words(100).toUtf8().toPercentEncoding();
    QByteArray value;
    row.read(object, text);
    row.write(object, value);
    if (value == text) return;
    const bool isColor = QByteArrayView(row.name).endsWith("Color");
    QByteArrayList numbers;
    for (qsizetype i = value.count(','); i >= 0; --i)
      numbers += QByteArray::number(isColor ? Whole(0, 0xFFFFFF) : Chance(60) ? Whole(0, 8) : Whole(-10, 60));
    row.read(object, numbers.join(','));
    // Only numbers with fractions take these.
    if (Chance(50)) row.read(object, numbers.join(".3,") + ".3");
  }

  void Arrange(Page& page) {
    Selection selection;
    for (const ObjectPtr& object : page.State().Objects())
      if (Chance(40)) selection.ids.insert(object->m_id);
    page.Select(selection);
    switch (Whole(0, 5)) {
      case 0:
        return GroupSelection(page);
      case 1:
        return ClipSelection(page);
      case 2:
        return LinkSelection(page);
      case 3:
        LinkBlendObjects(page, {Broken(0, 300), Broken(0, 300)}, {Broken(0, 300), Broken(0, 300)});
        return;
      case 4:
        return LockSelection(page, true);
      case 5:
        return SetLayerVisible(page, Whole(0, LayerCount(page.Properties()) - 1), false);
    }
  }

  std::mt19937 m_random;
};

}  // namespace

TEST(RoundTrip, AnyDocumentComesBackTheSame) {
  constexpr unsigned kDocuments = 20;
  for (unsigned seed = FirstSeed(); seed < FirstSeed() + kDocuments; ++seed) {
    CKaliqDoc document;
    DocumentMaker(seed).Fill(document);
    ASSERT_TRUE(ComesBackTheSame(document.Contents(), {kPictureSide, kPictureSide})) << "seed " << seed;
  }
}
