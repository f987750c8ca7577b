#include "dialogs/fill/DirectSampleDlg.h"

#include <QDialogButtonBox>
#include <QGridLayout>
#include <QLabel>
#include <QListWidget>

#include "dialogs/fill/DirectSampleScalor.h"
#include "dialogs/fill/GradientSamples.h"
#include "document/editing/RichFillEditing.h"
#include "panes/SamplePage.h"

namespace {

constexpr int kColorField = 1007;

void PaintFill(QPainter& painter, const QRectF& box, const FillStyle& fill) {
  constexpr int kRectangle = 1, kEllipse = 4;
  SamplePage sample(box, 0.5f, 0.94f,
                    {ShapeCategory::Shapes, ShapeFamily::Basic,
                     fill.m_fillKind == FillKind::RadialSpot ? kEllipse : kRectangle});
  ApplyCustomFillToSelection(sample.page, fill);
  sample.Paint(painter);
}

}  // namespace

bool CDirectSampleDlg::Edit(QWidget* parent, std::vector<FillStyle>& fills, size_t shown) {
  CDirectSampleDlg dialog(parent, fills[shown]);
  if (dialog.exec() != Accepted) return false;
  for (FillStyle& fill : fills) dialog.StoreChanges(fill);
  return true;
}

void CDirectSampleDlg::StoreChanges(FillStyle& fill) const {
  const Values& edited = m_form->GetValues();
  Values own;
  static_cast<FillStyle&>(own) = fill;
  if (m_hasNewGradient) {
    own.m_fillKind = edited.m_fillKind;
    own.m_gradientStyle = edited.m_gradientStyle;
    own.m_gradientStops = edited.m_gradientStops;
  }
  // Samples without colours show the fill's own. A spot has that of its edge around it.
  if (m_hasNewColor || (m_hasNewGradient && edited.m_fillKind == FillKind::RadialSpot))
    own.m_fillColor = edited.m_fillColor;
  if (m_hasNewAngle) own.m_gradientAngle = edited.m_gradientAngle;
  m_form->StoreChanges(own);
  fill = own;
}

CDirectSampleDlg::CDirectSampleDlg(QWidget* parent, const FillStyle& fill)
    : QDialog(parent), m_stops(new CDirectSampleScalor) {
  using F = Fields<Values>;
  setWindowTitle(tr("Custom Fill Selection"));
  m_form = new Form<Values>({
      F::Colour<&Values::color>(kColorField, "Color:"),
      F::Number<&Values::position>(1899, "Position:", 0, 100, 1)
          .Times(100)
          .Unit(" %")
          .When([](const Values&) { return false; }),
      F::Number<&Values::m_gradientAngle>(1894, "Angle:", 0, 360).Unit("°"),
      F::Number<&Values::m_gradientFocusOffsetX>(1896, "X Offset:", -10, 10).Times(10),
      F::Number<&Values::m_gradientFocusOffsetY>(1895, "Y Offset:", -10, 10).Times(10),
      F::Heading("Preview:"),
      F::Preview(1028, {260, 150},
                 [](QPainter& painter, const QRectF& box, const Values& values) {
                   PaintFill(painter, box, values);
                 }),
  });
  Values values;
  static_cast<FillStyle&>(values) = fill;
  values.color = fill.m_fillColor;
  m_form->SetValues(values);
  m_stops->setObjectName(QStringLiteral("1004"));
  m_stops->SetStops(fill.m_gradientStops);

  auto* samples = new QListWidget;
  samples->setObjectName(QStringLiteral("1095"));
  for (const GradientSample& sample : GradientSamples()) samples->addItem(QString::fromLatin1(sample.name));
  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  auto* layout = new QGridLayout(this);
  layout->addWidget(new QLabel(tr("Samples:")), 0, 0);
  layout->addWidget(samples, 1, 0, 2, 1);
  layout->addWidget(m_stops, 1, 1);
  layout->addWidget(m_form, 2, 1);
  layout->addWidget(buttons, 3, 0, 1, 2);

  connect(samples, &QListWidget::itemSelectionChanged, this,
          [this, samples] { TakeSample(samples->currentRow()); });
  connect(m_stops, &CDirectSampleScalor::StopSelected, this, &CDirectSampleDlg::SelectStop);
  connect(m_stops, &CDirectSampleScalor::StopsChanged, this, [this] {
    m_hasNewGradient = true;
    SelectStop(m_stops->Selected());
  });
  connect(m_form, &FormWidget::Changed, this, &CDirectSampleDlg::ChangeField);
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
}

void CDirectSampleDlg::TakeSample(int row) {
  if (row < 0) return;
  m_hasNewGradient = true;
  const GradientSample& sample = GradientSamples()[static_cast<size_t>(row)];
  m_hasNewAngle = m_hasNewAngle || sample.angle >= 0;
  m_form->ChangeValues([&](Values& values) {
    values.m_fillKind = sample.kind;
    values.m_gradientStyle = sample.style;
    if (sample.angle >= 0) values.m_gradientAngle = sample.angle;
    if (*sample.stops) values.m_gradientStops = StopsFrom(sample.stops);
    // What the spot doesn't reach has the colour of its edge.
    if (sample.kind == FillKind::RadialSpot)
      values.m_fillColor = ArgbToColorRef(values.m_gradientStops.colors[0]);
  });
  m_stops->SetStops(m_form->GetValues().m_gradientStops);
}

void CDirectSampleDlg::SelectStop(int stop) {
  m_form->ChangeValues([&](Values& values) {
    values.m_gradientStops = m_stops->Stops();
    if (stop < 0) return;
    values.position = m_stops->Stops().positions[static_cast<size_t>(stop)];
    values.color = ArgbToColorRef(m_stops->Stops().colors[static_cast<size_t>(stop)]);
  });
}

// The colour is that of the selected stop, or else the one that the fill itself has.
void CDirectSampleDlg::ChangeField(int field) {
  if (field != kColorField) return;
  m_hasNewGradient = m_hasNewColor = true;
  const ColorRef color = m_form->GetValues().color;
  m_form->ChangeValues([&](Values& values) { values.m_fillColor = color; });
  m_stops->SetSelectedColor(ToArgb(color));
}
