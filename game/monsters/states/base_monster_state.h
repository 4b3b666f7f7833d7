#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseMonster;

class IMonsterState {
public:
  virtual void Enter() = 0;
  /// Once a frame, unless the monster is held by something.
  virtual void Tick() = 0;
  virtual void Exit() = 0;
};

/// One thing that a monster can be busy with. Its template names the asset; each monster works on a clone of its own,
/// which takes over what FIELDS names.
class BaseMonsterState : public Asset, public IMonsterState {
public:
  virtual void SetMonster(BaseMonster* owner);
  virtual void CleanUp() { monster = nullptr; }
  void Enter() override {}
  void Tick() override {}
  void Exit() override {}
  /// It alone moves the monster: the crowd doesn't.
  virtual bool PlacesMonster() const { return false; }
  /// Between two lives of its monster: forgets what `Enter` doesn't set anew.
  virtual void ResetForReuse() {}

protected:
  Ref<BaseMonster> monster;
  float timeInState = 0;

private:
  FIELDS(BaseMonsterState)
};

}  // namespace Varnholt
