#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class BaseHeroController;
class UIUltimateSkillCountDown;

/// Shows the heroes' ultimates: a button for each, and a banner for which the game stands when one is cast.
/// A battle may be without it.
class HeroUtilSkillActionPanel : public FastSingleton<HeroUtilSkillActionPanel> {
public:
  /// Gives it the first free button.
  static void LoadHeroUltimate(BaseHeroController& hero);
  static void UnlockUltimate(int heroId);
  /// The button of that hero, if it has one.
  static UIUltimateSkillCountDown* GetHeroTarget(int heroId);
  /// The banner waits for an open card offer. `onHide` runs when it has gone; at once where none is shown, and never
  /// once the scene closes.
  static void ShowHeroUtil(int heroId, std::function<void()> onHide);
  static bool IsShowingHeroUtilsPanel() { return instance && instance->currHeroShowingIndex > 0; }

  bool HasUnlockUltimate() const { return hasUnlockUltimate; }

  void OnStart() override;
  void OnDisable() override;

private:
  Task<> ShowAfterOffer(int heroId, std::function<void()> onHide);
  void Show(int heroId);
  float BannerHeight(int index) const;
  Task<> ShowHero(int index, int heroId);
  Routine HideLater();
  void Hide();
  void EndBattle() { node->SetActive(false); }
  void LogFirstUltimate(int heroId) const;

  Ref<Node> heroUtilSkillPanel;  // holds the banners
  Ref<Node> parentIcon;          // holds the buttons
  std::vector<Ref<UIUltimateSkillCountDown>> heroUltimateCooldowns;
  float showing_time = 2;  // seconds of the player's time
  FIELDS(HeroUtilSkillActionPanel, heroUtilSkillPanel, parentIcon, heroUltimateCooldowns, showing_time)

  std::vector<std::function<void()>> onHideHeroUltilPanel;
  std::vector<Ref<Node>> banners;
  RoutineHandle hiding;
  int currHeroShowingIndex = 0, countUltimate = 0;
  bool hasUnlockUltimate = false;
};

}  // namespace Varnholt
