#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

/// The first tab of the home screen: the way into the campaign, the team on the island, and buttons to everything else.
class BattlePanel : public Component {
public:
  void CheckShowButtons();
  void ShowTraining(bool isShown);
  void ToggleBattlePassButton(bool isEnable);
  /// Where what a battle brought comes from, in pixels.
  Vec3 GainsPosition() const;

  void OnStart() override;
  void OnEnable() override;

private:
  void AdventureClick();
  void MapClick();
  void BattlePassClick();
  void OnClickedLeagueButton();
  void ShowStage();

  Task<> InitHeroes();
  Task<> InitHero(int heroId, Ref<Node> slot);
  void DestroyAllHeroes();

  Ref<Button> btnAdventure, btnSetting, battlePassBtn, leagueButton, leaderboardButton, adventureLogsButton,
      btnAfkCollect, btnDailyReward, btnQuest7DayCarnival, btnTrainingHero, mapBtn, btnStarterPack, btnCharacterPack;
  Ref<Node> leftGroup, rightGroup;
  Ref<Label> txtStage;
  // Where the team stands: a single hero or three, heroes 1 and 2, any other two.
  std::vector<Ref<Node>> team3HeroSlots, team2HeroSlots, team2HeroSlotsGeneral;
  FIELDS(BattlePanel, btnAdventure, btnSetting, battlePassBtn, leagueButton, leaderboardButton, adventureLogsButton,
         btnAfkCollect, btnDailyReward, btnQuest7DayCarnival, btnTrainingHero, mapBtn, btnStarterPack, btnCharacterPack,
         leftGroup, rightGroup, txtStage, team3HeroSlots, team2HeroSlots, team2HeroSlotsGeneral)

  int timesBuilt = 0;  // the stand
};

}  // namespace Varnholt
