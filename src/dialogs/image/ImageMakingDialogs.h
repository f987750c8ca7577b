#pragma once

class Workspace;

// Curves out of each selected photo.
void ShowImageTraceDlg(Workspace& workspace);
// A code for scanners, as a picture on the page.
void ShowBarCodeDialog(Workspace& workspace);
