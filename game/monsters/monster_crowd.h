/// Monsters don't stand inside each other.
#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class BaseMonster;

/// Its monster needs room in a crowd, and leaves room to others.
class CrowdMember : public Component {
public:
  void OnWake() override;
  void OnEnable() override;

private:
  friend class MonsterCrowd;

  float radius = 0.45f;  // at scale 1
  Ref<Node> model;       // a little larger or smaller in each life, for the eye alone
  FIELDS(CrowdMember, radius, model)

  Ref<BaseMonster> monster;
  bool isListed = false;
};

/// Moves apart those who are too close, once in a frame. Who runs makes way for who stands, and of two runners the one
/// behind: so those at the back never press the front row into the heroes, but flow around it. One who can't be pushed
/// is moved by nobody: it only steers, while it runs, around those who won't make way either. Whoever is
/// placed by a castle, a jump or a dash is left alone.
class MonsterCrowd : public FastSingleton<MonsterCrowd> {
public:
  void Join(CrowdMember& member);
  void OnLate() override;

private:
  static constexpr float held = -1;
  struct Body {
    Ref<CrowdMember> member;
    Vec2 place{0}, push{0};
    float radius = 0, height = 0;
    Vec2 ahead{0};        // towards its target
    float wayLeft = 0;    // 0 for one that stands, `held` for one that stays where it is
    bool isFirm = false;  // can't be pushed
  };

  static bool Look(Body& body);
  static void KeepOffTarget(Body& body, BaseMonster& monster, float distance);
  static void MakeWay(Body& body, Vec2 push, const Body& other);
  static void Part(Body& a, Body& b);
  void SortFromLeftToRight();
  void Spread(float seconds);

  FIELDS(MonsterCrowd)

  std::vector<Body> bodies;
};

}  // namespace Varnholt
