#pragma once

#include <QByteArray>
#include <QString>

// The text of a file that doesn't say how it is written: UTF-16 with its mark, else UTF-8 where that is
// valid, else Windows-1252.
QString DecodeText(const QByteArray& bytes);
// The same for files of words and tables, whose UTF-16 may lack its mark. Nothing for other kinds of files,
// which would show as endless rows of signs.
QString DecodeWords(const QByteArray& bytes);

// Letters as a file names their encoding, such as "ISO8859-2". Latin-1 where the toolkit doesn't know it.
QString DecodeAs(const char* encoding, QByteArrayView bytes);
QByteArray EncodeAs(const char* encoding, const QString& text);

// In one passage or cell from elsewhere. No page has room for more, and laying it out would take minutes.
constexpr qsizetype kMostLetters = 100'000;
