#pragma once

#include <QDialog>

#include "document/Recovery.h"

class QListWidget;

// Names the work that was not saved when the program ended, and lets the user go on with one document.
// Closing it leaves everything for the next start.
class RecoveryDlg final : public QDialog {
  Q_OBJECT

public:
  // What the user decided, as the result of exec().
  enum Answer { Later = Rejected, Open = Accepted, SetAside };

  RecoveryDlg(const std::vector<RecoverableCopy>& copies, QWidget* parent);

  // Its place among the copies.
  int Chosen() const;

private:
  QListWidget* m_list;
};
