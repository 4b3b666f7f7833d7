/*
 * Draws one of three behaviours by weight: with 2 for Fight and 1 for each of the others, Fight
 * comes up half the time.
 */
#include "game/pve/stages/octopus_behavior_config.h"

#include "game/core/helpers/random_helper.h"

namespace Varnholt {

OctopusBehavior OctopusBehaviorConfig::RandomBehaviour() const {
  using enum OctopusBehavior;
  const std::vector<std::pair<OctopusBehavior, float>> weights{
      {DropAbility, rateDropAbility}, {Fight, rateFight}, {DropHealth, rateDropHealth}};
  return RandomHelper::RandomElementByWeight(weights, [](const auto& one) { return one.second; }).first;
}

}  // namespace Varnholt
