/// Turns content/ into the pack that the game loads.
#pragma once
#include "tools/content/encoder.h"
#include "tools/content/pack_writer.h"

namespace Content {

struct Baking {
  std::vector<std::string> content;  // the folders that people write, the game's own first; read as if they were one
  std::string media;                 // what other tools made: pictures, fonts, sounds; may be missing
  std::string pack;
  std::vector<std::string> maps = {};  // templates that the stages of the campaign name
};

/// What is wrong, a line each; the pack is only written when nothing is.
std::vector<std::string> Bake(const Baking& baking);

}  // namespace Content
