#pragma once

#include <optional>

#include <QBrush>

#include "platform/Brush.h"

class QPainter;

// Brushes that the toolkit's painter can paint by itself. Each belongs to one painting thread.

// `filled` is what will be painted, `scale` pixels a unit there.
QBrush ToPainterBrush(const LinearGradientBrush& brush, const RectF& filled, float scale);
// For what fades from its edge to its middle and is an ellipse; other outlines have to be computed.
std::optional<QBrush> ToPainterBrush(const PathGradientBrush& brush);
// `scale` is device pixels a pixel of the picture. Without a picture it paints nothing. Shares the picture's
// pixels, so it must not outlive the other.
QBrush ToPainterBrush(const TextureBrush& brush, double scale, QPainter& painter);
// The picture's pixels as this painter takes them best. One that makes a file is told whether it may store
// them with loss.
QImage PixelsFor(QPainter& painter, const Picture& picture, double scale);
