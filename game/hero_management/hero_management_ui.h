#pragma once
#include "engine/events/callback.h"
#include "game/core/singleton.h"
#include "game/data/currency_usage_data.h"
#include "game/data/shared_types.h"

namespace Engine {
class Label;
}

namespace Varnholt {

class GearTabUI;
class HeroDetailUI;
class ModelView;
class PopupGearChange;
class PopupGearDetail;
class PopupHeroLimitBreak;
class PopupNavigation;
struct GearData;
struct ShopPackData;

/// The heroes' tab: the three who go into battle above, a card for every hero there is below. It opens the screens
/// around heroes and gear for each other.
class HeroManagementUI : public FastSingleton<HeroManagementUI> {
public:
  void OnEnable() override { SetHeroCollectionUI(); }
  void SetHeroCollectionUI();

  // ---- what follows when a hero has changed
  void UpdateCardUI(int heroId);
  /// Of the team as it is kept; while it is being edited, the slots may show another.
  void UpdateGlobalTeamCombatPower();
  Color GetRarityColor(GameRarity rarity) const;

  // ---- from hero to hero, in the order of the cards, among those that are owned
  int GetPrevHeroId(int heroId) const;
  int GetNextHeroId(int heroId) const;

  // ---- screens around heroes and gear
  void HideHeroDetailUI();
  void OnSelectGear(const std::shared_ptr<GearData>& gear, bool showUpgradable,
                    const std::shared_ptr<GearData>& comparingTarget);
  void OnSelectGearSlot(GearType type, const std::shared_ptr<GearData>& dataInSlot);
  void OnSelectGearAll();
  void OnSelectChangeGear(const std::shared_ptr<GearData>& dataInSlot);
  void ShowChangeGearPanel(const std::string& actionMsg, int ownerId, Callback<> onConfirm);
  void HideAllGear();
  /// What is missing, and where it comes from. Nothing for an empty list.
  void ShowPopupNavigation(const std::vector<CurrencyUsageData>& dataList);

  const Ref<Varnholt::HeroDetailUI>& GetHeroDetailUI() const { return heroDetailUI; }
  const Ref<Varnholt::GearTabUI>& GetGearTabUI() const { return gearTabUI; }
  const Ref<Varnholt::PopupHeroLimitBreak>& GetPopupHeroLimitBreak() const { return popupHeroLimitBreak; }
  /// All of this screen but the hero's details.
  const Ref<Node>& ManagementCanvasObj() const { return managementCanvasObj; }
  /// Where the hero of the detail screen stands.
  const Ref<ModelView>& RenderHeroDetail() const { return renderHeroDetail; }

private:
  Ref<Node> collectionContent;
  Ref<Node> heroCardPrefab;
  Ref<Label> txtNumHero;
  Ref<Varnholt::HeroDetailUI> heroDetailUI;
  Ref<Node> managementCanvasObj;
  Ref<ModelView> renderHeroDetail;
  Ref<Varnholt::GearTabUI> gearTabUI;
  Ref<PopupGearDetail> popupGearDetail;
  Ref<PopupGearChange> popupGearChange;
  Ref<Varnholt::PopupHeroLimitBreak> popupHeroLimitBreak;
  Ref<PopupNavigation> popupNavigation;
  FIELDS(HeroManagementUI, collectionContent, heroCardPrefab, txtNumHero, heroDetailUI, managementCanvasObj,
         renderHeroDetail, gearTabUI, popupGearDetail, popupGearChange, popupHeroLimitBreak, popupNavigation)
};

}  // namespace Varnholt
