#pragma once

#include "document/PageSetup.h"

class QWidget;

// Paper, orientation and size of all pages. False when the user cancels; the setup is unchanged then.
bool RunPageSetupDialog(QWidget* parent, PageSetup& setup);
