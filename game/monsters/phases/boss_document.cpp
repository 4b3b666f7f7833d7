/*
 * Turns a boss's JSON into a BossDocument, or throws before any of it reaches the boss. Read
 * checks the stats and each phase, then sorts the phases by falling threshold, the order in which
 * MonsterPhaseStateMachine steps through them.
 */
#include "game/monsters/phases/boss_document.h"

#include "engine/data/json.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

namespace Params = SkillConfigExtensions;

constexpr float largestBossScale = 20;

static void Require(bool holds, const char* otherwise) {
  if (!holds) throw DataError(otherwise);
}

static void CheckStats(const Value& document) {
  for (const char* key : {"hp", "dmg", "spd", "expDrop", "blockRateIgnore", "evasionIgnore"})
    Require(Params::Float(document, key) >= 0, "a stat is negative");
  Require(Params::Float(document, "scale") <= largestBossScale, "\"scale\" is too large");
}

static void CheckPhase(const Value& phase) {
  for (const char* key : {"hpThreshold", "moveSpeed", "buffAtk"}) {
    // A missing key passes, but one that is written out as null doesn't.
    Require(!phase.Find(key) || !phase[key].IsNull(), "a number of a phase is null");
    Params::Float(phase, key);
  }
  Require(phase["skills"].IsList(), "a phase has no \"skills\"");
  for (const Value& entry : phase["skills"].Items()) {
    Require(entry["skillType"].IsText(), "a skill has no \"skillType\"");
    Require(entry["params"].IsTable(), "a skill has no \"params\"");
    Params::CheckNamedKeys(entry["params"]);
  }
}

float BossDocument::ThresholdOf(const Value& phase) { return Params::Float(phase, "hpThreshold"); }

BossDocument BossDocument::Read(std::string_view json) {
  const Value document = ParseJson(json);
  Require(document["phases"].IsList(), "it has no \"phases\"");
  CheckStats(document);
  BossDocument read{Params::Bool(document, "showHealthBar"), Params::Int(document, "level"), {}};
  // Entries that aren't tables are skipped, so phase indices count only the tables. One bad phase
  // rejects the whole document.
  for (const Value& phase : document["phases"].Items())
    if (phase.IsTable()) CheckPhase(read.phases.emplace_back(phase));
  // Thresholds 0.3, 1, 0.6 become 1, 0.6, 0.3. Being stable, the sort leaves phases with equal
  // thresholds in the order of the text.
  std::ranges::stable_sort(read.phases, std::greater(), ThresholdOf);
  return read;
}

}  // namespace Varnholt
