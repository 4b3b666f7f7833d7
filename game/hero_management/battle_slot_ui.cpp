/*
 * Switches one team slot between a hero and an empty place, and keeps the standing figure in step
 * with the card. ShowHeroCard and ShowEmpty set the card at once and then start ShowFigure, which
 * loads the model and uses figureId to drop results that come too late. Clicks go to
 * HeroManagementUI with the slot's index, so SetIndex has to be called before they can mean the
 * right slot.
 */
#include "game/hero_management/battle_slot_ui.h"

#include "engine/animation/clip_player.h"
#include "engine/routines/task.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/model_view.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/service_container.h"
#include "game/hero_management/hero_card_ui.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/heroes/hero_skin_chooser.h"

namespace Varnholt {

constexpr float unlockTime = 2;  // seconds

static int UnlockChapter() { return Qov::RemoteConfigSDK::Values().levelRpgUnlockSlot3; }

void BattleSlotUI::OnStart() {
  btnClick->clicked.Add(this, &BattleSlotUI::OnClick);
  btnRemove->clicked.Add(this, &BattleSlotUI::OnRemove);
}

bool BattleSlotUI::IsLocked() const {
  // Slots with another index are never locked, whatever the feature check says.
  return _index == lockedIndex && !ServiceContainer::instance->IsFeatureUnlock("NewTeamSlot");
}

void BattleSlotUI::OnClick() {
  if (!IsLocked()) HeroManagementUI::instance->MoveHeroToDeck(_index);
}

void BattleSlotUI::OnRemove() {
  // When UnEquipHero returns false there is no change to save.
  if (HeroManagementUI::instance->UnEquipHero(_index)) HeroManagementUI::instance->SavePendingTeamData();
}

// ---- who stands there

int BattleSlotUI::HeroId() const { return heroCardUI->Id(); }

void BattleSlotUI::ShowHeroCard(int id) {
  empty->SetActive(false);
  heroCardUI->node->SetActive(true);
  heroCardUI->SetData(id, true);
  btnRemove->node->SetActive(true);
  ShowFigure(id);
}

void BattleSlotUI::ShowEmpty() {
  empty->SetActive(true);
  // HeroId reads the id back from the card, so it is set to 0 here; hiding the card alone would
  // leave the last hero's id in place.
  heroCardUI->SetData(0, true);
  heroCardUI->node->SetActive(false);
  btnRemove->node->SetActive(false);
  imgPlus->node->SetActive(!IsLocked());
  lock->SetActive(IsLocked());
  // The text shows one more than the configured value: 4 is shown as 5.
  txtUnlock->SetText(Localized("HEROES_SLOT_LOCKED", {UnlockChapter() + 1}));
  ShowFigure(0);
}

void BattleSlotUI::UpdateAllUIs() {
  heroCardUI->UpdateAllUIs();
  // There is no figure while the slot is empty or its model is still loading.
  if (auto* skin = figure ? figure->Get<HeroSkinChooser>() : nullptr) skin->UpdateVisual();
}

Task<> BattleSlotUI::ShowFigure(int id) {
  // The new id is stored before any wait, so a repeated call for the same hero keeps the figure,
  // or the load already under way.
  if (std::exchange(figureId, id) == id) co_return;
  if (figure) Destroy(figure);
  if (id == 0 || !HeroCollectionDB::instance->CheckHeroExist(id)) co_return;
  Ref<Node> model = co_await HeroCollectionDB::instance->GetHeroHomeRef(id);
  // The slot may have changed during the wait. Asking for hero 3, then 5, then 3 again leaves two
  // loads of 3 that both pass the id test; the test of `figure` lets just the first of them put
  // its model in.
  if (!IsAlive() || id != figureId || figure) co_return;
  figure = view->Put(*model, *stand);
}

// ---- while the team is changed

void BattleSlotUI::Vibrate() {
  if (_index == lockedIndex && Qov::QovApp::Instance().profile->rpgLevel < UnlockChapter()) return;
  ShowSelecting(false);
  anim->Play("CardVibrate");
  imgPlus->SetSprite(plusGlowSpr);
}

void BattleSlotUI::Stop() {
  anim->Play("Rest");
  ShowSelecting(false);
  imgPlus->SetSprite(plusEmptySpr);
}

Routine BattleSlotUI::Unlock() {
  unlockVfx->SetActive(true);
  co_await RealSeconds(unlockTime);
  // OnDisable does this too, for a slot that is hidden before the two seconds have passed.
  unlockVfx->SetActive(false);
}

}  // namespace Varnholt
