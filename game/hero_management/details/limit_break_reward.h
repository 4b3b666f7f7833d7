/// What a hero's next limit break brings: a card that he begins every chapter with, or better stats for good.
#pragma once
#include "game/core/names.h"

namespace Varnholt {

class BaseCard;
struct HeroData;

namespace LimitBreakReward {
/// None after his last.
BaseCard* CardOf(const HeroData& hero);
/// In the player's language.
std::string Describe(const HeroData& hero);
}  // namespace LimitBreakReward

}  // namespace Varnholt
