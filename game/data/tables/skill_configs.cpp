/*
 * Reads the parameters of a card from its JSON text, which CardParamObj parses on first use and
 * ReadParam searches.
 */
#include "game/data/tables/skill_configs.h"

#include "engine/data/json.h"
#include "game/combat/attacks/skill_effect.h"

namespace Varnholt {

const Value& GameCardConfig::CardParamObj() const {
  if (!cardParamObj) cardParamObj = ParseJson(cardParam);
  return *cardParamObj;
}

void GameCardConfig::ReadParam(std::string key, const Type& type, void* value) const {
  const std::string asIs = key;
  if (!key.empty()) key[0] = char(std::toupper(key[0]));
  const Value* found = CardParamObj().Find(key);
  if (!found) found = CardParamObj().Find(asIs);
  // If neither spelling is there, value keeps what the caller put in, which is how GetParam
  // returns its default.
  if (found) FromValue(type, value, *found);
}

}  // namespace Varnholt
