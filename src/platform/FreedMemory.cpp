#include "platform/FreedMemory.h"

#include <malloc.h>

void GiveBackFreedMemory() {
#ifndef __SANITIZE_ADDRESS__  // It has memory of its own, and two threads at once don't survive the call.
  malloc_trim(0);
#endif
}
