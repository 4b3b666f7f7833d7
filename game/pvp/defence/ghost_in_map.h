#pragma once
#include "engine/scenes/component.h"
#include "engine/ui/pointer.h"
#include "game/pvp/defence/soul_collection_manager.h"

namespace Engine {
class Collider;
class Figure;
class FigureModel;
}  // namespace Engine

namespace Varnholt {

/// A fallen raider who can't leave the island. A tap sets them free, and their souls go to the player.
class GhostInMap : public Component, public Pressable {
public:
  const SoulData& Data() const { return data; }
  void SetData(SoulData newData);
  Task<> ClaimSoul();

  void OnClick(const Pointer&) override { ClaimSoul(); }

private:
  void SetHidden(bool isHidden);
  void FlySouls(Vec3 from);

  Ref<Collider> touchBox;
  Ref<Figure> figure;
  Ref<Node> farewell;                // shows as it goes
  Map<int, Ref<FigureModel>> looks;  // by the hero's id
  float opacity = 0.85f;
  FIELDS(GhostInMap, touchBox, figure, farewell, looks, opacity)

  SoulData data;
};

}  // namespace Varnholt
