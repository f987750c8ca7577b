#include "dialogs/image/ImageLevelDlg.h"

#include "controls/FormDialog.h"

namespace {

struct LevelValues {
  int level = 0;
};

}  // namespace

bool CImageLevelDlg::Ask(QWidget* parent, const QString& caption, int most, int& level,
                         const std::function<void(int)>& preview) {
  using F = Fields<LevelValues>;
  LevelValues values{level};
  const bool isConfirmed =
      EditInDialog<LevelValues>(parent, caption, {F::Slider<&LevelValues::level>(1117, "Level", 0, most)},
                                values, [&](const LevelValues& changed) {
                                  if (preview) preview(changed.level);
                                });
  if (isConfirmed) level = values.level;
  return isConfirmed;
}
