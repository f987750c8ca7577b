#pragma once

#include "document/Selecting.h"
#include "objects/image/ImageObject.h"

// Picture files on the page and what is done with images. Each call that changes something is one step to
// undo.

// Fills each selected object that can be filled richly with what it covers of the image that shows below it.
// Empty when that went well for one or there is none, else the reason.
QString ClipImage(Page& page);

// Fills the object with a picture that lies in that frame and is brought to the page with it. From then on
// the picture belongs to the object.
void FillWithPicture(CDiagramObject& object, const PictureFile& file, const RectF& frame,
                     const QTransform& toPage = {});

// For what can show a file only: the image's picture with all that was done to its pixels.
PictureFile WholePicture(const CImageObject& image);
// What one sees of an image in that part of the page, as a picture of its own.
PictureFile AsSeen(const CImageObject& image, const PageState& page, const Rect& area);

// Any picture made of pixels.
bool HasPixels(const CDiagramObject& object);
// One that can be framed: no PNG with see-through parts, which has an outline of its own.
bool CanBeFramed(const CDiagramObject& object);
// The selected image that dialogs show the values of; null where none can take them.
const CImageObject* ShownImage(const Page& page, const ObjectTest& canTake = HasPixels);

void EditPixels(Page& page, const PixelEdit& edit, const ObjectTest& canTake = HasPixels);
// From the edge inwards. Once more, and what the rest encloses goes, too: an owl keeps the white of its eyes
// at first, and letters lose theirs the next time. Answers whether that is still to come for some.
bool ClearBackground(Page& page);
// The selected images for what only looks at them. Hidden ones only where there is no other.
std::vector<ObjectPtr> MeantImages(const Page& page, const ObjectTest& canTake);

// Shows photos in that shape, no longer torn.
void SetFrameShape(Page& page, FrameShape shape);

// --- The pixel that the image shows at a place of the page ---
ColorRef GetPixelColor(const CImageObject& image, PointF at);
void SetPixelColor(Page& page, const CImageObject& image, PointF at, ColorRef color);
// The shape, curve, symbol or text art that shows there gets that one colour.
void FillObjectAt(Page& page, PointF at, float reach, ColorRef color);

// Pixels as the file that a document carries.
PictureFile MakePictureFile(const QImage& picture, const QString& name);
