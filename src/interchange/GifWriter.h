#pragma once

#include <QByteArray>
#include <QImage>

// The picture as a GIF file with at most 256 colours; empty for one without pixels or with more than 65535 a
// side.
QByteArray ToGif(const QImage& picture);
