#include "game/battle/loot/resource_orb_controller.h"

#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

constexpr float endGameSpeedFactor = 3;

void ResourceOrbController::Init(ResourceType type, float value, std::function<void(ResourceOrbController&)> grant) {
  resourceType = type;
  val = value;
  onComplete = std::move(grant);
  speedFactor = 1;
  col->SetEnabled(false);
  ShowVisual(false);
}

void ResourceOrbController::ShowVisual(bool isShown) {
  for (const auto& [type, visual] : resourceVisuals) visual->SetActive(isShown && type == resourceType);
}

void ResourceOrbController::StartMove(float spawnRadius, float highestPosY, float delay) {
  if (target) return;
  Vec3 from = node->Position();
  Vec3 to = NearestGround(from + engineRandom.InBall() * spawnRadius, spawnRadius).value_or(from);
  thrown = Throw{from, {to.x, 0, to.z}, highestPosY, -delay};
  SetEnabled(true);
}

void ResourceOrbController::Follow(Node& collector, std::function<void()> call) {
  thrown.reset();
  onArrival = std::move(call);
  FlyingLoot::Follow(collector);
}

void ResourceOrbController::FollowEndGame(Node& collector) {
  speedFactor = endGameSpeedFactor;
  ShowVisual(true);
  Follow(collector);
}

void ResourceOrbController::OnFrame() { thrown ? Bounce() : FlyingLoot::OnFrame(); }

void ResourceOrbController::Bounce() {
  bool wasHidden = thrown->age <= 0;
  thrown->age += Time::Frame();
  if (thrown->age <= 0) return;
  if (wasHidden) ShowVisual(true);
  float bounces = std::min(thrown->age / bounceDuration, float(bounceCount));
  float done = std::floor(bounces), part = bounces - done;
  Vec3 place = glm::mix(thrown->from, thrown->to, bounces / float(bounceCount));
  place.y = glm::mix(thrown->from.y, thrown->to.y, std::min(bounces, 1.0f)) +
            4 * thrown->height * std::pow(bounceDamping, done) * part * (1 - part);
  node->SetPosition(place);
  if (thrown->age < float(bounceCount) * bounceDuration + timeToEnableCollect) return;
  thrown.reset();
  Rest();
}

void ResourceOrbController::Arrive() {
  if (resourceType == ResourceType::EXP && BattleController::IsCheatMode()) val = 0;
  std::function<void()> tellCollector = std::exchange(onArrival, {});
  if (auto grant = std::exchange(onComplete, {})) grant(*this);
  if (tellCollector) tellCollector();
  if (SoundManager::instance) SoundManager::instance->PlayCollectXp();
}

}  // namespace Varnholt
