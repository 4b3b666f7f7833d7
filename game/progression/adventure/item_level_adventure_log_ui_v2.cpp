/*
 * Shows a level on a card whose size follows its place on the screen. SetData has to come before
 * any UpdateScale, since the screen it keeps is what works out the scale in each frame.
 */
#include "game/progression/adventure/item_level_adventure_log_ui_v2.h"

#include "engine/ui/label.h"
#include "game/progression/adventure/ui_adventure_log_manager_v2.h"

namespace Varnholt {

void ItemLevelAdventureLogUIV2::SetData(UIAdventureLogManagerV2& screen, const AdventureLogLevelData& data) {
  manager = &screen;
  cacheData = data;
  node->SetActive(true);
  txtMedal->SetText(std::to_string(data.unlockChapter));
  UpdateScale();
}

void ItemLevelAdventureLogUIV2::UpdateScale() { content->SetLocalScale(manager->CalculateScale(*this)); }

float ItemLevelAdventureLogUIV2::Place() const { return content->Position().x; }

}  // namespace Varnholt
