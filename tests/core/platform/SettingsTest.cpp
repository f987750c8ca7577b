#include <gtest/gtest.h>

#include "platform/Settings.h"

namespace {

// Each test starts and ends with an empty configuration.
class SettingsTest : public testing::Test {
protected:
  SettingsTest() { Clear(); }
  ~SettingsTest() override { Clear(); }

  static void Put(const char* key, const QVariant& value) {
    QSettings file = UserConfiguration();
    file.setValue(QLatin1String(key), value);
  }
  static QVariant Get(const char* key) { return UserConfiguration().value(QLatin1String(key)); }

private:
  static void Clear() {
    UserConfiguration().clear();
    LoadSettings();
  }
};

}  // namespace

TEST_F(SettingsTest, StoredValuesComeBackAndOthersAreLeftAlone) {
  Settings changed;
  changed.pageColor = MakeColorRef(1, 2, 3);
  changed.seriesColors[11] = 0x123456;
  changed.rulerUnit = MeasuringUnit::Inch;
  changed.dynamicGuideline = true;
  changed.fontFace = QStringLiteral("Größe, \"10\"");
  changed.monthNames = {QStringLiteral("Januar"), QString(), QStringLiteral("März")};
  changed.publicHolidays = {{3, 8}, {12, 25}, {.text = QStringLiteral("Easter")}};
  ChangeSettings([&](Settings& settings) { settings = changed; });
  // Another running program meanwhile stores a value that this one has not touched.
  Put("SETTING/BRUSHWIDTH", 33);
  ASSERT_EQ(StoreSettings(), QString());

  EXPECT_EQ(Get("SETTING/BG_COLORGREEN").toInt(), 2);
  EXPECT_EQ(Get("SETTING/COLOR_SERIES12").toInt(), 0x123456);
  EXPECT_EQ(Get("GUIDELINE/DYNAMICGUIDELINE").toInt(), 1);
  EXPECT_EQ(Get("SETTING/PUBLICHOLIDAYS").toInt(), 3);
  LoadSettings();
  changed.brushWidth = 33;
  EXPECT_EQ(CurrentSettings(), changed);

  // The language may change, or an earlier version have stored the day.
  Put("SETTING/PUBLICHOLIDAY_1", QStringLiteral("märz-8"));
  LoadSettings();
  EXPECT_EQ(CurrentSettings(), changed);

  ChangeSettings([](Settings& settings) { settings.publicHolidays = {{1, 1}}; });
  ASSERT_EQ(StoreSettings(), QString());
  EXPECT_FALSE(Get("SETTING/PUBLICHOLIDAY_2").isValid());
  LoadSettings();
  EXPECT_EQ(CurrentSettings().publicHolidays, (std::vector{Holiday{1, 1}}));
}

TEST_F(SettingsTest, FilesThatAnotherProgramOpenedStayRecent) {
  ChangeSettings([](Settings& settings) { settings.recentFiles = {"a.kqf"}; });
  ASSERT_EQ(StoreSettings(), QString());
  Put("Recent Files/File1", "b.kqf");
  Put("Recent Files/File2", "a.kqf");
  ChangeSettings([](Settings& settings) { settings.brushWidth = 33; });
  LoadRecentFiles();
  EXPECT_EQ(CurrentSettings().recentFiles, QStringList({"b.kqf", "a.kqf"}));
  EXPECT_EQ(CurrentSettings().brushWidth, 33);
}

TEST_F(SettingsTest, ValuesThatMakeNoSenseDoNoHarm) {
  Put("SETTING/AUTOSAVETIME", 0);
  Put("SETTING/UNDOSTEPS", 100000);
  Put("SETTING/CHARTSERIES", QStringLiteral("many"));
  Put("SETTING/PUBLICHOLIDAYS", -3);
  Put("SETTING/BG_COLORRED", 700);
  LoadSettings();
  const Settings& settings = CurrentSettings();
  EXPECT_EQ(settings.autosaveMinutes, 5);
  EXPECT_EQ(settings.undoSteps, 20);
  EXPECT_EQ(settings.chartSeries, 3);
  EXPECT_TRUE(settings.publicHolidays.empty());
  EXPECT_EQ(RedOf(settings.pageColor), 255);
}
