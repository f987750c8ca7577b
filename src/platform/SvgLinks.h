#pragma once

#include <QByteArray>

// A drawing names pictures by their path, and the toolkit would read those files, whoever wrote the drawing.
// This is the drawing without them; one that names none stays as it is. Nothing for what can't be looked
// into.
QByteArray WithoutLinkedPictures(const QByteArray& svg);
