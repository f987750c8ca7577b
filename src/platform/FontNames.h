#pragma once

#include <QStringList>

// The system takes a while to say what it has for a font's name, and a drawing may ask thousands of times. So
// its answers are kept, for all threads.

bool IsFontInstalled(const QString& face);

// All families, each once.
QStringList InstalledFonts();
// Where several makers have a font of that name, the toolkit adds theirs, which other programs don't know.
QString WithoutMaker(const QString& face);

// The name to ask the toolkit for. It looks for a replacement for each missing font; after some hundreds of
// them the usual font serves for all others.
QString FaceToAskFor(const QString& face);
