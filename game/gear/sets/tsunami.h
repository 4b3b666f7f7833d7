#pragma once
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

class BaseCharacterController;
class BaseMonster;

/// A wave that rolls on to the shore.
class Tsunami : public HitRateEffect {
public:
  void SetData(const Value& parameters) override;

protected:
  bool CastEffect(IDamageable& target, Quat rotation) override;

private:
  float speed = 0;  // metres a second
  FIELDS(Tsunami, speed)
};

/// Stuns whom it meets until it is gone, and carries the small ones along.
class TsunamiController : public Component {
public:
  void SetData(BaseCharacterController* owner, float speed);

  void OnContactEnter(Collider& other) override;
  void OnFrame() override;

private:
  struct Caught {
    Ref<BaseMonster> monster;
    int life = 0;
    bool IsHeld() const;
  };
  void Carry(BaseMonster& monster) const;
  bool IsOverGround() const;

  Ref<Node> splash;  // where it ends
  FIELDS(TsunamiController, splash)

  std::vector<Caught> _listMonsters;
  Ref<BaseCharacterController> _owner;
  float _speed = 0;
  bool _canMove = false;
};

}  // namespace Varnholt
