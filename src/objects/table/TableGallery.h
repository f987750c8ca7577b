#pragma once

#include <span>

#include "objects/table/TableKinds.h"

// Boxes with text as the galleries offer them.
struct TableGalleryItem {
  const char* name;
  TableShapeId id;
};

std::span<const TableGalleryItem> FlowchartItems();
std::span<const TableGalleryItem> ProcessItems();
// Tables, diagram shapes and callouts.
std::span<const TableGalleryItem> TableItems();
