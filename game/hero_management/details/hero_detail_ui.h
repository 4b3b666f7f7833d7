#pragma once
#include "engine/events/callback.h"
#include "game/core/singleton.h"
#include "game/data/gear/gear_data.h"
#include "game/data/heroes/hero_data.h"

namespace Engine {
class Button;
class ClipPlayer;
class ImageView;
class Label;
class Panel;
class Particles;
}  // namespace Engine

namespace Varnholt {

class BtnOnOffStatus;
class CurrencyProgressUI;
class HeroDetailGuide;
class HeroDresser;
class HeroStand;
class HeroTabUI;
class NumberCounter;
class PopupHeroStats;
class PopupSkillDetail;
class UpgradeStatEffects;

ENUM(DetailTab, Hero, Gear)

/// One hero full size, with two tabs: what he can become, and what he wears. Its own object stays active; `content` is
/// shown and hidden.
class HeroDetailUI : public Singleton<HeroDetailUI> {
public:
  /// 0 before anybody was shown.
  int CurHeroId() const { return _curHeroId; }
  bool IsShown() const { return content && content->ActiveSelf(); }

  void Show(int heroId);
  /// Away with the screen and the hero on it.
  void Hide();
  void ClickLevelUpTab();
  /// Keeps fingers away while something is being paid.
  void BlockRay(bool isOn) { blockRay->SetActive(isOn); }

  // ---- more about the hero
  void ShowPopupHeroStats();
  void ShowPopupSkillDetail(int heroId, int skillId);
  void ShowPopupLevelUpSkillDetail(int heroId);
  void ShowPopupCardDetail(const std::string& cardSlug);

  // ---- what follows when the hero has changed
  void UpdateAllUIs(bool isUpgrade);
  void UpdatePower(const HeroData& hero);
  void UpdateUIsAfterLevelUp(const HeroData& hero);
  /// He glows, and wears his new look from then on; `stats` is what the limit break gave him.
  void UpdateUIsAfterEvolve(const CharacterStasConfig& stats);
  /// The difference to what was before flies up, and the power counts to where it is now.
  void ShowPowerUpEffects(const CharacterStasConfig& stats, float delay, Callback<> onComplete = nullptr);
  void PlayLevelUpVfxs();
  void PlayEvolveVfxs();
  void LoadNoticeStory();
  void PreviewLimitBreakCurrentHero();
  void RefreshCurrentHeroVisual();

  /// The hero wears the new ones at once; their pictures fly to the slots. `oldGears` are those that they replace.
  void ShowListGearsFlying(const GearList& newGears, const GearList& oldGears, Callback<> onComplete = nullptr);

  void OnStart() override;

private:
  void LoadHero();
  void StepTo(int heroId);
  void ShowTab(DetailTab tab);
  void ShowHeader(const HeroData& hero);
  Routine PowerUp(float delay);
  void ShowGains();
  void EndPowerUp();
  void OnHeroChange();

  void OnClickPrevButton();
  void OnClickNextButton();
  void OnClickBackButton();
  void OnClickHomeButton();
  void OnClickHeroButton();
  void OnClickGearButton();
  void OnClickBlacksmithButton();
  void OnClickScrapButton();
  void OnClickStoryButton();
  void OnClickPreviewButton();

  Ref<Node> content, blockRay;
  Ref<Label> nameHeroText, rarityText, txtCharacterClass;
  Ref<Panel> titleCharacterRarity, bgCharacterClass;
  Ref<ImageView> iconShardHero;
  Ref<CurrencyProgressUI> shards;  // for the next limit break
  Ref<Node> tagLocked;
  Ref<NumberCounter> powerText;
  Ref<ClipPlayer> powerAnim;
  Ref<Button> prevButton, nextButton, backButton, homeButton, blacksmithButton, scrapButton, previewButton, storyButton;
  Ref<Node> noticeStoryButton;
  Ref<Varnholt::HeroTabUI> heroTabUI;
  std::vector<Ref<Node>> heroParts, gearParts;  // that only one of the tabs shows
  Ref<BtnOnOffStatus> heroTabBtn, gearTabBtn;
  Ref<PopupHeroStats> popupHeroStats;
  Ref<PopupSkillDetail> popupSkillDetail;
  Ref<HeroStand> stand;
  Ref<HeroDresser> dresser;
  Ref<HeroDetailGuide> guide;
  Ref<UpgradeStatEffects> statEffects;
  Ref<Particles> vfxLevelUp, vfxLevelUpFront, vfxRankUp, vfxRankUpBackGround;
  FIELDS(HeroDetailUI, content, blockRay, nameHeroText, rarityText, txtCharacterClass, titleCharacterRarity,
         bgCharacterClass, iconShardHero, shards, tagLocked, powerText, powerAnim, prevButton, nextButton, backButton,
         homeButton, blacksmithButton, scrapButton, previewButton, storyButton, noticeStoryButton, heroTabUI, heroParts,
         gearParts, heroTabBtn, gearTabBtn, popupHeroStats, popupSkillDetail, stand, dresser, guide, statEffects,
         vfxLevelUp, vfxLevelUpFront, vfxRankUp, vfxRankUpBackGround)

  int _curHeroId = 0;
  DetailTab _curTab = DetailTab::Hero;
  RoutineHandle powerUp;      // waits until ...
  CharacterStasConfig gains;  // ... these fly up
  Callback<> afterPowerUp;
};

}  // namespace Varnholt
