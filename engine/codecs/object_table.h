/// The binary object format [MS-NRBF], as far as one hash table of texts to simple values.
#pragma once
#include "engine/data/value.h"

namespace Engine {

/// Null, bool, 32-bit integers, texts, and other numbers as 32-bit floats; lists of those. A table with one number in
/// it, such as { "Mood": 3 }, is a value of the enumeration of that name.
std::string WriteObjectTable(const Value& table);
/// Enumerations come back as numbers. Also knows lists that others wrote. Throws CodecError.
Value ReadObjectTable(std::string_view bytes);

}  // namespace Engine
