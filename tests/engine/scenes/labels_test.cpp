/*
 * Checks that tags and layers are compared by their names, that layer masks survive the way to
 * text and back, and that the rule whether two layers meet is the same from both sides.
 */
#include "engine/scenes/labels.h"

#include <doctest/doctest.h>

using namespace Engine;

TEST_CASE("layers are known by name, and a mask is a list of names") {
  CHECK(Tag().Name() == "Untagged");
  CHECK(Tag("Enemy") == Tag("Enemy"));
  CHECK(Tag("Enemy") != Tag("Player"));

  LayerMask mask;
  // Spaces around a name and empty entries between commas don't matter, nor does the order; an
  // empty text gives the empty mask.
  for (auto [text, expected] : {std::pair("Enemy, Building", LayerMask{"Enemy", "Building"}),
                                {" Building ,Enemy,", LayerMask{"Enemy", "Building"}},
                                {"Enemy", LayerMask{"Enemy"}},
                                {"All", LayerMask::All()},
                                {"", LayerMask()}}) {
    CAPTURE(text);
    CHECK(TextForm<LayerMask>::FromText(mask, text));
    CHECK(mask == expected);
    LayerMask again;
    TextForm<LayerMask>::FromText(again, TextForm<LayerMask>::ToText(mask));
    CHECK(again == mask);
  }
}

TEST_CASE("layers meet unless told otherwise, both ways") {
  CHECK(LayersMeet("Player", "Crates"));
  SetLayersMeet("Player", "Crates", false);
  CHECK_FALSE(LayersMeet("Player", "Crates"));
  CHECK_FALSE(LayersMeet("Crates", "Player"));
  CHECK(LayersMeet("Crates", "Enemy"));
  // Names the pair the other way round and still undoes the rule set above.
  SetLayersMeet("Crates", "Player", true);
  CHECK(LayersMeet("Player", "Crates"));
}
