/// Steps for watching a boss go through its skills.
#include "engine/figures/figure.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/character_animator_control.h"
#include "game/combat/character/health_component.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "tests/drivers/steps.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

// Looks the boss up afresh in the battle's list on each call, so the steps below keep no pointer
// to it from one frame to the next. Null without a battle or without a monster of type Boss in the
// list; of several bosses the first listed is taken.
static BaseMonster* LivingBoss() {
  if (!BattleController::instance) return nullptr;
  for (const Ref<BaseMonster>& monster : BattleController::instance->listMonsters)
    if (monster && monster->monsterType == MonsterType::Boss) return monster.Get();
  return nullptr;
}

static const StepForm woundBossStep("wound-boss N", "a hit leaves it so many percent of its health",
                                    [](Testbed&, const Step& step) {
                                      if (!LivingBoss()) throw Problem("no boss lives");
                                      HealthComponent& health = *LivingBoss()->characterHeath;
                                      // Comes before maxHp and hp are read, so that the sum below
                                      // counts with the values that hold once the buff is over.
                                      health.EndBuff();
                                      // With maxHp 2000 and N 25, left is 500; a boss that stands
                                      // at 1800 then takes 1300.
                                      const float left = health.maxHp * float(step.numbers[0]) / 100;
                                      health.TakeDamage(health.hp - left, false, false, nullptr, false, true);
                                    });

/// Meanwhile the heroes are healed, and the boss loses nothing.
static void AwaitBossSkill(Testbed& game, const Step& step) {
  // Empty until a boss is first seen. It lives outside the lambda because the value has to last
  // from one check to the next.
  std::optional<float> bossHealth;
  // More than a question: each check also heals the heroes and resets the boss, so both happen as
  // often as RunUntil asks.
  const auto isInUse = [&] {
    for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
      if (hero && !hero->IsDead()) hero->characterHeath->hp = hero->characterHeath->maxHp;
    BaseMonster* boss = LivingBoss();
    if (!boss) return false;
    // The first check stores the boss's own health, the later ones write that value back. A boss
    // first seen at 800 and hit down to 750 is at 800 again after the next check.
    bossHealth = boss->characterHeath->hp = bossHealth.value_or(boss->characterHeath->hp);
    return boss->skillInUse && boss->skillInUse->skillId == step.texts[0];
  };
  if (!game.RunUntil(isInUse, step.numbers[0])) throw Problem("no boss has used " + step.texts[0]);
}

static const StepForm bossSkillStep("boss-uses SKILL SECONDS", "until a boss is in that skill; nobody falls meanwhile",
                                    AwaitBossSkill);

static const StepForm bossClipStep("boss-plays CLIP", "and does nothing else from now on",
                                   [](Testbed&, const Step& step) {
                                     if (!LivingBoss()) throw Problem("no boss lives");
                                     // Set before the clip starts, and not taken back by this
                                     // step.
                                     LivingBoss()->isManualControl = true;
                                     // A boss with an animator control plays the clip through it;
                                     // one without has its figure play the clip directly, from the
                                     // start.
                                     if (auto* states = LivingBoss()->Get<CharacterAnimatorControl>())
                                       states->PlayAnimation(step.texts[0]);
                                     else
                                       LivingBoss()->AnimationInstancing()->PlayFrom(step.texts[0], 0);
                                   });

}  // namespace Varnholt
