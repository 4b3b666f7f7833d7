#include "game/roguelike/relics/relic_database.h"

#include "game/data/profile/user_profile.h"
#include "game/roguelike/relics/relic_card_db.h"

namespace Varnholt {

void RelicDatabase::OnWake() {
  Singleton::OnWake();
  if (!relicCardDB) relicCardDB = NewAsset<RelicCardDB>();
}

const RelicRootData& RelicDatabase::RootData() {
  static const RelicRootData nothing;
  return Exists() ? Instance()->rootData : nothing;
}

void RelicDatabase::Initialize(const VnUserProfile& profile) {
  numRolled = profile.relicRoll;
  unlockedRelics.Clear();
  for (const PlayerRelicDto& relic : profile.relics) unlockedRelics[relic.relicId] = relic.level;
  RebuildRelicRootData();
}

void RelicDatabase::RebuildRelicRootData() {
  rootData = {};
  for (const auto& [id, level] : unlockedRelics)
    if (const BaseRelicCard* card = relicCardDB->GetCardConfig(id)) card->OnVisit(rootData, level);
}

int RelicDatabase::GetRelicUnlockedLevel(int id) const { return unlockedRelics.Get(id); }

}  // namespace Varnholt
