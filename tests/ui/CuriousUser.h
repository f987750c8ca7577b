#pragma once

#include <random>

#include <QEventLoop>

#include "app/MainFrame.h"

class QFileDialog;

// Somebody who tries everything that there is: tools, commands, panes and dialogs, whatever can be clicked or
// typed into, in any order, also while a dialog is open or a text is being typed. Works in the event loop, as
// people do. The same seed does the same.
class CuriousUser final : public QObject {
public:
  // Files are read from and written to that folder.
  CuriousUser(CMainFrame& frame, const QString& folder, unsigned seed);

  void Work(int actions);

private:
  void Next();
  void Act();
  // Closes what is open, one window at a time.
  void Leave();

  int Random(int count) { return static_cast<int>(m_random() % static_cast<unsigned>(count)); }
  template <class List>
  auto OneOf(const List& list) {
    return list[static_cast<size_t>(Random(static_cast<int>(list.size())))];
  }
  QString AnyText();
  QPoint AnyPlaceIn(const QWidget& widget);

  void UseMouseOnPage();
  void ChooseTool();
  void RunCommand();
  void SelectSome();
  // Locks, hides, shows and opens layers.
  void ChangeLayers();
  void TypeText();
  void KeepDocumentSmall();

  void UseDialog(QWidget& dialog);
  void ChooseFile(QFileDialog& dialog);
  // Some part of a window, by mouse or keys as its kind asks for.
  void UseSomethingIn(QWidget& window);
  void Use(QWidget& part);

  CMainFrame& m_frame;
  const QString m_folder;
  std::mt19937 m_random;
  int m_left = 0;
  QEventLoop m_loop;
};
