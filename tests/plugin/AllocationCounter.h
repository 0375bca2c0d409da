#pragma once

// How often this thread has taken or released memory so far.
long CountAllocations();
