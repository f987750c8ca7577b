#pragma once

#include <memory>
#include <optional>

#include <QMimeData>

#include "document/SymbolLibrary.h"
#include "platform/Geometry.h"

class Workspace;

struct PickedItem;

// What comes to the page as a whole: pictures chosen by the user, dropped from another window, or picked in a
// library with the symbols.

// What dialogs offer of them.
inline constexpr char kPictureFiles[] = "*.png *.jpg *.jpeg *.bmp *.gif *.tif *.tiff *.webp *.emf *.wmf";
void OnInsertImage(Workspace& workspace);
// Where they begin: among the user's pictures, then where the last ones were.
QString& PictureFolder();

// The first document among what is dragged here, which opens; empty for none.
QString DocumentIn(const QMimeData& data);
// Copied or dragged files that go to the page.
bool HasFilesToPlace(const QMimeData& data);
// Those, or a symbol of the libraries.
bool HasItemsToPlace(const QMimeData& data);
// Each next one a little farther down and right.
void PlaceDroppedItems(Workspace& workspace, const QMimeData& data, PointF at);
// Files that were copied: as if they were dropped where the user clicked, else in sight.
void PasteFiles(Workspace& workspace, const QMimeData& data, std::optional<PointF> clicked);

// Its top left corner comes to the point, as if it were dropped there.
void PlaceItem(Workspace& workspace, const PickedItem& item, PointF at);

// What is dragged out of the libraries, for the page and for other windows.
std::unique_ptr<QMimeData> DragDataOf(const LibrarySymbol& symbol);
std::unique_ptr<QMimeData> DragDataOf(const QString& pictureFile);
