// Makes the templates that ship with the program and paints their previews.
//   make_templates               all of them
//   make_templates WORD          those whose names contain it
//   make_templates WORD FOLDER   only looks: paints their pages large into the folder

#include <cstdio>

#include <QDir>
#include <QGuiApplication>

#include "Design.h"
#include "document/PagePainter.h"
#include "document/Paper.h"
#include "platform/FontNames.h"

namespace {

constexpr int kPreviewSide = 400;
constexpr int kProofSide = 1400;

// As paper shows it.
QImage PaintPage(const PageSetup& setup, const PageState& page, int longerSide) {
  const double scale = static_cast<double>(longerSide) / std::max(setup.width, setup.height);
  // Rounded down, or the last pixels would be half paper.
  QImage picture(static_cast<int>(setup.width * scale), static_cast<int>(setup.height * scale),
                 QImage::Format_RGB32);
  picture.fill(Qt::white);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  PaintOnPaper(painter, page, PageRect(setup), scale * kUnitsPerInch, QSizeF(picture.size()), false);
  return picture;
}

bool Proof(const TemplateEntry& entry, const QDir& folder) {
  const DocumentContents contents = entry.draw().Finish();
  bool isGood = true;
  for (size_t i = 0; i < contents.pages.size(); ++i)
    isGood &= PaintPage(contents.setup, *contents.pages[i].state, kProofSide)
                  .save(folder.filePath(QStringLiteral("%1 %2.png").arg(entry.name).arg(i + 1)));
  return isGood;
}

bool Make(const TemplateEntry& entry) {
  constexpr int kSmallest = 0;  // the least quality packs a PNG best
  const QString folder = QStringLiteral(TAVORIN_TEMPLATES "/") + QString::fromLatin1(entry.folder);
  const QString path = folder + u'/' + QString::fromUtf8(entry.name);
  const DocumentContents contents = entry.draw().Finish();
  const bool isWritten = QDir().mkpath(folder) &&
                         SaveDocumentFile(contents, path + QStringLiteral(".ktf")).isEmpty() &&
                         PaintPage(contents.setup, *contents.pages.front().state, kPreviewSide)
                             .save(path + QStringLiteral(".png"), "PNG", kSmallest);
  if (!isWritten) std::fprintf(stderr, "Can't write %s\n", qPrintable(path));
  return isWritten;
}

}  // namespace

int main(int argc, char** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  ChooseFontsAlike();
  QGuiApplication application(argc, argv);
  const QString word = application.arguments().value(1), proofs = application.arguments().value(2);
  bool isGood = true;
  for (const TemplateEntry& entry : TemplateEntries())
    if (QString::fromUtf8(entry.name).contains(word, Qt::CaseInsensitive))
      isGood &= proofs.isEmpty() ? Make(entry) : Proof(entry, proofs);
  return isGood ? 0 : 1;
}
