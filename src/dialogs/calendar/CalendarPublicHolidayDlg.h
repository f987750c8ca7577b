#pragma once

#include <QDialog>

#include "platform/Holidays.h"

class QComboBox;
class QListWidget;

// The days that calendars mark, each as "January-1" with the calendar's own month.
class CCalendarPublicHolidayDlg final : public QDialog {
  Q_OBJECT

public:
  // Shows the first of several lists. What is added or deleted there comes to all of them, or goes. False
  // when the user cancels.
  static bool Edit(QWidget* parent, const QStringList& monthNames, std::vector<std::vector<Holiday>>& each);

private:
  CCalendarPublicHolidayDlg(QWidget* parent, const QStringList& monthNames,
                            const std::vector<std::vector<Holiday>>& each);
  void accept() override;
  void Add();
  void Delete();

  const QStringList m_monthNames;
  std::vector<std::vector<Holiday>> m_each;
  QComboBox* m_month;
  QComboBox* m_day;
  QListWidget* m_holidays;
  // A day is chosen that wasn't added yet: OK means it, too.
  bool m_isChosen = false;
};
