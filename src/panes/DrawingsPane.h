#pragma once

#include <vector>

#include "controls/ThumbnailList.h"
#include "objects/shape/DrawObject.h"
#include "panes/Pane.h"

struct GalleryRow;

// Whether the gallery that the command opens has anything to draw.
bool HasGalleryItems(CommandId command);
// What they are called; empty for a command without a gallery.
QStringList GalleryItemNames(CommandId command);

// The pane from which the user picks what to draw next. It shows one gallery at a time, the one whose command
// opened it; every item paints itself.
class CDrawToolPageDlg final : public Pane {
  Q_OBJECT

public:
  explicit CDrawToolPageDlg(Workspace& workspace);

  void OpenedBy(CommandId command) override;

private:
  void Show(const GalleryRow& gallery);
  void ApplyToolSelection(int item);

  ThumbnailList* m_list;
  const GalleryRow* m_gallery = nullptr;
  // By place in the list; headings have one, too.
  std::vector<ShapeIdentity> m_items;
};
