#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// For developers: a button for every piece of music, and one for every sound effect.
class Jukebox : public Component {
public:
  void OnStart() override;

private:
  void AddButton(Node& list, const std::string& file, std::function<void()> play);

  Ref<Node> music, effects;  // where the buttons lie
  Ref<Node> button;          // what each is copied from
  FIELDS(Jukebox, music, effects, button)
};

}  // namespace Varnholt
