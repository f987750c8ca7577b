#pragma once

class Workspace;

// Both make a new image out of the two selected photos, which stay as they are.

bool AreTwoPhotosSelected(const Workspace& workspace);
void ShowMixDlg(Workspace& workspace);
void ShowCombineDlg(Workspace& workspace);
