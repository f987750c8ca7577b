#pragma once

#include "document/Page.h"
#include "objects/image/ImageObject.h"

// Picture files on the page and what is done with images. Each call that changes something is one step to
// undo.

// Where a file that comes to the page is from; the library panes number them so.
enum class LibraryCategory : int { Symbols = 0, Icons = 1, ClipArt = 2, Drawings = 3, Pictures = 4 };
// Of a picture that the user chose anywhere: photos come in their own size, logos and drawings small.
LibraryCategory CategoryOfPicture(const QString& path);

// Puts a picture on the page with its top left at the place, selected. Where it would be larger than the
// page, it gets smaller as a whole. Over an object that can take a picture it goes into that instead. False
// for a file that is no picture.
bool PlaceFileAtPoint(Page& page, const QString& path, LibraryCategory category, Point at, Point pageSize);

// Fills the current shape, closed curve, symbol or text art with what it covers of the lowest image. Empty
// when that went well or there is none, else the reason.
QString ClipImage(Page& page);

// Changes the pixels of the current image.
void EditCurrentPixels(Page& page, PixelEdit edit);

// Shows the current photo in that shape, no longer torn.
void SetFrameShape(Page& page, FrameShape shape);

// --- The pixel that the image shows at a place of the page ---
ColorRef GetPixelColor(const CImageObject& image, PointF at);
void SetPixelColor(Page& page, const CImageObject& image, PointF at, ColorRef color);
// The shapes, curves, symbols and text art there get that one colour.
void FillObjectsAt(Page& page, PointF at, ColorRef color);

// What has no file of its own gets one in the user's library, numbered in place of %1. Empty with a reason
// when that fails.
QString KeepInLibrary(const char* pattern, const QByteArray& bytes, QString& reason);
QString KeepPicture(const QImage& picture, QString& reason);
