#include "game/battle/offer/choose_skill_popup.h"

namespace Varnholt {

void ChooseSkillPopup::Show(int, Callback<> onComplete) { onComplete(); }

void ChooseSkillPopup::ShowBonus() {}

}  // namespace Varnholt
