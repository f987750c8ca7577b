#include "platform/Identifiers.h"

#include <QUuid>

QString MakeObjectId() {
  QString id = QUuid::createUuid().toString();
  // The toolkit's own capitals would take longer than all else, and every object has one.
  for (QChar& sign : id)
    if (sign >= u'a' && sign <= u'f') sign = QChar(sign.unicode() - (u'a' - u'A'));
  // Of the first field only four digits are always written.
  while (id[1] == u'0' && id.indexOf(u'-') > 5) id.remove(1, 1);
  return id;
}
