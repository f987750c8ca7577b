#include "document/TextPlace.h"

#include "objects/table/TableObject.h"

bool ReplaceWords(CDiagramObject& object, const TextPlace& place, const QString& words, int pageWidth) {
  if (!object.ReplaceWords(place.text, place.start, place.length, words)) return false;
  if (auto* table = dynamic_cast<CTableObject*>(&object))
    table->WidenToWords(TablePart::From(place.text), pageWidth);
  return true;
}
