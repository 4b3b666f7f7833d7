/*
 * Stages the end of the first battle, from the entrance of the boss to the freeing of the captive.
 * CheckToShowBattleTut starts the end: the screen goes black, TakePlaces puts king and hero in
 * position, and BeginFinish lets them fight again. OnHitBoss counts the hero's attacks until he
 * may strike the final blow, and the king's death leads through the camera on the cage to
 * UnlockLunar and EndFilm. King, hero and captive are looked up anew at each step, since any of
 * them may be missing.
 */
#include "game/home/first_battle/ftue_unlock_hero.h"

#include "engine/animation/clip_player.h"
#include "engine/base/developer_run.h"
#include "engine/cameras/camera_group.h"
#include "engine/cameras/camera_rig.h"
#include "engine/graphics/camera.h"
#include "engine/input/keys.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/bosses/skeleton_king/skeleton_king_boss_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_sword_guard.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/scenes/transition_fx.h"
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "game/heroes/kits/lunar/lunar_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/home/first_battle/show_black_fade.h"
#include "game/monsters/reactions/monster_knockback_component.h"
#include "game/monsters/states/monster_states.h"
#include "game/pve/stages/pieces/cage.h"
#include "game/pve/stages/spawning/boss_spawner.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr int NUM_HIT_BEFORE_FINISH_BOSS = 3;
constexpr float fullHealing = 10000;
constexpr float skillCooldown = 2;  // seconds
constexpr float weakDamage = 1, finishingDamage = 1000;
constexpr float besideHero = 1.7f;  // metres
constexpr float rescueBlend = 2;    // seconds in which the camera finds the cage

static void SetCameraBlend(float seconds) {
  // Without a main camera or a rig on it, nothing happens.
  if (CameraRig* rig = MainCamera() ? MainCamera()->Get<CameraRig>() : nullptr) rig->blendSeconds = seconds;
}

/// The first of the team who still stands: in a later try others may have come along.
BaseHeroController* FtueUnlockHero::Hero() const {
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesNoNPC())
    if (!hero->IsDead()) return hero.Get();
  return nullptr;
}

/// She may stand in the team as well, once she has been freed.
static LunarHeroController* Captive() {
  for (LunarHeroController* archer : FindAll<LunarHeroController>())
    if (archer->isNPC) return archer;
  return nullptr;
}

SkeletonKingBossController* FtueUnlockHero::King() const {
  // Null while there is no spawner or no boss yet, and also when the boss is of another class.
  BaseMonster* boss = bossSpawner ? bossSpawner->monsterBoss.Get() : nullptr;
  return dynamic_cast<SkeletonKingBossController*>(boss);
}

// ---- the fight

void FtueUnlockHero::OnStart() {
  if (BattleUIManager::instance) BattleUIManager::instance->ToggleUIGamePlay(false);
  // Three separate routines, so that waiting for one fighter doesn't hold up the others or the
  // film.
  StartRoutine(BeginIntro());
  StartRoutine(HideBarOfCaptive());
  StartRoutine(MarkFighters());
}

Routine FtueUnlockHero::BeginIntro() {
  // Goes straight on when there is no transition at all.
  co_await While([] { return TransitionFX::Exists() && TransitionFX::Instance()->isClosing; });
  if (introTimeline) introTimeline->Play("Entrance");
}

void FtueUnlockHero::CallBoss() { bossSpawner->ForceSpawn(); }

Routine FtueUnlockHero::HideBarOfCaptive() {
  co_await Until([] { return Captive() != nullptr; });
  Captive()->characterHeath->ToggleHealthBar(false);
}

/// A run that begins here has no squad yet.
Routine FtueUnlockHero::MarkFighters() {
  // The factory is asked first, as Hero looks through a list that may still be empty. The king
  // comes later, when CallBoss spawns him, hence the second wait below.
  co_await Until([this] { return CharacterGroupController::instance->IsFactoryInited() && Hero(); });
  Hero()->characterHeath->SetTut();
  Hero()->characterHeath->ToggleHealthBar(false);  // until the film is over
  co_await Until([this] { return King() != nullptr; });
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_10);
  King()->characterHeath->SetTut();
}

void FtueUnlockHero::ShowUI() {
  if (!BattleUIManager::instance) return;
  BattleUIManager::instance->ToggleUIGamePlay(true);
  if (Hero()) Hero()->characterHeath->ToggleHealthBar(true);
  if (auto* bar = BattleProgressUI::Current()) bar->HideNextStageUI();
}

void FtueUnlockHero::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::M)) CheckToShowBattleTut();
}

// ---- behind the curtain

void FtueUnlockHero::CheckToShowBattleTut() {
  // The flag lets the end start once, however often this is called; only CallOffEnd clears it for
  // another try.
  if (instance && !std::exchange(instance->hasShowed, true)) instance->ShowEnd();
}

void FtueUnlockHero::ShowEnd() {
  if (BattleUIManager::instance) BattleUIManager::instance->ToggleJoystick(false);
  if (showBlackFade) showBlackFade->FadeIn({this, &FtueUnlockHero::TakePlaces});
}

/// Somebody is missing: the fight goes on, and may end like this later.
void FtueUnlockHero::CallOffEnd() {
  hasShowed = false;
  if (BattleUIManager::instance) BattleUIManager::instance->ToggleJoystick(true);
  showBlackFade->FadeOut({});
}

void FtueUnlockHero::TakePlaces() {
  // Checked behind the black screen, before anything has been changed, so that calling off needs
  // to restore only the joystick and the picture.
  if (!King() || !Hero()) return CallOffEnd();
  BattleUIManager::instance->ToggleUIGamePlay(false);
  PrepareKing(*King());
  // A copy, because monsters that die in the loop may be taken out of the controller's own list.
  const std::vector<Ref<BaseMonster>> others = BattleController::instance->listMonsters;
  for (const Ref<BaseMonster>& monster : others)
    if (monster && monster != King() && !monster->IsDead()) monster->ChangeToDead(DeathType::Normal);
  CharacterGroupController::instance->Assemble(targetPositionPlayer->Position());  // or they walk back to where it was
  PrepareHero(*Hero());
  targetGroup->Add(Hero()->node);
  // Zero must be set before the camera is switched on, so that the view cuts to it instead of
  // gliding there.
  SetCameraBlend(0);
  virtualCamera->SetActive(true);
  StartRoutine(OpenCurtain());
}

// Skills, attack and debuffs are cleared before he is moved, so that nothing begun in the fight
// carries over into the scene. He stays immortal until BeginFinish.
void FtueUnlockHero::PrepareKing(SkeletonKingBossController& king) {
  king.CancelAllSkills();
  king.ChangToIdleState();
  king.SetIsAttacking(false);
  king.ClearAllSkillOnCutScene();
  king.RemoveDebuffs();
  king.isImmortal = true;
  king.node->SetPosition(targetPositionBoss->Position());
  king.LookAt(targetPositionPlayer->Position(), true);
  king.isManualControl = true;
  king.ChangeState(king.idleState.Get());
  king.characterHeath->SetHP(bossHPAtEndTut, bossHPAtEndTut);
}

// Gives him the whole set of skills for the finish, whatever was chosen in the run. The common
// cooldown is set after the unlocking, so it holds for all three skills whatever the unlocking did
// to them.
static void LearnEverything(ArthurHero& arthur) {
  arthur.UnlockPowerStrike();
  arthur.UnlockWingSlash();
  arthur.UnlockGrandCross();
  arthur.UnlockPowerStrike2(3, 0.5f);
  arthur.UnlockPowerStrike3(3, AdditionalCardType::Attack);
  arthur.UnlockPowerStrikeMythic(20, 1);
  arthur.UnlockWingSlashMythic(0, 1);
  arthur.UnlockGrandCrossMythic(0, 1, 1.5f);
  for (const Ref<BaseHeroSkill>& skill : {arthur.skill1, arthur.skill2, arthur.skill3}) skill->cooldown = skillCooldown;
  arthur.UnlockUltimateMythic(20);
  arthur.DisableMythicColliderInFTUE();
  arthur.DisableKnockBackInTut();
  arthur.DisableGrandCrossSignature();
}

void FtueUnlockHero::PrepareHero(BaseHeroController& hero) {
  hero.RemoveDebuffs();
  // Keeps him from acting behind the curtain; BeginFinish releases him.
  hero.IsStunned = true;
  hero.EndAttackNew();
  hero.Idle();
  hero.characterHeath->Healing(fullHealing);
  if (auto* arthur = dynamic_cast<ArthurHero*>(&hero)) LearnEverything(*arthur);
  // With 1 point a hit, his attacks can be counted without ending the fight too early. OnHitBoss
  // raises this to 1000.
  hero.characterStasController->generalConfig.dmg = weakDamage;
  hero.onAttack.Add(this, &FtueUnlockHero::OnHitBoss);
  hero.PlaceOnGround(targetPositionPlayer->Position());
  hero.LookAt(targetPositionBoss->Position(), true);
}

// ---- the finish

Routine FtueUnlockHero::OpenCurtain() {
  co_await RealSeconds(timeDelayFadeOut);
  if (RoguelikeSystem::instance) RoguelikeSystem::instance->CollectAllItemDropInMap();  // nothing lies in the picture
  showBlackFade->FadeOut({this, &FtueUnlockHero::BeginFinish});
}

void FtueUnlockHero::BeginFinish() {
  // Either may have gone while the curtain was opening.
  if (!King() || !Hero()) return;
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_11);
  SkeletonKingBossController& king = *King();
  // Undoes the protection from PrepareKing. His hit points are set once more, so the finish starts
  // from bossHPAtEndTut, and his death now leads on to the rescue.
  king.isImmortal = false;
  king.characterHeath->SetPassTut();
  king.characterHeath->SetHP(bossHPAtEndTut, bossHPAtEndTut);
  king.characterHeath->onPlayerDie.Add(this, &FtueUnlockHero::OuttroCameraPlay);
  king.ForceActiveShieldBlockInTut();
  king.SetIsAttacking(false);
  king.PlayIntroAnimation();

  BaseHeroController& hero = *Hero();
  hero.IsStunned = false;
  hero.characterHeath->SetPassTut();
  hero.characterStasController->generalConfig.asp *= aspBuffAtEndBattle;
  auto* arthur = dynamic_cast<ArthurHero*>(&hero);
  // Any other hero does without the staged ultimate; the counting in OnHitBoss works for him all
  // the same.
  if (!arthur) return;
  arthur->BreakOffUltimate();
  arthur->ForceDisableBurnEffect();
  // The flag is up only during this call, which marks this ultimate as the staged one.
  isStagingUltimate = true;
  arthur->ManualUseUltiamte();
  isStagingUltimate = false;
  arthur->AllSkillReady();
}

void FtueUnlockHero::OnHitBoss() {
  if (!King() || !Hero()) return;
  King()->SetIsAttacking(false);
  // Attacks 1 and 2 end here. The 3rd stops the king from blocking, makes him flinch and raises
  // the damage to 1000. From the 4th on he still flinches, but the hero's values aren't touched
  // again.
  if (++numHitBossInOuttro < NUM_HIT_BEFORE_FINISH_BOSS) return;
  King()->GetSkeletonKingSwordGuard()->rateBlock = 0;
  King()->PlayHitAnimation();
  if (numHitBossInOuttro > NUM_HIT_BEFORE_FINISH_BOSS) return;
  Hero()->characterStasController->generalConfig.dmg = finishingDamage;
  if (auto* arthur = dynamic_cast<ArthurHero*>(Hero())) arthur->UnlockPowerStrikeMythic(0, 1);
}

void FtueUnlockHero::OuttroCameraPlay(DeathType) {
  // Against his own forward direction, so he flies backwards from where he is facing.
  King()->knockbackComponent->ApplyKnockBackManual(-King()->node->Forward(), distanceKnockBackBoss, timeKnockbackBoss);
  // The method is given by its name as text, so renaming FocusRescue means changing this too. The
  // same goes for UnlockLunar below.
  After("FocusRescue", delayStartFocusRescureLunar);
}

// ---- the captive

void FtueUnlockHero::FocusRescue() {
  // Set before the camera is switched on, so that this time the view glides to the cage.
  SetCameraBlend(rescueBlend);
  bossFinishCamera->SetActive(true);
  outroTimeline->SetActive(true);
}

void FtueUnlockHero::RescuseLunar() {
  cage->EndVfx();
  if (auto* captive = Captive()) captive->SetTrigger("IdleShop");
  After("UnlockLunar", delayShowUnlockLunar);
}

void FtueUnlockHero::UnlockLunar() {
  // Skipped if the battle has been decided already; EndFilm then doesn't have to wait.
  if (!BattleController::IsDecided()) BattleController::instance->ShowUnlockLunar();
  // Back to a hard cut before EndFilm switches the cameras off.
  SetCameraBlend(0);
  StartRoutine(EndFilm());
}

/// Once she has been revealed, the battle shows as after any victory, with her at the hero's side.
Routine FtueUnlockHero::EndFilm() {
  co_await Until(BattleController::IsDecided);
  // The film's cameras go even if no hero is left, so the view is not stuck on the cage.
  for (const Ref<Node>& part : {bossFinishCamera, virtualCamera, outroTimeline}) part->SetActive(false);
  if (!Hero()) co_return;
  // The ultimate staged in BeginFinish is ended before the victory is shown.
  if (auto* arthur = dynamic_cast<ArthurHero*>(Hero())) arthur->EndUltimate();
  LunarHeroController* captive = Captive();
  if (!captive) co_return;
  captive->node->SetPosition(Hero()->Position() + right * besideHero);
  captive->Victory();
}

}  // namespace Varnholt
