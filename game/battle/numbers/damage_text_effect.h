#pragma once
#include "engine/data/curve.h"
#include "engine/text/world_text.h"
#include "game/core/names.h"

namespace Varnholt {

/// A number or a word that pops up, drifts off and fades; its pool moves it on.
class DamageTextEffect : public Component {
public:
  /// Plain ones are gone sooner, and give way to all others.
  bool isPlain = false;
  // In metres along the picture, to its right and upward. The pool sets them.
  Vec2 away{0, 1};  // where it drifts; zero until the pool has decided
  Vec2 shift{0};    // by which it has made way

  void SetInfo(int score, const Paint& preset, float size, bool isHealing, bool isCrit);
  void SetInfo(std::string info, const Paint& preset, float size = 1);

  void Begin(Vec3 position);
  /// False when its time is over.
  bool Advance(float passed);
  /// What it covers, for a camera that is turned like this.
  Rect Area(Quat view) const;
  void Show(Quat view);
  void Hide() { node->SetActive(false); }

private:
  float Progress() const { return age / (isPlain ? plainSeconds : seconds); }
  Vec2 Travelled() const { return away * distance.At(Progress()) + shift; }

  Ref<WorldText> damageText;
  std::string critIcon;  // markup that stands before a critical hit
  float critSize = 1;    // factor
  float seconds = 1, plainSeconds = 1;
  Curve distance, scale, fade;  // over its life, from 0 to 1
  FIELDS(DamageTextEffect, damageText, critIcon, critSize, seconds, plainSeconds, distance, scale, fade)

  Vec3 origin{0};
  Vec2 extent{0};  // of its letters at full size
  float age = 0, fullSize = 1;
};

}  // namespace Varnholt
