/// Bytes to other bytes and back. What can't be read throws CodecError.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct CodecError : std::runtime_error {
  using runtime_error::runtime_error;
};

/// The standard alphabet, padded, without line breaks.
std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);

std::string Gzip(std::string_view bytes);
/// A result larger than `most` is refused: a few bytes can claim to hold gigabytes.
std::string Gunzip(std::string_view bytes, size_t most = size_t(256) << 20);

/// AES-CBC with PKCS#7 padding; the key has 16, 24 or 32 bytes, the vector 16.
std::string Encrypt(std::string_view plain, std::string_view key, std::string_view vector);
std::string Decrypt(std::string_view cipher, std::string_view key, std::string_view vector);

std::string Md5(std::string_view bytes);     // 16 bytes
std::string Sha256(std::string_view bytes);  // 32 bytes
std::string ToHex(std::string_view bytes);   // lower case

/// For secrets: nobody can guess them, and no seed repeats them.
std::string RandomBytes(size_t count);

}  // namespace Engine
