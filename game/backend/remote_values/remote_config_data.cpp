/*
 * Puts tuning values that are out of range back to their built-in ones. Three tables pair a field
 * with its least and greatest value: whole numbers, fractions, and texts that hold lists of
 * numbers. ForgetNonsense walks through them after values have been merged. A field without a row
 * in a table is not checked.
 */
#include "game/backend/remote_values/remote_config_data.h"

#include "engine/base/log.h"
#include "engine/data/numbers.h"

namespace Qov {

namespace {

using Data = RemoteConfigData;

// One row: a pointer to the member and its limits, both inclusive. The built-in value must lie
// within them too, as it is what replaces a bad one.
template <class T>
struct Bounds {
  T Data::* value;
  T least, most;
};

// What is paid for may cost nothing, as on a free weekend.
constexpr Bounds<int> wholeNumbers[] = {
    {&Data::maxStamina, 1, 1000},
    {&Data::staminaMinusOnPlay, 0, 1000},
    {&Data::chanceFree, 0, 100},
    {&Data::chanceGem, 0, 100},
    {&Data::amountGetFree, 0, 1000},
    {&Data::amountGetGem, 1, 1000},
    {&Data::amountGem, 0, 100'000},
    {&Data::timeInSecondsToRevive, 0, 600},
    {&Data::amountGemToRevive, 0, 100'000},
    {&Data::CooldownReceiveAfk, 1, 1000},
    {&Data::MaxAfkDuration, 0, 1000},
    {&Data::MaxAfkCollectByAdsSlot, 0, 100},
    {&Data::MaxAfkByStaminaSlot, 0, 100},
    {&Data::CostAfkCollectByStamina, 0, 1000},
    {&Data::numDailyGoldRushTicket, 0, 100},
    {&Data::numDailySoulRushTicket, 0, 100},
    {&Data::numDailyBossModeTicket, 0, 100},
    {&Data::numDailyPvpTicket, 0, 100},
    {&Data::numDailyGoldRushAd, 0, 100},
    {&Data::numDailySoulRushAd, 0, 100},
    {&Data::numDailyBossTowerAd, 0, 100},
    {&Data::numFirstGoldRushTicket, 0, 100},
    {&Data::numFirstSoulRushTicket, 0, 100},
    {&Data::numFirstBossModeTicket, 0, 100},
    {&Data::maxDefenderRoundPerGame, 1, 100},
    {&Data::amountShardUnlockHero, 0, 100'000},
    {&Data::maxReRollSkill, 0, 100},
    {&Data::heroLimitBreakStep, 0, 1000},
    {&Data::rerollLuckyWheelCount, 0, 100},
    {&Data::freeNormalGradeTimeInMinutes, 1, 1'000'000},
    {&Data::gemGetSocial, 0, 10'000},
    {&Data::storyClaimedGem, 0, 10'000},
};

constexpr Bounds<float> numbers[] = {
    {&Data::timeAddaStamina, 60, 1e6f},     {&Data::immortalTimeInSecondsAfterRevive, 0, 60},
    {&Data::gearLevelCoefficient, 0, 0.2f},  // for each of more than a hundred levels, one upon the other
    {&Data::camFOVDefenderMode, 1, 100},    {&Data::camFOVBossMode, 1, 100},
    {&Data::minBossCamFov, 1, 100},         {&Data::maxBosCamFov, 1, 100},
};

struct ListBounds {
  std::string Data::* value;  // numbers with commas between them
  double least, most;
};
constexpr ListBounds lists[] = {
    {&Data::amountGemStep, 0, 100'000},
    {&Data::percentHealthRevivalByHeroCount, 0.01, 1},
};

/// Not for what is no number at all.
template <class T>
bool IsWithin(const T& value, T least, T most) {
  // Written so that NAN fails: both comparisons are false for it.
  return value >= least && value <= most;
}

// Checks piece by piece: "100,200,300" is cut at 3, 7 and its end, 11; then from is 12 and the
// loop stops. One bad piece rejects the whole list.
bool AreWithin(std::string_view list, double least, double most) {
  // With <= rather than <, an empty list or one that ends with a comma still has its last, empty
  // piece checked.
  for (size_t from = 0; from <= list.size();) {
    const size_t to = std::min(list.find(',', from), list.size());
    // A piece that can't be read becomes NAN and so counts as out of bounds.
    if (!IsWithin(TextToNumber<double>(list.substr(from, to - from)).value_or(NAN), least, most)) return false;
    from = to + 1;
  }
  return true;
}

}  // namespace

void RemoteConfigData::ForgetNonsense() {
  // Made from the initializers in the struct alone, so it knows nothing of values set later on an
  // instance.
  static const RemoteConfigData builtIn;
  // Takes a pointer to member, so one lambda serves ints, floats and texts. The name for the log
  // is found by comparing addresses with the reflected fields.
  auto keep = [this](auto value, bool isSound) {
    if (isSound) return;
    for (const Field& field : TypeOf<RemoteConfigData>().fields)
      if (field.In(this) == &(this->*value)) Log("Out of its bounds: " + field.name);
    // The built-in value, not the nearest limit: a maxStamina of 5000 becomes 30, not 1000.
    this->*value = builtIn.*value;
  };
  for (const auto& [value, least, most] : wholeNumbers) keep(value, IsWithin(this->*value, least, most));
  for (const auto& [value, least, most] : numbers) keep(value, IsWithin(this->*value, least, most));
  for (const auto& [value, least, most] : lists) keep(value, AreWithin(this->*value, least, most));
}

}  // namespace Qov
