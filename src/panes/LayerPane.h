#pragma once

#include <optional>

#include <QLabel>
#include <QTreeWidget>

#include "document/PageState.h"
#include "panes/Pane.h"

// The layers of the active page: shown or hidden, locked or not, and which one takes new objects.
class CLayerManagerDlg final : public Pane {
  Q_OBJECT

public:
  explicit CLayerManagerDlg(Workspace& workspace);

private:
  void UpdateSoon();
  void FillLayerList();
  void OnClickLayerList(const QTreeWidgetItem& row, int column);
  void OnAdd();
  void OnDelete();
  void OnRename();
  int CurrentLayer() const;

  QLabel* m_pageName;
  QTreeWidget* m_list;
  QWidget* m_add;
  QWidget* m_duplicate;
  std::optional<PageProperties> m_shown;
  bool m_isUpdateDue = false;
};
