#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseMonster;

/// One thing that a monster can be busy with. Its template names the asset; each monster works on a clone of its own.
class BaseMonsterState : public Asset {
public:
  virtual void SetMonster(BaseMonster* owner);
  virtual void Enter() {}
  /// Once a frame, unless the monster is held by something.
  virtual void Tick() {}
  virtual void Exit() {}
  /// Between two lives of its monster: forgets what `Enter` doesn't set anew.
  virtual void ResetForReuse() {}

protected:
  Ref<BaseMonster> monster;
  float timeInState = 0;

private:
  FIELDS(BaseMonsterState)
};

}  // namespace Varnholt
