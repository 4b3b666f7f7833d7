#pragma once
#include "engine/events/callback.h"
#include "game/core/singleton.h"
#include "game/data/gear/gear_data.h"
#include "game/data/heroes/hero_data.h"

namespace Varnholt {

/// One hero full size, with two tabs: what he can become, and what he wears. Its own object stays active; `content` is
/// shown and hidden.
class HeroDetailUI : public Singleton<HeroDetailUI> {
public:
  /// 0 before anybody was shown.
  int CurHeroId() const { return _curHeroId; }
  bool IsShown() const { return content && content->IsActive(); }

  void Show(int heroId);
  /// Away with the screen and the hero on it.
  void Hide();
  void ClickLevelUpTab();

  // ---- what follows when the hero has changed
  void UpdateAllUIs(bool isUpgrade);
  void UpdatePower(const HeroData& hero);
  /// The difference to what was before flies up, and the power counts to where it is now.
  void ShowPowerUpEffects(const CharacterStasConfig& stats, float delay, Callback<> onComplete = nullptr);

  /// The hero wears the new ones at once; their pictures fly to the slots. `oldGears` are those that they replace.
  void ShowListGearsFlying(const GearList& newGears, const GearList& oldGears, Callback<> onComplete = nullptr);

private:
  Ref<Node> content;
  FIELDS(HeroDetailUI, content)

  int _curHeroId = 0;
};

}  // namespace Varnholt
