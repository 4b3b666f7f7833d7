#pragma once
#include "engine/reflection/static.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Plays any maps, by their keys, as the stages of a chapter. In a scene it does so at once, when some are wanted.
class TrialStages : public Component {
public:
  static inline Static<std::vector<std::string>> wanted;

  /// They replace the stages of the player's chapter until the game is closed; its battle goes on where the run stands.
  static void Play(const std::vector<std::string>& keys);

  void OnStart() override;

private:
  FIELDS(TrialStages)
};

}  // namespace Varnholt
