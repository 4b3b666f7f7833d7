/*
 * Holds the event's config: SetupData takes it over whole, in place of the one before, and Config
 * lends it out without a copy.
 */
#pragma once
#include "game/core/singleton.h"
#include "game/progression/carnival_tables.h"

namespace Varnholt {

/// The seven-day event.
class QuestCarnivalController : public Singleton<QuestCarnivalController> {
public:
  void SetupData(GameCarnivalConfig carnivalConfig) { config = std::move(carnivalConfig); }
  const GameCarnivalConfig& Config() const { return config; }

private:
  GameCarnivalConfig config;
  FIELDS(QuestCarnivalController)
};

}  // namespace Varnholt
