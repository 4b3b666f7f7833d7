/// Bytes of one network message, little-endian. A text is a 16-bit number, which is its length in UTF-8 plus 1 or 0 for
/// an empty one, then its bytes.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

class MessageWriter {
public:
  void PutText(std::string_view text);  // one of 65,535 bytes or more is sent as an empty one
  void PutInt64(int64_t number) { PutNumber(uint64_t(number), 8); }
  void PutUint16(uint16_t number) { PutNumber(number, 2); }
  void Clear() { bytes.clear(); }
  const std::string& Bytes() const { return bytes; }

private:
  void PutNumber(uint64_t number, int size);
  std::string bytes;
};

/// Reading past the end gives zeros and empty texts, and leaves `HasFailed` true.
class MessageReader {
public:
  explicit MessageReader(std::string_view bytes) : rest(bytes) {}
  std::string GetText();
  int64_t GetInt64() { return int64_t(GetNumber(8)); }
  uint16_t GetUint16() { return uint16_t(GetNumber(2)); }
  bool HasFailed() const { return failed; }
  std::string_view Rest() const { return rest; }

private:
  uint64_t GetNumber(size_t size);
  std::string_view rest;
  bool failed = false;
};

}  // namespace Engine
