/*
 * Fills and opens a panel that describes one currency. Show starts Load and doesn't wait for it;
 * Load finds the config row, awaits the icon, then sets texts, amount and visibility in one go. A
 * request counter lets the latest call win when several overlap.
 */
#include "game/home/bag/show_currency_info.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"

namespace Varnholt {

namespace {

// Null when the tables have no row for this currency.
const GameAssetAnalyticDto* FindRow(CurrencyType type) {
  const auto& rows = CacheGameConfigs::Get().gameAssetAnalyticDtos;
  auto row = std::ranges::find_if(rows, [type](const GameAssetAnalyticDto& one) {
    return one.itemCategory == ItemCategory::Currency && one.iId == int(type);
  });
  return row == rows.end() ? nullptr : &*row;
}

std::string EnumeratorOf(CurrencyType type) { return EnumToText(TypeOf<CurrencyType>(), int64_t(type)); }

/// One text serves all kinds of shards, scrolls, stones and chests: that of their random one.
std::string About(CurrencyType type) {
  constexpr int family = 10000;
  // Getting the key itself back counts as having no text of its own.
  const std::string key = "ABOUT_" + EnumeratorOf(type), text = Localized(key);
  // Integer division drops the last four digits: 20003 / 10000 * 10000 gives 20000, whose text the
  // family shares.
  return text != key ? text : Localized("ABOUT_" + EnumeratorOf(CurrencyType(int(type) / family * family)));
}

}  // namespace

void ShowCurrencyInfo::OnStart() {
  btnClose->clicked.Add(this, [this] { PopIn::Hide(*content); });
}

void ShowCurrencyInfo::Show(CurrencyType type, bool showAmount) { Load(type, showAmount).Forget(); }

Task<> ShowCurrencyInfo::Load(CurrencyType type, bool showAmount) {
  const int request = ++requests;
  SpriteDataManager& pictures = *SpriteDataManager::Instance();
  const GameAssetAnalyticDto* row = FindRow(type);
  Ref<Sprite> picture;
  if (row) picture = co_await pictures.GetIconGamResource(ItemCategory::Currency, int(type));
  // A slower icon of an earlier call must not overwrite the currency asked for last.
  if (!IsAlive() || request != requests) co_return;
  icon->SetSprite(picture);
  bgIcon->SetLook(pictures.GetBgGamResource(ItemCategory::Currency, int(type)));
  // Without a row the bare enumerator stands in for the name, and category and description stay
  // blank.
  currencyName->SetText(row ? Localized("CURRENCY_" + EnumeratorOf(type)) : EnumeratorOf(type));
  currencyType->SetText(row ? Localized("CATEGORY_" + EnumToText(TypeOf<ItemCategory>(), int64_t(row->itemCategory)))
                            : "");
  currencyDes->SetText(row ? About(type) : "");
  currencyAmount->SetText(MoneyFormat::FormatMoney(CurrencyManager::Instance()->GetCurrencyAmount(type), "F1"));
  currencyAmount->node->SetActive(showAmount);
  content->SetActive(true);
}

}  // namespace Varnholt
