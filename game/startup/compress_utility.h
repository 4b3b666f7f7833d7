/// Texts as they are kept on the device and sent over the network: small, and not for everybody's eyes.
#pragma once
#include "game/core/names.h"

namespace Varnholt::CompressUtility {

// These throw what is wrong with their input.
std::string EncodeToBase64(std::string_view bytes);
std::string DecodeFromBase64(std::string_view text);
std::string ZipText(std::string_view text);  // gzip
std::string UnzipText(std::string_view bytes);
/// AES: a key of 16, 24 or 32 bytes and a vector of 16, both in base64.
std::string EncryptStringToBytes_Aes(std::string_view plainText, std::string_view Key, std::string_view IV);
std::string DecryptStringFromBytes_Aes(std::string_view cipherText, std::string_view Key, std::string_view IV);

// From text to base64 and back. They never throw: what can't be changed comes back as it was, with an error in the log.
std::string EncryptString(const std::string& plainText, std::string_view Key, std::string_view IV);
std::string DecryptString(const std::string& cipherText, std::string_view Key, std::string_view IV);

}  // namespace Varnholt::CompressUtility
