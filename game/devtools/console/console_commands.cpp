/*
 * Carries out console lines that add resources, offer cards, speed up the squad or leave a battle.
 * A command with arguments parses them at the start of Execute, so an unreadable line stops it
 * before anything has changed. AddResourceCommand catches that exception itself, while
 * AddCardsCommand and SpeedCommand let it through to their caller.
 */
#include "game/devtools/console/console_commands.h"

#include "engine/base/log.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/hud/pause_panel.h"
#include "game/devtools/console/ultimate_cheat_controller.h"
#include "game/economy/currency_manager.h"
#include "game/economy/stamina_manager.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

constexpr const char* location = "cheat";

static void CloseConsole() {
  if (UltimateCheatController::Exists()) UltimateCheatController::Instance()->HideDebugConsole();
}

// ---- add

struct Resource {
  std::string_view word;
  CurrencyType type;
};
// Words must match exactly, capitals included. Stamina is not in the table because it has its own
// manager, which Add asks first.
constexpr Resource resources[] = {{"coin", CurrencyType::Coin},
                                  {"gem", CurrencyType::Gem},
                                  {"wood", CurrencyType::Wood},
                                  {"soul", CurrencyType::Soul},
                                  {"ticket", CurrencyType::DefenderTicket},
                                  {"tower", CurrencyType::TowerTicket},
                                  {"gold_ticket", CurrencyType::GoldRushTicket},
                                  {"soul_ticket", CurrencyType::SoulRushTicket},
                                  {"league", CurrencyType::LeaguePoint}};

// Part 0 is the command's own word, so "add gem 500" gives "gem" and 500.
void AddResourceCommand::Parse() {
  resourceType = PartAt(1);
  amount = NumberAt(2);
}

void AddResourceCommand::Add() const {
  if (resourceType == "stamina") return StaminaManager::Instance()->AddStamina(amount, "", "");
  // A word that isn't in the table adds nothing and logs nothing.
  for (const auto& [word, type] : resources)
    if (resourceType == word) CurrencyManager::Instance()->AddCurrency(type, amount, location, location, true);
}

void AddResourceCommand::Execute() {
  // Caught here so that the console closes and the sync runs after a bad line too.
  try {
    Parse();
    Add();
  } catch (const std::invalid_argument& error) {
    Log(std::string("Error: ") + error.what());
  }
  CloseConsole();
  Qov::QovApp::Instance().SyncChangedData();
}

// ---- in a battle

void AddCardsCommand::Parse() { amount = NumberAt(1); }

void AddCardsCommand::Execute() {
  Parse();
  if (BattleUIManager::instance) BattleUIManager::instance->ShowChooseMultipleSkill(amount, false);
}

void SpeedCommand::Parse() { value = NumberAt(1); }

void SpeedCommand::Execute() {
  Parse();
  if (CharacterGroupController::instance) CharacterGroupController::instance->BuffMoveSpdToTeam(float(value));
}

void HomeCommand::Execute() {
  auto* pause = Find<PausePanel>(true);
  // A battle that is already decided isn't quit again, but the console closes either way.
  if (pause && !BattleController::IsDecided()) pause->QuitGame();
  CloseConsole();
}

}  // namespace Varnholt
