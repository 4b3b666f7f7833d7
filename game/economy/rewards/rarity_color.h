#pragma once
#include "engine/assets/asset.h"
#include "engine/base/color.h"
#include "game/data/shared_types.h"

namespace Engine {
class PanelLook;
}

namespace Varnholt {

struct RarityEntry {
  GameRarity rarity = GameRarity::Common;
  Color color;
  Ref<PanelLook> background;
  FIELDS(RarityEntry, rarity, color, background)
};

/// The light and the surface that go with each rarity.
class RarityColor : public Asset {
public:
  /// White for one that has none.
  Color GetRarityColor(GameRarity rarity) const;
  /// That of the first entry for one that has none.
  Ref<PanelLook> GetRarityBackground(GameRarity rarity) const;

private:
  const RarityEntry* Find(GameRarity rarity) const;

  std::vector<RarityEntry> rarityEntries;
  FIELDS(RarityColor, rarityEntries)
};

}  // namespace Varnholt
