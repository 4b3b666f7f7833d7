#pragma once
#include "engine/assets/asset.h"
#include "engine/base/color.h"
#include "game/data/shared_types.h"

namespace Engine {
class Graphic;
class PanelLook;
}  // namespace Engine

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
  /// Only what is precious stands in light; gives whether it is.
  bool Show(const std::vector<Ref<Graphic>>& lights, GameRarity rarity) const;

private:
  const RarityEntry* Find(GameRarity rarity) const;

  std::vector<RarityEntry> rarityEntries;
  FIELDS(RarityColor, rarityEntries)
};

}  // namespace Varnholt
