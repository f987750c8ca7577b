#include "platform/Settings.h"

#include <atomic>
#include <climits>
#include <memory>

#include <QFileInfo>
#include <QObject>
#include <QStorageInfo>

namespace {

// One setting: where the user's configuration keeps a field of `Settings`, and which values it can have.
struct SettingRow {
  const char* section;
  // Lists and series have a key for each item, numbered from 1 behind this one.
  const char* key;
  int minimum = 0;
  int maximum = 0;
  // Holds the length of a list that can have any.
  const char* countKey = nullptr;
  // A colour kept as three numbers, whose keys end in RED, GREEN and BLUE.
  bool isThreeNumbers = false;
  // Empty texts in a list hold the place of those behind them.
  bool keepsPlaces = false;

  void (*read)(const QSettings& stored, const SettingRow& row, Settings& settings) = nullptr;
  void (*write)(QSettings& stored, const SettingRow& row, const Settings& settings) = nullptr;
  bool (*isSame)(const Settings& a, const Settings& b) = nullptr;
};

QString Key(const SettingRow& row, const char* key) {
  return QString::fromLatin1(row.section) + u'/' + QString::fromLatin1(key);
}
QString Key(const SettingRow& row) { return Key(row, row.key); }
QString Key(const SettingRow& row, int number) { return Key(row) + QString::number(number); }

// --- How each type of field is read and written ---

// A number below the range counts as absent, one above as the largest.
int ReadNumber(const QSettings& stored, const QString& key, const SettingRow& row, int absent) {
  bool isNumber = false;
  const int value = stored.value(key).toInt(&isNumber);
  return isNumber && value >= row.minimum ? std::min(value, row.maximum) : absent;
}

template <class Number>
void Read(const QSettings& stored, const SettingRow& row, Number& value) {
  value = static_cast<Number>(ReadNumber(stored, Key(row), row, static_cast<int>(value)));
}
template <class Number>
void Write(QSettings& stored, const SettingRow& row, const Number& value) {
  stored.setValue(Key(row), static_cast<int>(value));
}

void Read(const QSettings& stored, const SettingRow& row, ColorRef& value) {
  if (row.isThreeNumbers) {
    const auto read = [&](const char* ending, int absent) {
      return ReadNumber(stored, Key(row) + QLatin1String(ending), row, absent);
    };
    value =
        MakeColorRef(read("RED", RedOf(value)), read("GREEN", GreenOf(value)), read("BLUE", BlueOf(value)));
  } else {
    value = static_cast<ColorRef>(ReadNumber(stored, Key(row), row, static_cast<int>(value)));
  }
}
void Write(QSettings& stored, const SettingRow& row, const ColorRef& value) {
  if (row.isThreeNumbers) {
    stored.setValue(Key(row) + QLatin1String("RED"), RedOf(value));
    stored.setValue(Key(row) + QLatin1String("GREEN"), GreenOf(value));
    stored.setValue(Key(row) + QLatin1String("BLUE"), BlueOf(value));
  } else {
    stored.setValue(Key(row), static_cast<int>(value));
  }
}

void Read(const QSettings& stored, const SettingRow& row, QString& value) {
  value = stored.value(Key(row), value).toString();
}
void Write(QSettings& stored, const SettingRow& row, const QString& value) {
  stored.setValue(Key(row), value);
}

void Read(const QSettings& stored, const SettingRow& row, SeriesColors& colors) {
  for (int i = 0; i < kSeriesColorCount; ++i)
    colors[i] = static_cast<ColorRef>(ReadNumber(stored, Key(row, i + 1), row, static_cast<int>(colors[i])));
}
void Write(QSettings& stored, const SettingRow& row, const SeriesColors& colors) {
  for (int i = 0; i < kSeriesColorCount; ++i) stored.setValue(Key(row, i + 1), static_cast<int>(colors[i]));
}

int StoredLength(const QSettings& stored, const SettingRow& row) {
  return row.countKey ? ReadNumber(stored, Key(row, row.countKey), row, 0) : row.maximum;
}
void Read(const QSettings& stored, const SettingRow& row, QStringList& texts) {
  texts.clear();
  const int length = StoredLength(stored, row);
  for (int i = 1; i <= length; ++i) {
    const QString text = stored.value(Key(row, i)).toString();
    if (!text.isEmpty() || row.keepsPlaces) texts.append(text);
  }
  while (!texts.isEmpty() && texts.last().isEmpty()) texts.removeLast();
}
void Write(QSettings& stored, const SettingRow& row, const QStringList& texts) {
  const int length = std::min(static_cast<int>(texts.size()), row.maximum);
  for (int i = StoredLength(stored, row); i > length; --i) stored.remove(Key(row, i));
  for (int i = 0; i < length; ++i) stored.setValue(Key(row, i + 1), texts[i]);
  if (row.countKey) stored.setValue(Key(row, row.countKey), length);
}

// In English, so that they can be read whatever the months are called later.
void Read(const QSettings& stored, const SettingRow& row, std::vector<Holiday>& holidays) {
  QStringList texts;
  Read(stored, row, texts);
  holidays.clear();
  for (const QString& text : texts) holidays.push_back({.text = text});
}
void Write(QSettings& stored, const SettingRow& row, const std::vector<Holiday>& holidays) {
  QStringList texts;
  for (const Holiday& holiday : holidays) texts += HolidayText(holiday);
  Write(stored, row, texts);
}

// --- The table ---

template <auto Member>
SettingRow Field(SettingRow row) {
  row.read = [](const QSettings& stored, const SettingRow& self, Settings& settings) {
    Read(stored, self, settings.*Member);
  };
  row.write = [](QSettings& stored, const SettingRow& self, const Settings& settings) {
    Write(stored, self, settings.*Member);
  };
  row.isSame = [](const Settings& a, const Settings& b) { return a.*Member == b.*Member; };
  return row;
}

constexpr char kSetting[] = "SETTING";
constexpr char kGuideline[] = "GUIDELINE";
constexpr int kAnyColor = 0xFFFFFF;

template <auto Member>
SettingRow Number(const char* key, int minimum, int maximum) {
  return Field<Member>({kSetting, key, minimum, maximum});
}
template <auto Member>
SettingRow Switch(const char* key, const char* section = kSetting) {
  return Field<Member>({section, key, 0, 1});
}
template <auto Member>
SettingRow Colour(const char* key) {
  return Field<Member>({kSetting, key, 0, kAnyColor});
}
template <auto Member>
SettingRow Text(const char* key) {
  return Field<Member>({kSetting, key, 0, 0});
}

const std::vector<SettingRow>& Rows() {
  using S = Settings;
  static const std::vector<SettingRow> rows{
      Number<&S::backgroundType>("BG_TYPE", 1, 2),
      Switch<&S::printBackground>("BG_PRINTING"),
      Number<&S::backgroundImage>("BG_IMAGEID", 0, INT_MAX),
      Field<&S::pageColor>({kSetting, "BG_COLOR", 0, 255, nullptr, true}),
      Field<&S::deskColor>({kSetting, "BG_WALLPAPER", 0, 255, nullptr, true}),

      Number<&S::rulerUnit>("RULER_TYPE", 0, 4),
      Number<&S::gridType>("GRID_TYPE", 0, 2),
      Number<&S::gridSize>("GRID_SIZE", 5, 100),
      Number<&S::drawingScale>("SCALE", 1, INT_MAX),
      Switch<&S::dynamicGuideline>("DYNAMICGUIDELINE", kGuideline),
      Switch<&S::guidelineAngle>("SCREENANGLE", kGuideline),
      Switch<&S::guidelineDistance>("SCREENDISTANCE", kGuideline),

      Colour<&S::outlineColor>("OUTLINECOLOR"),
      Colour<&S::symbolColor>("SYMBOLCOLOR"),
      Colour<&S::shadowColor>("SHADOWCOLOR"),
      Colour<&S::gradientColor1>("GRADIENTFILLCOLOR1"),
      Colour<&S::gradientColor2>("GRADIENTFILLCOLOR2"),
      Colour<&S::penBrushColor>("PENBRUSHCOLOR"),
      Number<&S::brushSmoothing>("BRUSHSMOOTH", 1, 100),
      Number<&S::brushWidth>("BRUSHWIDTH", 1, 1000),
      Number<&S::smearBrushWidth>("SMEARBRUSHWIDTH", 1, 1000),
      Number<&S::arrowheadWidth>("ARROWHEADWIDTH", 1, 1000),
      Number<&S::arrowheadHeight>("ARROWHEADHEIGHT", 1, 1000),
      Switch<&S::autoConnector>("AUTOCONNECTOR"),
      Switch<&S::suppressDimensionLabel>("SUPPRESSDIMENAUTOLABEL"),

      Colour<&S::tableBackground>("TABLEBACKGROUNDCOLOR"),
      Colour<&S::tableColumnHeading>("TABLECOLHEADINGCOLOR"),
      Colour<&S::tableRowHeading>("TABLEROWHEADINGCOLOR"),
      Colour<&S::tableRowFill1>("TABLEROWFILLCOLOR1"),
      Colour<&S::tableRowFill2>("TABLEROWFILLCOLOR2"),
      Switch<&S::tableShadow>("TABLESHADOW"),
      Number<&S::tableColumnAlignment>("TABLECOLUMNALIGNMENT", 0, 2),
      Colour<&S::seriesColors>("COLOR_SERIES"),
      Colour<&S::businessColors>("BUSCOLOR_SERIES"),
      Number<&S::chartSeries>("CHARTSERIES", 1, 12),
      Number<&S::chartSegments>("CHARTSEGMENT", 1, 500),

      Text<&S::fontFace>("FONTFACE"),
      Number<&S::fontSize>("FONTSIZE", 1, 10000),
      Colour<&S::firstLetterColor>("FIRSTLETTERCOLOR"),
      Number<&S::firstLineIndent>("FIRSTLINEINDENT", 0, 1000),
      Number<&S::firstLetterSink>("FIRSTLETTERSINK", 0, 100),
      Number<&S::firstLetterMoveStep>("FIRSTLETTERMOVESTEP", 0, 1000),
      Number<&S::hyphenationLetters>("HYPHONECHAR", 0, 100),
      Field<&S::symbolSets>({kSetting, "SYMBOLSET_", 0, 10000, "SYMBOLSET"}),

      Number<&S::calendarHorizontalGap>("CALENDARHGAP", 0, 1000),
      Number<&S::calendarVerticalGap>("CALENDARVGAP", 0, 1000),
      Number<&S::calendarWidth>("CALENDAROBJECTWIDTH", 10, 10000),
      Number<&S::calendarHeight>("CALENDAROBJECTHEIGHT", 10, 10000),
      Field<&S::monthNames>({.section = kSetting, .key = "MONTH_", .maximum = 12, .keepsPlaces = true}),
      Field<&S::weekdayNames>({.section = kSetting, .key = "WEEKDAY_", .maximum = 7, .keepsPlaces = true}),
      Field<&S::publicHolidays>({kSetting, "PUBLICHOLIDAY_", 0, 10000, "PUBLICHOLIDAYS"}),

      Number<&S::dropShadowWidth>("DROPSHADOW_WIDTH", -1000, 1000),
      Number<&S::dropShadowHeight>("DROPSHADOW_HEIGHT", -1000, 1000),
      Switch<&S::dropShadowSoftEdge>("DROPSHADOW_SOFTEDGE"),
      Switch<&S::dropShadowAllRound>("DROPSHADOW_ALLROUND"),
      Number<&S::innerShadowWidth>("INNERSHADOW_SHADOWWIDTH", 0, 1000),
      Number<&S::bevelWidth>("BEVELEFFFECT_WIDTH", 0, 1000),
      Number<&S::bevelHeight>("BEVELEFFECTT_HEIGHT", 0, 1000),

      // The history holds no more.
      Number<&S::undoSteps>("UNDOSTEPS", 1, 20),
      Number<&S::pasteOffsetX>("COPYPASTEOFFSETX", -10000, 10000),
      Number<&S::pasteOffsetY>("COPYPASTEOFFSETY", -10000, 10000),
      Switch<&S::pasteWithoutOffset>("COPYPASTENOOFFSET"),

      Text<&S::autosaveFolder>("AUTOSAVEPATH"),
      // A timer counts milliseconds in 31 bits.
      Number<&S::autosaveMinutes>("AUTOSAVETIME", 1, INT_MAX / 60000),
      Switch<&S::backupAfterSave>("AUTOSAVEAFTERCHANGE"),

      Field<&S::applicationLook>({"Workspace", "ApplicationLook", 0, INT_MAX}),
      Field<&S::recentFiles>({"Recent Files", "File", 0, 4}),
      Number<&S::recentFileLimit>("RECENTFILES", 1, 4),
      Number<&S::paletteX>("PALETTEX", INT_MIN, INT_MAX),
      Number<&S::paletteY>("PALETTEY", INT_MIN, INT_MAX),
  };
  return rows;
}

struct Configuration {
  // All that ever counted, as somebody may still read them: people change their settings rarely.
  std::vector<std::unique_ptr<const Settings>> all;
  std::atomic<const Settings*> current = nullptr;
  // What the file held when it was read or written last.
  Settings stored;

  Configuration() { Load(); }
  static Settings Read() {
    const QSettings file = UserConfiguration();
    Settings settings;
    for (const SettingRow& row : Rows()) row.read(file, row, settings);
    return settings;
  }
  void Load() {
    stored = Read();
    ReadHolidays(stored.publicHolidays, stored.monthNames);
    Take(stored);
  }
  void Take(Settings settings) {
    all.push_back(std::make_unique<const Settings>(std::move(settings)));
    current = all.back().get();
  }
};

Configuration& TheConfiguration() {
  static Configuration configuration;
  return configuration;
}

}  // namespace

QSettings UserConfiguration() {
  return QSettings(QSettings::NativeFormat, QSettings::UserScope, QStringLiteral("Tavorin"),
                   QStringLiteral("Tavorin"));
}

QString ChangeConfiguration(const std::function<void(QSettings&)>& change) {
  QSettings file = UserConfiguration();
  const QString reason = QObject::tr("%1 can't be written.").arg(file.fileName());
  // The toolkit takes a full disk for a success and leaves an empty file.
  constexpr qint64 kRoom = 1 << 20;
  const QStorageInfo disk(QFileInfo(file.fileName()).path());
  if (disk.isValid() && disk.bytesAvailable() < kRoom) return reason;
  change(file);
  file.sync();
  return file.status() == QSettings::NoError ? QString() : reason;
}

ColorRef ColorOfOptions(ColorRef Settings::*color, ColorRef usual) {
  const ColorRef chosen = CurrentSettings().*color;
  return chosen == Settings().*color ? usual : chosen;
}

const Settings& CurrentSettings() { return *TheConfiguration().current; }

void ChangeSettings(const std::function<void(Settings&)>& change) {
  Settings settings = CurrentSettings();
  change(settings);
  TheConfiguration().Take(std::move(settings));
}

void LoadSettings() { TheConfiguration().Load(); }

void LoadRecentFiles() {
  const QStringList files = Configuration::Read().recentFiles;
  if (std::exchange(TheConfiguration().stored.recentFiles, files) != files)
    ChangeSettings([&](Settings& settings) { settings.recentFiles = files; });
}

QString StoreSettings() {
  Configuration& configuration = TheConfiguration();
  const Settings& current = CurrentSettings();
  const QString reason = ChangeConfiguration([&](QSettings& file) {
    for (const SettingRow& row : Rows())
      if (!row.isSame(current, configuration.stored)) row.write(file, row, current);
  });
  if (reason.isEmpty()) configuration.stored = current;
  return reason;
}
