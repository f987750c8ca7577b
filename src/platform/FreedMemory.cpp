#include "platform/FreedMemory.h"

#include <malloc.h>

void GiveBackFreedMemory() { malloc_trim(0); }
