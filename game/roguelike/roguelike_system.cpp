#include "game/roguelike/roguelike_system.h"

#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/game_resource.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr int orbWaves = 3;
constexpr float shortestWavePause = 0.05f, longestWavePause = 0.149f;  // seconds

float RoguelikeSystem::GetPercentRateDmgToMonster(MonsterType monsterType) {
  if (monsterType == MonsterType::Boss) return 0.25f;
  return monsterType == MonsterType::Mega || monsterType == MonsterType::Elite ? 0.5f : 1;
}

void RoguelikeSystem::OnStart() {
  while (std::ssize(listOrbInMap) + std::ssize(freeOrbs) < numOrbInPool)
    freeOrbs.push_back(Copy(resourceOrbPrefab, node));
  EventDispatcher::RegisterListener(EventID::EndGame, this, &RoguelikeSystem::CollectAllOrbs);
}

// ---- orbs

void RoguelikeSystem::SpawnOrb(ResourceType type, Vec3 pos, float amount) {
  if (!instance) return;
  float perOrb = instance->config->dictValPerOrb.Get(type);
  if (perOrb <= 0) return instance->SpawnResourceOrb(type, pos, 1, 0);
  int count = int(std::min(amount / perOrb, float(instance->numOrbInPool)));
  int perWave = std::max(count / orbWaves, 1);
  float delay = 0;
  for (int i = 0; i < count; ++i) {
    if (i > 0 && i % perWave == 0) delay += engineRandom.Float(shortestWavePause, longestWavePause);
    instance->SpawnResourceOrb(type, pos, amount / float(count), delay);
  }
}

void RoguelikeSystem::SpawnResourceOrb(ResourceType type, Vec3 pos, float value, float delay) {
  Ref<ResourceOrbController> orb;
  if (std::ssize(listOrbInMap) >= numOrbInPool) {
    auto oldest = std::ranges::find_if(
        listOrbInMap, [&](const auto& other) { return other->resourceType == type && !other->IsFollowing(); });
    if (oldest != listOrbInMap.end()) {
      orb = *oldest;
      value += orb->val;
      listOrbInMap.erase(oldest);
    }
  }
  if (!orb) orb = TakeFreeOrb();
  listOrbInMap.push_back(orb);
  orb->node->SetPosition(pos);
  orb->node->SetActive(true);
  orb->Init(type, value, [this](ResourceOrbController& collected) { AddResource(collected); });
  orb->StartMove(config->expSpawnRadius, config->expHighestPosY, delay);
}

Ref<ResourceOrbController> RoguelikeSystem::TakeFreeOrb() {
  if (freeOrbs.empty()) return Copy(resourceOrbPrefab, node);
  Ref<ResourceOrbController> orb = freeOrbs.back();
  freeOrbs.pop_back();
  return orb;
}

void RoguelikeSystem::CollectAllOrbs() {
  const auto& heroes = BattleController::ListHeroesAll();
  auto living = std::ranges::find_if(heroes, [](const auto& hero) { return hero && !hero->IsDead(); });
  if (living == heroes.end()) return;
  for (const Ref<ResourceOrbController>& orb : listOrbInMap) orb->FollowEndGame(*(*living)->node);
}

// ---- gains

void RoguelikeSystem::AddResource(ResourceOrbController& orb) {
  std::erase(listOrbInMap, Ref(&orb));
  freeOrbs.push_back(&orb);
  if (orb.resourceType == ResourceType::COIN) goldCollected = Holdable(goldCollected + int64_t(orb.val));
  if (orb.resourceType == ResourceType::SOUL) soulCollected = Holdable(soulCollected + int64_t(orb.val));
  if (orb.resourceType == ResourceType::EXP && BattleController::IsGamePlaying()) GainExp(orb.val);
}

void RoguelikeSystem::GainExp(float gain) {
  const std::vector<float>& thresholds = config->experiences;
  for (exp += gain; level < std::ssize(thresholds) && exp >= thresholds[level]; ++level) exp -= thresholds[level];
  if (level >= std::ssize(thresholds)) exp = 0;
  onGainExp(level, exp);
}

void RoguelikeSystem::ForceLevelUp() {
  exp = 0;
  onGainExp(++level, exp);
}

}  // namespace Varnholt
