#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Engine {
class AlphaGroup;
class ImageView;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// A last picture that goes black, and ends the dialogue with it.
class ChapterEndCinematic : public Component {
public:
  Callback<> onFinished;

  /// Without one it shows the picture that it has.
  void Play(const Ref<Sprite>& art);

  void OnDestroy() override { seq.Stop(); }

private:
  void Finish();

  Ref<ImageView> artworkImage;
  Ref<AlphaGroup> blackOverlay;
  float preFadeToBlack = 0.5f;  // seconds
  Ref<Node> canvas;
  FIELDS(ChapterEndCinematic, artworkImage, blackOverlay, preFadeToBlack, canvas)

  Sequence seq;
};

}  // namespace Varnholt
