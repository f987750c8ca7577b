#pragma once

class Workspace;

void RunAbout(Workspace& workspace);
