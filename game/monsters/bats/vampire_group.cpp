/*
 * Leads a swarm of bats through passes over the squad. Once the bats are spawned into their places
 * and hang on its node, OnFrame moves that node alone, straight along moveDirection. When the
 * squad lies far enough behind, isReformation halts the node, ReFormation hands out new slots, and
 * FinishReformation takes aim and starts the next pass. With few bats left, or its passes used up,
 * the swarm breaks up: each bat is let go to hunt by itself, and the node is destroyed.
 */
#include "game/monsters/bats/vampire_group.h"

#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/input/keys.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/data/profile/user_profile.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/bats/vampire.h"
#include "game/pve/stages/campaign_custom_data_monster.h"

namespace Varnholt {

constexpr int mostInCircle = 20;
constexpr int lastEarlyChapter = 4, fewPasses = 2, manyPasses = 10;
constexpr float rowGap = 1.2f, rowSpread = 0.8f;  // of the V, times the size of a bat
constexpr Vec3 disorderOfV{0.3f, 0.4f, 0.3f};
constexpr float disorderOfRows = 0.4f, disorderOfRing = 10;  // times the size of a bat; degrees

// ---- it comes

void VampireGroup::OnStart() {
  if (const auto& squad = CharacterGroupController::instance) currTarget = squad->node;
}

void VampireGroup::InitOnSpawn(Vec3 position, Quat rotation) {
  node->SetPlace(position, rotation);
  node->SetActive(true);
}

// Enters the swarm itself in the battle and keeps its level, but spawns nothing; the bats come
// with the other Init. `onRemove` hangs on onDead, which CallEndGame fires.
void VampireGroup::Init(bool, int newLevel, ISpawner*, std::function<void(BaseMonster&)> onRemove, const Heroes*, bool,
                        const CharacterStasConfig*) {
  if (onRemove) listeners.onDead.Add(this, [this, onRemove = std::move(onRemove)](IDamageable*) { onRemove(*this); });
  if (BattleController::instance) BattleController::instance->AddListMonster(*this);
  level = newLevel;
}

void VampireGroup::Init(int newLevel, int numBat, std::function<void(BaseMonster&)> onDead) {
  // The bats need currTarget at once, whether or not the engine has already come to OnStart.
  VampireGroup::OnStart();
  level = newLevel;
  const auto& profile = Qov::QovApp::Instance().profile;
  // Level 4 still gives 2 passes and level 5 gives 10; without a profile it is 2.
  numFly = profile && profile->currentRpgLevel > lastEarlyChapter ? manyPasses : fewPasses;
  SetupFormationConfig(numBat);
  InitGroups(numBat, std::move(onDead));
}

static const Node* LeaderOfSquad() {
  const auto& squad = CharacterGroupController::instance;
  const BaseHeroController* leader = squad ? squad->Leader() : nullptr;
  return leader ? leader->node : nullptr;
}

Task<> VampireGroup::InitGroups(int numBat, std::function<void(BaseMonster&)> onDead) {
  VFXPoolManager::SpawnVFXSafe(vampireSpawnVFX, Position());
  // isSpawning keeps OnBatDead from breaking up a swarm that is small because it is still
  // arriving. isReformation keeps the node still, so that the places worked out once below stay
  // right through all the waiting.
  isSpawning = isReformation = true;
  for (Vec3 place : GetBatsPosition(numBat, GetFormationType(numBat), LeaderOfSquad())) {
    auto* bat = static_cast<Vampire*>(IsAlive() ? co_await SpawnBat(place, level, onDead) : nullptr);
    if (!bat) {
      // A bat that doesn't come is reported as the swarm itself, so the calls still add up: of 10
      // bats with 2 missing, 2 calls come now and 8 as the others die.
      if (onDead) onDead(*this);
      continue;
    }
    bats.push_back(bat);
    bat->SetAttackType(VampireAttackType::DASH);
    bat->SetGroup(*this);
    bat->node->SetParent(node);
  }
  if (!IsAlive()) co_return;
  isSpawning = false;
  moveDirection = DirectionToTarget();
  for (const Ref<Vampire>& bat : bats) bat->LookAt(bat->Position() + moveDirection);
  // Counts those that really came: it forms them up for the first pass, or breaks up at once if
  // they are too few.
  ReFormation();
}

/// None when the stage has ended, the swarm has gone, or something went wrong.
Task<BaseMonster*> VampireGroup::SpawnBat(Vec3 position, int batLevel, std::function<void(BaseMonster&)> onDead) {
  const std::string key = batReference.Key();
  Node* body = nullptr;
  try {
    body = co_await EnemySpawner::instance->SpawnEnemy(key, true);
  } catch (const Cancelled&) {
  } catch (...) {
    LogError("while " + key + " was spawned", std::current_exception());
  }
  if (!body) co_return nullptr;
  // The stage or the swarm may have ended during the wait. The body is already out of the pool by
  // then and has to go back under the same key.
  if (!IsAlive() || BattleController::IsNewEndGame()) {
    EnemySpawner::instance->DespawnEnemy(key, *body);
    co_return nullptr;
  }
  BaseMonster& bat = *body->Get<BaseMonster>();
  bat.InitOnSpawn(position, Quat(1, 0, 0, 0));
  const auto stats = CampaignCustomDataMonster::StatsToSpawnWith(bat.id, batLevel);
  bat.Init(false, batLevel, nullptr, std::move(onDead), &BattleController::ListHeroesAll(), true,
           stats ? &*stats : nullptr);
  // After Init, which gives the bat its stats, or they would replace the speed of the swarm.
  bat.characterStasController->SetCustomMoveSpeed(batSpeed);
  co_return &bat;
}

// The bats come one after another, each around the place where the hero is at that moment, and the
// first that fails ends the row. They join `bats` without becoming children of the node, so the
// swarm doesn't carry them.
Task<> VampireGroup::SpawnBatsAroundHero(Ref<Node> hero, int batCount, float minRadius, float maxRadius) {
  for (int i = 0; i < batCount && hero && IsAlive(); ++i) {
    const float angle = engineRandom.Float(0, 360) + engineRandom.Float(-disorderOfRing, disorderOfRing);
    const Vec3 away = TurnAbout(up, angle) * forward * engineRandom.Float(minRadius, maxRadius);
    auto* bat = static_cast<Vampire*>(co_await SpawnBat(hero->Position() + away, 1, nullptr));
    if (!bat) co_return;
    if (hero) bat->LookAt(hero->Position());
    bat->AddDestroyListener(this, &VampireGroup::OnBatDead);
    bats.push_back(bat);
  }
}

// ---- it flies

Vec3 VampireGroup::DirectionToTarget() const {
  const Vec3 direction = currTarget ? Normalized(Flat(currTarget->Position() - Position())) : Vec3(0);
  return direction == Vec3(0) ? node->Forward() : direction;  // right above the squad it flies on all the same
}

void VampireGroup::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::N)) InitGroups(numbatTest, nullptr);
  if (IsDeveloperRun() && WasKeyPressed(Key::M)) ReFormation();
  if (bats.empty() || isReformation || isSkipMove || !BattleController::IsGamePlaying()) return;
  // The direction stays fixed for the whole pass: a squad that steps aside is flown at again only
  // in the next one.
  node->SetPosition(Position() + moveDirection * batSpeed * Time::Frame());
  CheckPassedTarget();
}

void VampireGroup::CheckPassedTarget() {
  const Vec3 way = currTarget ? currTarget->Position() - Position() : Vec3(0);
  // It turns once the squad is behind it and farther than distanceToReturn. With a distance of 5,
  // flying along z, a squad at -3 lets it fly on and one at -6 makes it turn. Without a target
  // `way` is zero and it flies on.
  if (glm::dot(way, moveDirection) >= 0 || glm::length(way) <= distanceToReturn) return;
  // Stops OnFrame from coming here again, which would order another ReFormation in every frame of
  // the delay.
  isReformation = true;
  if (IsHasFewBatLeft()) return ReFormation();
  for (const Ref<Vampire>& bat : bats) bat->characterVisual->PlayIdleAnimation();
  After("ReFormation", delayReformation);
}

void VampireGroup::ReFormation() {
  const int count = int(bats.size());
  SetupFormationConfig(count);
  // With numFly 2 and a count that begins at 0, two calls form up and the third breaks up. The
  // first of them is the one after spawning.
  if (IsHasFewBatLeft() || countFly >= numFly) return BreakUp();
  ++countFly;
  // The slots are places in the world, so they hold only while the node stands still.
  const std::vector<Vec3> slots = GetBatsPosition(count, formationType, LeaderOfSquad());
  for (int i = 0; i < count; ++i) {
    bats[i]->MoveTo(slots[i]);
    bats[i]->PlaySummonAnim();
  }
  After("FinishReformation", timeReturnFormation);
}

void VampireGroup::FinishReformation() {
  isReformation = false;
  moveDirection = DirectionToTarget();
  for (const Ref<Vampire>& bat : bats) {
    // This comes after a fixed time, whether or not all have arrived. A straggler must give up its
    // slot, or it would fly back to a place that the swarm is leaving.
    bat->StopFlyingToSlot();
    bat->LookAt(bat->Position() + moveDirection);
    bat->PlayFlyFastAnimation();
  }
}

// ---- it dwindles

void VampireGroup::LetGo(Vampire& bat) {
  std::erase(bats, Ref(&bat));
  // A bat that stayed a child would be destroyed together with the node.
  bat.node->SetParent(EnemySpawner::instance ? EnemySpawner::instance->node : nullptr);
}

void VampireGroup::OnBatDead(IDamageable* bat) {
  LetGo(*bat->Transform()->Get<Vampire>());
  // While enough are left the swarm flies on with a gap until the next formation. Losses during
  // spawning are dealt with at the end of InitGroups.
  if (isSpawning || !IsHasFewBatLeft()) return;
  // CheckPassedTarget may have ordered one that is still to come.
  CancelCalls("ReFormation");
  ReFormation();
}

void VampireGroup::BreakUp() {
  while (!bats.empty()) {
    Vampire& bat = *bats.back();
    LetGo(bat);
    bat.SetAttackType(VampireAttackType::MEELE);
  }
  Destroy(node);
}

void VampireGroup::CallEndGame() {
  // Walks a copy, since a bat that ends can lead to OnBatDead, which erases it from `bats`.
  for (const Ref<Vampire>& bat : std::vector(bats)) bat->CallEndGame();
  listeners.onDead(this);
  if (BattleController::instance) BattleController::instance->KillMonster(*this);
  Destroy(node);
}

void VampireGroup::Reset() {
  for (const Ref<Vampire>& bat : std::exchange(bats, {})) Destroy(bat->node);
}

// ---- its formations

BatFormationType VampireGroup::GetFormationType(int numBat) {
  // 21 bats always make a cluster, 20 or fewer do so half the time. This decides where they
  // appear; the later slots follow formationType.
  return numBat > mostInCircle || engineRandom.Chance(0.5f) ? BatFormationType::Cluster : BatFormationType::Circle;
}

void VampireGroup::SetupFormationConfig(int numBat) {
  // The radius is 2 for 7 bats, 3 for 8, 4 for 13 and 6 for 21. The base of the circle is left as
  // it was for 7 or fewer.
  clusterRadius = numBat <= 7 ? 2 : numBat <= 12 ? 3 : numBat <= mostInCircle ? 4 : 6;
  if (numBat > 7) circleBaseRadius = 1;
}

std::vector<Vec3> VampireGroup::GetBatsPosition(int numBat, BatFormationType type, const Node* hero) const {
  const auto spread = [](float most) { return engineRandom.Float(-most, most); };
  const Vec3 center = Position(), ahead = hero ? Normalized(hero->Position() - center) : Vec3(0);
  const Vec3 side = glm::cross(up, ahead);
  // Grows with the root of the number, so a larger swarm keeps its density: 16 bats of size 1 get
  // 4, unless the base is larger.
  const float radius = std::max(circleBaseRadius, std::sqrt(float(numBat)) * batSize);
  const auto placeOf = [&](int i) {
    if (type == BatFormationType::Circle) {
      const float angle = 2 * pi * float(i) / float(numBat), distance = radius + spread(radius * circleRadiusJitter);
      return Vec3(std::cos(angle), spread(batSize * circleVerticalJitter), std::sin(angle)) * distance;
    }
    if (type == BatFormationType::Cluster) {
      const Vec2 spot = engineRandom.InDisc() * clusterRadius;
      return Vec3(spot.x, spread(batSize * clusterVerticalSpread), spot.y);
    }
    // Whole division pairs the bats: 0 and 1 form the tip, while 2 and 3, at size 1, sit 1.2
    // behind it and 0.96 to either side, before the disorder. Without a hero `ahead` and `side`
    // are zero and just the disorder is left.
    const float row = float(i / 2) * rowGap * batSize;
    const Vec3 disorder(spread(disorderOfV.x), spread(disorderOfV.y), spread(disorderOfV.z));
    return side * row * (i % 2 == 0 ? rowSpread : -rowSpread) - ahead * row + disorder;
  };
  std::vector<Vec3> places;
  for (int i = 0; i < numBat; ++i) places.push_back(center + placeOf(i));
  return places;
}

std::vector<Vec3> VampireGroup::GetBatsPosition(int numBat, int numPerRow) const {
  const float rows = float(numBat) / float(numPerRow), most = disorderOfRows * batSize;
  // Centres the grid on the swarm: 10 bats of size 1, 5 to a row, begin at x -2 and z 0.5 and end
  // at 2 and -0.5. `numPerRow` must not be 0, since the loop divides by it.
  const Vec3 corner = Position() + Vec3(1 - float(numPerRow), 0, rows - 1) * (batSize / 2);
  std::vector<Vec3> places;
  for (int i = 0; i < numBat; ++i) {
    const Vec3 disorder(engineRandom.Float(-most, most), 0, engineRandom.Float(-most, most));
    places.push_back(corner + Vec3(i % numPerRow, 0, -(i / numPerRow)) * batSize + disorder);
  }
  return places;
}

}  // namespace Varnholt
