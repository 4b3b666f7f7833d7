/*
 * Writes the texts that frenzies and additional cards share, reading `rate` by its type. A type
 * outside the four cases gets the unknown text.
 */
#include "game/roguelike/cards/hero_card_shapes.h"

#include "game/core/texts/localization_manager.h"

namespace Varnholt {

std::string BaseMegaCard::GetDescription() const { return Localized(cardDescription, {duration}); }

std::string BaseAdditionalCard::GetDescription() const {
  // clang-format off
  switch (additionalCardType) {
    using enum AdditionalCardType;
    case Chance:   return Localized("CARD_SKILL_CHANCE", {Percent(rate)});
    // A cooldown factor shrinks, so 0.8 reads as 20 percent less.
    case Cooldown: return Localized("CARD_SKILL_COOLDOWN", {Percent(1 - rate)});
    case Attack:   return Localized("CARD_SKILL_DAMAGE", {Percent(rate - 1)});
    case Duration: return Localized("CARD_SKILL_DURATION", {Percent(rate - 1)});
  }
  // clang-format on
  return Localized("CARD_SKILL_UNKNOWN");
}

}  // namespace Varnholt
