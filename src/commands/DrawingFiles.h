#pragma once

class Workspace;

// Drawings of other programs, in and out.

// The active page, its objects or the selected ones as a picture.
void OnSaveAsImage(Workspace& workspace);
void OnExport(Workspace& workspace);
// Adds the objects of a file to the active page, selected.
void OnImport(Workspace& workspace);
