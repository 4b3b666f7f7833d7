/// The three places of the team, and how the player fills them.
#include "engine/scenes/scenes.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/hero_management/battle_slot_ui.h"
#include "game/hero_management/hero_detail_card_ui.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/hero_management/selected_item_hero.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/home/home_ui.h"

namespace Varnholt {

static IHeroCollectionDataManagementService& Store() {
  return *ServiceContainer::instance->heroCollectionDataManagementService;
}

static bool CanJoin(int heroId) {
  // Heroes in training are kept out of the team, even when they are unlocked.
  return HeroCollectionManager::Instance()->IsUnlockedHero(heroId) &&
         !TrainingHeroManager::Instance()->IsInTrainingHero(heroId);
}

void HeroManagementUI::ReadTeam() {
  listHeroesData = Store().GetTeamData();
  // One entry for each slot, empty where the saved team is shorter, so that both lists can share
  // an index.
  listHeroesData.resize(battleSlotUIs.size());
}

void HeroManagementUI::SetBattleDeckUI() {
  ReadTeam();
  for (size_t i = 0; i < battleSlotUIs.size(); ++i) {
    const auto& hero = listHeroesData[i];
    // A saved hero whom the collection doesn't know leaves his slot empty.
    const bool canBeShown = hero && HeroCollectionDB::instance->CheckHeroExist(hero->id);
    canBeShown ? battleSlotUIs[i]->ShowHeroCard(hero->id) : battleSlotUIs[i]->ShowEmpty();
  }
}

bool HeroManagementUI::IsInTeam(int heroId) const {
  // Asks the list rather than the slots, so a change on screen counts only after
  // SavePendingTeamData or ReadTeam has carried it over.
  return std::ranges::any_of(listHeroesData, [heroId](const auto& hero) { return hero && hero->id == heroId; });
}

// ---- taps on slots

void HeroManagementUI::MoveHeroToDeck(int index) {
  const int opensSlot = Qov::RemoteConfigSDK::Values().levelRpgUnlockSlot3;
  // Until the profile reaches the required level, taps on the last place do nothing.
  if (index == BattleSlotUI::lockedIndex && Qov::QovApp::Instance().profile->rpgLevel < opensSlot) return;
  const int heroId = HeroToPlace();
  // With a hero already picked, the tap places him. Otherwise, an empty slot or any slot during
  // editing becomes the chosen one and waits for a hero. Only a filled slot outside of editing
  // shows its hero's details.
  if ((_isSelecting || isEditBattleSlot) && heroId > 0) return PutHero(index, heroId);
  if (_isSelecting || isEditBattleSlot || Slot(index)->HeroId() == 0) return ChooseSlot(index);
  ShowInfo(*Slot(index));
}

int HeroManagementUI::HeroToPlace() const {
  // An index of -1 means that no card is picked. A picked hero who can't join gives 0 as well, so
  // the tap is handled as if nobody had been picked.
  const int heroId = _curCardIndex >= 0 ? _listCardUIs[size_t(_curCardIndex)]->Id() : 0;
  return heroId > 0 && CanJoin(heroId) ? heroId : 0;
}

void HeroManagementUI::ChooseSlot(int index) {
  // Has to come first: it ends in StopSelecting, which would reset the index and stop the
  // animations that are started below.
  OnClickEditBattleSlot();
  _curBattleSlotIndex = index;
  for (const Ref<HeroDetailCardUI>& card : _listCardUIs)
    if (CanJoin(card->Id())) card->ShowSelectable();
  Slot(index)->ShowSelecting(true);
}

void HeroManagementUI::PutHero(int index, int heroId) {
  _curBattleSlotIndex = -1;
  const int leaving = Slot(index)->HeroId();
  // The hero already stands here, so there is nothing to move or save.
  if (heroId == leaving) return;
  // Looked up before the target slot is filled, or the search could find the hero in his new
  // place.
  const auto before = std::ranges::find(battleSlotUIs, heroId, [](const auto& slot) { return slot->HeroId(); });
  if (before != battleSlotUIs.end()) {
    const int place = int(before - battleSlotUIs.begin());
    // A hero who is already in the team swaps places: if 5 moves from slot 0 to slot 2, which
    // holds 7, then 7 goes to slot 0. If slot 2 was empty, slot 0 is emptied. This is forced,
    // because a team of one has nobody else for a moment.
    leaving > 0 ? EquipHero(place, leaving) : void(UnEquipHero(place, true));
  }
  EquipHero(index, heroId);
  SavePendingTeamData();
  StopSelecting();
  UpdateTeamCombatPower();
  selectedItemHero->Hide();
  UpdateHeroUIs();
}

void HeroManagementUI::EquipHero(int index, int heroId) {
  Slot(index)->ShowHeroCard(heroId);
  Slot(index)->UpdateAllUIs();
}

bool HeroManagementUI::UnEquipHero(int index, bool force) {
  const auto heroes = std::ranges::count_if(battleSlotUIs, [](const auto& slot) { return slot->HeroId() > 0; });
  // Unless forced, the last hero stays where he is; the player gets a message and the caller
  // false.
  if (heroes < 2 && !force) return ShowEmptyBattleDeck(), false;
  Slot(index)->ShowEmpty();
  return true;
}

void HeroManagementUI::PrepareToEquip() {
  _isSelecting = true;
  for (const Ref<BattleSlotUI>& slot : battleSlotUIs) slot->Vibrate();
}

void HeroManagementUI::StopSelecting() {
  // Both picks are dropped together with the animations, so the next tap starts afresh.
  _curCardIndex = _curBattleSlotIndex = -1;
  _isSelecting = false;
  for (const Ref<BattleSlotUI>& slot : battleSlotUIs) slot->Stop();
  for (const Ref<HeroDetailCardUI>& card : _listCardUIs) card->Stop();
}

// ---- keeping the team

bool HeroManagementUI::HasHeroes() const {
  return std::ranges::any_of(battleSlotUIs, [](const auto& slot) { return slot->HeroId() > 0; });
}

void HeroManagementUI::ShowEmptyBattleDeck() {
  NotificationController::instance->Initialize()
      .SetErrorTitle()
      .SetText(Localized("HEROES_TEAM_EMPTY"))
      .WithYesButton(Localized("OK"), nullptr)
      .Show();
}

void HeroManagementUI::SavePendingTeamData() {
  if (!HasHeroes()) return ShowEmptyBattleDeck();
  // Outside of editing, a change is stored at once. During editing, only the list on this screen
  // follows the slots, so that quitting can still go back to the stored team.
  if (!isEditBattleSlot) return SaveTeamData();
  for (size_t i = 0; i < battleSlotUIs.size(); ++i) listHeroesData[i] = Store().GetHeroData(battleSlotUIs[i]->HeroId());
  UpdateHeroUIs();
  UpdateTeamCombatPower();
}

void HeroManagementUI::SaveTeamData() {
  if (!HasHeroes()) return ShowEmptyBattleDeck();
  // Empty slots are passed on as gaps, so each hero keeps his place: 5, nobody, 7 stays in that
  // order.
  std::vector<std::optional<int>> team;
  for (const Ref<BattleSlotUI>& slot : battleSlotUIs)
    team.push_back(slot->HeroId() > 0 ? std::optional(slot->HeroId()) : std::nullopt);
  Store().SaveTeamData(team);
  Qov::QovApp::Instance().SyncChangedData();
  Qov::QovApp::Instance().SaveBeforeUpload();  // without the quiet second: the guidance goes on from here
  // Takes the list from the store again, so the marks and the power below rest on what was saved.
  ReadTeam();
  UpdateTeamCombatPower();
  UpdateHeroUIs();
}

// ---- changing it

void HeroManagementUI::SetEditing(bool isEditing) {
  isEditBattleSlot = isEditing;
  bg->SetColor(isEditing ? colorSelecting : colorNormal);
  txtBattleDeck->SetText(Localized(isEditing ? "HEROES_REPLACE" : "HEROES_TEAM"));
  navSaveBattleSlotDeck->SetActive(isEditing);
  btnEditBattleSlot->node->SetActive(!isEditing);
}

void HeroManagementUI::OnClickEditBattleSlot() {
  SetEditing(true);
  HomeUI::Instance()->ToggleTopBotContent(false);
  selectedItemHero->Hide();
  StopSelecting();
}

void HeroManagementUI::OnClickSaveBattleSlot() {
  // Checked here as well, because SaveTeamData would only return from itself and the editing would
  // end with an empty team on screen.
  if (!HasHeroes()) return ShowEmptyBattleDeck();
  SaveTeamData();
  EndEditing();
}

void HeroManagementUI::OnClickQuitBattleSlot() {
  // Reads the stored team again, which undoes whatever was moved since the editing began. The
  // cards' team marks depend on that list and so are refreshed after it.
  SetBattleDeckUI();
  UpdateHeroUIs();
  EndEditing();
}

void HeroManagementUI::EndEditing() {
  SetEditing(false);
  UpdateTeamCombatPower();
  HomeUI::Instance()->ToggleTopBotContent(true);
  StopSelecting();
}

void HeroManagementUI::DropEdits() {
  SetEditing(false);
  // Brings the list and the power back to the stored team but leaves the slots as drawn;
  // SetBattleDeckUI is what redraws them.
  ReadTeam();
  UpdateTeamCombatPower();
}

// ---- power

void HeroManagementUI::UpdateTeamCombatPower() { ShowTeamPower(Store().GetTeamPower(listHeroesData)); }
// Doesn't pass the screen's own list, unlike the method above.
void HeroManagementUI::UpdateGlobalTeamCombatPower() { ShowTeamPower(Store().GetTeamPower()); }

void HeroManagementUI::ShowTeamPower(int power) {
  txtTeamCombatPower->SetText(std::to_string(power));
  // The home screen shows the same number, if there is one at the time.
  if (HomeUI::Exists()) HomeUI::Instance()->UpdateTeamCombatPower(power);
}

}  // namespace Varnholt
