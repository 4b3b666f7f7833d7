/*
 * Holds a hero captive until another hero walks in. Init disarms the captive and puts it in its
 * place, EnableTrigger makes the cage ready to open, and Open plays the end and calls ReleaseHero
 * after a delay, which hands the captive to the squad and removes the cage. What Init switches off
 * for display and attack, ReleaseHero switches on again, so the two must be changed together.
 */
#include "game/pve/stages/pieces/cage.h"

#include "engine/animation/clip_player.h"
#include "engine/graphics/outline_renderer.h"
#include "engine/navigation/nav_agent.h"
#include "engine/physics/collider.h"
#include "game/combat/attacks/trigger_checker.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/hero_collect_item.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

constexpr float cageOpensIn = 0.75f;  // seconds

void Cage::OnWake() {
  _triggerCol = trigger->Get<Collider>();
  // Shut from the start: heroes who touch the cage before EnableTrigger do not open it.
  _triggerCol->SetEnabled(false);
  trigger->onTriggerEnter.Add(this, &Cage::Open);
}

/// A captive neither shows through whoever stands in front, nor calls in what lies about.
static void ToggleOutlineAndReach(const BaseHeroController& hero, bool isOn) {
  if (auto* outline = hero.Get<OutlineRenderer>()) outline->SetEnabled(isOn);
  if (auto* reach = hero.node->GetInChildren<HeroCollectItem>(true)) reach->node->SetActive(isOn);
}

void Cage::Init(BaseHeroController& hero) {
  _heroNPC = &hero;
  hero.Agent()->SetEnabled(false);
  hero.ToggleCollider(false);  // or monsters would go for it, and it would open its own cage
  hero.ToggleAttackChecker(false);
  hero.node->SetParent(heroTransform.Get());
  hero.node->SetPlace(heroTransform->Position(), heroTransform->Rotation());
  hero.characterVisual->PlayTrapAnim();
  ToggleOutlineAndReach(hero, false);
  hero.characterHeath->ToggleHealthBar(false);
}

void Cage::EnableTrigger() {
  // Once opening has begun, the trigger and the invitation must not come back.
  if (isOpening) return;
  _triggerCol->SetEnabled(true);
  if (invitation) invitation->SetActive(true);
}

// The collider's own state is the answer, so there is no second flag to keep in step.
bool Cage::CanBeOpened() const { return _triggerCol->IsEnabled(); }

void Cage::Open(Collider& other) {
  // Whoever is no hero is turned away before the flag is set. The flag then lets only the first
  // hero through, so a second one entering at the same time does not release the captive twice.
  if (!other.Get<BaseHeroController>() || std::exchange(isOpening, true)) return;
  _triggerCol->SetEnabled(false);
  EndVfx();
  After("ReleaseHero", cageOpensIn);
}

void Cage::EndVfx() {
  if (invitation) invitation->SetActive(false);
  vfxAnim->Play("MagicCage_End");
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound("Stage_CageBreaks.ogg");
}

void Cage::ReleaseHero() {
  // Looked up while the cage still hangs in the map, because it is needed after the cage is
  // destroyed.
  PVEGameState* state = node->GetInParents<PVEGameState>();
  // An empty cage opens and vanishes just the same.
  if (_heroNPC) {
    // Init hung the hero below the cage, so the handover comes before the cage is destroyed.
    CharacterGroupController::instance->GetBattleHeroFactory().AddHero(*_heroNPC);
    _heroNPC->ToggleAttackChecker(true);
    ToggleOutlineAndReach(*_heroNPC, true);
    _heroNPC->characterHeath->ToggleHealthBar(true);
    _heroNPC->SetCurrentHp(_heroNPC->GetCurrentHp());
    _heroNPC->SetTrigger("IdleShop");  // out of its pose, which only walking would end
    _heroNPC->ShowAppearVFX();
  }
  Destroy(node);
  // The cage no longer stands in the way, so the walkable ground is worked out anew.
  if (state) state->BuildNavMesh();
}

}  // namespace Varnholt
