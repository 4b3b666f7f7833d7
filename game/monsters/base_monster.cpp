/*
 * Carries a monster through its life, from spawning to its return to the spawner. InitOnSpawn
 * readies the object, Init loads its stats and picks a state, and OnFrame ticks that state as long
 * as CanThink allows. ChangeState is where one state gives way to another, and Attack takes its
 * skill from monsterSkillManager. Dead settles loot and the kill, PlayDeathAnimation schedules the
 * despawning, and ResetForReuse clears what belonged to this life before the object serves again.
 */
#include "game/monsters/base_monster.h"

#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/input/keys.h"
#include "engine/navigation/nav_agent.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/loot/object_need_drop_item_on_die.h"
#include "game/combat/attacks/attack_data.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/movement/character_movement_by_nav_mesh_controller.h"
#include "game/combat/movement/jump_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/in_castle_component.h"
#include "game/monsters/phases/monster_phase_state_machine.h"
#include "game/monsters/reactions/hit_response_component.h"
#include "game/monsters/reactions/monster_buff_component.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/reactions/monster_knockback_component.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/states/boss_states.h"
#include "game/monsters/states/monster_states.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr float firstSkillAfter = 0.5f, firstAttackCooldown = 1;  // seconds after it has come
// Taken off the attack range, so that a monster heads for a spot somewhat inside it and a small
// step of its target doesn't put it out of reach.
constexpr float wellWithinReach = 0.5f;
constexpr float deathSlide = 1.7f, deathSlideTime = 0.34f;
constexpr float fadeTime = 0.5f;  // seconds in which a body goes, after it has lain
constexpr float soundVolume = 0.12f;

static void PlayVaried(const std::string& sound) { SoundManager::PlayVaried(sound, soundVolume); }

// ---- its object

void BaseMonster::OnWake() {
  BaseCharacterController::OnWake();
  type = UnitType::MONSTER;
  movementByNavMesh = Get<CharacterMovementByNavMeshController>();
  freezeComponent = Get<MonsterFreezeComponent>();
  knockbackComponent = Get<MonsterKnockbackComponent>();
  hitResponseComponent = Get<HitResponseComponent>();
  inCastleComponent = Get<InCastleComponent>();
  jumpController = Get<JumpController>();
  buffComponent = Get<MonsterBuffComponent>();
  if (buffComponent)
    buffComponent->SetData(characterHeath.Get(), characterMovementController.Get(), characterStasController.Get());
  // Takes in the skills below the manager's node whether or not they are in the chain, as
  // GetSkillComponent searches this list and BreakOffSkills goes through it.
  if (monsterSkillManager)
    for (auto* skill : monsterSkillManager->node->GetAllInChildren<BaseSimpleMonsterSkill>())
      allSkills.emplace_back(skill);
  if (SoundManager::instance)
    for (const std::string& sound : {attackSound, deathSound}) SoundManager::instance->LoadBattleSound(sound);
  InitState();
}

void BaseMonster::InitState() {
  Adopt(idleState), Adopt(attackState), Adopt(followTargetState), Adopt(moveRandomState);
  Adopt(forwardDefenderState), Adopt(pendingCommandState), Adopt(deadState), Adopt(introState), Adopt(rageState);
}

void BaseMonster::OnStart() {
  BaseCharacterController::OnStart();
  // One that has died before its start isn't given health again.
  if (!IsDead()) FillHealth();
  characterHeath->onPlayerGetHit.Add(this, &BaseMonster::ShowHeathBar);
  if (auto* phases = Get<MonsterPhaseStateMachine>()) phases->BeginIfDue();
}

void BaseMonster::OnDestroy() {
  BaseCharacterController::OnDestroy();
  // Cleared before the states are destroyed, so that it doesn't point at one that is gone. The
  // current state gets CleanUp() but no Exit().
  currentState = nullptr;
  for (BaseMonsterState* state : std::exchange(ownStates, {})) state->CleanUp(), Destroy(state);
}

// Passes on the hp that the stats hold at this moment, so it has to run again after they change,
// as it does in LoadOverrideConfig.
void BaseMonster::FillHealth() { characterHeath->SetData(characterStasController->generalConfig.hp, *this); }

// ---- coming

void BaseMonster::ResetForReuse() {
  // Comes first, so that the state's Exit() still finds the data of this life. Naming the class
  // keeps overrides out: an assassin, for one, would hide itself again here.
  BaseMonster::ChangeState(nullptr);
  BaseCharacterController::ResetForReuse();
  // Replaces the whole MonsterLife part with a fresh one. A field that must not outlast a life
  // belongs there; one declared elsewhere has to be reset by hand.
  MonsterLife::operator=({});
  for (BaseMonsterState* state : ownStates) state->ResetForReuse();
  listeners.onDead.RemoveAll(this);  // of one that went back alive
}

void BaseMonster::InitOnSpawn(Vec3 position, Quat rotation) {
  // Switching it on lets it wake and find its components, which the lines below use. It is
  // switched off again so that it can be set up before it appears.
  if (!characterAttackLogic) {  // it came with the scene, and has slept since
    node->SetActive(true);
    node->SetActive(false);
  }
  node->SetPlace(position, rotation);
  if (buffComponent) buffComponent->HideBuffVFX();
  if (auto* agent = Get<NavAgent>()) agent->SetEnabled(true);
  ToggleCollider(true);
  if (sproutFx) sproutFx->SetActive(false);
  characterVisual->SetMaterialOpacity(1);
  SetIsAttacking(false);
  characterAttackLogic->ClearAllTarget();
  if (monsterNormalAttackSkill) monsterNormalAttackSkill->InstantReadyDelay(firstSkillAfter);
  // In Defender mode a reused monster has no state yet, and doesn't think until Init or an order
  // gives it one.
  if (!BattleController::IsMode(BattleMode::Defender)) ChangeState(idleState.Get());
  node->SetActive(true);
  characterAttackLogic->attackCooldown = firstAttackCooldown;
}

void BaseMonster::Init(bool isByThrone, int level, ISpawner* sender, std::function<void(BaseMonster&)> onRemove,
                       const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) {
  isInitByThrone = isByThrone;
  spawner = sender;
  // Kept under this monster as owner, which is how ResetForReuse finds and removes it. Otherwise a
  // reused monster would also report its next death to the callback of an earlier life.
  if (onRemove) listeners.onDead.Add(this, [this, onRemove = std::move(onRemove)](IDamageable*) { onRemove(*this); });
  LoadCharacterStats(level, GameLimitBreak::LB0, newConfig, false);
  // Phases and normal attack build on the loaded stats, so both have to come after
  // LoadCharacterStats.
  if (auto* phases = Get<MonsterPhaseStateMachine>()) phases->OnStatsLoaded();
  if (isSetNormalAttackDataFromRemote && monsterNormalAttackSkill) SetNormalAttackData();
  // Roaming wins: one that isn't to follow ignores the heroes it was given. One that is to follow
  // but got no list waits idle.
  if (!isFollowCharacter)
    ChangeState(moveRandomState.Get());
  else if (listHeroes)
    Follow(*listHeroes);
  else
    ChangeState(idleState.Get());
  if (BattleController::instance) BattleController::instance->AddListMonster(*this);
}

void BaseMonster::SetNormalAttackData() {
  // A copy, so the range and the time between blows can be taken from the stats while
  // normalAttackData stays as it was.
  SkillData data = normalAttackData;
  data.rangeAttack = characterStasController->generalConfig.range;
  data.timeCountdown = characterStasController->generalConfig.asp;
  monsterNormalAttackSkill->SetData(data);
  monsterNormalAttackSkill->monster = this;
}

// ---- as a boss

void BaseMonster::LoadOverrideConfig(const TextAsset& config) {
  auto* phases = Get<MonsterPhaseStateMachine>();
  // A config that the phases refuse changes nothing, neither stats nor health.
  if (phases && !phases->Accepts(config)) return;
  characterStasController->OverrideStats(config);
  // The new stats may hold another hp. Health is filled before the phases begin, so they start
  // from the new value.
  FillHealth();
  if (!phases) return;
  phases->OnStatsLoaded();
  phases->Init(&config);
}

void BaseMonster::SetPhaseData(const Value& phase) {
  // A phase without a list of skills keeps the chain of the one before.
  if (phase["skills"].IsList()) SetSkillChain(phase["skills"]);
  characterStasController->SetCustomMoveSpeed(float(phase["moveSpeed"].Number()));
  // Anything below 1 is raised to 1, so 0.5 becomes 1 while 1.5 stays.
  characterStasController->BuffAtkDmg(std::max(float(phase["buffAtk"].Number()), 1.0f));
}

// Rebuilds the chain in the order of the entries. A skill that is unknown or has bad parameters is
// logged and passed over, so one faulty entry doesn't cost the monster the rest.
void BaseMonster::SetSkillChain(const Value& entries) {
  monsterSkillManager->Clear();
  for (const Value& entry : entries.Items()) {
    const std::string skillId = entry["skillType"].Text();
    BaseSimpleMonsterSkill* skill = GetSkillComponent(skillId);
    if (!skill) {
      LogError("Skill '" + skillId + "' not found on monster.");
      continue;
    }
    try {
      skill->Configure(entry["params"]);
      // A skill outside the chain gets its parameters too, but isn't handed to the manager.
      if (skill->isInSkillChain) monsterSkillManager->AddSkill(skill);
    } catch (const DataError& error) {
      LogError("Skill '" + skillId + "' is left out: " + error.what());
    }
  }
}

// If two skills share an id, the first one found wins. Gives null when there is none.
BaseSimpleMonsterSkill* BaseMonster::GetSkillComponent(std::string_view skillId) const {
  for (const Ref<BaseSimpleMonsterSkill>& skill : allSkills)
    if (skill && skill->skillId == skillId) return skill.Get();
  return nullptr;
}

float BaseMonster::PlayIntroAnimation() {
  // Without an animator the length is 0, so a caller that waits for the intro goes on at once.
  return characterVisual->animatorControl ? characterVisual->animatorControl->PlayIntroAnimation() : 0;
}

void BaseMonster::PlaySummonAnim() { characterVisual->PlaySummonAnimation(); }

// The first figure stands for the whole monster. Callers have to allow for null, when there is
// none.
Figure* BaseMonster::AnimationInstancing() const {
  const std::vector<Ref<Figure>>& figures = characterVisual->Renderers();
  return figures.empty() ? nullptr : figures.front().Get();
}

// ---- what it is busy with

void BaseMonster::OnFrame() {
  ListenToDeveloper();
  if (CanThink())
    currentState->Tick();
  else if (IsStunned)
    ClearMovePath();  // which it would walk without thinking
  else if (!BattleController::IsGamePlaying())
    StandAtEase();
}

/// The fight has stopped: it would run on the spot, or keep the last pose of its blow.
void BaseMonster::StandAtEase() {
  // These are moved from elsewhere or in the midst of a blow or a flinch, which the idle clip
  // would cut off.
  if (isManualControl || isControlByBoss || IsAttacking() || IsStoppedByHit() || IsPlaced()) return;
  const bool isOnItsWay = currentState == moveRandomState.Get() || currentState == forwardDefenderState.Get();
  if (isOnItsWay || IsInFollowTargetState() || IsInAttackState()) characterVisual->PlayIdleAnimation();
}

bool BaseMonster::CanThink() const {
  if (!currentState || isManualControl || isControlByBoss || IsStunned || !BattleController::instance) return false;
  BattleState battle = BattleController::instance->battleState;
  // LOADING counts as well, so monsters already act before play has begun.
  if (battle != BattleState::LOADING && battle != BattleState::PLAYING) return false;
  // Waits for a figure that isn't ready, but a monster without any figure thinks all the same.
  if (const Figure* figure = AnimationInstancing(); figure && !figure->IsReady()) return false;
  return !IsFrozen() && !characterMovementController->isSlipping;
}

bool BaseMonster::IsFrozen() const { return freezeComponent && freezeComponent->IsFrozen(); }

void BaseMonster::ListenToDeveloper() {
  if (IsDeveloperRun() && answersKeys) AnswerDeveloperKeys();
}

void BaseMonster::AnswerDeveloperKeys() {
  if (IsDead()) return;
  if (WasKeyPressed(Key::C)) {
    // Manual control makes CanThink false, so the idle state is entered but not ticked until the
    // key is pressed again.
    isManualControl = !isManualControl;
    ChangeState(idleState.Get());
  }
  if (WasKeyPressed(Key::Q)) ChangeToDead(DeathType::Normal);
}

void BaseMonster::ChangeState(BaseMonsterState* newState) {
  if (isDebug && newState) Log("ChangeState: " + TypeOf(*newState).name);
  // Asking for the current state does nothing: neither Exit() nor Enter() runs, so this can't
  // restart a state.
  if (newState == currentState) return;
  if (isInDeadState && newState && newState == pendingCommandState.Get()) return;  // no order raises the dead
  if (currentState) currentState->Exit();
  // Both are set between Exit() and Enter(), so that Enter(), and a further change it may ask for,
  // already sees the new state.
  currentState = newState;
  isInDeadState = newState && newState == deadState.Get();
  if (currentState) currentState->Enter();
}

void BaseMonster::ChangeRandomState() {
  if (engineRandom.Chance(0.5f))
    ChangeState(idleState.Get());
  else
    ChangeState(moveRandomState.Get());
}

void BaseMonster::ChangeStateWhenNoTarget() {
  if (BattleController::instance && BattleController::instance->isInDefender)
    ChangeState(forwardDefenderState.Get());
  else
    ChangeState(moveRandomState.Get());
}

bool BaseMonster::IsInAttackState() const { return currentState == attackState.Get(); }
bool BaseMonster::IsInFollowTargetState() const { return currentState == followTargetState.Get(); }

// ---- whom it is after

void BaseMonster::Follow(const Heroes& heroes) {
  // Targets are added and one is chosen before the state changes, so its Enter() can already count
  // on them.
  for (const Ref<BaseHeroController>& hero : heroes)
    if (hero && !hero->IsDead()) characterAttackLogic->AddTargetCanAttack(hero.Get());
  ChooseTargetAttack();
  ChangeState(followTargetState.Get());
}

void BaseMonster::ForceFollowCharacter() { ForceFollowHeroes(); }

void BaseMonster::ForceFollowHeroes() {
  // One that is dead or switched off, such as one waiting for reuse, is left alone.
  if (!IsDead() && !isDead && node->IsActive()) Follow(BattleController::ListHeroesAll());
}

void BaseMonster::ForceAddTarget(IDamageable* target) {
  characterAttackLogic->AddTargetCanAttack(target);
  // Skips ChooseTargetAttack: this target is taken at once, whichever others there are.
  characterAttackLogic->targetAttack = target;
}

void BaseMonster::SetAlwaysChase() { followTargetState->alwaysChase = true; }

void BaseMonster::UpdateTargetDestination() {
  Vec2 spot = engineRandom.InDisc();
  // The random point gives only a direction, while the distance is fixed: with a range of 3 the
  // offset is 2.5 long. Monsters after the same target thus make for different sides of it. A
  // range below 0.5 would turn the offset round, to the opposite side.
  currTargetDestinationOffset = Normalized({spot.x, 0, spot.y}) * (GetAttackRange() - wellWithinReach);
}

bool BaseMonster::HasReachedTarget(Vec3 target) const {
  // Squares are compared to spare the root, and flattening leaves out differences in height.
  return LengthSquared(Flat(target - Position())) < MIN_DISTANCE_REACH_TARGET * MIN_DISTANCE_REACH_TARGET;
}

void BaseMonster::ClearMovePath() {
  if (movementByNavMesh) movementByNavMesh->ClearMovePath();
}

void BaseMonster::UpdateMoveSpeed(float speed) {
  if (movementByNavMesh) movementByNavMesh->SetSpeed(speed);
}

// ---- fighting

void BaseMonster::Attack() {
  BaseSimpleMonsterSkill* skill = BattleController::IsGameEnd() ? nullptr : monsterSkillManager->GetSkillToUse();
  // Nothing has changed up to here, so when the game is over or no skill is ready, the cooldown
  // isn't spent.
  if (!skill) return;
  ResetCooldown();
  if (HasTarget()) LookAt(characterAttackLogic->GetTargetAttackPosition());
  isCancelAllActionByMove = false;
  skill->UseSkill();
}

// Follows the skill that is ready, so the result can change from one call to the next as cooldowns
// run out. With none ready the base's range counts, and the castle's bonus is added either way.
float BaseMonster::GetAttackRange() {
  const BaseSimpleMonsterSkill* skill = monsterSkillManager->GetSkillReady();
  if (skill && skill->skillData) return skill->skillData->ConvertRangeAttack() + GetBonusATKRange();
  return BaseCharacterController::GetAttackRange() + GetBonusATKRange();
}

float BaseMonster::GetBonusATKRange() const {
  return inCastleComponent ? inCastleComponent->GetBonusAtkRangeInCastle() : 0;
}

// Only for monsters that have a normal attack skill, which isn't checked here; the same goes for
// BuffNormalAttackSpeed.
void BaseMonster::ResetNormalAttackCooldown() { monsterNormalAttackSkill->ResetCooldown(); }

void BaseMonster::AddDmgUnitToList() const {
  BattleController* battle = BattleController::instance.Get();
  if (!battle) return;
  const float damage = characterStasController->generalConfig.dmg;
  // The throne is asked about first, so a monster it started counts for the throne even inside a
  // castle.
  if (isInitByThrone)
    battle->AddDmgUnitToList("KingThrone", damage);
  else if (IsInCastle())
    battle->AddDmgTowerToList("castle", damage);
  else
    battle->AddDmgUnitToList(node->name, damage);
}

void BaseMonster::BuffNormalAttackSpeed(float speedMultiplier) {
  monsterNormalAttackSkill->BuffAtkSpeed(speedMultiplier);
}

// Only schedules the blow. It falls timeAttackFrame seconds later, and a hit may have broken the
// attack off by then.
void BaseMonster::ProcessLogicNormalAttack() { After("LogicOnAttackFrame", characterAttackLogic->timeAttackFrame); }

void BaseMonster::PlayAttackSound() const { PlayVaried(attackSound); }

void BaseMonster::EndAttackNew() {
  if (IsStunned)
    characterAttackLogic->EndAttack();  // it goes on reeling
  else
    BaseCharacterController::EndAttackNew();
}

void BaseMonster::EndAttackDelay(float delayTime, std::function<void()> onComplete) {
  StartRoutine(EndAttackAfter(delayTime, std::move(onComplete)));
}

Routine BaseMonster::EndAttackAfter(float seconds, std::function<void()> onComplete) {
  co_await Seconds(seconds);
  if (!isPauseSkillCooldown) EndAttackNew();  // else a skill has begun meanwhile, which ends by itself
  // Runs even when the attack wasn't ended here, so a caller can rely on it for its next step.
  if (onComplete) onComplete();
}

void BaseMonster::GetHit(float dmg, bool, bool, IDamageable* attacker, bool applyKnockBack) {
  // The two unnamed flags are ignored: the health component gets false for both, whatever the
  // caller passed.
  characterHeath->GetHit(dmg, false, false, attacker, applyKnockBack);
}

void BaseMonster::GetStopHit(IDamageable* attacker, bool applyKnockBack) {
  if (hitResponseComponent) hitResponseComponent->HandleHit(attacker, applyKnockBack);
}

bool BaseMonster::IsStoppedByHit() const { return hitResponseComponent && hitResponseComponent->isStopByGetHit; }

// Only a boss in the midst of a skill keeps its footing; other monsters reel even then.
bool BaseMonster::ReelsWhenStunned() const { return monsterType != MonsterType::Boss || !IsInSkill(); }

bool BaseMonster::CanBePushed() const {
  return !objectDimensionInfo.isLargeObject && knockbackComponent && !isImmortal &&
         !knockbackComponent->IsBlockKnockback();
}

void BaseMonster::ShowHeathBar(IDamageable*, bool, float) {
  characterHeath->ShowHeathBar();
  characterVisual->TriggerGetHitTintColor();
}

// ---- going

void BaseMonster::ChangeToDead(DeathType deathType) {
  // Set before the change, because Enter() of the dead state runs inside ChangeState and would
  // otherwise find the old type.
  deadState->deathType = deathType;
  ChangeState(deadState.Get());
}

void BaseMonster::Dead(DeathType deathType) {
  // A second call would drop the loot and count the kill again.
  if (isDead) return;
  // Freeze and skills end before the base handles the death, so that neither goes on in a dead
  // body.
  if (freezeComponent) freezeComponent->Unfreeze();
  BreakOffSkills();
  BaseCharacterController::Dead(deathType);
  if (buffComponent) buffComponent->HideBuffVFX();
  PlayVaried(deathSound);
  DropItems();
  if (BattleController::instance) BattleController::instance->KillMonster(*this);
  SpawnOrbOnDead();
}

void BaseMonster::BreakOffSkills() {
  // Goes through allSkills and not the chain, so that a skill which was left out of the chain is
  // stopped too.
  for (const Ref<BaseSimpleMonsterSkill>& skill : allSkills)
    if (skill) skill->BreakOff();
}

/// Whatever goes wrong with them, its death still counts.
void BaseMonster::DropItems() try {
  if (Get<ObjectNeedDropItemOnDie>()) RoguelikeSystem::SpawnItemOnBossDie(id, level, Position());
} catch (const std::exception& error) {
  LogError(node->name + " drops no items: " + error.what());
}

void BaseMonster::SpawnOrbOnDead() {
  if (!BattleController::instance) return;
  BattleMode mode = BattleController::instance->battleMode;
  // In other modes a death gives neither the orb nor the item below. What DropItems gives doesn't
  // depend on the mode.
  if (mode != BattleMode::Campaign && mode != BattleMode::Pvp && mode != BattleMode::Defender) return;
  float experience = isUseCustomExpDrop ? customExpDrop : characterStasController->generalConfig.expDrop;
  RoguelikeSystem::SpawnOrb(ResourceType::EXP, Flat(Position()), experience);
  RoguelikeSystem::CheckSpawnItemOnDead(Position());
}

void BaseMonster::PlayDeathAnimation(DeathType deathType) {
  float length = characterVisual->PlayDeathAnimation(deathType);
  // A critical death has its effect and despawns as soon as the clip is over, without sliding,
  // lying or fading.
  if (deathType == DeathType::Critical) {
    After("SpawnVfxDieCritical", length);
    return After("DeSpawnEnemyOnDead", length);
  }
  if (auto* pushed = Get<IKnockbackable>(); pushed && deathType == DeathType::KnockBack)
    pushed->ApplyKnockBack(-node->Forward(), deathSlide, deathSlideTime);
  // With a clip of 1 second and a delay of 2, the fade starts at 3 and the body is despawned at
  // 3.5, just as the fade ends. Both sums have to change together, or it would vanish half faded
  // or lie there unseen.
  if (node->IsActive()) FadeAway(length + delayHideOnDead);
  After("DeSpawnEnemyOnDead", length + delayHideOnDead + fadeTime);
}

/// A task: bosses stop their routines once they are dead.
Task<> BaseMonster::FadeAway(float after) {
  // The object may be serving a new life by the time the wait is over. The number tells the two
  // apart, so an old fade can't make a newly come monster transparent.
  const int life = LifeNumber();
  const auto liesThere = [&] { return IsAlive() && isDead && node->IsActive() && LifeNumber() == life; };
  co_await Seconds(after);
  for (float left = fadeTime; left > 0 && liesThere(); left -= Time::Frame()) {
    // Runs from 1 towards 0: with 0.25 of the 0.5 seconds left, the body is half opaque.
    // InitOnSpawn sets it back to 1 for the next life.
    characterVisual->SetMaterialOpacity(left / fadeTime);
    co_await NextFrame();
  }
}

void BaseMonster::SpawnVfxDieCritical() {
  if (EnemySpawner::instance) VFXPoolManager::SpawnVFXSafe(EnemySpawner::instance->vfxDieCritical, Position());
}

void BaseMonster::DeSpawnEnemyOnDead() {
  // The effect takes its position before the object is handed back to the spawner.
  if (monsterType == MonsterType::Boss && BattleController::instance)
    BattleController::instance->PlayDefeatVFX(Position());
  if (EnemySpawner::instance) EnemySpawner::instance->DespawnEnemy(addressableKey, *node);
  characterAttackLogic->attackCooldown = firstAttackCooldown;
  if (jumpController) jumpController->HideTrailWhenJumpEnd();
}

}  // namespace Varnholt
