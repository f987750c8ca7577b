#pragma once

#include <vector>

#include <QDialog>

#include "document/Templates.h"

class QListWidget;
class QPushButton;

// The gallery of templates: categories on the left, previews of the chosen one on the right.
class CTemplateDlg final : public QDialog {
  Q_OBJECT

public:
  explicit CTemplateDlg(QWidget* parent);

  // Empty while nothing is chosen.
  QString TemplatePath() const;

private:
  void FillCategories();
  void FillPreviews(int category);

  QListWidget* m_categories;
  QListWidget* m_previews;
  QPushButton* m_ok;
  std::vector<Template> m_templates;
};
