#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(TypeNotify, Shop, League, HeroManagement, BattleLog, BaseManagement, AdventureLog, DailyRewards, Quest,
     QuestAndDaily, BattlePass, GearLevelUp, AfkCollect, QuestCarnival, Equipment, Relic, BlackSmith)

/// The red dot of a button: there while something waits behind it.
class NotiButton : public Component {
public:
  void LoadNotify();

  void OnEnable() override { LoadNotify(); }

private:
  Ref<Node> noti;
  TypeNotify typeNotify = TypeNotify::Shop;
  FIELDS(NotiButton, noti, typeNotify)
};

}  // namespace Varnholt
