/*
 * Packs and unpacks texts with the engine's base64, gzip and AES codecs. The two Aes functions
 * work on raw bytes and throw on bad input. EncryptString and DecryptString wrap them in base64
 * and turn an exception into a log entry and the unchanged input.
 */
#include "game/startup/compress_utility.h"

#include "engine/base/log.h"
#include "engine/codecs/codecs.h"

namespace Varnholt::CompressUtility {

static std::string WithoutMark(std::string text) {
  constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
  // Only a mark at the very start goes; it would otherwise count as part of the text.
  if (text.starts_with(byteOrderMark)) text.erase(0, byteOrderMark.size());
  return text;
}

static void ExpectContent(std::string_view value, const char* name) {
  if (value.empty()) throw std::invalid_argument(std::string(name) + " is empty");
}

std::string EncodeToBase64(std::string_view bytes) { return ToBase64(bytes); }
std::string DecodeFromBase64(std::string_view text) { return FromBase64(text); }
std::string ZipText(std::string_view text) { return Gzip(text); }
std::string UnzipText(std::string_view bytes) { return WithoutMark(Gunzip(bytes)); }

std::string EncryptStringToBytes_Aes(std::string_view plainText, std::string_view Key, std::string_view IV) {
  // Decoded first, so that the checks below see the real bytes. They only look for emptiness;
  // lengths are left to Encrypt.
  const std::string key = FromBase64(Key), vector = FromBase64(IV);
  ExpectContent(plainText, "plainText");
  ExpectContent(key, "Key");
  ExpectContent(vector, "IV");
  return Encrypt(plainText, key, vector);
}

std::string DecryptStringFromBytes_Aes(std::string_view cipherText, std::string_view Key, std::string_view IV) {
  const std::string key = FromBase64(Key), vector = FromBase64(IV);
  ExpectContent(cipherText, "cipherText");
  ExpectContent(key, "Key");
  ExpectContent(vector, "IV");
  return WithoutMark(Decrypt(cipherText, key, vector));
}

std::string EncryptString(const std::string& plainText, std::string_view Key, std::string_view IV) try {
  return ToBase64(EncryptStringToBytes_Aes(plainText, Key, IV));
} catch (const std::exception& error) {
  LogError(error.what());
  return plainText;
}

std::string DecryptString(const std::string& cipherText, std::string_view Key, std::string_view IV) try {
  // The outer base64 is decoded inside the try as well, so text that isn't base64 comes back
  // unchanged.
  return DecryptStringFromBytes_Aes(FromBase64(cipherText), Key, IV);
} catch (const std::exception& error) {
  LogError(std::string("Cannot decrypt string \n") + error.what());
  return cipherText;
}

}  // namespace Varnholt::CompressUtility
