/*
 * Reads typed values out of a skill's parameter table. Float, Int and Count go through NumberOf,
 * which settles the default and the range in one place, while the two list readers take a text and
 * cut it at its commas. What can't be read ends in Refuse, whose DataError names the key.
 * CheckNamedKeys calls the named readers for their errors alone and drops the results.
 */
#include "game/monsters/skills/skill_config_extensions.h"

#include <charconv>

#include "engine/base/log.h"
#include "engine/base/strings.h"
#include "engine/data/json.h"

namespace Varnholt::SkillConfigExtensions {

constexpr double largestNumber = 2e9;  // it still fits an int
constexpr int mostOfOneThing = 50;

[[noreturn]] static void Refuse(std::string_view key, std::string_view expected) {
  throw DataError("\"" + std::string(key) + "\" is not " + std::string(expected));
}

static double NumberOf(const Value& params, std::string_view key, double otherwise) {
  const Value& value = params[key];
  if (value.IsNull()) return otherwise;
  const double number = value.IsBool() ? NAN : value.Number(NAN);
  // NaN fails each comparison, so the negated test refuses it along with numbers beyond 2e9;
  // `number > largestNumber` would let it through.
  if (!(std::abs(number) <= largestNumber)) Refuse(key, "a number");
  return number;
}

float Float(const Value& params, std::string_view key, float otherwise) {
  return float(NumberOf(params, key, otherwise));
}

int Int(const Value& params, std::string_view key, int otherwise) {
  // In the default rounding mode halves go to the even neighbour: 2.5 gives 2, and 3.5 gives 4.
  return int(std::nearbyint(NumberOf(params, key, otherwise)));
}

int Count(const Value& params, std::string_view key, int otherwise) {
  const int count = Int(params, key, otherwise);
  if (count <= mostOfOneThing) return count;
  Log("\"" + std::string(key) + "\" is " + std::to_string(count) + ", which counts as " +
      std::to_string(mostOfOneThing));
  return mostOfOneThing;
}

bool Bool(const Value& params, std::string_view key, bool otherwise) {
  const Value& value = params[key];
  if (value.IsNull()) return otherwise;
  if (value.IsNumber()) return value.Number() != 0;
  // A value that can be read gives the same answer whatever the fallback. One that only echoes the
  // fallback gives two different answers and is refused.
  if (value.Bool(true) != value.Bool(false)) Refuse(key, "true or false");
  return value.Bool();
}

std::string String(const Value& params, std::string_view key, std::string otherwise) {
  const Value& value = params[key];
  if (value.IsList() || value.IsTable()) Refuse(key, "a text");
  return value.IsNull() ? otherwise : value.IsText() ? value.Text() : ToJson(value);
}

static std::vector<std::string> PiecesOf(std::string_view text) {
  std::vector<std::string> pieces;
  for (size_t begin = 0; begin < text.size();) {
    // After the last comma `find` gives npos, which the minimum turns into the end of the text.
    // "3, 7,,12" becomes "3", " 7" and "12": the empty piece is dropped, the space is kept.
    const size_t end = std::min(text.find(',', begin), text.size());
    if (end > begin) pieces.emplace_back(text.substr(begin, end - begin));
    begin = end + 1;
  }
  return pieces;
}

std::vector<int> UnitsSpawnIdInt(const Value& params) {
  std::vector<int> ids;
  for (const std::string& piece : PiecesOf(UnitsSpawnIdString(params))) {
    const std::string_view digits = Trimmed(piece);
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), ids.emplace_back());
    // Leftover characters are refused as well as overflow, so "7x" fails. So does a piece of
    // nothing but spaces, unlike an empty one, which PiecesOf has dropped.
    if (error != std::errc() || end != digits.data() + digits.size()) Refuse("unitsSpawnId", "a list of ids");
  }
  return ids;
}

std::vector<std::string> ListSkillCanCombo(const Value& params) { return PiecesOf(String(params, "listSkill")); }

void CheckNamedKeys(const Value& params) {
  // There is one loop for each return type, as the function pointers in a braced list must share a
  // type.
  for (auto read : {Cooldown, ChargeTime, Duration, RateDmg, AttackRange, PercentHealing}) read(params);
  for (auto read : {NumSummon, MinNumSummon, MaxNumSummon, NumTarget}) read(params);
  for (auto read : {IsUseExecutorAttack, Ready, IsBurnAttack, CanSpam}) read(params);
  UnitsSpawnIdInt(params);
  ListSkillCanCombo(params);
}

}  // namespace Varnholt::SkillConfigExtensions
