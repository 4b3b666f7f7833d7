/// Arthur with a whole set of gear, and monsters to try it on.
#pragma once
#include "game/gear/sets/gear_sub_effect.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "tests/engine/add_with.h"
#include "tests/heroes/kits/lists.h"
#include "tests/monsters/monster_arena.h"

namespace Varnholt {

class SetArena : public Lists {
public:
  Ref<GearSubEffectManager> sets = Copy(GetAsset<Node>("battle/battle_services"))->Get<GearSubEffectManager>();

  SetArena() { BuildGround(), Frame(); }

  /// With these parameters, and no others.
  template <class Effect>
  Effect& Wear(std::string_view fields) {
    return Wear(NewAsset<Effect>(), fields);
  }
  /// That of content, but for these parameters.
  template <class Effect>
  Effect& WearKnown(const std::string& slug, std::string_view fields) {
    return Wear(Clone(GetAsset<Effect>("gear_sets/" + slug)), fields);
  }
  template <class Effect>
  Effect& Wear(Effect* definition, std::string_view fields) {
    FromValue(TypeOf<Effect>(), definition, ParseJson(fields));
    definition->slug = "worn";
    auto* worn = NewAsset<GearSubEffectDatabase>();
    worn->subEffects.emplace_back(definition);
    Link(*sets, "gearSubEffectDatabase", worn);
    return dynamic_cast<Effect&>(*sets->AddEffect("worn", hero.Get()));
  }
  /// With 1000 health, and no will of its own.
  BaseMonster& Put(Vec3 place, MonsterType type = MonsterType::Creep) {
    BaseMonster& monster = PlaceMonster(*this, soldier, place);
    monster.monsterType = type;
    monster.isManualControl = true;
    Frame();
    return monster;
  }
  /// An ordinary blow of his.
  void Strike(IDamageable& target) { target.CheckTakeDamage(0, false, false, hero.Get(), false); }
  /// One that he takes.
  void Suffer(IDamageable* attacker) { Hit(1, attacker); }
  float Lost(const BaseMonster& monster) { return std::round(stats.hp - monster.characterHeath->hp); }
};

}  // namespace Varnholt
