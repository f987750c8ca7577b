#pragma once

class Workspace;

// Questions about how the selected images are framed, faded and coloured. Each shows on the page what it
// does.

void ShowImageColorBalanceDlg(Workspace& workspace);
void ShowImageEdgeFadeDlg(Workspace& workspace);
void ShowInnerFadeDlg(Workspace& workspace);
void ShowImageBorderDlg(Workspace& workspace);
void ShowImageFrameDlg(Workspace& workspace);
void ShowImageShadowDlg(Workspace& workspace);
void ShowTornEdgeDlg(Workspace& workspace);
void ShowResizePhotoDlg(Workspace& workspace);
