#pragma once

#include <memory>

#include <QMimeData>

#include "document/PageState.h"

// Objects of the page as other programs take them from the system's clipboard: an enhanced metafile, which
// stays sharp, and pixels, painted from this state of the page when another program asks for them. Null when
// there is nothing to see. What the program keeps for its own Paste comes along for its other windows; a mere
// picture has nothing kept.
std::unique_ptr<QMimeData> SelectionPicture(std::shared_ptr<const PageState> page,
                                            std::vector<ObjectPtr> objects,
                                            const std::vector<ObjectPtr>& kept);
// What another window kept. Empty for what comes from elsewhere, or is a mere picture.
std::vector<ObjectPtr> ObjectsOfOtherWindow(const QMimeData& data);
