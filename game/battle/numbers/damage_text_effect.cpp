#include "game/battle/numbers/damage_text_effect.h"

#include "engine/tweens/ease.h"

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
  Advance(0);
}

void DamageTextEffect::Begin(Vec3 position, float side) {
  origin = position;
  sideways = side * drift;
  age = 0;
  node->SetActive(true);
}

bool DamageTextEffect::Advance(float passed) {
  age += passed;
  float part = age / seconds;
  node->SetPosition(origin + Vec3(sideways * Eased(Ease::OutQuad, part), height.At(part), 0));
  node->SetLocalScale(fullSize * scale.At(part));
  damageText->alpha = fade.At(part);
  return age < seconds;
}

}  // namespace Varnholt
