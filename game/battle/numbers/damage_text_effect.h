#pragma once
#include "engine/data/curve.h"
#include "engine/text/world_text.h"
#include "game/core/names.h"

namespace Varnholt {

/// A number or a word that pops up, rises and fades; its pool moves it on.
class DamageTextEffect : public Component {
public:
  void SetInfo(int score, const Paint& preset, float size, bool isHealing, bool isCrit);
  void SetInfo(std::string info, const Paint& preset, float size = 1);

  /// `side`, from -1 to 1, is where it drifts.
  void Begin(Vec3 position, float side);
  /// False when its time is over.
  bool Advance(float passed);
  void Hide() { node->SetActive(false); }

private:
  Ref<WorldText> damageText;
  std::string critIcon;  // markup that stands before a critical hit
  float critSize = 1;    // factor
  float seconds = 1;
  float drift = 0;            // to the side, at most
  Curve height, scale, fade;  // over its life, from 0 to 1
  FIELDS(DamageTextEffect, damageText, critIcon, critSize, seconds, drift, height, scale, fade)

  Vec3 origin{0};
  float age = 0, fullSize = 1, sideways = 0;
};

}  // namespace Varnholt
