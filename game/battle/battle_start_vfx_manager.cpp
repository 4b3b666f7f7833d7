/*
 * Opens a battle by offering the free cards and switching on the effect that belongs to its mode
 * or campaign map. For a mode the effect waits until isShowChooseSkills is down and a second has
 * passed; for a campaign map it plays at once and the cards follow.
 */
#include "game/battle/battle_start_vfx_manager.h"

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr float modeEffectDelay = 1;      // seconds
constexpr int campaignCardsDelay = 1500;  // milliseconds

static void PlayOpening(const Ref<Node>& effect) {
  if (effect) ShowAnew(*effect);
}

void BattleStartVFXManager::PlayStartVFX(BattleMode battleMode) {
  isShowChooseSkills = false;
  ShowChooseSkills();
  StartRoutine(OpenMode(battleMode));
}

Routine BattleStartVFXManager::OpenMode(BattleMode battleMode) {
  co_await Until([this] { return !isShowChooseSkills; });
  co_await Seconds(modeEffectDelay);
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll()) hero->ForceResetSkillAtStartBattle();
  PlayOpening(dictBattleModeVfxs.Get(battleMode));
}

void BattleStartVFXManager::PlayStartVFX(CampaignMapType mapType) {
  const auto& profile = Qov::QovApp::Instance().profile;
  // At level 0 a boss map opens with neither effect nor cards.
  if (mapType == CampaignMapType::Boss && profile && profile->currentRpgLevel == 0) return;
  PlayVfx(mapType);
  ShowChooseSkills();
}

Task<> BattleStartVFXManager::ShowChooseSkills(Callback<> onComplete) {
  // With no cards to give, onComplete is dropped rather than called, so nothing may depend on it
  // alone.
  if (numSkillAtStart < 1) co_return;
  if (BattleController::IsMode(BattleMode::Campaign)) co_await Delay(campaignCardsDelay);
  if (IsAlive() && BattleUIManager::instance)
    BattleUIManager::instance->ShowChooseMultipleSkill(numSkillAtStart, false, std::move(onComplete));
}

void BattleStartVFXManager::PlayVfx(CampaignMapType mapType) const { PlayOpening(dictCampaignMapVfxs.Get(mapType)); }
void BattleStartVFXManager::PlayAmbushVFX() const { PlayOpening(ambushVFX); }

}  // namespace Varnholt
