/*
 * Wakes the relic singleton and creates a card database where none was assigned.
 */
#include "game/roguelike/relic_database.h"

#include "game/roguelike/relic_card_db.h"

namespace Varnholt {

void RelicDatabase::OnWake() {
  Singleton::OnWake();
  if (!relicCardDB) relicCardDB = NewAsset<RelicCardDB>();
}

}  // namespace Varnholt
