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

class RelicCardStarGroup;
struct RelicUnlockedData;

/// A relic as a card: picture, name, level and stars, or its back.
class RelicCardUI : public Component {
public:
  /// `isPreviousLevel` shows it as it was one level ago.
  void SetData(const RelicUnlockedData& data, bool isPreviousLevel = false);
  /// Nobody knows yet which one it is.
  void SetLocked() { ShowFront(false); }
  /// About its upright axis: from a quarter to three quarters of a turn it shows its back.
  void Turn(float degrees, float size);
  /// A band of light runs over the picture, in the player's time.
  void AnimateCardShine();
  const Ref<RelicCardStarGroup>& Stars() const { return starGroup; }

private:
  void ShowFront(bool isFront);

  Ref<Node> front, back;
  Ref<Panel> frame;
  Map<GameRarity, Ref<PanelLook>> frames;
  Ref<ImageView> frontImg;
  Ref<Label> txtCardTitle, txtLevel;
  Ref<RelicCardStarGroup> starGroup;
  Ref<Material> shineMaterial;
  float duration = 1, startValue = 0.2f;  // of the shine
  FIELDS(RelicCardUI, front, back, frame, frames, frontImg, txtCardTitle, txtLevel, starGroup, shineMaterial, duration,
         startValue)
};

}  // namespace Varnholt
