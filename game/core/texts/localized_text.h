#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
class WorldText;
}  // namespace Engine

namespace Varnholt {

/// Keeps the label beside it in the player's language. Content has it on every label whose text is "$KEY".
class LocalizedText : public Component {
public:
  std::string key;

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  void Refresh();

  FIELDS(LocalizedText, key)

  Ref<Label> text;
  Ref<WorldText> worldText;
};

}  // namespace Varnholt
