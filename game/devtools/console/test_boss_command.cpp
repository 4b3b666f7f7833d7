/*
 * Puts the player into the last stage of a chosen chapter, with heroes of a wanted level and
 * rarity. Execute checks the line, leaves the current battle and goes on in EnterBattle, which
 * moves the profile and loads the battle behind a fade. SetUpHeroes then waits until play has
 * begun before it touches the heroes. These steps run later than the command itself, so each is
 * handed its own copy of the parsed values.
 */
#include "game/devtools/console/test_boss_command.h"

#include "engine/base/log.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/helpers/random_helper.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/service_container.h"
#include "game/devtools/chapters/jump_to_stage.h"
#include "game/devtools/console/ultimate_cheat_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/pve/pve_data_manager.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr int pollingTime = 1000;  // milliseconds

static GameRarity RarityNamed(const std::string& word) {
  // The names begin with a capital, so a typed "common" has to become "Common" before it can
  // match.
  const std::string wanted = UltimateCheatController::FirstCharToUpper(word);
  for (const auto& [name, rarity] : TypeOf<GameRarity>().names)
    if (name == wanted) return GameRarity(rarity);
  throw std::invalid_argument("\"" + word + "\" is no rarity");
}

void TestBossCommand::Parse() {
  chapter = NumberAt(1);
  heroLevel = NumberAt(2);
  // The command's word, the chapter and the level make three parts. A fourth opens the rarity
  // setting, which then needs the number of heroes as well, or NumberAt throws.
  hasRarityConfig = Parts().size() > 3;
  if (!hasRarityConfig) return;
  heroRarity = RarityNamed(PartAt(3));
  numHeroRarity = NumberAt(4);
}

static bool DoesChapterExist(int chapter) {
  return chapter >= 1 && chapter <= std::ssize(ServiceContainer::instance->campaignData->levelData);
}

void TestBossCommand::Execute() {
  Parse();
  if (!DoesChapterExist(chapter)) return Log("There is no chapter " + std::to_string(chapter));
  // Copied because the next typed line may parse into this same object before the battle has been
  // left.
  BattleUIManager::LeaveBattle([wanted = *this] { wanted.EnterBattle(); });
}

void TestBossCommand::EnterBattle() const {
  const int stages = int(PVEDataManager::GetRPGLevelData(chapter - 1).listRound.size());
  // The chapter was typed from 1 and the profile counts from 0: chapter 5 with 10 stages becomes 4
  // and 9. The maximum keeps a chapter without stages at 0 instead of -1.
  StandBeforeStage(chapter - 1, std::max(stages - 1, 0));
  TransitionFX* curtain = TransitionFX::Instance();
  const Callback<> setUp{curtain, [wanted = *this] { SetUpHeroes(wanted); }};
  curtain->StartFade({curtain, [=] { SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, setUp); }});
}

// ---- the heroes

std::vector<GameRarity> TestBossCommand::RaritiesFor(int heroes) const {
  // One entry per hero. With 5 heroes and 2 wanted, two get the wanted rarity and three stay
  // Common; the clamp turns 9 into 5 and -1 into 0, so the fill can't leave the list. The shuffle
  // then leaves to chance who gets which.
  std::vector<GameRarity> rarities(size_t(heroes), GameRarity::Common);
  if (hasRarityConfig) std::fill_n(rarities.begin(), std::clamp(numHeroRarity, 0, heroes), heroRarity);
  RandomHelper::Shuffle(rarities, engineRandom);
  return rarities;
}

static void UnlockForSome(Heroes& heroes, size_t count, void (BaseHeroController::*unlock)()) {
  // Reorders the caller's own list and takes the first few; if there are fewer heroes than asked
  // for, all of them get the unlock. Each call draws anew, so one hero can be picked several
  // times.
  RandomHelper::Shuffle(heroes, engineRandom);
  for (size_t i = 0; i < std::min(count, heroes.size()); ++i) (heroes[i].Get()->*unlock)();
}

/// A new level begins with new skills, which know nothing of the cards that were taken, such as those of a relic.
static void TakeSkillCardsAgain() {
  // Goes through a copy, so the loop stays valid even if applying a card changes the list of
  // unlocked ones.
  for (const Ref<BaseCard>& card : Cards(RoguelikeRandomRule::Instance()->UnlockedCards())) {
    const bool isForSkill = card->subCardType == SubCardType::BasicSkill || card->subCardType == SubCardType::Ultimate;
    if (isForSkill && !card->isConsumeableCard) card->ApplyToSquad(false);
  }
}

Task<> TestBossCommand::SetUpHeroes(TestBossCommand wanted) {
  // Without a battle there is nothing to set up. Otherwise the routine looks once a second whether
  // play has begun.
  const Ref<BattleController> battle = BattleController::instance;
  while (battle && !BattleController::IsGamePlaying()) co_await Delay(pollingTime);
  if (!battle) co_return;
  Heroes heroes = CharacterGroupController::instance->ListHeroesNoNpc();
  const std::vector<GameRarity> rarities = wanted.RaritiesFor(int(heroes.size()));
  // Levels come first, since a new level replaces the skills and would undo cards and unlocks
  // applied earlier. Heroes and rarities are paired by index, which holds only until UnlockForSome
  // shuffles the heroes.
  for (size_t i = 0; i < heroes.size(); ++i) heroes[i]->SetCustomLevel(wanted.heroLevel, rarities[i]);
  TakeSkillCardsAgain();
  for (const Ref<BaseHeroController>& hero : heroes) hero->UnlockDefaultSkillToTestBoss();
  UnlockForSome(heroes, 2, &BaseHeroController::UnlockUltimate);
  UnlockForSome(heroes, 2, &BaseHeroController::UnlockSignatureDefaultSkill);
  UnlockForSome(heroes, 1, &BaseHeroController::UnlockEpicSkill);
  RoguelikeSystem::instance->SetCustomLevel();
}

}  // namespace Varnholt
