/*
 * Edits several lists of holidays at once, with the first one on show. The dialog works on its own
 * copy of the lists: Add() and Delete() keep the visible items and all of the copies in step, and
 * Edit() moves the copies back to the caller only after OK. A day picked in the boxes but not
 * added is remembered, so that accept() can add it.
 */
#include "dialogs/calendar/CalendarPublicHolidayDlg.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QGridLayout>
#include <QLabel>
#include <QListWidget>
#include <QPushButton>

namespace {

template <class Widget>
Widget* Named(Widget* widget, int id) {
  widget->setObjectName(QString::number(id));
  return widget;
}

// Stands in the order of the year, whatever the months are called.
class HolidayItem : public QListWidgetItem {
public:
  HolidayItem(const Holiday& holiday, const QStringList& monthNames)
      : QListWidgetItem(HolidayText(holiday, monthNames)), m_holiday(holiday) {}

  const Holiday& Day() const { return m_holiday; }
  bool operator<(const QListWidgetItem& other) const override {
    // The cast needs every item of the list to be a HolidayItem. Numbers are compared, month
    // first, so January 2 comes before January 10, which texts would put the other way round.
    const Holiday& day = static_cast<const HolidayItem&>(other).m_holiday;
    return std::tie(m_holiday.month, m_holiday.day) < std::tie(day.month, day.day);
  }

private:
  const Holiday m_holiday;
};

}  // namespace

CCalendarPublicHolidayDlg::CCalendarPublicHolidayDlg(QWidget* parent, const QStringList& monthNames,
                                                     const std::vector<std::vector<Holiday>>& each)
    : QDialog(parent),
      m_monthNames(monthNames),
      m_each(each),
      m_month(Named(new QComboBox, 1030)),
      m_day(Named(new QComboBox, 1444)),
      m_holidays(Named(new QListWidget, 1095)) {
  constexpr int kMostDays = 31;
  setWindowTitle(tr("Public Holidays"));
  m_month->addItems(monthNames);
  for (int day = 1; day <= kMostDays; ++day) m_day->addItem(QString::number(day));
  // From here on each new item is inserted at its place by HolidayItem's operator<, also later in
  // Add().
  m_holidays->setSortingEnabled(true);
  // Needs at least one list, even if it is empty.
  for (const Holiday& holiday : each.front()) m_holidays->addItem(new HolidayItem(holiday, monthNames));

  auto* add = Named(new QPushButton(tr("Add")), 1432);
  auto* remove = Named(new QPushButton(tr("Delete")), 1431);
  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  auto* layout = new QGridLayout(this);
  layout->addWidget(new QLabel(tr("Month:")), 0, 0);
  layout->addWidget(m_month, 0, 1);
  layout->addWidget(new QLabel(tr("Day:")), 0, 2);
  layout->addWidget(m_day, 0, 3);
  layout->addWidget(add, 0, 4);
  layout->addWidget(new QLabel(tr("Public Holidays")), 1, 0, 1, 4);
  layout->addWidget(m_holidays, 2, 0, 1, 4);
  layout->addWidget(remove, 2, 4, Qt::AlignTop);
  layout->addWidget(buttons, 3, 0, 1, 5);

  connect(add, &QPushButton::clicked, this, &CCalendarPublicHolidayDlg::Add);
  connect(remove, &QPushButton::clicked, this, &CCalendarPublicHolidayDlg::Delete);
  // The signal activated comes only from the user, not from filling the boxes, so an untouched
  // dialog adds nothing on OK.
  for (QComboBox* part : {m_month, m_day})
    connect(part, &QComboBox::activated, this, [this] { m_isChosen = true; });
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
}

// Also a day that shows: some of the lists may lack it.
void CCalendarPublicHolidayDlg::Add() {
  const Holiday holiday{m_month->currentIndex() + 1, m_day->currentIndex() + 1};
  // Asked before the loop below, which puts the day into the first list and would hide that its
  // item is still missing.
  if (std::ranges::find(m_each.front(), holiday) == m_each.front().end())
    m_holidays->addItem(new HolidayItem(holiday, m_monthNames));
  for (std::vector<Holiday>& days : m_each)
    if (std::ranges::find(days, holiday) == days.end()) days.push_back(holiday);
  m_isChosen = false;
}

void CCalendarPublicHolidayDlg::Delete() {
  // Forgets a day picked in the boxes, or OK would add it after the deletion.
  m_isChosen = false;
  // takeItem hands over ownership, and gives null when no row is current. The item must live until
  // the day is erased from all lists, since Day() refers into it.
  const std::unique_ptr<QListWidgetItem> item(m_holidays->takeItem(m_holidays->currentRow()));
  if (!item) return;
  for (std::vector<Holiday>& days : m_each) std::erase(days, static_cast<const HolidayItem&>(*item).Day());
}

void CCalendarPublicHolidayDlg::accept() {
  if (m_isChosen) Add();
  QDialog::accept();
}

bool CCalendarPublicHolidayDlg::Edit(QWidget* parent, const QStringList& monthNames,
                                     std::vector<std::vector<Holiday>>& each) {
  CCalendarPublicHolidayDlg dialog(parent, monthNames, each);
  if (dialog.exec() != Accepted) return false;
  each = std::move(dialog.m_each);
  return true;
}
