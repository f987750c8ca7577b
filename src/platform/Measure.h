#pragma once

#include <QString>

#include "platform/Settings.h"

// With the decimal point of the desktop's language.
QString DecimalText(double value, int decimals);

// How lengths of a drawing are told: in a unit, and at a scale of one to so many.
struct Measure {
  MeasuringUnit unit = MeasuringUnit::Pixel;
  int scale = 1;

  // As the options say: for new documents.
  static Measure OfSettings();
  // As the page in front says: for windows, and for what is edited or imported there.
  static Measure Current();
  static void SetCurrent(Measure measure);

  // How much a length on the page stands for.
  double LengthOf(double pageUnits) const;
  // As dimension lines and the status bar write it: whole pixels, else three decimals.
  QString Text(double pageUnits) const;
  const char* UnitName() const;

  bool operator==(const Measure&) const = default;
};
