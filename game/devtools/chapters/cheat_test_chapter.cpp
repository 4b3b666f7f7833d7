/*
 * Brings the account to the state that a chapter asks for, or one hero to a typed level. OnStart
 * fills two drop-downs, and an option's position is what leads back to the data: a chapter is its
 * position plus one, a hero is the entry at that position in AllHeroes. The choice handlers store
 * the selection, the buttons act on it, and both buttons raise heroes through RaiseHero.
 */
#include "game/devtools/chapters/cheat_test_chapter.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "engine/ui/controls/drop_down.h"
#include "engine/ui/controls/input_field.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/notification_controller.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/devtools/chapters/data_chapter_cheat_config.h"
#include "game/devtools/chapters/jump_to_stage.h"
#include "game/devtools/panel/cheat_manager.h"
#include "game/economy/chest_data_manager.h"
#include "game/pve/campaign_data.h"

namespace Varnholt {

namespace {

HeroCollectionManager& Heroes() { return *HeroCollectionManager::Instance(); }

/// In the order of the catalogue.
std::vector<int> AllHeroes() {
  std::vector<int> heroes;
  for (const CharacterStasConfig* character : HeroCollectionDB::instance->GetAllCharacterData()) {
    const int id = HeroCollectionDB::instance->GetIdHero(character);
    const GameCharacterConfig* config = CacheGameConfigs::Get().FindCharacter(id);
    if (config && config->characterType == GameCharacterType::Hero && !config->fake) heroes.push_back(id);
  }
  return heroes;
}

/// As far as its rarity allows, for nothing. Who isn't owned joins first.
void RaiseHero(int id, int level) {
  // Given without asking whether the hero is owned. It has to come before the loop, which reads
  // the hero's level.
  ChestDataManager::Instance()->HandleReward({ItemCategory::Character, id, 1}, "cheat", "cheat");
  bool canRise = true;
  // Ends at the wanted level or when LevelUpHero reports that it can't go on. With 10 wanted, a
  // hero at 12 is left alone. Each call must either raise the level or call back before it
  // returns, or the loop wouldn't end.
  while (canRise && Heroes().GetHeroData(id)->level < level)
    Heroes().LevelUpHero(id, nullptr, [&] { canRise = false; });
}

void ShowError(const char* text) {
  NotificationController::instance->Initialize().SetErrorTitle().SetText(text).WithYesButton("OK", nullptr).Show();
}

}  // namespace

void CheatTestChapter::OnStart() {
  std::vector<std::string> chapters, heroes;
  for (int chapter = 1; chapter <= ServiceContainer::instance->campaignData->HighestLevel(); ++chapter)
    chapters.push_back(std::to_string(chapter));
  for (int id : AllHeroes()) heroes.push_back(std::to_string(id) + "-" + Heroes().GetHeroData(id)->name);
  dropListChapter->SetOptions(std::move(chapters));
  dropListHero->SetOptions(std::move(heroes));
  dropListChapter->changed.Add(this, &CheatTestChapter::ChooseChapter);
  dropListHero->changed.Add(this, &CheatTestChapter::ChooseHero);
  // Nobody has touched the lists yet, so the first options are chosen by hand; otherwise the
  // buttons would act on whatever the fields were loaded with.
  ChooseChapter(0);
  ChooseHero(0);
  btnSetChapter->clicked.Add(this, &CheatTestChapter::SetDataChapter);
  btnSetHero->clicked.Add(this, &CheatTestChapter::SetDataHero);
}

void CheatTestChapter::ChooseChapter(int option) { chapterSelected = option + 1; }

void CheatTestChapter::ChooseHero(int option) {
  // Built by the same function as the options, so positions agree. A position outside the list,
  // even a negative one, keeps the earlier choice.
  const std::vector<int> heroes = AllHeroes();
  if (size_t(option) >= heroes.size()) return;
  heroSelected = heroes[size_t(option)];
  Log(Format("Selected hero ID: {0}", {heroSelected}));
}

void CheatTestChapter::SetDataChapter() {
  if (CheatManager::Exists()) CheatManager::Instance()->Close();
  const ChapterCheatData* wanted = cheatConfig->Find(chapterSelected);
  if (!wanted) return ShowError("Nhap lai Chapter!");

  std::vector<int> heroes = AllHeroes();
  // Owned heroes move to the front and both groups keep their order. If the row wants 5 and 3 are
  // owned, those 3 are raised along with the first 2 of the others.
  std::ranges::stable_partition(heroes, [](int id) { return Heroes().IsUnlockedHero(id); });
  // Without the minimum, a row that wants more heroes than there are would pad the list with id 0.
  heroes.resize(std::min(heroes.size(), size_t(wanted->numHero)));
  for (int id : heroes) RaiseHero(id, wanted->levelRequest);
  // The profile counts chapters from 0. For chapter 5 the player jumps to 4 if they stand at 3 or
  // lower; nobody is moved back.
  if (Qov::QovApp::Instance().profile->rpgLevel < chapterSelected - 1) JumpToStage(chapterSelected - 1, 0);
}

void CheatTestChapter::SetDataHero() {
  const std::string& text = txtHeroLevel->Text();
  if (text.empty()) return;
  const std::optional<int64_t> level = ParseInteger(text);
  if (!level) return ShowError("Nhap sai dinh dang!");
  // Clamped while still 64 bits wide, so that a huge number can't wrap in the cast; 0 and negative
  // numbers become 1.
  RaiseHero(heroSelected, int(std::clamp<int64_t>(*level, 1, std::numeric_limits<int>::max())));
}

}  // namespace Varnholt
