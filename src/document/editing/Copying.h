#pragma once

#include "document/EditStep.h"

// Objects as others that look the same. What holds some of them together (a group, a clip, a blend) holds
// their copies together too, apart from the originals; a tie to an object that is not copied ends, but for
// that of charts to a table of the user's own.
std::vector<std::unique_ptr<CDiagramObject>> CopiesOf(std::span<const ObjectPtr> objects);
