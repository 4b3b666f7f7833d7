/*
 * Gives an evasion bonus to heroes who touch the area and takes it back when the area goes.
 * SetData starts the timer, OnContactEnter records who got the bonus, and TakeBack works through
 * that record.
 */
#include "game/heroes/kits/blade_dancer/blade_dance_moon_step_mythic.h"

#include "engine/physics/collider.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void BladeDanceMoonStepMythic::SetData(BaseHeroController& boss, float range, float duration) {
  baseHeroOwner = &boss;
  node->SetLocalScale(range);
  After("AutoDestroy", duration);
}

void BladeDanceMoonStepMythic::OnContactEnter(Collider& other) {
  Ref<BaseHeroController> hero = other.Get<BaseHeroController>();
  if (!hero || hero == baseHeroOwner || std::ranges::count(listCharacters, hero)) return;
  listCharacters.push_back(hero);
  hero->SetBuffEvasion(buffEvasion);
  if (buffOtherHeroVFX) listBuffOtherHeroVFX.push_back(Copy(buffOtherHeroVFX, hero->node));
}

void BladeDanceMoonStepMythic::AutoDestroy() {
  TakeBack();
  Destroy(node);
}

void BladeDanceMoonStepMythic::TakeBack() {
  // The list is emptied as it is read, because AutoDestroy and OnDestroy both lead here and a
  // second round would take the bonus away twice.
  for (const Ref<BaseHeroController>& hero : std::exchange(listCharacters, {}))
    if (hero) hero->SetBuffEvasion(-buffEvasion);
  for (const Ref<Node>& effect : std::exchange(listBuffOtherHeroVFX, {})) Destroy(effect);
}

}  // namespace Varnholt
