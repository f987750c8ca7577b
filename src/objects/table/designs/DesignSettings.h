#pragma once

#include "objects/table/TableStyles.h"

// The settings of a table that change how it looks. Dialogs leave out the others.
enum TableSetting : unsigned {
  kBorderSetting = 1,
  kDashSetting = 1 << 1,
  kGroundSetting = 1 << 2,
  kShadowSetting = 1 << 3,
  kBand1Setting = 1 << 4,
  kBand2Setting = 1 << 5,
  kRowFillSetting = 1 << 6,
  kColumnFillSetting = 1 << 7,
  kFadingSetting = 1 << 8,
  kLetterSetting = 1 << 9,
  kRowLetterSetting = 1 << 10,
  kColumnLetterSetting = 1 << 11,
  kRowSizeSetting = 1 << 12,
  kColumnSizeSetting = 1 << 13,
  // Of whole columns; the items of designs have their own.
  kAlignmentSetting = 1 << 14,
};

// All of them for a table that is no design.
unsigned SettingsOf(TableShapeId id);
