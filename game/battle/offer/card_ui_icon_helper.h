/*
 * Gives out card frames and icons from its lists. The value of the rarity or class is itself the
 * index, so each list has to follow the order of its enum from 0 upward; for a value without an
 * entry, at throws std::out_of_range.
 */
#pragma once
#include "game/core/singleton.h"
#include "game/heroes/classes/hero_classes.h"

namespace Engine {
class PanelLook;
class Sprite;
}  // namespace Engine

namespace Varnholt {

// Declared with its underlying type, the enum can be converted to int here without the header that
// lists its values.
enum class CardRarity : int;

/// The frames of cards by their rarity, and the signs of whom they serve.
class CardUIIconHelper : public FastSingleton<CardUIIconHelper> {
public:
  const Ref<PanelLook>& GetCardBackSprite(CardRarity rarity) const { return cardBackSprites.at(int(rarity)); }
  const Ref<PanelLook>& GetCardFrontSprite(CardRarity rarity) const { return cardFrontSprites.at(int(rarity)); }
  const Ref<PanelLook>& GetCardFadeSprite(CardRarity rarity) const { return cardFadeSprites.at(int(rarity)); }
  const Ref<Sprite>& GetClassSupportCardIcon(HeroClassType type) const { return classSupportCardIcons.at(int(type)); }
  const Ref<Sprite>& GetNeutralCardSupportIcon() const { return neutralCardSupportIcon; }

private:
  std::vector<Ref<PanelLook>> cardBackSprites, cardFrontSprites, cardFadeSprites;
  std::vector<Ref<Sprite>> classSupportCardIcons;
  Ref<Sprite> neutralCardSupportIcon;
  FIELDS(CardUIIconHelper, cardBackSprites, cardFrontSprites, cardFadeSprites, classSupportCardIcons,
         neutralCardSupportIcon)
};

}  // namespace Varnholt
