/*
 * Fills the pedestals with the team and lets the heroes perform in turn. Init clears each slot and
 * starts one load per hero, and a visit number in the slot tells a load whether it is still
 * wanted. The outline routine waits for these loads, so it belongs after Init.
 */
#include "game/hero_management/showcases/hero_shop_anim_controller.h"

#include "engine/animation/animator.h"
#include "engine/graphics/outline_renderer.h"
#include "game/core/widgets/model_view.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/heroes/hero_data.h"
#include "game/data/service_container.h"

namespace Varnholt {

void HeroShopAnimController::Init() {
  const HeroList team = ServiceContainer::instance->heroCollectionDataManagementService->GetTeamData();
  slots.resize(heroSlots.size());
  for (int i = 0; i < int(slots.size()); ++i) {
    DestroyHero(i);
    if (i < int(team.size()) && team[i]) InstantiateHero(team[i]->id, i);
  }
}

Task<> HeroShopAnimController::InstantiateHero(int heroId, int slotIndex) {
  const int visit = ++slots[slotIndex].visit;
  slots[slotIndex].isAwaited = true;
  const Ref<Node> model = co_await HeroCollectionDB::OrNone(HeroCollectionDB::instance->GetHeroManagementRef(heroId));
  // Init raises a new slot's visit to 1 by clearing and to 2 by loading; a second Init makes it 4,
  // so the load that remembers 2 gives up here.
  if (!IsAlive() || slots[slotIndex].visit != visit) co_return;
  slots[slotIndex].isAwaited = false;
  if (model) slots[slotIndex].hero = view->Put(*model, *heroSlots[slotIndex])->GetInChildren<Animator>(true);
}

void HeroShopAnimController::DestroyHero(int slotIndex) {
  if (slotIndex >= int(slots.size())) return;
  // Also resets isAwaited, so a hero sent away while loading does not hold up OutlineAll.
  slots[slotIndex] = {.visit = slots[slotIndex].visit + 1};
  for (Node* hero : heroSlots[slotIndex]->Children()) Destroy(hero);
}

void HeroShopAnimController::AddOutlineRenderers() {
  outlining.Stop();
  outlining = StartRoutine(OutlineAll());
}

Routine HeroShopAnimController::OutlineAll() {
  co_await Until([this] { return std::ranges::none_of(slots, &Slot::isAwaited); });
  co_await EndOfFrame();
  outlineRenderer->ClearTargets();
  for (const Ref<Node>& slot : heroSlots)
    for (Renderer* renderer : slot->GetAllInChildren<Renderer>(true)) outlineRenderer->AddTarget(*renderer);
}

void HeroShopAnimController::PlayAnim() {
  turns.Stop();
  turns = StartRoutine(TakeTurns());
}

Routine HeroShopAnimController::TakeTurns() {
  co_await RealSeconds(delayPlayAnim);
  for (size_t i = 0; i < slots.size(); ++i) {
    if (slots[i].hero) slots[i].hero->SetTrigger(TRIGGER_SHOP_ANIM);
    // An empty pedestal still takes its turn. With a time of 2 seconds and a gap of 0.4, the next
    // hero starts 2.4 seconds later.
    co_await RealSeconds(heroShopAnimTime[i] + delayPlayAnimBetweenHero);
  }
}

}  // namespace Varnholt
