#pragma once

#include <QMimeData>

#include "platform/Geometry.h"

class Workspace;

// Picture files on the page: chosen by the user or dropped from another window.

void OnInsertImage(Workspace& workspace);

bool HasFilesToPlace(const QMimeData& data);
// Each next one a little farther down and right.
void PlaceDroppedFiles(Workspace& workspace, const QMimeData& data, PointF at);
