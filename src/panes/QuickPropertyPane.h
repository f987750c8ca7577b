#pragma once

#include "controls/Form.h"
#include "document/TriedEdit.h"
#include "objects/shape/DrawObject.h"
#include "panes/Pane.h"

struct ShapeRow;

// The strip above the page: the commonest commands, and stroke and shape values of the selection.
class CColorTableDlg final : public Pane {
  Q_OBJECT

public:
  explicit CColorTableDlg(Workspace& workspace);

  void LoadFrom(const CDiagramObject* object) override;

private:
  struct StrokeValues {
    float width = 1;
    ColorRef color = 0;
    // Not of a brush's stroke.
    bool hasWidth = true;
  };

  QWidget* MakeButtons(int group);
  void ApplyStroke(int changedField);
  // What is selected, or else what is drawn next.
  bool TakesWidth() const;
  // Its parameters under their own names.
  void ShowParametersOf(const CDrawObject* shape);

  Form<StrokeValues>* m_stroke;
  // Made anew for each kind of shape.
  Form<AdjustValues>* m_adjust = nullptr;
  const ShapeRow* m_shownKind = nullptr;
  TriedEdit m_tried;
};
