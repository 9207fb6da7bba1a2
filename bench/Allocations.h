#pragma once

#include <cstddef>

/// Every `new` of the program so far, on all threads.
size_t countAllocations();
