#pragma once

#include <vector>

#include <QHash>
#include <QString>

using SvgProperties = QHash<QString, QString>;

// One element of a drawing that was read, or a piece of text, which has no name.
struct SvgNode {
  QString name;
  SvgProperties attributes;
  QString text;
  std::vector<SvgNode> children;

  QString Get(const QString& attribute) const { return attributes.value(attribute); }
};

struct SvgTree {
  SvgNode root;
  // Empty when the file could be read.
  QString error;
};

// Only what is inside the file is read, and no more than a page could take. Elements of other vocabularies
// are left out with all that they hold.
SvgTree ReadSvgTree(const QByteArray& file);
