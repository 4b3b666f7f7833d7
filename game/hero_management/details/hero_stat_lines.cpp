/*
 * Writes a hero's stats into eight labels, either plainly or with the old value beside each one
 * that has visibly risen.
 */
#include "game/hero_management/details/hero_stat_lines.h"

#include "engine/format/number.h"
#include "engine/ui/label.h"
#include "game/core/helpers/extensions.h"
#include "game/data/heroes/character_stats.h"

namespace Varnholt {

/// `asp` is the seconds from one to the next.
static float BlowsASecond(const CharacterStasConfig& stats) { return stats.asp > 0 ? 1 / stats.asp : 0; }

// Numbers, Written and the labels in ShowRise must keep the same order, as they are matched by
// index. Speed is compared in blows a second, so a fall of asp from 1 to 0.8 is a rise from 1 to
// 1.25.
static std::array<float, 8> Numbers(const CharacterStasConfig& stats) {
  return {stats.hp,   stats.dmg,     stats.armor,   BlowsASecond(stats),
          stats.crit, stats.critDmg, stats.evasion, stats.hpRegeneration};
}

static std::array<std::string, 8> Written(const CharacterStasConfig& stats) {
  auto whole = [](float stat) { return std::to_string(int(stat)); };
  return {whole(stats.hp),
          whole(stats.dmg),
          whole(stats.armor),
          FormatNumber(BlowsASecond(stats), "0.##"),
          Extensions::ToPercentage(stats.crit),
          Extensions::ToPercentage(stats.critDmg),
          Extensions::ToPercentage(stats.evasion),
          whole(stats.hpRegeneration)};
}

// Nothing rises against itself, so the plain values appear.
void HeroStatLines::Show(const CharacterStasConfig& stats) { ShowRise(stats, stats); }

void HeroStatLines::ShowRise(const CharacterStasConfig& before, const CharacterStasConfig& now) {
  const std::array labels = {healthText,         attackText,         armorText,       attackSpeedText,
                             criticalChanceText, criticalDamageText, dodgeChanceText, healthRegenerationText};
  const auto old = Written(before), current = Written(now);
  // The written forms must differ too: from 100.2 to 100.7 both read 100, and no arrow is shown.
  for (size_t i = 0; i < labels.size(); ++i)
    labels[i]->SetText(Numbers(now)[i] > Numbers(before)[i] && old[i] != current[i]
                           ? Format("{0} <color=#289A00>-> {1}</color>", {old[i], current[i]})
                           : current[i]);
}

}  // namespace Varnholt
