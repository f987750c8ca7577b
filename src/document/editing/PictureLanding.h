#pragma once

#include "document/EditStep.h"
#include "document/editing/Placing.h"
#include "objects/image/ImageObject.h"

// How pictures come to a page: photos as large as in print, or as large as the page has room for; icons
// and drawings small, in proportion; those that this program wrote as large as they were. An undo step takes
// any number of them.

// How large a picture becomes on a page of that size.
Point SizeOnPage(const PictureFile& file, Point page);

constexpr int kAnyHeight = std::numeric_limits<int>::max();
// As FindPlace() finds one, but photos become smaller where only that leaves the rest of the page in sight,
// or room for all that come with them, and no taller than their row. On a full page they go onto its largest
// empty panel.
Rect FindPicturePlace(const Page& page, const PictureFile& file, std::optional<Point> usual = std::nullopt,
                      int coming = 1, int tallest = kAnyHeight);

// Always adds an object, selected. Only a selected picture card, and a picture frame that is empty or has
// lost its picture, takes it instead. A size says how large it is in place of the usual. False for what is no
// picture.
bool InsertPicture(Page& page, const PictureFile& file, std::optional<Point> usual = std::nullopt,
                   std::optional<Point> size = std::nullopt);

// What is dropped or clicked in has its top left corner at the pointer and is as large as one that finds its
// own place; where it would hang over the page's edge, it moves onto the page. Of several, each further one
// finds its room near the first.
class Landing {
public:
  Landing(Page& page, const NewPlace& at, int coming = 1);

  // Adds an object, or fills the selected picture card or empty frame.
  bool Add(const PictureFile& file, std::optional<Point> size = std::nullopt);
  // Into the empty frame, picture card or unfilled shape that lies there. What a shape or a round frame shows
  // already gives way to a photo, but the page's background to none. All else lands on top.
  bool Drop(const PictureFile& file);
  // A drawing that became objects of the page, as one group. How large it is nobody knew before: unless the
  // place is exact, it goes where there is room near that.
  void Add(std::vector<std::unique_ptr<CDiagramObject>> objects);

  // Selects all that came. False when that was nothing.
  bool Finish();

private:
  bool AddImage(const PictureFile& file, std::optional<Point> size = std::nullopt);
  void PutInto(const ObjectId& id, const PictureFile& file);
  // Of that size; the first where it is asked for, exactly.
  Rect NextPlace(Point size, bool isExact = true);
  void Select(const ObjectId& id);

  EditStep m_step;
  const Page& m_page;
  // The selected one that waits for a picture.
  const ObjectId m_frame;
  // The pointer; of several that come, where the last one lies.
  Point m_at;
  const bool m_isExact;
  const int m_coming;
  // Upright and level photos that come together are of one height, so that rows have no gaps for later ones.
  int m_rowHeight = kAnyHeight;
  Selection m_selection;
};
