#pragma once

#include <map>

#include "controls/ThumbnailList.h"
#include "objects/curve/BrushLibrary.h"
#include "panes/Pane.h"
#include "platform/Settings.h"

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
  void TakeOptions() override;

private:
  void Show(const BrushLibrary& library);
  void DrawWith(const BrushLibrary& library);
  void TakeUpPencil(const BrushSettings& brush);
  // By its button.
  void ChooseLibrary(const BrushLibrary& library);
  void MarkBrushInUse();
  bool IsDrawing() const;
  // Place in the list: 0 is the plain line, then the brushes.
  void Pick(int place);
  void OnSettings();

  ThumbnailList* m_list;
  const BrushLibrary* m_library = nullptr;
  std::vector<LibraryBrush> m_brushes;
  // What each kind paints with, and the brush that was picked last.
  std::map<BrushKind, BrushSettings> m_settings;
  // As the options had it.
  int m_usualWidth = Settings().brushWidth;
  std::vector<QToolButton*> m_buttons;
  // What was selected when a command took up the pencil: a brush that is picked then means it, too.
  Selection m_selectedBefore;
};
