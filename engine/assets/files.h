/// Files that come with the game: pictures, fonts, sounds, tables. They lie in one pack that is mapped, not read.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

/// Readable until the game ends; none when there is no such file. Paths look like "sounds/click.ogg".
std::optional<std::span<const std::byte>> PackedFile(std::string_view path);
std::vector<std::string> PackedFiles(std::string_view folder);

}  // namespace Engine
