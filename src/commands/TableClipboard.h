#pragma once

class Workspace;

// Whole rows and columns of tables on their way to others: Cut and Paste mean them while some are picked.

// Keeps which ones were picked when the table was copied.
void NoteCopiedBands(Workspace& workspace);
// False when no whole rows or columns are picked.
bool CutBands(Workspace& workspace);
// False also when none were copied.
bool PasteBands(Workspace& workspace);
bool HasCopiedBands();
