#pragma once

#include <QStringList>

// The system takes a while to say what it has for a font's name, and a drawing may ask thousands of times. So
// its answers are kept, for all threads.

// Before the application exists. Pages look the same on the next computer, too: some fonts come in two
// formats, whose letters differ in width and height, and the toolkit takes either. What stands in for
// Verdana, the face of new word art, would depend on which other fonts there are, and for Impact and its like
// signs would.
void ChooseFontsAlike();

bool IsFontInstalled(const QString& face);

// All families, each once.
QStringList InstalledFonts();
// Where several makers have a font of that name, the toolkit adds theirs, which other programs don't know.
QString WithoutMaker(const QString& face);

// The name to ask the toolkit for. It looks for a replacement for each missing font; after some hundreds of
// them the usual font serves for all others.
QString FaceToAskFor(const QString& face);
