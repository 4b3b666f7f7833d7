#pragma once
#include "engine/scenes/component.h"
#include "game/data/shared_types.h"

namespace Engine {
class ImageView;
class Label;
class Material;
class Panel;
class PanelLook;
}  // namespace Engine

namespace Varnholt {

class BaseRelicCard;

/// A relic as a card: picture, name and a star for each of its first levels, or its back.
class RelicCardUI : public Component {
public:
  void SetData(const BaseRelicCard& card, int level);
  void ShowFront(bool isFront);
  /// A band of light runs over the picture, in the player's time.
  void AnimateCardShine();

private:
  Ref<Node> front, back;
  Ref<Panel> frame;
  Map<GameRarity, Ref<PanelLook>> frames;
  Ref<ImageView> frontImg;
  Ref<Label> txtCardTitle;
  Ref<Node> starGroup;
  Ref<Material> shineMaterial;
  float duration = 1, startValue = 0.2f;  // of the shine
  FIELDS(RelicCardUI, front, back, frame, frames, frontImg, txtCardTitle, starGroup, shineMaterial, duration,
         startValue)
};

}  // namespace Varnholt
