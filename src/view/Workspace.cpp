#include "view/Workspace.h"

#include "document/Document.h"

Page& Workspace::ActivePage() { return Document().ActivePage(); }
