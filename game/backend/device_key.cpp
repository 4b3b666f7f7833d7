#include "game/backend/device_key.h"

#include <random>

#include "engine/codecs/codecs.h"
#include "engine/files/files.h"

namespace Qov::DeviceKey {

constexpr size_t keySize = 32, vectorSize = 16, checkSize = 8;

static std::string RandomBytes(size_t count) {
  std::random_device device;
  std::string bytes(count, 0);
  for (char& byte : bytes) byte = char(device());
  return bytes;
}

/// Read anew every time: the player may have emptied the data folder.
static std::optional<std::string> Key() {
  auto key = Files::Read(Files::Persistent() + "/device_key");
  return key && key->size() == keySize ? key : std::nullopt;
}

static std::string Check(const std::string& plain) { return Sha256(plain).substr(0, checkSize); }

std::string Seal(const std::string& plain) {
  if (plain.empty()) return "";
  std::optional<std::string> key = Key();
  if (!key) {
    key = RandomBytes(keySize);
    Files::WritePrivate(Files::Persistent() + "/device_key", *key);
  }
  const std::string vector = RandomBytes(vectorSize);
  return ToBase64(vector + Encrypt(Check(plain) + plain, *key, vector));
}

std::string Open(const std::string& sealed) {
  const std::optional<std::string> key = Key();
  if (sealed.empty() || !key) return "";
  try {
    const std::string bytes = FromBase64(sealed);
    if (bytes.size() <= vectorSize) return "";
    const std::string plain = Decrypt(bytes.substr(vectorSize), *key, bytes.substr(0, vectorSize));
    if (plain.size() < checkSize || !plain.starts_with(Check(plain.substr(checkSize)))) return "";
    return plain.substr(checkSize);
  } catch (const CodecError&) {
    return "";
  }
}

}  // namespace Qov::DeviceKey
