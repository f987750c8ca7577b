#pragma once

#include <QMimeData>

#include "platform/Geometry.h"

class Workspace;

// Picture files on the page: chosen by the user or dropped from another window.

void OnInsertImage(Workspace& workspace);

// The first document among what is dragged here, which opens; empty for none.
QString DocumentIn(const QMimeData& data);
// Anything else.
bool HasFilesToPlace(const QMimeData& data);
// Each next one a little farther down and right.
void PlaceDroppedFiles(Workspace& workspace, const QMimeData& data, PointF at);
