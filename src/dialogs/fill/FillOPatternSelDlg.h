#pragma once

#include "controls/FormDialog.h"
#include "objects/base/Styles.h"

class Workspace;

// A pattern's lines have the colour of the object's outline.
struct PatternLook : FillStyle {
  ColorRef lineColor = 0;
};

// The patterns that objects can be filled with. It stays open beside the page: OK fills what is selected
// then. Objects that have a pattern keep their own but for what the user changed, all others their colours.
class CFillOPatternSelDlg final : public FormDialog {
  Q_OBJECT

public:
  // One for each window, with the values of one selected object.
  static void ShowFor(Workspace& workspace);

private:
  CFillOPatternSelDlg(Workspace& workspace, Form<PatternLook>* form);
  void ChooseSymbol();
  FillStyle PatternFor(const FillStyle& fill) const;

  Form<PatternLook>* m_form;
  bool m_hasNewSymbol = false;
};
