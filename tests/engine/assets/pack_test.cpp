/*
 * Checks what the layout number of a type depends on, by changing copies of its description. A
 * string's size and the offsets behind it may differ between programs, while the order of fields
 * and the size of a number may not.
 */
#include "engine/assets/pack.h"

#include <doctest/doctest.h>

namespace Engine {

struct Signpost {
  std::string text;
  int size = 0;
  FIELDS(Signpost, text, size)
};

TEST_CASE("a pack fits a program with another standard library, but none with other fields") {
  const Type& post = TypeOf<Signpost>();
  const uint64_t layout = PackFormat::LayoutOf(post);

  Type text = TypeOf<std::string>(), elsewhere = post;
  // A string 8 bytes smaller makes the whole struct smaller and moves the int behind it forward by
  // as much.
  text.size -= 8, elsewhere.size -= 8, elsewhere.fields[1].offset -= 8;
  elsewhere.fields[0].type = &text;
  CHECK(PackFormat::LayoutOf(elsewhere) == layout);

  Type turned = post, wide = post, number = TypeOf<int>();
  std::swap(turned.fields[0], turned.fields[1]);
  CHECK(PackFormat::LayoutOf(turned) != layout);
  number.size = 8, wide.fields[1].type = &number;
  CHECK(PackFormat::LayoutOf(wide) != layout);
}

}  // namespace Engine
