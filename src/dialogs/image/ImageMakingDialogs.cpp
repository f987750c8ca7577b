#include "dialogs/image/ImageMakingDialogs.h"

#include <QCoreApplication>
#include <QFileDialog>

#include "controls/FormDialog.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/TracingEditing.h"
#include "objects/image/ColourFilters.h"
#include "platform/Barcodes.h"
#include "platform/FileReplacement.h"
#include "platform/LibraryFolders.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

QString Tr(const char* text) { return QCoreApplication::translate("ImageMakingDialogs", text); }

// --- Tracing ---

struct TraceValues : TracingOptions {
  // What shows how the threshold divides it.
  QImage picture;
};

void PaintTraced(QPainter& painter, const QRectF& box, const TraceValues& values) {
  QImage divided = values.picture;
  Threshold(divided, values.threshold);
  const QSizeF size = QSizeF(divided.size()).scaled(box.size(), Qt::KeepAspectRatio);
  QRectF place(QPointF(), size);
  place.moveCenter(box.center());
  painter.setRenderHint(QPainter::SmoothPixmapTransform);
  painter.drawImage(place, divided);
}

}  // namespace

void ShowImageTraceDlg(Workspace& workspace) {
  using V = TraceValues;
  using F = Fields<V>;
  constexpr QSize kPreview{250, 180};
  // Keeps the picture while the page changes.
  const std::shared_ptr<const PageState> state = workspace.ActivePage().SharedState();
  const auto& image = static_cast<const CImageObject&>(*workspace.ActivePage().Current());
  const Point size = image.PixelSize();
  V values;
  values.picture = image.Load(static_cast<double>(kPreview.width()) / std::max(size.x, 1)).View();
  const bool isConfirmed = EditInDialog<V>(
      workspace.Window(), Tr("Image Trace"),
      {F::Slider<&V::threshold>(1117, "Threshold", 0, 255), F::Heading("Result Type"),
       F::Radio<&V::oneCurve>("", 2, {{"One curve shape", 1, 1023}, {"Multi-curve shapes", 0, 1024}}),
       F::Heading("Style"), F::Radio<&V::isOutline>("", 2, {{"Filled", 0, 1111}, {"Outline", 1, 1112}}),
       F::NextColumn(), F::Preview(1977, kPreview, PaintTraced)},
      values);
  if (isConfirmed) TraceImage(workspace.ActivePage(), image, values);
}

// --- Codes for scanners ---

namespace {

enum class CodeKind { Ean13 = 0, QrCode = 1 };

struct BarCodeValues {
  QString text;
  CodeKind kind = CodeKind::Ean13;
  int size = 4;
  // Empty for a file of the library.
  QString file;
};

QImage MakeCode(const BarCodeValues& values) {
  return values.kind == CodeKind::QrCode ? MakeQrCode(values.text, values.size) : MakeEan13(values.text);
}

QString KeepCode(const QImage& code, const QString& file, QString& reason) {
  if (file.isEmpty()) return KeepPicture(code, reason);
  QSaveFile target(file);
  const QByteArray format = QFileInfo(file).suffix().toLatin1();
  if (target.open(QIODevice::WriteOnly) &&
      code.save(&target, format.isEmpty() ? "BMP" : format.constData()) && target.commit())
    return ToStoredPath(file);
  reason = target.errorString();
  return {};
}

}  // namespace

void ShowBarCodeDialog(Workspace& workspace) {
  using V = BarCodeValues;
  using F = Fields<V>;
  constexpr int kChooseFile = 1008;
  constexpr QPointF kPlace{400, 300};
  auto* form = new Form<V>({F::Text<&V::text>(1133, "Text:"),
                            F::Radio<&V::kind>("", 2, {{"EAN-13", 0, 1111}, {"QRcode", 1, 1112}}),
                            F::Number<&V::size>(1404, "Barcode size:", 1, 8).Unit(" (QRcode:1-8)"),
                            F::Text<&V::file>(1403, "File name:"), F::Button(kChooseFile, "...")});
  FormDialog dialog(Tr("BarCode Creation Dialog"), form, workspace.Window());
  QObject::connect(form, &FormWidget::Pressed, &dialog, [&] {
    const QString chosen = QFileDialog::getSaveFileName(
        &dialog, {}, {}, QStringLiteral("Bitmap image (*.bmp);;JPEG image (*.jpg);;PNG image (*.png)"));
    if (!chosen.isEmpty()) form->ChangeValues([&](V& values) { values.file = chosen; });
  });
  while (dialog.exec() == QDialog::Accepted) {
    const V values = form->GetValues();
    const QImage code = MakeCode(values);
    if (code.isNull()) {
      workspace.Tell(values.kind == CodeKind::Ean13 ? Tr("Barcode is incorrect, Please enter 13 digits!")
                                                    : Tr("A QR code can't hold this text."));
      continue;
    }
    QString reason;
    const QString file = KeepCode(code, values.file, reason);
    if (file.isEmpty()) {
      workspace.Tell(Tr("The picture can't be kept: %1").arg(reason));
      continue;
    }
    const Rect page = workspace.View().GetPageRect();
    PlaceFileAtPoint(workspace.ActivePage(), FindStoredFile(file), LibraryCategory::Pictures,
                     Truncate(workspace.View().ToPage(kPlace)), {page.right, page.bottom});
    return;
  }
}
