/// Throws of the shield, which comes back.
#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class AttackBox;
class ChakramController;

/// What both have in common: the aim, the mark along the flight, and the empty hand.
class ShieldThrowSkill : public BaseSimpleMonsterSkill {
public:
  bool IsSkillReady() const override { return !thrown && BaseSimpleMonsterSkill::IsSkillReady(); }
  void UseSkill() override;

protected:
  /// Its poses, and the throw.
  virtual Routine Throw() = 0;
  virtual void OnCatchShield();
  /// At its target, or where it looks.
  void Aim();
  void InstantiateAOEIndicator(Vec3 position, Quat rotation) { MarkWay(position, rotation, _indicatorSize.z); }
  void AnnounceThrow() { InstantiateAOEIndicator(boomerangSpawner->Position(), aim); }
  /// Whatever flies is on the way from now on.
  template <class Missile>
  Missile& LetGo(const Ref<Missile>& prefab) {
    ShowHeldShield(false);
    Missile* missile = Copy(prefab, boomerangSpawner->Position(), aim, FlightRoot());
    thrown = missile->node;
    return *missile;
  }
  void Fly(int moves, float stay);
  void PutAway() override;

  float timeThrowBoomerang = 0.3f;  // seconds from the throwing pose to the flight
  float timeShowIndicator = 1;
  Ref<Node> impactVfxPrefab;
  Vec3 _indicatorSize{0};
  Quat aim{1, 0, 0, 0};
  Ref<Node> thrown;

private:
  static Node* FlightRoot();
  void MarkWay(Vec3 from, Quat rotation, float length);
  /// It halts for the last time.
  Routine AnnounceReturn(float stay);
  void ShowHeldShield(bool isShown) { shieldRenderer->SetLocalScale(isShown ? 1 : 0); }

  Ref<Node> boomerangSpawner, shieldRenderer;  // the latter is the shield in its hand
  FIELDS(ShieldThrowSkill, boomerangSpawner, shieldRenderer, impactVfxPrefab, timeThrowBoomerang, timeShowIndicator)

  std::vector<Ref<AOEIndicator>> marks;
  bool hasNextTarget = false;
};

/// Hops from one target to the next. The first throws of its life follow each other.
class ShieldBoomerangSkill : public ShieldThrowSkill {
public:
  using ShieldThrowSkill::Configure;
  /// Also "numTarget": how many.
  void Configure(const Value& params) override;
  void SetData(const SkillData& data) override;
  void UseSkill() override;

private:
  Routine Throw() override;
  void OnCatchShield() override;

  Ref<AttackBox> attackBoxPrefab;  // with a BoomerangController
  int _totalNumThrow = 1, _curNumThrow = 0;
  FIELDS(ShieldBoomerangSkill, attackBoxPrefab, _totalNumThrow, _curNumThrow)
};

/// Stays far out for a while, and grinds whoever comes near. For a monster with an instanced driver.
class MegaShieldBoomerangSkill : public ShieldThrowSkill {
public:
  void SetData(const SkillData& data) override;

private:
  Routine Throw() override;

  Ref<ChakramController> boomerangPrefab;
  float timeCharge = 1;
  float interval = 0.5f, timeStay = 3;  // between two ticks, and in all
  float width = 2;                      // of the mark
  FIELDS(MegaShieldBoomerangSkill, boomerangPrefab, timeCharge, interval, timeStay, width)
};

}  // namespace Varnholt
