#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class ItemUIDayDailyReward;

/// The calendar, with a view for each of its days.
class UIDailyReward : public Component {
public:
  void InitListReward();

  void OnWake() override;
  void OnEnable() override;

private:
  void OnNews();

  std::vector<Ref<ItemUIDayDailyReward>> listDayDailyRewards;
  FIELDS(UIDailyReward, listDayDailyRewards)

  bool isSetUp = false;  // what is shown
};

}  // namespace Varnholt
