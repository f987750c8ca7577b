#pragma once

class Workspace;

// Fifteen small pictures of the current photo, each with an effect. The one picked shows on the page; OK is
// one step to undo.
void ShowPhotoEffectDlg(Workspace& workspace);
