/// The binary object format [MS-NRBF], as far as one hash table of texts to simple values.
#pragma once
#include "engine/data/value.h"

namespace Engine {

/// Null, bool, 32-bit integers, texts, and other numbers as 32-bit floats; lists of those.
std::string WriteObjectTable(const Value& table);
/// Also knows enumerations (as numbers) and lists that others wrote. Throws CodecError.
Value ReadObjectTable(std::string_view bytes);

}  // namespace Engine
