#pragma once

#include <QDialog>

#include "controls/Form.h"
#include "objects/base/Styles.h"

class CDirectSampleScalor;

// Ready gradients, whose stops can be moved and coloured.
class CDirectSampleDlg final : public QDialog {
  Q_OBJECT

public:
  // Changes the fill when the user confirms.
  static bool Edit(QWidget* parent, FillStyle& fill);

private:
  struct Values : FillStyle {
    ColorRef color = 0;
    float position = 0;
  };

  CDirectSampleDlg(QWidget* parent, const FillStyle& fill);

  void TakeSample(int sample);
  void SelectStop(int stop);
  void ChangeField(int field);

  CDirectSampleScalor* m_stops;
  Form<Values>* m_form;
};
