#include "view/Workspace.h"

#include <QObject>
#include <QScopedValueRollback>

#include "document/Document.h"
#include "document/EditStep.h"
#include "platform/Attempt.h"

Page& Workspace::ActivePage() { return Document().ActivePage(); }

void Workspace::Try(const std::function<void()>& work) {
  const QScopedValueRollback tries(m_tries, m_tries + 1);
  const QString reason = Attempt([&] {
    try {
      work();
    } catch (const NowhereToAdd&) {
      ShowStatus(QObject::tr("Nothing was added: all layers are hidden or locked."));
    }
  });
  if (reason.isEmpty()) return;
  // The next failure may be the last.
  Document().SecureUnsavedWork();
  Tell(QObject::tr("Nothing was changed: %1.").arg(reason));
}
