#include "game/battle/results/popup_revive.h"

#include "engine/data/numbers.h"
#include "engine/tweens/tween.h"
#include "engine/ui/label.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/time/game_helper.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

constexpr float beatSize = 1.5f, beatTime = 0.35f;  // of the number, at every second

void PopupRevive::OnEnable() {
  GameHelper::PauseGlobal(*this);
  CoreAnalytic::SafeLogEvent(false, EventName::revive_popup_appear);
  StartRoutine(IECountdown());
}

void PopupRevive::OnDisable() { GameHelper::ResumeGlobal(*this); }

Routine PopupRevive::IECountdown() {
  for (int left = Qov::RemoteConfigSDK::Values().timeInSecondsToRevive; left >= 1; --left) {
    txtCountdown->SetText(std::to_string(left));
    txtCountdown->node->SetLocalScale(beatSize);
    Tween::Scale(txtCountdown->node, 1, beatTime).With(Ease::OutBack).InRealTime();
    co_await RealSeconds(1);
  }
  OnClose();
}

void PopupRevive::OnClose() {
  node->SetActive(false);
  BattleController::instance->GameOver();
}

void PopupRevive::Revive() {
  node->SetActive(false);
  BattleController::instance->hasRevived = true;
  BattleController::instance->ChangeGameState(BattleState::PLAYING);
  if (CharacterGroupController::instance) CharacterGroupController::instance->ToggleJoystick(true);
  const Heroes& heroes = BattleController::ListHeroesAll();
  float share = HealthShare(Qov::RemoteConfigSDK::Values().percentHealthRevivalByHeroCount, int(heroes.size()));
  for (const Ref<BaseHeroController>& hero : heroes)
    if (hero) hero->Revival(share);
}

float PopupRevive::HealthShare(std::string_view shares, int numHeroes) {
  for (; numHeroes > 1 && shares.find(',') != shares.npos; --numHeroes) shares.remove_prefix(shares.find(',') + 1);
  while (shares.starts_with(' ')) shares.remove_prefix(1);
  float share = TextToNumber<float>(shares.substr(0, shares.find_first_of(", "))).value_or(0);
  return share > 0 ? share : 1;
}

}  // namespace Varnholt
