/*
 * Loads the victory models of the squad side by side, puts each on its slot and then sets off
 * their cheers at once. The tasks of the loads are handed to the routine, which plays nothing
 * before the last of them is done.
 */
#include "game/hero_management/showcases/hero_win_scene_animator_controller.h"

#include "engine/animation/animator.h"
#include "game/battle/battle_controller.h"
#include "game/core/widgets/model_view.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void HeroWinSceneAnimatorController::OnStart() {
  const BattleController::Squad squad = BattleController::ListHeroesNoNPC();
  // Two heroes have a layout of their own; any other number uses team3Slots, filled only as far as
  // there are slots.
  const std::vector<Ref<Node>>& slots = squad.size() == 2 ? team2Slots : team3Slots;
  std::vector<Task<>> arrivals;
  for (size_t i = 0; i < std::min(squad.size(), slots.size()); ++i)
    if (squad[i] && HeroCollectionDB::instance && HeroCollectionDB::instance->CheckHeroExist(squad[i]->id))
      arrivals.push_back(InstantiateHero(squad[i]->id, slots[i]));
  StartRoutine(PlayAnim(std::move(arrivals)));
}

Task<> HeroWinSceneAnimatorController::InstantiateHero(int heroId, Ref<Node> slot) {
  slot->SetActive(true);
  const Ref<Node> model = co_await HeroCollectionDB::OrNone(HeroCollectionDB::instance->GetHeroVictoryRef(heroId));
  if (IsAlive() && model) _heroAnimators.push_back(view->Put(*model, *slot)->GetInChildren<Animator>(true));
}

Routine HeroWinSceneAnimatorController::PlayAnim(std::vector<Task<>> arrivals) {
  co_await RealSeconds(delayPlayAnim);
  // The delay and the loads run at the same time, so slow loading lengthens the wait only by what
  // exceeds delayPlayAnim.
  co_await Until([&] { return std::ranges::all_of(arrivals, &Task<>::IsDone); });
  for (const Ref<Animator>& animator : _heroAnimators)
    if (animator) animator->SetTrigger(TRIGGER_SHOP_ANIM);
}

}  // namespace Varnholt
