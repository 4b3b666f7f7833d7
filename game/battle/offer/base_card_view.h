#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class BaseCard;

/// What shows one card after another, and loads pictures for each.
class BaseCardView : public Component {
protected:
  /// Pictures that are still on their way belong to the card before, and are dropped.
  void BeginCard() { ++cardNumber; }
  /// The image is empty until the picture is there, and stays so if that can't be had.
  Task<> ShowWhenLoaded(Ref<ImageView> image, Task<Sprite*> picture);
  void ShowArt(const Ref<ImageView>& image, const BaseCard& card);

private:
  FIELDS(BaseCardView)

  int cardNumber = 0;
};

}  // namespace Varnholt
