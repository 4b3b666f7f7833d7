#include "game/map/themes/grass.h"

#include "engine/physics/physics.h"

namespace Varnholt {

constexpr float grassRayHeight = 10;
constexpr float levelGround = 1 - 1e-6f;  // how far a normal points up, less what rounding takes

void Grass::Setup() {
  if (!particleSystem) return;
  particleSystem->Clear();
  particleSystem->Play();
}

void Grass::OnFrame() {
  if (!particleSystem || !islandCollider) return;
  for (Particle& blade : particleSystem->Live()) {
    std::optional<RayHit> hit = Raycast(*islandCollider, {blade.at + up * grassRayHeight, -up});
    if (!hit || hit->normal.y < levelGround) blade.color.a = 0;
  }
}

}  // namespace Varnholt
