#pragma once

#include <cstddef>

/// The MD5 digest of a buffer: 16 bytes. It tells a damaged download, not a forged one.
void md5(const unsigned char* data, size_t length, unsigned char* digest);
