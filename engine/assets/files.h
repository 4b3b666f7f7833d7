/// Files that come with the game: pictures, fonts, sounds, tables. They lie in one pack that is mapped, not read.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

using Bytes = std::span<const std::byte>;

/// Readable until the game ends; none when there is no such file. Paths look like "sounds/click.ogg".
std::optional<Bytes> PackedFile(std::string_view path);
/// Without reading it.
bool HasPackedFile(std::string_view path);
std::vector<std::string> PackedFiles(std::string_view folder);

/// Takes files from a folder instead, for tools that run before there is a pack.
void UseLooseFiles(std::string folder);
/// Maps a whole file; empty when it can't be read or has nothing in it.
Bytes MapFile(const std::string& path);

}  // namespace Engine
