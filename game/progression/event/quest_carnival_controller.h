#pragma once
#include "game/core/singleton.h"
#include "game/progression/event/carnival_tables.h"

namespace Varnholt {

/// The seven-day event.
class QuestCarnivalController : public Singleton<QuestCarnivalController> {
public:
  void SetupData(GameCarnivalConfig carnivalConfig) { config = std::move(carnivalConfig); }
  const GameCarnivalConfig& Config() const { return config; }
  /// Begins with the player's first sign-in, and counts each day on which they play. `today` is the day of the year.
  void SetupQuestProfile(int today);
  /// None before the event has its screen.
  static bool HasRewardCanClaim() { return false; }

private:
  void GenerateListQuest();
  void SaveCarnivalQuest();

  GameCarnivalConfig config;
  FIELDS(QuestCarnivalController)
};

}  // namespace Varnholt
