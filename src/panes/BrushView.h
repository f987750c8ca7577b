#pragma once

#include <map>

#include "controls/ThumbnailList.h"
#include "objects/curve/CurveObject.h"
#include "panes/Pane.h"

class QToolButton;
struct BrushLibrary;

// The brush library. It shows the brushes of one kind, each as the stroke that it paints; the one picked goes
// to the selected curves and to those drawn next; without any the pencil is taken up.
class CBrushView final : public Pane {
  Q_OBJECT

public:
  explicit CBrushView(Workspace& workspace);

  void OpenedBy(CommandId command) override;
  void LoadFrom(const CDiagramObject* object) override;

private:
  void Show(const BrushLibrary& library);
  // Place in the list: 0 is the plain line, then the styles by number.
  void Pick(int place);
  void OnSettings();

  ThumbnailList* m_list;
  const BrushLibrary* m_library = nullptr;
  // What each kind paints with, but for the style.
  std::map<BrushKind, BrushStrokeStyle> m_settings;
  std::vector<QToolButton*> m_buttons;
};
