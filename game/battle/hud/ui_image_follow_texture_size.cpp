/*
 * Sets the rectangle to the texture's size times scale each frame, and leaves it alone while there
 * is no texture.
 */
#include "game/battle/hud/ui_image_follow_texture_size.h"

#include "engine/ui/image_view.h"

namespace Varnholt {

void UIImageFollowTextureSize::OnStart() { Get<ImageView>()->KeepShape(true); }

void UIImageFollowTextureSize::OnFrame() {
  const Ref<Sprite>& sprite = Get<ImageView>()->GetSprite();
  if (sprite && sprite->texture) Get<Rectangle>()->SetSize(Vec2(sprite->texture->Size()) * scale);
}

}  // namespace Varnholt
