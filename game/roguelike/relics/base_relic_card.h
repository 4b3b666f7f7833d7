#pragma once
#include "engine/assets/asset.h"
#include "engine/graphics/textures/texture.h"
#include "game/data/shared_types.h"

namespace Varnholt {

struct RelicRootData;

/// A relic: what it looks like, and what it gives at each of its levels.
class BaseRelicCard : public Asset {
public:
  int id = 0;
  GameRarity rarity = GameRarity::Common;
  int maxLevel = 1;
  std::string cardTitle, cardDescription;  // as the table has them; players read Title and Description
  Ref<Sprite> cardIconSprite;

  std::string Title() const;
  /// In a few words, the same at every level.
  std::string Description() const;
  /// With the figure of the level that the player owns, or would gain first.
  virtual std::string GetDescription() const { return Description(); }

  /// Writes what it gives at that level.
  virtual void OnVisit(RelicRootData&, int /*level*/) const {}
  /// The player gains it, or its next level.
  virtual void Unlock() const;

protected:
  /// The last one for levels beyond them.
  static float ValueAt(const std::vector<float>& values, int level);
  float OwnedValue(const std::vector<float>& values) const;

private:
  FIELDS(BaseRelicCard, id, rarity, maxLevel, cardTitle, cardDescription, cardIconSprite)
};

}  // namespace Varnholt
