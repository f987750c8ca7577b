#pragma once

#include <variant>
#include <vector>

#include <QBrush>
#include <QPainterPath>
#include <QPen>

// What a metafile draws with: everything that its records set and that "save" and "restore" keep.

struct MetafilePen {
  QPen pen{Qt::black, 0, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
  // In the drawing's own units; otherwise in pixels of the device that it was made for.
  bool isScaled = true;
};

struct MetafileBrush {
  QBrush brush{Qt::white};
};

struct MetafileFont {
  QString face = QStringLiteral("Arial");
  double height = 0;  // of a line; below 0 that of the em square
  double width = 0;   // of an average letter; 0 for the usual
  double angle = 0;   // of the line, in degrees to the left
  bool isBold = false, isItalic = false, isUnderlined = false, isStruckOut = false;
  int charset = 0;
};

// On the picture.
struct MetafileRegion {
  QPainterPath area;
};

using MetafileObject = std::variant<std::monostate, MetafilePen, MetafileBrush, MetafileFont, MetafileRegion>;

// How the drawing's own units lie on the pixels of its device.
struct MetafileMapping {
  // As the format numbers them; 0 until the drawing names one.
  int mode = 0;
  QPointF windowOrigin, viewportOrigin;
  QSizeF windowExtent{1, 1}, viewportExtent{1, 1};
};

struct MetafileState {
  MetafileMapping mapping;
  QTransform world;

  MetafilePen pen;
  MetafileBrush brush;
  MetafileFont font;
  QColor textColor = Qt::black, groundColor = Qt::white;
  bool hasGround = true;
  int textAlign = 0;
  Qt::FillRule fillRule = Qt::OddEvenFill;
  double miterLimit = 10;
  bool turnsRight = false;  // arcs
  bool paintsNothing = false;

  QPointF position;
  // On the picture; what is seen lies within each of them.
  std::vector<QPainterPath> clip;
};
