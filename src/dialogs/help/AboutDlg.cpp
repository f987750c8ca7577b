#include "dialogs/help/AboutDlg.h"

#include <QDialog>
#include <QDialogButtonBox>
#include <QLabel>
#include <QVBoxLayout>

#include "platform/Version.h"
#include "view/Workspace.h"

void RunAbout(Workspace& workspace) {
  QDialog dialog(workspace.Window());
  dialog.setObjectName(QStringLiteral("AboutDlg"));
  dialog.setWindowTitle(QObject::tr("About Tavorin"));
  auto* picture = new QLabel;
  picture->setPixmap(dialog.windowIcon().pixmap(64));
  auto* buttons = new QDialogButtonBox;
  buttons->addButton(QObject::tr("Close"), QDialogButtonBox::AcceptRole);
  QObject::connect(buttons, &QDialogButtonBox::accepted, &dialog, &QDialog::accept);
  auto* layout = new QVBoxLayout(&dialog);
  layout->setContentsMargins(40, 20, 40, 12);
  layout->setSpacing(12);
  layout->addWidget(picture, 0, Qt::AlignHCenter);
  layout->addWidget(new QLabel(QObject::tr("Tavorin %1").arg(ProgramVersion())), 0, Qt::AlignHCenter);
  layout->addWidget(buttons, 0, Qt::AlignHCenter);
  dialog.exec();
}
