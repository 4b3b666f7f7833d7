#pragma once
#include "game/pve/monster_waves.h"

namespace Engine {
class Bar;
class ImageView;
class Joystick;
class Label;
}  // namespace Engine

namespace Varnholt {

/// Counts waves and kills, and announces each wave and what it earned.
class WaveHud : public Component {
public:
  void OnStart() override;
  void OnFrame() override;

private:
  void Announce();
  Task<> ShowGift(WaveGift gift);
  void ShowKills(int count);

  Ref<Label> wave, kills, bannerText, giftName;
  Ref<Bar> progress;
  Ref<Node> wavePanel, banner, giftCard;
  Ref<ImageView> giftIcon;
  Ref<Joystick> joystick;
  Ref<Node> hint;  // until the joystick is touched
  FIELDS(WaveHud, wave, kills, bannerText, giftName, progress, wavePanel, banner, giftCard, giftIcon, joystick, hint)

  int shownKills = 0;
};

}  // namespace Varnholt
