#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class BaseCard;
class BaseHeroController;
class BattleCardUI;
class SlotSKillBattle;

/// Offers three cards while the game stands, once for each pick. Its object is active for as long as it shows.
class ChooseSkillPopup : public Component {
public:
  bool isOnlyMythicCard = false;  // holds for the showing that is asked for next

  /// While it shows already, this showing waits for its turn. `onComplete` runs when it closes, and again at every
  /// later closing.
  void Show(int numSkill, Callback<> onComplete);
  /// One pick that no level stands behind.
  void ShowBonus();
  /// All cards have been dealt, and a tap on any of them would take it.
  bool IsWaitingForPick() const;
  static int GetCurrentLevel();

  /// Asked by a card before it gives itself to the squad. After a yes the offer waits for that card to go.
  bool AcceptChoice(const BattleCardUI& item, bool isTakeAll);
  /// Ends a pick, with the card that was taken or with none.
  void Hide(const BattleCardUI* item);

  void OnRefreshSkillBtnClick();
  void OnTakeAllBtnClick();
  void ShowLearnedSkillPanel();
  void CloseLearnedPanel();

  void OnWake() override;
  void OnFrame() override;
  void OnDisable() override;
  void OnDestroy() override;

private:
  struct Showing {
    int totalSkill = 1;  // picks
    bool isShowBonusEffect = false, isOnlyMythic = false;
    Callback<> onComplete;
  };

  void Ask(Showing wanted);
  void BeginShowing();
  void ShowSlots();
  void BeginPick();
  Routine PlayBanner();
  bool RefreshSkill(bool isOnlyMythic);
  std::vector<Ref<BaseCard>> DrawOffer(bool isOnlyMythic) const;
  void LayOnTable();
  void RefreshRematch();
  bool TakesChoice() const;
  void EnableMask(const BattleCardUI& item);
  void FillSlot(const BaseCard& card);
  void LogPick(const BaseCard& card) const;
  void Close();
  bool ShowFirstUltimateTip(const Ref<BaseCard>& card);
  void EndClosing();

  void AskForVideo(const std::string& placement, void (ChooseSkillPopup::*reward)());
  void OnRefreshSkillReward();
  void TakeAllSkill();

  // For developers.
  void OnAutoButtonClick();
  Routine IEShowAutoSkill();
  void TestCard();

  std::vector<Ref<BattleCardUI>> skillInfoUis;
  Ref<Button> refreshBtn, takeAllBtn, autoButton, learnedSkillsBtn;
  Ref<Label> txtRefreshCount, txtTitle, txtSkillLearnedCount;
  Ref<Node> levelUpEffect, bonusEffect;
  int timeLevelUpVFX = 700;  // milliseconds from the banner to the cards
  bool isIntut = false;      // the game goes on behind it
  Ref<Node> upSkill, mask;
  Ref<Node> titleNormal, titleMultiSkill, titleBoss;
  Ref<SlotSKillBattle> slotTemplate;
  Ref<Node> learnedRow, parentListSkillLearned;
  Ref<Node> learnedSkillPanel;
  Ref<BaseHeroController> testHero;
  Ref<BaseCard> testCard;
  FIELDS(ChooseSkillPopup, skillInfoUis, refreshBtn, takeAllBtn, autoButton, learnedSkillsBtn, txtRefreshCount,
         txtTitle, txtSkillLearnedCount, levelUpEffect, bonusEffect, timeLevelUpVFX, isIntut, upSkill, mask,
         titleNormal, titleMultiSkill, titleBoss, slotTemplate, learnedRow, parentListSkillLearned, learnedSkillPanel,
         testHero, testCard)
  METHODS(ChooseSkillPopup, ShowBonus, CloseLearnedPanel, TestCard)

  // Of the battle.
  int _rerollCount = 0;  // left
  bool hasTakeAll = false;
  std::vector<Callback<>> onHide;
  std::vector<Showing> waiting;

  // Of a showing.
  std::optional<Showing> showing;  // until its last closing has ended
  int numSkill = 0;                // picks that are left
  int closingsLeft = 0;            // one for each card of its last pick
  std::vector<Ref<SlotSKillBattle>> listSkillLearned;

  // Of an offer.
  std::vector<Ref<BattleCardUI>> offered;
  int offerNumber = 0;  // a video pays only for the offer at which it was asked for
  bool isOnTable = false, hasChooseSkill = false;
  float timeShowup = 0;
  float videoPatience = 0;  // seconds for which the cards still wait for the answer of a video
  RoutineHandle autoPicking;
};

}  // namespace Varnholt
