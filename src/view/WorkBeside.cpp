#include "view/WorkBeside.h"

#include <QApplication>
#include <QHBoxLayout>
#include <QLabel>
#include <QMainWindow>
#include <QMessageBox>
#include <QPointer>
#include <QProgressBar>
#include <QStatusBar>
#include <QThread>
#include <QTimer>
#include <QToolButton>

#include "controls/BusyMouse.h"
#include "platform/Attempt.h"
#include "platform/FreedMemory.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

const QString kName = QStringLiteral("WorkBeside");

QStatusBar& StatusBarOf(Workspace& workspace) {
  return *static_cast<QMainWindow*>(workspace.Window())->statusBar();
}

// Whether a command, a dialog, a drag or an open step has the page. Nobody asks for the mouse button: of one
// that closed a dialog the toolkit may never hear the release.
bool IsPageInUse(Workspace& workspace) {
  const CInplaceEditor* editor = CInplaceEditor::Current();
  // What is being typed is stored before anything else happens.
  const bool isTyped = editor && editor->Typed().IsShown();
  return workspace.IsTrying() || QApplication::activeModalWidget() || workspace.View().IsPressed() ||
         (workspace.ActivePage().HasOpenStep() && !isTyped);
}

// What the thread and the window share. It may outlive the window.
struct SharedWork {
  Progress progress;
  QString reason;
};

// The work's place in the status bar. It goes when the work is done. When the window goes sooner, only what
// the user made is still brought to its end.
class WorkPart final : public QWidget {
public:
  WorkPart(Workspace& workspace, const QString& name, const std::function<QString(Progress&)>& work,
           std::function<void(const QString& reason)> done, AtClosing atClosing)
      : m_workspace(workspace),
        m_atClosing(atClosing),
        m_done(std::move(done)),
        m_thread(QThread::create([shared = m_shared, work] {
          const QString failure = Attempt([&] { shared->reason = work(shared->progress); });
          if (!failure.isEmpty()) shared->reason = failure;
          GiveBackFreedMemory();
        })) {
    setObjectName(kName);
    auto* layout = new QHBoxLayout(this);
    layout->setContentsMargins({});
    auto* label = new QLabel;
    label->setTextFormat(Qt::PlainText);
    label->setText(name);
    layout->addWidget(label);
    m_bar = new QProgressBar;
    m_bar->setMaximumWidth(120);
    m_bar->setRange(0, 0);
    layout->addWidget(m_bar);
    auto* cancel = new QToolButton;
    cancel->setText(QObject::tr("Cancel"));
    cancel->setAutoRaise(true);
    layout->addWidget(cancel);
    // A part that changes the status bar's height brings back the others while a message is shown.
    setFixedHeight(fontMetrics().height());
    connect(cancel, &QToolButton::clicked, this, [this, cancel] {
      cancel->setEnabled(false);
      m_progress.Cancel();
      // Some work ends only after a while. Nobody waits for it any more.
      if (!m_progress.IsCancelled()) return;
      m_update.stop();
      hide();
    });
    hide();
    m_update.callOnTimeout(this, [this] { ShowProgress(); });
    connect(m_thread.get(), &QThread::finished, this, [this] { FinishWhenFree(); });
  }
  ~WorkPart() override {
    constexpr int kPatience = 3000;
    if (m_atClosing != AtClosing::Wait) m_progress.Cancel();
    if (!m_progress.IsCancelled()) m_thread->wait();
    if (m_thread->wait(kPatience)) return;
    // A drive that doesn't answer may hold the thread for good. The program ends without it.
    QThread* thread = m_thread.release();
    connect(thread, &QThread::finished, thread, &QObject::deleteLater);
  }

  void Start() {
    constexpr int kSecond = 1000;
    m_thread->start();
    m_update.start(kSecond);
  }
  void WaitForEnd() {
    if (m_progress.IsCancelled()) return;
    WithBusyMouse([this] { m_thread->wait(); });
    Finish();
  }
  AtClosing WhenClosing() const { return m_progress.IsCancelled() ? AtClosing::Cancel : m_atClosing; }

private:
  void ShowProgress() {
    constexpr int kPause = 100;
    m_update.start(kPause);
    show();
    if (const double share = m_progress.Share(); share >= 0) {
      m_bar->setRange(0, 100);
      m_bar->setValue(static_cast<int>(share * 100));
    }
  }
  // What follows may edit the page, which would take it away from the dialog or drag that has it now.
  void FinishWhenFree() {
    constexpr int kPause = 100;
    if (!m_progress.IsCancelled() && IsPageInUse(m_workspace))
      QTimer::singleShot(kPause, this, [this] { FinishWhenFree(); });
    else
      Finish();
  }
  void Finish() {
    if (std::exchange(m_isFinished, true)) return;
    m_update.stop();
    hide();
    // Others may wait for the next work while this one still tells how it went.
    setObjectName(QString());
    deleteLater();
    if (m_progress.IsCancelled()) return;
    // While it shows a message, this part may go.
    const auto done = m_done;
    const QString reason = m_shared->reason;
    done(reason);
  }

  Workspace& m_workspace;
  const AtClosing m_atClosing;
  const std::shared_ptr<SharedWork> m_shared = std::make_shared<SharedWork>();
  Progress& m_progress = m_shared->progress;
  bool m_isFinished = false;
  const std::function<void(const QString& reason)> m_done;
  QProgressBar* m_bar = nullptr;
  QTimer m_update;
  std::unique_ptr<QThread> m_thread;
};

std::vector<QPointer<WorkPart>> PartsOf(Workspace& workspace, AtClosing which) {
  std::vector<QPointer<WorkPart>> parts;
  for (QWidget* widget : StatusBarOf(workspace).findChildren<QWidget*>(kName))
    if (auto* part = static_cast<WorkPart*>(widget); part->WhenClosing() == which) parts.emplace_back(part);
  return parts;
}

}  // namespace

void WorkBeside(Workspace& workspace, const QString& name, std::function<QString(Progress&)> work,
                std::function<void(const QString& reason)> done, AtClosing atClosing) {
  // What follows may change the page, as a command does.
  const auto finish = [&workspace, done = std::move(done)](const QString& reason) {
    const CInplaceEditor::Pause typing;
    workspace.Try([&] { done(reason); });
  };
  auto* part = new WorkPart(workspace, name, work, finish, atClosing);
  // So does a new one, whatever its height.
  StatusBarOf(workspace).clearMessage();
  StatusBarOf(workspace).addPermanentWidget(part);
  part->Start();
}

void FinishWorkBeside(Workspace& workspace, AtClosing which) {
  // What follows one may show a message, and others end meanwhile.
  for (const QPointer<WorkPart>& part : PartsOf(workspace, which))
    if (part) part->WaitForEnd();
}

bool MayEndWorkBeside(Workspace& workspace) {
  if (PartsOf(workspace, AtClosing::Ask).empty()) return true;
  const auto answer =
      QMessageBox::question(workspace.Window(), QObject::tr("Tavorin"),
                            QObject::tr("Files are still being written. Wait for them?"),
                            QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel, QMessageBox::Yes);
  if (answer == QMessageBox::Yes) FinishWorkBeside(workspace, AtClosing::Ask);
  return answer != QMessageBox::Cancel;
}

void WaitForWorkBeside(Workspace& workspace) {
  for (const AtClosing which : {AtClosing::Cancel, AtClosing::Ask, AtClosing::Wait})
    FinishWorkBeside(workspace, which);
  while (StatusBarOf(workspace).findChild<QWidget*>(kName))
    QApplication::processEvents(QEventLoop::WaitForMoreEvents);
}
