#pragma once

#include <QByteArray>
#include <QString>

// The text of a file that doesn't say how it is written: UTF-16 with its mark, else UTF-8 where that is
// valid, else Windows-1252.
QString DecodeText(const QByteArray& bytes);
