#pragma once

#include <vector>

#include <QHash>
#include <QPointF>
#include <QString>

// A group code and its value: all that a DXF file is made of.
struct DxfPair {
  int code = 0;
  QString value;
};

struct DxfEntity {
  QString type;
  std::vector<DxfPair> pairs;
  // The corners of an old polyline.
  std::vector<DxfEntity> vertices = {};

  bool Has(int code) const;
  // The first of that code.
  QString Text(int code) const;
  double Number(int code, double missing = 0) const;
  int Whole(int code, int missing = 0) const;
  // Its x has that code, its y ten more.
  QPointF Place(int code) const { return {Number(code), Number(code + 10)}; }
};

struct DxfLayer {
  int color = 7;
  QString linetype;
  int lineweight = -3;  // hundredths of a millimetre; below 0 for the usual
  bool isVisible = true;
};

struct DxfBlock {
  QPointF base;
  std::vector<DxfEntity> entities;
};

struct DxfFile {
  QHash<QString, DxfLayer> layers;
  QHash<QString, DxfBlock> blocks;
  std::vector<DxfEntity> entities;
  // Empty when the file could be read. One that ends too early gives what came before.
  QString error;
};

DxfFile ReadDxfFile(const QByteArray& file);
