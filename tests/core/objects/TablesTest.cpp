#include <gtest/gtest.h>

#include <QFile>
#include <QLocale>

#include "document/editing/CellCopies.h"
#include "document/editing/ChartEditing.h"
#include "objects/chart/ChartTable.h"
#include "platform/Amounts.h"

// Whether charts show what people see in their tables. samples/tables.txt tells how these are written.

namespace {

constexpr int kKinds[] = {0, 1, 2};  // bars, lines and a pie

struct SampleTable {
  QString name;
  QLocale desktop;
  bool isRight;
  std::vector<QStringList> rows;
  QStringList answers;
};

std::vector<SampleTable> SampleTables() {
  QFile file(QStringLiteral(TAVORIN_DATA_FOLDER "/../tests/samples/tables.txt"));
  EXPECT_TRUE(file.open(QIODevice::ReadOnly));
  std::vector<SampleTable> tables;
  for (const QString& line : QString::fromUtf8(file.readAll()).split(u'\n')) {
    const bool isRight = line.startsWith(u"== ");
    if (isRight || line.startsWith(u"!= "))
      tables.push_back({line.section(u'@', 0, 0).mid(3), QLocale(line.section(u'@', 1)), isRight, {}, {}});
    else if (line.startsWith(u'>'))
      tables.back().answers += line.mid(1);
    else if (!tables.empty() && (!line.isEmpty() || tables.back().answers.isEmpty()))
      tables.back().rows.push_back(line.split(u'|'));
  }
  for (SampleTable& table : tables) {
    const auto columns = std::ranges::max(table.rows, {}, &QStringList::size).size();
    for (QStringList& row : table.rows) row.resize(columns);
  }
  return tables;
}

// What a chart should show. Where names are empty, any will do.
struct Shown {
  QStringList series;
  QStringList categories;
  std::vector<QStringList> values;  // by series

  Shown Turned() const {
    Shown other{categories, series, std::vector<QStringList>(categories.size())};
    for (const QStringList& ofSeries : values)
      for (qsizetype i = 0; i < ofSeries.size(); ++i) other.values[i] += ofSeries[i];
    return other;
  }
};

struct Answer {
  Shown shown;
  bool canStand = true;
  bool canTurn = false;
};

// "2,4-6" and "-1".
std::vector<int> Places(const QString& text, qsizetype count) {
  std::vector<int> places;
  for (const QString& part : text.split(u',')) {
    const qsizetype dash = part.indexOf(u'-', 1);
    const int first = part.first(dash < 0 ? part.size() : dash).toInt();
    const int last = dash < 0 ? first : part.mid(dash + 1).toInt();
    for (int i = first; i <= last; ++i) places.push_back(i < 0 ? static_cast<int>(count) + i : i - 1);
  }
  return places;
}

Answer AnswerIn(const SampleTable& table, const QString& text, bool areLines) {
  Answer answer;
  int headings = 0, names = 0;
  std::vector<int> columns, hidden;
  for (const QString& word : text.split(u' ', Qt::SkipEmptyParts)) {
    const QString rest = word.mid(1);
    if (word == u"a" || word == u"r" || word.startsWith(u'l')) {
      answer.canStand = word == u"a" || word == u"ld" || (word == u"lr" && !areLines);
      answer.canTurn = word != u"ld" || !areLines;
    } else if (word.startsWith(u'h')) {
      headings = rest.toInt() - 1;
    } else if (word.startsWith(u'n')) {
      names = rest.toInt() - 1;
    } else if (word.startsWith(u's')) {
      columns = Places(rest, table.rows[0].size());
    } else {
      hidden = Places(rest, std::ssize(table.rows));
    }
  }
  const bool showsAll = columns.empty();
  for (int i = names + 1; showsAll && i < table.rows[0].size(); ++i) columns.push_back(i);
  std::vector<int> rows;
  for (int i = headings + 1; i < std::ssize(table.rows); ++i)
    if (std::ranges::count(hidden, i) == 0) rows.push_back(i);

  for (const int row : rows) answer.shown.categories += names < 0 ? QString() : table.rows[row][names];
  for (const int column : columns) {
    answer.shown.series += headings < 0 ? QString() : table.rows[headings][column];
    QStringList& values = answer.shown.values.emplace_back();
    for (const int row : rows) values += table.rows[row][column];
  }
  return answer;
}

// "2023 Plan" is called "Plan", too.
bool AreCalled(const QStringList& shown, const QStringList& names) {
  return std::ranges::equal(shown, names, [](const QString& own, const QString& name) {
    return name.trimmed().isEmpty() || own.trimmed() == name.trimmed() || own.endsWith(u' ' + name.trimmed());
  });
}

bool ShowsIt(const ChartSettings& chart, const Shown& answer) {
  QStringList series, categories;
  for (int i = 0; i < chart.seriesCount; ++i) series += chart.series[i].name;
  for (int i = 0; i < chart.categoryCount; ++i) categories += chart.categories[i].label;
  if (!AreCalled(series, answer.series) || !AreCalled(categories, answer.categories)) return false;
  for (int i = 0; i < chart.seriesCount; ++i)
    for (int j = 0; j < chart.categoryCount; ++j)
      if (IsAmount(answer.values[i][j]) && !chart.series[i].values[j]) return false;
  return true;
}

bool CutsIt(const ChartSettings& pie, const Shown& answer) {
  QStringList slices;
  bool hasValue = false;
  for (int i = 0; i < pie.SliceCount(); ++i) {
    slices += pie.SliceAt(i).name;
    hasValue = hasValue || pie.SliceAt(i).value;
  }
  return hasValue && AreCalled(slices, answer.categories);
}

bool IsReadRight(const SampleTable& table, int kind) {
  const ChartSettings chart = ChartOfTable(*TableOfTexts(table.rows), kind);
  return std::ranges::any_of(table.answers, [&](const QString& text) {
    const auto [shown, canStand, canTurn] = AnswerIn(table, text, !TraitsOf(kind).hasBars);
    const Shown turned = shown.Turned();
    if (chart.IsPieKind()) return CutsIt(chart, shown) || CutsIt(chart, turned);
    return (canStand && ShowsIt(chart, shown)) || (canTurn && ShowsIt(chart, turned));
  });
}

}  // namespace

TEST(Tables, AreReadAsPeopleDo) {
  constexpr int kFewest = 290;
  const QLocale before;
  int right = 0;
  for (const SampleTable& table : SampleTables()) {
    QLocale::setDefault(table.desktop);
    QStringList wrong;
    for (const int kind : kKinds)
      if (!IsReadRight(table, kind)) wrong += QString::fromUtf8(TraitsOf(kind).name);
    EXPECT_EQ(wrong.isEmpty(), table.isRight)
        << table.name.toStdString() << ": " << wrong.join(u' ').toStdString();
    right += wrong.isEmpty();
  }
  QLocale::setDefault(before);
  EXPECT_GE(right, kFewest);
}
