/// Letters as numbers, out of texts in UTF-8 and back.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

/// The letter at `place`, which moves on behind it. Bytes that are no letter give U+FFFD, one each.
uint32_t TakeLetter(std::string_view text, size_t& place);
void AddLetter(std::string& text, uint32_t letter);
uint32_t UpperCase(uint32_t letter);

}  // namespace Engine
