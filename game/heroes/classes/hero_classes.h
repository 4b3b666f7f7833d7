/// The classes of heroes, and how the cards that support a class reach its members.
#pragma once
#include "game/data/shared_types.h"

namespace Varnholt {

using HeroClassType = CharacterClass;

class IMageClass {
public:
  virtual void SetMageData(float atk, float radius) = 0;
};

class IFighterClass {
public:
  virtual void SetFighterData(float percentHPLoss, float percentSpeedGain) = 0;
};

}  // namespace Varnholt
