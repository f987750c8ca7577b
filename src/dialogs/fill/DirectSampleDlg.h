#pragma once

#include <QDialog>

#include "controls/Form.h"
#include "objects/base/Styles.h"

class CDirectSampleScalor;

// Ready gradients, whose stops can be moved and coloured.
class CDirectSampleDlg final : public QDialog {
  Q_OBJECT

public:
  // Shows one of several fills. When the user confirms, each is as before but for what the user changed.
  // Kind and stops are one gradient.
  static bool Edit(QWidget* parent, std::vector<FillStyle>& fills, size_t shown);

private:
  struct Values : FillStyle {
    ColorRef color = 0;
    float position = 0;
  };

  CDirectSampleDlg(QWidget* parent, const FillStyle& fill);

  void TakeSample(int sample);
  void SelectStop(int stop);
  void ChangeField(int field);
  void StoreChanges(FillStyle& fill) const;

  CDirectSampleScalor* m_stops;
  Form<Values>* m_form;
  bool m_hasNewGradient = false;
  bool m_hasNewColor = false;
  // Some samples lie at an angle of their own.
  bool m_hasNewAngle = false;
};
