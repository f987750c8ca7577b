/*
 * Looks up the shape id of a table in a fixed list of id ranges and answers the settings that
 * count for it, as a set of TableSetting bits.
 */
#include "objects/table/designs/DesignSettings.h"

#include <algorithm>
#include <iterator>

namespace {

// Both ends belong to the range, so a row for a single id has the same first and last.
struct SettingsRow {
  TableShapeId first;
  TableShapeId last;
  unsigned settings;
};

constexpr unsigned kOutline = kBorderSetting | kDashSetting, kBands = kBand1Setting | kBand2Setting,
                   kHeadings = kRowLetterSetting | kColumnLetterSetting;

// The ranges don't overlap, so their order has no effect; if two did, the earlier row would win.
// No row has kAlignmentSetting, which therefore comes only with ids outside the list. A design
// added without a row would get every setting.
constexpr SettingsRow kSettings[] = {
    {701, 705, kOutline | kLetterSetting},
    {706, 706, kOutline | kGroundSetting | kBands},
    {707, 707, kOutline | kGroundSetting | kFadingSetting | kLetterSetting},
    {708, 708, kOutline | kFadingSetting | kLetterSetting},
    {709, 709, kOutline | kGroundSetting | kFadingSetting | kLetterSetting},
    {710, 710, kFadingSetting | kLetterSetting},
    {711, 712, kOutline | kBand1Setting | kFadingSetting | kLetterSetting},
    {713, 714,
     kBorderSetting | kShadowSetting | kRowFillSetting | kColumnFillSetting | kLetterSetting | kHeadings |
         kRowSizeSetting | kColumnSizeSetting},
    {715, 715, kBorderSetting | kShadowSetting | kLetterSetting},
    {716, 716, kBorderSetting | kColumnFillSetting | kLetterSetting | kColumnLetterSetting},
    {717, 717, kBorderSetting | kShadowSetting | kColumnFillSetting | kLetterSetting | kHeadings},
    {718, 718,
     kBorderSetting | kShadowSetting | kRowFillSetting | kColumnFillSetting | kLetterSetting | kHeadings},
    {719, 719, kBorderSetting | kShadowSetting | kColumnFillSetting | kLetterSetting | kHeadings},
    {720, 720, kBorderSetting | kColumnFillSetting | kLetterSetting | kHeadings},
    {721, 724, kOutline | kLetterSetting},
    {725, 727, kBorderSetting | kLetterSetting},
    {728, 728, kBorderSetting | kShadowSetting | kLetterSetting},
    {729, 731, kBorderSetting | kLetterSetting},
    {751, 759, kBorderSetting | kGroundSetting | kColumnFillSetting | kLetterSetting | kRowLetterSetting},
    {760, 765, kOutline | kBands | kFadingSetting | kRowLetterSetting | kRowSizeSetting},
    {766, 768, kBorderSetting | kGroundSetting | kBand1Setting | kFadingSetting | kLetterSetting},
};

}  // namespace

unsigned SettingsOf(TableShapeId id) {
  // Id 712 finds the row from 711 to 712 and gets 1 + 2 + 16 + 256 + 512 = 787.
  const auto row =
      std::ranges::find_if(kSettings, [id](const SettingsRow& r) { return r.first <= id && id <= r.last; });
  // An id in no row, such as 732, gets all bits, so callers can test for a setting without asking
  // first whether the table is a design.
  return row == std::end(kSettings) ? ~0u : row->settings;
}
