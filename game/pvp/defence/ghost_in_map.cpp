/*
 * Shows a soul as a ghost and carries out its claim when tapped. The ghost fades before the answer
 * is in; a refusal brings it back, and otherwise it is destroyed after its farewell. On success
 * the souls fly to their counter in the home UI.
 */
#include "game/pvp/defence/ghost_in_map.h"

#include "engine/figures/figure.h"
#include "engine/graphics/camera.h"
#include "engine/physics/collider.h"
#include "engine/tweens/tween.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/home/home_ui.h"

namespace Varnholt {

constexpr float iconSize = 30, iconSpread = 250;
constexpr float farewellTime = 0.7f, returnTime = 0.4f;  // seconds

void GhostInMap::SetData(SoulData newData) {
  data = std::move(newData);
  // A type without a look of its own keeps the model the figure already has.
  if (const Ref<FigureModel>* look = looks.Find(data.ghostType)) figure->SetModel(*look);
}

void GhostInMap::SetHidden(bool isHidden) {
  // Off from the first tap, so that a second can't start another claim.
  touchBox->SetEnabled(!isHidden);
  figure->Play(isHidden ? "Farewell" : "Idle");
  farewell->SetActive(isHidden);
  const float goal = isHidden ? 0 : opacity;
  Tween::Value(figure, figure->opacity, goal, isHidden ? farewellTime : returnTime,
               [shown = figure](float now) { shown->opacity = now; });
}

Task<> GhostInMap::ClaimSoul() {
  // Taken before the wait, as the ghost may be gone when the souls set off.
  const Vec3 from = MainCamera()->ToScreen(node->Position());
  SetHidden(true);
  const bool hasRecord = SoulCollectionManager::Exists() && SoulCollectionManager::Instance()->Find(data.id);
  const bool isClaimed = hasRecord && co_await SoulCollectionManager::Instance()->ClaimSoul(data.id);
  if (isClaimed) FlySouls(from);
  if (!IsAlive()) co_return;
  // Only a refused claim brings it back. A ghost whose soul has no record leaves too, but pays
  // nothing.
  if (hasRecord && !isClaimed) co_return SetHidden(false);
  co_await Seconds(farewellTime);
  if (IsAlive()) Destroy(node);
}

void GhostInMap::FlySouls(Vec3 from) {
  if (!HomeUI::Exists()) return;
  HomeUI::Instance()->ShowCurrencyHeroManager(true);  // the souls have a counter to fly to
  const Ref<Sprite>* soul = SpriteDataManager::Instance()->listCurrencySpr.Find(int(CurrencyType::Soul));
  const int held = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Soul);
  // The counter starts from before the gain: with 120 held and 20 claimed it gets 100 and 20.
  CurrencyEffectManager::Instance()->AddCurrencyEffCoin(from, HomeUI::Instance()->SoulPosition(), held - data.amount,
                                                        data.amount, soul ? *soul : nullptr, iconSize, iconSpread);
}

}  // namespace Varnholt
