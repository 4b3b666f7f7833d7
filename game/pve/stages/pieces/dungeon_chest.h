#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ClipPlayer;
}

namespace Varnholt {

/// The chest of a dungeon: sealed until its land is cleared, then opened by the first hero who touches it.
class DungeonChest : public Component {
public:
  void EnableCollider();
  bool CanBeOpened() const;

  void OnWake() override;
  void OnContactEnter(Collider& other) override { OnContactStay(other); }
  void OnContactStay(Collider& other) override;

private:
  Ref<ClipPlayer> vfxClose;  // its seal
  FIELDS(DungeonChest, vfxClose)

  Ref<Collider> _col;
};

}  // namespace Varnholt
