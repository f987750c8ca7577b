#pragma once

#include <functional>

#include <QImage>
#include <QPainter>

#include "objects/chart/ChartSettings.h"
#include "platform/Geometry.h"

class QWidget;

enum class ChartDialog { Style, Color, Font, LineStyle, Options, Position, Labels };

// Lets the user edit one or several charts. One of them, of that size, is shown as it becomes where its look
// or its place changes; others get only what the user changed. The names of series and segments are data and
// can be edited in a single chart. `readAsKind` gives that one the data that its new kind shows; it is told
// the kind before. The keyboard begins in the field of that label. False when the user cancels.
bool EditInChartDialog(QWidget* parent, ChartDialog dialog, Point size, std::vector<ChartSettings>& each,
                       size_t shown,
                       const std::function<void(int kindBefore, ChartSettings& chart)>& readAsKind = {},
                       std::optional<ChartLabel> label = {});

// Asks for the kind of a new chart; −1 when the user cancels.
int ChooseChartKind(QWidget* parent);

// A sample of the kind, without any text.
QImage ChartSample(int chartKind, QSize pixels);
