#pragma once

#include <functional>

#include <QString>

#include "platform/Progress.h"

class Workspace;

// Drawings of other programs, in and out.

// Runs `write` beside the window and tells when the file is written, or why it isn't, and how many rows of
// tables it lacks since they lie below the paper.
void WriteBeside(Workspace& workspace, const QString& path, std::function<QString(Progress&)> write,
                 int rowsLeftOut);

// The active page, its objects or the selected ones as a picture.
void OnSaveAsImage(Workspace& workspace);
void OnExport(Workspace& workspace);
// Adds the objects of a file to the active page, selected.
void OnImport(Workspace& workspace);
