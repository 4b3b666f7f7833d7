#include "game/data/game_resource.h"

#include "game/data/profile/profile_records.h"

namespace Varnholt {

GameResource GameResource::Multiply(float value) const {
  GameResource result = *this;
  result.amount = int(float(amount) * value);
  return result;
}

std::string GameResource::ToString() const {
  return EnumToText(TypeOf<ItemCategory>(), int64_t(itemCategory)) + " - " + std::to_string(id) + ": " +
         std::to_string(amount);
}

}  // namespace Varnholt
