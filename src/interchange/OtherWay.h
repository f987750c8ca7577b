#pragma once

#include <QString>

// The ways by which files come into a document; some kinds first need another program.
enum class WayIn { Open, Import, Picture, Table, Elsewhere };

// A sentence that names the way for a file of that kind, when it came by another; empty when the way was the
// right one, or there is none.
QString OtherWayIn(const QString& path, WayIn tried);
// Why the file didn't come in, with that sentence below.
QString WithOtherWay(const QString& reason, const QString& path, WayIn tried);
