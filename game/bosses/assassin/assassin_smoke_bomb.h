#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class AssassinBoss;

/// Smoke that stays where it is placed. In it many blows miss the boss, and he is sooner after whoever walks away.
class AssassinSmokeBombAttack : public Component {
public:
  /// `buffAS` and `buffEvasion` are what the boss gains in it.
  void Place(AssassinBoss& boss, float scale, float seconds, float buffAS, float buffEvasion);
  void AutoHide();

  void OnContactEnter(Collider& other) override;
  void OnContactExit(Collider& other) override;

private:
  void LoseOwner();

  FIELDS(AssassinSmokeBombAttack)
  METHODS(AssassinSmokeBombAttack, AutoHide)

  Ref<AssassinBoss> bossOwner;
  bool isOwnerInside = false;
  float buffAS = 0, buffEvasion = 0;
};

class AssassinSmokeBomb : public BaseSimpleMonsterSkill {
public:
  using BaseSimpleMonsterSkill::Configure;
  /// Also "time", "buffAsp" and "buffEvasion".
  void Configure(const Value& params) override;
  void SetData(const SkillData& data) override;
  void UseSkill() override;

  void OnDestroy() override;

private:
  Routine Throw();
  void PutAway() override { smokeBombAttack->AutoHide(); }

  Ref<AssassinSmokeBombAttack> smokeBombAttack;  // on an inactive child
  float frameAttack = 0.2f;                      // seconds into the clip
  float range = 4;                               // metres
  float timeActiveBomb = 5, buffAsp = 0.3f, buffEvasion = 0.5f;
  FIELDS(AssassinSmokeBomb, smokeBombAttack, frameAttack, range, timeActiveBomb, buffAsp, buffEvasion)
};

}  // namespace Varnholt
