#pragma once

#include <QByteArray>

// A drawing names pictures and style sheets by their path, and the toolkit would read those files, whoever
// wrote the drawing. This is the drawing without them, unpacked; one that names none stays as it is. Nothing
// for a packed one that is damaged, or one with more elements than there is room for. `pixels` tells how many
// its own pictures have, which the toolkit unpacks at once; those without room are left out, too.
QByteArray WithoutLinkedFiles(const QByteArray& file, double* pixels = nullptr);
