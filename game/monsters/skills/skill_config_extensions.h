/// Reads the "params" of a skill in a boss document. What is missing or null gives the default; what can't be read
/// throws a DataError.
#pragma once
#include "engine/data/value.h"
#include "game/core/names.h"

namespace Varnholt::SkillConfigExtensions {

float Float(const Value& params, std::string_view key, float otherwise = 0);
int Int(const Value& params, std::string_view key, int otherwise = 0);
/// How many of something. More than 50 count as 50, which is logged.
int Count(const Value& params, std::string_view key, int otherwise = 0);
bool Bool(const Value& params, std::string_view key, bool otherwise = false);
std::string String(const Value& params, std::string_view key, std::string otherwise = "");

inline float Cooldown(const Value& params) { return Float(params, "cooldown"); }
inline float ChargeTime(const Value& params) { return Float(params, "chargeTime"); }
inline float Duration(const Value& params) { return Float(params, "duration"); }
inline float RateDmg(const Value& params) { return Float(params, "rateDmg"); }
inline float AttackRange(const Value& params) { return Float(params, "attackRange"); }
inline float PercentHealing(const Value& params) { return Float(params, "percentHealing"); }
inline int NumSummon(const Value& params) { return Count(params, "numSummon", 5); }
inline int MinNumSummon(const Value& params) { return Count(params, "minNumSummon"); }
inline int MaxNumSummon(const Value& params) { return Count(params, "maxNumSummon"); }
inline int NumTarget(const Value& params) { return Count(params, "numTarget"); }
inline bool IsUseExecutorAttack(const Value& params) { return Bool(params, "useExecutorAttack"); }
inline bool Ready(const Value& params) { return Bool(params, "ready"); }
inline bool IsBurnAttack(const Value& params) { return Bool(params, "isBurn"); }
inline bool CanSpam(const Value& params) { return Bool(params, "canSpam"); }
inline std::string UnitsSpawnIdString(const Value& params) { return String(params, "unitsSpawnId"); }
/// From "3, 7,,12".
std::vector<int> UnitsSpawnIdInt(const Value& params);
/// The ids in "listSkill", with whatever spaces stand around them.
std::vector<std::string> ListSkillCanCombo(const Value& params);

/// Throws unless all of the above can be read.
void CheckNamedKeys(const Value& params);

}  // namespace Varnholt::SkillConfigExtensions
