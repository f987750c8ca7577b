#include "dialogs/image/AnimatedGIFDlg.h"

#include <limits>

#include <QFileDialog>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>

#include "controls/BusyMouse.h"
#include "controls/Messages.h"
#include "controls/NumberBox.h"
#include "dialogs/document/DocumentFileDialogs.h"
#include "platform/FileReplacement.h"
#include "platform/GifAnimationWriter.h"
#include "platform/Picture.h"
#include "view/FileDrop.h"
#include "view/Workspace.h"

namespace {

constexpr FileFormat kFormats[] = {{"GIF File", "gif"}};

}  // namespace

void CAnimatedGIFDlg::ShowFor(Workspace& workspace) { CAnimatedGIFDlg(workspace).exec(); }

CAnimatedGIFDlg::CAnimatedGIFDlg(Workspace& workspace)
    : QDialog(workspace.Window()),
      m_workspace(workspace),
      m_list(new ThumbnailList({100, 100})),
      m_target(new QLineEdit),
      m_delay(new NumberBox) {
  setWindowTitle(tr("Animated GIF Generator"));
  resize(720, 420);
  m_list->setObjectName(QStringLiteral("1917"));
  m_target->setObjectName(QStringLiteral("1133"));
  m_target->setAccessibleName(tr("Target GIF File:"));
  m_delay->setObjectName(QStringLiteral("1925"));
  m_delay->setAccessibleName(tr("Delay:"));
  m_delay->setDecimals(0);
  // The file keeps it in hundredths of a second.
  m_delay->setRange(10, 10 * std::numeric_limits<quint16>::max());
  m_delay->setValue(50);
  m_delay->setSuffix(tr(" ms"));
  auto* layout = new QGridLayout(this);
  layout->addWidget(m_list, 0, 0, 6, 3);
  const auto addButton = [&](const QString& text, int id, int row, int column, auto run) {
    auto* button = new QPushButton(text);
    button->setObjectName(QString::number(id));
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, run);
    layout->addWidget(button, row, column);
  };
  addButton(tr("Add"), 33060, 0, 3, [this] { Add(); });
  addButton(tr("Remove"), 1918, 1, 3, [this] { Remove(); });
  addButton(tr("Move Up"), 1919, 2, 3, [this] { Move(-1); });
  addButton(tr("Move Down"), 1920, 3, 3, [this] { Move(1); });
  layout->setRowStretch(4, 1);
  layout->addWidget(new QLabel(tr("Target GIF File:")), 6, 0);
  layout->addWidget(m_target, 6, 1, 1, 2);
  addButton(QStringLiteral("..."), 1922, 6, 3, [this] { ChooseTarget(); });
  layout->addWidget(new QLabel(tr("Delay:")), 7, 0);
  layout->addWidget(m_delay, 7, 1);
  addButton(tr("Generate"), 1924, 7, 2, [this] { Generate(); });
  addButton(tr("Close"), 2, 7, 3, [this] { done(Rejected); });
  connect(m_target, &QLineEdit::textChanged, this, [this] { UpdateButtons(); });
  UpdateButtons();
}

void CAnimatedGIFDlg::reject() {
  if (m_frames.isEmpty() || m_frames == m_made ||
      Ask(this, windowTitle(), tr("Give up these pictures?"), QMessageBox::No) == QMessageBox::Yes)
    QDialog::reject();
}

void CAnimatedGIFDlg::UpdateButtons() {
  findChild<QPushButton*>(QStringLiteral("1924"))
      ->setEnabled(!m_frames.isEmpty() && !m_target->text().trimmed().isEmpty());
}

void CAnimatedGIFDlg::ShowFrames(int chosen) {
  std::vector<Thumbnail> thumbnails;
  for (const QString& file : m_frames)
    thumbnails.push_back({QString::number(thumbnails.size() + 1), file, [file](QSize size) {
                            const QImage picture = Picture::Load(file).PaintView();
                            return picture.isNull()
                                       ? picture
                                       : picture.scaled(size, Qt::KeepAspectRatio, Qt::SmoothTransformation);
                          }});
  m_list->SetThumbnails(std::move(thumbnails));
  if (chosen >= 0) m_list->SetCurrent(chosen);
  UpdateButtons();
}

void CAnimatedGIFDlg::Add() {
  const QStringList files =
      QFileDialog::getOpenFileNames(this, {}, PictureFolder(),
                                    tr("All Pictures (*.png *.jpg *.jpeg *.bmp);;PNG File (*.png);;JPEG File "
                                       "(*.jpg *.jpeg);;Bitmap File (*.bmp)"));
  if (files.isEmpty()) return;
  PictureFolder() = QFileInfo(files.front()).path();
  m_frames += files;
  ShowFrames(static_cast<int>(m_frames.size()) - 1);
}

void CAnimatedGIFDlg::Remove() {
  const int chosen = m_list->Current();
  if (chosen < 0) return;
  m_frames.removeAt(chosen);
  ShowFrames(std::min(chosen, static_cast<int>(m_frames.size()) - 1));
}

void CAnimatedGIFDlg::Move(int way) {
  const int from = m_list->Current(), to = from + way;
  if (from < 0 || to < 0 || to >= m_frames.size()) return;
  m_frames.swapItemsAt(from, to);
  ShowFrames(to);
}

void CAnimatedGIFDlg::ChooseTarget() {
  const QString file = AskForFileToWrite(this, windowTitle(), m_target->text(), kFormats);
  if (file.isEmpty()) return;
  m_confirmed = file;
  m_target->setText(file);
}

void CAnimatedGIFDlg::Generate() {
  // A bare name goes beside the pictures, where people look for it.
  const QDir folder = QFileInfo(m_frames.front()).dir();
  const QString target = folder.filePath(WithEnding(m_target->text().trimmed(), kFormats, 0));
  if (target != m_confirmed && !MayReplace(this, windowTitle(), target)) return;
  const QString problem = WithBusyMouse([&] {
    GifAnimationWriter writer((static_cast<int>(m_delay->value()) + 5) / 10);
    for (const QString& file : std::as_const(m_frames)) {
      const Picture picture = Picture::Load(file);
      if (picture.IsNull()) return tr("%1 can't be read.").arg(file);
      writer.AddFrame(picture.View());
    }
    return ReplaceFile(target, writer.Finish());
  });
  if (!problem.isEmpty()) return m_workspace.Tell(tr("Fail to create Gif file!") + u'\n' + problem);
  // The next one of that name would replace this one.
  m_confirmed.clear();
  m_made = m_frames;
  ShowMessage(this, windowTitle(), tr("%1 is ready.").arg(target), QMessageBox::Information);
}
