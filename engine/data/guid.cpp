/*
 * Makes random ids and turns them into text and back, two digits per byte with dashes before four
 * of the bytes.
 */
#include "engine/data/guid.h"

#include <charconv>
#include <random>

namespace Engine {

static bool HasDashBefore(size_t byte) { return byte == 4 || byte == 6 || byte == 8 || byte == 10; }

Guid Guid::New() {
  std::random_device device;
  Guid guid;
  for (uint8_t& byte : guid.bytes) byte = uint8_t(device());
  // Byte 6 then begins with the digit 4, and byte 8 with 8, 9, a or b.
  guid.bytes[6] = (guid.bytes[6] & 0x0f) | 0x40;  // marks it as a random one
  guid.bytes[8] = (guid.bytes[8] & 0x3f) | 0x80;
  return guid;
}

std::string TextForm<Guid>::ToText(const Guid& guid) {
  std::string text;
  for (size_t i = 0; i < guid.bytes.size(); ++i) {
    if (HasDashBefore(i)) text += '-';
    text += "0123456789abcdef"[guid.bytes[i] >> 4];
    text += "0123456789abcdef"[guid.bytes[i] & 15];
  }
  return text;
}

bool TextForm<Guid>::FromText(Guid& guid, std::string_view text) {
  Guid read;
  // 32 digits and 4 dashes; this length keeps the loop from reading past the end.
  if (text.size() != 36) return false;
  for (size_t i = 0; i < read.bytes.size(); ++i) {
    if (HasDashBefore(i)) {
      if (text[0] != '-') return false;
      text.remove_prefix(1);
    }
    auto [end, error] = std::from_chars(text.data(), text.data() + 2, read.bytes[i], 16);
    // from_chars is content with one digit, as in "4g", so the end is checked too.
    if (error != std::errc() || end != text.data() + 2) return false;
    text.remove_prefix(2);
  }
  // Assigned last, so a bad text leaves guid unchanged.
  guid = read;
  return true;
}

}  // namespace Engine
