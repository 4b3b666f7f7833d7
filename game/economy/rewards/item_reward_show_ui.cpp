/*
 * Fills one reward cell with an item or a newly opened feature, and can fill a whole list with
 * such cells. Text, rarity look and lights are set at once, while an item's icon arrives later
 * through LoadIcon. The counter `timesFilled` ties each icon to the filling that asked for it.
 */
#include "game/economy/rewards/item_reward_show_ui.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/rewards/rarity_color.h"

namespace Varnholt {

constexpr float gearSize = 1.5f;  // of its picture, which is drawn smaller than others

void ItemRewardShowUI::SetData(const GameResource& resource, const Ref<PanelLook>& bgSprite) {
  node->SetActive(true);
  icon->node->SetLocalScale(resource.itemCategory == ItemCategory::Gear ? gearSize : 1);
  txtValue->SetText("x" + MoneyFormat::FormatMoney(resource.amount, "F1"));
  ShowRarity(SpriteDataManager::Instance()->GetRarityGamResource(resource));
  // Has to follow ShowRarity, which sets a look of its own that would replace this one.
  if (bgSprite && background) background->SetLook(bgSprite);
  LoadIcon(resource).Forget();
}

void ItemRewardShowUI::SetData(const std::string& feature, const Ref<PanelLook>& bgSprite) {
  // Makes an item icon that is still loading count as outdated, so it can't cover the feature's.
  ++timesFilled;
  icon->SetSprite(SpriteDataManager::Instance()->GetIconFeature(feature));
  txtValue->SetText(Localized("FEATURE_" + feature));
  ShowRarity(GameRarity::Epic);
  if (bgSprite && background) background->SetLook(bgSprite);
}

void ItemRewardShowUI::SetVisual(bool isShow) { visual->SetActive(isShow); }

void ItemRewardShowUI::ShowList(const Ref<Node>& parent, const Ref<ItemRewardShowUI>& model,
                                const std::vector<GameResource>& rewards) {
  for (Node* old : parent->Children()) Destroy(old);
  for (const GameResource& reward : rewards) {
    ItemRewardShowUI* cell = Copy(model, parent.Get());
    cell->SetData(reward);
    cell->SetVisual(true);
  }
}

void ItemRewardShowUI::SetBGColor(Color color) {
  if (background) background->SetColor(color);
}

void ItemRewardShowUI::ShowRarity(GameRarity rarity) {
  if (background) background->SetLook(rarityColor->GetRarityBackground(rarity));
  isPrecious = rarityColor->Show(lights, rarity);
}

Task<> ItemRewardShowUI::LoadIcon(GameResource resource) {
  const int filling = ++timesFilled;
  Ref<Sprite> picture = co_await SpriteDataManager::Instance()->GetIconGamResource(resource);
  // If a cell is filled twice, the fillings are 1 and 2; when the first picture comes late, 1 no
  // longer equals 2 and it is dropped.
  if (IsAlive() && filling == timesFilled) icon->SetSprite(picture);
}

}  // namespace Varnholt
