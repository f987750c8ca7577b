#pragma once

#include <QDialog>

#include "controls/ThumbnailList.h"

class NumberBox;
class QLineEdit;
class Workspace;

// Makes moving pictures out of picture files, one after the other while it is open.
class CAnimatedGIFDlg final : public QDialog {
  Q_OBJECT

public:
  static void ShowFor(Workspace& workspace);

  // Escape asks first while the pictures wait to be made one; the button means it.
  void reject() override;

private:
  explicit CAnimatedGIFDlg(Workspace& workspace);

  void Add();
  void Remove();
  // By −1 or 1 place.
  void Move(int way);
  void ChooseTarget();
  void Generate();
  void ShowFrames(int chosen);
  void UpdateButtons();

  Workspace& m_workspace;
  QStringList m_frames;
  // What the last file was made of.
  QStringList m_made;
  // The target that the user has already agreed to replace.
  QString m_confirmed;
  ThumbnailList* m_list;
  QLineEdit* m_target;
  NumberBox* m_delay;
};
