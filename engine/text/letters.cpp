/*
 * Reads and writes single letters as UTF-8 and finds capitals by arithmetic on code ranges,
 * without tables or locale. TakeLetter moves `place` forward on each call, so a loop over damaged
 * text still ends.
 */
#include "engine/text/letters.h"

namespace Engine {

constexpr uint32_t damaged = 0xFFFD;

uint32_t TakeLetter(std::string_view text, size_t& place) {
  // Past the end this gives 0, which is no continuation byte, so a sequence cut short counts as
  // damaged.
  auto byte = [&](size_t at) { return at < text.size() ? uint8_t(text[at]) : 0u; };
  uint32_t first = byte(place++);
  if (first < 0x80) return first;
  int more = first >= 0xF0 && first < 0xF5   ? 3
             : first >= 0xE0 && first < 0xF0 ? 2
             : first >= 0xC2 && first < 0xE0 ? 1
                                             : 0;
  // Only the first byte has been consumed, here and in the returns below; reading resumes right
  // behind it.
  if (more == 0) return damaged;
  uint32_t letter = first & (0x3Fu >> more);
  for (int i = 0; i < more; ++i) {
    if ((byte(place + i) & 0xC0) != 0x80) return damaged;
    letter = letter << 6 | (byte(place + i) & 0x3F);
  }
  constexpr uint32_t least[] = {0, 0x80, 0x800, 0x10000};
  // Rejects letters written longer than needed, surrogates and values beyond Unicode.
  if (letter < least[more] || letter > 0x10FFFF || (letter >= 0xD800 && letter < 0xE000)) return damaged;
  place += size_t(more);
  return letter;
}

void AddLetter(std::string& text, uint32_t letter) {
  if (letter < 0x80) {
    text += char(letter);
    return;
  }
  int more = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
  // The cast keeps the low 8 bits: 0xE9 gives 0x7C3, so 0xC3, then 0xA9.
  text += char(0xF80 >> more | letter >> 6 * more);
  while (more-- > 0) text += char(0x80 | (letter >> 6 * more & 0x3F));
}

uint32_t UpperCase(uint32_t letter) {
  auto in = [&](uint32_t from, uint32_t to) { return letter >= from && letter <= to; };
  if (letter < 0x80) return in('a', 'z') ? letter - 32 : letter;
  // 0xF7 is the division sign and has no capital.
  if ((in(0xE0, 0xFE) && letter != 0xF7) || in(0x430, 0x44F)) return letter - 32;
  if (in(0x450, 0x45F)) return letter - 80;
  if (letter == 0xFF) return 0x178;
  if (letter == 0x131) return 'I';
  // Small letters that follow right behind their capital.
  bool odd = in(0x100, 0x137) || in(0x14A, 0x177) || letter == 0x1A1 || in(0x460, 0x481) || in(0x48A, 0x4BF) ||
             in(0x4D0, 0x52F) || in(0x1E00, 0x1E95) || in(0x1EA0, 0x1EFF);
  bool even = in(0x139, 0x148) || in(0x179, 0x17E) || letter == 0x1B0 || in(0x4C1, 0x4CE);
  // In odd ranges 0x101 becomes 0x100; in even ones 0x13A becomes 0x139.
  return (odd && letter % 2 == 1) || (even && letter % 2 == 0) ? letter - 1 : letter;
}

}  // namespace Engine
