#pragma once
#include "engine/assets/asset.h"
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class BattlePassProgressUI;
class OneTimeOfferPackButton;

/// The first tab of the home screen: the way into the campaign, the team on the island, and buttons to everything else.
class BattlePanel : public Component {
public:
  void CheckShowButtons();
  /// The chapter that the player has reached.
  void ShowStage();
  void ShowTraining(bool isShown);
  void ToggleBattlePassButton(bool isEnable);
  void HideBattlePassButton();
  void BattlePassClick();
  /// On with the campaign.
  void AdventureClick();
  /// The same, or to the map once all of it is won: there it can be played again.
  void PlayCampaign();

  // See home_entry.cpp.
  const Ref<Button>& AdventureLogButton() const { return adventureLogsButton; }
  void ShowBattlePassFeature();
  void ShowTrainingFeature(Callback<> onArrival);

  /// The campaign button can be reached, as far as it isn't only `veil` that keeps fingers away.
  bool IsInFront(const Node& veil) const;

  /// Where what a battle brought comes from, in pixels.
  Vec3 GainsPosition() const;
  /// Points of the battle pass fly to it, from a pixel.
  void ShowEffectBattlePassMedal(Vec3 startPos, int current, int amount);

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  void MapClick();
  void OnClickedLeagueButton();
  void CheckOneTimePack();

  /// Builds the stand anew.
  Task<> InitHeroes();
  /// False when its look doesn't come: then nobody follows.
  Task<bool> InitHero(int heroId, int index, bool isTeam2, bool isGeneralTeam);
  void DestroyHero(int index, bool isTeam2, bool isGeneralTeam);
  void DestroyAllHeroes();
  const std::vector<Ref<Node>>& Slots(bool isTeam2, bool isGeneralTeam) const;

  Ref<Button> btnAdventure, btnSetting, btnBlacksmith, battlePassBtn, leagueButton, leaderboardButton,
      adventureLogsButton, btnAfkCollect, btnInventory, btnDailyReward, btnQuest7DayCarnival, btnGiftCode,
      btnTrainingHero, mapBtn, btnStarterPack, btnCharacterPack, baseBtn;
  Ref<OneTimeOfferPackButton> oneTimePack;
  Ref<BattlePassProgressUI> battlePassProgressUI;
  AssetId<Sprite> iconBattlePass, imgTrainingHero;
  Ref<Node> leftGroup, rightGroup;
  Ref<Label> txtStage;
  // Where the team stands: a single hero or three, heroes 1 and 2, any other two.
  std::vector<Ref<Node>> team3HeroSlots, team2HeroSlots, team2HeroSlotsGeneral;
  FIELDS(BattlePanel, btnAdventure, btnSetting, btnBlacksmith, battlePassBtn, leagueButton, leaderboardButton,
         adventureLogsButton, btnAfkCollect, btnInventory, btnDailyReward, btnQuest7DayCarnival, btnGiftCode,
         btnTrainingHero, mapBtn, btnStarterPack, btnCharacterPack, baseBtn, oneTimePack, battlePassProgressUI,
         iconBattlePass, imgTrainingHero, leftGroup, rightGroup, txtStage, team3HeroSlots, team2HeroSlots,
         team2HeroSlotsGeneral)

  int timesBuilt = 0;  // the stand
};

}  // namespace Varnholt
