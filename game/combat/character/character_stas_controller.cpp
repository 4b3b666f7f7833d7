/*
 * Holds a character's stats and works out what depends on them: damage, evasion and pace. A load
 * fills generalConfig, and the damage and evasion getters here read it from then on and apply
 * buffs on top at each call. The variants for monsters, bosses and slimes change how the stats are
 * loaded, while the one for heroes gathers bonuses from cards. Paces are kept per giver and
 * multiplied into one whenever that list changes.
 */
#include "game/combat/character/character_stas_controller.h"

#include "engine/assets/text_asset.h"
#include "engine/base/log.h"
#include "engine/format/number.h"
#include "engine/random/random.h"
#include "game/data/global_game_setting.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/monsters/slimes/base_slime_controller.h"

namespace Varnholt {

static std::optional<CharacterStasConfig> TableRow(int id, int level) {
  if (!HeroCollectionDB::instance) return {};
  return HeroCollectionDB::instance->GetHeroStatsConfig(id, level);
}

// The first source that applies wins, and the next isn't tried even if it finds nothing: a given
// config, the hero collection for those who aren't NPCs, then the table from level 1 up. With
// nothing found, the stats stay as they were.
void CharacterStasController::LoadCharacterStats(int id, int level, const CharacterStasConfig* newConfig, bool isNpc) {
  std::optional<CharacterStasConfig> found;
  if (newConfig)
    found = newConfig->Clone();
  else if (!isNpc && !GlobalGameSetting::UsesLocalConfig() && HeroCollectionManager::Exists())
    found = HeroCollectionManager::Instance()->GetFinalStats(id);
  else if (level >= 1)
    found = TableRow(id, level);
  if (found) generalConfig = std::move(*found);
  baseHp = generalConfig.hp;
  baseDmg = generalConfig.dmg;
  cooldownReduce = generalConfig.cooldownReduce;
}

/// Null counts as 0; throws for what is no number.
static float NumberIn(const Value& table, std::string_view key, float whenAbsent = 0) {
  const Value* value = table.Find(key);
  if (!value) return whenAbsent;
  const double number = value->IsNull() ? 0 : value->IsBool() ? NAN : value->Number(NAN);
  // Written as a negated test because NaN fails every such comparison; it also turns away
  // infinities and numbers too large for a float.
  if (!(std::abs(number) <= std::numeric_limits<float>::max()))
    throw DataError("\"" + std::string(key) + "\" is not a number");
  return float(number);
}

void CharacterStasController::OverrideStats(const TextAsset& config) try {
  const Value table = ParseJson(config.text);
  if (!table.IsTable()) throw DataError("it is not an object");
  // Works on a copy: the reads below can throw, and then generalConfig is still untouched.
  CharacterStasConfig block = generalConfig;
  block.hp = NumberIn(table, "hp");
  block.dmg = NumberIn(table, "dmg");
  block.spd = NumberIn(table, "spd");
  block.expDrop = NumberIn(table, "expDrop");
  // Unlike the four above, which become 0 when absent, these two keep their present value.
  block.blockRateIgnore = NumberIn(table, "blockRateIgnore", block.blockRateIgnore);
  block.evasionIgnore = NumberIn(table, "evasionIgnore", block.evasionIgnore);
  const float scale = NumberIn(table, "scale");

  generalConfig = std::move(block);
  if (scale > 0) Grow(scale);
  baseHp = generalConfig.hp;
  baseDmg = generalConfig.dmg;
} catch (const DataError& error) {
  LogError(node->name + " keeps its stats, " + config.key + " can't be read: " + error.what());
}

const CharacterStasConfig& CharacterStasController::AssembledConfig() {
  if (!assembled) assembled = generalConfig;
  return *assembled;
}

float CharacterStasController::GetFinalDamage(float rateDmg, bool isSkillDmg, bool& isCrit, float extraCritRate,
                                              float extraCritDmg) {
  isCrit = engineRandom.Chance(GetCriticalRate() + extraCritRate);
  // With dmg 100, rateDmg 1.5, an attack buff of 0.2, a critical factor of 2.5 and buffAtkDmgRate
  // 0.1, a critical normal hit deals (150 + 20) * 2.5 * 1.1 = 467.5. The attack buff is a share of
  // dmg itself, which rateDmg doesn't scale.
  float damage = generalConfig.dmg * rateDmg;
  if (!isSkillDmg) damage += generalConfig.dmg * GetNormalAttackBuffRateDamage();
  if (isCrit) damage *= GetCriticalMultiplier() + extraCritDmg;
  return damage * (1 + buffAtkDmgRate);
}

float CharacterStasController::GetBasicDamage() {
  // Zero means not recorded yet: the first call keeps the present damage, and later changes to
  // generalConfig.dmg don't show here.
  if (baseDmg == 0) baseDmg = generalConfig.dmg;
  return baseDmg;
}

float CharacterStasController::GetBasicHp() {
  if (baseHp == 0) baseHp = generalConfig.hp;
  return baseHp;
}

/// By reference, not by address: what a giver gave may outlast it, and is taken back all the same.
static auto IsFrom(const Object& giver) {
  return [giver = Ref(&giver)](const auto& given) { return given.giver == giver; };
}

void CharacterStasController::SetPace(const Object& giver, Pace given) {
  // A giver holds one pace at a time, so a new one replaces the old instead of multiplying with
  // it.
  std::erase_if(givenPaces, IsFrom(giver));
  givenPaces.push_back({&giver, given});
  MultiplyPaces();
}

void CharacterStasController::TakeBackPace(const Object& giver) {
  if (std::erase_if(givenPaces, IsFrom(giver))) MultiplyPaces();
}

bool CharacterStasController::HasPaceOf(const Object& giver) const {
  return std::ranges::any_of(givenPaces, IsFrom(giver));
}

/// Anew each time: dividing would leave crumbs.
void CharacterStasController::MultiplyPaces() {
  // Paces of 0.5 and 1.2 give 0.6; once the first is taken back, exactly 1.2 remains.
  pace = {};
  for (const GivenPace& given : givenPaces)
    pace = {pace.walking * given.pace.walking, pace.striking * given.pace.striking};
}

void CharacterStasController::SetCustomMoveSpeed(float speed) {
  if (speed > 0) generalConfig.spd = speed;
}

float HeroStasController::GetEvasionRate() {
  // Reading uses up the sure evasion: the first call after a neutral card returns 1 and the next
  // one the joined rate, so a call made just to show the rate would spend it.
  if (std::exchange(isGetEvasionCard, false)) return 1;
  return 1 - (1 - generalConfig.evasion) * (1 - totalEvasionFromNeutralCards) * (1 - totalEvasionFromOtherCards);
}

void HeroStasController::IncreaseCritDmg(float value, float maxCritDmgStack) {
  maxCritStack = maxCritDmgStack;
  if (!HasReachMaxCritDmgStack()) currCritDmgStack = std::min(currCritDmgStack + value, maxCritStack);
}

void HeroStasController::IncreaseEvasion(float rate, bool isFromNeutralCard, float maxRateFromNeutralCard) {
  Log(Format("Increase evasion{0}, max rate: {1}", {rate, maxRateFromNeutralCard}));
  const auto joined = [rate](float total) { return 1 - (1 - total) * (1 - rate); };
  if (!isFromNeutralCard) {
    totalEvasionFromOtherCards = joined(totalEvasionFromOtherCards);
    return;
  }
  isGetEvasionCard = true;
  // Only neutral cards are capped: 0.3 joined with 0.2 is 0.44, and a cap of 0.4 cuts that to 0.4.
  // A total already above a lower cap is left alone, where min would shrink it.
  if (totalEvasionFromNeutralCards < maxRateFromNeutralCard)
    totalEvasionFromNeutralCards = std::min(joined(totalEvasionFromNeutralCards), maxRateFromNeutralCard);
}

void MonsterStasController::LoadCharacterStats(int id, int level, const CharacterStasConfig* newConfig, bool) {
  // Taken before generalConfig is replaced, so a monster loaded again with neither config nor
  // table row falls back to its own first stats and not to its last ones.
  const CharacterStasConfig& own = AssembledConfig();
  generalConfig = newConfig ? newConfig->Clone() : TableRow(id, level).value_or(own.Clone());
  if (customScaleRate != 0) Grow(customScaleRate);
}

void BossStasController::LoadCharacterStats(int id, int level, const CharacterStasConfig* newConfig, bool) {
  Log("Load boss stas");
  if (!isForceCustomConfig) return MonsterStasController::LoadCharacterStats(id, level, newConfig);
  Grow(customScaleRate);
  // A forced config goes in as it stands; newConfig and the table aren't asked.
  generalConfig = bossRaidConfig.Clone();
}

void SlimeStasController::LoadCharacterStats(int id, int level, const CharacterStasConfig* newConfig, bool) {
  MonsterStasController::LoadCharacterStats(id, level, newConfig);
  if (newConfig) Log("Monster range: " + ToText(newConfig->range));
  // Comes last, so that the slime's own setup finds the stats loaded.
  if (auto* slime = Get<BaseSlimeController>()) slime->InitSlimeStas();
}

}  // namespace Varnholt
