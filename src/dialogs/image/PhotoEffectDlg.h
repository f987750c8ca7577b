#pragma once

class Workspace;

// Fifteen small pictures of a selected photo, each with an effect. All selected photos show the one picked;
// OK is one step to undo.
void ShowPhotoEffectDlg(Workspace& workspace);
