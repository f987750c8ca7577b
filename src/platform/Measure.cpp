/*
 * Tells lengths on the page in a unit and at a scale, as numbers or as text. LengthOf, Text and
 * UnitName look the unit up in one table, whose rows must keep the order of the enumeration. The
 * current measure is one value for the whole program, filled from the settings at its first use
 * and replaced by SetCurrent.
 */
#include "platform/Measure.h"

#include <array>
#include <atomic>
#include <cmath>

#include <QLocale>

#include "platform/Canvas.h"

namespace {

struct UnitRow {
  const char* name;
  double length;  // of a page unit
  int decimals;
};

// By MeasuringUnit.
constexpr std::array<UnitRow, 5> kUnits{{{"pixel", 1, 0},
                                         {"millimeter", 25.4 / kUnitsPerInch, 3},
                                         {"centimeter", 2.54 / kUnitsPerInch, 3},
                                         {"inch", 1 / kUnitsPerInch, 3},
                                         {"meter", 0.0254 / kUnitsPerInch, 3}}};

const UnitRow& RowOf(MeasuringUnit unit) { return kUnits[static_cast<size_t>(unit)]; }

// Atomic as a whole, so that no thread reads the unit of one measure with the scale of another.
std::atomic<Measure>& TheCurrent() {
  static std::atomic<Measure> measure = Measure::OfSettings();
  return measure;
}

}  // namespace

QString DecimalText(double value, int decimals) {
  return QString::number(value, 'f', decimals).replace(u'.', QLocale().decimalPoint());
}

Measure Measure::OfSettings() { return {CurrentSettings().rulerUnit, 1}; }
Measure Measure::Current() { return TheCurrent(); }
void Measure::SetCurrent(Measure measure) { TheCurrent() = measure; }

// An inch of page, in meters at a scale of 100, stands for 0.0254 * 100 = 2.54.
double Measure::LengthOf(double pageUnits) const { return pageUnits * scale * RowOf(unit).length; }

QString Measure::Text(double pageUnits) const {
  const int decimals = RowOf(unit).decimals;
  const double length = LengthOf(pageUnits);
  return DecimalText(length, decimals);
}

const char* Measure::UnitName() const { return RowOf(unit).name; }
