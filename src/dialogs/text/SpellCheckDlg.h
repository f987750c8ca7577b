#pragma once

#include <QDialog>
#include <QSet>

#include "document/SpellingWalk.h"
#include "platform/Speller.h"

class QLabel;
class QLineEdit;
class QListWidget;
class QMenu;
class QPushButton;
class Workspace;

// Shows the words of the page that may be wrong, one after another, with what they could mean.
class CSpellCheckDlg final : public QDialog {
  Q_OBJECT

public:
  CSpellCheckDlg(Workspace& workspace, std::unique_ptr<Speller> speller);
  // Opens when the dictionary is read.
  static void ShowFor(Workspace& workspace);

protected:
  void showEvent(QShowEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;

private:
  void ShowNext();
  void Change(bool all);
  // Goes on; with `always` the word counts as right until the dialog closes.
  void Ignore(bool always);
  void Learn();
  QMenu* MakeOptions();
  void EditOwnWords();

  Workspace& m_workspace;
  const std::unique_ptr<Speller> m_speller;
  SpellingWalk m_walk;
  QSet<QString> m_ignored;
  SpellingPlace m_place;
  // What the user had selected when it opened.
  const Selection m_firstSelected;

  QLabel* m_context;
  QLineEdit* m_word;
  QListWidget* m_suggestions;
  QPushButton* m_close;
  std::vector<QPushButton*> m_buttons;
};
