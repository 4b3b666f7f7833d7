#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

class HeroChangeCard : public Component {
public:
  Task<> SetData(int heroId);

private:
  void Change();

  Ref<Label> txtNameHero;
  Ref<ImageView> iconHero;
  FIELDS(HeroChangeCard, txtNameHero, iconHero)
  METHODS(HeroChangeCard, Change)

  int _id = 0;
};

}  // namespace Varnholt
