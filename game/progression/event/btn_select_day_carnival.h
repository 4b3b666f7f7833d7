#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

/// A day of the seven-day event: its quests and packs open with a tap, unless it is still to come.
class BtnSelectDayCarnival : public Component {
public:
  /// Days count from 0.
  void SetData(int day);
  void Select() { Selected->SetActive(true); }
  void UnSelect() { Selected->SetActive(false); }

  void OnStart() override;

private:
  void LoadNotify();
  void Tap();

  Ref<Button> btnClick;
  Ref<Node> Selected;
  Ref<Label> txtDay;
  Ref<Node> lockObj;
  Ref<Node> noti;
  FIELDS(BtnSelectDayCarnival, btnClick, Selected, txtDay, lockObj, noti)

  int day = 0;
};

}  // namespace Varnholt
