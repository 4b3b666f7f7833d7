/*
 * Sends minions leaping at the heroes in waves, then the boss itself, and deals damage, stun and
 * knockback where they land. UseSkill() may have the boss jump away first; Leap() then fills up
 * the minions, calls SendWave() until they or the allowed leaps run out, and ends in
 * LeapAtTarget(). Landings of boss and minions alike come back through OnJumpAttack(), with damage
 * reckoned from the boss. A jumper is immortal from take-off until its landing callback.
 */
#include "game/bosses/chopping_bone/bone_leap_skill.h"

#include "engine/physics/physics.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/chopping_bone/chopping_bone_boss.h"
#include "game/bosses/chopping_bone/chopping_summon_skill.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/movement/jump_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/pve/defence/defender_mode_manager.h"

namespace Varnholt {

constexpr float pauseBeforeLeaps = 0.5f;  // seconds
constexpr int leapsAtOneHero = 3;
// Factors on the minion's knockback: by default 0.7 metres become 3.5, and 0.2 seconds become 0.4.
constexpr float bossPushesFarther = 5, bossPushesLonger = 2;

void BoneLeapSkill::Configure(const Value& params) {
  BaseSimpleMonsterSkill::Configure(params);
  bossLeapDmgRate = SkillConfigExtensions::Float(params, "BossDmg", bossLeapDmgRate);
  minionLeapDmgRate = SkillConfigExtensions::Float(params, "MinionDmg", minionLeapDmgRate);
  numMinionLeap = SkillConfigExtensions::Count(params, "numMinionLeap", numMinionLeap);
}

bool BoneLeapSkill::IsAtDefenderMode() { return DefenderModeManager::Exists(); }

void BoneLeapSkill::UseSkill() {
  ChoppingBoneBoss& boss = ChoppingBoneBossOf(*this);
  boss.Idle();
  BaseSimpleMonsterSkill::UseSkill();
  // Too few minions means a summoning, so the boss gains distance first, and Leap() waits for that
  // landing. In defender mode it summons where it stands.
  if (int(boss.LivingMinions().size()) < numMinionLeap && !IsAtDefenderMode())
    boss.JumpFarFromPlayer([this] { StartRoutine(Leap()); });
  else
    StartRoutine(Leap());
}

Routine BoneLeapSkill::Leap() {
  ChoppingBoneBoss& boss = ChoppingBoneBossOf(*this);
  co_await Seconds(pauseBeforeLeaps);
  FaceSquad();
  // Counted anew, as minions may have died during the jump or the pause.
  const int missing = numMinionLeap - int(boss.LivingMinions().size());
  if (missing > 0) co_await summonSkill->SummonForBoneLeap(missing);
  std::vector<Ref<BaseMonster>> waiting = boss.LivingMinions();
  // The limit is checked between waves, not within one. With a limit of 6 and waves of four, 4
  // leaps still allow another wave, which makes 8.
  for (int leaps = 0; !waiting.empty() && leaps < MAX_BONE_LEAP && GetNearestHero();) {
    boss.PlayChoppingSummon();
    co_await Seconds(timeAttackFrame);
    leaps += SendWave(waiting);
    co_await Seconds(intervalBetweenMonsterJump);
  }
  LeapAtTarget();
}

int BoneLeapSkill::SendWave(std::vector<Ref<BaseMonster>>& waiting) {
  std::vector<Ref<BaseHeroController>> heroes = BattleController::ListHeroesAll();
  std::erase_if(heroes, [](const auto& hero) { return !hero || hero->IsDead(); });
  if (heroes.size() == 1) MAX_BONE_LEAP = leapsAtOneHero;
  int leaps = 0;
  // Goes backwards so that erasing leaves the lower places unchanged. With three heroes and five
  // waiting, places 2, 1 and 0 leap, and the last two move to the front for the next wave. Dead
  // minions, and those that aren't MeleeMonsters, leave the list without counting as leaps.
  for (size_t i = std::min(heroes.size(), waiting.size()); i-- > 0;) {
    const Ref<BaseMonster> next = waiting[i];
    waiting.erase(waiting.begin() + ptrdiff_t(i));
    auto* minion = next && !next->IsDead() ? dynamic_cast<MeleeMonster*>(next.Get()) : nullptr;
    if (minion) Send(*minion, heroes[i]->Position()), ++leaps;
  }
  return leaps;
}

void BoneLeapSkill::Send(MeleeMonster& minion, Vec3 place) {
  const JumpController& jump = ChoppingBoneBossOf(*this).GetJumpController();
  minion.SetDataJump(jump, jump.jumpAOEWarning);
  Mark(place, timeJump);
  // The skill may be gone before the minion lands, so it is held by a Ref and checked; the minion
  // loses its immortality either way.
  minion.Jump(place, true, [skill = Ref<BoneLeapSkill>(this), jumper = &minion, place] {
    jumper->isImmortal = false;
    if (skill) skill->OnJumpAttack(*jumper, place, false);
  });
  minion.isImmortal = true;
}

void BoneLeapSkill::AnnounceLanding(Vec3 place) {
  Mark(place, ChoppingBoneBossOf(*this).GetJumpController().TimeToLand());
}

void BoneLeapSkill::Mark(Vec3 place, float time) {
  std::erase_if(marks, [](const Ref<AOEIndicator>& mark) { return !mark; });
  marks.emplace_back(AOEIndicatorHelper::InstantiateAOEIndicator(place, Quat(1, 0, 0, 0), AOEIndicatorType::CIRCLE,
                                                                 skillData->ConvertDamageRadius(), 1, time));
}

void BoneLeapSkill::LeapAtTarget() {
  if (!monster->HasTarget()) monster->ChooseTargetAttack();
  if (!monster->HasTarget()) return ReturnIdleAfterSkill();
  const Vec3 place = ChoppingBoneBossOf(*this).GetJumpController().LandingFor(monster->TargetAttack()->Position());
  AnnounceLanding(place);
  monster->Jump(place, true, [this, place] {
    monster->isPauseSkillCooldown = false;
    OnJumpAttack(ChoppingBoneBossOf(*this), place, true);
    // The boss can die in its own landing, from damage thrown back at it, and must not return to
    // idle then.
    if (!monster->IsDead()) ReturnIdleAfterSkill();
  });
  monster->isImmortal = true;
}

void BoneLeapSkill::OnJumpAttack(MeleeMonster& meleeMonster, Vec3 pos, bool isBossAtk) {
  // Comes before the check for a dead boss, or a minion landing after the boss's death would stay
  // immortal. Such a landing still shows its effect but does no damage.
  meleeMonster.isImmortal = false;
  VFXPoolManager::SpawnVFXSafe(landingVfxPrefab, pos);
  if (monster->IsDead()) return;
  for (Collider* near :
       OverlapSphere(pos, skillData->ConvertDamageRadius(), monster->characterAttackLogic->targetLayerMask))
    Hit(*near->node, isBossAtk);
}

void BoneLeapSkill::Hit(Node& target, bool isBossAtk) {
  auto* unit = target.Get<IDamageable>();
  if (!unit) return;
  bool isCrit;
  const float damage = monster->GetFinalDamage(isBossAtk ? bossLeapDmgRate : minionLeapDmgRate, true, isCrit);
  unit->CheckTakeDamage(damage, true, isCrit, monster.Get());
  auto* stunned = isBossAtk ? target.Get<IStunable>() : nullptr;
  if (stunned) stunned->Stun(skillData->effectDuration);
  auto* pushed = unit->GetUnitType() == UnitType::HERO ? target.Get<IKnockbackable>() : nullptr;
  if (!pushed || unit->IsDead()) return;
  // Away from the boss's skill node, even when a minion landed. A hero exactly there gives no
  // direction, so the node's forward is used.
  const Vec3 away = Normalized(Flat(target.Position() - node->Position()));
  pushed->ApplyKnockBack(away == Vec3(0) ? node->Forward() : away,
                         knockbackDistance * (isBossAtk ? bossPushesFarther : 1),
                         knockbackTime * (isBossAtk ? bossPushesLonger : 1));
}

void BoneLeapSkill::PutAway() {
  for (const Ref<AOEIndicator>& mark : std::exchange(marks, {}))
    if (mark) mark->Destroy();
  // Only the boss's own jump is broken off, and only if this skill is in use; nothing here stops
  // minions already in the air.
  if (IsInUse()) ChoppingBoneBossOf(*this).BreakOffJump();
}

}  // namespace Varnholt
