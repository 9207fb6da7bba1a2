/*
 * Computes an MD5 digest with a single OpenSSL call, keeping no state.
 */
#include "Game/Runtime/Md5.h"

#include <openssl/evp.h>

void md5(const unsigned char* data, size_t length, unsigned char* digest)
{
    EVP_Digest(data, length, digest, nullptr, EVP_md5(), nullptr);
}
