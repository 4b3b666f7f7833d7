/*
 * Shows how the running battle stands: wave, progress, kills and gifts. The beginning and end of a
 * wave arrive as events from MonsterWaves, while progress and kills are read each frame and
 * redrawn only when they differ from what is shown. MonsterWaves must therefore exist before
 * OnStart, and BattleController before the first frame.
 */
#include "game/pve/wave_hud.h"

#include "engine/time/clock.h"
#include "engine/tweens/tween.h"
#include "engine/ui/controls/joystick.h"
#include "engine/ui/controls/slider.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/battle/battle_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

constexpr float barSpeed = 1.5f;                     // of its length in a second
constexpr float bumpSize = 1.35f, bumpTime = 0.25f;  // of the number of kills

void WaveHud::OnStart() {
  MonsterWaves::instance->waveBegins.Add(this, &WaveHud::Announce);
  MonsterWaves::instance->waveBeaten.Add(this, [this](WaveGift gift) { ShowGift(gift); });
  joystick->pointerUp.Add(this, [this] { hint->SetActive(false); });
}

void WaveHud::OnFrame() {
  float share = MonsterWaves::instance->Progress();
  // The bar glides to its goal instead of jumping: from 0 to 0.6 takes 0.4 seconds, and it falls
  // back at the same pace.
  if (share != progress->Value()) progress->SetValue(MoveToward(progress->Value(), share, barSpeed * Time::Frame()));
  if (int count = BattleController::instance->KillCount(); count != shownKills) ShowKills(count);
}

void WaveHud::ShowKills(int count) {
  shownKills = count;
  kills->SetText(std::to_string(count));
  // Set outright and not multiplied, so quick kills start the bump again at 1.35 and don't add up.
  kills->node->SetLocalScale(bumpSize);
  Tween::Scale(kills->node, 1, bumpTime);
}

void WaveHud::Announce() {
  const int number = MonsterWaves::instance->Number(), total = MonsterWaves::instance->Total();
  const std::string name = Localized("BATTLE_WAVE", {number});
  // A total of 0 means no known end: the number stands alone, and no wave is called the last.
  wave->SetText(total > 0 ? name + "/" + std::to_string(total) : name);
  bannerText->SetText(number == total ? Localized("BATTLE_LAST_WAVE") : name);
  wavePanel->SetActive(true);
  banner->SetActive(true);
  if (SoundManager::instance) SoundManager::instance->PlayTextFight();
}

/// As the first hero has it.
Task<> WaveHud::ShowGift(WaveGift gift) {
  if (SoundManager::instance) SoundManager::instance->PlayBattleLevelUp1();
  if (gift == WaveGift::None) co_return;
  const BaseHeroController& hero = *BattleController::ListHeroesAll().front();
  // Skill1 gives slot 0, the value after it slot 1. None has to be sorted out before this, as it
  // stands for no slot.
  const int slot = int(gift) - int(WaveGift::Skill1);
  giftName->SetText(HeroCollectionDB::GetSkillName(hero.id, slot));
  Ref<Sprite> icon = co_await HeroCollectionDB::instance->GetIconSkill(hero.id, slot);
  // The HUD may be gone once the icon has loaded. The card is shown last, so it doesn't appear
  // with an earlier gift's icon.
  if (!IsAlive()) co_return;
  giftIcon->SetSprite(icon);
  giftCard->SetActive(true);
}

}  // namespace Varnholt
