#include "platform/Version.h"

QString ProgramVersion() { return QStringLiteral(TAVORIN_VERSION); }
