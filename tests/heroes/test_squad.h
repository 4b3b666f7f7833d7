/// The game's own squad and hero templates with a plain kit, a joystick, and ground to walk on.
#pragma once
#include "engine/graphics/window.h"
#include "engine/input/touch.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/joystick.h"
#include "game/core/events/game_event_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/heroes/hero_data_manager.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/gear/gear_manager.h"
#include "game/gear/sets/gear_sub_effect.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/heroes/squad/character_group_config.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/heroes/squad/hero_movement_in_group_controller.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/relics/relic_database.h"
#include "tests/combat/arena.h"
#include "tests/engine/data_folder.h"

namespace Varnholt {

/// Is over as soon as it is used.
class TestSkill : public BaseHeroSkill {
public:
  using BaseHeroSkill::impactVfxPrefab, BaseHeroSkill::targetingType, BaseHeroSkill::cameraShakeEvent;
  int uses = 0;

  void UseSkill() override {
    BaseHeroSkill::UseSkill();
    ++uses;
    ShakeCamera();
    baseHeroOwner->SetIsAttacking(false);
  }
  FIELDS(TestSkill)
};

class TestHero : public BaseHeroController {
public:
  int blows = 0;

  CharacterStasConfig& Stats() { return characterStasController->generalConfig; }
  TestSkill& Skill(int slot) { return static_cast<TestSkill&>(*GetListSkill()[slot - 1]); }
  Skills GetListSkill() override { return {skill1, skill2, skill3, ultimateSkill}; }
  void LogicOnAttackFrame() override {
    BaseHeroController::LogicOnAttackFrame();
    ++blows;
    characterAttackLogic->CastNormalAttack();
  }
  FIELDS(TestHero)
};

/// Does what a test tells it, for hero 1 alone.
struct TestCard : BaseCard {
  std::function<void(BaseHeroController&)> effect;
  int extras = 0;

  bool CanApply(const BaseHeroController& hero) const override { return hero.id == 1; }
  void Apply(BaseHeroController& hero, bool) override { effect(hero); }
  void ApplyExtra() override { ++extras; }
  FIELDS(TestCard)
};

/// Adds a point of damage.
struct TestSetEffect : GearSubEffect {
  void Activate() override { owner->characterStasController->IncreaseAtkDmg(1); }
  FIELDS(TestSetEffect)
};

/// Heroes 1 to 4 are knights with the arena's stats. Their skills reach 2 m, cool down for 10 s and have no chance.
/// The squad walks 5 m each second and returns at 8; three stand 1.5 m from its middle.
class TestSquad : DataFolder, public Arena {
public:
  Node* managers = NewNode("Managers");
  GameEventManager& events = *managers->Add<GameEventManager>();
  RelicRootData& relics = managers->Add<RelicDatabase>()->rootData;
  Ref<TestHero> model;
  Ref<CharacterGroupController> squad;
  Ref<BattleHeroFactory> factory;
  Ref<Joystick> joystick;
  GameLimitBreak limitBreak = GameLimitBreak::LB0;

  TestSquad();
  ~TestSquad() override;

  /// The saved team enters and is shown; 0 is an empty place.
  void Enter(std::initializer_list<int> team);
  TestHero& Member(int index) { return static_cast<TestHero&>(*factory->ListHeroes().at(index)); }
  /// Holds the stick there; it acts from the next frame on.
  void Steer(Vec2 axes);
  void Release() { Fingers::Lift(0); }

private:
  void MakeKit();
  void MakeJoystick();
};

inline bool IsNear(Vec3 a, Vec3 b, float within = 0.1f) { return glm::length(Flat(a - b)) <= within; }

}  // namespace Varnholt
