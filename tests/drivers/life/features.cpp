/*
 * Lists what the game offers as a table of features, with a count read from the running game and,
 * for those the player has to seek out, a touch routine. The two sides don't know each other: a
 * routine only acts, and whoever walks the table recognises a use by the count going up. Therefore
 * a count has to rise with use, and gear that gets fewer is counted as a negative number. The
 * routines begin at the home screen; TapSoon stands for steps that must be there and throws
 * otherwise, TapIfOpen for steps that may be missing.
 */
#include "tests/drivers/life/features.h"

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/results/popup_revive.h"
#include "game/battle/wheel/battle_lucky_wheel_ui.h"
#include "game/economy/currency_manager.h"
#include "game/economy/stamina_manager.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/home/notices/notice_board_popup.h"
#include "game/home/notices/rating_popup.h"
#include "game/home/offers/home_iap_pack_handler.h"
#include "game/home/settings/credit_popup.h"
#include "game/home/story/dialog_canvas.h"
#include "game/pvp/defence/ui_defense_battle_logs_manager.h"
#include "game/pvp/league/ui_leaderboard_manager.h"
#include "game/pvp/league/ui_league_manager.h"
#include "tests/drivers/life/curious_hand.h"
#include "tests/drivers/life/smith_visit.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

using Remote = Qov::RemoteConfigData;

int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }

// ---- what grows

template <class Records>
int Claimed(const Records& records) {
  return int(std::ranges::count_if(records, [](const auto& one) { return one.hasClaim; }));
}
int On(const std::vector<bool>& flags) { return int(std::ranges::count(flags, true)); }

// The currency is a template argument because Feature::count is a plain function pointer, which
// can neither take a parameter nor capture one.
template <CurrencyType type>
int In() {
  return Held(type);
}
// Falls back to 0 when the screen is gone, so a use is noticed only by a look while it is there.
template <class Screen>
int Shows() {
  return Find<Screen>() ? 1 : 0;
}
int ShowsMaterial() {
  // The node may be found and still be inactive, which counts as not shown.
  const auto* material = FindNode("Kind");
  return material && material->IsActive() ? 1 : 0;
}
int Gears() { return int(Profile().gears.size()); }
// The free and the premium side of a level are added separately, so a premium reward raises the
// count even on a level whose free reward was taken long ago. Without a pass the count is 0.
int PassLevels() {
  int claimed = 0;
  if (const auto& pass = Qov::QovApp::Instance().extendPlayerProfile.battlePassParticipant)
    for (const auto& level : pass->milestones) claimed += level.freemium + level.premium;
  return claimed;
}
int Draws() {
  int draws = 0;
  for (const PlayerGachaBoxViewModel& box : Profile().gachaBoxes) draws += box.openCount;
  return draws;
}
// Adds up one member over one list of the profile: heroes at levels 3 and 5 give 8. A new hero
// raises the sum as well as a new level does.
template <auto member, auto list>
int SumOf() {
  int sum = 0;
  for (const auto& one : Profile().*list) sum += int(one.*member);
  return sum;
}

// ---- how it is used

constexpr int enoughGear = 14;  // for all heroes and a little more
constexpr int mostRolls = 5, coinsToKeep = 8000;
constexpr double longestDeparture = 15;  // seconds

void FightOut(Testbed& game) { game.Do("await fight 90\nfight battle 1200\ntap Home\npass 1"); }

/// With its ticket, or for a video where one is offered instead.
void PlayMode(Testbed& game, const char* card) {
  TapSoon(game, "Challenges");
  AnswerAll(game);
  TapIfOpen(game, "Close");  // a hand may have led into another mode
  TapSoon(game, card);
  // Waits up to 15 seconds for a battle to exist, and tells whether one came.
  auto begins = [&] { return game.RunUntil([] { return bool(BattleController::instance); }, longestDeparture); };
  // Without a ticket there is only this: the tower begins then, a rush gets a ticket for it.
  const bool isUnderWay = TapIfOpen(game, "Watch") && begins();
  // Three cases meet here. Without "Watch", "Challenge" is tapped and the battle awaited. If
  // "Watch" led straight into battle, both lines are skipped. If it brought only a ticket,
  // begins() has run out its 15 seconds and "Challenge" is tapped after it.
  if (!isUnderWay) TapSoon(game, "Challenge");
  // No battle is no error here: the count just doesn't grow.
  if (!isUnderWay && !begins()) return;
  FightOut(game);
  AnswerAll(game);
  TapIfOpen(game, "QuickRaid");
  AnswerAll(game);
}

/// The first is free; later ones cost what the squad can spare.
void RollForRelics(Testbed& game) {
  TapSoon(game, "Relics");
  AnswerAll(game);
  // Both values are read anew before each roll. Once relicRoll has left 0, a purse of 8000 coins
  // or less ends the rolling, and five rolls are the limit in any case.
  for (int rolls = 0; rolls < mostRolls && (Profile().relicRoll == 0 || Held(CurrencyType::Coin) > coinsToKeep);
       ++rolls)
    TapIfOpen(game, "Roll"), AnswerAll(game);
}

/// A gold mine. Bought, it hangs where it may stand.
void Build(Testbed& game) {
  TapSoon(game, "Island");
  TapSoon(game, "Build");
  TapSoon(game, "Resources");
  // A missing "Buy" ends this quietly, while a missing "Island", "Build" or "Resources" throws.
  if (!TapIfOpen(game, "Buy")) return;
  AnswerAll(game);
  TapIfOpen(game, "Confirm");
}

void Raid(Testbed& game) {
  TapSoon(game, "Island");
  TapSoon(game, "Raid");
  FightOut(game);
}

void TakeRevenge(Testbed& game) {
  TapSoon(game, "Island");
  TapSoon(game, "DefenseLogs");
  AnswerAll(game);
  // The fight hangs on the tap, since without a "Revenge" to touch there is no battle to wait for.
  if (TapIfOpen(game, "Revenge")) FightOut(game);
}

void Train(Testbed& game) {
  TapSoon(game, "Training");
  // Comes before "AddHero" is looked for, so that heroes who are done are taken out first.
  TapAll(game, {"FinishTraining"});
  // The button is found by its text, so this has to equal the price as the screen writes it.
  const std::string_view priceOfFirstPlace = "2000";
  // Reads as: take "AddHero" if it is there, otherwise pay for the place and then take it. When
  // neither way works, the routine ends without starting anything.
  if (!TapIfOpen(game, "AddHero") && !(TapIfOpen(game, priceOfFirstPlace) && TapIfOpen(game, "AddHero"))) return;
  // Goes through the cards until each has been tapped without a change to the profile, or none is
  // left.
  TapAll(game, {"training_card(Clone)"});
  TapIfOpen(game, "Close");
  TapIfOpen(game, "StartTraining");
}

/// Takes the gifts, and opens chests for whatever keys and gems there are.
void LookIntoShop(Testbed& game) {
  TapSoon(game, "Shop");
  constexpr int pages = 8;
  // Each round taps first and pans afterwards. A page with nothing to take costs the 2.5 seconds
  // that TapAll waits for a first button, plus the 0.3 of the pan.
  for (int page = 0; page < pages; ++page) {
    TapAll(game, {"Free", "Draw"});
    game.Do("pan 0 900\npass 0.3");
  }
}

void EnterCode(Testbed& game) {
  TapSoon(game, "GiftCode");
  TapSoon(game, "Code");
  game.Do("type VARNHOLT");
  TapSoon(game, "Claim");
}

void ReadStory(Testbed& game) {
  TapSoon(game, "Heroes");
  TapSoon(game, "Arthur");
  TapSoon(game, "Story");
  TapIfOpen(game, "Claim");
}

/// Pays whoever comes back from there.
void Follow(Testbed& game) {
  TapSoon(game, "Settings");
  // Each channel is left with "back" before the next one is touched, as all three are looked for
  // in the settings.
  for (const char* channel : {"Discord", "Followers", "TikTok"}) TapSoon(game, channel), game.Do("back");
}

/// For a video, when there is too little for a battle.
void RefillEnergy(Testbed& game) {
  // Returning early leaves the count as it was. The feature is of the kind When::Once, so it stays
  // unused and is tried again in later visits.
  if (StaminaManager::Instance()->EnoughStaminaToPlay()) return;
  TapSoon(game, "Adventure");
  TapIfOpen(game, "Free");
}

/// A piece that nobody has raised.
void Scrap(Testbed& game) {
  // With 13 pieces or fewer nothing is scrapped, and a later visit tries again.
  if (Gears() < enoughGear) return;
  TapSoon(game, "Blacksmith");
  TapSoon(game, "ScrapTab");
  // TapIfOpen below doesn't wait, so the list gets a second to appear.
  game.RunFor(1);
  // Names are compared whole, so "Lv. 10" is not taken for "Lv. 1".
  if (!TapIfOpen(game, "Lv. 1")) return;
  TapIfOpen(game, "Confirm");  // of a rare one
  TapSoon(game, "Scrap");
}

// The way must hold at least one name. The first may be missing, which ends the purchase quietly;
// the others and "Pay" have to come. With {"StarterPack", "Buy"}, a pack that is gone is fine, but
// a pack without "Buy" throws.
void BuyForMoney(Testbed& game, std::initializer_list<std::string_view> way) {
  if (!TapIfOpen(game, *way.begin())) return;  // it isn't offered any longer
  for (std::string_view thing : std::span(way).subspan(1)) TapSoon(game, thing);
  TapSoon(game, "Pay");
  AnswerAll(game);
}

void ChooseName(Testbed& game) {
  TapSoon(game, "OwnPlayer");
  TapSoon(game, "Name");
  // The entry "a name" counts a nickname that ends with this word, so both have to change
  // together. Text that stood in the field before it does no harm.
  game.Do("type Wanderer");
  TapSoon(game, "avatar_item(Clone)");
  TapSoon(game, "Exit");
}

// Features are used in the order of this table, and the diary in life.cpp remembers them by their
// addresses, so the entries have to stay where they are. An entry without a use is noticed
// whenever its count rises, one with a use only while that use is running.
const Feature features[] = {
    // what comes by itself
    {"letters", Shows<NoticeBoardPopup>},
    {"the story",
     [] {
       // The canvas may exist without a talk on it, so finding it is not enough.
       const auto* talk = Find<DialogCanvas>();
       return int(talk && talk->IsShowing());
     }},
    {"rating", Shows<RatingPopup>},
    {"an offer", Shows<HomeIAPPackHandler>},
    {"the lucky wheel", Shows<BattleLuckyWheelUI>},
    {"getting up again", Shows<PopupRevive>},
    {"hero levels", SumOf<&PlayerHeroViewModel::level, &VnUserProfile::heroes>},
    {"limit breaks", SumOf<&PlayerHeroViewModel::LB, &VnUserProfile::heroes>},
    {"gear that is worn", [] { return int(Profile().GetCharacterGears().size()); }},
    {"gear levels", SumOf<&PlayerGearViewModel::level, &VnUserProfile::gears>},
    {"the calendar", [] { return Profile().dailyRewardProfile.dayClaimDailyReward; }},

    // what waits every day
    {"quests",
     [] {
       // Three lists make one count: claimed quests, daily gifts and weekly gifts. Any one of them
       // is enough to show a use.
       const PlayerDailyReward& daily = Profile().dailyRewardProfile;
       return Claimed(daily.listPlayerQuestItem) + On(daily.listGiftClaim) + On(daily.listGiftClaimWeekly);
     },
     [](Testbed& game) { TapSoon(game, "Quests"), TapAll(game, {"Claim"}); }, &Remote::levelRpgUnlockDailyReward,
     When::Daily},
    {"the event", [] { return Claimed(Profile().carnivalQuest.listPlayerQuestItem); },
     [](Testbed& game) { TapSoon(game, "Carnival"), TapAll(game, {"Claim", "ClaimAll", "day_button(Clone)"}); },
     &Remote::levelRpgUnlockCarnival, When::Daily},
    {"the adventure log", [] { return int(Profile().claimedAdventureProgressionLevels.size()); },
     [](Testbed& game) { TapSoon(game, "AdventureLog"), TapAll(game, {"Claim"}); }, &Remote::levelRpgUnlockAdventureLog,
     When::Daily},
    {"the battle pass", PassLevels, [](Testbed& game) { TapSoon(game, "BattlePass"), TapAll(game, {"Claim"}); },
     &Remote::levelRpgUnlockBattlePass, When::Daily},
    {"the expedition", In<CurrencyType::Coin>,
     [](Testbed& game) { TapSoon(game, "Expedition"), TapAll(game, {"Claim"}); }, &Remote::levelRpgUnlockExpedition,
     When::Daily},
    {"free gifts of the shop", Draws, LookIntoShop, &Remote::levelRpgUnlockShop, When::Daily},
    {"relics", [] { return Profile().relicRoll; }, RollForRelics, &Remote::levelRpgUnlockRelic, When::Daily},
    {"training", [] { return TrainingHeroManager::Instance()->CountInTraining(); }, Train,
     &Remote::levelRpgUnlockTraining, When::Daily},
    {"gold rush", [] { return Profile().coinTowerLevel; }, [](Testbed& game) { PlayMode(game, "GoldRush"); },
     &Remote::levelRpgUnlockGameMode, When::Daily},
    {"soul rush", [] { return Profile().soulTowerLevel; }, [](Testbed& game) { PlayMode(game, "SoulRush"); },
     &Remote::levelRpgUnlockGameMode, When::Daily},
    {"the boss tower", [] { return Profile().currentTowerBossLevel; }, [](Testbed& game) { PlayMode(game, "Tower"); },
     &Remote::levelRpgUnlockGameMode, When::Daily},
    {"the crystal defence", [] { return Profile().defenderRound; }, [](Testbed& game) { PlayMode(game, "Defence"); },
     &Remote::levelRpgUnlockTowerDefender, When::Daily},
    {"the defence of the island", Shows<UIDefenseBattleLogsManager>,
     [](Testbed& game) { TapSoon(game, "Island"), TapSoon(game, "DefenseLogs"), AnswerAll(game); },
     &Remote::levelRpgUnlockWorldMap, When::Daily},
    {"gold of the mine", In<CurrencyType::Coin>,
     [](Testbed& game) { TapSoon(game, "Island"), game.RunFor(2), TapAll(game, {"Bubble"}); },
     &Remote::levelRpgUnlockWorldMap, When::Daily},
    {"souls that raiders left", In<CurrencyType::Soul>,
     [](Testbed& game) { TapSoon(game, "Island"), game.RunFor(2), TapAll(game, {"ghost"}); },
     &Remote::levelRpgUnlockWorldMap, When::Daily},
    {"the castle", [] { return Profile().castleLevel; },
     [](Testbed& game) {
       TapSoon(game, "Island"), TapSoon(game, "UpgradeCastle");
       // Repeats as long as the upgrade changes the profile; the first tap that changes nothing
       // ends it.
       TapAll(game, {"Upgrade"});
     },
     &Remote::levelRpgUnlockWorldMap, When::Daily},
    {"the blacksmith", [] { return -Gears(); }, VisitSmith, &Remote::levelRpgUnlockWorldMap, When::Daily},

    // what is looked at once
    {"the bag", ShowsMaterial, [](Testbed& game) { TapSoon(game, "Bag"), TapSoon(game, "material_tile(Clone)"); },
     &Remote::levelRpgUnlockInventory},
    {"the board of the strongest", Shows<UILeaderboardManager>,
     [](Testbed& game) { TapSoon(game, "Leaderboard"), game.RunFor(1); }},
    {"gift codes", In<CurrencyType::Gem>, EnterCode},
    {"a name", [] { return int(Profile().nickName.value_or("").ends_with("Wanderer")); }, ChooseName},
    {"the credits", Shows<CreditPopup>, [](Testbed& game) { TapSoon(game, "Settings"), TapSoon(game, "Credits"); }},
    {"gems for followers", In<CurrencyType::Gem>, Follow},
    {"a hero's story", In<CurrencyType::Gem>, ReadStory},
    {"energy for a video", In<CurrencyType::Stamina>, RefillEnergy},
    {"a quick expedition", In<CurrencyType::Coin>,
     [](Testbed& game) { TapSoon(game, "Expedition"), TapSoon(game, "Rush"), TapAll(game, {"Free"}); },
     &Remote::levelRpgUnlockExpedition, When::Daily},
    {"scrapped gear", [] { return -Gears(); }, Scrap, &Remote::levelRpgUnlockWorldMap},
    {"a pack of the event", [] { return int(Profile().carnivalQuest.listPackBuyed.size()); },
     [](Testbed& game) { TapSoon(game, "Carnival"), TapSoon(game, "Packs"), TapIfOpen(game, "Buy"); },
     &Remote::levelRpgUnlockCarnival},
    {"an old chapter",
     [] { return int(BattleController::instance && Profile().currentRpgLevel < Profile().rpgLevel); }},
    {"a building of one's own", [] { return int(Profile().buildings.size()); }, Build, &Remote::levelRpgUnlockWorldMap},
    {"another theme", [] { return Profile().themeId; },
     [](Testbed& game) { TapSoon(game, "Island"), TapSoon(game, "Theme"), TapAll(game, {"theme_card(Clone)"}); },
     &Remote::levelRpgUnlockWorldMap},
    {"the league", Shows<UILeagueManager>, [](Testbed& game) { TapSoon(game, "Island"), TapSoon(game, "LeagueBtn"); },
     &Remote::levelRpgUnlockWorldMap},
    {"a raid", In<CurrencyType::LeaguePoint>, Raid, &Remote::levelRpgUnlockWorldMap},
    {"a pack for money", In<CurrencyType::Gem>, [](Testbed& game) { BuyForMoney(game, {"StarterPack", "Buy"}); },
     &Remote::levelRpgUnlockGameMode, When::AtLast},
    {"the premium pass", PassLevels,
     [](Testbed& game) {
       BuyForMoney(game, {"BattlePass", "GetPremium", "BuyPass"});
       // The purchase itself doesn't move PassLevels. Only the rewards claimed here do, so without
       // this line the premium pass would count as unused.
       TapAll(game, {"Claim"});
     },
     &Remote::levelRpgUnlockGameMode, When::AtLast},
    {"revenge", In<CurrencyType::LeaguePoint>, TakeRevenge, &Remote::levelRpgUnlockWorldMap},
};

}  // namespace

// Dereferences the profile without a check, so it may be called only once there is one.
const VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }
std::span<const Feature> Features() { return features; }

}  // namespace Varnholt
