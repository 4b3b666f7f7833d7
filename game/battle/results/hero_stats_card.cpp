/*
 * Shows one hero's figures from the run and lets the numbers and bars grow from nothing. The
 * damage is stored at once, so cards can be compared while their bars still move. The picture is
 * fetched separately and put in when it arrives.
 */
#include "game/battle/results/hero_stats_card.h"

#include "engine/tweens/tween.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

// The third line starts after 0.3 + 2 * 0.12 = 0.54 seconds and is full at 1.34.
constexpr float firstBarDelay = 0.3f, nextBarDelay = 0.12f, barGrowTime = 0.8f;  // seconds

void HeroStatsCard::LoadData(int heroId) {
  using Run = PVEDataManager;
  LoadIcon(heroId);
  if (const GameCharacterConfig* hero = CacheGameConfigs::Get().FindCharacter(heroId))
    txtNameHero->SetText(Localized(hero->slug));
  dmg = float(Run::GetDamageDealt(heroId));
  Grow(txtDamageDealtHero, imgFillDamageDealtHero, Run::GetDamageDealt(heroId), Run::GetTotalDamageDealt(), 0);
  Grow(txtDamageTakenHero, imgFillDamageTakenHero, Run::GetDamageTaken(heroId), Run::GetTotalDamageTaken(), 1);
  Grow(txtKillCountHero, imgFillKillCountHero, Run::GetKillCount(heroId), Run::GetTotalKillCount(), 2);
}

Task<> HeroStatsCard::LoadIcon(int heroId) {
  if (!HeroCollectionDB::instance) co_return;
  Ref<Sprite> icon = co_await HeroCollectionDB::instance->GetCooldownIconHero(heroId);
  // The card may be gone by the time the picture arrives.
  if (IsAlive()) iconHero->SetSprite(icon);
}

void HeroStatsCard::Grow(const Ref<Label>& text, const Ref<Bar>& bar, int value, int total, int line) {
  auto show = [text, bar, value, total](float grown) {
    // Multiplied as double, since a float can't hold every whole number above 16777216; at the end
    // the text shows exactly the value.
    text->SetText(std::to_string(int(double(value) * grown)));
    // With 30 of 120 the bar ends at a quarter. A total of 0 leaves it empty instead of dividing
    // by zero.
    bar->SetValue(total > 0 ? grown * float(value) / float(total) : 0);
  };
  // Shown once by hand, so that no old text or bar is seen during the delay.
  show(0);
  Tween::Value(this, 0.0f, 1.0f, barGrowTime, show)
      .With(Ease::OutCubic)
      .After(firstBarDelay + float(line) * nextBarDelay)
      .InRealTime();
}

}  // namespace Varnholt
