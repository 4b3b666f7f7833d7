/*
 * Shows one piece of gear and carries out the player's actions on it. LoadDataGear looks the piece
 * up in GearManager and fills the popup; currency and gear events mark it as old, and OnFrame then
 * closes it or redraws the buttons. Both level buttons run through RaiseGear, which checks,
 * raises, reports and redraws. The other buttons close the popup, and as OnDisable drops `data`,
 * those that need the gear copy the pointer beforehand.
 */
#include "game/gear/views/popup_gear_detail.h"

#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/buttons/btn_on_off_status.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/gear/blacksmith/popup_blacksmith.h"
#include "game/gear/gear_manager.h"
#include "game/gear/views/gear_detail_info.h"
#include "game/hero_management/details/hero_detail_ui.h"
#include "game/hero_management/details/hero_upgrade_button.h"
#include "game/hero_management/hero_management_ui.h"

namespace Varnholt {

constexpr int levelsAtOnce = 5;

void PopupGearDetail::OnStart() {
  BasePopup::OnStart();
  btnLevelUp->GetButton()->clicked.Add(this, &PopupGearDetail::LevelUp);
  btnQuickUpgrade->button->clicked.Add(this, [this] { QuickLevelUp(levelsAtOnce); });
  btnEquipGear->clicked.Add(this, &PopupGearDetail::Equip);
  btnUnequipGear->clicked.Add(this, &PopupGearDetail::Unequip);
  btnChange->clicked.Add(this, &PopupGearDetail::Change);
  btnScrap->clicked.Add(this, &PopupGearDetail::Scrap);
  btnBlacksmith->clicked.Add(this, &PopupGearDetail::OpenBlacksmith);
  if (GameEvent* changed = GameEventManager::Instance()->onCurrencyChangeEvent.Get())
    changed->AddListener(this, &PopupGearDetail::OnChange);
  EventDispatcher::RegisterListener(EventID::ChangeGear, this, &PopupGearDetail::OnChange);
}

void PopupGearDetail::OnEnable() { CoreAnalytic::SafeLogEvent(false, "gear_details_popup_appear"); }

void PopupGearDetail::OnFrame() {
  if (!isOld || !data) return;
  // The piece can leave GearManager while the popup is open. Without this test the buttons would
  // go on offering actions on gear that the player no longer has.
  if (!GearManager::Instance()->GetGearData(data->uniqueID)) return Close();
  ShowUpgradeButtons();
}

void PopupGearDetail::OnDisable() { data = nullptr; }

void PopupGearDetail::LoadDataGear(const std::shared_ptr<GearData>& gear,
                                   const std::shared_ptr<GearData>& comparingTarget) {
  node->SetActive(true);
  // Looked up again by id, so that the popup works on the object GearManager holds and not on the
  // caller's. UpdateBottomButtons relies on this when it compares pointers to see whether the
  // piece is worn.
  data = GearManager::Instance()->GetGearData(gear->uniqueID);
  if (!data) return Close();
  gearDetailInfo->LoadDataGear(data, comparingTarget.get());
  ShowUpgradeButtons();
}

// ---- raising it

void PopupGearDetail::ShowUpgradeButtons() {
  // Lowered here and not in OnFrame, so that a redraw asked for by LoadDataGear or RaiseGear also
  // settles the change events that came before it, and the next frame need not repeat the work.
  isOld = false;
  const bool isHighest = GearDataExtensions::ShouldShowUpgradeType(*data) == UpgradeBtnType::LevelMax;
  levelUpGroup->SetActive(!isHighest);
  levelmaxGroup->SetActive(isHighest);
  UpdateLevelUpButton();
  UpdateBottomButtons();
}

void PopupGearDetail::UpdateLevelUpButton() {
  const GearManager& gears = *GearManager::Instance();
  const GearReadiness quick = gears.CheckLevelUpAbleGear(data->uniqueID, levelsAtOnce);
  // When the quick raise is ready, the text names the levels that can be had, which may be fewer
  // than asked for: with a countLevel of 3 it says 3. When it is not ready, the text names the
  // full 5 and the button is disabled below.
  const int levels = quick.IsReady() ? quick.countLevel : levelsAtOnce;
  for (const Ref<Label>& text : txtQuickLevelUps) text->SetText(Localized("GEAR_LEVEL_UP_QUICK", {levels}));
  btnQuickUpgrade->OnUpdateStatus(quick.IsReady());
  btnQuickUpgrade->button->SetInteractable(quick.IsReady());

  const GearLevelData* next = gears.GetGearLevelData(data->initialRarity, data->level + 1);
  // Without a row for the next level there is no price to show, so the single-level button is left
  // as it was.
  if (!next) return;
  // Enabled without regard to the scrolls held, because RaiseGear answers a click that can't be
  // carried out with a popup about the currencies in question.
  btnLevelUp->SetInteractable(true);
  btnLevelUp->UpdateCurrency({gears.GetScrollSmithUpGrade(data->uniqueID).amount, next->amountScrollSmith});
  LoadScrollIcon().Forget();
}

Task<> PopupGearDetail::LoadScrollIcon() {
  const GearType slot = data->gearType;
  const Ref<Sprite> icon = co_await GearManager::Instance()->GetIconScrollSmith(data->uniqueID);
  // During the wait the popup may close or turn to other gear. The gear type is compared and not
  // the id, so an icon awaited for one weapon is still used when another weapon has been opened
  // meanwhile.
  if (IsAlive() && data && data->gearType == slot) btnLevelUp->SetCurrency1Sprite(icon);
}

void PopupGearDetail::LevelUp() {
  if (RaiseGear(1, "gear_level_up"))
    Qov::ServerLogIngression::EnqueueLog("Update", "GearLimitBreak", "Hero",
                                         {{"GearId", data->uniqueID}, {"LevelUp", int(data->limitBreak)}});
}

void PopupGearDetail::QuickLevelUp(int countLevelUp) { RaiseGear(countLevelUp, "gear_level_up_x5"); }

/// Reports the level that it has then, or why it has none.
static void ReportLevelUp(int level) { CoreAnalytic::SafeLogEvent(false, "bc_level_up_gear", {{"level", level}}); }

// Raises the gear by up to `levels` levels and returns whether that worked. The reported number
// tells the outcomes apart: -1 when the check says no, -2 when LevelUpGear fails, otherwise the
// level the gear has afterwards.
bool PopupGearDetail::RaiseGear(int levels, const std::string& event) {
  const GearReadiness ready = GearManager::Instance()->CheckLevelUpAbleGear(data->uniqueID, levels);
  if (!ready.IsReady()) {
    ReportLevelUp(-1);
    HeroManagementUI::InstanceSafe()->ShowPopupNavigation(ready.listCurrencies);
    return false;
  }
  // Count and price come from the same check, so they belong together even when the count is lower
  // than `levels`.
  const bool isRaised = GearManager::Instance()->LevelUpGear(ready.countLevel, ready.price, data, "gear_scene", event);
  ReportLevelUp(isRaised ? data->level : -2);
  if (isRaised) {
    Qov::QovApp::Instance().SyncChangedData();
    SoundManager::instance->PlayLevelUp();
  } else {
    SoundManager::instance->PlayButtonSound(false);
    NotificationController::instance->Initialize()
        .SetInformationTitle()
        .SetText(Localized("GEAR_LEVEL_UP_FAILED"))
        .WithYesButton(Localized("OK"), nullptr)
        .Show();
  }
  // Needed after a failure as well as a success, since the button states were worked out before
  // the attempt.
  ShowUpgradeButtons();
  return isRaised;
}

// ---- wearing it

void PopupGearDetail::UpdateBottomButtons() {
  const int hero = GearDetailInfo::CurHeroId();
  const std::shared_ptr<GearData> worn = GearManager::Instance()->GetGearInSlot(data->gearType, hero);
  // Exactly one of the three buttons shows: Unequip when the hero wears this very piece, Equip
  // when the slot is free and nobody has the piece, and Change otherwise. With a free slot and an
  // ownerId of 7 it is Change, because the piece has to be taken from hero 7.
  const bool isWorn = worn == data, fitsFreeSlot = !worn && data->ownerId == -1;
  groupEquip->SetActive(HeroCollectionManager::Instance()->IsUnlockedHero(hero));
  btnUnequipGear->node->SetActive(isWorn);
  btnEquipGear->node->SetActive(fitsFreeSlot);
  btnChange->node->SetActive(!isWorn && !fitsFreeSlot);
}

void PopupGearDetail::Wear(const std::shared_ptr<GearData>& gear, int heroId) {
  GearManager& gears = *GearManager::Instance();
  // After Change this may run much later, when the player has answered. If another hero is open by
  // then, or the gear is gone, nothing is changed.
  if (GearDetailInfo::CurHeroId() != heroId || !gears.GetGearData(gear->uniqueID)) return;
  GearList before;
  // The old piece is kept in `before` and taken off first, so that HeroDetailUI gets both the gear
  // that comes and the gear that goes. With a free slot `before` stays empty.
  if (const std::shared_ptr<GearData> worn = gears.GetGearInSlot(gear->gearType, heroId)) {
    before = {worn};
    gears.UnEquipGear(worn->uniqueID);
  }
  HeroDetailUI::Instance()->ShowListGearsFlying({gear}, before);
}

void PopupGearDetail::Equip() {
  const std::shared_ptr<GearData> gear = data;
  Close();
  Wear(gear, GearDetailInfo::CurHeroId());
}

void PopupGearDetail::Unequip() {
  const std::shared_ptr<GearData> gear = data;
  Close();
  GearManager::Instance()->UnEquipGear(gear->uniqueID);
  CharacterStasConfig loss;
  // A loss is passed as negative numbers: gear with 120 attack and 300 health gives -120 and -300.
  loss.dmg = -gear->CurrentAtk();
  loss.hp = -gear->CurrentHp();
  if (GearDetailInfo::CurHeroId() >= 0) HeroDetailUI::Instance()->ShowPowerUpEffects(loss, 0);
}

void PopupGearDetail::Change() {
  const std::shared_ptr<GearData> gear = data;
  // Read before the calls below, so that Wear can compare it with the hero who is open when the
  // answer comes.
  const int hero = GearDetailInfo::CurHeroId();
  HeroManagementUI::instance->OnSelectChangeGear(gear);
  Close();
  // Nobody wears the gear, so there is nobody to take it from and no question to ask.
  if (gear->ownerId == -1) return Wear(gear, hero);
  // The callback holds its own shared pointer to the gear, because `data` no longer points to it
  // by the time the player answers.
  HeroManagementUI::instance->ShowChangeGearPanel(Localized("GEAR_EQUIP_QUESTION"), gear->ownerId,
                                                  {this, [this, gear, hero] { Wear(gear, hero); }});
}

void PopupGearDetail::Scrap() {
  const std::shared_ptr<GearData> gear = data;
  Close();
  PopupBlacksmith::InstanceSafe()->ShowScrapGear(gear);
}

void PopupGearDetail::OpenBlacksmith() {
  Close();
  PopupBlacksmith::InstanceSafe()->ShowMergeGear();
  CoreAnalytic::SafeLogEvent(false, "bc_merge_item_popup");
}

}  // namespace Varnholt
