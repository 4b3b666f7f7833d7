/*
 * Small helpers that feed the squad or recorded numbers to components on their own object.
 */
#include "tests/trials/testers.h"

#include "game/combat/movement/jump_controller.h"
#include "game/devtools/recorder/apm_graph.h"
#include "game/devtools/recorder/vnapm_tracker.h"
#include "game/devtools/workbench/character_tester.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

static const auto& Squad() { return CharacterGroupController::instance->ListHeroesAll(); }

void TestedHero::OnFrame() {
  // The squad may not be there in the first frames, so this tries again in each one until it is.
  if (Squad().empty()) return;
  auto& tester = *Get<CharacterTester>();
  tester.baseHeroController = Squad().front();
  tester.jumpController = Squad().front()->node->Add<JumpController>();
  // Once is enough: running on would add another JumpController every frame.
  SetEnabled(false);
}

void Recruit::OnStart() {
  auto* monster = Get<BaseMonster>();
  monster->InitOnSpawn(node->Position(), node->Rotation());
  // Gets the address of the squad's own list and not a copy.
  monster->Init(false, 1, nullptr, nullptr, &Squad(), true, nullptr);
}

void GraphOfFight::OnStart() {
  const std::vector<int>& fight = VNAPMTracker::TEST_APM;
  // The graph draws floats, so the whole numbers are converted first.
  const std::vector<float> values(fight.begin(), fight.end());
  Get<APMGraph>()->DrawSeries(values, Color::Hex(0x4a5a80));
  // The smoothed curve goes onto the same graph, after the raw one.
  Get<APMGraph>()->DrawSeries(VNAPMTracker::ComputeEMA(values, 0.1f), Color::Hex(0xffd23b));
}

}  // namespace Varnholt
