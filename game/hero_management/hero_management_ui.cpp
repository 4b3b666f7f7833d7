/*
 * Builds a card for each hero, remembers which one is chosen and turns a tap on it into a details
 * screen, a place in the team or a wait for a slot. _curCardIndex is a position in _listCardUIs,
 * which keeps its order until SetHeroCollectionUI builds it again; a refresh only moves the nodes
 * on screen. Events about levels, limit breaks, training and gear end in a few refresh methods
 * that bring slots, cards and team power up to date. Gear popups, the details and the way to the
 * shop are opened from here too, so that they can be closed together.
 */
#include "game/hero_management/hero_management_ui.h"

#include "engine/format/number.h"
#include "engine/graphics/textures/texture.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/ui_shop_manager.h"
#include "game/gear/views/gear_tab_ui.h"
#include "game/gear/views/popup_gear_change.h"
#include "game/gear/views/popup_gear_detail.h"
#include "game/hero_management/battle_slot_ui.h"
#include "game/hero_management/details/hero_detail_ui.h"
#include "game/hero_management/details/popup_hero_limit_break.h"
#include "game/hero_management/hero_card_ui.h"
#include "game/hero_management/hero_detail_card_ui.h"
#include "game/hero_management/popup_navigation.h"
#include "game/hero_management/selected_item_hero.h"
#include "game/home/home_ui.h"

namespace Varnholt {

// Parts of the sort key in HeroesInOrder: level 5 with 2 limit breaks gives 5 + 200 + 10000 =
// 10205. A limit break outweighs levels as long as these stay below 100, and real heroes stand
// above fake ones of the same rank as long as fake ids stay below 10000.
constexpr int perLimitBreak = 100, ofRealHeroes = 10000;  // in the order of the cards
constexpr float lightOfLetters = 0.6f;

static const HeroCollectionManager& Heroes() { return *HeroCollectionManager::Instance(); }
static const std::string& NameOf(int heroId) { return CacheGameConfigs::Get().FindCharacter(heroId)->name; }

/// Fake ones are announced; real ones whom this version can't show have no card.
static bool HasCard(const GameCharacterConfig& character) {
  return character.characterType == GameCharacterType::Hero &&
         (character.fake || HeroCollectionDB::instance->CheckHeroExist(character.id));
}

// ---- coming and going

void HeroManagementUI::OnWake() {
  FastSingleton::OnWake();
  for (size_t i = 0; i < battleSlotUIs.size(); ++i) battleSlotUIs[i]->SetIndex(int(i));
  // OnDisable doesn't take these off, unlike the listener that OnEnable adds, so they may come
  // while the screen is off or before it has cards. CardOf then gives null and RefreshHeroList
  // moves nothing.
  EventDispatcher::RegisterListener(EventID::ChangeGear, this, &HeroManagementUI::OnGearChange);
  EventDispatcher::RegisterListener(EventID::LevelUpHero, this, &HeroManagementUI::RefreshHeroList);
  EventDispatcher::RegisterListener(EventID::LimitBreakHero, this, &HeroManagementUI::RefreshHeroList);
  EventDispatcher::RegisterListener(EventID::TrainingChange, this, &HeroManagementUI::OnHeroListUpdate);
}

void HeroManagementUI::OnStart() {
  // The arguments are passed on as they come, so what the tab sends has to match the parameters of
  // OnSelectGear.
  gearTabUI->Setup([this](const auto&... chosen) { OnSelectGear(chosen...); });
  LocalizationManager::instance->onLanguageChange.Add(this, &HeroManagementUI::OnLanguageChange);
  btnEditBattleSlot->clicked.Add(this, &HeroManagementUI::OnClickEditBattleSlot);
  btnSaveBattleSlot->clicked.Add(this, &HeroManagementUI::OnClickSaveBattleSlot);
  btnBackBattleSlot->clicked.Add(this, &HeroManagementUI::OnClickQuitBattleSlot);
}

void HeroManagementUI::OnEnable() {
  GameEventManager::Instance()->onHeroListUpdate->AddListener(this, &HeroManagementUI::OnHeroListUpdate);
  SetBattleDeckUI();
  // The cards are laid out anew each time, so an order that RefreshHeroList had only shown becomes
  // the order of the list as well. It has to come before UpdateHeroUIs, which walks over the
  // cards.
  SetHeroCollectionUI();
  UpdateHeroUIs();
  UpdateTeamCombatPower();
  CoreAnalytic::SafeLogEvent(false, EventName::character_scene_appear);
  ReportOwnedHeroes();
  if (HomeUI::Exists()) HomeUI::Instance()->ToggleDirectionalLight(false);
  BeginGuidance();
}

void HeroManagementUI::OnDisable() {
  GameEventManager::Instance()->onHeroListUpdate->RemoveListener(this, &HeroManagementUI::OnHeroListUpdate);
  // The listener is gone by now in either case. When the whole scene closes, the rest is skipped,
  // as it would touch nodes and screens that are being taken down too.
  if (IsSceneClosing()) return;
  HideHeroDetailUI();
  EndGuidance();
  if (HomeUI::Exists()) HomeUI::Instance()->ToggleDirectionalLight(true);
  if (isEditBattleSlot) DropEdits();
  StopSelecting();
  selectedItemHero->node->SetActive(false);
}

void HeroManagementUI::ReportOwnedHeroes() {
  constexpr const char* properties[] = {EventName::team_member_1, EventName::team_member_2, EventName::team_member_3};
  const HeroList& owned = Heroes().MyHeroes();
  if (!CoreAnalytic::Exists()) return;
  // Stops at the shorter of the two lists: with two owned heroes the third property isn't sent.
  for (size_t i = 0; i < std::min(owned.size(), std::size(properties)); ++i)
    CoreAnalytic::Instance()->LogUserProperty(properties[i], owned[i]->name);
}

// ---- the cards

std::vector<int> HeroManagementUI::HeroesInOrder() {
  std::vector<int> heroes;
  for (const GameCharacterConfig& character : CacheGameConfigs::Get().characters)
    if (HasCard(character)) heroes.push_back(character.id);
  std::ranges::stable_sort(heroes, std::greater(), [&](int id) {
    const std::shared_ptr<HeroData> hero = Heroes().GetHeroData(id);
    // Read for fake heroes too, so GetHeroData has to give an entry for every id that has a card.
    const int progress = hero->level + int(hero->limitBreak) * perLimitBreak + ofRealHeroes;
    // Compared from left to right, larger first: unlocked, then rarity, then progress. The id is
    // negated so that the smaller one wins a tie: heroes 3 and 7, both with 10020, compare -3 with
    // -7, and 3 comes first. Fake heroes have their id in place of progress, so among them the
    // larger id leads.
    return std::tuple(Heroes().IsUnlockedHero(id), CacheGameConfigs::Get().FindCharacter(id)->initialRarity,
                      Heroes().IsFakeHero(id) ? id : progress, -id);
  });
  return heroes;
}

void HeroManagementUI::SetHeroCollectionUI() {
  _listCardUIs.clear();
  for (Node* card : collectionContent->Children()) Destroy(card);
  size_t announced = 0;
  for (int id : HeroesInOrder()) {
    const bool isFake = Heroes().IsFakeHero(id);
    // Fake heroes take the icons in turn: with 2 icons the third one gets the first icon again.
    // The check for an empty list also keeps the remainder from dividing by zero.
    InstantiateCard(id, isFake && !lockHeroIcons.empty() ? lockHeroIcons[announced++ % lockHeroIcons.size()] : nullptr);
  }
  ShowCount();
}

void HeroManagementUI::InstantiateCard(int heroId, const Ref<Sprite>& iconSpr) {
  auto* card = Copy(*heroDetailCardUIPrefab, collectionContent.Get())->Get<HeroDetailCardUI>();
  // The size before the card is added is its index, so the first card gets 0 and
  // _listCardUIs[card.Index()] is the card itself. LeaveChosenCard and GetHeroId depend on that.
  card->SetData(int(_listCardUIs.size()), heroId, this, Heroes().IsFakeHero(heroId), Heroes().IsUnlockedHero(heroId),
                iconSpr);
  _listCardUIs.push_back(card);
}

void HeroManagementUI::ShowCount() {
  const auto owned = std::ranges::count_if(_listCardUIs, [](const auto& card) {
    return Heroes().IsUnlockedHero(card->Id()) && !Heroes().IsFakeHero(card->Id());
  });
  // The total counts fake heroes as well, the number before it doesn't: 5 real owned heroes among
  // 12 cards, 2 of them fake, show as 5/12.
  txtNumHero->SetText(Format("{0}/{1}", {owned, _listCardUIs.size()}));
}

/// The cards change places; they still know their numbers, so that the way from hero to hero stays the same.
void HeroManagementUI::RefreshHeroList() {
  // During an edit the slots hold a team that isn't kept yet; reading the kept one would overwrite
  // it.
  if (!isEditBattleSlot) ReadTeam();
  // Grows only for heroes who have a card, so the others leave no gap. Filling places from 0
  // upwards leaves the cards already placed where they are.
  int place = 0;
  for (int id : HeroesInOrder())
    if (HeroDetailCardUI* card = CardOf(id)) card->node->SetChildIndex(place++);
  UpdateTeamCombatPower();
}

// No card has to be made here for a hero who was just unlocked: HasCard doesn't ask about that, so
// he had one before.
void HeroManagementUI::OnHeroListUpdate() {
  ShowCount();
  RefreshHeroList();
  UpdateHeroUIs();
}

void HeroManagementUI::OnLanguageChange() {
  SetEditing(isEditBattleSlot);
  for (const Ref<BattleSlotUI>& slot : battleSlotUIs)
    if (slot->HeroId() == 0) slot->ShowEmpty();
  UpdateHeroUIs();
}

/// Gear changes hands in crowds.
void HeroManagementUI::OnGearChange() {
  // Cancelling the call that still waits turns ten changes in a row into a single ShowPowers. It
  // is called by name and has to stay listed under METHODS.
  CancelCalls("ShowPowers");
  After("ShowPowers", 0);
}

void HeroManagementUI::ShowPowers() {
  UpdateTeamCombatPower();
  UpdateHeroUIs();
}

HeroDetailCardUI* HeroManagementUI::CardOf(int heroId) const {
  auto card = std::ranges::find(_listCardUIs, heroId, [](const auto& shown) { return shown->Id(); });
  return card == _listCardUIs.end() ? nullptr : card->Get();
}

void HeroManagementUI::SetSelectedItemUI(HeroDetailCardUI& card) {
  // Must run before the new index is stored, because it finds the old card through _curCardIndex.
  if (_curCardIndex >= 0) LeaveChosenCard();
  _curCardIndex = card.Index();
  CheckTutSoon();
  const bool isOwned = Heroes().IsUnlockedHero(card.Id());
  // A hero who isn't owned can't take a slot, so the tap moves the choice but opens and logs
  // nothing.
  if (!isOwned && (_isSelecting || isEditBattleSlot)) return;
  CoreAnalytic::SafeLogEvent(false, EventName::character_click, {{EventParam::hero_name, NameOf(card.Id())}});
  if (!isOwned) return selectedItemHero->SetData(card, true);
  selectedItemHero->SetDataSilent(card);
  if (!isEditBattleSlot) return OnClickedDetailButton(card.Id());
  // Slot and hero can be tapped in either order. If a slot was chosen first, the hero goes there
  // at once; with -1 the slots are made to wait for him and his card is marked.
  if (HeroToPlace() == 0) return;
  if (_curBattleSlotIndex >= 0) return MoveHeroToDeck(_curBattleSlotIndex);
  PrepareToEquip();
  card.ShowSelecting(true);
}

/// The panel over it closes there, while another card is chosen already.
void HeroManagementUI::LeaveChosenCard() {
  // Needs an index of 0 or more, which the caller checks: -1 would turn into a huge position.
  HeroDetailCardUI& card = *_listCardUIs[size_t(_curCardIndex)];
  if (selectedItemHero->node->IsActive()) {
    prevSelectedItemHero->SetData(card, false);
    prevSelectedItemHero->Hide();
  }
  StopSelecting();
  card.ShowSelecting(false);
}

void HeroManagementUI::UpdateHeroUIs() {
  for (const Ref<BattleSlotUI>& slot : battleSlotUIs) slot->UpdateAllUIs();
  for (const Ref<HeroDetailCardUI>& card : _listCardUIs) card->UpdateAllUIs();
}

void HeroManagementUI::UpdateCardUI(int heroId) {
  UpdateTeamCombatPower();
  selectedItemHero->Id() == heroId ? selectedItemHero->UpdateAllUIs() : selectedItemHero->UpdateUpgradeUI();
  for (const Ref<BattleSlotUI>& slot : battleSlotUIs) slot->UpdateAllUIs();
  // Paying for one hero takes from the coins and souls that the others need too, so what they can
  // afford may change although they themselves did not.
  for (const Ref<HeroDetailCardUI>& card : _listCardUIs)
    card->Id() == heroId ? card->UpdateAllUIs() : card->UpdateUpgradeUI();
}

/// Light enough to be read on a frame of that colour.
Color HeroManagementUI::GetRarityColor(GameRarity rarity) {
  // Rarities above Legendary share its colour. Each channel then goes 60 percent of the way to 1:
  // 0.5 becomes 0.8, and 0 becomes 0.6.
  const Color color = SpriteDataManager::Instance()->GetColorByRarity(std::min(rarity, GameRarity::Legendary));
  return {Lerp(color.r, 1, lightOfLetters), Lerp(color.g, 1, lightOfLetters), Lerp(color.b, 1, lightOfLetters)};
}

// ---- from hero to hero

int HeroManagementUI::GetHeroId(int index) {
  // An index past the end gives the last id once more, or 0 if there was none yet. It must not be
  // negative; ShowInfo checks that beforehand.
  if (index < int(_listCardUIs.size())) cacheId = _listCardUIs[size_t(index)]->Id();
  return cacheId;
}

/// Owned heroes come first; whoever follows them is passed over.
int HeroManagementUI::Neighbour(int heroId, int step) const {
  std::vector<int> owned;
  for (const Ref<HeroDetailCardUI>& card : _listCardUIs)
    if (Heroes().IsUnlockedHero(card->Id()) && HeroCollectionDB::instance->CheckHeroExist(card->Id()))
      owned.push_back(card->Id());
  // Without owned heroes everybody is his own neighbour. This also keeps front, back and the
  // remainder below from meeting an empty list.
  if (owned.empty()) return heroId;
  const auto here = std::ranges::find(owned, heroId);
  if (here == owned.end()) return step > 0 ? owned.front() : owned.back();
  const int count = int(owned.size());
  // Adding count keeps a step back from the first hero above zero: with 4 heroes, (0 - 1 + 4) % 4
  // = 3 is the last one, and (3 + 1 + 4) % 4 = 0 leads from there to the first.
  return owned[size_t((int(here - owned.begin()) + step + count) % count)];
}

// ---- screens around heroes and gear

void HeroManagementUI::ShowInfo() {
  if (_curCardIndex < 0) return;
  heroDetailUI->Show(GetHeroId(_curCardIndex));
  managementCanvasObj->SetActive(false);
  HomeUI::Instance()->ToggleTopBotContent(false);
}

void HeroManagementUI::ShowInfo(const BattleSlotUI& slot) {
  ChooseCardOf(slot.HeroId());
  ShowInfo();
}

void HeroManagementUI::ChooseCardOf(int heroId) {
  const HeroDetailCardUI* card = CardOf(heroId);
  // With -1 ShowInfo returns at once, so a slot whose hero has no card opens nothing.
  _curCardIndex = card ? card->Index() : -1;
}

void HeroManagementUI::OnClickedDetailButton(int heroId) {
  ChooseCardOf(heroId);
  ShowInfo();
  heroDetailUI->ClickLevelUpTab();
  for (const char* event : {EventName::bc_character_details_click, EventName::character_details_scene_appear})
    CoreAnalytic::SafeLogEvent(false, event, {{EventParam::hero_name, NameOf(heroId)}});
}

void HeroManagementUI::HideHeroDetailUI() {
  HideAllGear();
  heroDetailUI->Hide();
  managementCanvasObj->SetActive(true);
  popupNavigation->Hide();
  CheckTutSoon();
}

void HeroManagementUI::GoToShop(ShopTargetShow section) {
  const int opens = Qov::RemoteConfigSDK::Values().levelRpgUnlockShop;
  // With opens at 2, a player in chapter 1 gets the notice and the details stay open; from chapter
  // 2 on the way is free.
  if (Qov::QovApp::Instance().profile->TouchedRpgIndex().chapter < opens) return HomeUI::ShowLockedFeature(opens);
  HideHeroDetailUI();
  // Stored before the shop opens, so that the section is known by then.
  GameEventManager::Instance()->shopTargetShow = section;
  HomeUI::Instance()->ClickShop();
}

void HeroManagementUI::OnSelectGear(const std::shared_ptr<GearData>& gear,
                                    const std::shared_ptr<GearData>& comparingTarget) {
  popupGearDetail->LoadDataGear(gear, comparingTarget);
}

void HeroManagementUI::OnSelectGearSlot(GearType type, const std::shared_ptr<GearData>& dataInSlot) {
  // An empty slot has no gear to show, so details left from another slot are closed.
  dataInSlot ? popupGearDetail->LoadDataGear(dataInSlot) : popupGearDetail->Close();
  gearTabUI->node->SetActive(true);
  gearTabUI->LoadInfoGear(type);
}

void HeroManagementUI::OnSelectGearAll() { OnSelectGearSlot(GearType::All, nullptr); }

void HeroManagementUI::OnSelectChangeGear(const std::shared_ptr<GearData>& dataInSlot) {
  popupGearDetail->Close();
  gearTabUI->node->SetActive(true);
  gearTabUI->LoadInfoGear(dataInSlot);
}

void HeroManagementUI::ShowChangeGearPanel(const std::string& actionMsg, int ownerId, Callback<> onConfirm) {
  popupGearChange->Load(actionMsg, ownerId, std::move(onConfirm));
}

void HeroManagementUI::HideAllGear() {
  gearTabUI->node->SetActive(false);
  popupGearDetail->Close();
}

void HeroManagementUI::ShowPopupNavigation(const std::vector<CurrencyUsageData>& dataList) {
  if (!dataList.empty()) popupNavigation->Show(dataList);
}

void HeroManagementUI::OnBoughtSuccess(const ShopPackData& dataPack, Callback<> onSuccess) {
  ShopDataManager& shop = *ShopDataManager::Instance();
  // Granted before anything is shown, so the contents don't depend on the display running to its
  // end.
  shop.GrantPack(dataPack, dataPack.name);
  auto shown = [] {
    // The purchase can be made from this screen, where the shop's own UI may not exist.
    if (UIShopManager::Exists()) UIShopManager::Instance()->UpdateCharacterPacks();
  };
  shop.ShowBoughtPack(dataPack, node->Position(), shown, std::move(onSuccess));
}

}  // namespace Varnholt
