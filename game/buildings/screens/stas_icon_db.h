#pragma once
#include "engine/graphics/textures/texture.h"
#include "game/core/singleton.h"

namespace Varnholt {

ENUM(Status_Type, ATTACK_DAMAGE, ATTACK_SPEED, ARMOUR, CRITICAL_CHANCE, DODGE_CHANCE, HEALTH_REGENRATION, HP,
     SPAWN_RATE, TARGET_TYPE, DAMAGE_TYPE, RANGRE, TRIGGER_RADIUS, RESOURCE_TYPE, SPACE_POINT, MAX_CAPACITY)
ENUM(UnitSpawnType, FOOT_MAN = 4, DANCING_BONE, CHOPPING_BONE, KABOONE, CROSS_BONE, SKELETON_KING, CROSSBOWMAN = 20,
     LICH = 25, RHINO = 28)

/// The icons beside a building's stats and units; `missingSprite` for whatever has none.
class StasIconDB : public Singleton<StasIconDB> {
public:
  Ref<Sprite> GetSprite(Status_Type type) const;
  /// By the number of the character, as text.
  Ref<Sprite> GetUnitSprite(std::string_view id) const;

  Map<Status_Type, Ref<Sprite>> dictStatusSprite;
  Map<UnitSpawnType, Ref<Sprite>> dictUnitTypeSrite;
  Ref<Sprite> missingSprite;

private:
  FIELDS(StasIconDB, dictStatusSprite, dictUnitTypeSrite, missingSprite)
};

}  // namespace Varnholt
