/// Pages of the developers' panel in a fight.
#pragma once
#include "engine/routines/task.h"
#include "game/combat/attacks/skill_effect.h"
#include "tests/trials/cheat_pages.h"
#include "tests/trials/trial_waves.h"

namespace Varnholt {

/// Who is in the squad, and who of them lives.
class SquadCheats : public CheatPage {
public:
  void OnStart() override;

private:
  Task<> SetSize(int size);
  FIELDS(SquadCheats)

  bool isChanging = false;
};

/// Monsters on demand, and what can be done to all of them at once.
class MonsterCheats : public CheatPage {
public:
  void OnStart() override;

private:
  struct Affliction {
    SkillEffect effect = SkillEffect::None;
    float duration = 0;
    float value = 0;  // blows each second, factor on speed, or metres
    Ref<Node> vfx;    // of a burn or a slowness
    FIELDS(Affliction, effect, duration, value, vfx)
  };
  static void Afflict(const Affliction& affliction);

  // By the texts of their buttons.
  Map<std::string, Affliction> afflictions;
  Map<std::string, MonsterPack> packs;
  FIELDS(MonsterCheats, afflictions, packs)
};

}  // namespace Varnholt
