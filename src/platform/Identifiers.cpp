#include "platform/Identifiers.h"

#include <QUuid>

QString MakeObjectId() {
  const QUuid id = QUuid::createUuid();
  return QString::asprintf("{%04X-%04X-%04X-%02X%02X-%02X%02X%02X%02X%02X%02X}", id.data1, id.data2, id.data3,
                           id.data4[0], id.data4[1], id.data4[2], id.data4[3], id.data4[4], id.data4[5],
                           id.data4[6], id.data4[7]);
}
