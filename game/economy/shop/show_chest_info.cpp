/*
 * Fills a panel with the name, picture and drop rates of one chest type, and closes it again from
 * any of its close buttons.
 */
#include "game/economy/shop/show_chest_info.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/money_format.h"
#include "game/data/tables/asset_configs.h"
#include "game/economy/chest_data_manager.h"

namespace Varnholt {

/// What never comes has no line.
static void ShowRate(const std::vector<Ref<Label>>& texts, float rate) {
  for (const Ref<Label>& text : texts) {
    // The parent is the whole line, so labels of different rarities must not share one.
    text->node->Parent()->SetActive(rate > 0);
    // The rate is not scaled here, so it must already be a percentage.
    text->SetText(": " + MoneyFormat::FormatMoney(rate, "F2") + "%");
  }
}

void ShowChestInfo::OnStart() {
  for (const Ref<Button>& button : btnClose) button->clicked.Add(this, &ShowChestInfo::Close);
}

void ShowChestInfo::ShowInfo(ChestType type) {
  const GameGachaRateDto* rate = ChestDataManager::GetGachaRate(type);
  // Leaves before anything is touched, so a chest without rates does not open a panel with old
  // figures.
  if (!rate) return;
  content->SetActive(true);
  contentSliver->SetActive(type == ChestType::Silver);
  contentObsidian->SetActive(type == ChestType::Obsidian);
  for (const Ref<Label>& text : txtNameChest)
    text->SetText(Localized("CHEST_" + EnumToText(TypeOf<ChestType>(), int64_t(type))));
  ShowRate(txtDropRateCommon, rate->commonRate);
  ShowRate(txtDropRateRare, rate->rareRate);
  ShowRate(txtDropRateEpic, rate->epicRate);
  ShowRate(txtDropRateLegendary, rate->legendaryRate);
}

// Closing goes through PopIn, so the content node must carry that component.
void ShowChestInfo::Close() { content->Get<PopIn>()->Close(); }

}  // namespace Varnholt
