#pragma once

#include <QtGlobal>

// What random tests begin with: always the same, but where tools/sessions tries others.
inline unsigned FirstSeed() {
  return qEnvironmentVariableIsSet("TAVORIN_SEED") ? qEnvironmentVariable("TAVORIN_SEED").toUInt() : 1;
}
