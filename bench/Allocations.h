#pragma once

#include <cstddef>

/// Every `new` of the program so far, on all threads.
size_t countAllocations();
/// Those of the calling thread: without the stand-in server's and the painter's.
size_t countOwnAllocations();
