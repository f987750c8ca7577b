#pragma once

#include <QDialog>

#include "controls/Form.h"
#include "document/FindInDocument.h"

class Workspace;

// Finds and replaces words in the document's texts. It stays open beside the page, and the search goes on
// after it is closed.
class CSearchPhotoDialog final : public QDialog {
  Q_OBJECT

public:
  // The window's one, with empty fields.
  static void ShowFor(Workspace& workspace);
  // From the last match on. Nothing happens before the first search.
  static void FindNext(Workspace& workspace);

private:
  explicit CSearchPhotoDialog(Workspace& workspace);
  FindSettings TakeSettings() const;
  void ChooseDefault();
  void OnFindReplace();
  void OnFindNext();
  void Remember(const FindSettings& settings);
  void Show(const TextPlace& found);
  void ShowReplaced(const FindInDocument::Replaced& replaced);

  Workspace& m_workspace;
  Form<FindSettings>* m_form;
  FindInDocument m_search;
  // What was looked for last, and where somebody was writing afterwards.
  QString m_wanted;
  TextPlace m_written;
};
