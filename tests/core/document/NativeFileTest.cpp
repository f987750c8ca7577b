#include <gtest/gtest.h>
#include <random>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include "SameDocument.h"
#include "TimeGrowth.h"
#include "document/Stretching.h"
#include "objects/curve/CurveObject.h"
#include "objects/mesh/MeshObject.h"
#include "objects/shape/DrawObject.h"

namespace {

constexpr int kPageRecordSize = 6324;
constexpr int kFirstObject = 8 + kPageRecordSize;

DocumentContents OnePage(std::vector<ObjectPtr> objects = {}, PageProperties properties = {}) {
  DocumentContents contents;
  contents.pages.push_back(
      {std::make_shared<const PageState>(std::move(properties), std::move(objects)), {}});
  return contents;
}

std::shared_ptr<CDrawObject> Shape(const Rect& rect = {0, 0, 10, 10}) {
  return std::make_shared<CDrawObject>(ShapeIdentity(), rect);
}

const CDrawObject& FirstShape(const ReadResult& result) {
  return static_cast<const CDrawObject&>(*result.contents.pages.at(0).state->Objects().at(0));
}

template <class Value>
void PutAt(QByteArray& bytes, qsizetype at, Value value) {
  std::memcpy(bytes.data() + at, &value, sizeof value);
}

template <class Value>
Value ValueAt(const QByteArray& bytes, qsizetype at) {
  Value value;
  std::memcpy(&value, bytes.constData() + at, sizeof value);
  return value;
}

// One object of the kind. A mesh gets something to fill.
std::shared_ptr<CDiagramObject> MakeWhole(const ObjectRecord& record) {
  if (record.kind != ObjectKind::Mesh) return record.make();
  const std::vector<PointF> leaf{{0, 0}, {40, 0}, {60, 20}, {60, 60}, {20, 60}, {0, 40}, {0, 0}};
  return std::make_shared<CMeshObject>(MeshOutline(leaf));
}

// Gives every field of an object a value that no default has and no plain record holds exactly.
void MakeUnusual(CDiagramObject& object, const ObjectRecord& record) {
  const QByteArray text = QByteArray("T%C3%A4xt%20").repeated(60);
  int next = 1;
  for (const auto rows : {BaseFields(), record.fields}) {
    for (const FieldRow<CDiagramObject>& row : rows) {
      QByteArray value;
      row.read(object, text);
      row.write(object, value);
      if (value == text) continue;
      QByteArrayList numbers;
      for (qsizetype i = 0; i <= value.count(','); ++i) numbers += QByteArray::number(next++ % 5 + 1);
      row.read(object, numbers.join(','));
      // Only fields with fractions take these.
      row.read(object, numbers.join(".25,") + ".25");
    }
  }
}

}  // namespace

TEST(NativeFile, HasThePlainFormatsSizeWhereThatHoldsAll) {
  EXPECT_EQ(WriteDocument(OnePage()).size(), 6332);
  EXPECT_EQ(WriteDocument(OnePage({Shape()})).size(), 9700);
}

// What a reader chooses for other documents changes none that is stored.
TEST(NativeFile, KeepsColourUnitAndScaleFromTheReadersOptions) {
  const Settings own = CurrentSettings();
  const auto choose = [](MeasuringUnit unit) {
    ChangeSettings([unit](Settings& settings) {
      settings.pageColor = 0x00FFFF;
      settings.rulerUnit = unit;
      settings.drawingScale = 50;
    });
  };
  const QByteArray untold = WriteDocument(OnePage());
  choose(MeasuringUnit::Inch);
  PageProperties white;
  white.measuringUnit = MeasuringUnit::Pixel;
  const QByteArray told = WriteDocument(OnePage({}, white));
  choose(MeasuringUnit::Millimetre);
  for (const auto& [file, unit] :
       {std::pair(untold, MeasuringUnit::Millimetre), {told, MeasuringUnit::Pixel}}) {
    const PageProperties page = ReadDocument(file).contents.pages.at(0).state->Properties();
    EXPECT_EQ(page.pageColor, 0xFFFFFFu);
    EXPECT_EQ(page.LengthMeasure(), (Measure{unit, 1}));
  }
  ChangeSettings([&](Settings& settings) { settings = own; });
}

TEST(NativeFile, HasNoTwoFieldsInOnePlace) {
  for (const ObjectRecord* each : EveryRecord()) {
    const ObjectRecord& record = *each;
    std::vector<char> taken(record.size);
    for (const RecordRow<CDiagramObject>& row : record.rows) {
      for (int at = row.offset; at < row.offset + row.size; ++at)
        EXPECT_FALSE(std::exchange(taken.at(at), true))
            << "kind " << static_cast<int>(record.kind) << " at " << at;
    }
  }
}

TEST(NativeFile, KeepsThePlaceOfEveryShapeField) {
  const auto shape = Shape({11, 12, 13, 14});
  shape->m_rotation = 30;
  shape->m_blendName = "ab";
  shape->m_envelopePoints[7] = {5.75f, -6.75f};
  shape->m_extrudeScale = 8;
  shape->m_textureFile = "t";
  shape->m_lightGradient = 21;
  shape->m_lightAngle = 22;
  shape->m_adjust2 = 0.25f;
  shape->m_linkRole = 1;
  shape->m_gradientStops.count = 3;
  shape->m_radialSpotCentre = {7.5f, 8.5f};
  shape->m_reserved7 = 77;
  const QByteArray record = WriteDocument(OnePage({shape})).sliced(kFirstObject + 4, 3364);

  EXPECT_EQ(ValueAt<int>(record, 540), 11);
  EXPECT_EQ(ValueAt<int>(record, 552), 14);
  EXPECT_EQ(ValueAt<int>(record, 612), 30);
  EXPECT_EQ(ValueAt<int>(record, 712), 21);
  EXPECT_EQ(ValueAt<int>(record, 716), 22);
  EXPECT_EQ(ValueAt<char16_t>(record, 778), u'b');
  EXPECT_EQ(ValueAt<int>(record, 1436), 5);
  EXPECT_EQ(ValueAt<int>(record, 1440), -6);
  EXPECT_EQ(ValueAt<float>(record, 1504), 8);
  EXPECT_EQ(ValueAt<char16_t>(record, 2072), u't');
  EXPECT_EQ(ValueAt<float>(record, 2624), 0.25f);
  EXPECT_EQ(ValueAt<int>(record, 3176), 1);
  EXPECT_EQ(ValueAt<int>(record, 3300), 3);
  EXPECT_EQ(ValueAt<float>(record, 3328), 8.5f);
  EXPECT_EQ(ValueAt<int>(record, 3360), 77);
}

TEST(NativeFile, GivesBackEveryFieldOfEveryKind) {
  for (const ObjectRecord* each : EveryRecord()) {
    const ObjectRecord& record = *each;
    const std::shared_ptr<CDiagramObject> object = MakeWhole(record);
    MakeUnusual(*object, record);
    BringIntoRange(record, *object);
    object->CorrectValues();

    const QByteArray bytes = WriteDocument(OnePage({Shape(), object}));
    const ReadResult result = ReadDocument(bytes);
    ASSERT_EQ(result.error + result.warning, QString());
    const CDiagramObject& back = *result.contents.pages[0].state->Objects().at(1);
    for (const auto rows : {BaseFields(), record.fields})
      for (const FieldRow<CDiagramObject>& row : rows)
        EXPECT_TRUE(row.isSame(*object, back))
            << "kind " << static_cast<int>(record.kind) << ": " << row.name;

    // Readers of the plain format step over the closing text.
    for (qsizetype at = bytes.indexOf("[Tavorin"); at < bytes.size(); at += 4) {
      const int word = ValueAt<int>(bytes, at);
      ASSERT_TRUE(word < 1 || word > 11);
    }
    EXPECT_EQ(bytes.size() % 4, 0);
    EXPECT_EQ(WriteDocument(result.contents), bytes);
  }
}

// As in a group that became a stamp.
TEST(NativeFile, GivesBackWhatWasShrunkVeryFar) {
  for (const ObjectRecord* record : EveryRecord()) {
    const std::shared_ptr<CDiagramObject> object = MakeWhole(*record);
    StretchObject(*object, QTransform::fromScale(0.01, 0.01));
    const ReadResult result = ReadDocument(WriteDocument(OnePage({object})));
    ASSERT_EQ(result.error + result.warning, QString());
    EXPECT_TRUE(IsStoredAlike(*result.contents.pages[0].state->Objects()[0], *object))
        << static_cast<int>(record->kind);
  }
}

TEST(NativeFile, GivesBackThePointsOfCurves) {
  const auto line = std::make_shared<CCurveObject>(
      CurveKind::Spline, std::vector<PointF>{{10.25f, 20}, {-30.5f, 40.125f}, {50, 60}});
  VectorPath path;
  path.AddEllipse({5, 5, 40, 30});
  path.AddRectangle({10, 10, 9, 9});
  const auto typed = std::make_shared<CCurveObject>(path);
  // Counted from the group's corner, not from its own.
  line->Group() = {true, QStringLiteral("group")};
  const Rect group = line->GetBoundRect();
  const QByteArray bytes = WriteDocument(OnePage({line, typed}));
  EXPECT_EQ(ValueAt<int>(bytes, kFirstObject + 4 + 2156), 3);
  EXPECT_EQ(ValueAt<float>(bytes, kFirstObject + 4 + 3424), 10.25f - static_cast<float>(group.left));
  const ReadResult result = ReadDocument(bytes);
  ASSERT_EQ(result.error + result.warning, QString());
  const std::vector<ObjectPtr>& objects = result.contents.pages[0].state->Objects();
  ASSERT_EQ(objects.size(), 2u);
  for (size_t i = 0; i < 2; ++i) {
    const auto &before = *(i == 0 ? line : typed), &after = dynamic_cast<const CCurveObject&>(*objects[i]);
    EXPECT_EQ(after.Points(), before.Points());
    EXPECT_EQ(after.PointTypes(), before.PointTypes());
  }
}

// A traced photo has that many.
TEST(NativeFile, GivesBackCurvesOfMillionsOfPoints) {
  std::vector<PointF> points(1'200'000);
  for (size_t i = 0; i < points.size(); ++i)
    points[i] = {static_cast<float>(i % 1000), static_cast<float>(i / 1000)};
  const auto curve = std::make_shared<CCurveObject>(CurveKind::Polyline, points);
  const auto above = std::make_shared<CCurveObject>(CurveKind::Polyline, std::vector<PointF>{{1, 2}, {3, 4}});
  const ReadResult result = ReadDocument(WriteDocument(OnePage({curve, above})));
  EXPECT_EQ(result.error + result.warning, QString());
  const std::vector<ObjectPtr>& objects = result.contents.pages[0].state->Objects();
  ASSERT_EQ(objects.size(), 2u);
  EXPECT_EQ(dynamic_cast<const CCurveObject&>(*objects[0]).PointCount(), 1'200'000);
}

// Files are read in pieces, which end within a record somewhere.
TEST(NativeFile, GivesBackHundredsOfShapes) {
  std::vector<ObjectPtr> shapes;
  for (int i = 0; i < 400; ++i) shapes.push_back(Shape({i, 2 * i, i + 50, 2 * i + 60}));
  const ReadResult result = ReadDocument(WriteDocument(OnePage(shapes)));
  EXPECT_EQ(result.error + result.warning, QString());
  const std::vector<ObjectPtr>& objects = result.contents.pages[0].state->Objects();
  ASSERT_EQ(objects.size(), shapes.size());
  for (size_t i = 0; i < shapes.size(); ++i) EXPECT_TRUE(IsStoredAlike(*objects[i], *shapes[i])) << i;
}

TEST(NativeFile, GivesBackPages) {
  DocumentContents contents;
  contents.setup = {1169, 827, 9, 1};
  contents.activePage = 2;
  for (int i = 0; i < 3; ++i) {
    PageProperties properties;
    properties.name = QString(i == 1 ? 300 : 5, QChar(u'a'));
    properties.layers[i] = {"Layer", true, i != 1, i == 1};
    properties.currentLayer = i;
    properties.clipRect = {i, 1, 20, 30};
    properties.pageColor = i == 2 ? 0xCCFFFF : 0xFFFFFF;
    const auto shape = Shape({i, i, 50, 50});
    shape->m_layerIndex = i;
    contents.pages.push_back(
        {std::make_shared<const PageState>(properties, std::vector<ObjectPtr>{shape}), Point{i, 2 * i}});
  }
  const ReadResult result = ReadDocument(WriteDocument(contents));
  ASSERT_EQ(result.error + result.warning, QString());
  EXPECT_EQ(result.contents.setup, contents.setup);
  EXPECT_EQ(result.contents.activePage, 2);
  ASSERT_EQ(result.contents.pages.size(), 3u);
  for (size_t i = 0; i < 3; ++i) {
    const auto &before = contents.pages[i], &after = result.contents.pages[i];
    EXPECT_EQ(after.state->Properties(), before.state->Properties());
    EXPECT_EQ(after.scrollPosition, before.scrollPosition);
    ASSERT_EQ(after.state->Objects().size(), 1u);
    EXPECT_EQ(after.state->Objects()[0]->m_rect, before.state->Objects()[0]->m_rect);
  }
}

TEST(NativeFile, RefusesOrRepairsDamagedFiles) {
  const QByteArray whole = WriteDocument(OnePage({Shape({1, 1, 5, 5}), Shape({2, 2, 5, 5})}));
  EXPECT_FALSE(ReadDocument({}).IsGood());
  EXPECT_FALSE(ReadDocument(QByteArray(20000, '\0')).IsGood());
  EXPECT_FALSE(ReadDocument(whole.left(kFirstObject - 1)).IsGood());
  QByteArray drawing = whole;
  PutAt(drawing, 4, 108);  // how long an enhanced metafile's header is, and its mark
  PutAt(drawing, 40, 0x464D4520);
  EXPECT_FALSE(ReadDocument(drawing).IsGood());
  EXPECT_TRUE(ReadDocument(whole.left(kFirstObject)).contents.pages[0].state->Objects().empty());

  const ReadResult cut = ReadDocument(whole.chopped(10));
  EXPECT_TRUE(cut.IsGood());
  EXPECT_FALSE(cut.warning.isEmpty());
  EXPECT_EQ(cut.contents.pages[0].state->Objects().size(), 1u);

  QByteArray odd = whole;
  PutAt(odd, 4, 99);                                                    // active page
  PutAt(odd, 8 + 28, -5);                                               // current layer
  PutAt(odd, 8 + 1064, 1 << 30);                                        // layer count
  PutAt(odd, kFirstObject + 4, 7);                                      // a page that is not there
  PutAt(odd, kFirstObject + 4 + 4, 1000);                               // layer
  PutAt(odd, kFirstObject + 4 + 540, std::numeric_limits<int>::min());  // left
  PutAt(odd, kFirstObject + 4 + 748, std::numeric_limits<int>::max());  // copies a side
  PutAt(odd, kFirstObject + 4 + 592, std::numeric_limits<float>::quiet_NaN());
  PutAt(odd, kFirstObject + 4 + 3300, -1);  // gradient stops
  const ReadResult result = ReadDocument(odd);
  EXPECT_EQ(result.error + result.warning, QString());
  EXPECT_EQ(result.contents.activePage, 0);
  const PageState& page = *result.contents.pages[0].state;
  EXPECT_EQ(page.Objects().size(), 2u);
  EXPECT_TRUE(page.Properties().layers[page.Properties().currentLayer].inUse);
  const CDrawObject& shape = FirstShape(result);
  EXPECT_TRUE(page.IsVisible(shape));
  EXPECT_GT(shape.m_rect.Width(), 0);
  EXPECT_LE(shape.m_repeatTiles, 1000);
  EXPECT_EQ(shape.m_outlineWidth, 0);
  EXPECT_EQ(shape.m_gradientStops.count, 0);
}

TEST(NativeFile, PassesOverWhatIsNoNumber) {
  const auto shape = Shape();
  shape->m_growth = 2;
  QByteArray bytes = WriteDocument(OnePage({shape}));
  ASSERT_TRUE(bytes.contains(" growth=2"));
  EXPECT_EQ(FirstShape(ReadDocument(bytes)).m_growth, 2);
  for (const char* number : {"nan", "inf", "-nan"})
    EXPECT_EQ(FirstShape(ReadDocument(QByteArray(bytes).replace("growth=2", QByteArray("growth=") + number)))
                  .m_growth,
              1);
}

// Each kind of space ends a word, and a text may lack one of them.
TEST(NativeFile, ReadsLongClosingTextsInOneGo) {
  const auto shape = Shape();
  shape->m_growth = 2;
  const QByteArray bytes = WriteDocument(OnePage({shape})).trimmed();
  for (const QByteArray word : {"\na=1", " a=1"}) {
    const auto read = [&](int words) {
      const QByteArray last = QByteArray(word).replace("a=1", "growth=3");
      EXPECT_EQ(FirstShape(ReadDocument(bytes + word.repeated(words) + last)).m_growth, 3);
    };
    EXPECT_LT(TimeGrowth(100'000, read), kGrowsWithAmount);
  }
}

// A mesh as other programs write it: record, nodes row by row, outline. Whatever is wrong in one, what
// follows is read.
TEST(NativeFile, OpensMeshes) {
  struct Case {
    const char* name;
    int rows, columns, points;
    std::pair<int, float> wrong;  // a place behind the record, and what it holds
    int rowsRead, pointsRead;
  };
  constexpr int kNodes = 3 * 4 * 64;
  const Case cases[] = {
      {"sound", 2, 3, 31, {0, 0}, 2, 31},
      {"node far away", 2, 3, 31, {0, 1e30f}, 2, 0},
      {"outline without a number", 2, 3, 31, {kNodes, NAN}, 2, 0},
      {"too many points", 2, 3, 1600, {0, 0}, 2, 1000},
      {"no grid", 0, 0, 31, {0, 0}, 2, 31},
  };
  for (const auto& [name, rows, columns, points, wrong, rowsRead, pointsRead] : cases) {
    SCOPED_TRACE(name);
    QByteArray file = WriteDocument(OnePage());
    QByteArray entry(4 + 612 + (rows + 1) * (columns + 1) * 64 + points * 12, '\0');
    PutAt(entry, 0, ObjectKind::Mesh);
    PutAt(entry, 4 + 584, rows);
    PutAt(entry, 4 + 588, columns);
    PutAt(entry, 4 + 596, 1);
    PutAt(entry, 4 + 608, points);
    for (int i = 0; i < points; ++i) {
      const double turn = 2 * std::numbers::pi * i / (points - 1);
      const PointF at{static_cast<float>(50 - 50 * std::cos(turn)),
                      static_cast<float>(50 - 50 * std::sin(turn))};
      PutAt(entry, entry.size() - 12 * (points - i), at);
    }
    // The nodes of the border lie on every third anchor or so.
    const auto putNode = [&](int row, int column, int anchor) {
      const qsizetype at = 616 + (row * (columns + 1) + column) * 64;
      if (rows > 0) PutAt(entry, at, ValueAt<PointF>(entry, entry.size() - 12 * (points - 3 * anchor)));
      PutAt(entry, at + 48, MakeColorRef(row * 10, column * 10, 7));
      PutAt(entry, at + 56, 1);
    };
    constexpr int kRing[][2] = {{0, 0}, {0, 1}, {0, 2}, {0, 3}, {1, 3},
                                {2, 3}, {2, 2}, {2, 1}, {2, 0}, {1, 0}};
    if (rows > 0)
      for (int i = 0; i < 10; ++i) putNode(kRing[i][0], kRing[i][1], i);
    if (wrong.second != 0) PutAt(entry, 616 + wrong.first, wrong.second);
    file += entry + WriteDocument(OnePage({Shape({3, 3, 9, 9})})).sliced(kFirstObject);

    const ReadResult result = ReadDocument(file);
    EXPECT_EQ(result.error + result.warning, QString());
    ASSERT_EQ(result.contents.pages[0].state->Objects().size(), 2u);
    EXPECT_EQ(result.contents.pages[0].state->Objects()[1]->m_rect, (Rect{3, 3, 9, 9}));
    const auto& mesh = static_cast<const CMeshObject&>(*result.contents.pages[0].state->Objects()[0]);
    EXPECT_EQ(mesh.Grid().Rows(), rowsRead);
    EXPECT_EQ(mesh.Grid().Columns(), rows > 0 ? columns : 2);
    EXPECT_LE(mesh.Grid().Outline().Points().size(), 1000u);
    if (pointsRead == 0) continue;
    EXPECT_EQ(static_cast<int>(mesh.Grid().Outline().Points().size()), pointsRead);
    // Record and outline go back as they came.
    if (points != pointsRead || rows != rowsRead) continue;
    const QByteArray written = WriteDocument(result.contents);
    const qsizetype outline = kFirstObject + entry.size() - 12 * points;
    EXPECT_EQ(written.first(kFirstObject + 616), file.first(kFirstObject + 616));
    EXPECT_EQ(written.sliced(outline, 12 * points), file.sliced(outline, 12 * points));
  }
}

// Every place of one file of each kind may hold anything: nothing crashes, hangs or asks for much memory.
TEST(NativeFile, SurvivesAnyDamage) {
  const int rounds = qEnvironmentVariableIntValue("TAVORIN_MUTATIONS") ?: 300;
  std::vector<QByteArray> files;
  for (const ObjectRecord* each : EveryRecord()) {
    const ObjectRecord& record = *each;
    const std::shared_ptr<CDiagramObject> object = MakeWhole(record);
    MakeUnusual(*object, record);
    files.push_back(WriteDocument(OnePage({object, Shape()})));
  }
  std::mt19937 random(7);
  for (int round = 0; round < rounds; ++round) {
    QByteArray bytes = files[round % files.size()];
    for (int hits = random() % 8 + 1; hits > 0; --hits) {
      const qsizetype at = random() % (bytes.size() - 4);
      constexpr int kNumbers[] = {0, 1, 7, -1, 1000, 1 << 20, 1 << 30, std::numeric_limits<int>::min()};
      switch (random() % 4) {
        case 0:
          bytes[at] = static_cast<char>(random());
          break;
        case 1:
          PutAt(bytes, at & ~3, kNumbers[random() % std::size(kNumbers)]);
          break;
        case 2:
          bytes.truncate(std::max<qsizetype>(at, 8));
          break;
        case 3:
          bytes.remove(at, random() % 16);
          break;
      }
      if (bytes.size() < 16) break;
    }
    const ReadResult result = ReadDocument(bytes);
    if (result.IsGood()) {
      EXPECT_GE(WriteDocument(result.contents).size(), kFirstObject);
    }
  }
}

TEST(NativeFile, TellsWhyAFileCannotBeWritten) {
  const QTemporaryDir folder;
  EXPECT_NE(SaveDocumentFile(OnePage(), folder.filePath("missing/a.kqf")), QString());
  EXPECT_NE(LoadDocumentFile(folder.filePath("missing.kqf")).error, QString());
  const QString path = folder.filePath("a.kqf");
  EXPECT_EQ(SaveDocumentFile(OnePage({Shape()}), path), QString());
  EXPECT_EQ(QFile(path).size(), 9700);
}

// The limit stands for a disk without more room. Files of every size feel it: those written at once, too.
TEST(NativeFile, StaysWhenTheDiskIsFull) {
  const QTemporaryDir folder;
  const QString path = folder.filePath("a.kqf");
  ASSERT_EQ(SaveDocumentFile(OnePage({Shape()}), path), QString());
  signal(SIGXFSZ, SIG_IGN);
  rlimit limit{};
  getrlimit(RLIMIT_FSIZE, &limit);
  const rlimit unlimited = limit;
  limit.rlim_cur = 12'000;
  setrlimit(RLIMIT_FSIZE, &limit);
  for (const size_t shapes : {2, 10, 1000})
    EXPECT_EQ(SaveDocumentFile(OnePage(std::vector<ObjectPtr>(shapes, Shape())), path),
              qt_error_string(EFBIG));
  setrlimit(RLIMIT_FSIZE, &unlimited);
  EXPECT_EQ(QFile(path).size(), 9700);
  EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files).size(), 1);
}

// A program killed at any moment of a save leaves the old file or the new one, whole.
TEST(NativeFile, IsWholeWhenTheSavingProgramIsKilled) {
  const int kills = qEnvironmentVariableIntValue("TAVORIN_KILLS") ?: 10;
  const QTemporaryDir folder;
  const QString path = folder.filePath("a.kqf");
  const DocumentContents small = OnePage(std::vector<ObjectPtr>(100, Shape()));
  const DocumentContents large = OnePage(std::vector<ObjectPtr>(2000, Shape()));
  ASSERT_EQ(SaveDocumentFile(small, path), QString());
  std::mt19937 random(5);
  for (int i = 0; i < kills; ++i) {
    const pid_t child = fork();
    if (child == 0) {
      while (true) {
        SaveDocumentFile(large, path);
        SaveDocumentFile(small, path);
      }
    }
    usleep(random() % 40'000);
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    const ReadResult result = LoadDocumentFile(path);
    ASSERT_EQ(result.error + result.warning, QString());
    const size_t count = result.contents.pages[0].state->Objects().size();
    EXPECT_TRUE(count == 100 || count == 2000) << count;
  }
}
