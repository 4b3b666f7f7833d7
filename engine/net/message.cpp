/*
 * Packs numbers and texts into bytes, lowest byte first whatever the machine, and takes them apart
 * again.
 */
#include "engine/net/message.h"

namespace Engine {

void MessageWriter::PutNumber(uint64_t number, int size) {
  for (int i = 0; i < size; ++i) bytes += char(number >> 8 * i);
}

void MessageWriter::PutText(std::string_view text) {
  if (text.empty() || text.size() >= 65'535) return PutUint16(0);
  // The text "abc" becomes 4, 0 and its three bytes.
  PutUint16(uint16_t(text.size() + 1));
  bytes += text;
}

uint64_t MessageReader::GetNumber(size_t size) {
  if (rest.size() < size) {
    failed = true;
    // With nothing left, the reads that follow fail too instead of starting in the middle of
    // something.
    rest = {};
    return 0;
  }
  uint64_t number = 0;
  for (size_t i = 0; i < size; ++i) number |= uint64_t(static_cast<unsigned char>(rest[i])) << 8 * i;
  rest.remove_prefix(size);
  return number;
}

std::string MessageReader::GetText() {
  size_t length = GetUint16();
  if (length == 0) return "";
  if (rest.size() < length - 1) {
    failed = true;
    rest = {};
    return "";
  }
  std::string text(rest.substr(0, length - 1));
  rest.remove_prefix(length - 1);
  return text;
}

}  // namespace Engine
