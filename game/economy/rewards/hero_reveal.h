#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Graphic;
class Timeline;
}  // namespace Engine

namespace Varnholt {

/// Turns one picture into another behind a closing colour, and lets the new one play.
class HeroReveal : public Component {
public:
  void Reveal();

private:
  void Switch();

  Ref<Graphic> fadeImage;
  std::vector<Ref<Node>> disableOnReveal, enableOnReveal;
  float fadeDuration = 0.5f;  // seconds
  Ref<Timeline> director;
  FIELDS(HeroReveal, fadeImage, disableOnReveal, enableOnReveal, fadeDuration, director)
  METHODS(HeroReveal, Reveal)
};

}  // namespace Varnholt
