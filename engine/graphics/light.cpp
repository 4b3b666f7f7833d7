/*
 * Keeps the suns and atmospheres that are on in two lists and reads one set of values from them
 * when asked. The last one enabled counts; once it goes off, the one enabled before it takes over
 * again.
 */
#include "engine/graphics/light.h"

#include "engine/scenes/node.h"

namespace Engine {

static std::vector<DirectionalLight*> suns;  // that are on
static int sunCount = 0;
static std::vector<Atmosphere*> airs;

void DirectionalLight::OnWake() { ++sunCount; }
void DirectionalLight::OnEnable() { suns.push_back(this); }
void DirectionalLight::OnDisable() { std::erase(suns, this); }
void DirectionalLight::OnDestroy() { --sunCount; }
void Atmosphere::OnEnable() { airs.push_back(this); }
void Atmosphere::OnDisable() { std::erase(airs, this); }

Surroundings CurrentSurroundings() {
  Surroundings now;
  // Suns that exist but are all off mean darkness; with no sun at all the default sunlight of 1
  // stays.
  if (sunCount > 0 && suns.empty()) now.sunlight = 0;
  if (!suns.empty()) {
    const DirectionalLight& sun = *suns.back();
    now.towardSun = -sun.node->Forward(), now.sunlight = sun.intensity, now.sun = sun.color;
  }
  if (!airs.empty()) {
    const Atmosphere& air = *airs.back();
    now.sky = air.sky, now.ground = air.ground, now.fog = air.fog;
    now.fogBegin = air.fogBegin, now.fogLength = air.fogLength;
    now.sun = {now.sun.r * air.sunTint.r, now.sun.g * air.sunTint.g, now.sun.b * air.sunTint.b};
  }
  return now;
}

}  // namespace Engine
