/*
 * Reads and writes a range as text, and readies the emitters of a loaded effect by looking up
 * their colour names and painting the stamps they need.
 */
#include "engine/particles/effect.h"

#include "engine/data/numbers.h"
#include "engine/figures/palette.h"

namespace Engine {

std::string TextForm<Range>::ToText(const Range& range) {
  std::string text = NumberToText(range.least);
  return range.least == range.most ? text : text + ", " + NumberToText(range.most);
}

// Without a comma the one number is both ends, so "0.3" gives 0.3 to 0.3. If either number fails
// to parse, the range keeps what it had.
bool TextForm<Range>::FromText(Range& range, std::string_view text) {
  size_t comma = std::min(text.find(", "), text.size());
  std::optional<float> least = TextToNumber<float>(text.substr(0, comma));
  std::optional<float> most = comma < text.size() ? TextToNumber<float>(text.substr(comma + 2)) : least;
  if (least && most) range = {*least, *most};
  return least && most;
}

void ParticleEffect::OnLoaded() {
  for (auto& [name, emitter] : emitters) {
    emitter.plain = Palette::Get().Find(emitter.color);
    // Emptied first, so that loading again does not add the colours twice.
    emitter.choice.clear();
    for (const std::string& color : emitter.anyColor) emitter.choice.push_back(Palette::Get().Find(color));
    if (!emitter.sprite && !emitter.solid) PaintStamp(emitter.look);
  }
}

}  // namespace Engine
