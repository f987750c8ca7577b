#pragma once

#include <vector>

#include <QHash>
#include <QPointF>
#include <QRectF>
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
  QString name = {};
  int color = 7;
  QString linetype = {};
  int lineweight = -3;  // hundredths of a millimetre; below 0 for the usual
  bool isVisible = true;
};

// How texts of that name look.
struct DxfStyle {
  QString face = {};  // empty where only the font's file is known
  QString fontFile = {};
  bool isBold = false;
  bool isItalic = false;
};

struct DxfBlock {
  QPointF base;
  std::vector<DxfEntity> entities;
};

// Everything with a name is found regardless of case.
struct DxfFile {
  // In the order of their table.
  std::vector<DxfLayer> layers;
  QHash<QString, size_t> layerPlaces;
  QHash<QString, DxfStyle> styles;
  QHash<QString, DxfBlock> blocks;
  std::vector<DxfEntity> entities;
  // What the drawing says that it covers; empty when it doesn't.
  QRectF extents;
  // How long its unit is; 0 when it doesn't say.
  double millimetresPerUnit = 0;
  // Empty when the file could be read. One that ends too early gives what came before.
  QString error;

  static QString KeyOf(const QString& name) { return name.trimmed().toLower(); }
  DxfLayer LayerOf(const QString& name) const;
  const DxfBlock* FindBlock(const QString& name) const;
};

DxfFile ReadDxfFile(const QByteArray& file);
