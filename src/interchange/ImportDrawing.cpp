/*
 * Puts a drawing that was read from a file on a page as one edit. ImportDrawing reads it, joins
 * loose pieces and looks for a free place; AddDrawing then hands the objects to the step, finds
 * layers for them and selects them. An error from reading travels through to the result before any
 * step begins. The summary comes last, when the notes also name the layers that couldn't be used.
 */
#include "interchange/ImportDrawing.h"

#include <QObject>

#include "document/EditStep.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/Placing.h"

namespace {

// The page's layers for those of the drawing, by their places there. Names that find no layer, or one that is
// hidden or locked, come in `homeless`: theirs is the current one.
std::vector<int> TakeLayers(PageProperties& page, const QStringList& names, QStringList& homeless) {
  // Gets one place for each name, in the same order, since AddDrawing looks them up by an object's
  // layer index.
  std::vector<int> places;
  for (const QString& name : names) {
    const auto hasName = [&](const Layer& layer) {
      return layer.inUse && layer.name.compare(name, Qt::CaseInsensitive) == 0;
    };
    auto layer = std::ranges::find_if(page.layers, hasName);
    const bool isNew = layer == page.layers.end() && !name.isEmpty();
    // The free layer is marked as in use at once, so the next new name finds another one.
    if (isNew) layer = std::ranges::find(page.layers, false, &Layer::inUse);
    if (isNew && layer != page.layers.end()) *layer = {.name = name, .inUse = true};
    // Without a free layer this is still the end, which mustn't be read.
    const bool isOpen = layer != page.layers.end() && layer->visible && !layer->locked;
    if (!isOpen && !name.isEmpty()) homeless += name;
    places.push_back(isOpen && !name.isEmpty() ? static_cast<int>(layer - page.layers.begin())
                                               : page.currentLayer);
  }
  return places;
}

}  // namespace

QString ImportSummary(size_t count, const DrawingNotes& notes) {
  QStringList sentences{count == 1 ? QObject::tr("1 object imported.")
                                   : QObject::tr("%1 objects imported.").arg(static_cast<qulonglong>(count))};
  if (const QString parts = notes.LeftOut(); !parts.isEmpty())
    sentences += QObject::tr("Left out: %1.").arg(parts);
  if (const QString parts = notes.Simplified(); !parts.isEmpty())
    sentences += QObject::tr("Simplified: %1.").arg(parts);
  return (sentences + notes.Sentences()).join(u' ');
}

ImportedDrawing AddDrawing(Page& page, ReadDrawing drawing, int edit) {
  if (!drawing.error.isEmpty()) return {.error = drawing.error};
  EditStep step(page);
  step.Join(edit);
  QStringList homeless;
  std::vector<int> layers;
  if (!drawing.layers.isEmpty()) layers = TakeLayers(step.Properties(), drawing.layers, homeless);
  Selection selection;
  // Only while that edit is the page's last one does its selection carry on.
  if (edit != 0 && page.LastEdit() == edit) selection.ids = page.Selected().ids;
  for (std::unique_ptr<CDiagramObject>& object : drawing.objects) {
    // Read before the object is moved away. A negative index turns huge here and so fails the
    // range check below.
    const auto layer = static_cast<size_t>(object->m_layerIndex);
    CDiagramObject& added = step.Add(std::move(object));
    if (layer < layers.size()) added.m_layerIndex = layers[layer];
    selection.current = added.m_id;
    selection.ids.insert(added.m_id);
  }
  step.Select(std::move(selection));
  step.Commit();
  if (!homeless.isEmpty())
    drawing.notes.Say(
        QObject::tr("On the current layer, as theirs can't take them: %1.").arg(ListOfNames(homeless)));
  // The pointers have been moved out by now, but the vector keeps its length.
  return {.summary = ImportSummary(drawing.objects.size(), drawing.notes)};
}

ImportedDrawing ImportDrawing(Page& page, const PageSetup& setup, const QString& path, int edit) {
  ReadDrawing drawing = ReadDrawingFile(path, QSizeF(setup.width, setup.height));
  // Loose pieces get lost at the first drag. Where layers keep them apart, each is wanted by itself.
  if (drawing.layers.isEmpty()) MakeOneGroup(drawing.objects);
  // Taken after the grouping, which works on the list itself. The drawing still owns the objects.
  std::vector<CDiagramObject*> block;
  for (const std::unique_ptr<CDiagramObject>& object : drawing.objects) block.push_back(object.get());
  MoveToFreePlace(page, block);
  return AddDrawing(page, std::move(drawing), edit);
}
