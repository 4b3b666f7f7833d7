#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ClipPlayer;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

class NumberCounter;
enum class FarmResourceType : int;

/// What lies over a rush: how much has been gathered, and how many are left.
class FarmModeUI : public Component {
public:
  void SetData(FarmResourceType type, int numMonsters);
  void UpdateTextCount(int num);
  void SetTextResource(int amount);
  void ShowMonsterCount();

  void OnStart() override;

private:
  Ref<ImageView> imgResource;
  Ref<NumberCounter> txtResource;
  Ref<ClipPlayer> monsterCountAnim;
  Ref<Label> txtNumMonster;
  FIELDS(FarmModeUI, imgResource, txtResource, monsterCountAnim, txtNumMonster)
};

}  // namespace Varnholt
