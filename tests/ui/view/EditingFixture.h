#pragma once

#include <QTimer>

#include "ViewFixture.h"
#include "view/Command.h"

// Answers whatever asks or tells with Cancel.
class CancelsDialogs {
public:
  using Look = std::function<void(const QWidget& dialog)>;
  // Before one goes, the test may look at it.
  explicit CancelsDialogs(Look look = [](const QWidget&) {});
  // Also those that don't wait for an answer. True when there was any dialog since the last call.
  bool CloseAll();

private:
  void Close(QWidget& dialog);

  Look m_look;
  bool m_hasClosed = false;
  QTimer m_timer;
};

// A page with something for every command to work on.
class EditingTest : public ViewTest {
protected:
  // Every kind of object that there is, some of them grouped, clipped, blended or locked.
  void FillPage();
  // Those of the groups that work on the page, not on files, pages or windows.
  static std::vector<const Command*> EditingCommands();
  static std::vector<const Command*> EditingCommands(std::span<const Command> group);
  // All that a file would keep of the page: finds also what was changed behind the page's back.
  static QByteArray BytesOf(const std::shared_ptr<const PageState>& state);

  std::vector<ObjectId> m_ids;
};
