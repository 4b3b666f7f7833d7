/*
 * Turns a difference of stats into floating texts, one for each stat that changed by at least a
 * whole point. The texts of an earlier call are removed first, and each new one draws its place at
 * random from those not yet taken.
 */
#include "game/hero_management/details/upgrade_stat_effects.h"

#include "engine/random/random.h"
#include "game/core/motion/ui_text_float_effect.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/character_stats.h"

namespace Varnholt {

/// One of those that are left; the first of all once there are none.
static Vec2 DrawPlace(std::vector<Vec2>& left, Vec2 first) {
  if (left.empty()) return first;
  // Erasing what was drawn keeps two texts apart while places last; with 3 places and 5 gains, the
  // last two share the first place.
  const auto drawn = left.begin() + sharedRandom.Below(int(left.size()));
  const Vec2 place = *drawn;
  left.erase(drawn);
  return place;
}

void UpgradeStatEffects::ShowUpgradeStatEffects(const CharacterStasConfig& stats) {
  struct Gain {
    const char* stat;
    float value;
    Color color;
  };
  const Gain gains[] = {
      {"STAT_Health", stats.hp, addHPColor},       {"STAT_Attack", stats.dmg, addDMGColor},
      {"STAT_Armor", stats.armor, addHPColor},     {"STAT_AttackSpeed", stats.asp, addHPColor},
      {"STAT_CritChance", stats.crit, addHPColor}, {"STAT_CritDamage", stats.critDmg, addHPColor},
      {"STAT_Evasion", stats.evasion, addHPColor}, {"STAT_HealthRegeneration", stats.hpRegeneration, addHPColor}};
  for (Node* earlier : node->Children()) DestroyNow(earlier);
  // A copy, because DrawPlace uses it up and the next call needs the full set.
  std::vector<Vec2> places = statsEffectPoints;
  for (const Gain& gain : gains) {
    // The cast cuts towards zero: 12.7 shows as +12, while 0.9 and -0.9 both become 0 and are
    // skipped.
    const int value = int(gain.value);
    if (value == 0) continue;
    Copy(*statEffectPrefab->node, node)
        ->Get<UITextFloatEffect>()
        ->Init(Format(value > 0 ? "{0} +{1}" : "{0} -{1}", {Localized(gain.stat), std::abs(value)}),
               value > 0 ? gain.color : minusHPColor, DrawPlace(places, statsEffectPoints.front()));
  }
}

}  // namespace Varnholt
