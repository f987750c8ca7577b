#include "interchange/svg/SvgFile.h"

#include "document/PagePainter.h"
#include "document/Paper.h"
#include "interchange/svg/SvgRecorder.h"
#include "objects/base/FillPainter.h"
#include "objects/image/ImageObject.h"
#include "objects/text/TextObject.h"

namespace {

// Letters on arcs, upright ones and those with effects are drawings.
SvgRecorder::Words WordsOf(const CDiagramObject& object) {
  using enum SvgRecorder::Words;
  if (object.m_objectKind != ObjectKind::Text) return Pieces;
  const auto& text = static_cast<const CTextObject&>(object);
  const bool isPlain =
      text.m_textMode != TextMode::ArcText && !text.m_vertical && text.m_effectKind == EffectKind::None;
  return isPlain ? OneText : Letters;
}

// Nothing for one whose pixels were changed, nor for a see-through one that fills an object: the object's
// shadow, a picture, too, would be taken for it.
PictureFile PictureIn(const CDiagramObject& object) {
  if (ShowsPhoto(object)) return object.m_textureFile.IsOpaque() ? object.m_textureFile : PictureFile();
  const auto* image = dynamic_cast<const CImageObject*>(&object);
  const bool isAsInFile = image && image->m_pixelEdits.empty() && image->m_cornerMode == CornerMode::Off;
  return isAsInFile ? image->m_file : PictureFile();
}

QString Millimetres(int units) { return QString::number(units * 25.4 / kUnitsPerInch, 'g', 8) + "mm"; }

}  // namespace

QByteArray SvgFileOf(const PageState& page, const Rect& area, std::span<const ObjectPtr> objects,
                     std::optional<ColorRef> ground, Progress& progress) {
  SvgRecorder recorder;
  QPainter painter(&recorder);
  Canvas canvas(painter);
  std::vector<SvgElement> layers;
  int layer = -1;
  for (const ObjectPtr& object : objects) {
    if (progress.IsCancelled()) return {};
    progress.Tell(double(&object - objects.data()) / double(objects.size()));
    if (!page.IsVisible(*object) || !object->PaintedExtent(page).Intersects(area)) continue;
    SvgElement element{QStringLiteral("g")};
    recorder.BeginObject(object->m_id, WordsOf(*object), PictureIn(*object));
    PaintObjects(canvas, page, std::span(&object, 1));
    element.children = recorder.Take();
    if (element.children.empty()) continue;
    // Layers may lie among one another: what lies above must come later in the file, too.
    if (layer != object->m_layerIndex) {
      layer = object->m_layerIndex;
      const auto& names = page.Properties().layers;
      const QString name = layer >= 0 && layer < static_cast<int>(names.size())
                               ? names[static_cast<size_t>(layer)].name
                               : QString();
      layers.push_back({QStringLiteral("g"), {{QStringLiteral("id"), name}}});
    }
    layers.back().children.push_back(Named(std::move(element), object->m_id));
  }
  painter.end();

  const QString left = QString::number(area.left), top = QString::number(area.top),
                width = QString::number(area.Width()), height = QString::number(area.Height());
  SvgElement root{QStringLiteral("svg"),
                  {{QStringLiteral("xmlns"), QStringLiteral("http://www.w3.org/2000/svg")},
                   {QStringLiteral("xmlns:xlink"), QStringLiteral("http://www.w3.org/1999/xlink")},
                   {QStringLiteral("version"), QStringLiteral("1.1")},
                   // Programs count a plain number in dots of their own.
                   {QStringLiteral("width"), Millimetres(area.Width())},
                   {QStringLiteral("height"), Millimetres(area.Height())},
                   {QStringLiteral("viewBox"), QStringList{left, top, width, height}.join(u' ')}}};
  if (!recorder.Definitions().empty())
    root.children.push_back({QStringLiteral("defs"), {}, {}, recorder.Definitions()});
  if (ground)
    root.children.push_back({QStringLiteral("rect"),
                             {{QStringLiteral("x"), left},
                              {QStringLiteral("y"), top},
                              {QStringLiteral("width"), width},
                              {QStringLiteral("height"), height},
                              {QStringLiteral("fill"), ToQColor(*ground, 255).name()}}});
  root.children.insert(root.children.end(), layers.begin(), layers.end());
  return ToXml(root);
}

QByteArray SvgFileOf(const PageState& page, const PageSetup& setup, std::span<const ObjectPtr> objects) {
  Progress progress;
  return SvgFileOf(page, PageRect(setup), objects, {}, progress);
}
