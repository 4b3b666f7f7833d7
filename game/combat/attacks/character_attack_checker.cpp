/*
 * Keeps a list of possible targets inside a scaled trigger sphere and picks the nearest that can
 * be attacked now. Contacts add and remove candidates; a destroyed one is taken off through a
 * listener, and a revived one comes back through another. Events tell the owner when somebody is
 * added and when a removal empties the list. Being listed doesn't make a target valid, so the
 * search tests life, activity and attack type afresh.
 */
#include "game/combat/attacks/character_attack_checker.h"

#include "engine/physics/collider.h"
#include "game/battle/battle_controller.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/analytics/event_name.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

constexpr int stepOfSteering = 1;  // in the tutorial of the first battle
constexpr float noteSeconds = 3;

// Callbacks are added, not replaced, so a second call with the same ones makes them run twice.
void CharacterAttackChecker::Init(float newRadius, std::function<void()> onDetect, std::function<void()> onSafe) {
  radius = newRadius;
  node->SetLocalScale(radius);
  if (onDetect) onDetectEnemies.Add(std::move(onDetect));
  if (!onSafe) return;
  onMakeSafe.Add(std::move(onSafe));
  onMakeSafe();
}

void CharacterAttackChecker::ToggleCollider(bool on) { Get<SphereCollider>()->SetEnabled(on); }

void CharacterAttackChecker::OnContactEnter(Collider& other) {
  const Tag tag = other.node->tag;
  // An unset shield tag must not match, or every untagged body that can be damaged would be
  // accepted.
  if (tag == targetTag || (shieldTag != Tag() && tag == shieldTag)) AddTargetCanAttack(other.Get<IDamageable>());
}

void CharacterAttackChecker::OnContactExit(Collider& other) {
  if (other.node->tag == targetTag) RemoveTargetCanAttack(other.Get<IDamageable>());
}

bool CharacterAttackChecker::Holds(const IDamageable* dmgAble) const {
  return std::find(listCanAttack.begin(), listCanAttack.end(), dmgAble) != listCanAttack.end();
}

void CharacterAttackChecker::AddTargetCanAttack(IDamageable* dmgAble) {
  if (isDebug) Log("isDebug");
  if (!checkFromStart && !BattleController::IsGamePlaying()) return;
  if (!dmgAble || (waitReadyDetect && !readyDetect) || Holds(dmgAble)) return;
  listCanAttack.emplace_back(dmgAble);
  TeachToAttack();
  onDetectEnemies();
  Follow(*dmgAble);
}

void CharacterAttackChecker::AddTargetCanAttackWhenRevival(IDamageable* dmgAble) {
  if (!dmgAble || !dmgAble->Transform() || Holds(dmgAble)) return;
  listCanAttack.emplace_back(dmgAble);
  onDetectEnemies();
  // Leaving the list took the destroy listener off while the revival one stayed, so only this one
  // is renewed.
  dmgAble->AddDestroyListener(this, &CharacterAttackChecker::RemoveTargetCanAttack);
}

/// With one listener of each kind, however often it is accepted.
void CharacterAttackChecker::Follow(IDamageable& dmgAble) {
  // The revival listener outlasts a removal, so whoever enters a second time would otherwise be
  // followed twice.
  dmgAble.RemoveDestroyListener(this, &CharacterAttackChecker::RemoveTargetCanAttack);
  dmgAble.AddDestroyListener(this, &CharacterAttackChecker::RemoveTargetCanAttack);
  dmgAble.RemoveRevivalListener(this, &CharacterAttackChecker::AddTargetCanAttackWhenRevival);
  dmgAble.AddRevivalListener(this, &CharacterAttackChecker::AddTargetCanAttackWhenRevival);
}

void CharacterAttackChecker::TeachToAttack() {
  static const Tag enemy = "Enemy";
  // Acts once, for a checker that seeks enemies while the battle tutorial stands at step 1, and
  // moves it on to 2.
  if (hasTaught || targetTag != enemy || PlayerPrefsData::GetFtueStep("Battle") != stepOfSteering) return;
  TutInHomeManager::SetFtueStepBattle(stepOfSteering + 1);
  hasTaught = true;
  TutorialCanvas::StopStepHand();
  TutorialCanvas::ShowNoti(Localized("BATTLE_RELEASE"));
  TutorialCanvas::TurnOffNoti(noteSeconds);
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_3);
}

void CharacterAttackChecker::RemoveTargetCanAttack(IDamageable* dmgAble) {
  // An empty list returns at once, so a late call doesn't report safety a second time.
  if (!dmgAble || listCanAttack.empty()) return;
  std::erase(listCanAttack, dmgAble);
  dmgAble->RemoveDestroyListener(this, &CharacterAttackChecker::RemoveTargetCanAttack);
  if (listCanAttack.empty()) onMakeSafe();
}

IDamageable* CharacterAttackChecker::FindTargetAttack(Vec3, AttackType attackType) {
  const Vec3 here = node->Position();
  IDamageable* best = nullptr;
  float nearest = 0;
  // From the back, since erasing an entry moves only those already looked at.
  for (size_t i = listCanAttack.size(); i-- > 0;) {
    IDamageable* candidate = listCanAttack[i].Get();
    if (!candidate || candidate->IsDead() || !candidate->CanBeTargeted()) continue;
    if (!candidate->Transform()->IsActive() || !candidate->CanBeAttacked(attackType)) continue;
    const float distance = glm::distance(here, candidate->Position());
    // A hero's checker of radius 6 drops whoever is beyond 6 + 5 = 11. The dead and the hidden
    // were passed over above and keep their place.
    if (IsTooFar(distance))
      listCanAttack.erase(listCanAttack.begin() + i);
    else if (!best || distance < nearest)
      best = candidate, nearest = distance;
  }
  return best;
}

bool CharacterAttackChecker::CheckTargetInRange(const IDamageable* dmgAble) const {
  const Node* object = dmgAble ? dmgAble->Transform() : nullptr;
  if (!object || IsTooFar(glm::distance(node->Position(), dmgAble->Position()))) return false;
  return object->IsActive() && Holds(dmgAble);
}

}  // namespace Varnholt
