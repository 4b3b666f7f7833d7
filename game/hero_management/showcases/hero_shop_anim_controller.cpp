#include "game/hero_management/showcases/hero_shop_anim_controller.h"

namespace Varnholt {

void HeroShopAnimController::Init() {}
void HeroShopAnimController::AddOutlineRenderers() {}
void HeroShopAnimController::PlayAnim() {}
void HeroShopAnimController::DestroyHero(int) {}

}  // namespace Varnholt
