#pragma once

#include <optional>

#include <QPainterPath>
#include <QTransform>

#include "interchange/SimpleObjects.h"
#include "interchange/dxf/DxfFile.h"

// What an entity draws, in the drawing's own units, y upwards.
struct DxfFigure {
  QPainterPath outline = {};
  // Of lines as wide as the drawing says; 0 for those that are as wide as their layer asks.
  double width = 0;
  bool isFilled = false;
  // A shape of the page's own, where the entity is one: the unit square leads to it, and round corners take a
  // part of each side.
  std::optional<PlainShape> shape = {};
  QTransform square = {};
  QSizeF corner{0, 0};
};

// With an empty outline for entities that are none.
DxfFigure DxfFigureOf(const DxfEntity& entity);
