/*
 * Checks how typed text is read as numbers and amounts, and how amounts are added and written
 * back. The tests go from single texts to whole columns: a number at the start of a text, a text
 * that is an amount throughout, a column that holds names rather than amounts, the sign that
 * groups thousands in a column, and the sum. The last test joins the steps, as the group sign
 * found for the column is passed along with each text added.
 */
#include <gtest/gtest.h>

#include "platform/Amounts.h"

namespace {

// Splits a column written as one string at the bars, as commas and spaces belong to the amounts.
// Empty parts are kept and stand for empty cells.
QStringList Texts(const char* texts) { return QString::fromUtf8(texts).split(u'|'); }

}  // namespace

// With no habit given, a comma before three digits groups, so "2,400" is 2400, while a lone point
// is decimal, so "1.234" stays below 2. A comma is decimal where it cannot group: after a leading
// 0, after four digits, or before four. With both signs present, the last is the decimal one.
TEST(TypedNumber, ReadsWhatPeopleWrite) {
  const std::pair<const char*, double> cases[] = {
      {"2,400", 2400},
      {"18,5", 18.5},
      {"12.5 kg", 12.5},
      {"1.234", 1.234},
      {"1,234.5", 1234.5},
      {"1.234,5", 1234.5},
      {"1,234,567", 1234567},
      {"1.234.567,25", 1234567.25},
      {"12,34,567", 1234567},
      {"0,125", 0.125},
      {"-0,125", -0.125},
      {",5", 0.5},
      {"1,2345", 1.2345},
      {"400, say", 400},
      {"2 400", 2400},
      {"1\u00a0234\u202f567", 1234567},
      {"1 234,567", 1234.567},
      {"1'234'567.50", 1234567.5},
      {"1’250", 1250},
      {"1234,567", 1234.567},
      {"3 40", 3},
      {"7 2024", 7},
      {"$5", 5},
      {"€ 1.250,00", 1250},
      {"CHF 12.50", 12.5},
      {"-$5", -5},
      {"$ −5", -5},
      {"+5", 5},
      {"−5", -5},
      {" 8%", 8},
      {"1.5E+06", 1.5e6},
      {"($1,280)", -1280},
      {"$ (1,280.50)", -1280.5},
      {"(12,50) €", -12.5},
      {"800-", -800},
      {"1.280,00- EUR", -1280},
      {"800 €-", -800},
      {"12.-", 12},
      {"18-25", 18},
      {"2-", 2},
      {"R$ 99,00", 99},
      {"300円", 300},
      {"5 eggs", 5},
      {"5em", 5},
      {"4½", 4.5},
      {"12 ¾ kg", 12.75},
      {"-½", -0.5},
      {"٤٢", 42},
      {"1e99", 0},
      {"none", 0},
      {"Q1", 0},
      {"$", 0},
      {"", 0},
  };
  for (const auto& [text, number] : cases) EXPECT_EQ(LeadingNumber(QString::fromUtf8(text)), number) << text;
  // TypedNumber tells a text without a number from one that says 0; LeadingNumber yields 0 for
  // both.
  for (const char* text : {"Miller 5", "(5 eggs)", "(040) 12345", "(c) 2024", "()", "(5"})
    EXPECT_FALSE(TypedNumber(QString::fromUtf8(text))) << text;
  // Exact comparison: the written text must hold enough digits to give back the same double.
  for (const double value : {0.004, 148212.35, 38539201.0, -18.5, 1e-12, 3e20, 2.345})
    EXPECT_EQ(LeadingNumber(NumberText(value)), value);
}

// Stricter than reading a leading number: "5 eggs" and "18-25" yield 5 and 18 there, but are no
// amounts, since what follows is neither a currency nor a percent sign.
TEST(Amounts, AreNumbersAsAWhole) {
  for (const char* text :
       {"5",     "-1,200.50", "1.200,50 €", "$5",    "$ -5",        "1 234 567", "12,34,567",
        "8 %",   "%8",        "EUR 5",      "5 kr.", "CHF 1'250.–", "12,-",      "1.5E+06",
        " 007 ", "($1,280)",  "(8%)",       "800-",  "-R$ 99,00",   "US$5",      "300円"})
    EXPECT_TRUE(IsAmount(QString::fromUtf8(text))) << text;
  for (const char* text : {"",      "-",       "31.01.2026",  "2026-01-31", "1/31/2026",
                           "18-25", "08:00",   "1st quarter", "10 cm",      "1. FC Köln",
                           "1.",    "1,2,3",   "1.234,567,8", "0171 555",   "5 eggs",
                           "Q1",    "12 €/kg", "(5 eggs)",    "2-",         "300万円"})
    EXPECT_FALSE(IsAmount(QString::fromUtf8(text))) << text;
  for (const char* text : {"", " ", "–", "$ -", "N/A", "n.a."})
    EXPECT_TRUE(IsGap(QString::fromUtf8(text))) << text;
  // A zero is a value, not a gap, and so is a text that merely holds no number.
  for (const char* text : {"0", "none", "★"}) EXPECT_FALSE(IsGap(QString::fromUtf8(text))) << text;
}

// Numbers count as names when they look like years or like a running count. Such a count may start
// anywhere, as in 7, 8, 9, and skips gaps, but needs three members and steps of one: "1|2" and
// "1|3|4" remain amounts. Decimals or a currency also rule it out.
TEST(Amounts, AreToldFromNames) {
  for (const char* texts : {"Tea|Milk", "5|Milk", "2024|2025", "1950", "7|8|9", "|1|2|–|3", "(1)|(2)|(3)",
                            "31.01.2026|28.02.2026"})
    EXPECT_TRUE(AreNames(Texts(texts))) << texts;
  for (const char* texts : {"", "|–", "5", "1|2", "1|3|4", "1.0|2.0|3.0", "$1|$2|$3", "2024|2500", "-1|0|1",
                            "(1)|(3)", "(1,280)|(20)"})
    EXPECT_FALSE(AreNames(Texts(texts))) << texts;
}

// "1.250" alone can be read both ways, so its neighbours decide: "980,5" shows a decimal comma,
// which leaves the point for grouping, whereas "2.5" shows a decimal point. Where nothing decides,
// as in "1.250|2.125", the default stands.
TEST(Amounts, AreReadByTheHabitOfTheirTable) {
  const std::pair<const char*, char16_t> cases[] = {
      {"1.250|980,5|1.100", u'.'}, {"1.250|980", u'.'},        {"1.250 kg|980 kg", u'.'},
      {"1.250.000|1.5", u'.'},     {"2,400|18,5", u'.'},       {"1.250|2.125", u','},
      {"1.250|0.980|3", u','},     {"1.250|2.5|3", u','},      {"1,250|1.125|3", u','},
      {"1,250.5|980", u','},       {"(€1.250)|(980,5)", u'.'}, {"1,250|980", u','},
      {"31.01.2026|1.250", u','},  {"1234.567|980", u','},     {"", u','},
  };
  for (const auto& [texts, sign] : cases) EXPECT_EQ(GroupSignOf(Texts(texts)), QChar(sign)) << texts;
  // With decimal commas on the desktop; what the texts tell counts more.
  const std::pair<const char*, char16_t> commaCases[] = {
      {"1.250|2.125", u'.'},   {"1,759|1,829", u'.'}, {"1.250|2.5", u','},           {"1.250|20.00", u','},
      {"1,250,000|5,5", u'.'}, {"1,250|980", u','},   {"1,250,000|1,500,000", u','}, {"", u'.'},
  };
  // The second argument replaces the default only. "1,250,000" can hold nothing but grouping
  // commas, so two such texts still give the comma.
  for (const auto& [texts, sign] : commaCases)
    EXPECT_EQ(GroupSignOf(Texts(texts), u'.'), QChar(sign)) << texts;
  EXPECT_EQ(LeadingNumber("1.250", u'.'), 1250);
  EXPECT_EQ(LeadingNumber("2,400", u'.'), 2.4);
  // A group cannot follow a lone 0, nor consist of one digit as in the next case, so both points
  // stay decimal despite the habit.
  EXPECT_EQ(LeadingNumber("0.125", u'.'), 0.125);
  EXPECT_EQ(LeadingNumber("12.5", u'.'), 12.5);
}

// The sum takes over the style of its parts: currency, grouping, decimals and brackets for a
// negative result, as 1,200 - 1,280.50 gives "($80.50)". Gaps are skipped. Two currencies, a text
// that is no amount, or gaps alone give an empty text. In binary, 0.1 + 0.2 - 0.3 leaves about
// 5.6e-17, which must not show.
TEST(Amounts, AddUpAsTheyAreWritten) {
  const std::pair<const char*, const char*> cases[] = {
      {"1,200|450", "1,650"},
      {"12,50|3,00", "15,50"},
      {"1.250|980,5", "2.230,50"},
      {"$5|–|$1,200", "$1,205"},
      {"12.50 €|12.50 €|", "25.00 €"},
      {"10 %|15%", "25 %"},
      {"2.50|3|4", "9.50"},
      {"1.5|2.5|4", "8"},
      {"0.125|1", "1.125"},
      {"4½|3|1.250", "1.257,50"},
      {"0.1|0.2|-0.3", "0.0"},
      {"$5|-$1,205.50", "-$1,200.50"},
      {"1 234 567|-1 234 000", "567"},
      {"$1,200|($1,280.50)", "($80.50)"},
      {"1,200|(1,000)", "200"},
      {"1.200,00|800,00-", "400,00"},
      {"3,20,000|50,000", "3,70,000"},
      {"₹1,20,00,000.50|5", "₹1,20,00,005.50"},
      {"$5|€5", ""},
      {"5|10 cm", ""},
      {"|n/a", ""},
  };
  for (const auto& [texts, written] : cases) {
    AmountSum sum;
    // The sign is found from the whole column, not from the text being added, which may be
    // ambiguous by itself.
    for (const QString& text : Texts(texts)) sum.Add(text, GroupSignOf(Texts(texts)));
    EXPECT_EQ(sum.Text().toStdString(), written) << texts;
  }
}
