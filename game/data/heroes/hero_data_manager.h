#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Engine {
class Material;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// What a hero looks like wherever it is shown.
struct HeroDataEntry {
  int id = 0;
  AssetId<Node> inGameRef, heroManagementRef, heroVictoryRef, heroHomeRef;
  AssetId<Material> glowingMatRef;
  AssetId<Sprite> unlockIconRef, lockIconRef, skillIconRef, cooldownIconRef;
  std::vector<AssetId<Sprite>> skillIconRefs;  // by the skill's position
  AssetId<Node> ultimateVFXRef, unlockVFXRef;  // banners that announce it

  FIELDS(HeroDataEntry, id, inGameRef, heroManagementRef, heroVictoryRef, heroHomeRef, glowingMatRef, unlockIconRef,
         lockIconRef, skillIconRef, cooldownIconRef, skillIconRefs, ultimateVFXRef, unlockVFXRef)
};

class HeroDataManager : public Asset {
public:
  std::vector<HeroDataEntry> entries;
  /// None when there is none.
  const HeroDataEntry* GetEntryById(int id) const;
  void ReleaseAll() {}

private:
  FIELDS(HeroDataManager, entries)
};

}  // namespace Varnholt
