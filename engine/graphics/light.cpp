#include "engine/graphics/light.h"

#include "engine/scenes/scenes.h"

namespace Engine {

static std::vector<DirectionalLight*> suns;
static std::vector<Atmosphere*> airs;
static bool sunIsOff = false;  // on purpose, not because nobody has put one up

void DirectionalLight::OnEnable() { suns.push_back(this), sunIsOff = false; }
void DirectionalLight::OnDisable() { std::erase(suns, this), sunIsOff = suns.empty() && !IsSceneClosing(); }
void Atmosphere::OnEnable() { airs.push_back(this); }
void Atmosphere::OnDisable() { std::erase(airs, this); }

Surroundings CurrentSurroundings() {
  Surroundings now;
  if (sunIsOff) now.sunlight = 0;
  if (!suns.empty()) {
    const DirectionalLight& sun = *suns.back();
    now.towardSun = -sun.node->Forward(), now.sunlight = sun.intensity, now.sun = sun.color;
  }
  if (!airs.empty()) {
    const Atmosphere& air = *airs.back();
    now.sky = air.sky, now.ground = air.ground, now.fog = air.fog;
    now.fogBegin = air.fogBegin, now.fogLength = air.fogLength;
  }
  return now;
}

}  // namespace Engine
