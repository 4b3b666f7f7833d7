/*
 * Shows the medals as a bar and a label, filled from the amount of the level reached to that of
 * the next. It draws at the start and again when the language changes.
 */
#include "game/home/badges/adventure_log_button.h"

#include "engine/format/number.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/service_container.h"
#include "game/progression/adventure/adventure_log_data.h"

namespace Varnholt {

static const std::vector<AdventureLogLevelData>& Levels() {
  return ServiceContainer::instance->adventureLogData->adventureLogLevelData;
}
static int Medals() { return Qov::QovApp::Instance().profile->adventureMedal; }

static const AdventureLogLevelData* FindLevel(int level) {
  const auto found = std::ranges::find(Levels(), level, &AdventureLogLevelData::level);
  return found == Levels().end() ? nullptr : &*found;
}

// Counts the levels already paid for and uses the count as a level number, so levels must run from
// 1 without gaps, with rising amounts. With amounts of 10, 30 and 60, 35 medals give 2.
static int LevelReached() {
  return int(std::ranges::count_if(Levels(), [](const auto& level) { return level.amountMedal <= Medals(); }));
}

int AdventureLogButton::GetCountCurrentAdvPoint() {
  const AdventureLogLevelData* next = FindLevel(LevelReached() + 1);
  return next ? next->amountMedal : -1;
}

void AdventureLogButton::OnStart() {
  // The label may hold a translated word, which has to be fetched anew.
  LocalizationManager::instance->onLanguageChange.Add(this, &AdventureLogButton::ShowProgress);
  ShowProgress();
}

void AdventureLogButton::ShowProgress() {
  const AdventureLogLevelData *current = FindLevel(LevelReached()), *next = FindLevel(LevelReached() + 1);
  if (!next) {
    sliderLevel->SetValue(1);
    return txtValue->SetText(Localized("MAX"));
  }
  const int from = current ? current->amountMedal : 0, held = current ? std::max(Medals(), from) : 0;
  // In that example the bar stands at (35 - 30) / (60 - 30), a sixth, and the label reads 35/60.
  // The lower bound of 1 prevents a division by zero when two levels take the same amount.
  sliderLevel->SetValue(float(held - from) / float(std::max(next->amountMedal - from, 1)));
  txtValue->SetText(Format("{0}/{1}", {held, next->amountMedal}));
}

}  // namespace Varnholt
