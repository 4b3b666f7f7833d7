/*
 * Runs the training screen on top of TrainingHeroManager, which holds the training itself.
 * ShowListHero remembers a slot and opens the list of heroes, and the list answers through
 * SetHeroIdToCurrentSlot. The picks stay with the slot items until StartTraining writes them to
 * the manager. ClaimTraining ends the training, by way of the reward window if somebody has learnt
 * something. After both, the screen is drawn anew from the manager and the rest of the game is
 * told by events.
 */
#include "game/hero_management/training/ui_training_hero_manager.h"

#include "engine/base/developer_run.h"
#include "engine/figures/flat_figure.h"
#include "engine/format/number.h"
#include "engine/input/keys.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/hero_management/training/hero_training_slot_item_ui.h"
#include "game/hero_management/training/show_reward_training.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/hero_management/training/ui_select_hero_training.h"
#include "game/home/home_ui.h"

namespace Varnholt {

static TrainingHeroManager& Training() { return *TrainingHeroManager::Instance(); }

std::string UITrainingHeroManager::Describe(TimeSpan trained) {
  return Localized("TRAINING_TIME", {trained.Days(), trained.Hours(), trained.Minutes()});
}

// ---- coming and going

void UITrainingHeroManager::OnEnable() {
  // Until ShowListHero sets a slot, SetHeroIdToCurrentSlot ignores what is picked.
  slotSelected = nullptr;
  LoadingFX::ToggleIfThere(false);
}

void UITrainingHeroManager::OnStart() {
  btnTraining->clicked.Add(this, &UITrainingHeroManager::StartTraining);
  btnFinish->clicked.Add(this, &UITrainingHeroManager::ClaimTraining);
  btnClose->clicked.Add(this, &UITrainingHeroManager::Close);
  ReloadUI();
  int id = 0;
  // The manager counts slots from 1, so the id is raised before its first use: the slots get 1, 2
  // and 3.
  for (const auto& slot : Slots()) slot->SetData(++id);
  CoreAnalytic::SafeLogEvent(false, EventName::training_popup_appear);
}

void UITrainingHeroManager::OnFrame() {
  if (!IsDeveloperRun() || !WasKeyPressed(Key::T)) return;
  // Each press lets an hour of training pass.
  Training().CheatMinus(60);
  ShowProgress();
}

void UITrainingHeroManager::OnPause(bool isAway) {
  // Training goes on while the player is away, so the times on screen are out of date when he
  // returns.
  if (!isAway && Training().IsInTrainingProgress()) ShowProgress();
}

void UITrainingHeroManager::ShowProgress() {
  ReloadUI();
  for (const auto& slot : Slots()) slot->ReloadData();
}

void UITrainingHeroManager::Close() { AddressableSceneManager::UnloadScene(SceneName::HeroTraining); }

void UITrainingHeroManager::ReloadUI() {
  const bool isTraining = Training().IsInTrainingProgress();
  btnFinish->node->SetActive(isTraining);
  btnTraining->node->SetActive(!isTraining);
  tagIsTrainingTime->SetActive(isTraining);
  if (isTraining) txtTimeTraining->SetText(Describe(Training().TimeTrained()));
  ske->Play(0, isTraining ? "Attack" : "Idle", true);
}

// ---- slots

void UITrainingHeroManager::UnLockSlot(HeroTrainingSlotItemUI& slot) {
  const SlotTrainingHeroData* row = Training().GetSlotDataTraining(slot.SlotId());
  // UnlockSlot doesn't look at the price, so a slot that is open or not for sale has to be turned
  // away here, before anything is paid.
  if (!row || Training().IsSlotUnLocked(slot.SlotId())) return;
  const CurrencyType type = CurrencyType(row->resourceUnlock.id);
  const int price = row->resourceUnlock.amount;
  if (!CurrencyManager::Instance()->HasEnoughCurrency(type, price))
    return NotificationController::instance->ShowPopupNotEnoughResources({this, [this] {
                                                                            Close();
                                                                            HomeUI::Instance()->ClickShop();
                                                                          }});
  // Lives until the method returns, and so spans both the payment and the unlocking.
  const Qov::GainFor place("training " + std::to_string(slot.SlotId()));
  // Paying can still fail after the check above; the slot then stays locked.
  if (!CurrencyManager::Instance()->RemoveCurrency(type, price, "training_popup", "training_unlock_slot")) return;
  Training().UnlockSlot(slot.SlotId());
  slot.ReloadData();
}

void UITrainingHeroManager::ShowListHero(HeroTrainingSlotItemUI& slot) {
  // All slots share one start and one end, so nobody can be added halfway.
  if (Training().IsInTrainingProgress()) return HomeUI::Inform("TRAINING_RUNS", "OK");
  // Has to be set before a card is clicked, as the list gives back only the hero and not the slot.
  slotSelected = &slot;
  selectHeroTraining->node->SetActive(true);
}

void UITrainingHeroManager::SetHeroIdToCurrentSlot(int heroId) {
  if (!slotSelected) return;
  // Clears the hero's former slot first, so that he is never picked for two.
  CheckAndSwap(heroId);
  slotSelected->SelectHero(heroId);
}

void UITrainingHeroManager::CheckAndSwap(int heroId) {
  for (const auto& slot : Slots()) {
    // If hero 7 is in slot 1 and is picked for slot 3, slot 1 is emptied. Whoever was in slot 3
    // before is not moved to slot 1. The chosen slot is passed over, as SelectHero fills it next.
    if (slot == slotSelected || slot->HeroSelected() != heroId) continue;
    slot->LeaveHero();
    slot->ReloadData();
  }
}

// ---- training

void UITrainingHeroManager::StartTraining() {
  CoreAnalytic::Parameters names;
  for (const auto& slot : Slots()) {
    const int heroId = slot->HeroSelected();
    // A reference into the map: a slot without a hero is still reported, as "_", and the name
    // replaces that below.
    Value& name = names[Format("slot_{0}", {slot->SlotId()})] = "_";
    if (heroId == 0) continue;
    name = HeroCollectionManager::Instance()->GetHeroData(heroId)->name;
    Training().SetHeroToSlot(heroId, slot->SlotId());
    slot->ReloadData();
  }
  // Asked only after the loop, when the manager knows of everybody who was sent. With no hero
  // picked, nothing is logged and no event goes out.
  if (!Training().IsInTrainingProgress()) return HomeUI::Inform("TRAINING_NOBODY", "OK");
  CoreAnalytic::SafeLogEvent(false, EventName::bc_training_go, names);
  ReloadUI();
  EventDispatcher::PostEvent(EventID::TrainingChange, this);
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

void UITrainingHeroManager::ClaimTraining() {
  // Kept for the log below: once the levels are claimed the slots are empty, and the answer would
  // be lost.
  const bool hasLevel = Training().HasLevelCanClaim();
  // The reward window hands EndTraining a time of its own; with nothing to show, the training ends
  // now.
  hasLevel ? showRewardTraining->Show({this, &UITrainingHeroManager::EndTraining})
           : EndTraining(WorldTimeAPI::GetCurrentUtcDateTime());
  CoreAnalytic::SafeLogEvent(false, EventName::bc_training_finish, {{"has_get_level", hasLevel ? "true" : "false"}});
}

void UITrainingHeroManager::EndTraining(DateTime end) {
  // Comes first, because both the redrawing and those who hear the events should find the slots
  // already empty.
  Training().ClaimTrainingProgress(end);
  ShowProgress();
  EventDispatcher::PostEvent(EventID::TrainingChange, this);
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

}  // namespace Varnholt
