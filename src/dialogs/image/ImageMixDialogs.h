#pragma once

class Workspace;

// Both make a new image out of the two selected photos, which stay as they are.

void ShowMixDlg(Workspace& workspace);
void ShowCombineDlg(Workspace& workspace);
