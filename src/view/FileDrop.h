#pragma once

#include <QMimeData>

#include "document/editing/Placing.h"

class CKaliqView;
class Workspace;

// Picture files on the page: chosen by the user or dropped from another window.

void OnInsertImage(Workspace& workspace);
// The page, and what of it is in sight.
PageRoom RoomOf(const CKaliqView& view);

// The first document among what is dragged here, which opens; empty for none.
QString DocumentIn(const QMimeData& data);
// Anything else.
bool HasFilesToPlace(const QMimeData& data);
// Each next one a little farther down and right.
void PlaceDroppedFiles(Workspace& workspace, const QMimeData& data, PointF at);
