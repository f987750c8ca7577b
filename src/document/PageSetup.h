#pragma once

// Size and paper, the same for all pages. Width and height are page units.
struct PageSetup {
  int width = 800;
  int height = 1100;
  int paperCode = 0;    // as printers of other systems number them; 0 for none
  int orientation = 0;  // 1 landscape

  bool IsLandscape() const { return orientation == 1; }

  bool operator==(const PageSetup&) const = default;
};
