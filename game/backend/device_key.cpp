#include "game/backend/device_key.h"

#include "engine/codecs/codecs.h"
#include "engine/files/files.h"
#include "engine/reflection/static.h"

namespace Qov::DeviceKey {

constexpr size_t keySize = 32, vectorSize = 16, checkSize = 8;

static Static<std::optional<std::string>> unwrittenKey;  // serves this run, until the disk takes it

static std::string KeyPath() { return Files::Persistent() + "/device_key"; }

/// Read anew every time: the player may have emptied the data folder.
static std::optional<std::string> Key() {
  if (*unwrittenKey) return *unwrittenKey;
  auto key = Files::Read(KeyPath());
  return key && key->size() == keySize ? key : std::nullopt;
}

static std::string Check(const std::string& plain) { return Sha256(plain).substr(0, checkSize); }

std::string Seal(const std::string& plain) {
  if (plain.empty()) return "";
  std::optional<std::string> key = Key();
  if (!key) *unwrittenKey = key = RandomBytes(keySize);
  if (*unwrittenKey && Files::WritePrivate(KeyPath(), *key)) unwrittenKey->reset();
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
