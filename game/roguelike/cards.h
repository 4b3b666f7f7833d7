#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

/// An upgrade that heroes take in battle, or hold from the start of it.
class BaseCard : public Asset {
public:
  std::string slug;  // its name in tables and saved runs

private:
  FIELDS(BaseCard, slug)
};

// Of stats. A limit break may grant one for good.
class AttackDmgCard : public BaseCard {
public:
  float buffAtkDmg = 0;
  FIELDS(AttackDmgCard, buffAtkDmg)
};
class CooldownReduceCard : public BaseCard {
public:
  float percent = 0;
  FIELDS(CooldownReduceCard, percent)
};
class EvasionCard : public BaseCard {
public:
  float rate = 0;
  FIELDS(EvasionCard, rate)
};
class CritRateCard : public BaseCard {
public:
  float critRate = 0;
  FIELDS(CritRateCard, critRate)
};
class MaxHPCard : public BaseCard {
public:
  float rate = 0;
  FIELDS(MaxHPCard, rate)
};
class BlockDmgCard : public BaseCard {
public:
  float percent = 0;
  FIELDS(BlockDmgCard, percent)
};

}  // namespace Varnholt
