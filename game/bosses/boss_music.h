#pragma once
#include "game/core/sound/music_change.h"

namespace Varnholt {

/// What is played while a boss is there. The stages of the campaign have music of their own.
class BossMusic : public MusicChange {
public:
  void OnEnable() override;

private:
  FIELDS(BossMusic)
};

}  // namespace Varnholt
