/*
 * Plays a chest that turns into a shooter. While isHiding is set, OnFrame only measures how near
 * the closest target is; DetectPlayers clears the flag once and starts IEShowUp. From there a
 * single endless routine drives it: it walks to a spot near the squad's leader, fires its rings,
 * walks again and rests. The movement controller is off while it hides or shoots, and
 * MoveToPosition turns it on again.
 */
#include "game/monsters/octopus_mimic.h"

#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_checker.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/animation/plain_drivers.h"
#include "game/monsters/states/monster_states.h"
#include "game/pve/battle_item.h"
#include "game/pve/stages/campaign_custom_data_monster.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr float widestHero = 1;                // metres from the middle
constexpr float windUp = 0.2f, volley = 0.5f;  // shares of the clip: until the first shot, and from then to the last
constexpr float afterVolley = 0.5f;            // seconds
constexpr float projectileSpeed = 5;
constexpr float atDestination = 0.1f, groundNearDestination = 1.5f;
constexpr float leastStep = 0.2f, givesUpAfter = 1;  // metres that it must gain within so many seconds

// ---- in hiding

void OctopusMimic::InitOnSpawn(Vec3 position, Quat rotation) {
  MeleeMonster::InitOnSpawn(position, rotation);
  HideInTreasure();
}

/// Sent after the squad it doesn't hide: nobody would find it, and its wave would never end.
void OctopusMimic::Init(bool isByThrone, int newLevel, ISpawner* sender, std::function<void(BaseMonster&)> onRemove,
                        const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) {
  // The base gets no heroes and a fixed true. The caller's own values only decide, on the next
  // line, whether it comes out at once.
  MeleeMonster::Init(isByThrone, newLevel, sender, std::move(onRemove), nullptr, true, newConfig);
  // Works only after InitOnSpawn has hidden it, since DetectPlayers ignores one that isn't hiding.
  if (listHeroes && isFollowCharacter) DetectPlayers();
}

void OctopusMimic::OnStart() {
  MeleeMonster::OnStart();
  if (isHiding) return;  // somebody has sent it
  InitOnSpawn(Position(), node->Rotation());
  const auto stats = CampaignCustomDataMonster::StatsToSpawnWith(id, level);
  LoadCharacterStats(level, GameLimitBreak::LB0, stats ? &*stats : nullptr);
}

void OctopusMimic::HideInTreasure() {
  isHiding = true;
  node->tag = "Untagged";
  ToggleCollider(false);
  characterMovementController->SetEnabledController(false);
  characterAttackLogic->attackChecker->readyDetect = true;
  ShowAsTreasure(true);
  treasureAnimatorControl->PlayHideAnimation();
}

void OctopusMimic::ShowAsTreasure(bool isTreasure) {
  treasureRenderer->SetActive(isTreasure);
  octopusRenderer->SetActive(!isTreasure);
}

/// While a stage loads, the squad isn't yet where it will land. Whoever was near then and gets up later counts as a
/// target from anywhere.
void OctopusMimic::OnFrame() {
  // Once it has come out nothing is left to do here: the routine that DetectPlayers started does
  // the rest.
  if (!isHiding || BattleController::IsGameLoading()) return;
  const IDamageable* nearest = characterAttackLogic->FindTargetAttack(Position(), AttackType::All);
  // Adds the hero's own width to the checker's radius: with a radius of 3, a hero whose middle is
  // less than 4 metres away wakes it.
  const float reach = characterAttackLogic->attackChecker->Radius() + widestHero;
  if (nearest && glm::distance(nearest->Position(), Position()) < reach) DetectPlayers();
}

void OctopusMimic::DetectPlayers() {
  if (!isHiding || BattleController::IsNewEndGame()) return;  // whoever walks to the gate is left in peace
  isHiding = false;
  // It may already be in the battle's list, and a second entry would count it twice.
  if (auto& battle = BattleController::instance;
      battle && !std::ranges::count(battle->listMonsters, Ref<BaseMonster>(this)))
    battle->AddListMonster(*this);
  StartRoutine(IEShowUp());
}

// ---- as what it is

Routine OctopusMimic::IEShowUp() {
  ShowAsTreasure(false);
  // The tag and the collider that HideInTreasure took away come back only after the clip.
  co_await Seconds(octopusAnimatorControl->PlayShowUpAnimation());
  node->tag = "Enemy";
  ToggleCollider(true);
  // From here AttackPerSec aims and fires by itself, so the common attack logic is switched off.
  characterAttackLogic->ToggleAttackChecker(false);
  characterAttackLogic->SetEnabled(false);
  ChangeState(idleState.Get());
  co_await MoveToPosition();
  for (;;) co_await MimicRoutine();
}

Routine OctopusMimic::MimicRoutine() {
  co_await AttackPerSec();
  co_await MoveToPosition();
  co_await Seconds(cooldownTime);
}

Routine OctopusMimic::AttackPerSec() {
  characterMovementController->SetEnabledController(false);
  // Spreads the ring evenly about the forward direction, in whole degrees. Eight shots give a step
  // of 45 and a first angle of -7 * 45 / 2 = -157, so they go from -157 to 158. The amount
  // divides, so it must be at least 1.
  const int step = 360 / amountProjectile, first = (1 - amountProjectile) * step / 2;
  for (int ring = 0; ring < maxCountAttack; ++ring) {
    // Asked before each ring, so whatever keeps it from thinking delays the next ring but doesn't
    // cancel it.
    co_await Until([this] { return CanThink(); });
    SetIsAttacking(true);
    const float length = octopusAnimatorControl->PlayAttackSpecialAnimation();
    co_await Seconds(length * windUp);
    // Breaking off drops only the shots left in this ring; the next ring still comes after the
    // pause.
    for (int i = 0; i < amountProjectile && !IsAttackBrokenOff(); ++i) {
      SpawnArrow(Flat(TurnAbout(up, float(first + i * step)) * node->Forward()));
      // With a clip of 2 seconds and eight shots, the first leaves after 0.4 seconds and the
      // others follow 0.125 seconds apart.
      co_await Seconds(length * volley / float(amountProjectile));
    }
    co_await Seconds(afterVolley);
  }
  // Lowered after the last ring only, so it counts as attacking during the pauses between rings
  // too.
  SetIsAttacking(false);
  Idle();
}

void OctopusMimic::SpawnArrow(Vec3 direction) {
  if (!PrefabPoolSpawner::instance) return;
  ArrowAttackBox* shot =
      PrefabPoolSpawner::instance->Spawn(projectilePrefab, projectileSpawnPoint->Position(), LookRotation(direction));
  shot->SetData(1, this, nullptr);
  shot->SetMove(projectileSpeed);
  shot->SetMaxDistanceMove(maxRangeProjectileMove);
}

Vec3 OctopusMimic::GetRandomPosition() const {
  const auto& squad = CharacterGroupController::instance;
  const BaseHeroController* leader = squad ? squad->Leader() : nullptr;
  // Without a squad or a leader it walks around the place where it stands.
  const Vec3 center = leader ? leader->Position() : Position();
  const Vec2 spot = engineRandom.InDisc();
  // Normalizing keeps only the direction of the random spot, so the goal lies on the circle of
  // moveRadius, not inside it. Where no ground is near enough, the centre itself is the goal.
  return NearestGround(center + Normalized({spot.x, 0, spot.y}) * moveRadius, groundNearDestination).value_or(center);
}

/// As far as there is a way.
Routine OctopusMimic::MoveToPosition() {
  characterMovementController->SetEnabledController(true);
  const Vec3 destination = GetRandomPosition();
  Vec3 gained = Position();
  float stoodFor = 0;
  // Height is left out, so a goal on a slope can still be reached. The second condition ends a
  // walk that is blocked, which would otherwise hold up the attacks for good.
  while (glm::length(Flat(destination - Position())) > atDestination && stoodFor < givesUpAfter) {
    if (CanThink()) {
      Move(destination, characterStasController->GetMovementSpeed());
      // Time counts only while it can think, so being held up by something else doesn't make it
      // give up.
      stoodFor += Time::Frame();
      // Progress is measured from the last mark, not from frame to frame: slow walking adds up to
      // a new mark, while trembling on the spot doesn't.
      if (glm::distance(gained, Position()) > leastStep) gained = Position(), stoodFor = 0;
    }
    co_await NextFrame();
  }
  Idle();
}

void OctopusMimic::DropItem(BattleItemType itemType, float amount) {
  ShowAsTreasure(true);
  treasureAnimatorControl->PlayShowItemAnimation();
  // Every type other than HealPoint leaves an HP orb.
  RoguelikeSystem::SpawnOrb(itemType == BattleItemType::HealPoint ? ResourceType::EXP : ResourceType::HP,
                            Position() + up * itemOffsetY, amount);
  ChangeToDead(DeathType::Normal);
}

}  // namespace Varnholt
