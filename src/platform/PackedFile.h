#pragma once

#include <QByteArray>

// What a file packed by gzip holds, as .svgz drawings are; any other file as it is. Nothing where it is
// damaged, packed twice or larger than a drawing can be.
QByteArray Unpacked(const QByteArray& file);
