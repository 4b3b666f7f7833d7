/*
 * Switches an assassin between hiding and showing. Init() hides it, and runs again after each
 * change of state or end of an attack that leaves it alive and not attacking. Strikes ask
 * stealthRange to let it appear, while death calls ExitStealth directly, whose routine FadeIn
 * raises the opacity and allows aiming only at its end.
 */
#include "game/monsters/assassin.h"

#include "engine/time/clock.h"
#include "game/combat/character/character_visual.h"
#include "game/monsters/stealth_range.h"

namespace Varnholt {

// Lerp nears 1 without quite getting there, so from here on the fade counts as done.
constexpr float nearlyOpaque = 0.99f;

void Assassin::InitOnSpawn(Vec3 position, Quat rotation) {
  MeleeMonster::InitOnSpawn(position, rotation);
  Init();
}

void Assassin::Init(bool isByThrone, int level, ISpawner* sender, std::function<void(BaseMonster&)> onRemove,
                    const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) {
  MeleeMonster::Init(isByThrone, level, sender, std::move(onRemove), listHeroes, isFollowCharacter, newConfig);
  Init();
}

void Assassin::Init() {
  // A fade still running would go on raising the opacity, and would make it a target while it
  // hides.
  fadeIn.Stop();
  canBeTargeted = false;
  Steal(true);
  SetMaterialOpacity(startOpacity);
  if (stealthRange) stealthRange->Reset();
}

void Assassin::ChangeState(BaseMonsterState* newState) {
  MeleeMonster::ChangeState(newState);
  HideUnlessAttacking();
}

void Assassin::EndAttackNew() {
  MeleeMonster::EndAttackNew();
  HideUnlessAttacking();
}

void Assassin::HideUnlessAttacking() {
  if (!IsInAttackState() && !IsDead()) Init();
}

void Assassin::NormalAttack() {
  MeleeMonster::NormalAttack();
  if (stealthRange) stealthRange->Appear();
}

/// A hit during its wind-up has sent it into hiding again.
void Assassin::LogicOnAttackFrame() {
  if (stealthRange && !IsAttackBrokenOff()) stealthRange->Appear();
  MeleeMonster::LogicOnAttackFrame();
}

void Assassin::Dead(DeathType deathType) {
  if (isDead) return;
  MeleeMonster::Dead(deathType);
  ExitStealth();
}

void Assassin::Steal(bool isSteal) {
  const Ref<Material>& material = isSteal ? stealthMaterial : normalMaterial;
  if (Figure* figure = AnimationInstancing()) figure->SetMaterial(material ? *material : Material::Usual());
}

void Assassin::SetMaterialOpacity(float opacity) { characterVisual->SetMaterialOpacity(opacity); }

void Assassin::ExitStealth() {
  if (!canBeTargeted && !fadeIn.IsRunning() && node->IsActive()) fadeIn = StartRoutine(FadeIn());
}

Routine Assassin::FadeIn() {
  co_await Seconds(exitStealthDuration);
  for (float opacity = startOpacity;;) {
    // With a speed of 10 and frames of 0.02 seconds, each step closes a fifth of what is left:
    // 0.2, 0.36, 0.488.
    opacity = Lerp(opacity, 1, fadeSpeed * Time::Frame());
    if (opacity >= nearlyOpaque) break;
    SetMaterialOpacity(opacity);
    co_await NextFrame();
  }
  SetMaterialOpacity(1);
  canBeTargeted = true;
}

}  // namespace Varnholt
