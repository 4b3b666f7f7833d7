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
  /// `onHide` runs when the banner has gone; at once where none is shown, and never once the scene closes.
  static void ShowHeroUtil(int heroId, std::function<void()> onHide);
  static bool IsShowingHeroUtilsPanel() { return instance && instance->currHeroShowingIndex > 0; }

  bool HasUnlockUltimate() const { return hasUnlockUltimate; }

  void OnStart() override;
  void OnDestroy() override;

private:
  void Show(int heroId);
  Task<> ShowHero(int index, int heroId);
  Routine HideLater();
  void Hide();
  void EndBattle();
  void LogFirstUltimate(int heroId) const;

  Ref<Node> heroUtilSkillPanel;  // holds the banners
  Ref<Node> parentIcon;          // holds the buttons
  std::vector<Ref<UIUltimateSkillCountDown>> heroUltimateCooldowns;
  std::vector<float> bannerHeights;  // above the middle: of the first that shows, the second, ...
  float showing_time = 2;            // seconds of the player's time
  FIELDS(HeroUtilSkillActionPanel, heroUtilSkillPanel, parentIcon, heroUltimateCooldowns, bannerHeights, showing_time)

  std::vector<std::function<void()>> onHideHeroUltilPanel;
  std::vector<Ref<Node>> banners;
  RoutineHandle hiding;
  int currHeroShowingIndex = 0, countUltimate = 0;
  bool hasUnlockUltimate = false;
};

}  // namespace Varnholt
