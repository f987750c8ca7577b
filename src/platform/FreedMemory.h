#pragma once

// Gives back to the system what is free now: the C library would keep it for each thread that decoded a
// photo. Takes up to a few hundredths of a second, so it is for the end of long work and other threads than
// the window's.
void GiveBackFreedMemory();
