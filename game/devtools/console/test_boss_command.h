#pragma once
#include "engine/routines/task.h"
#include "game/data/shared_types.h"
#include "game/devtools/console/debug_command.h"

namespace Varnholt {

/// "boss 3 40 epic 2": the last stage of chapter 3 with heroes of level 40, two of them Epic and the others Common, who
/// know most of their skills.
class TestBossCommand : public DebugCommand {
public:
  using DebugCommand::DebugCommand;
  void Parse() override;
  void Execute() override;

private:
  void EnterBattle() const;
  /// The console goes with its scene, so it is a copy that waits for the battle.
  static Task<> SetUpHeroes(TestBossCommand wanted);
  std::vector<GameRarity> RaritiesFor(int heroes) const;

  int chapter = 0;  // from 1
  int heroLevel = 0;
  GameRarity heroRarity = GameRarity::Common;
  int numHeroRarity = 0;
  bool hasRarityConfig = false;
};

}  // namespace Varnholt
