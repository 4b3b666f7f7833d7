#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// Leads to the hero's pack that was offered last.
class IapButtonCharacterPack : public Component {
public:
  void OnStart() override;

private:
  void CheckShowBtn();
  void ShowName();
  void Open();

  Ref<Label> txtNamePack;
  Ref<Node> icePack, gunPack, bladePack, teslaPack;  // one of them shows
  FIELDS(IapButtonCharacterPack, txtNamePack, icePack, gunPack, bladePack, teslaPack)

  std::string packId;
};

}  // namespace Varnholt
