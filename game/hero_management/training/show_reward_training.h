#pragma once
#include "engine/events/callback.h"
#include "engine/format/date_time.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class TrainingHeroSuccessSlot;

/// What training has brought, hero by hero. It can be closed once all have shown their levels.
class ShowRewardTraining : public Component {
public:
  /// `onDone` gets the moment up to which the levels were counted.
  void Show(Callback<DateTime> onDone);
  void Close();

  void OnStart() override;

private:
  void LoadDataSuccess(TimeSpan totalTimeTrain);
  void ChildShowDone();

  Ref<Button> btnClose;
  Ref<Node> content;
  Ref<Label> txtTimeTotal;
  Ref<TrainingHeroSuccessSlot> trainingHeroSuccessSlot;
  Ref<Node> parentList;
  FIELDS(ShowRewardTraining, btnClose, content, txtTimeTotal, trainingHeroSuccessSlot, parentList)

  Callback<DateTime> onClose;
  DateTime end;
  int countRun = 0, curRun = 0;  // rows that have begun, and those that are through
};

}  // namespace Varnholt
