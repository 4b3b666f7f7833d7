#pragma once
#include "engine/events/callback.h"
#include "game/battle/battle_mode.h"
#include "game/core/singleton.h"
#include "game/data/tables/level_configs.h"

namespace Varnholt {

/// Opens a fight with the effect of its kind, and with the cards that its map gives for free.
class BattleStartVFXManager : public FastSingleton<BattleStartVFXManager> {
public:
  int numSkillAtStart = 0;
  bool isShowChooseSkills = false;  // holds back the effect of a mode

  void PlayStartVFX(BattleMode battleMode);
  void PlayStartVFX(CampaignMapType mapType);
  Task<> ShowChooseSkills(Callback<> onComplete = nullptr);
  /// Once more, in the middle of a stage.
  void PlayVfx(CampaignMapType mapType) const;
  void PlayAmbushVFX() const;

private:
  Routine OpenMode(BattleMode battleMode);

  // Each plays when it is switched on. A kind without one opens without it.
  Map<BattleMode, Ref<Node>> dictBattleModeVfxs;
  Map<CampaignMapType, Ref<Node>> dictCampaignMapVfxs;
  Ref<Node> ambushVFX;
  FIELDS(BattleStartVFXManager, dictBattleModeVfxs, dictCampaignMapVfxs, ambushVFX)
};

}  // namespace Varnholt
