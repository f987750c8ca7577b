#include <QApplication>

#include "app/MainFrame.h"

int main(int argc, char** argv) {
  QApplication application(argc, argv);
  QApplication::setApplicationName(QStringLiteral("Tavorin"));
  CMainFrame frame;
  const QStringList arguments = QApplication::arguments();
  if (arguments.size() > 1) frame.OpenDocumentFile(arguments[1]);
  frame.showMaximized();
  return QApplication::exec();
}
