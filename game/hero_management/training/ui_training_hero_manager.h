#pragma once
#include "engine/format/date_time.h"
#include "game/core/singleton.h"

namespace Engine {
class Button;
class FlatFigure;
class Label;
}  // namespace Engine

namespace Varnholt {

class HeroTrainingSlotItemUI;
class ShowRewardTraining;
class UISelectHeroTraining;

/// The training ground: three slots, a hero for each, and a trainer who works with them. All begin and end together.
class UITrainingHeroManager : public Singleton<UITrainingHeroManager> {
public:
  static std::string Describe(TimeSpan trained);

  void ReloadUI();
  /// Who is to train there?
  void ShowListHero(HeroTrainingSlotItemUI& slot);
  /// He leaves any other slot that he was picked for.
  void SetHeroIdToCurrentSlot(int heroId);
  void StartTraining();
  void ClaimTraining();
  void UnLockSlot(HeroTrainingSlotItemUI& slot);
  void Close();

  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool isAway) override;

private:
  std::array<Ref<HeroTrainingSlotItemUI>, 3> Slots() const { return {slot1, slot2, slot3}; }
  void CheckAndSwap(int heroId);
  void EndTraining(DateTime end);
  void ShowProgress();

  Ref<HeroTrainingSlotItemUI> slot1, slot2, slot3;
  Ref<UISelectHeroTraining> selectHeroTraining;
  Ref<Button> btnTraining, btnFinish, btnClose;
  Ref<Label> txtTimeTraining;
  Ref<ShowRewardTraining> showRewardTraining;
  Ref<Node> tagIsTrainingTime;
  Ref<FlatFigure> ske;  // the trainer
  FIELDS(UITrainingHeroManager, slot1, slot2, slot3, selectHeroTraining, btnTraining, btnFinish, btnClose,
         txtTimeTraining, showRewardTraining, tagIsTrainingTime, ske)

  Ref<HeroTrainingSlotItemUI> slotSelected;
};

}  // namespace Varnholt
