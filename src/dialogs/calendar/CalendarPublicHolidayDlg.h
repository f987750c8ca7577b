#pragma once

#include <QDialog>

#include "platform/Holidays.h"

class QComboBox;
class QListWidget;

// The days that calendars mark, each as "January-1" with the calendar's own month.
class CCalendarPublicHolidayDlg final : public QDialog {
  Q_OBJECT

public:
  // False when the user cancels.
  static bool Edit(QWidget* parent, const QStringList& monthNames, std::vector<Holiday>& holidays);

private:
  CCalendarPublicHolidayDlg(QWidget* parent, const QStringList& monthNames,
                            const std::vector<Holiday>& holidays);
  void AddDay(const Holiday& holiday);
  void Add();
  void Delete();

  const QStringList m_monthNames;
  QComboBox* m_month;
  QComboBox* m_day;
  QListWidget* m_holidays;
};
