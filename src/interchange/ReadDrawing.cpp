#include "interchange/ReadDrawing.h"

#include <QCoreApplication>
#include <QFile>
#include <QFileInfo>

#include "document/EditStep.h"
#include "interchange/dxf/DxfReader.h"
#include "interchange/svg/SvgReader.h"

namespace {

constexpr qint64 kLargestFile = 100'000'000;

QString Tr(const char* text) { return QCoreApplication::translate("ReadDrawing", text); }

}  // namespace

QString ImportDrawing(Page& page, const PageSetup& setup, const QString& path) {
  QFile file(path);
  if (!file.open(QIODevice::ReadOnly)) return file.errorString();
  if (file.size() > kLargestFile) return Tr("it is too large.");
  const bool isDxf = QFileInfo(path).suffix().compare(QLatin1String("dxf"), Qt::CaseInsensitive) == 0;
  ReadDrawing drawing =
      isDxf ? ReadDxf(file.readAll(), QSizeF(setup.width, setup.height)) : ReadSvg(file.readAll());
  if (!drawing.error.isEmpty()) return drawing.error;
  EditStep step(page, QStringLiteral("Import"));
  Selection selection;
  for (std::unique_ptr<CDiagramObject>& object : drawing.objects) {
    selection.current = step.Add(std::move(object)).m_id;
    selection.ids.insert(selection.current);
  }
  step.Select(std::move(selection));
  step.Commit();
  return {};
}
