#pragma once

#include <QStringList>
#include <QTimer>

class QAbstractItemView;
class QDialog;
class QWidget;

// Somebody who changes a single field of each dialog and pane, and says OK. It is the same change whatever
// shows.
class OneFieldUser {
public:
  // Says OK at once.
  static const QString kNoField;

  OneFieldUser();

  // By its identifier. Without one it is the first field of whatever opens next.
  void ChooseField(const QString& name) { m_field = name; }
  const QString& Field() const { return m_field; }
  // All that there were since the last question.
  QStringList TakeFieldsSeen() { return std::exchange(m_seen, {}); }

  void Use(const QWidget& window);
  // Those that don't wait for an answer.
  void AnswerOpenDialogs(const QWidget& window);

private:
  void Answer(QDialog& dialog);

  QTimer m_timer;
  QString m_field;
  QStringList m_seen;
};
