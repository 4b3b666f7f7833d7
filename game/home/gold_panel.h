#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class Goldminer;

/// Floats above the gold mine that it belongs to, on the player's island, and collects what that has made.
class GoldPanel : public Component {
public:
  void ClaimGold();

  void OnStart() override;
  void OnFrame() override;

private:
  void UpdateUI();
  void UpdateUIPerCollect(int);
  void ShowCoins(int amount);

  Ref<Label> txtGoldGenerated;
  Ref<Button> collectBtn;  // all of what floats
  Ref<Sprite> goldSprite;
  Vec3 offset{0};  // metres from the mine
  FIELDS(GoldPanel, txtGoldGenerated, collectBtn, goldSprite, offset)

  Ref<Goldminer> goldminer;
  int amountPerParticle = 0, amountBeforeCollect = 0;
};

}  // namespace Varnholt
