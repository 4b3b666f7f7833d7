#pragma once
#include "engine/random/random.h"

namespace Varnholt {

/// What a bad network or a broken server makes of JSON: cut, flipped, doubled, or values of another kind.
class Damage {
public:
  std::string To(std::string text) {
    const size_t place = size_t(chance.Int(0, int(text.size())));
    switch (chance.Int(0, 5)) {
      case 0:
        return text.substr(0, place);
      case 1:
        text[place] = char(text[place] ^ 1 << chance.Int(0, 8));
        return text;
      case 2:
        return text.erase(place, size_t(chance.Int(1, 40)));
      case 3:
        return text.insert(place, text.substr(size_t(chance.Int(0, int(text.size()))), 40));
      default:
        return ReplaceValue(std::move(text), place);
    }
  }

private:
  /// The next one after `place`, by something of another kind.
  std::string ReplaceValue(std::string text, size_t place) {
    static const std::string values[] = {
        "null", "true",     "-1", "1e300", "99999999999999999999999",
        "0.5",  "\"text\"", "[]", "{}",    std::string(300, '[') + std::string(300, ']')};
    const size_t begin = text.find(':', place), end = text.find_first_of(",}", begin);
    if (end == text.npos) return text;
    return text.replace(begin + 1, end - begin - 1, values[chance.Int(0, int(std::size(values)))]);
  }

  RandomSource chance;
};

}  // namespace Varnholt
