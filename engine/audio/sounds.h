/// Short sounds that belong to nobody: PlaySound("click").
#pragma once
#include "engine/precompiled.h"

namespace Engine {

/// Plays on the next of 64 channels, whatever that was playing, and gives its number. An unknown sound is an error in
/// the log.
int PlaySound(std::string_view name, float volume = 1, float pitch = 1);
void StopSound(int channel);
bool IsSoundPlaying(int channel);

}  // namespace Engine
