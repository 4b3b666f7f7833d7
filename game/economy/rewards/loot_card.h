#pragma once
#include "engine/events/bound_call.h"
#include "engine/scenes/component.h"
#include "game/data/currency_type.h"

namespace Engine {
class Animator;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

ENUM(LootRarity, Common, Rare, Epic, Legendary)

/// A card with some of one currency, which begins face down.
class LootCard : public Component {
public:
  virtual void SetData(CurrencyType type, int amount);
  /// Gives the seconds that it takes to turn.
  virtual float TriggerAnim();
  virtual void TriggerFinishAnim() { onFinish.Run(*node); }

private:
  Task<> LoadIcon(CurrencyType type);

  Ref<ImageView> icon;
  Ref<Label> nameText, amtText;
  Ref<Animator> animator;
  std::string flipClip = "Flip";
  LootRarity rarity = LootRarity::Common;
  BoundCalls onFinish;
  FIELDS(LootCard, icon, nameText, amtText, animator, flipClip, rarity, onFinish)
};

}  // namespace Varnholt
