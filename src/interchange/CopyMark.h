#pragma once

#include <optional>

#include <QMimeData>

#include "platform/Geometry.h"

// What Copy and Cut leave on the system's clipboard beside the picture. By it the program knows whether what
// it keeps itself is still what was copied last, and how large the picture is on the page.
namespace CopyMark {

// A copy that is kept, too, gets a name of its own; a mere picture has none.
void Put(QMimeData& data, Point size, bool isKept);
// Whether it is the latest kept copy of this program.
bool IsLatest(const QMimeData& data);
// In page units; nothing for a picture of another program.
std::optional<Point> SizeOf(const QMimeData& data);

}  // namespace CopyMark
