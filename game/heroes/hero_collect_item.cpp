/*
 * Gathers loot through two triggers, each with its own handler: one takes items, flying loot and
 * orbs, the other only orbs of counted types. Both handlers ignore touches while the game isn't
 * being played. When the battle state changes back to playing, the colliders are switched off and
 * on so that what already lies within reach is reported again. Only the radius of the orb trigger
 * is ever resized.
 */
#include "game/heroes/hero_collect_item.h"

#include "engine/particles/particles.h"
#include "game/battle/battle_controller.h"
#include "game/battle/loot/resource_orb_controller.h"
#include "game/combat/attacks/trigger_checker.h"
#include "game/core/events/game_event_manager.h"
#include "game/pve/battle_item.h"

namespace Varnholt {

constexpr float victoryRangeFactor = 5;

static void Play(const Ref<Particles>& effect) {
  if (effect) effect->Play();
}

void HeroCollectItem::OnStart() {
  triggerBattleItems->onTriggerEnter.Add(this, &HeroCollectItem::CatchItem);
  triggerOthers->onTriggerEnter.Add(this, &HeroCollectItem::CatchOrb);
  // Without a manager or its event, the hero still collects, but nothing is picked up anew after a
  // pause.
  if (GameEvent* event =
          GameEventManager::Exists() ? GameEventManager::Instance()->onBattleStateChangeEvent.Get() : nullptr)
    event->AddListener(this, &HeroCollectItem::ReachAgain);
}

/// What was touched while the fight stood was left lying; now it enters anew.
void HeroCollectItem::ReachAgain() {
  if (!BattleController::IsGamePlaying()) return;
  // The order matters: off, then on. A collider that merely stayed on would report no new entry
  // for loot it already overlaps.
  for (const Ref<TriggerChecker>& trigger : {triggerBattleItems, triggerOthers})
    for (const bool isOn : {false, true}) trigger->Get<Collider>()->SetEnabled(isOn);
}

SphereCollider& HeroCollectItem::Reach() const { return *triggerOthers->Get<SphereCollider>(); }

void HeroCollectItem::SetData(float range) {
  currRange = range;
  Reach().SetRadius(range);
}

// Starts from the radius given to SetData: with 2 set, a factor of 1.5 gives 3, and a later factor
// of 2 gives 4, not 6.
void HeroCollectItem::IncreaseRange(float multiplier) { Reach().SetRadius(currRange * multiplier); }
// Multiplies the radius as it stands now, increases included: 2 widened to 3 becomes 15. The
// stored range keeps its 2.
void HeroCollectItem::SetBigRangeWhenVictory() { Reach().SetRadius(Reach().Radius() * victoryRangeFactor); }

void HeroCollectItem::CatchItem(Collider& other) {
  if (!BattleController::IsGamePlaying() || !other.IsActive()) return;
  if (auto* item = other.Get<BattleItem>()) {
    item->CollectItemBattle();
    BattleItemType type = item->battleItemType;
    Play(type == BattleItemType::HealPoint   ? vfxSoulCollected
         : type == BattleItemType::GoldChest ? vfxCoinCollected
                                             : vfxCollected);
  } else if (auto* orb = other.Get<ResourceOrbController>()) {
    // Experience orbs are left lying by this trigger.
    if (orb->resourceType != ResourceType::EXP) orb->Follow(*node);
  } else if (auto* loot = other.Get<FlyingLoot>()) {
    loot->Follow(*node);
    Play(vfxSoulCollected);
  }
}

void HeroCollectItem::CatchOrb(Collider& other) {
  auto* orb = other.Get<ResourceOrbController>();
  if (!orb || !BattleController::IsGamePlaying() || !other.IsActive()) return;
  ResourceType type = orb->resourceType;
  if (!IsCounted(type)) return;
  // The effect is chosen now and copied into the callback, so playing it later needs nothing from
  // the orb.
  orb->Follow(*node, [effect = type == ResourceType::SOUL ? vfxSoulCollected : vfxCollected] { Play(effect); });
}

}  // namespace Varnholt
