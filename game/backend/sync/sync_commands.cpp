/*
 * Fills the upload commands from the profile. Constructors that take just the profile copy a part
 * as it is; those that also take `lastState` and `named` work out what differs from the confirmed
 * state, and keep entries that an unanswered upload may already have changed at the backend. The
 * run in progress is stored among the profile's datas but travels with SyncRpgCommand, so both
 * data commands leave it out.
 */
#include "game/backend/sync/sync_commands.h"

#include "game/data/balance.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"

namespace Qov {

namespace {

// Reads the live hero service and not the profile that is being sent, so a command built from an
// older state gets the present power as well. It is 0 as long as the container or the service
// isn't there.
float TeamPower() {
  if (!ServiceContainer::Instantiated()) return 0;
  const auto& heroes = ServiceContainer::instance->heroCollectionDataManagementService;
  return heroes ? float(heroes->GetTeamPower()) : 0;
}

// Works on a copy; the profile keeps its run.
Map<std::string, std::string> DatasWithoutRun(const VnUserProfile& profile) {
  Map<std::string, std::string> datas = profile.datas;
  datas.Remove(keyOfRun);
  return datas;
}

}  // namespace

// titleId, frameId and countryId aren't set here and keep their default of 1.
SyncBaseProfileCommand::SyncBaseProfileCommand(const VnUserProfile& profile)
    : SyncRequestBase(profile),
      avatarId(profile.avatarId),
      themeId(profile.themeId),
      nickName(profile.nickName),
      dayOpenApp(profile.dayOpenApp),
      purchaseProfile(profile.purchaseProfile),
      timeGetStamina(profile.timeGetStamina) {}

SyncPlayerAssetCommand::SyncPlayerAssetCommand(const VnUserProfile& profile)
    : SyncRequestBase(profile),
      currencies(profile.currencies),
      themeIds(profile.themeIds),
      chests(profile.chests),
      gachaBoxes(profile.gachaBoxes),
      gains(profile.gains) {}

// Currencies for which IsCountFromBackend holds go along even when their amount is the same as in
// `lastState`. With 50 before and 50 now, the loop adds the 50 to updateValues, unless the
// difference names that currency already, which would put it there twice. Themes go whole, and
// gacha boxes aren't part of this form.
SyncDiffPlayerAssetCommand::SyncDiffPlayerAssetCommand(const VnUserProfile& lastState, const VnUserProfile& profile,
                                                       const SyncDiffPlayerAssetCommand& named)
    : SyncRequestBase(profile),
      currencies(lastState.currencies, profile.currencies, named.currencies),
      themeIds(profile.themeIds),
      chests(lastState.chests, profile.chests, named.chests),
      gains(lastState.gains, profile.gains, named.gains) {
  // Which of its own gifts these amounts know of, the backend can't tell.
  for (const PlayerCurrencyViewModel& count : profile.currencies)
    if (IsCountFromBackend(count.currencyId) && !currencies.Names(count)) currencies.updateValues.push_back(count);
}

// The map has no difference form: moving one building sends the modules, bridges, trees and
// buildings again.
SyncPlayerMapCommand::SyncPlayerMapCommand(const VnUserProfile& profile)
    : SyncRequestBase(profile),
      moduleDatas(profile.moduleDatas),
      bridgePositions(profile.bridgePositions),
      treePositions(profile.treePositions),
      mapType(profile.mapType),
      castleLevel(profile.castleLevel),
      buildings(profile.buildings) {}

SyncPlayerHeroesCommand::SyncPlayerHeroesCommand(const VnUserProfile& profile)
    : SyncRequestBase(profile),
      heroes(profile.heroes),
      team(profile.team),
      gears(profile.gears),
      gearUses(profile.gearUses),
      attackPower(TeamPower()) {}

// Heroes, gears and gear uses are compared with the last state, while the team goes whole each
// time.
SyncPlayerHeroesV2Command::SyncPlayerHeroesV2Command(const VnUserProfile& lastState, const VnUserProfile& profile,
                                                     const SyncPlayerHeroesV2Command& named)
    : SyncRequestBase(profile),
      heroes(lastState.heroes, profile.heroes, named.heroes),
      team(profile.team),
      gears(lastState.gears, profile.gears, named.gears),
      gearUses(lastState.gearUses, profile.gearUses, named.gearUses),
      attackPower(TeamPower()) {}

SyncAdventureLogCommand::SyncAdventureLogCommand(const VnUserProfile& profile)
    : SyncRequestBase(profile),
      adventureMedal(profile.adventureMedal),
      claimedAdventureProgressionLevels(profile.claimedAdventureProgressionLevels) {}

SyncRpgCommand::SyncRpgCommand(const VnUserProfile& profile)
    : SyncRequestBase(profile),
      rpgLevel(profile.rpgLevel),
      rpgRound(profile.rpgRound),
      currentRpgLevel(profile.currentRpgLevel),
      currentRpgRound(profile.currentRpgRound),
      maxClaimRewardRpgLevel(profile.maxClaimRewardRpgLevel),
      maxClaimRewardRpgRound(profile.maxClaimRewardRpgRound),
      defenderRound(profile.defenderRound),
      defenderTowerLevel(profile.defenderTowerLevel),
      coinTowerLevel(profile.coinTowerLevel),
      soulTowerLevel(profile.soulTowerLevel),
      currentTowerBossRound(profile.currentTowerBossRound),
      currentTowerBossLevel(profile.currentTowerBossLevel) {
  // Without a run in progress rpgDatas stays empty.
  if (const std::string* run = profile.datas.Find(keyOfRun)) rpgDatas[keyOfRun] = *run;
}

SyncDataCommand::SyncDataCommand(const VnUserProfile& profile)
    : SyncRequestBase(profile), datas(DatasWithoutRun(profile)) {}

// Starts from all present values and takes out those the backend is sure to have. With {a:1, b:2}
// confirmed and {a:1, b:5, d:4} now, {b:5, d:4} remains. If `named` contains a, then a:1 stays
// too: an unanswered upload may have given the backend another value for it, and being equal to
// the confirmed one proves nothing.
SyncDiffDataCommand::SyncDiffDataCommand(const VnUserProfile& lastState, const VnUserProfile& profile,
                                         const SyncDiffDataCommand& named)
    : SyncRequestBase(profile), datas(DatasWithoutRun(profile)) {
  for (const auto& [key, value] : lastState.datas)
    if (!named.datas.Contains(key) && profile.datas.Get(key) == value) datas.Remove(key);
}

SyncDailyCommand::SyncDailyCommand(const VnUserProfile& profile)
    : SyncRequestBase(profile), dailyRewardProfile(profile.dailyRewardProfile) {}

// The comparison itself is made by the constructor of SyncDiffPlayerDailyReward, which gets the
// three matching parts.
SyncDailyV2Command::SyncDailyV2Command(const VnUserProfile& lastState, const VnUserProfile& profile,
                                       const SyncDailyV2Command& named)
    : SyncRequestBase(profile),
      dailyRewardProfile(lastState.dailyRewardProfile, profile.dailyRewardProfile, named.dailyRewardProfile) {}

SyncCarnivalCommand::SyncCarnivalCommand(const VnUserProfile& profile)
    : SyncRequestBase(profile), carnivalQuest(profile.carnivalQuest) {}

SyncCarnivalV2Command::SyncCarnivalV2Command(const VnUserProfile& lastState, const VnUserProfile& profile,
                                             const SyncCarnivalV2Command& named)
    : SyncRequestBase(profile), carnivalQuest(lastState.carnivalQuest, profile.carnivalQuest, named.carnivalQuest) {}

// relicRoll is sent as it is, changed or not; just the relics are compared.
SyncRelicCommand::SyncRelicCommand(const VnUserProfile& lastState, const VnUserProfile& profile,
                                   const SyncRelicCommand& named)
    : SyncRequestBase(profile), relicRoll(profile.relicRoll), relics(lastState.relics, profile.relics, named.relics) {}

SyncTraningCommand::SyncTraningCommand(const VnUserProfile& lastState, const VnUserProfile& profile,
                                       const SyncTraningCommand& named)
    : SyncRequestBase(profile), trainingHeroes(lastState.traningHeroes, profile.traningHeroes, named.trainingHeroes) {}

}  // namespace Qov
