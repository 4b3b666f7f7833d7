#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

class PVEStageItemUI;
struct DataRound;

/// The strip of a chapter's stages, which moves on by one when a stage is won.
class StageGroupUI : public Component {
public:
  /// Shows nothing outside the campaign, or where no stage follows.
  Routine IEShow();
  Routine IEHide();
  /// `round` is the one that was won, from 0; another must follow it.
  void LoadData(const std::vector<DataRound>& stages, int round);

private:
  void ShowNumber(int round);
  float Play(const char* clip) const;

  Ref<Label> txtStage;
  Ref<PVEStageItemUI> stage1, stage2, stage3, stage4;  // the previous one, this one, and the next two
  Ref<Node> arrow1, arrow3;
  float nextStageTime = 0.4f;  // seconds between coming and moving
  FIELDS(StageGroupUI, txtStage, stage1, stage2, stage3, stage4, arrow1, arrow3, nextStageTime)

  int stageCount = 0;
};

}  // namespace Varnholt
