#include "view/Workspace.h"

#include <QObject>

#include "document/Document.h"
#include "platform/Attempt.h"

Page& Workspace::ActivePage() { return Document().ActivePage(); }

void Workspace::Try(const std::function<void()>& work) {
  const QString reason = Attempt(work);
  if (reason.isEmpty()) return;
  // The next failure may be the last.
  Document().SecureUnsavedWork();
  Tell(QObject::tr("Nothing was changed: %1.").arg(reason));
}
