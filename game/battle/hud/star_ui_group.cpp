/*
 * Counts the stars of a raid whenever battle progress is reported, and sends a star flying to the
 * newest place. UpdateUI lights the row and is handed to the effect as its callback, so the row
 * isn't lit before the flight starts.
 */
#include "game/battle/hud/star_ui_group.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/canvas.h"
#include "game/battle/battle_controller.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/roguelike/star_system.h"

namespace Varnholt {

constexpr float flyingStarSize = 100, flyingStarSpread = 250;

void StarUIGroup::CountStars() {
  const auto* rating = BattleController::instance->Get<StarSystem>();
  // A rating that stays or falls changes nothing, so a star once counted isn't taken back.
  if (rating->CalculateStar() <= currentStar) return;
  currentStar = rating->CalculateStar();
  ShowStarEffect();
}

void StarUIGroup::UpdateUI() {
  for (int i = 0; i < std::ssize(starsActiveImg); ++i) starsActiveImg[i]->SetActive(i < currentStar);
}

void StarUIGroup::ShowStarEffect() {
  // Without a place for the star or a manager for the effect, the row is lit at once.
  if (currentStar < 1 || currentStar > std::ssize(starsActiveImg) || !CurrencyEffectManager::Exists())
    return UpdateUI();
  const Vec3 middle = AreaOf(*Canvas::Of(*node)->node).WorldPoint(Vec2(0.5f));
  CurrencyEffectManager::Instance()->AddCurrencyEff(middle, starsActiveImg[currentStar - 1]->Position(), 0, 1,
                                                    starSprite, flyingStarSize, flyingStarSpread, nullptr,
                                                    {this, &StarUIGroup::UpdateUI});
}

}  // namespace Varnholt
