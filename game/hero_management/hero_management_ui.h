#pragma once
#include "engine/events/callback.h"
#include "game/core/singleton.h"
#include "game/data/currency_usage_data.h"
#include "game/data/heroes/hero_data.h"

namespace Engine {
class Button;
class Graphic;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class BattleSlotUI;
class GearTabUI;
class HeroDetailCardUI;
class HeroDetailUI;
class PopupGearChange;
class PopupGearDetail;
class PopupHeroLimitBreak;
class PopupNavigation;
class SelectedItemHero;
struct GearData;
struct ShopPackData;
enum class ShopTargetShow : int;

/// The heroes' tab: the three who go into battle above, a card for every hero there is below. While the team is being
/// changed, nothing is kept until the player says so. It opens the screens around heroes and gear for each other.
class HeroManagementUI : public FastSingleton<HeroManagementUI> {
public:
  // ---- the team
  /// A tap on the slot: chooses it, or puts the chosen hero there. Who is in the team already changes places.
  void MoveHeroToDeck(int index);
  void EquipHero(int index, int heroId);
  /// Refused for the last hero.
  bool UnEquipHero(int index, bool force = false);
  /// Kept at once, unless the team is being changed.
  void SavePendingTeamData();
  void SaveTeamData();
  /// Every slot waits for the chosen hero.
  void PrepareToEquip();
  void StopSelecting();
  void OnClickEditBattleSlot();
  void OnClickSaveBattleSlot();
  void OnClickQuitBattleSlot();
  bool IsInTeam(int heroId) const;
  const Ref<BattleSlotUI>& Slot(int index) const { return battleSlotUIs[size_t(index)]; }
  const HeroList& ListHeroesData() const { return listHeroesData; }

  // ---- the cards
  /// Everybody who has one: owned heroes, rare ones and advanced ones come first.
  static std::vector<int> HeroesInOrder();
  void SetHeroCollectionUI();
  /// A card was tapped.
  void SetSelectedItemUI(HeroDetailCardUI& card);
  /// The hero of the chosen card, full size.
  void ShowInfo();
  void ShowInfo(const BattleSlotUI& slot);
  /// The same, where he can be raised.
  void OnClickedDetailButton(int heroId);

  // ---- what follows when a hero has changed
  void UpdateCardUI(int heroId);
  void UpdateHeroUIs();
  /// Of the team as it is kept; while it is being edited, the slots may show another.
  void UpdateGlobalTeamCombatPower();
  void UpdateTeamCombatPower();
  static Color GetRarityColor(GameRarity rarity);

  // ---- from hero to hero, in the order of the cards, among those that are owned
  int GetHeroId(int index);
  int GetPrevHeroId(int heroId) const { return Neighbour(heroId, -1); }
  int GetNextHeroId(int heroId) const { return Neighbour(heroId, 1); }

  // ---- screens around heroes and gear
  void HideHeroDetailUI();
  /// The details close: the bars of the home screen come back with the shop. They stay while it isn't open yet.
  void GoToShop(ShopTargetShow section);
  void OnSelectGear(const std::shared_ptr<GearData>& gear, const std::shared_ptr<GearData>& comparingTarget);
  void OnSelectGearSlot(GearType type, const std::shared_ptr<GearData>& dataInSlot);
  void OnSelectGearAll();
  void OnSelectChangeGear(const std::shared_ptr<GearData>& dataInSlot);
  void ShowChangeGearPanel(const std::string& actionMsg, int ownerId, Callback<> onConfirm);
  void HideAllGear();
  /// What is missing, and where it comes from. Nothing for an empty list.
  void ShowPopupNavigation(const std::vector<CurrencyUsageData>& dataList);
  /// Pays and shows what came with a pack that unlocks a hero.
  void OnBoughtSuccess(const ShopPackData& dataPack, Callback<> onSuccess);

  const Ref<Varnholt::HeroDetailUI>& GetHeroDetailUI() const { return heroDetailUI; }
  const Ref<Varnholt::GearTabUI>& GetGearTabUI() const { return gearTabUI; }
  const Ref<Varnholt::PopupHeroLimitBreak>& GetPopupHeroLimitBreak() const { return popupHeroLimitBreak; }
  /// All of this screen but the hero's details.
  const Ref<Node>& ManagementCanvasObj() const { return managementCanvasObj; }

  // What a new player does next; see hero_guidance.cpp.
  void BeginGuidance();
  void CheckTut();

  void OnWake() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  void SetBattleDeckUI();
  void ReadTeam();
  void ChooseSlot(int index);
  void PutHero(int index, int heroId);
  /// Of the chosen card, when he can join the team; else 0.
  int HeroToPlace() const;
  void SetEditing(bool isEditing);
  void EndEditing();
  void DropEdits();
  bool HasHeroes() const;
  void ShowEmptyBattleDeck();
  void ShowTeamPower(int power);

  void InstantiateCard(int heroId, const Ref<Sprite>& iconSpr);
  HeroDetailCardUI* CardOf(int heroId) const;
  void ChooseCardOf(int heroId);
  void LeaveChosenCard();
  void ShowCount();
  int Neighbour(int heroId, int step) const;
  void ReportOwnedHeroes();

  void RefreshHeroList();
  void OnHeroListUpdate();
  void OnLanguageChange();
  void OnGearChange();
  void ShowPowers();

  void EndGuidance();
  void CheckTutSoon();
  Button* GuidedButton(int step) const;
  void PointAt(int step);
  void PresentNewTeamSlot();

  std::vector<Ref<BattleSlotUI>> battleSlotUIs;
  Ref<Label> txtTeamCombatPower, txtBattleDeck;
  Ref<Button> btnEditBattleSlot, btnSaveBattleSlot, btnBackBattleSlot;
  Ref<Node> navSaveBattleSlotDeck;
  Ref<Graphic> bg;
  Color colorSelecting, colorNormal;
  Ref<SelectedItemHero> selectedItemHero, prevSelectedItemHero;
  Ref<Node> collectionContent;
  Ref<Node> heroDetailCardUIPrefab;
  Ref<Label> txtNumHero;
  std::vector<Ref<Sprite>> lockHeroIcons;  // of heroes who are only announced
  Ref<Varnholt::HeroDetailUI> heroDetailUI;
  Ref<Node> managementCanvasObj;
  Ref<Varnholt::GearTabUI> gearTabUI;
  Ref<PopupGearDetail> popupGearDetail;
  Ref<PopupGearChange> popupGearChange;
  Ref<Varnholt::PopupHeroLimitBreak> popupHeroLimitBreak;
  Ref<PopupNavigation> popupNavigation;
  FIELDS(HeroManagementUI, battleSlotUIs, txtTeamCombatPower, txtBattleDeck, btnEditBattleSlot, btnSaveBattleSlot,
         btnBackBattleSlot, navSaveBattleSlotDeck, bg, colorSelecting, colorNormal, selectedItemHero,
         prevSelectedItemHero, collectionContent, heroDetailCardUIPrefab, txtNumHero, lockHeroIcons, heroDetailUI,
         managementCanvasObj, gearTabUI, popupGearDetail, popupGearChange, popupHeroLimitBreak, popupNavigation)
  METHODS(HeroManagementUI, CheckTut, ShowPowers)

  HeroList listHeroesData;                          // as the slots show them; none where one is empty
  std::vector<Ref<HeroDetailCardUI>> _listCardUIs;  // in the order in which they were laid out
  int _curCardIndex = -1, _curBattleSlotIndex = -1;
  bool _isSelecting = false;  // a chosen hero waits for a slot
  bool isEditBattleSlot = false;
  bool isGuidanceDue = false;  // and nothing else can be touched until it shows
  int cacheId = 0;             // the last one that GetHeroId gave
};

}  // namespace Varnholt
