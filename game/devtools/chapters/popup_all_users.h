#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

class UIPlayerInfo;
struct GetPlayerBattleReponseItem;

/// Whom the player could raid, the strongest first. Asks the backend once.
class PopupAllUsers : public Component {
public:
  void OnStart() override { ListOpponents(); }

private:
  Task<> ListOpponents();

  Ref<Node> item, parentItems;  // a row, and where its copies go
  FIELDS(PopupAllUsers, item, parentItems)
};

/// One of them; a tap leads to their island.
class PopupAllUserItem : public Component {
public:
  void Setup(const GetPlayerBattleReponseItem& player);
  void OnPick();

private:
  Ref<UIPlayerInfo> uiPlayerInfo;
  Ref<Label> labelDefensive, labelAttack;  // raids held off, and won
  FIELDS(PopupAllUserItem, uiPlayerInfo, labelDefensive, labelAttack)
  METHODS(PopupAllUserItem, OnPick)

  int64_t id = 0;
};

}  // namespace Varnholt
