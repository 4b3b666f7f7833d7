/// Pictures of the game's own scenes, for what it shows before it can draw a world.
#pragma once
#include "engine/precompiled.h"

namespace Content {

struct Photo {
  std::string scene;
  Engine::Int2 size{0};
  std::string file;  // a JPEG; its path in the media and in the pack
};

/// Takes it from the pack that is open, unless nothing in it has changed since `notes` were written. False when the
/// pack has it already.
bool Renew(const Photo& photo, const std::string& media, const std::string& notes);

}  // namespace Content
