/*
 * Wraps OpenSSL and zlib so that bytes go in and come out as strings. No state outlives a call.
 * Both directions of AES run through RunCipher, and both digests through Digest. Base64, gzip and
 * AES turn a failure reported by the library into a CodecError, so that a half-finished result is
 * not returned.
 */
#include "engine/codecs/codecs.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <random>

namespace Engine {

static const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
static unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// ---- base64

std::string ToBase64(std::string_view bytes) {
  // Every three bytes become four digits, and a begun group counts in full: 4 bytes give (4 + 2) /
  // 3 * 4 = 8.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // OpenSSL ends it with a zero
  EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()));
  text.pop_back();
  return text;
}

static bool IsBase64Digit(char c) {
  static constexpr auto digits = [] {
    std::array<bool, 256> all{};
    for (char digit : std::string_view("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/"))
      all[uint8_t(digit)] = true;
    return all;
  }();
  return digits[uint8_t(c)];
}

std::string FromBase64(std::string_view text) {
  size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
  // EVP_DecodeBlock skips blanks around the text by itself, so the digits are checked here. A "="
  // anywhere but at the end is no digit and fails too.
  bool isClean = std::all_of(text.begin(), text.end() - padding, IsBase64Digit);
  if (text.size() % 4 != 0 || !isClean) throw CodecError("not base64");
  std::string bytes(text.size() / 4 * 3, '\0');
  if (!text.empty() && EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size())) < 0) throw CodecError("not base64");
  // The decoder turns padding into zero bytes: "TQ==" gives three bytes, of which two are cut off.
  bytes.resize(bytes.size() - padding);
  return bytes;
}

// ---- gzip

constexpr int gzipWindow = 15 + 16;

// The 16 in gzipWindow asks zlib for a gzip header and trailer in place of its own; 15 is the
// largest window.
std::string Gzip(std::string_view bytes) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK)
    throw CodecError("out of memory");
  // deflateBound is the most that the result can take, so a single call with Z_FINISH has room to
  // end the stream.
  std::string packed(deflateBound(&stream, bytes.size()), '\0');
  stream.next_in = const_cast<unsigned char*>(Bytes(bytes));
  stream.avail_in = uInt(bytes.size());
  stream.next_out = Bytes(packed);
  stream.avail_out = uInt(packed.size());
  int result = deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  // Stands before the check, so that the state is freed when that throws.
  deflateEnd(&stream);
  if (result != Z_STREAM_END) throw CodecError("could not compress");
  return packed;
}

// Unpacks in blocks of 64 KB and checks the size after each, so the text grows past `most` by one
// block at the utmost before it is refused.
std::string Gunzip(std::string_view bytes, size_t most) {
  z_stream stream{};
  if (inflateInit2(&stream, gzipWindow) != Z_OK) throw CodecError("out of memory");
  // Frees the state on every way out, the throws in the loop included.
  struct Cleanup {
    z_stream& stream;
    ~Cleanup() { inflateEnd(&stream); }
  } cleanup{stream};
  stream.next_in = const_cast<unsigned char*>(Bytes(bytes));
  stream.avail_in = uInt(bytes.size());
  std::string plain;
  char block[1 << 16];
  for (int result = Z_OK; result != Z_STREAM_END;) {
    stream.next_out = reinterpret_cast<unsigned char*>(block);
    stream.avail_out = sizeof(block);
    result = inflate(&stream, Z_NO_FLUSH);
    // Input that stops too early ends here as well: with nothing left to read inflate reports
    // Z_BUF_ERROR, and the loop can't run on for ever.
    if (result != Z_OK && result != Z_STREAM_END) throw CodecError("damaged or cut gzip data");
    plain.append(block, sizeof(block) - stream.avail_out);
    if (plain.size() > most) throw CodecError("gzip data larger than allowed");
  }
  return plain;
}

// ---- AES

static const EVP_CIPHER* CipherFor(std::string_view key, std::string_view vector) {
  if (vector.size() != 16) throw CodecError("an initialisation vector has 16 bytes");
  // The length of the key alone chooses the variant.
  if (key.size() == 16) return EVP_aes_128_cbc();
  if (key.size() == 24) return EVP_aes_192_cbc();
  if (key.size() == 32) return EVP_aes_256_cbc();
  throw CodecError("a key has 16, 24 or 32 bytes");
}

static std::string RunCipher(std::string_view input, std::string_view key, std::string_view vector, int encrypt) {
  const EVP_CIPHER* kind = CipherFor(key, vector);
  std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  // Padding adds 1 to 16 bytes, a whole block if the input already fills its last one: 16 bytes
  // become 32.
  std::string output(input.size() + 32, '\0');
  int length = 0, rest = 0;
  // Each step runs only if the one before worked. The final one writes its block behind the
  // `length` bytes that are already there.
  bool worked = EVP_CipherInit_ex(cipher.get(), kind, nullptr, Bytes(key), Bytes(vector), encrypt) &&
                EVP_CipherUpdate(cipher.get(), Bytes(output), &length, Bytes(input), int(input.size())) &&
                EVP_CipherFinal_ex(cipher.get(), Bytes(output) + length, &rest);
  // When decrypting, the final step checks the padding, which is where a wrong key usually shows.
  if (!worked) throw CodecError(encrypt ? "could not encrypt" : "wrong key or damaged data");
  output.resize(size_t(length + rest));
  return output;
}

std::string Encrypt(std::string_view plain, std::string_view key, std::string_view vector) {
  return RunCipher(plain, key, vector, 1);
}
std::string Decrypt(std::string_view cipher, std::string_view key, std::string_view vector) {
  return RunCipher(cipher, key, vector, 0);
}

// ---- digests

static std::string Digest(std::string_view bytes, const EVP_MD* kind) {
  std::string digest(size_t(EVP_MD_get_size(kind)), '\0');
  EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), nullptr, kind, nullptr);
  return digest;
}
std::string Md5(std::string_view bytes) { return Digest(bytes, EVP_md5()); }
std::string Sha256(std::string_view bytes) { return Digest(bytes, EVP_sha256()); }

std::string ToHex(std::string_view bytes) {
  std::string text;
  // The upper half comes first, so 10 becomes "0a". As unsigned char a byte above 127 can't give a
  // negative index.
  for (unsigned char byte : bytes) text += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
  return text;
}

std::string RandomBytes(size_t count) {
  std::random_device device;
  std::string bytes(count, 0);
  for (char& byte : bytes) byte = char(device());
  return bytes;
}

}  // namespace Engine
