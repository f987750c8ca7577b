#pragma once

#include <QDialog>
#include <QStringList>

class QComboBox;
class QListWidget;

// The days that calendars mark, each as "January-1".
class CCalendarPublicHolidayDlg final : public QDialog {
  Q_OBJECT

public:
  // False when the user cancels.
  static bool Edit(QWidget* parent, const QStringList& monthNames, QStringList& holidays);

private:
  CCalendarPublicHolidayDlg(QWidget* parent, const QStringList& monthNames, const QStringList& holidays);
  void Add();
  void Delete();

  QComboBox* m_month;
  QComboBox* m_day;
  QListWidget* m_holidays;
};
