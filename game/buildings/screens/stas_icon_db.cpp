/*
 * Looks up icons by status or by unit number, with missingSprite as the answer when there is none.
 */
#include "game/buildings/screens/stas_icon_db.h"

#include <charconv>

namespace Varnholt {

Ref<Sprite> StasIconDB::GetSprite(Status_Type type) const {
  const Ref<Sprite> found = dictStatusSprite.Get(type);
  return found ? found : missingSprite;
}

Ref<Sprite> StasIconDB::GetUnitSprite(std::string_view id) const {
  int number = 0;
  // The whole text has to parse: 20 finds CROSSBOWMAN, while 20b stops before the b and counts as
  // no number.
  const bool isNumber = std::from_chars(id.data(), id.data() + id.size(), number).ptr == id.data() + id.size();
  const Ref<Sprite> found = isNumber ? dictUnitTypeSrite.Get(UnitSpawnType(number)) : Ref<Sprite>();
  return found ? found : missingSprite;
}

}  // namespace Varnholt
