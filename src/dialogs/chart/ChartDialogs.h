#pragma once

#include <QImage>
#include <QPainter>

#include "objects/chart/ChartSettings.h"
#include "platform/Geometry.h"

class QWidget;

enum class ChartDialog { Style, Color, Font, LineStyle, Options, Position, Labels };

// Lets the user edit a chart of that size, shown as it becomes where its look or its place changes. False
// when the user cancels.
bool EditInChartDialog(QWidget* parent, ChartDialog dialog, Point size, ChartSettings& chart);

// Asks for the kind of a new chart; −1 when the user cancels.
int ChooseChartKind(QWidget* parent);

// A sample of the kind, without any text.
QImage ChartSample(int chartKind, QSize pixels);
