/// Reads a text with markup letter by letter; see text.h for the tags.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct MarkupLetter {
  uint32_t letter = 0;      // '\n' ends a line; 0 is a picture
  std::string_view sprite;  // its name or number
  float size = 0;
  bool bold = false;
  bool isColored = false;
  Color color;
};

class Markup {
public:
  Markup(std::string_view text, float size, bool readsTags = true) : text(text), size(size), readsTags(readsTags) {}
  /// False at the end.
  bool Next(MarkupLetter& next);

private:
  /// Tags of one kind that are open; what is nested deeper than anybody writes is ignored.
  template <class T>
  struct Open {
    std::array<T, 8> values;
    size_t count = 0;
    void Push(const T& value) {
      if (count < values.size()) values[count] = value;
      ++count;
    }
    void Pop() { count -= count > 0; }
    const T* Last() const { return count ? &values[std::min(count, values.size()) - 1] : nullptr; }
  };

  bool TakeTag(MarkupLetter& next, bool& isLetter);
  bool OpenColor(std::string_view value);
  bool OpenSize(std::string_view value);

  std::string_view text;
  float size;
  bool readsTags;
  size_t place = 0;
  Open<Color> colors;
  Open<float> sizes;
  Open<bool> bolds;
};

}  // namespace Engine
