#include "commands/CommandTexts.h"

#include <QObject>

#include "commands/PageKeys.h"

QString PlainText(QString menuText) {
  if (menuText.endsWith(QLatin1String("..."))) menuText.chop(3);
  for (qsizetype at = 0; (at = menuText.indexOf(u'&', at)) >= 0; ++at) menuText.remove(at, 1);
  return menuText.trimmed();
}

QString CommandName(const Command& command) { return PlainText(QObject::tr(command.text)); }

static bool SaysWhyDisabled(const Command& command, bool isEnabled) {
  return !isEnabled && *command.whyDisabled;
}

// After a line break some prompts have another name, which the toolbars of old showed.
QString CommandPrompt(const Command& command, bool isEnabled) {
  return QObject::tr(SaysWhyDisabled(command, isEnabled) ? command.whyDisabled : command.prompt)
      .section(u'\n', 0, 0);
}

QString CommandToolTip(const Command& command, bool isEnabled) {
  if (SaysWhyDisabled(command, isEnabled))
    return CommandName(command) + u'\n' + CommandPrompt(command, isEnabled);
  const QString key = CommandKey(command);
  return key.isEmpty() ? CommandName(command) : QStringLiteral("%1 (%2)").arg(CommandName(command), key);
}

QList<QKeySequence> CommandShortcuts(const Command& command) {
  // An empty text would give one empty key.
  return *command.keys ? QKeySequence::listFromString(QString::fromLatin1(command.keys))
                       : QList<QKeySequence>();
}

QString CommandKey(const Command& command) {
  const QList<QKeySequence> shortcuts = CommandShortcuts(command);
  const QKeySequence key = shortcuts.isEmpty()
                               ? command.pageKey.key ? SequenceOf(command.pageKey) : QKeySequence()
                               : shortcuts.first();
  return key.toString(QKeySequence::NativeText);
}
