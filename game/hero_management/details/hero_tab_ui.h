#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ClipPlayer;
class Label;
class Particles;
}  // namespace Engine

namespace Varnholt {

class BaseCard;
class BtnOnOffStatus;
class HeroUpgradeButton;
class NumberCounter;
class SkillSlot;
struct GameResource;
struct HeroData;
enum class GameLimitBreak : int;

/// What the hero of the detail screen can do and become, and how he gets there: levels for coins and souls, and limit
/// breaks, which take his shards and raise the highest level.
class HeroTabUI : public Component {
public:
  static constexpr int levelOfAbility = 15;  // that opens the passive ability

  /// On the page of what is due next. After an upgrade attack and health count to where they are now.
  void UpdateUIs(bool isUpgrade = false);
  void OnClickLevelUpTabButton();
  void OnClickLimitBreakTabButton();
  bool IsAtLevelUpTab() const;
  HeroUpgradeButton& LevelUpButton() const { return *levelUpButton; }

  void OnStart() override;
  void OnEnable() override { UpdateUIs(); }
  void OnLate() override;

private:
  void Refresh(const HeroData& hero, bool isUpgrade);
  void ShowPage(bool isLevelUp);
  void UpdateLevelText(const HeroData& hero);
  void UpdateStatsUI(const HeroData& hero, bool isUpgrade);
  void ShowUpgradeButtons(const HeroData& hero);
  void ShowUnlockButton();
  void UpdateLevelUpButton(const HeroData& hero);
  void UpdateEvolveButton(const HeroData& hero);

  void UpdateSkillsUI(const HeroData& hero);
  void UpdateLimitBreakSkillsUI(const HeroData& hero);
  Task<> LoadSkill(int heroId, int skillId, int heroLevel);
  Task<> LoadLevelUpAbility(int heroId, int heroLevel);
  Task<> LoadLimitBreakSkill(int heroId, Ref<BaseCard> card);

  // See hero_tab_upgrades.cpp.
  void OnClickLevelUpButton();
  void OnDoneLevelUp(int heroId);
  void PresentAbility(int heroId);
  void OnClickLimitBreakButton();
  void ConfirmLimitBreak(int heroId);
  void DeclineLimitBreak();
  void OnDoneLimitBreakHero(GameLimitBreak prevLimitBreak, const HeroData& hero);
  void FailLimitBreak(const char* notif);
  void OnFail(const char* notif, HeroUpgradeButton& button);

  void OnClickUnlockButton();
  void OnClickStatsButton();
  void OnSomethingChanged() { isOld = true; }

  Ref<Label> levelText;
  Ref<ClipPlayer> txtLevelAnim;
  Ref<NumberCounter> attackText, healthText;
  Ref<Label> attackBonusText, healthBonusText, txtNewStatKind;
  Ref<Button> statsButton, unlockButton, trainingButton, awakeningButton;
  Ref<BtnOnOffStatus> levelUpTabButton, limitBreakTabButton;
  Ref<HeroUpgradeButton> limitBreakButton, levelUpButton;
  Ref<Node> levelUpGroup, limitBreakGroup, awakeningGroup, levelmaxGroup, limitBreakmaxGroup;
  std::vector<Ref<SkillSlot>> skillSlots;
  Ref<SkillSlot> skillLevelUpSlot;
  Ref<SkillSlot> limitBreakSkillSlot;                              // what the next limit break brings
  Ref<Node> limitBreakAttackBonusText, limitBreakHealthBonusText;  // where it raises one of them
  Ref<Node> levelUpTab, limitBreakTab;
  Ref<Particles> transformParticleSystem;
  FIELDS(HeroTabUI, levelText, txtLevelAnim, attackText, healthText, attackBonusText, healthBonusText, txtNewStatKind,
         statsButton, unlockButton, trainingButton, awakeningButton, levelUpTabButton, limitBreakTabButton,
         limitBreakButton, levelUpButton, levelUpGroup, limitBreakGroup, awakeningGroup, levelmaxGroup,
         limitBreakmaxGroup, skillSlots, skillLevelUpSlot, limitBreakSkillSlot, limitBreakAttackBonusText,
         limitBreakHealthBonusText, levelUpTab, limitBreakTab, transformParticleSystem)

  int timesLoaded = 0;  // of the pictures
  bool isOld = false;   // gear or wallet have changed since
};

}  // namespace Varnholt
