#include "game/battle/numbers/effect_pool.h"

#include "engine/time/clock.h"
#include "game/battle/numbers/damage_text_effect.h"

namespace Varnholt {

void EffectPool::OnStart() {
  while (std::ssize(active) + std::ssize(inactive) < numPreload) inactive.push_back(Copy(prefab, node));
}

DamageTextEffect& EffectPool::Spawn(Vec3 pos, float objectSize) {
  Vec3 direction = scatter.InBall();
  float length = glm::length(direction);
  direction = length > 0.00001f ? direction / length : Vec3(0);
  DamageTextEffect& text = *active.emplace_back(Take());
  text.Begin(pos + direction * (standardObjectOffset * objectSize), direction.x);
  return text;
}

Ref<DamageTextEffect> EffectPool::Take() {
  bool isFull = std::ssize(active) >= maxPoolSize;
  if (!isFull && inactive.empty()) return Copy(prefab, node);
  std::vector<Ref<DamageTextEffect>>& from = isFull ? active : inactive;
  auto place = isFull ? from.begin() : from.end() - 1;
  Ref<DamageTextEffect> text = *place;
  from.erase(place);
  return text;
}

void EffectPool::OnLate() {
  std::erase_if(active, [&](const Ref<DamageTextEffect>& text) {
    if (text->Advance(Time::Frame())) return false;
    text->Hide();
    inactive.push_back(text);
    return true;
  });
}

}  // namespace Varnholt
