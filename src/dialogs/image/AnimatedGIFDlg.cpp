#include "dialogs/image/AnimatedGIFDlg.h"

#include <QFileDialog>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QSpinBox>

#include "controls/BusyMouse.h"
#include "platform/FileReplacement.h"
#include "platform/GifAnimationWriter.h"
#include "platform/Picture.h"
#include "view/Workspace.h"

void CAnimatedGIFDlg::ShowFor(Workspace& workspace) { CAnimatedGIFDlg(workspace).exec(); }

CAnimatedGIFDlg::CAnimatedGIFDlg(Workspace& workspace)
    : QDialog(workspace.Window()),
      m_workspace(workspace),
      m_list(new ThumbnailList({100, 100})),
      m_target(new QLineEdit),
      m_delay(new QSpinBox) {
  setWindowTitle(tr("Animated GIF Generator"));
  resize(720, 420);
  m_list->setObjectName(QStringLiteral("1917"));
  m_target->setObjectName(QStringLiteral("1133"));
  m_delay->setObjectName(QStringLiteral("1925"));
  m_delay->setRange(10, 1000);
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
  addButton(tr("Close"), 2, 7, 3, [this] { reject(); });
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
}

void CAnimatedGIFDlg::Add() {
  const QStringList files = QFileDialog::getOpenFileNames(
      this, {}, {}, QStringLiteral("PNG File (*.png);;JPEG File (*.jpg *.jpeg);;Bitmap File (*.bmp)"));
  if (files.isEmpty()) return;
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
  QString file = QFileDialog::getSaveFileName(this, {}, m_target->text(), QStringLiteral("GIF File (*.gif)"));
  if (file.isEmpty()) return;
  if (!file.endsWith(QLatin1String(".gif"), Qt::CaseInsensitive)) file += QLatin1String(".gif");
  m_target->setText(file);
}

void CAnimatedGIFDlg::Generate() {
  if (m_target->text().isEmpty() || m_frames.isEmpty()) return;
  QStringList missing;
  const QString reason = WithBusyMouse([&] {
    GifAnimationWriter writer((m_delay->value() + 5) / 10);
    for (const QString& file : m_frames) {
      const Picture picture = Picture::Load(file);
      if (picture.IsNull())
        missing += file;
      else
        writer.AddFrame(picture.View());
    }
    return ReplaceFile(m_target->text(), writer.Finish());
  });
  if (!reason.isEmpty()) m_workspace.Tell(tr("Fail to create Gif file!") + u'\n' + reason);
  if (!missing.isEmpty()) m_workspace.Tell(tr("These pictures can't be read:") + u'\n' + missing.join(u'\n'));
}
