#pragma once

#include <utility>
#include <vector>

#include <QPainterPath>
#include <QString>

// One element of a drawing that is to be written.
struct SvgElement {
  QString name;
  // In the order in which they are written.
  std::vector<std::pair<QString, QString>> attributes = {};
  QString text = {};
  std::vector<SvgElement> children = {};

  bool operator==(const SvgElement&) const = default;
};

// One element for the group: its own where one says it all.
SvgElement Named(SvgElement group, const QString& id);

QByteArray ToXml(const SvgElement& root);

// With no more decimals than can be seen, and always a point.
QString SvgNumber(double value);
QString SvgPathData(const QPainterPath& path);
QString SvgMatrix(const QTransform& matrix);
