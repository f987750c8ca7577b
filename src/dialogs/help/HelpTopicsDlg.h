#pragma once

class Workspace;

// What every command does, where it is and which key runs it, with a search.
void RunHelpTopics(Workspace& workspace);
