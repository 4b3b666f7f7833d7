/*
 * Runs one floating text along curves of its relative age. Begin comes first; then, in each frame,
 * Advance has to come before Area and Show, which both read the age that it sets.
 */
#include "game/battle/numbers/damage_text_effect.h"

namespace Varnholt {

void DamageTextEffect::SetInfo(int score, const Paint& preset, float size, bool isHealing, bool isCrit) {
  std::string info = isCrit ? critIcon : isHealing ? "+" : "";
  info += std::to_string(score);
  SetInfo(std::move(info), preset, isCrit ? size * critSize : size);
}

void DamageTextEffect::SetInfo(std::string info, const Paint& preset, float size) {
  damageText->SetText(std::move(info));
  damageText->colors = preset;
  fullSize = size;
  extent = Vec2(damageText->Box().size.x, damageText->Style().size) * size;
}

void DamageTextEffect::Begin(Vec3 position) {
  origin = position;
  // A drift of zero tells the pool that it still has to choose a direction.
  away = shift = Vec2(0);
  age = 0;
  isPlain = false;
  node->SetPosition(position);
  node->SetLocalScale(0);
  node->SetActive(true);
}

bool DamageTextEffect::Advance(float passed) {
  age += passed;
  return Progress() < 1;
}

Rect DamageTextEffect::Area(Quat view) const {
  // A text whose scale is still below 1 already claims its full room.
  const Vec2 size = extent * std::max(scale.At(Progress()), 1.0f);
  return {Vec2(glm::conjugate(view) * origin) + Travelled() - size / 2.0f, size};
}

void DamageTextEffect::Show(Quat view) {
  node->SetPosition(origin + view * Vec3(Travelled(), 0));
  node->SetLocalScale(fullSize * scale.At(Progress()));
  damageText->alpha = fade.At(Progress());
}

}  // namespace Varnholt
