#pragma once

#include "controls/FormDialog.h"
#include "objects/base/Styles.h"

class Workspace;

// The patterns that objects can be filled with. It stays open beside the page: OK fills what is selected
// then.
class CFillOPatternSelDlg final : public FormDialog {
  Q_OBJECT

public:
  // One for each window, with the values of the current object.
  static void ShowFor(Workspace& workspace);

private:
  CFillOPatternSelDlg(Workspace& workspace, Form<FillStyle>* form);
  void ChooseSymbol();

  Form<FillStyle>* m_form;
};
