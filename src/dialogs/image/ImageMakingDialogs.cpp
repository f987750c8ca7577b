/*
 * Makes curves out of photos and scanner codes out of text, and puts both on a page. Tracing
 * collects the photos, asks for the options, works through WorkBeside and then looks for the page
 * that still has the photos. A code is made, checked and, if a file is named, written before its
 * picture is inserted, so a failure leaves the page as it was and brings the dialog back.
 */
#include "dialogs/image/ImageMakingDialogs.h"

#include <QBuffer>
#include <QFileInfo>
#include <QLineEdit>
#include <QTimer>

#include "controls/FormDialog.h"
#include "dialogs/document/DocumentFileDialogs.h"
#include "document/Document.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/PictureLanding.h"
#include "document/editing/TracingEditing.h"
#include "objects/image/ColourFilters.h"
#include "platform/Barcodes.h"
#include "platform/FileReplacement.h"
#include "view/FileDrop.h"
#include "view/KaliqView.h"
#include "view/WorkBeside.h"
#include "view/Workspace.h"

namespace {

// --- Tracing ---

struct TraceValues : TracingOptions {
  // What shows how the threshold divides it.
  QImage picture;
};

void PaintTraced(QPainter& painter, const QRectF& box, const TraceValues& values) {
  // The threshold is applied to a copy; the picture in the values stays undivided for the next
  // position of the slider.
  QImage divided = values.picture;
  Threshold(divided, values.threshold);
  const QSizeF size = QSizeF(divided.size()).scaled(box.size(), Qt::KeepAspectRatio);
  QRectF place(QPointF(), size);
  place.moveCenter(box.center());
  painter.setRenderHint(QPainter::SmoothPixmapTransform);
  painter.drawImage(place, divided);
}

// Shares ownership of the photo, which therefore outlives its removal from the page while it is
// being traced.
struct TracedImage {
  std::shared_ptr<const CImageObject> image;
  std::vector<std::unique_ptr<CDiagramObject>> curves = {};
};

// The curves come to the page that has their photos. Those of photos that are gone by then don't.
void BringToPage(Workspace& workspace, std::vector<TracedImage>& traced) {
  CKaliqDoc& document = workspace.Document();
  // Stops at the first page that has one of the photos, as they were all taken from one page. If
  // no page has any of them, nothing is added and nothing is said.
  for (int i = 0; i < document.PageCount(); ++i) {
    std::vector<std::unique_ptr<CDiagramObject>> curves;
    bool hasImages = false;
    for (TracedImage& one : traced) {
      if (!document.PageAt(i).Find(one.image->m_id)) continue;
      hasImages = true;
      std::ranges::move(one.curves, std::back_inserter(curves));
    }
    if (!hasImages) continue;
    // Reached when the photos are still there but gave no curves.
    if (curves.empty()) return workspace.ShowStatus(QObject::tr("No outlines were found."));
    AddTraced(document.PageAt(i), std::move(curves));
    return workspace.ShowStatus(QObject::tr("The outlines are traced."));
  }
}

// The options are kept as plain TracingOptions, so the preview picture of the dialog's values
// isn't carried along.
void TraceBesideWindow(Workspace& workspace, std::vector<TracedImage> images, const TracingOptions& options) {
  // Shared by both steps below: the first fills in the curves, the second moves them to the page.
  const auto traced = std::make_shared<std::vector<TracedImage>>(std::move(images));
  WorkBeside(
      workspace, QObject::tr("Tracing the picture"),
      [traced, options](Progress& progress) {
        // Cancelling takes effect between two photos, not within one. Progress is the share
        // already done: 0.25 before the second of four.
        for (size_t i = 0; i < traced->size() && !progress.IsCancelled(); ++i) {
          if (i > 0) progress.Tell(double(i) / traced->size());
          (*traced)[i].curves = TraceCurves(*(*traced)[i].image, options);
        }
        return QString();
      },
      [&workspace, traced](const QString& reason) {
        if (!reason.isEmpty())
          return workspace.Tell(QObject::tr("The picture can't be traced: %1").arg(reason));
        BringToPage(workspace, *traced);
      });
}

}  // namespace

void ShowImageTraceDlg(Workspace& workspace) {
  using V = TraceValues;
  using F = Fields<V>;
  constexpr QSize kPreview{250, 180};
  std::vector<TracedImage> images;
  for (const ObjectPtr& image : MeantImages(workspace.ActivePage(), HasPixels))
    images.push_back({std::static_pointer_cast<const CImageObject>(image)});
  const CImageObject& image = *ShownImage(workspace.ActivePage());
  const Point size = image.PixelSize();
  V values;
  // Scaled to the width of the preview: 1000 pixels across gives a factor of 0.25. The lower limit
  // of 1 avoids dividing by zero for a picture without a size. PaintTraced then fits the height.
  values.picture = PixelsToTrace(image, static_cast<double>(kPreview.width()) / std::max(size.x, 1));
  const bool isConfirmed = EditInDialog<V>(
      workspace.Window(), QObject::tr("Image Trace"),
      {F::Slider<&V::threshold>(1117, "Threshold", 0, 255), F::Heading("Result Type"),
       F::Radio<&V::oneCurve>("", 2, {{"One curve shape", 1, 1023}, {"Multi-curve shapes", 0, 1024}}),
       F::Heading("Style"), F::Radio<&V::isOutline>("", 2, {{"Filled", 0, 1111}, {"Outline", 1, 1112}}),
       F::NextColumn(), F::Preview(1977, kPreview, PaintTraced)},
      values);
  if (isConfirmed) TraceBesideWindow(workspace, std::move(images), values);
}

// --- Codes for scanners ---

namespace {

// The radio buttons of the dialog store these numbers.
enum class CodeKind { Ean13 = 0, QrCode = 1 };

// The size counts for QR codes only; MakeCode leaves it out for EAN-13.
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

constexpr int kWithoutCheckDigit = 12;

QString WhyNoCode(const BarCodeValues& values) {
  if (values.kind == CodeKind::QrCode) return QObject::tr("A QR code can't hold this text.");
  // Tells a wrong check digit from other mistakes by trying the first 12 digits alone.
  // 1234567890123 is refused, but 123456789012 makes a code, ending in 8, so the digits don't fit
  // together. With a letter among the first 12, the general message appears.
  const bool isMistyped = values.text.size() == kWithoutCheckDigit + 1 &&
                          !MakeEan13(values.text.first(kWithoutCheckDigit)).isNull();
  return isMistyped ? QObject::tr("The last digit doesn't fit the others: one of them may be mistyped.")
                    : QObject::tr("Barcode is incorrect, Please enter 13 digits!");
}

// Four modules of white all round, without which scanners fail on a dark ground.
QImage WithRoomForScanners(const QImage& code, const BarCodeValues& values) {
  if (values.kind != CodeKind::QrCode) return code;
  // A size of 4 gives 16 pixels on each side, so the picture grows by 32 in width and height.
  const int room = 4 * values.size;
  QImage image(code.width() + 2 * room, code.height() + 2 * room, QImage::Format_RGB32);
  image.fill(Qt::white);
  // The painter is a temporary and ends with this statement, before the image is returned.
  QPainter(&image).drawImage(room, room, code);
  return image;
}

constexpr FileFormat kCodeFormats[] = {{"Bitmap image", "bmp"}, {"JPEG image", "jpg"}, {"PNG image", "png"}};

// Empty when it is written, else the reason why not.
QString WriteCode(const QImage& code, const QString& path) {
  // The picture is encoded in memory first, so an unknown format is noticed before the file on
  // disk is touched. The ending of the name decides the format.
  QBuffer file;
  file.open(QIODevice::WriteOnly);
  if (!code.save(&file, QFileInfo(path).suffix().toLatin1().constData()))
    return QObject::tr("The format is unknown.");
  return ReplaceFile(path, file.data());
}

}  // namespace

void ShowBarCodeDialog(Workspace& workspace) {
  using V = BarCodeValues;
  using F = Fields<V>;
  constexpr int kChooseFile = 1008;
  constexpr QPointF kPlace{400, 300};
  auto* form = new Form<V>({F::Text<&V::text>(1133, "Text:"),
                            F::Radio<&V::kind>("", 2, {{"EAN-13", 0, 1111}, {"QR Code", 1, 1112}}),
                            F::Number<&V::size>(1404, "Barcode size:", 1, 8).Unit(" (QR code: 1 to 8)"),
                            F::Text<&V::file>(1403, "File name:"), F::Button(kChooseFile, "...")});
  FormDialog dialog(QObject::tr("Create Barcode"), form, workspace.Window());
  // The cast relies on field 1133 being the text line above.
  auto* text = static_cast<QLineEdit*>(form->Find(1133));
  // Room for a whole web address.
  text->setMinimumWidth(360);
  // A bare name means the document's folder.
  const QDir folder = UsualFolder(workspace.Document());
  // The path that came back from choosing a file; it isn't asked about a second time below. Any
  // other path is.
  QString confirmed;
  QObject::connect(form, &FormWidget::Pressed, &dialog, [&] {
    const QString name = form->GetValues().file, title = QObject::tr("Barcode");
    const QString chosen =
        AskForFileToWrite(&dialog, title, folder.filePath(name.isEmpty() ? title : name), kCodeFormats);
    if (chosen.isEmpty()) return;
    confirmed = chosen;
    form->ChangeValues([&](V& values) { values.file = chosen; });
  });
  // Each "continue" opens the same form again with what was typed. Only a finished code or a
  // cancelled dialog ends the loop.
  while (dialog.exec() == QDialog::Accepted) {
    // A copy, so the spaces and dashes removed below stay in the form.
    V values = form->GetValues();
    // Article numbers are printed in groups.
    if (values.kind == CodeKind::Ean13)
      values.text.removeIf(
          [](QChar sign) { return sign.isSpace() || sign.category() == QChar::Punctuation_Dash; });
    const QImage code = MakeCode(values);
    if (code.isNull()) {
      workspace.Tell(WhyNoCode(values));
      // A line that shows again is marked whole: the key that mends its last digit would delete all.
      QTimer::singleShot(0, text, [text] {
        // Runs once the next exec handles events, when the line is already showing again; done
        // directly, it would come too early.
        text->setFocus();
        text->end(false);
      });
      continue;
    }
    // A name that was typed is asked about as one that was chosen.
    if (!values.file.isEmpty()) values.file = folder.filePath(WithEnding(values.file, kCodeFormats, 0));
    // The name is compared after it got its folder and ending, so that the question is about the
    // file that will be written.
    if (!values.file.isEmpty() && values.file != confirmed &&
        !MayReplace(&dialog, QObject::tr("Barcode"), values.file))
      continue;
    const QString reason = values.file.isEmpty() ? QString() : WriteCode(code, values.file);
    if (!reason.isEmpty()) {
      workspace.Tell(QObject::tr("The picture can't be kept: %1").arg(reason));
      continue;
    }
    CKaliqView& view = workspace.View();
    // The white room is for the page; the file was written from the bare code.
    const QImage shown = WithRoomForScanners(code, values);
    // Bars and squares have sharp edges in print, too.
    constexpr int kFineness = 8;
    // The picture is enlarged 8 times without smoothing but placed at its former size: a code of
    // 100 by 100 is kept as 800 by 800 pixels and takes up 100 by 100.
    InsertPicture(workspace.ActivePage(),
                  MakePictureFile(shown.scaled(shown.size() * kFineness), QObject::tr("Barcode")),
                  Truncate(view.ToPage(kPlace)), Point{shown.width(), shown.height()});
    view.ScrollToSelection();
    view.ResetToolState();
    // Who left out one of 13 gets the code of another article.
    if (values.kind == CodeKind::Ean13 && values.text.size() == kWithoutCheckDigit)
      workspace.ShowStatus(QObject::tr("12 digits were typed; the last one was added."));
    return;
  }
}
