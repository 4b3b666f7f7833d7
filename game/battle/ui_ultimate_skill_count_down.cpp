/*
 * Leaves its calls empty: loading a hero, unlocking the ultimate and the late step change nothing.
 */
#include "game/battle/ui_ultimate_skill_count_down.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"

namespace Varnholt {

void UIUltimateSkillCountDown::LoadData(BaseHeroController&) {}
void UIUltimateSkillCountDown::UnlockUltimate(int) {}
void UIUltimateSkillCountDown::OnLate() {}

}  // namespace Varnholt
