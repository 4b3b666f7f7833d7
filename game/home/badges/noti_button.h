#pragma once
#include "engine/format/date_time.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(TypeNotify, Shop, League, HeroManagement, BattleLog, BaseManagement, AdventureLog, DailyRewards, Quest,
     QuestAndDaily, BattlePass, GearLevelUp, AfkCollect, QuestCarnival, Equipment, Relic, BlackSmith)

/// The red dot of a button: there while something waits behind it. It looks again when something may have changed, once
/// however much that was in a frame, and when time alone may have brought something.
class NotiButton : public Component {
public:
  /// At once.
  void LoadNotify();
  TypeNotify Type() const { return typeNotify; }
  bool IsShown() const;

  // Whether something waits; see noti_checks.cpp.
  static bool CheckShop();
  /// A free draw, or one of the better chest that the player can pay for.
  static bool CheckNoticeGaChaChest();
  static bool CheckHeroManagement();
  static bool CheckNotiBase();
  static bool CheckQuestAndDaily();
  static bool CheckBattlePass();
  static bool CheckNoticeGear();
  static bool CheckAfkCollect();
  static bool CheckCarnivalQuest();
  static bool CheckNoticeEquipment();
  static bool CheckNotiRelic();
  static bool CheckNotiBlackSmith();
  // These may have to ask the backend.
  static Task<bool> CheckLeague();
  static Task<bool> CheckBattleLog();
  static Task<bool> CheckAdventureLog();

  void OnStart() override;
  void OnEnable() override { OnChange(); }
  void OnPause(bool isAway) override;
  void OnLate() override;

private:
  void OnChange() { isOld = true; }
  Task<> Ask(Task<bool> (*question)());

  Ref<Node> noti;
  TypeNotify typeNotify = TypeNotify::Shop;
  FIELDS(NotiButton, noti, typeNotify)

  bool isOld = false;
  int timesAsked = 0;  // only the newest answer counts
  DateTime dueAt;      // when time brings something
};

}  // namespace Varnholt
