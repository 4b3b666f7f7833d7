/*
 * Fills a reward tile with icon, background, amount and click handler. A caller either hands over
 * finished pictures or a resource, whose icon is awaited. Tiles can be filled again at any time,
 * so `timesFilled` numbers the fillings and an icon that arrives for an earlier one is dropped.
 */
#include "game/economy/item_reward_battle.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "game/core/widgets/counters/number_counter.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/rewards/rarity_color.h"

namespace Varnholt {

void ItemRewardBattle::SetData(const Ref<Sprite>& icon, const Ref<PanelLook>& bgIcon, int value, Callback<> cb) {
  ShowPicture(icon, bgIcon);
  txtValue->Value(value);
  CheckHideSingleItemAmount(value);
  SetClick(std::move(cb));
}

void ItemRewardBattle::SetData(const GameResource& rs, bool useCoroutine, bool hideGearAmount, bool hideSingleAmount,
                               Callback<> cb) {
  LoadPicture(rs);
  // Hiding concerns only an amount of exactly 1. Gear with amount 1 and `hideGearAmount` is hidden
  // even if `hideSingleAmount` is false; with amount 3 it is shown.
  const bool hidesOne = hideSingleAmount || (hideGearAmount && rs.itemCategory == ItemCategory::Gear);
  SetAmountActive(!hidesOne || rs.amount != 1);
  txtValue->SetAnimated(useCoroutine);
  txtValue->Value(rs.amount);
  SetClick(std::move(cb));
}

void ItemRewardBattle::SetPreviewData(const GameResource& rs) {
  LoadPicture(rs);
  // Has to follow `LoadPicture`, since `ShowPicture` switches the question mark off.
  unknowIconRw->SetActive(true);
  SetAmountActive(false);
}

void ItemRewardBattle::SetAmountActive(bool active) { txtValue->node->SetActive(active); }

void ItemRewardBattle::ShowPicture(const Ref<Sprite>& icon, const Ref<PanelLook>& bgIcon) {
  ++timesFilled;
  itemIconRw->SetSprite(icon);
  bgIconRw->SetLook(bgIcon);
  unknowIconRw->SetActive(false);
}

// Takes the resource by value because the coroutine can outlive the caller's object.
Task<> ItemRewardBattle::LoadPicture(GameResource rs) {
  SpriteDataManager& pictures = *SpriteDataManager::Instance();
  // The empty icon keeps a reused tile from showing its former picture during the wait.
  ShowPicture(nullptr, pictures.GetBgGamResource(rs));
  if (rarityColor) rarityColor->Show(lights, pictures.GetRarityGamResource(rs));
  const int filling = timesFilled;
  Ref<Sprite> icon = co_await pictures.GetIconGamResource(rs);
  // `IsAlive` is asked first, as the tile may be gone after the wait.
  if (IsAlive() && filling == timesFilled) itemIconRw->SetSprite(icon);
}

void ItemRewardBattle::SetClick(Callback<> cb) {
  auto* button = Get<Button>();
  if (!button) return;
  button->SetEnabled(bool(cb));
  // Without this, a reused tile would also run the callbacks of its earlier fillings.
  button->clicked.RemoveAll();
  if (cb) button->clicked.Add(this, [cb] { cb(); });
}

}  // namespace Varnholt
