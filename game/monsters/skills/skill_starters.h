/// Small helpers that sit beside a monster's skills and get them going.
#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseSimpleMonsterSkill;

/// The skill beside it is ready when the stage starts.
class InstantReadyOnStart : public Component {
public:
  void OnStart() override;

private:
  FIELDS(InstantReadyOnStart)
};

/// These skills are ready a second into each life.
class SetSkilsReadyAtStart : public Component {
public:
  void OnEnable() override { StartRoutine(MakeReady()); }

private:
  Routine MakeReady();

  std::vector<Ref<BaseSimpleMonsterSkill>> skills;
  FIELDS(SetSkilsReadyAtStart, skills)
};

/// The skills on its object and below take their cooldowns from their own data.
class SetOwnDataFromLocalConfig : public Component {
public:
  void OnWake() override;

private:
  FIELDS(SetOwnDataFromLocalConfig)
};

/// For developers: the keys 0 to 5 use these skills.
class MonsterSkillDebugger : public Component {
public:
  void OnFrame() override;

private:
  std::vector<Ref<BaseSimpleMonsterSkill>> skills;
  FIELDS(MonsterSkillDebugger, skills)
};

}  // namespace Varnholt
