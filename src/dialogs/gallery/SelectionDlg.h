#pragma once

#include <optional>

#include <QDialog>

#include "controls/ThumbnailList.h"

struct SampleGroup {
  QString name;
  std::vector<Thumbnail> samples;
};

struct SampleChoice {
  int group = 0;
  int sample = 0;
};

// One sample out of several groups.
class CSelectionDlg final : public QDialog {
  Q_OBJECT

public:
  // Nothing when the user cancels.
  static std::optional<SampleChoice> Choose(QWidget* parent, const QString& title, QSize pictureSize,
                                            std::vector<SampleGroup> groups);

private:
  CSelectionDlg(QWidget* parent, const QString& title, QSize pictureSize, std::vector<SampleGroup> groups);
  void ShowGroup(int group);

  const std::vector<SampleGroup> m_groups;
  int m_group = 0;
  ThumbnailList* m_list;
};
