/*
 * Throws an orb in shrinking bounces to a spot on the ground nearby, and grants its value when it
 * reaches a collector. Init leaves it hidden, StartMove chooses the landing, and the base class
 * then calls Fall and Arrive. Follow can cut in before or during the fall.
 */
#include "game/battle/loot/resource_orb_controller.h"

#include "engine/figures/figure.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

static Vec3 GetRandomPointOnNavmesh(Vec3 center, float range) {
  // If no ground is found within range, the orb lands where it was thrown from.
  return NearestGround(center + engineRandom.InBall() * range, range).value_or(center);
}

void ResourceOrbController::Init(ResourceType type, float value, std::function<void(ResourceOrbController&)> grant) {
  resourceType = type;
  val = value;
  onComplete = std::move(grant);
  onArrival = {};
  Hold();
  HideVisual();
  SetVisual();
}

void ResourceOrbController::SetVisual() {
  if (Ref<FigureModel> model = resourceVisuals.Get(resourceType); model.Get() != figure->Model())
    figure->SetModel(model);
}

void ResourceOrbController::ShowVisual() { figure->SetEnabled(true); }
void ResourceOrbController::HideVisual() { figure->SetEnabled(false); }

void ResourceOrbController::StartMove(float spawnRadius, float highestPosY, float delay) {
  if (IsFollowing()) return;
  thrownFrom = node->Position();
  landing = Flat(GetRandomPointOnNavmesh(thrownFrom, spawnRadius));
  height = highestPosY;
  // By default 5 bounces of 0.25 seconds make a fall of 1.25 seconds.
  Drop(float(bounceCount) * bounceDuration, delay);
}

void ResourceOrbController::Fall(float part) {
  ShowVisual();
  float bounces = part * float(bounceCount), done = std::floor(bounces), arc = bounces - done;
  Vec3 place = glm::mix(thrownFrom, landing, part);
  // The ground level changes during the first bounce only. With 5 bounces, part 0.3 gives 1.5: one
  // is done and the second is halfway, so at damping 0.5 it stands at 4 * height * 0.5 * 0.25,
  // half the first height.
  place.y = glm::mix(thrownFrom.y, landing.y, std::min(bounces, 1.0f)) +
            4 * height * std::pow(bounceDamping, done) * arc * (1 - arc);
  node->SetPosition(place);
}

void ResourceOrbController::Follow(Node& collector) {
  // An orb called before its throw is still hidden.
  ShowVisual();
  FlyingLoot::Follow(collector);
}

void ResourceOrbController::Follow(Node& collector, std::function<void()> call) {
  onArrival = std::move(call);
  Follow(collector);
}

void ResourceOrbController::Arrive() {
  if (resourceType == ResourceType::EXP && BattleController::IsCheatMode()) val = 0;
  // Both callbacks are taken out before either runs, so a grant that calls Init again keeps the
  // new ones.
  std::function<void()> tellCollector = std::exchange(onArrival, {});
  if (auto grant = std::exchange(onComplete, {})) grant(*this);
  if (tellCollector) tellCollector();
  if (SoundManager::instance) SoundManager::instance->PlayCollectXp();
}

}  // namespace Varnholt
